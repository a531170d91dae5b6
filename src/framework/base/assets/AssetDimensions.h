#pragma once

#include "framework/Common.h"

namespace game {

/// A rectangle of the design canvas, turned into stage pixels with one scale for both axes: nothing is
/// distorted, and what one axis has left over lies evenly on both sides.
class AssetDimensions {
public:
    explicit AssetDimensions(double x = 0, double y = 0, double width = 0, double height = 0);
    static AssetDimensions CreateScaledDim(double x, double y, double width, double height, double scaleX,
                                           double scaleY);

    double x, y, width, height;

    void Init(double x, double y, double width, double height);
    void InitFromObject(const AssetDimensions& other);  // the rectangle only
    void InitWithScale(double x, double y, double width, double height, double scaleX, double scaleY);
    /// Reads x, y, width, height, scale, extra_scale, scale_width, scale_height and align.
    void InitFromXml(const Xml& element, double scaleX, double scaleY, const Stage& stage);

    void InitDisplayObjectDims(DisplayObject& object) const;
    /// When its element gives no width or no height, an error names it: nobody would see what stands there.
    const AssetDimensions& RequireSize() const;
    bool isEqual(const AssetDimensions& other) const;

    double scale() const { return scale_; }  // of the size, with the extra one
    double extraScale() const { return extraScale_; }
    bool HasXml() const { return bool(xml_); }
    const Xml& xml() const { return xml_; }

private:
    void Align(const std::string& align, double scaleY, const Stage& stage);

    double scale_ = 1;
    double extraScale_ = 1;
    Xml xml_;
};

}  // namespace game
