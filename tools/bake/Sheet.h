#pragma once
#include <string>
#include <vector>

#include "Picture.h"

namespace bake {

/// One recipe file of content/sheets for one language folder: a sprite sheet, and pictures that stand alone.
struct SheetPlan {
    std::string name;    // path below the asset folder, without ending
    std::string folder;  // "global", "en", ...
    std::vector<Picture> pictures;
    bool skeleton = false;  // the parts of a figure
};

/// A plan for each folder that the recipe fills.
std::vector<SheetPlan> readSheet(const std::filesystem::path& file, const std::string& name);

/// The parts of one figure, or of several: each begins with a line `figure NAME` and also gets the pictures
/// that stand before the first.
std::vector<SheetPlan> readFigures(const std::filesystem::path& file, const std::string& name);

/// The final names, in the order of the pictures and their frames: counted numbers are of equal length.
std::vector<std::vector<std::string>> namesOf(const SheetPlan& plan);

/// Where a file that a recipe names lies in the asset folder: beside the recipe, or from "/" on.
std::string besideRecipe(const std::string& recipe, const std::string& name);

/// Names that would be mixed up when the app reads clips and digits by their beginning.
void checkNames(const SheetPlan& plan, Faults& faults);

struct Sprite {
    std::string name;
    Surface pixels;  // trimmed
    Box frame;       // x, y: where the trimmed part lies in the whole picture; width, height: of the whole
    int x = 0, y = 0;
};

Sprite trimmed(const std::string& name, const Surface& picture);

/// Gives every sprite its place; answers the sheet's size, or 0 x 0 when 2048 x 2048 don't hold them.
Box pack(std::vector<Sprite>& sprites);

Surface compose(const std::vector<Sprite>& sprites, const Box& size);
std::string atlasXml(const std::vector<Sprite>& sprites, const std::string& imagePath);
std::string atlasJson(const std::vector<Sprite>& sprites, const std::string& imagePath);

}  // namespace bake
