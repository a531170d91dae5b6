#pragma once

#include <array>
#include <memory>

#include "framework/base/utils/Completion.h"
#include "framework/features/gate/ParentControlPopup.h"
#include "framework/stage/pictures/AtlasItemInfo.h"
#include "framework/stage/pictures/AtlasLoader.h"

namespace game {

class GlobalGameInfo;

/// The grown-ups' gate: a guarded button acts only when it is held for three seconds, while a label beside
/// it counts down. Some actions ask a sum instead (Popup).
class ParentsControl {
public:
    ParentsControl(GlobalGameInfo& globalGameInfo, const Xml& xml, bool isIOS);

    void Load(Scope& scope, std::function<void()> onLoadComplete);
    void Unload();

    // What it guards.
    bool IsVelnorAdsControlled() const;
    bool IsMoreAppsControlled() const { return IsVelnorAdsControlled(); }
    bool IsRateUsControlled() const { return IsIOSKidsMode(); }
    bool IsShopControlled() const { return IsIOSKidsMode(); }

    /// The hold begins, on a control at that place of the stage. Whoever stops listening to the control
    /// calls StopShow, too: the finger may still be down.
    void StartShow(Scope& scope, unsigned x, unsigned y, unsigned width, unsigned height,
                   std::function<void()> onShowComplete);
    void StopShow();  // nothing when it has ended already

    ParentControlPopup* Popup() const { return popup_.get(); }  // or none

private:
    static constexpr std::size_t LABELS = 3;  // one a second

    bool IsIOSKidsMode() const { return isIOS_ && popup_; }
    Point LabelPlace(const Rect& control) const;
    void Tick();
    void ShowLabel();
    void HideLabel();

    GlobalGameInfo& gameInfo_;
    const bool isIOS_;
    AtlasLoader loader_;
    std::array<AtlasItemInfo, LABELS> waitingInfo_;  // 3, 2, 1
    std::size_t currentWaitingIndex_ = 0;
    bool isShowActive_ = false;
    Completion<> onShowComplete_;
    std::unique_ptr<ParentControlPopup> popup_;
    Timer timer_{1000, LABELS};
    Scope ticks_{nullptr}, fade_{nullptr};
};

}  // namespace game
