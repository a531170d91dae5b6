#pragma once

#include <string>

#include "framework/base/utils/Completion.h"
#include "framework/stage/dialogs/Dialog.h"

namespace game {

/// Asks for the sum of two numbers: grown-ups pick the right answer from a grid, children don't know it.
class ParentControlPopup : Dialog {
public:
    /// The layout needs aligned pivots: the answers stand in the middle of their cells.
    explicit ParentControlPopup(const Xml& xml);

    /// The first is called after the right answer, the second when it closes without one, or can't be shown.
    void Show(Scope& scope, std::function<void()> doneCallback, std::function<void()> onUnanswered = nullptr);

private:
    static constexpr int INCORRECT_ATTEMPTS = 3;

    void OnSpritesheetLoadComplete(std::function<void()> onComplete) override;
    void Ask();
    void Answered(const DisplayPtr& button);

    const int optionsCount_;
    const std::string answerBgTextureName_;
    std::string correctAnswerPosName_;
    int answerAttempts_ = 0;
    bool isRight_ = false;
    Completion<bool> onEnd_;  // hears whether the answer was right
    Scope asking_{nullptr};
};

}  // namespace game
