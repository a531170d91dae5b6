/*
 * Builds the places of one layout element and looks after the objects in them. Each place is held
 * under its name and also in drawList_, whose order decides what covers what. The usual course is
 * to construct, call LoadObjects, wait for its callback, and then add the objects to the stage or
 * to a container, since a picture that isn't loaded is an error there. Owners fill the places that
 * have no picture of their own. Entries and sounds run in the scope animations_, loading in
 * loading_, so each can be ended by itself.
 */
#include "framework/stage/layout/AssetsPositionerInfo.h"

#include <limits>

#include "framework/base/services/AppOperatingSystems.h"
#include "framework/base/services/FirebaseWrapper.h"
#include "framework/base/state/GlobalGameInfo.h"
#include "framework/base/utils/Required.h"
#include "framework/stage/display/Display.h"

namespace game {

AssetsPositionerInfo::AssetsPositionerInfo(const Xml& element, double scaleX, double scaleY) : xml_(element) {
    // A missing element gives a positioner without places; loading it then reports success at
    // once, and unloading does nothing.
    if (!element) return;
    const GlobalGameInfo& info = GlobalGameInfo::Instance();
    // A scale of 0 or less means that the caller gave none, and the app's own is taken, for each
    // axis by itself.
    if (scaleX <= 0) scaleX = info.scaleX();
    if (scaleY <= 0) scaleY = info.scaleY();

    const std::string mode = element.attribute("mode");
    // A mode attribute that is there but empty is refused as well.
    if (element.has("mode") && mode != "relative")
        throw Error(Named(element) + " has an unexpected positioner mode: \"" + mode + "\"");
    const bool relative = mode == "relative";
    // Relative layouts use the smaller scale on both axes, which keeps their proportions: 2 and
    // 1.5 give 1.5 for each object. The box gets the two original scales.
    const double smaller = std::min(scaleX, scaleY);

    // Needed before the objects are read, as each registers its sound under this id; loading and
    // unloading use it for the whole group.
    soundSceneId_ = info.soundMngr().NewVirtalSceneId();
    for (const Xml& object : element.children("object")) {
        if (Utils::IsOfOtherPlatform(object)) continue;
        Read(object, relative ? smaller : scaleX, relative ? smaller : scaleY, info.stage());
    }
    // Only now, because the box may take its size from the extent of the places just read.
    if (relative) MakeBox(scaleX, scaleY);
}

void AssetsPositionerInfo::Read(const Xml& object, double scaleX, double scaleY, const Stage& stage) {
    const auto position = std::make_shared<AssetPositionInfo>(object, scaleX, scaleY, stage, soundSceneId_);
    // If a name comes twice, lookups by name find the later place.
    positions_[position->name] = position;
    names_.push_back(position->name);
    InsertByLevel(position);
    if (!position->OrderGroup.empty()) orderGroups_[position->OrderGroup][position->Order] = position->name;
}

// Later ones of a level go below the earlier ones.
void AssetsPositionerInfo::InsertByLevel(const Position& position) {
    // Finds the first place of the same or a higher level and inserts before it. Levels 1, 2, none
    // and again 2 give: 1, the second 2, the first 2, none. Those without a level are appended in
    // the order they are read.
    const auto above = [&](const Position& other) { return other->level >= position->level; };
    const auto place =
        position->level == NONE ? drawList_.end() : std::find_if(drawList_.begin(), drawList_.end(), above);
    drawList_.insert(place, position);
}

void AssetsPositionerInfo::MakeBox(double scaleX, double scaleY) {
    const Rect extent = PositionerRect();
    // The width attribute decides for both sides: with it the height is read from the layout too,
    // without it both come from the extent.
    const bool sized = xml_.has("width");
    const double width = sized ? xml_.number("width") : extent.width;
    const double height = sized ? xml_.number("height") : extent.height;
    box_ = std::make_unique<AssetDimensions>();
    box_->InitWithScale(xml_.number("x"), xml_.number("y"), width, height, scaleX, scaleY);
    // The extent was measured on places that are already scaled, so the size is set again here and
    // isn't scaled a second time.
    box_->width = width;
    box_->height = height;
    // The places were read relative to the box; this moves them to where it stands.
    UpdateAssetsPosition(box_->x, box_->y);
}

// Loading

void AssetsPositionerInfo::LoadObjects(Scope& scope, std::function<void()> onLoadComplete) {
    if (!xml_) {
        if (onLoadComplete) onLoadComplete();
        return;
    }
    const GlobalGameInfo& info = GlobalGameInfo::Instance();
    std::vector<AssetLoadInfo> missing;
    for (const auto& [name, position] : positions_) {
        if (!position->OwnsImage()) continue;
        const AssetPtr asset = info.assets().Asset(position->assetNumber());
        // Assets that are loaded already are left out. If none is missing, the loader gets an
        // empty list, and the sounds still follow.
        if (asset->isLoaded()) continue;
        missing.push_back({asset, asset->isLanguageSpecific() ? info.setting().language().path
                                                              : info.assets().globalAssetsPath()});
    }
    // Kept before the loader starts, so that the callback is in place however soon loading is
    // done. It is told only after the pictures and then the sounds are there.
    loaded_.Keep(scope, std::move(onLoadComplete));
    AssetsLoader(loading_.anew(), missing, [this] {
        GlobalGameInfo::Instance().soundMngr().LoadSounds(loading_, soundSceneId_,
                                                          [this] { loaded_.Tell(); });
    });
}

void AssetsPositionerInfo::UnloadObjects() {
    if (!xml_) return;
    // Ends loading before the assets are let go, so that no late step works on them, and drops the
    // callback that was waiting for it.
    loading_.end();
    loaded_.Drop();
    const GlobalGameInfo& info = GlobalGameInfo::Instance();
    for (const auto& [name, position] : positions_) {
        if (!position->OwnsImage()) continue;
        const AssetPtr asset = info.assets().Asset(position->assetNumber());
        // An asset of which several copies were made stays loaded.
        if (!asset->AreMultipleCopiesCreated()) asset->Unload();
    }
    info.soundMngr().UnloadSounds(soundSceneId_);
}

// Lists the assets of pictures that the layout names itself, from the lowest to the topmost,
// loaded or not. Objects given by owners aren't among them.
std::vector<AssetPtr> AssetsPositionerInfo::files() const {
    std::vector<AssetPtr> files;
    for (const Position& position : drawList_)
        if (position->OwnsImage())
            files.push_back(GlobalGameInfo::Instance().assets().Asset(position->assetNumber()));
    return files;
}

// Placing

void AssetsPositionerInfo::AddAssetsToStage(AtlasSource* scene) {
    Stage& stage = GlobalGameInfo::Instance().stage();
    // Going through drawList_ from the bottom up gives the stacking, as each addChild puts its
    // object on top.
    for (const Position& position : drawList_) {
        if (position->OwnsImage()) {
            position->SetImage(position->LoadedImage());
            position->Fit(*position->image());
        } else if (scene && !position->SpritesheetId.empty()) {
            // The place's name is also the name of the picture in the sheet.
            // InsertObjectInPosition adds it to the stage itself, hence the continue; if the sheet
            // or the picture is missing, the place is passed over.
            const AtlasPtr atlas = scene->Atlas(position->SpritesheetId);
            const TexturePtr texture = atlas ? atlas->texture(position->name) : nullptr;
            if (texture) InsertObjectInPosition(position->name, std::make_shared<Image>(texture), true);
            continue;
        }
        // A place without a picture stays empty until an owner has filled it.
        if (!position->image()) continue;
        stage.addChild(position->image());
        position->Animate(animations_);
    }
}

// Unlike the stage variant this starts no entries and takes nothing from sprite sheets; entries
// can be started afterwards with Animate.
void AssetsPositionerInfo::AddAssetsToSprite(Container& container) {
    for (const Position& position : drawList_) {
        if (position->OwnsImage()) {
            const ImagePtr image = position->LoadedImage();
            position->Fit(*image);
            position->SetImage(image);
        }
        if (position->image()) container.addChild(position->image());
    }
}

// Guards the places that owners fill: an unknown name is an error, and so is a place whose picture
// comes from the layout, as the two would compete for it.
AssetPositionInfo& AssetsPositionerInfo::PositionForOwners(const std::string& name) const {
    const auto found = positions_.find(name);
    if (found == positions_.end()) throw Error("No position \"" + name + "\" in " + xml_.name());
    if (found->second->OwnsImage())
        throw Error("Unexpected flow. should first unassign the asset: " + Named(found->second->xml) +
                    " has an image");
    return *found->second;
}

void AssetsPositionerInfo::InsertObjectInPosition(const std::string& name, const DisplayPtr& object,
                                                  bool addToStage, const Fitting& how, bool playAnimation) {
    AssetPositionInfo& position = PositionForOwners(name);
    if (!object) throw Error("Invalid flow!!! No object for " + name);
    // The checks are done before anything changes, so a refused call leaves the former object in
    // its place.
    position.Fit(*object, how);
    position.SetImage(object);
    // Without addToStage the object is only fitted and remembered, and the caller gives it a
    // parent.
    if (!addToStage) return;
    Stage& stage = GlobalGameInfo::Instance().stage();
    stage.addChild(object);
    if (playAnimation) position.Animate(animations_);
    // After addChild, which has put the object above the others of its group.
    Restack(position.OrderGroup, stage);
}

void AssetsPositionerInfo::AssignObjectToSprite(const std::string& name, const DisplayPtr& object,
                                                Container& container, std::vector<unsigned> sounds,
                                                bool playAnimation) {
    AssetPositionInfo& position = PositionForOwners(name);
    if (!object) throw Error("Valid object is missing: " + name);
    // Takes the fitting from the layout, where InsertObjectInPosition is told how to fit.
    position.Fit(*object);
    position.SetImage(object);
    container.addChild(object);
    if (playAnimation) position.Animate(animations_);
    if (!sounds.empty()) PlaySounds(std::move(sounds));
    Restack(position.OrderGroup, container);
}

void AssetsPositionerInfo::Restack(const std::string& group, Container& container) {
    // Places without a group have an empty group name, which Read never enters, so they end here.
    const auto found = orderGroups_.find(group);
    if (found == orderGroups_.end()) return;
    // Adding a child again brings it to the top. If the object of order 1 arrives after those of 2
    // and 3, adding 1, 2 and 3 in turn puts it below them again. Empty places are passed over.
    for (const auto& [order, name] : found->second)
        if (const DisplayPtr object = GetObjectAtPosition(name)) container.addChild(object);
}

void AssetsPositionerInfo::PlaySounds(std::vector<unsigned> sounds) {
    // A sound that fails must not keep the object from being shown, so the error is only logged.
    try {
        if (!soundsPlayer_)
            soundsPlayer_ = std::make_unique<SoundsGroupPlayer>(GlobalGameInfo::Instance().soundMngr());
        // The player is made once and used again; what it still plays from an earlier call is cut
        // off first.
        soundsPlayer_->Stop();
        soundsPlayer_->Play(animations_, std::move(sounds));
    } catch (const std::exception&) {
        FirebaseWrapper::LogError("Failed to Play Audio files", "Assets Positioner");
    }
}

void AssetsPositionerInfo::Animate() {
    for (const std::string& name : names_) Animate(name);
}

// An unknown name throws here, while a place that is empty does nothing.
void AssetsPositionerInfo::Animate(const std::string& name) { positions_.at(name)->Animate(animations_); }

// Taking away

template <class Do>
void AssetsPositionerInfo::TakeAwayEach(Do&& act) const {
    for (const Position& position : drawList_) {
        // Finished first, so that the object is handed on at rest and not halfway through its
        // entry. The local pointer keeps it alive when its parent lets go of it.
        position->FinishAnimation();
        if (const DisplayPtr object = position->image()) act(object);
    }
}

void AssetsPositionerInfo::Forget() {
    // Ends the running entries and sounds first; SetImage then puts the pivots back on objects
    // that the places still hold.
    animations_.end();
    for (const Position& position : drawList_) position->SetImage(nullptr);
}

void AssetsPositionerInfo::UnassignAsset(const std::string& name) {
    // An unknown name is ignored. The place lets go of its object, which stays with its parent
    // until someone removes it.
    const Position position = GetAssetPosition(name);
    if (!position) return;
    position->SetImage(nullptr);
    if (position->OwnsImage())
        throw Error("Can not assign asset number in this case. it is already assigned!!!");
}

void AssetsPositionerInfo::RemoveStageObjects(bool invalidate) {
    Stage& stage = GlobalGameInfo::Instance().stage();
    // Meant for objects that stand directly on the stage; RemoveObjectsFromParent takes them off
    // whatever parent they have. Without invalidate the places keep their objects, and these can
    // be shown again.
    TakeAwayEach([&stage](const DisplayPtr& object) { stage.removeChild(object); });
    if (invalidate) Forget();
}

void AssetsPositionerInfo::RemoveObjectsFromParent(bool invalidate) {
    TakeAwayEach([](const DisplayPtr& object) { object->removeFromParent(); });
    if (invalidate) Forget();
}

void AssetsPositionerInfo::RemoveImageFromParent(const std::string& name) {
    // Neither finishes the entry nor empties the place.
    if (const DisplayPtr object = GetObjectAtPosition(name)) object->removeFromParent();
}

void AssetsPositionerInfo::Destroy() {
    animations_.end();
    // Children are destroyed along with their objects. The textures are kept, as Utils::Destroy
    // isn't asked to release them.
    TakeAwayEach([](const DisplayPtr& object) { Utils::Destroy(object); });
}

// Moving

void AssetsPositionerInfo::UpdateAssetsPosition(double x, double y) {
    if (!isRelative()) throw Error("This function only supported in relative mode!!!! " + Named(xml_));
    for (const Position& position : drawList_) {
        // Counted from origDim, so repeated calls don't add up: a place read at 5 is at 15 after x
        // = 10 and at 25 after x = 20. Objects already standing there don't move until they are
        // fitted again.
        position->dim.x = position->origDim.x + x;
        position->dim.y = position->origDim.y + y;
    }
}

void AssetsPositionerInfo::UpdateAssetsPositionAndScale(double x, double y, double scale) {
    UpdateAssetsPositionAndScaleXY(x, y, scale, scale);
}

void AssetsPositionerInfo::UpdateAssetsPositionAndScaleXY(double x, double y, double scaleX, double scaleY) {
    for (const Position& position : drawList_) {
        // Also starts from the place as read: x 40 and width 100 with scale 0.5 and offset 10
        // become x 30 and width 50, whatever was set before.
        const AssetDimensions& from = position->origDim;
        position->dim.Init(from.x * scaleX + x, from.y * scaleY + y, from.width * scaleX,
                           from.height * scaleY);
    }
    if (!box_) return;
    box_->width *= scaleX;
    box_->height *= scaleY;
}

// Asking

AssetsPositionerInfo::Position AssetsPositionerInfo::GetAssetPosition(const std::string& name) const {
    // Gives null for an unknown name, unlike PositionForOwners, so callers have to check.
    const auto found = positions_.find(name);
    return found == positions_.end() ? nullptr : found->second;
}

DisplayPtr AssetsPositionerInfo::GetObjectAtPosition(const std::string& name) const {
    const Position position = GetAssetPosition(name);
    return position ? position->image() : nullptr;
}

std::string AssetsPositionerInfo::GetObjectPostionName(const DisplayObject& object) const {
    for (const auto& [name, position] : positions_)
        if (position->image().get() == &object) return name;
    // Empty when the object stands in none of the places. It is compared by identity, so a clone
    // isn't found.
    return "";
}

std::vector<std::string> AssetsPositionerInfo::GetAssetPositionsWithPrefix(const std::string& prefix) const {
    std::vector<std::string> found;
    for (const auto& [name, position] : positions_)
        if (name.starts_with(prefix)) found.push_back(name);
    return found;
}

Rect AssetsPositionerInfo::PositionerRect(const std::vector<std::string>& ignoreNames, bool origDims) const {
    constexpr double FAR = std::numeric_limits<double>::infinity();
    // Starting from infinity lets the first place set all four edges. Places from 10 to 60 and
    // from 40 to 140 give x 10 and width 130.
    double left = FAR, top = FAR, right = -FAR, bottom = -FAR;  // places without a size count, too
    for (const Position& position : drawList_) {
        if (std::find(ignoreNames.begin(), ignoreNames.end(), position->name) != ignoreNames.end()) continue;
        const AssetDimensions& dim = origDims ? position->origDim : position->dim;
        left = std::min(left, dim.x), right = std::max(right, dim.x + dim.width);
        top = std::min(top, dim.y), bottom = std::max(bottom, dim.y + dim.height);
    }
    // left is still infinite if no place was counted, because there are none or they are ignored.
    // The answer is then an empty rectangle.
    return left == FAR ? Rect{} : Rect{left, top, right - left, bottom - top};
}

}  // namespace game
