#include "framework/stage/debug/LayoutTuning.h"

#include "framework/base/state/GlobalGameInfo.h"
#include "framework/base/utils/DebugLog.h"

namespace game {

LayoutTuning::LayoutTuning(const AssetsPositionerInfo& layout) : layout_(layout) {
    Loop::current().listenToKeys(life_, 0, [this](const Key& key) {
        if (key.text == "p" || key.text == "P") Print();
    });
}

void LayoutTuning::Track(const DisplayPtr& object) {
    drags_.push_back(std::make_unique<DragDropTracker>([](const DisplayPtr& dragged) {
        if (Container* parent = dragged->parent()) parent->addChild(dragged);
    }));
    drags_.back()->StartTracking(object);
}

void LayoutTuning::Print() const {
    const GlobalGameInfo& info = GlobalGameInfo::Instance();
    const double scale = info.scale();
    for (const std::string& name : layout_.OrderedPositionNames()) {
        const DisplayPtr object = layout_.GetObjectAtPosition(name);
        if (!object) continue;
        // The way back from how a layout places its objects.
        const double width = object->width() / scale, height = object->height() / scale;
        double x = (object->x() - width * (info.scaleX() - scale) / 2) / info.scaleX();
        double y = (object->y() - height * (info.scaleY() - scale) / 2) / info.scaleY();
        if (const AssetDimensions* box = layout_.positionerDim()) {
            x = (object->x() - box->x) / scale;
            y = (object->y() - box->y) / scale;
        }
        DebugLog("<object name=\"" + name + "\" x=\"" + textFrom(x) + "\" y=\"" + textFrom(y) +
                 "\" width=\"" + textFrom(width) + "\" height=\"" + textFrom(height) + "\"/>");
    }
}

}  // namespace game
