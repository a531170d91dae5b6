/*
 * Puts a coin counter in a scene's bar. The counter is made at the first add and reused later;
 * dim_ holds the place, answers for it until the counter exists, and sets it again at each add.
 */
#include "framework/screens/scenes/icons/CoinsCounterIcon.h"

namespace game {

CoinsCounterIcon::CoinsCounterIcon(const Xml& xml, Scene& scene) : IconBaseControl(xml, scene) {
    dim_.InitFromXml(xml, info().scaleX(), info().scaleY(), info().gameStage());
    const auto whole = [&xml](const char* attribute) -> double { return xml.whole(attribute); };
    settings_.maxDigits = xml.natural("max_digits");
    settings_.numbers = {whole("numbers_x"), whole("numbers_y"), whole("numbers_width"),
                         whole("numbers_height")};
    // A missing attribute counts as true, and case is ignored: "TRUE" animates, "1" does not.
    settings_.animateCoinsDecrease =
        lowerCase(xml.given("animate_coins_decrease").value_or("true")) == "true";
    settings_.bgTexture = xml.given("bg_texture").value_or(settings_.bgTexture);
}

void CoinsCounterIcon::AddSceneObject() {
    if (!counter_) counter_ = CoinsCounter::create(settings_);
    counter_->name = uniqueName();
    counter_->MakeCurrent();
    // Overwritten at each add, so the entry leads to the counter added last.
    info().Globals()["CoinsCounter"] = counter_;
    dim_.InitDisplayObjectDims(*counter_);
    info().gameStage().addChild(counter_);
}

void CoinsCounterIcon::SceneShown() {
    if (counter_) counter_->RefreshValue(true);
}

Rect CoinsCounterIcon::Place() const {
    return counter_ ? counter_->bounds() : Rect{dim_.x, dim_.y, dim_.width, dim_.height};
}

void CoinsCounterIcon::UpdateX(int x) {
    // Kept in dim_ even when a counter exists, since the next add places it from there.
    dim_.x = x;
    if (counter_) counter_->setX(x);
}

void CoinsCounterIcon::UpdateY(unsigned y) {
    dim_.y = y;
    if (counter_) counter_->setY(y);
}

}  // namespace game
