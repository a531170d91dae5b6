#pragma once
#include <string>
#include <vector>

#include "Drawings.h"
#include "Movement.h"
#include "Recipe.h"
#include "Surface.h"

namespace bake {

/// `tint:#f00,0.3`: what to do, and with which values.
struct Step {
    std::string name;
    std::vector<std::string> values;
};

/// One drawing in a picture: its source, the values of its placeholders, what is done to it.
struct Layer {
    std::string source;
    std::map<std::string, std::string> values;
    std::vector<Step> steps;
};

/// A line of a sheet recipe: one picture, or the frames of a clip.
struct Picture {
    std::string name;              // a '#' stands for the running number
    double width = 0, height = 0;  // 0: as the first drawing's shape asks
    int frames = 1;
    std::string firstNumber;  // as written in "#0..47"; empty: the baker counts and pads
    std::vector<Layer> layers;
    std::vector<Step> steps;  // done to all layers together
    Where where;

    bool numbered() const { return name.find('#') != std::string::npos; }
    bool isFile() const;  // stands alone, not in the sheet
};

Picture readPicture(const Line& line);

Surface draw(const Picture& picture, int frame, Drawings& drawings);

}  // namespace bake
