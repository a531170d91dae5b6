#pragma once

#include "framework/stage/dialogs/Dialog.h"

namespace game::ice_cream {

/// The table with all that can be ordered, the back button's place and the empty thought bubble.
class Counter {
public:
    explicit Counter(const Xml& entry);

    /// Deaf at first. `onTap` hears the name of whatever is tapped, be it the table itself.
    void Show(const ContainerPtr& layer, const AtlasPtr& atlas, std::function<void(const std::string&)> onTap,
              std::function<void()> onShown, std::function<void()> onFailure);
    void Listen();
    void StopListening();
    void Close();

    DisplayPtr Item(const std::string& name) const;  // or none
    DisplayPtr table() const;
    DisplayPtr think() const;
    const AssetsPositionerInfo& controls() const { return controls_.DialogPositioner(); }
    double orderScale() const;  // of the order in the bubble

    static constexpr const char* BACK = "back_bt";

private:
    const bool isUpright_;
    Dialog controls_, toppings_;
};

}  // namespace game::ice_cream
