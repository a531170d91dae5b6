#pragma once

#include "framework/screens/scenes/Scene.h"

namespace game {

/// A scene with ads: a banner, the promotion of our other apps, an interstitial after some visits.
class AdScene : public Scene {
public:
    /// From visit showInterstitialAfterXLoads + 1 on; below 0: never.
    AdScene(unsigned id, const Xml& xml, GameBase& game, GameInfo& gameInfo, unsigned attributes = 0,
            int showInterstitialAfterXLoads = -1);

    static bool IsAdBannerAvailable(const Xml& xml) { return GlobalGameInfo::IsAdBannerAvailable(xml); }

    void AddSceneObjects() override;
    void RemoveSceneObjects() override;
    void AddEventsListners() override;
    void RemoveEventsListners() override;

    // The ad network's banner.
    void UpdateAdBannerStatus(bool show) { show ? ShowAdBanner() : RemoveAdBanner(); }
    void ShowAdBanner();  // when it belongs to this scene
    void RemoveAdBanner() { gameInfo().HideAdBanner(); }
    bool isAdBannerAvailable() const { return isAdBannerEnabled_; }

    bool isBannerAvailable() const { return isAdBannerEnabled_ || velnorBanner_; }  // one of the two
    bool interstitialWasShown() const override { return interstitialWasShown_; }    // in the latest visit

protected:
    void LoadContent(std::function<void()> onLoadComplete) override;
    void Preload() override {}

    bool isAdBannerEnabled_;

private:
    VelnorBanner* const velnorBanner_;  // or none
    const int showInterstitialAfterXLoads_;
    bool interstitialWasShown_ = false;
};

}  // namespace game
