#pragma once

#include "framework/stage/dialogs/Dialog.h"

namespace game {

/// The break of a race, with switches for sounds and music. The race wires all its other buttons.
class PauseDialog : public Dialog {
public:
    explicit PauseDialog(const Xml& xml) : Dialog(xml) {}

protected:
    void OnSpritesheetLoadComplete(std::function<void()> onComplete) override;

private:
    using Switch = std::function<bool()>;  // flips a setting; its new state
    void AddToggle(const std::string& name, const std::string& prefix, bool isOn, Switch flip);
};

}  // namespace game
