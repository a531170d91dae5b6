#include <cmath>

#include "framework/base/state/GlobalGameInfo.h"
#include "framework/stage/layout/AddPosition.h"
#include "framework/stage/layout/AssetsPositionerInfo.h"

namespace game {

namespace {

int ColumnsFor(int numObjects, int rows) { return (numObjects + rows - 1) / rows; }

}  // namespace

std::unique_ptr<AssetsPositionerInfo> AssetsPositionerInfo::CreateEmptyPostioner(double scaleX,
                                                                                 double scaleY) {
    return std::make_unique<AssetsPositionerInfo>(Xml::make("positioner"), scaleX, scaleY);
}

std::unique_ptr<AssetsPositionerInfo> AssetsPositionerInfo::GenerateGridPositioner(const Grid& grid) const {
    if (!box_) throw Error("This function only supported in relative mode!!!!");
    const Xml element = xml_.copy();
    const double gapY = grid.paddingY * GlobalGameInfo::Instance().scale();
    int columns = ColumnsFor(grid.numObjects, grid.rows);
    const double width =
        grid.imageWidth != -1 ? grid.imageWidth : (box_->width - grid.padding * columns) / columns;
    const double height = box_->height / grid.rows - (grid.shiftY ? (grid.rows - 1) * gapY : 0);

    int counter = grid.startIndex;
    double shift = 0;
    for (int row = 0; row < grid.rows; ++row) {
        for (int column = 0; column < columns; ++column)
            AddPosition(element, grid.prefix + std::to_string(++counter),
                        {(width + grid.padding) * column + shift, (height + gapY) * row, width, height});
        // The last row holds what is left, centred under the others.
        if (row + 2 == grid.rows && grid.numObjects % grid.rows != 0 && grid.numObjects > counter) {
            const int left = grid.numObjects - counter - 1;
            shift = std::trunc((columns - left) * width / 2);
            columns = left;
        }
    }
    return std::make_unique<AssetsPositionerInfo>(element, grid.scaleX, grid.scaleY);
}

std::unique_ptr<AssetsPositionerInfo> AssetsPositionerInfo::GenerateFullPageGridPositioner(
    const FullPageGrid& grid) const {
    const Xml element = xml_.copy();
    const Stage& stage = GlobalGameInfo::Instance().stage();
    const int columns = ColumnsFor(grid.numObjects, grid.rows);
    const double gap = grid.padding, toDesign = 1 / std::min(grid.scaleX, grid.scaleY);
    const double width =
        toDesign * (grid.imageWidth != -1 ? grid.imageWidth - gap
                                          : (stage.stageWidth() - gap * (columns + 1)) / columns);
    const double height =
        toDesign * (grid.imageHeight != -1 ? grid.imageHeight - gap
                                           : (stage.stageHeight() - gap * (grid.rows + 1)) / grid.rows);
    const double pageWidth = stage.stageWidth() / grid.scaleX, pageHeight = stage.stageHeight() / grid.scaleY;
    Point corner;
    if (grid.center)
        corner = {(pageWidth - columns * width - (columns - 1) * gap) / 2,
                  (pageHeight - grid.rows * height - (grid.rows - 1) * gap) / 2};

    if (grid.background) {
        AddPosition(element, "bg", {0, 0, pageWidth, pageHeight});
        element.children("object").back().set("align", "fill");
    }
    for (int index = 0; index < grid.rows * columns; ++index) {
        const std::string name = grid.objName.empty() ? "obj_" + std::to_string(index)
                                                      : grid.objName + "_" + std::to_string(index + 1);
        AddPosition(element, name,
                    {(width + gap) * (index % columns) + corner.x,
                     (height + gap) * (index / columns) + corner.y, width, height});
    }
    return std::make_unique<AssetsPositionerInfo>(element, grid.scaleX, grid.scaleY);
}

}  // namespace game
