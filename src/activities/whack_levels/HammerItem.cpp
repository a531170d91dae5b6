#include "activities/whack_levels/HammerItem.h"

#include "activities/common/Placing.h"
#include "activities/whack_levels/AnimalHunterInfo.h"
#include "engine/display/Filter.h"

namespace game::whack_levels {

namespace {

constexpr double HAMMER_SHARE = 0.8, TAG_SHARE = 2.0 / 3;  // of a card's height and width
constexpr double PRICE_SIZE = 48;                          // of its letters, in design units
constexpr double DIMMING = 0.5;

}  // namespace

HammerItem::HammerItem(const NeededSheet& sheet, const std::string& hammerImageName, int price) {
    addChild(face_);
    face_->addChild(sheet.MakeImage("item_bg"));
    const Rect card = face_->bounds();
    const ImagePtr hammer = std::make_shared<Image>(sheet.texture(hammerImageName));
    hammer->setScale(HAMMER_SHARE * card.height / hammer->height());
    CentreOn(*hammer, card.centre());
    face_->addChild(hammer);
    Select(hammerImageName == AnimalHunterInfo::GetCurrentHammer());
    if (AnimalHunterInfo::IsOpened(hammerImageName)) return;

    addChild(closed_);
    AddTag(sheet, card, price);
    const ImagePtr lock = sheet.MakeImage("lock");
    CentreOn(*lock, card.centre());
    closed_->addChild(lock);
}

void HammerItem::Select(bool selected) const {
    face_->setFilter(selected ? nullptr : Filter::tint(0, DIMMING));
}

void HammerItem::AddTag(const NeededSheet& sheet, const Rect& card, int price) const {
    const ImagePtr label = sheet.MakeImage(price == VIDEO ? "watch_video" : "coins_counter");
    label->name = "price_tag";
    label->setScale(TAG_SHARE * card.width / label->width());
    label->setPlace(card.centre().x - label->width() / 2, card.bottom() - label->height());
    closed_->addChild(label);
    if (price == VIDEO) return;
    // Written, and not drawn: each app has its digits under names of its own.
    const auto text =
        std::make_shared<TextField>(label->width(), label->height(), std::to_string(price),
                                    TextFormat{.size = PRICE_SIZE * DesignScale(), .colour = 0xffffff});
    text->setShrinkToFit(true);
    text->setFilter(Filter::glow(0xffffff, 10, 0.6 * DesignScale()));  // bold, as on other price tags
    text->setPlace(label->x() + label->width() / 7, label->y());
    closed_->addChild(text);
}

}  // namespace game::whack_levels
