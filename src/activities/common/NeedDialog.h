#pragma once

#include "framework/stage/dialogs/Dialog.h"
#include "framework/stage/needs/Needs.h"

namespace game {

/// Loads a dialog with the game, which shows it at once. It has the pictures of that sheet, and its layout's.
///
///     NeedDialog(needs(), sheet_, background_);  // in the constructor
inline void NeedDialog(Needs& needs, const NeededSheet& sheet, Dialog& dialog) {
    needs.Other(
        [sheet, dialog = &dialog](Scope&, std::function<void()> onLoadComplete) {
            dialog->SetAtlas(sheet.atlas());
            dialog->Load(std::move(onLoadComplete));
        },
        [dialog = &dialog] {
            dialog->CloseDialog();
            dialog->Init({});
            dialog->SetAtlas(nullptr);
        });
}

}  // namespace game
