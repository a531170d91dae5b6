/*
 * Keeps one place of a layout: its rectangle, how objects are fitted into it, and the object
 * standing there now. The constructor registers the picture and sound that the layout names, and
 * LoadedImage gives the picture once it is loaded. Fit sizes and places an object, SetImage makes
 * it the current one, and Animate starts its entry. An entry may move the pivot, so SetImage and
 * Fit first finish it and put the pivot back before they count on it.
 */
#include "framework/stage/layout/AssetPositionInfo.h"

#include "framework/base/state/GlobalGameInfo.h"
#include "framework/base/utils/Required.h"
#include "framework/stage/display/Display.h"

namespace game {

namespace {

// A missing attribute counts as true here, so fill, scale and center are on unless the layout
// turns them off. The flips are read with isTrue and have to be asked for.
bool IsNotFalse(const Xml& object, std::string_view attribute) {
    return !object.has(attribute) || object.isTrue(attribute);
}

// NONE keeps a missing attribute apart from a real 0, which is a level or the colour black.
unsigned NaturalOrNone(const Xml& object, std::string_view attribute) {
    return object.has(attribute) ? object.natural(attribute) : NONE;
}

double NumberOrNone(const Xml& object, std::string_view attribute) {
    return object.has(attribute) ? object.number(attribute) : NONE;
}

Point PivotOf(const DisplayObject& object) { return {object.pivotX(), object.pivotY()}; }

AssetDimensions Read(const Xml& object, double scaleX, double scaleY, const Stage& stage) {
    AssetDimensions dim;
    dim.InitFromXml(object, scaleX, scaleY, stage);
    return dim;
}

}  // namespace

// Members are initialised in the order of their declaration, so dim has to stay declared before
// origDim, which copies its numbers.
AssetPositionInfo::AssetPositionInfo(const Xml& object, double scaleX, double scaleY, const Stage& stage,
                                     unsigned soundSceneId)
    : name(object.attribute("name")),
      id(object.attribute("id")),
      xml(object),
      dim(Read(object, scaleX, scaleY, stage)),
      origDim(dim.x, dim.y, dim.width, dim.height),
      fitting{IsNotFalse(object, "fill"), IsNotFalse(object, "image_scale"),
              IsNotFalse(object, "image_center"), object.isTrue("flip"), object.isTrue("flip_x")},
      level(NaturalOrNone(object, "level")),
      color(NaturalOrNone(object, "color")),
      SpritesheetId(object.attribute("spritesheet_id")),
      OrderGroup(object.attribute("order_group")),
      Order(object.natural("order")),
      pivotX_(NumberOrNone(object, "pivotX")),
      pivotY_(NumberOrNone(object, "pivotY")),
      animation_(object) {
    GlobalGameInfo& info = GlobalGameInfo::Instance();
    if (object.has("image"))
        assetNumber_ = info.assets().AddAsset(RequiredText(object, "image"), false, nullptr, true, true,
                                              object.given("image_asset_id").value_or("global"));
    if (object.has("sound")) soundIndex_ = info.soundMngr().AddSound(object.attribute("sound"), soundSceneId);
}

// Callers have to wait until the picture is loaded: a place that is asked too early gets an
// exception, not a null.
ImagePtr AssetPositionInfo::LoadedImage() const {
    const AssetPtr asset = GlobalGameInfo::Instance().assets().Asset(assetNumber_);
    const ImagePtr loaded = asset->isLoaded() ? asset->image() : nullptr;
    if (!loaded) throw Error("Unexpeceted flow!! Missing image in Positioner!!! " + name);
    return loaded;
}

void AssetPositionInfo::SetImage(const DisplayPtr& object) {
    // Both steps work on the object that stood here so far, so they have to come before image_ is
    // replaced. A null object just empties the place.
    FinishAnimation();
    RestorePivot();
    image_ = object;
    if (!object) return;
    if (pivotX_ != NONE) object->setPivotX(pivotX_);
    if (pivotY_ != NONE) object->setPivotY(pivotY_);
    // Remembered after the layout's own pivot was applied, so that RestorePivot returns to that
    // one.
    ownPivot_ = PivotOf(*object);
    TakeSizeOf(*object);
    if (color == NONE) return;
    if (const auto picture = std::dynamic_pointer_cast<Image>(object)) picture->setTint(color);
}

// An entry animation may have moved it, and the next place is counted by it. One that the object's owner has
// set stays.
void AssetPositionInfo::RestorePivot() {
    const std::optional<Point> moved = std::exchange(entryPivot_, std::nullopt);
    // For an object given by an owner the pivot goes back only if it still is where the entry put
    // it. If the entry set (50, 50) and the owner has since chosen (10, 0), that stays. An owned
    // picture gets its pivot back in either case.
    if (image_ && (OwnsImage() || moved == PivotOf(*image_))) Utils::MovePivot(*image_, ownPivot_);
}

void AssetPositionInfo::TakeSizeOf(const DisplayObject& object) {
    // Only a side of 0 is filled in, and only in dim. Once it is known, later objects are fitted
    // to the size of the first.
    if (dim.width == 0) dim.width = object.width() * dim.scale();
    if (dim.height == 0) dim.height = object.height() * dim.scale();
}

void AssetPositionInfo::Fit(DisplayObject& object, const Fitting& how) {
    // The object may be one that doesn't stand here yet. If it does, a running entry would go on
    // changing it, and a pivot left in the middle would shift it against the x and y set below.
    if (&object == image_.get()) {
        FinishAnimation();
        RestorePivot();
    }
    TakeSizeOf(object);
    double x = dim.x, y = dim.y;
    if (how.fill) {
        object.setScale(1);
        object.setWidth(dim.width);
        object.setHeight(dim.height);
    } else {
        if (how.scale) {
            // Width and height include the current scale, so it is reset before measuring. An
            // object of 100 x 50 in a place of 200 x 200 gets min(2, 4) = 2 and becomes 200 x 100;
            // centring then adds 50 to y. One without a size keeps scale 1, which avoids dividing
            // by 0.
            object.setScale(1);
            const double width = object.width(), height = object.height();
            if (width > 0 && height > 0) object.setScale(std::min(dim.width / width, dim.height / height));
        }
        if (how.center) {
            x += (dim.width - object.width()) / 2;
            y += (dim.height - object.height()) / 2;
        }
    }
    if (how.flipped) {
        // With a negative scale the object extends upwards from its place, so the place moves down
        // by the height first. The horizontal flip does the same with x.
        y += object.height();
        object.setScaleY(-object.scaleY());
    }
    if (how.flippedX) {
        x += object.width();
        object.setScaleX(-object.scaleX());
    }
    object.setPlace(x, y);
}

void AssetPositionInfo::Animate(Scope& scope) {
    if (!image_) return;
    FinishAnimation();
    const Point before = PivotOf(*image_);
    entry_ = animation_.Animate(scope, image_, soundIndex_);
    // A repeated entry finds the pivot already in the middle and ends here, so ownPivot_ keeps the
    // value from before the first one.
    if (PivotOf(*image_) == before) return;
    ownPivot_ = before;
    entryPivot_ = PivotOf(*image_);
}

void AssetPositionInfo::PlaySound() const {
    // Plays the place's sound at once, without an entry; a place without a sound stays silent.
    if (soundIndex_ != NONE) GlobalGameInfo::Instance().soundMngr().PlaySound(soundIndex_);
}

}  // namespace game
