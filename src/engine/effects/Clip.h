#pragma once

#include <map>
#include <vector>

#include "engine/clock/Clock.h"
#include "engine/display/Image.h"

namespace engine {

/// Frames of one sheet played at a steady rate. Moves only while a clock carries it.
/// A frame's calls come when it shows up while the clip plays, the first one's as play begins.
class Clip : public Image, public Animated {
public:
    Clip(std::vector<TexturePtr> frames, double framesPerSecond);  // none, or a rate of 0, is an error

    void play();
    void pause();                                        // stands on the present frame
    void stop();                                         // back to the first frame
    bool playing() const { return playing_; }            // also on its last frame, until paused or stopped
    bool complete() const { return ranOut_ && !loop_; }  // stands on its last frame, its time run out
    void setLoop(bool loop) { loop_ = loop; }            // off: it still plays to the end of this pass
    bool loop() const { return loop_; }

    int frameCount() const { return static_cast<int>(frames_.size()); }
    int currentFrame() const { return current_; }
    void setCurrentFrame(int index);
    TexturePtr frameTexture(int index) const;  // none beyond the end
    void setFrameTexture(int index, TexturePtr texture);
    void setFrames(std::vector<TexturePtr> frames);  // from the first one on

    double framesPerSecond() const { return rate_; }
    void setFramesPerSecond(double rate);  // of all frames
    void setFrameDuration(int index, double seconds);
    double totalTime() const;

    void onFrame(int index, Scope& scope, Callback<Clip&> callback);
    void setFrameSound(int index, std::function<void()> play);  // one a frame

    Notice<Clip&> lastFrameShown;  // as the last frame comes up, in every pass
    Notice<Clip&> passed;          // when its time has run out, in every pass

    std::string_view className() const override { return "Clip"; }
    void dispose() override;

protected:
    void advance(double seconds) override;

private:
    struct Frame {
        TexturePtr texture;
        double seconds;
        std::function<void()> sound;
    };
    bool has(int index) const { return index >= 0 && index < frameCount(); }
    void jump(int index);
    void show(int index);

    std::vector<Frame> frames_;
    std::map<int, Notice<Clip&>> reached_;
    double rate_;
    int current_ = 0;
    double time_ = 0;      // in the present frame
    int jumps_ = 0;        // of others than the clock: their word holds
    bool told_ = false;    // the present frame's calls have been made
    bool ranOut_ = false;  // this pass' time has run out
    bool loop_ = true;
    bool playing_ = true;
};

using ClipPtr = std::shared_ptr<Clip>;

}  // namespace engine
