#pragma once

#include <functional>
#include <memory>
#include <string>

#include "framework/base/state/GlobalGameInfo.h"
#include "framework/base/utils/Completion.h"
#include "framework/stage/dialogs/Dialog.h"

namespace game {

class CoinsCounter;

/// What the shop and the offers of videos share: a dialog that lives for the whole run and is open for one
/// caller at a time. The caller hears of its close, also when it can't be shown. When the screen changes
/// under it, it ends and calls nobody.
class OfferPopup : protected Dialog {
public:
    using Done = std::function<void()>;

    bool IsOpen() const { return hold_ != nullptr; }  // also while it loads
    void Close() { CloseDialog(); }

protected:
    OfferPopup(const Xml& xml, const Settings& settings);

    void Open(Scope& scope, Done onClose, const std::string& wayOut = "exit");  // the name of that button
    virtual void Fill() = 0;   // the sheet is there: the place for `Init`
    virtual void Shown() = 0;  // the objects are in place
    virtual void Ended() {}    // in whatever way, and before the caller hears of it

    Scope& showing() { return showing_; }
    static GlobalGameInfo& Info() { return GlobalGameInfo::Instance(); }
    DisplayPtr ObjectAt(const std::string& position) const;  // or none
    void TurnForever(const std::string& position);           // if the layout has it
    /// In eleven coins at most. Without a counter the shared balance is paid, and `onLanded` comes at once.
    void PayCoins(const std::shared_ptr<CoinsCounter>& counter, unsigned amount, Point from, Done onLanded);

private:
    void OnSpritesheetLoadComplete(std::function<void()> onComplete) override;
    void Closed();

    DisplayPtr hold_;  // on the stage from the first moment: goes with the screen
    Completion<> onClose_;
    Scope showing_{nullptr};
};

}  // namespace game
