#pragma once

#include <functional>
#include <vector>

#include "framework/base/assets/AssetDimensions.h"
#include "framework/base/assets/AssetsLoader.h"

namespace game {

class GlobalGameInfo;

/// A film of numbered files, with a sound at one of them. Of a long one it holds only a window: the image
/// that shows and the next few. An image that comes late is waited for; one that can't be read is skipped,
/// but when none can, the load ends with an error.
///
///     <images_animation folder="films/egg" file_extention=".png" num_images="48" is_partial_load="true"
///                       animation_delay="0.0833" width="560" height="560">
///         <sound file="audio/crack.mp3" volume="1" sound_image_index="24"/>
///     </images_animation>
class ImagesAnimation {
public:
    static constexpr unsigned CYCLIC_LOAD_ATTRIBUTE = 1;       // the window wraps to the first images
    static constexpr unsigned CYCLIC_ANIMATION_ATTRIBUTE = 2;  // and so does the film; needs the former
    static constexpr unsigned KEEP_LAST_IMAGE_ATTRIBUTE = 4;   // of a film that ends

    ImagesAnimation(const Xml& xml, GlobalGameInfo& gameInfo, double scale, unsigned attributes = 0);

    void Load(Scope& scope, std::function<void()> onLoadComplete = nullptr);  // the first window
    void StopLoading() { loader_.Close(); }                                   // without the callback
    void Unload();

    /// The callback comes at its end, or after every cycle. It stands while the clock does.
    void StartAnimation(Clock& clock, Scope& scope, std::function<void()> onAnimationComplete, double x,
                        double y, bool addToStage = true, bool resetAnimationIndex = true);
    void StopAnimation(bool removelastImage = true);

    const ContainerPtr& AnimationSprite() const { return sprite_; }
    double AnimationSpriteWidth() const { return dim_.width; }
    double AnimationSpriteHeight() const { return dim_.height; }
    double width() const { return dim_.width; }
    double height() const { return dim_.height; }
    void UpdateDim(double width, double height) { dim_.Init(0, 0, width, height); }

    bool isCyclic() const { return attributes_ & CYCLIC_ANIMATION_ATTRIBUTE; }
    unsigned AnimationCounter() const { return animationCounter_; }  // passes that its owner waits for

private:
    void ScheduleTick();
    void ShowNextImage();
    void ShowPresentImage();
    void End();
    void PlayFrameSound();
    void MoveWindow();
    bool IsInWindow(std::size_t image) const;
    void UnloadImage(IAsset& image) const;
    void LeaveStage();

    GlobalGameInfo& gameInfo_;
    const unsigned attributes_, animationCounter_;
    const bool unloadImagesOnly_;  // the decoded picture stays
    const double delay_;           // seconds from image to image
    AssetDimensions dim_;

    std::vector<AssetPtr> images_;
    std::size_t window_;  // images from the present one on that are held
    AssetsLoader loader_;

    struct FrameSound {
        unsigned index = NONE, image = 0;
        bool isPeriodic = false, stopsMusic = false;
    };
    FrameSound sound_;
    ChannelPtr soundChannel_;  // of this run

    const ContainerPtr sprite_ = std::make_shared<Container>();
    ImagePtr screen_;
    Clock* clock_ = nullptr;  // none while it is stopped
    std::size_t index_ = 0;   // of the image that shows, or is waited for
    std::size_t shown_ = NONE;
    Notice<> completed_;
    Scope loading_{nullptr}, ticking_{nullptr}, sounding_{nullptr};
};

}  // namespace game
