/*
 * Holds an object's place, looks and links, and tells listeners when it comes and goes. Setters
 * store a value, forget the cached matrix where it depends on it, and ask for a new picture if the
 * change can be seen. A change in the tree runs through settle(): reach() first gives the whole
 * branch its new stage, then the object hears of its parent, then those listed hear of the stage.
 * Flags keep what listeners were last told, apart from what is true, so a listener may change the
 * tree in the middle of a notice. Masks and filters point back to their users with raw pointers,
 * which are cleared on both sides.
 */
#include "engine/display/DisplayObject.h"

#include <cmath>
#include <map>
#include <numbers>

#include "engine/display/Container.h"
#include "engine/display/Filter.h"
#include "engine/display/Stage.h"
#include "engine/picture/Painter.h"

namespace engine {

namespace {

// Raised by the one constructor and lowered by the destructor. It is a plain long without a lock,
// so objects have to be made and destroyed on one thread.
long alive = 0;

}  // namespace

// The transparent comparison lets send() look up a string_view without building a string. Map
// entries stay where they are when a listener adds another name during a notice.
struct DisplayObject::Events {
    std::map<std::string, Notice<Event&>, std::less<>> byName;
};

DisplayObject::DisplayObject() { ++alive; }

DisplayObject::~DisplayObject() {
    --alive;
    // The mask and the filter may outlive this object, and both know it by a raw pointer.
    if (mask_) std::erase(mask_->masked_, this);
    if (filter_) filter_->on = nullptr;
}

long DisplayObject::living() { return alive; }

// Place and size.

void DisplayObject::place(double& property, double value) {
    // An equal value leaves the cached matrix alone and asks for no new picture.
    if (property == value) return;
    property = value;
    matrixKnown_ = false;
    changed();
}

void DisplayObject::setX(double x) { place(x_, x); }
void DisplayObject::setY(double y) { place(y_, y); }
void DisplayObject::setPlace(double x, double y) { place(x_, x), place(y_, y); }
void DisplayObject::setPivot(double x, double y) { place(pivotX_, x), place(pivotY_, y); }
void DisplayObject::setPivotX(double x) { place(pivotX_, x); }
void DisplayObject::setPivotY(double y) { place(pivotY_, y); }
void DisplayObject::setScale(double scale) { setScale(scale, scale); }
void DisplayObject::setScale(double x, double y) { place(scaleX_, x), place(scaleY_, y); }
void DisplayObject::setScaleX(double scale) { place(scaleX_, scale); }
void DisplayObject::setScaleY(double scale) { place(scaleY_, scale); }
void DisplayObject::setSkewX(double radians) { place(skewX_, radians); }
void DisplayObject::setSkewY(double radians) { place(skewY_, radians); }

void DisplayObject::setRotation(double radians) {
    constexpr double half = std::numbers::pi;
    if (radians <= -half || radians > half) {
        // The remainder lies within [-pi, pi], and the lower end is then turned into the upper
        // one: 3pi/2 becomes -pi/2, and 3pi becomes -pi and then pi. Values already in range skip
        // this and stay exact.
        radians = std::remainder(radians, 2 * half);
        if (radians <= -half) radians = half;
    }
    place(rotation_, radians);
}

void DisplayObject::setAlpha(double alpha) {
    // Clamped before the comparison, so 1.5 given to an opaque object changes nothing.
    alpha = std::clamp(alpha, 0.0, 1.0);
    if (alpha == alpha_) return;
    alpha_ = alpha;
    changed();
}

double DisplayObject::width() const { return bounds().width; }
double DisplayObject::height() const { return bounds().height; }

// From the unscaled size, so that it also works at scale 0. A mirrored object stays mirrored.
void DisplayObject::setWidth(double width) {
    const double own = ownBounds().width;
    // With an own width of 50 and a scale of -2, a width of 200 gives a scale of -4. Rotation and
    // skew are left out of this, and an object without width keeps its scale.
    if (own > 0) setScaleX(std::copysign(1, scaleX_) * width / own);
}

void DisplayObject::setHeight(double height) {
    const double own = ownBounds().height;
    if (own > 0) setScaleY(std::copysign(1, scaleY_) * height / own);
}

double DisplayObject::get(Property property) const {
    switch (property) {
        case Property::x:
            return x();
        case Property::y:
            return y();
        case Property::pivotX:
            return pivotX();
        case Property::pivotY:
            return pivotY();
        case Property::scale:
            return scale();
        case Property::scaleX:
            return scaleX();
        case Property::scaleY:
            return scaleY();
        case Property::width:
            return width();
        case Property::height:
            return height();
        case Property::rotation:
            return rotation();
        case Property::skewX:
            return skewX();
        case Property::skewY:
            return skewY();
        case Property::alpha:
            return alpha();
    }
    return 0;
}

// Goes through the setters, so the range of rotation, the clamping of alpha and a subclass's own
// setWidth() or setHeight() hold here too.
void DisplayObject::set(Property property, double value) {
    switch (property) {
        case Property::x:
            return setX(value);
        case Property::y:
            return setY(value);
        case Property::pivotX:
            return setPivotX(value);
        case Property::pivotY:
            return setPivotY(value);
        case Property::scale:
            return setScale(value);
        case Property::scaleX:
            return setScaleX(value);
        case Property::scaleY:
            return setScaleY(value);
        case Property::width:
            return setWidth(value);
        case Property::height:
            return setHeight(value);
        case Property::rotation:
            return setRotation(value);
        case Property::skewX:
            return setSkewX(value);
        case Property::skewY:
            return setSkewY(value);
        case Property::alpha:
            return setAlpha(value);
    }
}

const Matrix& DisplayObject::matrix() const {
    if (matrixKnown_) return matrix_;
    matrixKnown_ = true;
    Matrix& m = matrix_;
    if (rotation_ == 0 && skewX_ == 0 && skewY_ == 0) {
        m = {scaleX_, 0, 0, scaleY_, 0, 0};
    } else {
        // The directions of the object's own x and y axes in its parent. Without skew they are
        // equal, and one sine and cosine serve both.
        const double right = rotation_ + skewY_, down = rotation_ + skewX_;
        const double cosine = std::cos(right), sine = std::sin(right);
        m.a = scaleX_ * cosine;
        m.b = scaleX_ * sine;
        m.c = scaleY_ * -(down == right ? sine : std::sin(down));
        m.d = scaleY_ * (down == right ? cosine : std::cos(down));
    }
    // Shifts the matrix so that the pivot lands on (x, y). With scale 2, pivot 10 and x 100, tx is
    // 80, and the own point 10 comes to 2 * 10 + 80 = 100.
    m.tx = x_ - m.a * pivotX_ - m.c * pivotY_;
    m.ty = y_ - m.b * pivotX_ - m.d * pivotY_;
    return m;
}

Matrix DisplayObject::matrixTo(const DisplayObject& space) const {
    Matrix up;
    const DisplayObject* object = this;
    for (; object && object != &space; object = object->parent_) up = object->matrix() * up;
    // The climb met the space, which is this object or one above it. Otherwise it went to the top,
    // and the way down to the space is the inverse of that space's own climb.
    if (object) return up;
    Matrix spaceUp;
    for (object = &space; object; object = object->parent_) spaceUp = object->matrix() * spaceUp;
    return spaceUp.inverted() * up;
}

Rect DisplayObject::boundsBy(const Matrix& matrix) const { return matrix.bounds(ownBounds()); }
Rect DisplayObject::boundsIn(const DisplayObject& space) const { return boundsBy(matrixTo(space)); }

Point DisplayObject::toGlobal(Point own) const {
    for (const DisplayObject* object = this; object; object = object->parent_) own = object->matrix() * own;
    return own;
}

Point DisplayObject::toOwn(Point global) const {
    // The recursion undoes the matrices from the top down, this object's last.
    return matrix().back(parent_ ? parent_->toOwn(global) : global);
}

// Looks.

void DisplayObject::changed() {
    // Climbs until something makes the change visible. With neither a stage nor a masked object on
    // the way up, no new picture is asked for.
    const DisplayObject* seen = this;  // on the stage, or as a mask or a part of one
    while (seen && !seen->stage_ && seen->masked_.empty()) seen = seen->parent_;
    if (seen) Painter::askForLook();
}

void DisplayObject::setVisible(bool visible) {
    if (visible == visible_) return;
    visible_ = visible;
    changed();
}

void DisplayObject::setBlend(Blend blend) {
    blend_ = blend;
    changed();
}

void DisplayObject::setMask(DisplayPtr mask, bool inverted) {
    if (mask_) std::erase(mask_->masked_, this);
    // The old mask may have had its last owner here, so it is handed on rather than dropped at
    // once. Setting the same mask again leaves a single entry in its list.
    Lingering::keep(std::exchange(mask_, std::move(mask)));
    if (mask_) mask_->masked_.push_back(this);
    maskInverted_ = inverted;
    changed();
}

// Needs a mask to be set; maskedAway() checks that first.
Matrix DisplayObject::maskMatrix() const { return mask_->parent_ ? mask_->matrixTo(*this) : mask_->matrix(); }

bool DisplayObject::standsAsMask() const {
    // A mask off the tree is not shown by itself. One in the tree is drawn as usual while all whom
    // it masks are off the stage, unless it masks by alpha.
    if (!parent_) return false;
    for (const DisplayObject* object : masked_)
        if (object->stage_) return true;
    return masksByAlpha_;
}

void DisplayObject::setFilter(std::shared_ptr<Filter> filter) {
    if (filter == filter_) return;
    // A filter serves one object at a time. The call clears both links on the former one, while
    // the parameter keeps the filter alive.
    if (filter && filter->on) filter->on->setFilter(nullptr);
    if (filter_) filter_->on = nullptr;
    filter_ = std::move(filter);
    if (filter_) filter_->on = this;
    changed();
}

// Its place in the tree.

bool DisplayObject::within(const DisplayObject& ancestor) const {
    const DisplayObject* object = this;
    while (object && object != &ancestor) object = object->parent_;
    // Null, and so false, once the climb has passed the top.
    return object;
}

void DisplayObject::removeFromParent() {
    if (parent_) parent_->removeChildAt(parent_->indexOf(*this));
}

void DisplayObject::reach(Stage* stage, std::vector<DisplayPtr>* concerned) {
    stage_ = stage;
    // Picks up listeners that came while the object was off the stage; FrameNotice::listen() sees
    // to those that come later.
    if (stage && frame.heard()) stage->listFrameListener(*this);
    // Objects with listeners are held by the list until they are told. For the others the flag
    // follows at once, so a later listener is not told of an old change.
    if (concerned && (addedToStage.heard() || removedFromStage.heard()))
        concerned->push_back(shared_from_this());
    else
        toldOnStage_ = stage;
}

void DisplayObject::settle() {
    std::vector<DisplayPtr> concerned;
    Stage* stage = parent_ ? parent_->stage_ : nullptr;
    if (stage != stage_) reach(stage, &concerned);
    tellParent();
    for (const DisplayPtr& object : concerned) object->tellStage();
}

// A listener may turn the change round. That is told when all have heard of the change: so everybody
// hears of comings and goings in turn, and last of what is true.
void DisplayObject::tellParent() {
    // A call from inside a notice returns here and leaves the rest to the loop below. If a
    // listener of added takes the object out again, the loop goes on to tell removed; if it also
    // puts it back, nothing more is told.
    if (std::exchange(tellsParent_, true)) return;
    while (toldAdded_ != static_cast<bool>(parent_)) {
        toldAdded_ = !toldAdded_;
        (toldAdded_ ? added : removed).tell(*this);
    }
    tellsParent_ = false;
}

void DisplayObject::tellStage() {
    if (std::exchange(tellsStage_, true)) return;
    while (toldOnStage_ != static_cast<bool>(stage_)) {
        toldOnStage_ = !toldOnStage_;
        (toldOnStage_ ? addedToStage : removedFromStage).tell(*this);
    }
    tellsStage_ = false;
}

void DisplayObject::dispose() {
    // Leaving the parent may give up the last owner, and much is still to be done here.
    const DisplayPtr self = weak_from_this().lock();
    removeFromParent();
    // Inside a notice the guards would hold back what is still untold, and the listeners are
    // dropped just below.
    tellsParent_ = tellsStage_ = false;  // now or never, also from inside such a notice
    tellParent();
    tellStage();
    life_.end();
    touched.dropAll();
    added.dropAll();
    removed.dropAll();
    addedToStage.dropAll();
    removedFromStage.dropAll();
    frame.dropAll();
    if (events_)
        for (auto& event : events_->byName) event.second.dropAll();
    setFilter(nullptr);
    // The copy keeps the mask alive past setMask(nullptr), so that it can still be asked whether a
    // parent or another object needs it.
    if (const DisplayPtr mask = mask_) {
        setMask(nullptr);
        if (!mask->parent_ && mask->masked_.empty()) mask->dispose();
    }
}

// What it tells.

void FrameNotice::listen(Scope& scope, Callback<double> callback) {
    Notice::listen(scope, std::move(callback));
    // An object already on the stage will not pass through reach() again for this listener.
    if (Stage* stage = owner_.stage()) stage->listFrameListener(owner_);
}

void DisplayObject::listenTo(std::string_view event, Scope& scope, Callback<Event&> callback) {
    if (!events_) events_ = std::make_unique<Events>();
    events_->byName[std::string(event)].listen(scope, std::move(callback));
}

void DisplayObject::send(std::string_view eventName, Value data) {
    Event event{std::string(eventName), std::move(data), shared_from_this()};
    // The way is fixed and its objects are held before the first listener runs, so moving or
    // removing one does not change who is asked. Each notice is looked up only at its turn, and
    // all listeners get the same Event. The sender must already be owned by a shared pointer.
    std::vector<DisplayPtr> way;
    for (DisplayObject* object = this; object; object = object->parent_)
        if (object->events_) way.push_back(object->shared_from_this());
    for (const DisplayPtr& object : way) {
        const auto notice = object->events_->byName.find(eventName);
        if (notice != object->events_->byName.end()) notice->second.tell(event);
    }
}

bool DisplayObject::maskedAway(Point own) const {
    if (!mask_) return false;
    const Matrix matrix = maskMatrix();
    const bool inside = !matrix.flat() && mask_->ownBounds().contains(matrix.back(own));
    // A point is cut away outside a plain mask or inside an inverted one. A flat mask contains no
    // point, so it cuts away everything unless inverted.
    return inside == maskInverted_;
}

DisplayObject* DisplayObject::hit(Point own) {
    // A refusal here also shuts out all children, as they are reached only through hitInside().
    const bool takes = visible_ && touchable && !shownAsMaskOnly() && !maskedAway(own);
    return takes ? hitInside(own) : nullptr;
}

DisplayObject* DisplayObject::hitInside(Point own) { return ownBounds().contains(own) ? this : nullptr; }

}  // namespace engine
