#pragma once

#include <memory>
#include <string>

#include "framework/stage/dialogs/Dialog.h"

namespace engine {
class TextInput;
}

namespace game {

/// Five stars to choose from. Four or five lead to the app's page in the store; fewer ask what was wrong.
/// Its pictures are in the sheet "spritesheets/rate_us".
class RateUsDialog {
public:
    RateUsDialog();

    void Show();

private:
    void Rate(int stars);
    void Light(int star);
    void OpenStore();
    void AskForFeedback();
    void Submit();
    void ExitClicked();
    void Close();

    Dialog stars_, feedback_;
    const std::shared_ptr<TextInput> input_;  // keeps its text from one showing to the next
    const TextFieldPtr response_;
    Scope showing_{nullptr};
};

}  // namespace game
