#pragma once

#include "framework/features/info/IFeedbackPopup.h"

namespace support {

/// A feedback popup that shows nothing, and is done when the test says so.
struct StandInPopup : game::IFeedbackPopup {
    void Load(engine::Scope&, std::function<void()> onLoadComplete) override {
        isLoaded = true;
        onLoadComplete();
    }
    void Unload() override { isLoaded = false; }
    void Suspend() override {}
    void Resume() override {}
    void StartAnimation(engine::Scope&, int, std::function<void()> onComplete, bool givenFlag) override {
        finish = std::move(onComplete);
        flag = givenFlag;
    }
    void StopAnimation() override { finish = nullptr; }

    bool isLoaded = false, flag = false;
    std::function<void()> finish;  // while it shows
};

}  // namespace support
