#include "framework/features/coins/CounterFace.h"

#include "engine/display/Filter.h"
#include "engine/picture/Painter.h"
#include "framework/base/utils/Names.h"

namespace game {

namespace {

constexpr double BUMP_SCALE = 1.1, BUMP_SECONDS = 0.05;
constexpr double MINUS_SCALE = 1.5, MINUS_SECONDS = 1;
constexpr unsigned MINUS_COLOUR = 0xe60000;

}  // namespace

/// Stands on top of the stage and draws the face's pictures there, just where the face is.
class CounterFace::Lifted : public DisplayObject {
public:
    explicit Lifted(CounterFace& face)
        : face_(std::static_pointer_cast<CounterFace>(face.shared_from_this())) {
        touchable = false;
        frame.listen(life(), [this] { Follow(); });
    }

    void Follow() {
        const auto face = face_.lock();
        if (!face) return dispose();
        const Point origin = face->toGlobal({0, 0}), unit = face->toGlobal({1, 1});
        setPlace(origin.x, origin.y);
        setScale(unit.x - origin.x, unit.y - origin.y);
    }

    void draw(Painter& painter) override {
        if (const auto face = face_.lock()) face->Container::draw(painter);
    }
    Rect ownBounds() const override { return face_.expired() ? Rect{} : face_.lock()->ownBounds(); }
    std::string_view className() const override { return "LiftedCounterFace"; }

private:
    std::weak_ptr<CounterFace> face_;
};

CounterFace::CounterFace(const AtlasPtr& sheet, const CoinsCounter::Settings& settings, unsigned value)
    : maxDigits_(settings.maxDigits),
      box_(settings.numbers),
      text_(Utils::AddLeadingZero(value, maxDigits_)) {
    if (!sheet) return;
    addChild(std::make_shared<Image>(sheet->texture(settings.bgTexture)));
    restingBounds_ = ownBounds();
    const Point middle = restingBounds_.centre();
    setPivot(middle.x, middle.y);
    setPlace(middle.x, middle.y);

    const std::vector<TexturePtr> digits = sheet->textures("digit_");
    if (digits.empty()) return;
    digits_ = std::make_shared<NumberSprite>(digits, text_);
    digits_->setPlace(box_.x, box_.y);
    FitDigits();
    addChild(digits_);
}

void CounterFace::Roll(unsigned value, bool contextRestore) {
    text_ = Utils::AddLeadingZero(value, maxDigits_);
    if (!digits_) return;
    digits_->UpdateSprite(text_, true, contextRestore);
    FitDigits();
}

// A longer number gets narrower digits: it is shown whole, and stays on the pill.
void CounterFace::FitDigits() {
    digits_->setWidth(box_.width);
    digits_->setHeight(box_.height);
}

void CounterFace::ShowMinus(unsigned difference) {
    if (!digits_) return;
    if (minus_) minus_->dispose();
    minus_ = std::make_shared<TextField>(box_.width, box_.height, "-" + std::to_string(difference),
                                         TextFormat{"Verdana", 300, MINUS_COLOUR, Align::left, Align::top});
    minus_->name = "coins_decrease";
    minus_->setShrinkToFit(true);
    minus_->setFilter(Filter::glow(0xffffff, 6, 3));  // red is hard to read on the dark pill
    minus_->setPlace(box_.x, box_.y);
    minus_->setScaleX(0);
    addChild(minus_);
    digits_->setVisible(false);  // they roll on unseen
    Clock& clock = Loop::current().time();
    clock.tween(springing_.anew(), *minus_, MINUS_SECONDS, easeOutElastic).scaleX(MINUS_SCALE).then([this] {
        std::exchange(minus_, nullptr)->dispose();
        digits_->setVisible(true);
    });
}

void CounterFace::Bump() {
    setScale(1);
    Loop::current().time().tween(bumping_.anew(), *this, BUMP_SECONDS).scale(BUMP_SCALE).repeat(2).reverse();
}

void CounterFace::Lift() {
    for (const DisplayObject* object = this; object; object = object->parent())
        if (!object->visible()) return;
    if (!lifted_) lifted_ = std::make_shared<Lifted>(*this);
    lifted_->Follow();
    Loop::current().stage().addChild(lifted_);
}

void CounterFace::Lower() {
    if (lifted_) std::exchange(lifted_, nullptr)->dispose();
}

void CounterFace::draw(Painter& painter) {
    if (!lifted_ || !lifted_->stage()) Container::draw(painter);
}

void CounterFace::dispose() {
    Lower();
    Container::dispose();
    digits_ = nullptr;
    minus_ = nullptr;
}

}  // namespace game
