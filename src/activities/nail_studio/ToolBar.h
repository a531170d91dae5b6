#pragma once

#include <array>
#include <memory>
#include <set>

#include "activities/nail_studio/Brush.h"
#include "activities/nail_studio/Stickers.h"
#include "framework/stage/widgets/HintManager.h"

namespace game::nail_studio {

enum class NailEditorState { Brush, Patterns, Stickers };

/// The three tools that decorate a nail, each with its button and its strip. It begins with the brush.
class ToolBar {
public:
    using Tool = NailEditorState;

    /// The bench shows a nail already. The brush hears the touches of `surface`. `tried` outlasts the bar.
    ToolBar(Workbench& bench, DisplayObject& surface, HintManager& hint, std::set<Tool>& tried);

    // Around a change of the bench's nail.
    void Stop();
    void Start();

    void ShowHint();  // at a tool that the child has not tried yet

private:
    struct Place {
        std::shared_ptr<ToggleButton> button;
        PagedStripPtr strip;  // from its first use on
    };
    Place& PlaceOf(Tool tool) { return places_[static_cast<std::size_t>(tool)]; }
    void AddButtons();
    void Tapped(Tool tool);
    void Choose(Tool tool);
    PagedStripPtr AddStripOf(Tool tool);

    Workbench& bench_;
    DisplayObject& surface_;
    HintManager& hint_;
    std::set<Tool>& tried_;
    Brush brush_{bench_};
    Stickers stickers_{bench_};
    std::array<Place, 3> places_;
    Tool tool_ = Tool::Brush;
    Scope life_{nullptr};
};

}  // namespace game::nail_studio
