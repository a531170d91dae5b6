#pragma once

#include <functional>
#include <map>
#include <string>

#include "framework/Common.h"

namespace game {

/// What covers the stage while a scene loads, if its `enable_loading_page` asks for that: "always",
/// "on_first_load" or "on_not_first_load". It is the hub's page, which each move between screens has anyway,
/// unless the hub's `loading_function` names one of the scene's builders. All scenes share one page: any of
/// them may move its bar on, or remove it.
class SceneLoadingPage {
public:
    explicit SceneLoadingPage(std::string mode) : mode_(std::move(mode)) {}

    /// A builder leaves its page under "loadingSprite" in `globals`, and its bar, if any, under "pbar".
    std::map<std::string, std::function<void()>> builders = {{"ProgressBarLoader", ProgressBarLoader}};

    void LoadBegins();
    static void Advance(unsigned steps);  // of 100; NONE: to the end
    void LoadEnded() const;               // fills the bar, and removes the page
    static void Remove();

private:
    /// Of the hub's loading sheet: "loading_1", 1280 wide, with the bar of "loading_2" in "loading_4" near
    /// its top, and "loading_3" in its middle.
    static void ProgressBarLoader();

    const std::string mode_;
    bool firstLoadDone_ = false;
};

}  // namespace game
