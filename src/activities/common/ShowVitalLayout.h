#pragma once

#include "framework/stage/dialogs/Dialog.h"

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

}  // namespace game
