#pragma once

#include <string>

#include "framework/base/utils/Completion.h"
#include "framework/stage/dialogs/Dialog.h"

namespace game {

/// Asks for the sum of two numbers: grown-ups pick the right answer from a grid, children don't know it.
class ParentControlPopup {
public:
    /// The layout needs aligned pivots: the answers stand in the middle of their cells.
    explicit ParentControlPopup(const Xml& xml);

    /// The first is called after the right answer, the second when it closes without one.
    void Show(Scope& scope, std::function<void()> doneCallback, std::function<void()> onUnanswered = nullptr);

private:
    static constexpr int INCORRECT_ATTEMPTS = 3;

    void Ask();
    void Answered(const DisplayPtr& button);
    void Close();

    const int optionsCount_;
    const std::string answerBgTextureName_;
    Dialog dialog_;
    std::string correctAnswerPosName_;
    int answerAttempts_ = 0;
    Completion<bool> onEnd_;  // hears whether the answer was right
    Scope asking_{nullptr};
};

}  // namespace game
