#pragma once

#include <vector>

#include "engine/clock/Clock.h"
#include "engine/display/Image.h"

namespace engine {

class Sound;

/// Frames of one sheet played at a steady rate. Moves only while a clock carries it.
class Clip : public Image, public Animated {
public:
    Clip(std::vector<TexturePtr> frames, double framesPerSecond);

    void play();
    void pause();           // stands on the present frame
    void stop();            // back to the first frame
    bool playing() const;   // also on its last frame, until paused or stopped
    bool complete() const;  // stands on its last frame, its time run out
    void setLoop(bool loop);
    bool loop() const;

    int frameCount() const;
    int currentFrame() const;
    void setCurrentFrame(int frame);
    TexturePtr frameTexture(int frame) const;
    void setFrameTexture(int frame, TexturePtr texture);
    void setFrames(std::vector<TexturePtr> frames);

    double framesPerSecond() const;
    void setFramesPerSecond(double rate);  // of all frames
    void setFrameDuration(int frame, double seconds);
    double totalTime() const;
    double currentTime() const;

    void onFrame(int frame, Scope& scope, std::function<void()> callback);
    void setFrameSound(int frame, std::function<void()> play);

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
    std::vector<Frame> frames_;
    int current_ = 0;
    double time_ = 0;
    bool loop_ = true;
    bool playing_ = true;
};

using ClipPtr = std::shared_ptr<Clip>;

}  // namespace engine
