#include "activities/spinner/Countdown.h"

#include "activities/common/Placing.h"

namespace game::spinner {

namespace {

constexpr int DIGITS = 6;
constexpr double GAP = 10;             // at both sides of the dots
constexpr double BOTTOM_MARGIN = 0.2;  // of the panel's height

std::string TwoDigits(long long number) { return std::to_string(100 + number % 100).substr(1); }

}  // namespace

Countdown::Countdown(const NeededSheet& sheet) : textures_(sheet.textures("next_", 10)) {
    name = "countdown";
    const ImagePtr panel = sheet.MakeImage("free_button");
    const auto row = std::make_shared<Container>();
    const auto append = [&row](const ImagePtr& piece, double gap) {
        piece->setX(row->width() + gap);
        row->addChild(piece);
    };
    for (int place = 0; place < DIGITS; ++place) {
        const bool beginsGroup = place > 0 && place % 2 == 0;
        if (beginsGroup) append(sheet.MakeImage("dots"), GAP);
        digits_.push_back(sheet.MakeImage("next_0"));
        append(digits_.back(), beginsGroup ? GAP : 0);
    }
    row->setPlace((panel->width() - row->width()) / 2, (1 - BOTTOM_MARGIN) * panel->height() - row->height());
    addChild(panel);
    addChild(row);
    setScale(DesignScale());
}

void Countdown::Show(double milliseconds) {
    const auto seconds = static_cast<long long>(milliseconds / 1000);
    const std::string text =
        TwoDigits(seconds / 3600) + TwoDigits(seconds / 60 % 60) + TwoDigits(seconds % 60);
    if (std::exchange(text_, text) == text) return;
    for (std::size_t place = 0; place < digits_.size(); ++place)
        digits_[place]->setTexture(textures_.at(static_cast<std::size_t>(text[place] - '0')));
}

}  // namespace game::spinner
