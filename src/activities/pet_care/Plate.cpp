/*
 * Builds a dish and puts a food, a badge, a plus or a gift on it. The constructor places the dish,
 * and the other pictures take their places from it. Tweens and taps hang on the plate's life,
 * while the wobble has a scope of its own so that a new one can replace the last.
 */
#include "activities/pet_care/Plate.h"

#include "activities/common/Placing.h"
#include "activities/common/Taps.h"
#include "framework/stage/display/Display.h"
#include "framework/stage/widgets/NumberSprite.h"

namespace game::pet_care {

namespace {

// Design units. The pictures are finer, since the plate in the middle is shown larger.
constexpr double DISH_WIDTH = 250, DISH_HEIGHT = 96, FOOD_SIZE = 150, PLUS_SIZE = 100;
constexpr double BADGE_WIDTH = 84, BADGE_HEIGHT = 56, DIGIT_HEIGHT = 40;
constexpr double GIFT_PULSE_EVERY = 4;  // seconds
constexpr double WOBBLE_DEGREES_A_SECOND = 80;

}  // namespace

Plate::Plate(const AssetManger& images, Clock& clock, const std::string& foodName)
    : Box(SIDE * StageHeight(), SIDE * StageHeight()),
      food(foodName),
      images_(images),
      clock_(clock),
      dish_(Fitted(images.getImage("plate"), DISH_WIDTH, DISH_HEIGHT)) {
    name = "plate_" + food;
    Utils::AlignPivots(*dish_, "center", "bottom");
    // The pivot is at the dish's foot, so the foot comes to lie one scaled DISH_HEIGHT below the
    // middle of the card.
    dish_->setPlace(width() / 2, height() / 2 + DISH_HEIGHT * DesignScale());
    addChild(dish_);
}

ImagePtr Plate::Serve() {
    const ImagePtr image = Fitted(images_.getImage(food), FOOD_SIZE, FOOD_SIZE);
    Utils::AlignPivots(*image, "center", "bottom");
    image->setPlace(home().x, home().y);
    addChild(image);
    return image;
}

ImagePtr Plate::ServeGrowing() {
    const ImagePtr image = Serve();
    // The goals are read while the picture still has its full size. After setScale(0) the goal
    // would be 0 and the food would not grow.
    clock_.tween(life(), *image, 2.5, easeOutElastic).delay(0.2).scale(image->scale()).y(home().y);
    image->setScale(0);
    image->setY(dish_->y());
    return image;
}

void Plate::ShowPortions(int portions) {
    if (badge_) badge_->dispose();
    if (portions == 0) return;
    const ImagePtr ground = Fitted(images_.getImage("count_quad"), BADGE_WIDTH, BADGE_HEIGHT);
    const auto number =
        std::make_shared<NumberSprite>(images_.Sheet("food").textures("s_", 10), std::to_string(portions));
    number->name = "foodCount";
    number->setScale(DIGIT_HEIGHT * DesignScale() / number->height());
    CentreOn(*ground, {dish_->x(), dish_->y()});
    CentreOn(*number, {dish_->x(), dish_->y()});

    badge_ = std::make_shared<Container>();
    badge_->name = "countSprite";
    badge_->addChild(ground);
    badge_->addChild(number);
    // Right above the dish, so a food that was served before stays in front of the badge.
    addChildAt(badge_, indexOf(*dish_) + 1);
}

void Plate::ShowPlus(std::function<void()> onTap) {
    const ImagePtr plus = Fitted(images_.getImage("plus_food"), PLUS_SIZE, PLUS_SIZE);
    CentreOn(*plus, {dish_->x(), dish_->y() - 0.9 * plus->height()});
    addChild(plus);
    OnTap(life(), plus, onTap);
    OnTap(life(), dish_, onTap);
}

void Plate::ShowGift(std::function<void()> onTap) {
    const ImagePtr box = Serve();
    OnTap(life(), box, std::move(onTap));
    // size is kept from before the first pulse, so the box returns to it and does not shrink from
    // round to round. A pulse takes 0.3 + 1.2 = 1.5 seconds and is over before the next one.
    clock_.tween(life(), GIFT_PULSE_EVERY).repeat(0).repeated([this, box, size = box->scale()] {
        clock_.tween(life(), *box, 0.3).scale(0.85 * size);
        clock_.tween(life(), *box, 1.2, easeOutElastic).delay(0.3).scale(size);
    });
}

/// On the plate as it stands, though it may wobble.
Point Plate::home() const {
    return {dish_->x(), dish_->y() - 0.4 * dish_->scaleY() * dish_->ownBounds().height};
}

/// To and fro, two degrees less each time; the last two stay. A swing backwards takes no time.
void Plate::Wobble(int degrees) {
    if (degrees == 0) return;
    // From 10 the swings are 10, -8, 6, -4, 2 and then 0, which ends them. The start has to be
    // even: 5 would go to -3, then to 1, and 1 gives 1 again without end.
    const int next = degrees > 0 ? 2 - degrees : -2 - degrees;
    clock_.tween(wobble_.anew(), *dish_, degrees / WOBBLE_DEGREES_A_SECOND)
        .to(Property::skewY, Utils::deg2rad(degrees))
        .then([this, next] { Wobble(next); });
}

}  // namespace game::pet_care
