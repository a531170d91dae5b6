#pragma once

#include "activities/whack_levels/Effects.h"
#include "framework/features/coins/offers/FeedbackDialog.h"

namespace game::whack_levels {

/// The two popups at a level's end. Each has closed when its answer is told.
class EndDialogs {
public:
    struct Answers {
        std::function<void()> exit, replay, next, addLife;
    };
    struct Result {
        int score, moles, coins;
    };

    EndDialogs(const Supplies& supplies, Effects& effects, const std::shared_ptr<CoinsCounter>& coinsCounter,
               Answers answers);

    void ShowFailure(const Result& result, bool noLives);
    void ShowSuccess(const Result& result, int stars, bool hasNext);
    void Close();

private:
    void ShowFeedbackDialog(FeedbackDialog& dialog, const Result& result, FeedbackDialog::Showing showing);
    void Answer(const DisplayPtr& pressed);

    const Supplies& supplies_;
    Effects& effects_;
    const Answers answers_;
    FeedbackDialog failedDialog_, successDialog_;
};

}  // namespace game::whack_levels
