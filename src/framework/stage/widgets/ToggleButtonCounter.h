#pragma once

#include <string>

#include "framework/stage/widgets/ToggleButton.h"

namespace game {

/// A toggle button with a badge: how often something may still be used. The count outlives the run, in the
/// store "AppSetting" under the counter's name.
class ToggleButtonCounter : public Container {
public:
    ToggleButtonCounter(const std::string& name, const TexturePtr& texture_off, const TexturePtr& texture_on,
                        unsigned max_count, AtlasPtr numbersAtlas);

    bool isSelected() const { return button_->isSelected(); }
    void SetSelected(bool selected) { button_->SetSelected(selected); }

    unsigned Counter() const { return count_; }
    bool DecreaseCounter();  // false: nothing was left
    void IncreseCounter(unsigned value = 1);
    void ResetCounter();  // to the highest count
    void Refresh();       // somebody else has changed the stored count

private:
    void Write(unsigned count);
    void ShowBadge();

    const std::string key_;  // dialogs and icons give the object another name
    const unsigned max_;
    const AtlasPtr numbers_;
    unsigned count_;
    std::shared_ptr<ToggleButton> button_;
    ImagePtr badge_;
};

}  // namespace game
