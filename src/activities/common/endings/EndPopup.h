#pragma once

#include <functional>
#include <optional>
#include <string>

#include "framework/features/coins/CoinsCounter.h"
#include "framework/features/coins/offers/FeedbackDialog.h"

namespace game {

/// The popup after a game's coin bubbles: one of the hub's two offers, or else the game's own result dialog.
///
///     popup_.Show(run(), {"rooms", layout_, sheet_.atlas(), counter_, coins}, [this] { onAnimComplete(); });
///     ...
///     void Stopped() override { popup_.Close(); }
class EndPopup {
public:
    struct Result {
        std::string game;  // begins the names under which videos are reported
        Xml layout;        // of a FeedbackDialog, with the numeric field "points"
        AtlasPtr sheet;    // its pictures
        CoinsCounterPtr counter;
        unsigned coins;  // earned in this play
    };
    void Show(Scope& scope, const Result& result, std::function<void()> done);  // `done`: it has closed
    void Close();  // the game's own dialog, without `done`; the hub's go with the scope

private:
    std::optional<FeedbackDialog> own_;
};

}  // namespace game
