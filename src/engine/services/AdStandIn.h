#pragma once

#include <functional>
#include <map>
#include <optional>
#include <vector>

#include "engine/display/Container.h"
#include "engine/display/TextField.h"
#include "engine/services/StandIns.h"

namespace engine {

/// Plays an ad network on a desktop that poses as a phone. An ad over the whole screen takes the app from
/// the front until it is closed; no round runs meanwhile, so it counts its time, draws itself and hears its
/// close button without one. Takes orders from tests.
class AdStandIn : public AdNetwork {
public:
    AdStandIn(std::string device, Stage& stage, Journal& journal);

    void orderLoaded(bool available);  // false: nothing is loaded any more, and no load succeeds
    void orderReward();                // the video on the screen has been seen to its end
    void orderClose();                 // before its reward: without one
    bool onScreen() const { return page_ != nullptr; }

    bool supported() const override;
    void start(const std::string& appId) override;
    void load(Kind kind, const std::string& unitId, double width = 0) override;
    bool loaded(Kind kind) const override;
    bool show(Kind kind, bool atBottom = true) override;
    void hide(Kind kind) override;
    void release(Kind kind) override;
    double height(Kind kind) const override;

    // The loop's side.
    std::function<void()> leaveFront, comeBack;  // set by it: the app does so
    void deliver();                              // what it has to tell
    void roundOver();                            // the ad that was asked for comes onto the screen
    void advance(double seconds);                // the one on the screen
    void press(double x, double y);

private:
    struct Ad {
        bool loaded = false;
        double width = 0, height = 0;  // a banner's
        ContainerPtr view{};           // while it is shown
    };

    void answer(std::function<void()> told) { answers_.push_back(std::move(told)); }
    void answerLoad(Kind kind);
    ContainerPtr makePage(Kind kind);
    void writeCountdown();

    std::string device_;
    Stage& stage_;
    Journal& journal_;
    bool available_ = true;
    std::map<Kind, Ad> ads_;                      // those asked for
    std::vector<std::function<void()>> answers_;  // for the next round
    std::optional<Kind> next_;

    // The one on the screen.
    Kind kind_{};
    ContainerPtr page_;
    DisplayPtr closeButton_;
    TextFieldPtr countdown_;
    double secondsLeft_ = 0;
    bool earned_ = false;
};

}  // namespace engine
