#pragma once

#include <map>
#include <string>
#include <vector>

#include "framework/stage/pictures/AtlasSource.h"
#include "framework/stage/pictures/AtlasesLoader.h"

namespace game {

/// Named clips of sprite sheets, made as they are asked for. The sheets are its own or those of a scene.
/// This app has no `movieclip_group`.
class ClipGroup {
public:
    explicit ClipGroup(const Xml& xml, AtlasSource* scene = nullptr);

    /// Its own sheets. Without any there is nothing to load, and no callback.
    void Load(Scope& scope, std::function<void()> onComplete = nullptr);

    ClipPtr GetClip(const std::string& id = "");  // "": one of them by chance
    std::size_t RandomClipIndex() const;

    struct Showing {
        double x = 0, y = 0;
        double duration = 0;  // seconds; 0: until somebody stops it
        bool play = true, loop = true, alignPivots = false;
        std::string id = "";
    };
    /// On top of the stage. The callback comes after its duration.
    ClipPtr AddClip(const Showing& showing, Scope& scope, std::function<void()> onComplete = nullptr);
    void StopClip(const ClipPtr& clip);                             // it stays on the stage
    void AnimateClipAt(const DisplayObject& obj, double fps = 12);  // once, over the object

    void RemoveSceneObjects();
    void Unload();

private:
    struct Entry {
        std::string id, sheet, prefix;
        ClipPtr clip = nullptr;  // none before it is asked for
    };
    AtlasPtr SheetOf(const Entry& entry);

    std::vector<Entry> entries_;
    AtlasSource* const scene_;
    std::unique_ptr<AtlasesLoader> sheets_;
    Scope playing_{nullptr};
};

}  // namespace game
