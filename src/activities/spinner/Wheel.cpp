#include "activities/spinner/Wheel.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "activities/common/Placing.h"
#include "framework/base/utils/Random.h"
#include "framework/stage/display/Display.h"

namespace game::spinner {

namespace {

constexpr double TURN = 2 * std::numbers::pi;
constexpr double SECTOR = TURN / SECTORS;
constexpr double TURN_SECONDS = 10;
constexpr int FEWEST_TURNS = 10, MOST_TURNS = 15;

constexpr double AXLE_INSET = 150;  // design units from the corner
constexpr int LIGHTS = 24;
constexpr double LIGHTS_INSET = 18;                            // from the rim's edge
constexpr double LABEL_RADIUS = 0.6, ICON_RADIUS = 0.6 * 1.3;  // of the lights' circle

Point OnCircle(Point centre, double radius, double angle) {
    return {centre.x + radius * std::cos(angle), centre.y + radius * std::sin(angle)};
}

/// At the design scale, turned about its middle.
void Put(Container& parent, const ImagePtr& image, Point centre, double rotation = 0) {
    Utils::AlignPivots(*image);
    image->setScale(DesignScale());
    image->setRotation(rotation);
    image->setPlace(centre.x, centre.y);
    parent.addChild(image);
}

}  // namespace

Wheel::Wheel(const Files& files, Container& layer, Clock& clock) : files_(files), clock_(clock) {
    const double scale = DesignScale();
    disc_->name = "wheel";
    disc_->setPlace(StageWidth() - AXLE_INSET * scale, AXLE_INSET * scale);
    Put(*disc_, files_.face.MakeImage(), {}, SECTOR / 2);
    layer.addChild(disc_);
    bottom_ = disc_->y() + disc_->height() / 2;

    const ImagePtr rim = files_.border.MakeImage();
    Put(layer, rim, {disc_->x(), disc_->y()});
    const double lightWidth = files_.sheet.MakeClip("light_", 1)->width();
    const double radius = rim->width() / 2 - (LIGHTS_INSET + lightWidth / 2) * scale;
    AddLights(layer, radius);
    AddSectors(radius);
    AddPointer(layer, rim->width() / 2);
}

// Each at a pace of its own, so that they twinkle.
void Wheel::AddLights(Container& layer, double radius) {
    for (int i = 1; i <= LIGHTS; ++i) {
        const ClipPtr light = files_.sheet.MakeClip("light_", 2 + 0.2 * Utils::RandomRange(1, 5));
        Put(layer, light, OnCircle({disc_->x(), disc_->y()}, radius, i * TURN / LIGHTS));
        clock_.add(life_, *light);
    }
}

void Wheel::AddSectors(double radius) {
    const auto prizes = AllPrizes();
    sectors_.assign(prizes.begin(), prizes.end());
    Utils::RandomizeArray(sectors_);
    double angle = 0;
    for (const Prize& sector : sectors_) {
        angle += SECTOR;
        const bool isGold = sector.kind == Prize::gold;
        const ImagePtr label = files_.sheet.MakeImage("num_" + std::to_string(sector.value));
        label->name += isGold ? "_gold" : "_spinner";
        Put(*disc_, label, OnCircle({}, LABEL_RADIUS * radius, angle), angle - TURN / 4);
        Put(*disc_, files_.sheet.MakeImage(isGold ? "coin" : "spinner_icon"),
            OnCircle({}, ICON_RADIUS * radius, angle));
    }
}

// The picture is made for this way of placing it: it ends up over the sector at 120 degrees.
void Wheel::AddPointer(Container& layer, double rimRadius) {
    pointer_ = files_.sheet.MakeImage("spinner_1");
    pointer_->name = "pointer";
    const double width = pointer_->width() * DesignScale(), height = pointer_->height() * DesignScale();
    const Point onRim = OnCircle({disc_->x(), disc_->y()}, rimRadius - 0.3 * height, 3.5 * SECTOR);
    Put(layer, pointer_, {onRim.x - width / 5, onRim.y + height / 2}, -SECTOR / 2);
    const Rect box = pointer_->bounds();
    pointer_->setPlace(box.x, box.y);
}

void Wheel::TurnTo(Prize prize, std::function<void()> onStop) {
    const int target = static_cast<int>(std::ranges::find(sectors_, prize) - sectors_.begin());
    const int steps = (std::exchange(current_, target) - target + SECTORS) % SECTORS;
    lastRotation_ = disc_->rotation();
    const double end = lastRotation_ + steps * SECTOR + Utils::RandomRange(FEWEST_TURNS, MOST_TURNS) * TURN;
    clock_.tween(turn_, *disc_, TURN_SECONDS, easeOut)
        .rotation(end)
        .each([this] { TickOnceATurn(); })
        .then(std::move(onStop));
}

// A rotation is read within half a turn each way.
void Wheel::TickOnceATurn() {
    if (std::exchange(lastRotation_, disc_->rotation()) > 0 && lastRotation_ < 0) files_.tick.Play();
}

Point Wheel::pointerTip() const {
    const Rect box = pointer_->bounds();
    return {box.x + box.width, box.y};
}

}  // namespace game::spinner
