#pragma once
#include <cairo.h>

#include <map>
#include <string>

#include "Fault.h"

namespace bake {

/// A word or number in the app's font, as a shape to place like a drawing.
/// Values: paint=#fff or paint=#fff,#ffd (from top to bottom), fat=0.06 (added weight).
class TextShape {
public:
    TextShape(const std::string& text, const std::map<std::string, std::string>& values, const Where& where);
    void paint(cairo_t* cr) const;

    double x = 0, y = 0, width = 0, height = 0;

private:
    void path(cairo_t* cr) const;

    std::string text_, top_ = "#ffffff", bottom_;
    double fat_ = 0.05;
    Where where_;
};

}  // namespace bake
