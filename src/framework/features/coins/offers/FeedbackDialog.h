#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "framework/stage/dialogs/Dialog.h"

namespace game {

class CoinsCounter;

/// The popup at a level's end. Its element gives each `object` a role by `type`:
///
///     button                  tells the handler, and the dialog stays
///     exit_button             closes it, then tells the handler
///     rewarded_video_button   a video, then the coins of its `rewarded_numeric_field` fly; once a showing
///     add_life                a video, then it closes and tells the rewarded handler, or else the handler
///     numeric                 a number, at first one of its `values`
///
/// `pump="true"` pulses; `keep_after_reward="true"` stays when its coins have landed. With videos "done" is
/// hidden, unless nothing else leads on; without them, all that needs one.
/// One that can't be shown, or not left, tells the handler of an object without a name: an exit, too.
/// A private member of whoever owns its handlers, which may replace it.
class FeedbackDialog {
public:
    using Handler = Callback<const DisplayPtr&>;  // the pressed object, named as in the layout

    FeedbackDialog(const Xml& xml, const std::shared_ptr<CoinsCounter>& coinsCounter, Handler handler);

    void SetAtlas(AtlasPtr atlas) { feedbackAtlas_ = std::move(atlas); }  // instead of its own sheet
    /// Makes any position a number. It is seen from the next showing on, and paid from now on.
    void updateNumericField(const std::string& name, double value) { numericFields_[name] = value; }

    struct Showing {
        std::function<void()> onLoadComplete = nullptr;  // the objects are in place
        /// With the add-life button; with none when the coins of a video have landed within this showing.
        Handler onRewardedHanlder = nullptr;
        std::vector<std::string> additionalHiddenObjects = {};
        std::string wayOut = "";  // the button that the back key taps; none: the key is the game's
    };
    void ShowDialog() { ShowDialog(Showing{}); }
    void ShowDialog(Showing showing);  // nothing while it is active
    void CloseDialog();
    bool IsActive() const { return dialog_.IsActive(); }
    AssetsPositionerInfo& GetPositioner() const { return dialog_.DialogPositioner(); }

private:
    void ReadRole(const Xml& object);
    bool IsSet(const std::string& name, const char* attribute) const;
    std::vector<std::string> HiddenNames() const;
    void StartPulses();
    void PulseWithField(DisplayObject& button, const std::string& field);

    void rewardedButtonHandler(const DisplayPtr& obj, ButtonClickTracker& tracker);
    std::string FieldOf(const DisplayObject& button) const;
    unsigned CoinsOf(const DisplayObject& button) const;
    void PayCoins(const DisplayPtr& button);
    void AddLife(const DisplayPtr& button);

    const std::string name_;  // in reports of its videos
    Dialog dialog_;
    const std::weak_ptr<CoinsCounter> coinsCounter_;
    const Handler defaultHandler_;
    Handler onRewardedHanlder_;
    AtlasPtr feedbackAtlas_;

    std::map<std::string, Xml> objects_;
    Dialog::Handlers handlers_;
    Dialog::Numbers numericFields_;
    std::map<std::string, std::string> rewardedToNumeric_;  // what needs a video, with its field or ""
    Scope showing_{nullptr}, video_{nullptr};
};

}  // namespace game
