#pragma once

#include "activities/common/Scenery.h"
#include "activities/common/corners/LayoutBackButton.h"
#include "activities/ice_cream/Counter.h"
#include "activities/ice_cream/IceCream.h"
#include "activities/ice_cream/OrderBubble.h"
#include "framework/features/activity/AnimationInterface.h"

namespace game::ice_cream {

/// A customer dreams of an ice cream. The child builds it from what stands on the counter, and feeds it to
/// the customer bite by bite. Each visit brings the next of nine orders.
class IceCreamActivity : public AnimationInterface {
public:
    explicit IceCreamActivity(const Xml& xml);

protected:
    void Run() override;
    void Stopped() override;

private:
    void LetCustomerIn();
    ClipPtr MakeCustomer(const std::string& prefix);
    void ShowOrder();
    void StartBuilding();
    void TableItemClicked(const std::string& item);
    void AddElement();
    void CountWrongTap();
    void StartEating();
    void OnIcecreamClick();
    void LevelDone();
    void BackClick();

    void AnimateFingerClick(const DisplayObject& target, double delay);
    void RemoveFinger();
    void Report(const char* parameter, unsigned value) const;

    const NeededSheet sheet_, customers_;
    const NeededSound waterDrop_, vanMusic_, orderReady_;
    const std::vector<NeededSound> slurps_;
    const Scenery scenery_;
    const LayoutBackButton back_;
    Counter counter_;

    struct State {
        unsigned order = 0;
        unsigned wrongTaps = 0;  // since the last right one
        ClipPtr customer;
        std::shared_ptr<OrderBubble> bubble;
        std::shared_ptr<IceCream> iceCream;
        ImagePtr finger;
    } now_;
    Scope pointing_{&run()}, eating_{&run()};
};

}  // namespace game::ice_cream
