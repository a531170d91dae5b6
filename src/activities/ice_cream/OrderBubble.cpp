/*
 * Shows the ordered elements in a thought bubble and marks how far the child has built them. The
 * pictures keep the sequence of the order, so one index serves both. The pop-in goes from picture
 * to picture, then starts to pale them all and hands control back through onShown_.
 */
#include "activities/ice_cream/OrderBubble.h"

#include "activities/common/Placing.h"
#include "activities/ice_cream/Glow.h"

namespace game::ice_cream {

namespace {

constexpr double POP_DELAY = 0.4, POP_SECONDS = 0.3;
constexpr double PALE = 0.2, PALING_SECONDS = 1, CLEARING_SECONDS = 0.5;

}  // namespace

OrderBubble::OrderBubble(Clock& clock, const NeededSheet& sheet, Order order, double factor)
    : clock_(clock), order_(order) {
    name = "order";
    touchable = false;
    for (const Element& element : order) {
        const ImagePtr picture = pictures_.emplace_back(Smoothed(sheet.MakeImage(element.name)));
        picture->setVisible(false);
        Place(*picture, element, factor);
        // Index 0 is drawn beneath what was added before, so a scoop that comes after its cone can
        // still sit inside it.
        addChildAt(picture, element.behind ? 0 : childCount());
    }
}

void OrderBubble::AnimateOrderElements(NeededSound drop, std::function<void()> onShown) {
    drop_ = drop;
    onShown_ = std::move(onShown);
    PopIn(0);
}

void OrderBubble::PopIn(std::size_t element) {
    if (element == pictures_.size()) {
        for (const ImagePtr& picture : pictures_) clock_.tween(life(), *picture, PALING_SECONDS).alpha(PALE);
        return onShown_();
    }
    Image& picture = *pictures_[element];
    // The target scale is read here, before the picture is set to 0 below; the other way round it
    // would grow from 0 to 0.
    clock_.tween(life(), picture, POP_SECONDS, easeOut)
        .delay(POP_DELAY)
        .scaleX(picture.scaleX())
        .scaleY(picture.scaleY())
        .then([this, element] { drop_.Play(), PopIn(element + 1); });
    picture.setScale(0);
    picture.setVisible(true);
}

void OrderBubble::Highlight(std::size_t element) {
    pulsing_.end();
    for (const ImagePtr& picture : pictures_) picture->setFilter(nullptr);
    if (element >= pictures_.size()) return;
    MakeClear(element);
    PulseGlow(clock_, pulsing_, *pictures_[element]);
}

void OrderBubble::MakeClear(std::size_t element) {
    // The paling may still be running, and would fight this tween over alpha.
    clock_.removeTweens(*pictures_[element]);
    clock_.tween(life(), *pictures_[element], CLEARING_SECONDS).alpha(1);
}

}  // namespace game::ice_cream
