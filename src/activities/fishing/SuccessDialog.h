#pragma once

#include "activities/fishing/CloudSprite.h"
#include "framework/features/coins/offers/FeedbackDialog.h"

namespace game::fishing {

/// How a level was passed.
struct LevelResult {
    int level, stars, coins, seconds;
    int points = 0;                           // of a points level
    std::vector<CloudFishSprite> goals = {};  // of a goal level
};

/// Shows a level's result, and offers a video for more coins.
class SuccessDialog {
public:
    /// `onLeft` comes with "exit", or when the video's coins have landed. The dialog is still open then.
    SuccessDialog(const Kit& kit, const LevelResult& result, const std::shared_ptr<CoinsCounter>& counter,
                  const std::function<void()>& onLeft);

    void Close() { dialog_.CloseDialog(); }

private:
    FeedbackDialog dialog_;
};

}  // namespace game::fishing
