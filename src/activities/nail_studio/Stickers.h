#pragma once

#include <list>
#include <map>
#include <memory>

#include "activities/nail_studio/Strips.h"
#include "activities/nail_studio/Workbench.h"
#include "framework/stage/touch/DragDropTracker.h"
#include "framework/stage/widgets/ToggleButton.h"

namespace game::nail_studio {

/// The strip of stickers, and the moving of those that are on the nail: to another place, or into the trash.
class Stickers {
public:
    explicit Stickers(Workbench& bench);

    PagedStripPtr AddStickersStrip();
    void Start();  // those of the bench's nail can be moved
    void Stop();   // one that is held goes back

private:
    void Place(const std::string& name, Point centre);
    void Track(const DisplayPtr& sticker);
    void PickUp(const DisplayPtr& sticker);
    bool IsOverTrash(const DisplayObject& sticker) const;
    void LetGo(const DisplayPtr& sticker);
    void PutBack(const DisplayPtr& sticker, Point place);

    Workbench& bench_;
    const std::shared_ptr<ToggleButton> trash_;
    std::list<DragDropTracker> trackers_;
    std::map<DisplayPtr, Point> held_;  // with the place that it came from
};

}  // namespace game::nail_studio
