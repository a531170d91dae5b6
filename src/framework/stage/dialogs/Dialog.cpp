#include "framework/stage/dialogs/Dialog.h"

#include "framework/base/state/GlobalGameInfo.h"
#include "framework/base/utils/Required.h"
#include "framework/stage/dialogs/PricedObjects.h"
#include "framework/stage/display/Display.h"
#include "framework/stage/touch/DoubleTap.h"
#include "framework/stage/touch/Veil.h"

namespace game {

namespace {

constexpr double EFFECT_SECONDS = 0.7;

std::shared_ptr<Quad> MakeGround() {
    auto ground = Veil(0, 0.5);
    ground->name = Dialog::GROUND;
    return ground;
}

/// As large as its place allows, and unstretched. It may have a digit more than before.
void FitDigits(NumberSprite& number, const AssetDimensions& place) {
    const Rect own = number.ownBounds();
    number.setScale(std::min(place.width / own.width, place.height / own.height));
}

}  // namespace

Dialog::Dialog(const Xml& xml, const Settings& settings)
    : AlignPivots(xml.isTrue("align_pivots")),
      positioner_(std::make_unique<AssetsPositionerInfo>(xml, settings.scaleX, settings.scaleY)),
      digitsPrefix_(xml.given("digits_prefix").value_or("num_")),
      entranceEffect_(xml.attribute("entrance_effect")),
      hasEffect_(xml.has("entrance_effect")),
      isTuned_(xml.isTrue("tuning_mode")),
      ground_(settings.blocking ? MakeGround() : nullptr),
      groundCloses_(settings.bgQuadClosing) {
    if (xml.has("spritesheet_path"))
        sheet_ = std::make_unique<AtlasLoader>(xml.attribute("spritesheet_path"), false, true,
                                               xml.given("image_asset_id").value_or("global"));
}

Dialog::Dialog(std::unique_ptr<AssetsPositionerInfo> positioner, const Settings& settings, bool alignPivots)
    : AlignPivots(alignPivots),
      positioner_(std::move(positioner)),
      ground_(settings.blocking ? MakeGround() : nullptr),
      groundCloses_(settings.bgQuadClosing) {}

Dialog::~Dialog() {
    if (ground_) ground_->removeFromParent();  // it may still be loading
}

void Dialog::Init(OrNone<Handlers> handlers, DisplayObjects displayObjects, OrNone<Numbers> numericFields,
                  ButtonClickTracker::Handler defaultHandler,
                  OrNone<std::vector<std::string>> defaultHandlerPosNames) {
    positioner_->RemoveObjectsFromParent(true);
    if (handlers) {
        handlers_ = std::move(*handlers);
    } else if (defaultHandler) {
        handlers_.clear();
        for (const std::string& name : defaultHandlerPosNames.value_or(positioner_->OrderedPositionNames()))
            handlers_[name] = defaultHandler;
    }
    displayObjects_ = std::move(displayObjects);
    numericFields_ = std::move(numericFields);
}

// Showing

void Dialog::ShowDialog(Showing showing) {
    if (showing_.busy()) TakeDown();  // shown twice: the last one stays
    active_ = true;
    onClose_ = showing.onClose;
    onFailure_ = showing.onFailure;
    parentSprite_ = showing.parentSprite;
    if (!showing.wayOut.empty())
        GlobalGameInfo::Instance().backKey().Take(backKey_.anew(),
                                                  [this, name = showing.wayOut] { TapWayOut(name); });
    LayGround();  // while it loads, it answers the tap, and the other hand opens nothing
    LoadFor(showing_, [this, showing] {
        CloseIfItFails([&] { Build(showing); });
        if (showing.onLoadComplete) showing.onLoadComplete();
        PlayEntranceEffect();
    });
}

void Dialog::Load(std::function<void()> onLoadComplete) { LoadFor(loading_, std::move(onLoadComplete)); }

void Dialog::LoadFor(Scope& scope, std::function<void()> onLoadComplete) {
    const bool isRunning = load_ != nullptr;
    if (!isRunning) load_ = std::make_shared<Notice<>>();
    if (onLoadComplete) load_->listen(scope, std::move(onLoadComplete));
    if (isRunning) return;
    CloseIfItFails([this] { positioner_->LoadObjects(loading_, [this] { LoadSheet(); }); });
}

void Dialog::LoadSheet() {
    if (givenAtlas_ || !sheet_) return EndLoad();
    CloseIfItFails([this] { sheet_->Load(loading_, [this] { EndLoad(); }); });
}

void Dialog::EndLoad() {
    CloseIfItFails([this] {
        if (active_) RequireFiles(positioner_->files());
        if (active_ && sheet_) RequireFiles(sheet_->files());
        OnSpritesheetLoadComplete([this, load = std::weak_ptr(load_)] {
            if (!load.expired() && load.lock() == load_) std::exchange(load_, nullptr)->tell();
        });
    });
}

// Rather than half of it, a dim ground over everything, or a dialog that is active and never comes.
void Dialog::CloseIfItFails(const std::function<void()>& step) {
    try {
        step();
    } catch (...) {
        const auto onFailure = std::exchange(onFailure_, nullptr);
        CloseDialog();
        if (onFailure) onFailure();
        throw;
    }
}

void Dialog::Build(const Showing& showing) {
    LayGround();
    if (ground_ && hasEffect_) IgnoreLateTaps();
    effect_ = hasEffect_ ? std::make_shared<Container>() : nullptr;
    if (effect_) AddToScreen(effect_);
    parent_ = effect_ ? effect_ : parentSprite_;
    if (parent_)
        positioner_->AddAssetsToSprite(*parent_);
    else
        positioner_->AddAssetsToStage();

    if (isTuned_) tuning_ = std::make_unique<LayoutTuning>(*positioner_);
    for (const std::string& name : positioner_->OrderedPositionNames()) Place(name, showing);
    RequireExit(showing);
    for (const auto& [name, handler] : handlers_) Track(name, handler);
    if (ground_ && groundCloses_) {
        trackers_.push_back(std::make_unique<ButtonClickTracker>([this] { CloseDialog(); }));
        trackers_.back()->StartTracking(ground_);
    }
    // On the stage, objects with a picture of their own have started theirs as they were placed.
    if (showing.playAnimation)
        for (const std::string& name : positioner_->OrderedPositionNames())
            if (parent_ || !positioner_->GetAssetPosition(name)->OwnsImage()) positioner_->Animate(name);
    if (const DisplayPtr background = BackgroundObject())
        background->removedFromStage.listen(showing_, [this] {
            active_ = false;
            backKey_.end();
        });
}

void Dialog::LayGround() {
    if (!ground_) return;
    ground_->removeFromParent();  // what has come meanwhile is covered, too
    AddToScreen(ground_);
}

void Dialog::AddToScreen(const DisplayPtr& object) const {
    if (parentSprite_)
        parentSprite_->addChild(object);
    else
        GlobalGameInfo::Instance().stage().addChild(object);
}

void Dialog::Place(const std::string& name, const Showing& showing) {
    const AssetsPositionerInfo::Position position = positioner_->GetAssetPosition(name);
    DisplayPtr object = position->image();
    if (!position->OwnsImage()) {
        object = ObjectFor(*position);
        if (!object) return;
        if (parent_) {
            positioner_->AssignObjectToSprite(name, object, *parent_);
        } else {
            positioner_->InsertObjectInPosition(name, object, true, {.flippedX = position->fitting.flippedX},
                                                false);
        }
        if (const auto number = std::dynamic_pointer_cast<NumberSprite>(object)) {
            number->setPivot(0, 0);
            FitDigits(*number, position->dim);
        }
    }
    if (!object) return;
    if (Container* parent = object->parent()) parent->addChild(object);
    object->name = name;
    object->touchable = showing.enableTouchOnAllChilds;
    if (AlignPivots) {
        const Point centre = object->ownBounds().centre();
        object->setPivot(centre.x, centre.y);
    }
    const auto& hidden = showing.hiddenPositions;
    if (std::find(hidden.begin(), hidden.end(), name) != hidden.end()) object->setVisible(false);
    if (tuning_) tuning_->Track(object);
}

void Dialog::RequireExit(const Showing& showing) const {
    std::vector<std::string> exits = showing.exits;
    const bool isClosedBeside = ground_ && groundCloses_;
    if (exits.empty() && !showing.wayOut.empty() && !isClosedBeside) exits = {showing.wayOut};
    const auto isShown = [this](const std::string& name) {
        const DisplayPtr object = positioner_->GetObjectAtPosition(name);
        return object && object->visible();
    };
    if (exits.empty() || std::ranges::any_of(exits, isShown)) return;
    throw Error(Named(positioner_->xml()) + " has no picture \"" + exits.back() + "\", and so no way out");
}

DisplayPtr Dialog::ObjectFor(const AssetPositionInfo& position) {
    if (const auto given = displayObjects_.find(position.name); given != displayObjects_.end())
        return given->second;
    if (numericFields_ && numericFields_->contains(position.name))
        return MakeNumber(position, numericFields_->at(position.name));
    const TexturePtr texture = GetTexture(position.name);
    return texture ? std::make_shared<Image>(texture) : nullptr;
}

DisplayPtr Dialog::MakeNumber(const AssetPositionInfo& position, const Value& value) {
    const AtlasPtr atlas = Atlas();
    if (!atlas) return nullptr;
    const auto digits = atlas->textures(position.xml.given("digits_prefix").value_or(digitsPrefix_));
    if (digits.empty()) return nullptr;
    const unsigned color = position.color == NONE ? 0xffffff : position.color;
    numbers_.push_back(std::make_shared<NumberSprite>(digits, value.toText(), color));
    return numbers_.back();
}

void Dialog::Track(const std::string& name, const ButtonClickTracker::Handler& handler) {
    const DisplayPtr object = positioner_->GetObjectAtPosition(name);
    if (!object) return;
    object->name = name;
    trackers_.push_back(std::make_unique<ButtonClickTracker>(handler));
    trackers_.back()->StartTracking(object);
    if (costs_) AddCost(name, *trackers_.back());
}

// A price tag hangs on a container: what is none gets one around it.
void Dialog::AddCost(const std::string& name, ButtonClickTracker& tracker) {
    const AssetsPositionerInfo::Position position = positioner_->GetAssetPosition(name);
    const DisplayPtr object = position->image();
    ContainerPtr container = std::dynamic_pointer_cast<Container>(object);
    if (!container) {
        container = std::make_shared<Container>();
        container->setPlace(object->x(), object->y());
        container->name = name;
        if (Container* parent = object->parent()) parent->addChildAt(container, parent->indexOf(*object));
        object->setPlace(0, 0);
        container->addChild(object);
        position->SetImage(container);
        tracker.StartTracking(container);
    }
    costs_->Price(position->id.empty() ? name : position->id, container, tracker, costsAtlas_);
}

void Dialog::PlayEntranceEffect() {
    if (!effect_) return;
    const Rect layout = positioner_->PositionerRect({}, false);
    Clock& clock = Loop::current().clock();
    if (entranceEffect_ == "pump") {
        Utils::AlignPivotsXY(*effect_, layout.centre().x, layout.centre().y);
        effect_->setScale(0);
        clock.tween(showing_, *effect_, EFFECT_SECONDS, easeOutElastic).scale(1);
    } else if (entranceEffect_ == "slide_down") {
        Utils::AlignPivotsXY(*effect_, GlobalGameInfo::Instance().stage().stageWidth() / 2, layout.y);
        effect_->setScaleY(0);
        clock.tween(showing_, *effect_, EFFECT_SECONDS, easeOutElastic).scaleY(1);
    }
}

// Closing

/// A button that takes no taps just now takes no key either.
void Dialog::TapWayOut(const std::string& name) {
    if (load_) return;
    for (const auto& tracker : trackers_) {
        const DisplayPtr object = tracker->TrackedObject();
        if (!object || object->name != name) continue;
        if (object->touched.heard()) tracker->InvokeButtonClickHandler();
        return;
    }
    CloseDialog();  // its sheet lacks the picture
}

void Dialog::TakeDown() {
    showing_.end();
    backKey_.end();
    trackers_.clear();
    tuning_ = nullptr;
    if (ground_) ground_->removeFromParent();
    positioner_->RemoveObjectsFromParent(true);
    for (const auto& number : numbers_) number->dispose();
    numbers_.clear();
    if (effect_) effect_->removeFromParent();
    effect_ = parent_ = nullptr;
}

void Dialog::CloseDialog() {
    if (active_) IgnoreDoubleTap();
    loading_.end();
    load_ = nullptr;
    onFailure_ = nullptr;
    TakeDown();
    positioner_->UnloadObjects();
    for (const ImagePtr& image : images_) image->dispose();
    images_.clear();
    if (sheet_) sheet_->Unload();
    active_ = false;
    if (const auto onClose = std::exchange(onClose_, nullptr)) onClose();
}

void Dialog::StopEventsTracking() {
    for (const auto& tracker : trackers_) tracker->StopTracking(true);
}

void Dialog::StartEventsTracking() {
    for (const auto& tracker : trackers_)
        if (tracker->TrackedObject()) tracker->StartTracking();
    if (costs_) costs_->StopOriginalTrackers();
}

// What it shows

void Dialog::UpdateNumericField(const std::string& name, const Value& value, bool useTween) {
    if (!numericFields_) return;
    (*numericFields_)[name] = value;
    const auto number = std::dynamic_pointer_cast<NumberSprite>(positioner_->GetObjectAtPosition(name));
    if (!number) return;
    number->UpdateSprite(value.toText(), useTween);
    FitDigits(*number, positioner_->GetAssetPosition(name)->dim);
}

void Dialog::Hide(const std::vector<std::string>& names, bool hide) {
    for (const std::string& name : names)
        if (const DisplayPtr object = positioner_->GetObjectAtPosition(name)) object->setVisible(!hide);
}

void Dialog::RemoveFromParent(const std::string& name) { positioner_->RemoveImageFromParent(name); }

void Dialog::AddToParent(const std::string& name) {
    const DisplayPtr object = positioner_->GetObjectAtPosition(name);
    if (object && parent_) parent_->addChild(object);
}

void Dialog::Move(const std::vector<std::string>& names, double dx, double dy) {
    for (const std::string& name : names)
        if (const DisplayPtr object = positioner_->GetObjectAtPosition(name))
            object->setPlace(object->x() + dx, object->y() + dy);
}

void Dialog::Centralize() {
    const Stage& stage = GlobalGameInfo::Instance().stage();
    const Rect layout = positioner_->PositionerRect();
    positioner_->UpdateAssetsPosition((stage.stageWidth() - layout.width) / 2 - layout.x,
                                      (stage.stageHeight() - layout.height) / 2 - layout.y);
}

ImagePtr Dialog::CreateImage(const std::string& textureName) {
    const TexturePtr texture = GetTexture(textureName);
    if (!texture) return nullptr;
    images_.push_back(std::make_shared<Image>(texture));
    return images_.back();
}

TexturePtr Dialog::GetTexture(const std::string& textureName) {
    const AtlasPtr atlas = Atlas();
    return atlas ? atlas->texture(textureName) : nullptr;
}

AtlasPtr Dialog::Atlas() {
    if (givenAtlas_) return givenAtlas_;
    return sheet_ ? sheet_->Atlas() : nullptr;
}

void Dialog::SetAtlas(AtlasPtr atlas) {
    givenAtlas_ = std::move(atlas);
    if (sheet_) sheet_->Unload();
}

DisplayPtr Dialog::BackgroundObject() const {
    if (effect_) return effect_;
    if (ground_) return ground_;
    for (const std::string& name : positioner_->OrderedPositionNames())
        if (const DisplayPtr object = positioner_->GetObjectAtPosition(name)) return object;
    return nullptr;
}

void Dialog::SetItemsCostManager(PricedObjects* manager, AtlasPtr atlas) {
    costs_ = manager;
    if (atlas) costsAtlas_ = std::move(atlas);
}

}  // namespace game
