/*
 * Keeps an ordered list of children with their back pointers, and answers bounds, touches and
 * drawing from it. Adding a newcomer or removing a child changes the list and parent_ first and
 * then calls the child's settle(), whose listeners run at once and may change the tree again. That
 * is why shared pointers are held across such calls and the state is looked at afresh afterwards.
 * A child stands in one container at most, and only once.
 */
#include "engine/display/Container.h"

#include "engine/picture/Painter.h"

namespace engine {

// Tells nobody: a child that lives on hears of it when it comes to its next parent.
Container::~Container() {
    for (const DisplayPtr& child : children_) {
        child->parent_ = nullptr;
        // Without a list the stage flag is brought up to date in silence, so only the parting from
        // the parent is left to tell.
        if (child->stage_) child->reach(nullptr, nullptr);
        Lingering::keep(child);  // its callback may be running
    }
}

void Container::addChild(const DisplayPtr& child) { addChildAt(child, childCount()); }

void Container::addChildAt(const DisplayPtr& given, int index) {
    if (!given) throw Error("a container was given no object to hold");
    if (within(*given)) throw Error("a display object can't come under itself");
    const DisplayPtr child = given;  // may be a place in a list that changes here
    // Keeps this container alive while listeners run. Inside a constructor there is no owner yet,
    // and this is null instead of an exception.
    const DisplayPtr self = weak_from_this().lock();

    if (child->parent_ == this) {
        const auto from = children_.begin() + indexOf(*child);
        // The index is the place after the move: in A B C D, taking A to 2 gives B C A D. No
        // listener is told, since the parent stays the same.
        const auto to = children_.begin() + std::clamp(index, 0, childCount() - 1);
        if (from < to) std::rotate(from, from + 1, to + 1);
        if (to < from) std::rotate(to, from, from + 1);
        changed();
        return;
    }

    if (child->parent_)
        child->removeFromParent();
    else
        child->settle();  // it may not have been told yet that it went
    // A listener may have given it another place, or put this container below it.
    if (child->parent_ || within(*child)) return;

    // Clamped only now, as listeners may have changed the number of children.
    children_.insert(children_.begin() + std::clamp(index, 0, childCount()), child);
    child->parent_ = this;
    changed();
    child->settle();
}

void Container::removeChild(const DisplayPtr& child) {
    if (child) removeChildAt(indexOf(*child));
}

void Container::removeChildAt(int index) {
    if (index < 0 || index >= childCount()) return;
    changed();
    const DisplayPtr child = children_[index];
    children_.erase(children_.begin() + index);
    child->parent_ = nullptr;
    Lingering::keep(child);
    child->settle();
}

std::vector<DisplayPtr> Container::takeChildren() {
    if (!children_.empty()) changed();
    std::vector<DisplayPtr> taken = std::exchange(children_, {});
    for (const DisplayPtr& child : taken) child->parent_ = nullptr;
    // The list is empty and all are parentless before the first listener runs.
    for (const DisplayPtr& child : taken) {
        Lingering::keep(child);
        child->settle();
    }
    return taken;
}

void Container::removeChildren() { takeChildren(); }

DisplayPtr Container::childAt(int index) const {
    return index >= 0 && index < childCount() ? children_[index] : nullptr;
}

DisplayPtr Container::childNamed(std::string_view wanted) const {
    for (const DisplayPtr& child : children_)
        if (child->name == wanted) return child;
    return nullptr;
}

int Container::indexOf(const DisplayObject& child) const {
    if (child.parent_ != this) return -1;
    for (int i = childCount() - 1; i >= 0; --i)
        if (children_[i].get() == &child) return i;
    return -1;
}

Rect Container::boundsBy(const Matrix& matrix) const {
    if (children_.empty()) return matrix.bounds({});
    Rect all;
    for (const DisplayPtr& child : children_) {
        // Each child gets the whole matrix, which can give a tighter box than turning one box
        // around them all. The first box replaces the blank Rect, so that this never counts.
        const Rect place = child->boundsBy(matrix * child->matrix());
        all = child == children_.front() ? place : all.united(place);
    }
    return all;
}

void Container::dispose() {
    const DisplayPtr self = weak_from_this().lock();
    DisplayObject::dispose();
    for (const DisplayPtr& child : takeChildren())
        if (!child->parent_) child->dispose();  // else a listener has found it another home
}

void Container::reach(Stage* stage, std::vector<DisplayPtr>* concerned) {
    DisplayObject::reach(stage, concerned);
    for (const DisplayPtr& child : children_) child->reach(stage, concerned);
}

DisplayObject* Container::hitInside(Point own) {
    for (auto child = children_.rbegin(); child != children_.rend(); ++child) {
        const Matrix& matrix = (*child)->matrix();
        // A flat matrix has no way back to a point in the child's space.
        if (matrix.flat()) continue;
        if (DisplayObject* hit = (*child)->hit(matrix.back(own))) return hit;
    }
    return nullptr;
}

void Container::draw(Painter& painter) {
    for (const DisplayPtr& child : children_) painter.draw(*child);
}

}  // namespace engine
