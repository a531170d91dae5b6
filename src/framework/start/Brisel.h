#pragma once

#include "framework/start/ISplashScreen.h"
#include "framework/start/SplashFiles.h"

namespace game {

/// Four squares meet, whirl and turn into a tree.
class Brisel : public ISplashScreen {
public:
    Brisel(Stage& stage, std::function<void()> onReady);

    void StartAnimation() override;
    bool IsAnimationDone() const override { return done_; }
    void Dispose() override;

private:
    void Prepare();
    DisplayPtr AddSquare(unsigned colour, double x, double y);
    void Whirl();
    void TurnIntoTree();
    void Present();

    Stage& stage_;
    std::function<void()> onReady_;
    SplashFiles files_;
    double side_;
    DisplayPtr yellow_, red_, cyan_, brown_;
    ContainerPtr block_;
    ImagePtr tree_;
    bool done_ = false;
    Scope life_{nullptr};
};

}  // namespace game
