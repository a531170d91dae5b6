#pragma once

#include "framework/stage/dialogs/Dialog.h"
#include "framework/stage/layout/AssetsPositionerInfo.h"

/// For layouts without which there is no game.
namespace game {

/// Shows a layout without which there is neither a game nor a back button. `onFailure` is also told when
/// `onLoadComplete` throws, as it does for a layout that lacks a required object.
inline void ShowVitalLayout(Dialog& layout, Dialog::Showing showing) {
    showing.onLoadComplete = [onShown = showing.onLoadComplete, onFailure = showing.onFailure] {
        try {
            if (onShown) onShown();
        } catch (...) {
            onFailure();
            throw;
        }
    };
    layout.ShowDialog(std::move(showing));
}

/// What stands at a place that a game can't do without: when nothing does, an error names both.
inline DisplayPtr RequiredObject(const AssetsPositionerInfo& layout, const std::string& name) {
    if (DisplayPtr object = layout.GetObjectAtPosition(name)) return object;
    throw Error("<" + layout.xml().name() + "> shows no \"" + name + "\"");
}

}  // namespace game
