#include "activities/dressing/DressingActivity.h"

#include "activities/common/Placing.h"
#include "activities/common/RequiredObject.h"
#include "framework/base/sound/SoundsGroup.h"
#include "framework/base/utils/Required.h"
#include "framework/stage/display/Display.h"

namespace game::dressing {

namespace {

constexpr struct {
    const char *name, *shelf;
} KINDS[] = {{"glasses", "shelf_0"}, {"accessories", "shelf_1"}, {"hat", "shelf_2"},
             {"shirt", "shelf_3"},   {"mustache", "shelf_4"},    {"soks", "shelf_5"}};
constexpr std::string_view SHIRT = "shirt";

constexpr double BLINK_LEG_SECONDS = 0.3;
constexpr int BLINK_LEGS = 4;
constexpr double POINTER_SIZE = 0.6, POINTER_STEP_SECONDS = 1;
constexpr int POINTER_PASSES = 2;

constexpr const char* EVER_WORN = "itemSuccefullyWeared";
Store& Stored() { return Loop::current().stores().named("dressing_activity"); }

}  // namespace

DressingActivity::DressingActivity(const Xml& xml)
    : AnimationInterface(xml.attribute("id"),
                         ANIMATION_HAS_OWN_BACKGROUND | ANIMATION_LOWER_BACKGROUND_MUSIC),
      sheet_(needs().Sheet(xml, "spritesheet")),
      scale_(PictureScale(xml)),
      wearSounds_(needs().Sounds(Required(xml, "wear_sounds"))),
      background_(Required(xml, "background_elements"), {.blocking = false}),
      body_(Required(xml, "body_positioner"), {.blocking = false}) {
    background_.Init({{"back", [this] { onAnimComplete(); }}});
}

// The screen

void DressingActivity::Run() {
    Show(background_, [this] {
        RequiredObject(background_.DialogPositioner(), "back");
        Show(body_, [this] { FillShelves(); });
    });
}

void DressingActivity::Stopped() {
    racks_.clear();
    itemHint_ = nullptr;
    for (Dialog* layout : {&background_, &body_}) {
        layout->CloseDialog();
        layout->SetAtlas(nullptr);
    }
}

void DressingActivity::Show(Dialog& layout, std::function<void()> onShown) {
    layout.SetAtlas(sheet_.atlas());
    layout.ShowDialog({.onLoadComplete = OrGiveUp(std::move(onShown)),
                       .parentSprite = layerPtr(),
                       .playAnimation = true,
                       .onFailure = [this] { GiveUp(); }});
}

void DressingActivity::FillShelves() {
    for (const auto& kind : KINDS) {
        Rack& rack = AddRack(kind.name, kind.shelf);
        rack.dressed.listen(run(), [this] { OnDressed(); });
        rack.hintNeeded.listen(run(), [this, target = rack.places().target](const Image& item) {
            AnimateItemHint(item, target);
        });
        if (kind.name == SHIRT && !Stored().get(EVER_WORN).toBool()) AnimateHint(rack.places());
    }
}

Rack& DressingActivity::AddRack(const std::string& kind, const std::string& shelf) {
    const auto place = body_.DialogPositioner().GetAssetPosition(kind);
    if (!place || !place->xml.has("texture_prefix"))
        throw Error("<body_positioner> lacks an object \"" + kind + "\" with a texture_prefix");

    std::deque<ImagePtr> line;
    for (const TexturePtr& texture : sheet_.textures(place->xml.attribute("texture_prefix")))
        line.push_back(MakePicture(texture, kind));
    return racks_.emplace_back(
        mainJuggler(), layer(), std::move(line),
        Rack::Places{.shelf = RequiredObject(background_.DialogPositioner(), shelf),
                     .target = {place->dim.x, place->dim.y},
                     .under = kind == SHIRT ? RequiredObject(body_.DialogPositioner(), "head") : nullptr});
}

ImagePtr DressingActivity::MakePicture(const TexturePtr& texture, const std::string& name) const {
    const auto picture = std::make_shared<Image>(texture);
    picture->name = name;
    picture->touchable = false;
    Utils::AlignPivots(*picture);
    picture->setScale(scale_);
    return picture;
}

// Answers and hints

void DressingActivity::OnDressed() {
    Stored().set(EVER_WORN, true);
    Stored().flush();
    wearSounds_.PlayRandomSound();
}

void DressingActivity::AnimateItemHint(const Image& item, Point target) {
    if (itemHint_) itemHint_->dispose();
    itemHint_ = MakePicture(item.texture(), "item_hint");
    itemHint_->setPlace(target.x, target.y);
    layer().addChild(itemHint_);
    mainJuggler()
        .tween(blinking_.anew(), *itemHint_, BLINK_LEG_SECONDS)
        .alpha(0)
        .repeat(BLINK_LEGS)
        .reverse()
        .then([this] { itemHint_->dispose(); });
}

void DressingActivity::AnimateHint(const Rack::Places& way) {
    if (!sheet_.has("pointer")) return;
    const ImagePtr pointer = MakePicture(sheet_.texture("pointer"), "pointer");
    pointer->setScale(POINTER_SIZE * scale_);
    const Rect shelf = way.shelf->bounds();
    MovePointer(pointer, {shelf.centre().x, shelf.y}, way.target, POINTER_PASSES);
}

/// A pass has four steps: it waits, goes across, goes up or down, and rests.
void DressingActivity::MovePointer(const ImagePtr& pointer, Point from, Point to, int passesLeft) {
    constexpr double STEP = POINTER_STEP_SECONDS;
    Clock& clock = mainJuggler();
    if (passesLeft == 0) {
        clock.call(run(), STEP, [pointer] { pointer->dispose(); });
        return;
    }
    pointer->setPlace(from.x, from.y);
    layer().addChild(pointer);
    clock.tween(run(), *pointer, STEP).delay(STEP).x(to.x);
    clock.tween(run(), *pointer, STEP).delay(2 * STEP).y(to.y);
    clock.call(run(), 4 * STEP, [=, this] { MovePointer(pointer, from, to, passesLeft - 1); });
}

}  // namespace game::dressing
