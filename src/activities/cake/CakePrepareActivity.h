#pragma once

#include <memory>
#include <optional>
#include <string>

#include "activities/cake/Party.h"
#include "activities/cake/Zones.h"
#include "activities/common/Scenery.h"
#include "engine/display/Pile.h"
#include "framework/features/activity/AnimationInterface.h"
#include "framework/features/decoration/DecorationSelector.h"

namespace game::cake {

/// The picnic: fruit and flowers are dragged from two strips onto a chocolate cake, as many as the child
/// likes, and a tap takes one off. Its party gives nothing but fun.
class CakePrepareActivity : public AnimationInterface {
public:
    explicit CakePrepareActivity(const Xml& xml);

protected:
    void Run() override;
    void Stopped() override;
    void HWBackHandler() override { onAnimComplete(); }

private:
    std::unique_ptr<DecorationSelector> AddStrip(Place place, double top, double height);
    void AddCake(double bottom);
    void AddButtons();
    unsigned OnStopDrag(Place place, const DecorationSelector::Drop& drop);
    void StartParty();

    const NeededSheet sheet_;
    const NeededSound song_, pop_;
    const Scenery scenery_;
    const std::string background_;

    struct Play {
        std::unique_ptr<DecorationSelector> upToppings, downToppings;
        Zones zones;
        ContainerPtr decorations = std::make_shared<Pile>();  // on the cake
        ImagePtr dish, next, back;
        std::optional<Party> party;
    };
    std::unique_ptr<Play> now_;
    Scope removable_{&run()};  // the taps on what lies on the cake
};

}  // namespace game::cake
