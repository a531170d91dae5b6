#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "framework/Common.h"
#include "framework/stage/touch/DragDropTracker.h"

namespace game {

/// For who lays out screens: keys print the tree as a layout, show what lies under a finger, outline an
/// object, make all draggable, stand still. Runs only under a debugger.
class DebugUtils {
public:
    static double ReportTimeStamp(std::string_view tag, double since = 0);  // ms since 1970, whatever is told

    void Start();  // listens to the keys

    // What the keys do.
    void PrintDisplayObjectsInfo(const DisplayPtr& root, int depth = 0) const;  // P
    void ToggleInfo();                                                          // I
    void ResetDims(const DisplayPtr& root, bool zeroOnly = false);  // R: pictures in their own sizes
    void TuneObjects(const DisplayPtr& root);  // T: draggable, or deaf if it heard touches
    void DisableOrigEvents();                  // D: nothing hears touches any more
    void FreezeAnimations();                   // J
    void TrackTouched();                       // B: outlines it, pressed again its parent
    void TrackBounds(const DisplayPtr& object);
    void ResetSkeletons();  // Z: an outlined figure plays

    /// An element for data.xml: in design units, within its parent.
    static std::string LayoutLine(const DisplayObject& object);
    static std::string TouchLine(const DisplayPtr& object);

private:
    void HearKey(const Key& key);
    void HearTouch(const TouchEvent& event);
    void ShowInfo();

    std::weak_ptr<DisplayObject> touched_, outlined_;
    std::string touchText_;
    std::weak_ptr<TextField> info_, outline_;  // on the layer over the stage
    std::vector<std::unique_ptr<DragDropTracker>> trackers_;
    Scope keys_{nullptr}, infoShown_{nullptr}, touches_{nullptr}, playing_{nullptr};
};

}  // namespace game
