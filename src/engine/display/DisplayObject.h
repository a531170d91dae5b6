#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/data/Geometry.h"
#include "engine/data/Value.h"
#include "engine/display/Property.h"
#include "engine/life/Notice.h"

namespace engine {

class Container;
class DisplayObject;
class Filter;
class Painter;
class Stage;
struct TouchEvent;

using DisplayPtr = std::shared_ptr<DisplayObject>;

enum class Blend { normal, none, add, erase };

/// A free notice, sent from an object up to the stage.
struct Event {
    std::string name;
    Value data;
    DisplayPtr sender;
};

/// Frames come to an object only while it is on the stage and somebody listens: silent ones cost nothing.
class FrameNotice : public Notice<double> {
public:
    explicit FrameNotice(DisplayObject& owner) : owner_(owner) {}

    void listen(Scope& scope, Callback<double> callback);

private:
    DisplayObject& owner_;
};

/// Anything on the screen: a place in its parent, a size, and what happens to it.
class DisplayObject : public std::enable_shared_from_this<DisplayObject> {
public:
    DisplayObject();
    DisplayObject(const DisplayObject&) = delete;
    DisplayObject& operator=(const DisplayObject&) = delete;
    virtual ~DisplayObject();

    // Place and size. An object keeps exactly the value it was given.
    double x() const { return x_; }
    double y() const { return y_; }
    double pivotX() const { return pivotX_; }
    double pivotY() const { return pivotY_; }
    double scale() const { return scaleX_; }  // the horizontal one; written to both
    double scaleX() const { return scaleX_; }
    double scaleY() const { return scaleY_; }
    double rotation() const { return rotation_; }  // radians, clockwise, within (-pi, pi]
    double skewX() const { return skewX_; }
    double skewY() const { return skewY_; }
    double alpha() const { return alpha_; }
    double width() const;  // of the bounds in the parent; always positive
    double height() const;

    void setX(double x);
    void setY(double y);
    void setPlace(double x, double y);
    void setPivot(double x, double y);
    void setPivotX(double x);
    void setPivotY(double y);
    void setScale(double scale);
    void setScale(double x, double y);
    void setScaleX(double scale);
    void setScaleY(double scale);
    void setRotation(double radians);
    void setSkewX(double radians);
    void setSkewY(double radians);
    void setAlpha(double alpha);
    virtual void setWidth(double width);
    virtual void setHeight(double height);

    double get(Property property) const;
    void set(Property property, double value);

    virtual Rect ownBounds() const = 0;                 // in its own space
    virtual Rect boundsBy(const Matrix& matrix) const;  // in the space that the matrix leads to
    Rect bounds() const { return boundsBy(matrix()); }  // in its parent's
    Rect boundsIn(const DisplayObject& space) const;
    const Matrix& matrix() const;  // own space to the parent's
    Matrix matrixTo(const DisplayObject& space) const;
    Point toGlobal(Point own) const;  // to the top of its tree
    Point toOwn(Point global) const;

    // Looks.
    bool visible() const { return visible_; }
    void setVisible(bool visible);
    Blend blend() const { return blend_; }
    void setBlend(Blend blend);
    const DisplayPtr& mask() const { return mask_; }
    bool maskInverted() const { return maskInverted_; }
    void setMask(DisplayPtr mask, bool inverted = false);
    Matrix maskMatrix() const;         // the mask's own space to this object's: one off the tree lives in it
    bool maskedAway(Point own) const;  // for a finger: a mask by alpha counts by its rectangle
    /// It cuts another object, and is neither drawn nor touched itself.
    bool shownAsMaskOnly() const { return (masksByAlpha_ || !masked_.empty()) && standsAsMask(); }
    bool masksByAlpha() const { return masksByAlpha_; }
    const std::shared_ptr<Filter>& filter() const { return filter_; }
    void setFilter(std::shared_ptr<Filter> filter);  // a filter on another object moves here

    bool touchable = true;  // false: it and all below it let touches through
    bool buttonCursor = false;
    std::string name;
    Value tag;
    virtual std::string_view className() const = 0;

    // Its place in the tree.
    Container* parent() const { return parent_; }
    Stage* stage() const { return stage_; }            // none while it is off the stage
    bool within(const DisplayObject& ancestor) const;  // also the object itself
    void removeFromParent();

    /// Off its parent, without listeners, children, filter, and its mask if that serves nobody else.
    /// It stays readable and may be filled and shown again.
    virtual void dispose();

    // What it tells. A notice gives whoever tells it, so that nobody has to capture it.
    Notice<TouchEvent&> touched;
    Notice<DisplayObject&> added;
    Notice<DisplayObject&> removed;
    Notice<DisplayObject&> addedToStage;
    Notice<DisplayObject&> removedFromStage;
    FrameNotice frame{*this};  // seconds passed; while it is on the stage

    void listenTo(std::string_view event, Scope& scope, Callback<Event&> callback);
    void send(std::string_view event, Value data = {});  // from here up to the stage, at once

    /// The topmost touchable object under a point of its own space, or none.
    DisplayObject* hit(Point own);

    virtual void draw(Painter& painter) = 0;

    static long living();  // all display objects there are

protected:
    Scope& life() { return life_; }  // ends with the object and with dispose()
    void changed();                  // the next round has something to draw
    virtual DisplayObject* hitInside(Point own);
    void setMasksByAlpha(bool byAlpha) { masksByAlpha_ = byAlpha; }

private:
    friend class Container;
    friend class FrameNotice;
    friend class Stage;

    bool standsAsMask() const;
    void place(double& property, double value);  // one that the matrix is made of

    /// Tells its coming or going to it and, for the stage, to all below it.
    void settle();
    void tellParent();
    void tellStage();
    /// All below it know their stage before anybody is told. Listed: whoever has listeners for it.
    virtual void reach(Stage* stage, std::vector<DisplayPtr>* concerned);

    double x_ = 0, y_ = 0, pivotX_ = 0, pivotY_ = 0, scaleX_ = 1, scaleY_ = 1;
    double rotation_ = 0, skewX_ = 0, skewY_ = 0, alpha_ = 1;
    mutable Matrix matrix_;
    mutable bool matrixKnown_ = true;
    bool visible_ = true;
    bool maskInverted_ = false, masksByAlpha_ = false;
    bool toldAdded_ = false, toldOnStage_ = false;   // what its listeners believe
    bool tellsParent_ = false, tellsStage_ = false;  // at this moment
    Blend blend_ = Blend::normal;
    Container* parent_ = nullptr;
    Stage* stage_ = nullptr;
    Stage* framesFrom_ = nullptr;  // the stage that has it on its list
    DisplayPtr mask_;
    std::vector<DisplayObject*> masked_;  // whom it masks
    std::shared_ptr<Filter> filter_;
    struct Events;
    std::unique_ptr<Events> events_;
    Scope life_{nullptr};
};

}  // namespace engine
