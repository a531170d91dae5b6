/*
 * Keeps one shelf supplied from a line of pictures, the front of which can be dragged. A drop
 * takes that picture out of the line and either wears it or lets it fall; then the next front goes
 * on the shelf. Fallen and replaced pictures rejoin at the back, so the line runs empty only when
 * its last picture has just been put on with none worn before.
 */
#include "activities/dressing/Rack.h"

#include <cmath>

#include "activities/common/Placing.h"

namespace game::dressing {

namespace {

constexpr double SHELF_FILLED = 0.75;  // of its width, at most
constexpr double FALL_SECONDS = 1;
constexpr unsigned WRONG_DROPS_WITHOUT_HINT = 3;

void PutBeneath(Container& layer, const DisplayPtr& item, const DisplayObject& other) {
    item->removeFromParent();
    layer.addChildAt(item, layer.indexOf(other));
}

}  // namespace

// The line must hold a picture, as at(0) throws otherwise. The first one's scale, read before the
// shelf shrinks it, serves for the whole line.
Rack::Rack(Clock& clock, Container& layer, std::deque<ImagePtr> line, Places places)
    : clock_(clock),
      layer_(layer),
      line_(std::move(line)),
      places_(std::move(places)),
      fullScale_(line_.at(0)->scale()),
      drag_([this] { OnStartDrag(); }, [this] { OnStopDrag(); }, nullptr, false) {
    AddItemToShelf();
}

void Rack::AddItemToShelf() {
    if (line_.empty()) return drag_.StopTracking(true);
    const ImagePtr& item = line_.front();
    clock_.removeTweens(*item);  // it may still be falling

    const Rect shelf = places_.shelf->bounds();
    FitWidth(*item, std::min(item->width(), SHELF_FILLED * shelf.width));
    item->setPlace(shelf.centre().x, shelf.y - item->height() / 2);
    PutBeneath(layer_, item, *places_.shelf);
    drag_.StartTracking(item, item);
}

void Rack::OnStartDrag() {
    line_.front()->setScale(fullScale_);
    layer_.addChild(line_.front());
}

void Rack::OnStopDrag() {
    const ImagePtr item = line_.front();
    line_.pop_front();
    item->touchable = false;
    if (IsAtTarget(*item))
        Wear(item);
    else
        LetFall(item);
    AddItemToShelf();
}

bool Rack::IsAtTarget(const Image& item) const {
    // A picture 80 wide and 100 high must have its centre less than 40 beside and less than 50
    // above or below the target.
    return std::abs(item.x() - places_.target.x) < item.width() / 2 &&
           std::abs(item.y() - places_.target.y) < item.height() / 2;
}

void Rack::Wear(const ImagePtr& item) {
    item->setPlace(places_.target.x, places_.target.y);
    if (places_.under) PutBeneath(layer_, item, *places_.under);
    // The replaced picture queues before OnStopDrag refills the shelf, so two pictures simply
    // swap.
    if (worn_) {
        worn_->removeFromParent();
        line_.push_back(worn_);
    }
    worn_ = item;
    dressed.tell();
}

void Rack::LetFall(const ImagePtr& item) {
    clock_.tween(falling_, *item, FALL_SECONDS).y(StageHeight()).then([item] { item->removeFromParent(); });
    line_.push_back(item);
    // Three drops pass without a hint; the fourth and later ones ask for it until something is
    // worn.
    if (!worn_ && ++wrongDrops_ > WRONG_DROPS_WITHOUT_HINT) hintNeeded.tell(*item);
}

}  // namespace game::dressing
