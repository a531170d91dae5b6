/*
 * Computes the place and size of a display object from numbers or from an XML element. InitFromXml
 * goes from general to special: scales, then the basic placing by InitWithScale, then sizes with
 * an axis of their own, and the alignment at the end because it depends on the final size.
 * InitDisplayObjectDims puts the result on the object.
 */
#include "framework/base/assets/AssetDimensions.h"

namespace game {

AssetDimensions::AssetDimensions(double x_, double y_, double width_, double height_)
    : x(x_), y(y_), width(width_), height(height_) {}

AssetDimensions AssetDimensions::CreateScaledDim(double x, double y, double width, double height,
                                                 double scaleX, double scaleY) {
    AssetDimensions dim;
    dim.InitWithScale(x, y, width, height, scaleX, scaleY);
    return dim;
}

void AssetDimensions::Init(double x_, double y_, double width_, double height_) {
    x = x_;
    y = y_;
    width = width_;
    height = height_;
}

void AssetDimensions::InitFromObject(const AssetDimensions& other) {
    Init(other.x, other.y, other.width, other.height);
}

void AssetDimensions::InitWithScale(double x_, double y_, double width_, double height_, double scaleX,
                                    double scaleY) {
    // Each axis keeps its own place; the size follows the smaller scale, in the middle of what is left.
    const double uniform = std::min(scaleX, scaleY);
    // Example: x 10, width 100, scales 2 and 1, extraScale_ 1. The uniform scale is 1, the room
    // runs from 20 to 220, and the 100 wide picture starts at 20 + 100 * (2 - 1) / 2 = 70.
    scale_ = uniform * extraScale_;
    Init(x_ * scaleX + width_ * (scaleX - uniform) / 2, y_ * scaleY + height_ * (scaleY - uniform) / 2,
         width_ * scale_, height_ * scale_);
}

void AssetDimensions::InitFromXml(const Xml& element, double scaleX, double scaleY, const Stage& stage) {
    xml_ = element;

    const auto named = [&](const std::string& axis) {
        if (axis == "x") return scaleX;
        if (axis == "y") return scaleY;
        throw Error("Invalid scale value \"" + axis + "\" in " + element.name());
    };
    double usedX = scaleX, usedY = scaleY;
    // One named axis serves both, so the place isn't shifted for centring: with scales 2 and 3,
    // "y" means 3 for x and y. With "off" both are 1.
    if (const auto scale = element.given("scale")) usedX = usedY = *scale == "off" ? 1 : named(*scale);
    // Has to be set before InitWithScale, which multiplies it into the size.
    if (element.has("extra_scale")) extraScale_ = element.number("extra_scale");
    InitWithScale(element.number("x"), element.number("y"), element.number("width"), element.number("height"),
                  usedX, usedY);

    // Starts again from the element's own width with the scale passed in, so neither "off" nor
    // extra_scale touches this size.
    if (const auto axis = element.given("scale_width")) width = element.number("width") * named(*axis);
    if (const auto axis = element.given("scale_height")) height = element.number("height") * named(*axis);
    if (const auto align = element.given("align")) Align(*align, scaleY, stage);
}

void AssetDimensions::Align(const std::string& align, double scaleY, const Stage& stage) {
    const double right = stage.stageWidth() - width;
    const double bottom = stage.stageHeight() - height;
    if (align == "right_bottom") {
        x = right, y = bottom;
    } else if (align == "left_bottom") {
        x = 0, y = bottom;
    } else if (align == "right_top") {
        x = right, y = 0;
    } else if (align == "left_top") {
        x = 0, y = 0;
    } else if (align == "top") {
        y = 0;
    } else if (align == "bottom") {
        y = bottom;
    } else if (align == "left") {
        x = 0;
    } else if (align == "right") {
        x = right;
    } else if (align == "fill") {
        Init(0, 0, stage.stageWidth(), stage.stageHeight());
    } else if (align == "fill_bottom") {
        Init(0, bottom, stage.stageWidth(), height);
    } else if (align == "fill_middle") {
        x = 0, width = stage.stageWidth();
    } else if (align == "scale_y_pos") {
        // Scales a y that is already placed: with scale "off", y 50 and scaleY 2 it ends at 100.
        y *= scaleY;
    } else {
        throw Error("Invalid align value \"" + align + "\" in " + xml_.name());
    }
}

void AssetDimensions::InitDisplayObjectDims(DisplayObject& object) const {
    // Only dimensions with an element are checked here, since the error text prints it.
    if (xml_) runGuarded([this] { RequireSize(); });
    object.setWidth(width);
    object.setHeight(height);
    object.setPlace(x, y);
}

const AssetDimensions& AssetDimensions::RequireSize() const {
    if (width == 0 || height == 0) throw Error(trimmed(xml_.print()) + " needs a width and a height");
    return *this;
}

bool AssetDimensions::isEqual(const AssetDimensions& other) const {
    // The comparison is exact, and scale_ and extraScale_ don't count.
    return x == other.x && y == other.y && width == other.width && height == other.height;
}

}  // namespace game
