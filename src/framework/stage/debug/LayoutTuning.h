#pragma once

#include <memory>
#include <vector>

#include "framework/stage/layout/AssetsPositionerInfo.h"
#include "framework/stage/touch/DragDropTracker.h"

namespace game {

/// For developers: drag the objects of a layout into place, press P, and copy the lines.
class LayoutTuning {
public:
    explicit LayoutTuning(const AssetsPositionerInfo& layout);
    void Track(const DisplayPtr& object);

private:
    void Print() const;

    const AssetsPositionerInfo& layout_;
    std::vector<std::unique_ptr<DragDropTracker>> drags_;
    Scope life_{nullptr};
};

}  // namespace game
