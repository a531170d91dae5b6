#pragma once

#include "framework/features/coins/CoinsCounter.h"
#include "framework/screens/scenes/icons/IconBaseControl.h"

namespace game {

/// The shared balance of coins in a scene's bar. The counter hears its taps itself.
class CoinsCounterIcon : public IconBaseControl {
public:
    CoinsCounterIcon(const Xml& xml, Scene& scene);

    const CoinsCounterPtr& Coins() const { return counter_; }  // none before its first add

    void AddSceneObject() override;
    void RemoveSceneObject() override {}
    void AddEventsListners() override {}
    void RemoveEventsListners() override {}
    void SceneShown() override;  // other screens have earned and spent

    DisplayPtr icon() const override { return counter_; }
    unsigned width() const override { return unsignedFrom(Place().width); }
    unsigned height() const override { return unsignedFrom(Place().height); }
    unsigned x() const override { return unsignedFrom(Place().x); }
    unsigned y() const override { return unsignedFrom(Place().y); }
    void UpdateX(int x) override;
    void UpdateY(unsigned y) override;

private:
    Rect Place() const;

    CoinsCounter::Settings settings_;
    AssetDimensions dim_;
    CoinsCounterPtr counter_;
};

}  // namespace game
