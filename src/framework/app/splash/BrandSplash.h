#pragma once

#include <functional>
#include <string>
#include <vector>

#include "framework/app/splash/ISplashScreen.h"
#include "framework/app/splash/SplashFiles.h"
#include "framework/base/assets/AssetDimensions.h"

namespace game {

/// What the splashes of the other brands share: each loads the files of its folder, tells that it is ready,
/// and plays once. Without its pictures it is done at once.
class BrandSplash : public ISplashScreen {
public:
    BrandSplash(Stage& stage, std::function<void()> onReady, const std::string& folder,
                const std::vector<std::string>& files, std::string errorId);

    void StartAnimation() final;
    bool IsAnimationDone() const final { return done_; }
    void Dispose() final;

protected:
    virtual bool Prepare() = 0;  // from the loaded files; false when pictures are missing
    virtual void Play() = 0;     // until it is done
    void Done() { done_ = true; }

    Stage& stage() const { return stage_; }
    const SplashFiles& files() const { return files_; }
    Scope& life() { return life_; }

    /// Where the main picture stands: centred on a reference picture that fills the stage.
    AssetDimensions PlaceOn(Point reference, Point size, Point referenceSize) const;

private:
    void Loaded();

    Stage& stage_;
    std::function<void()> onReady_;
    SplashFiles files_;
    std::string errorId_;
    bool prepared_ = false, started_ = false, done_ = false;
    Scope life_{nullptr};
};

}  // namespace game
