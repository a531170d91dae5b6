#pragma once

#include <memory>

#include "engine/data/Text.h"
#include "engine/sound/Mp3.h"

namespace engine {

/// Makes sounds heard. When one begins and ends is not its business.
class SoundDevice {
public:
    struct Samples {  // a sound as this device takes it
        virtual ~Samples() = default;
    };
    using SamplesPtr = std::shared_ptr<const Samples>;

    virtual ~SoundDevice() = default;
    virtual SamplesPtr decode(const Bytes& file, const Mp3& facts) = 0;  // on any thread

    /// Each of the passes begins at `from`, in ms. The number names this playing; it may be over already
    /// when something is asked of it.
    virtual long start(SamplesPtr samples, double from, int passes, double volume) = 0;
    virtual void setVolume(long playing, double volume) = 0;
    virtual void stop(long playing) = 0;  // it fades out
};

std::unique_ptr<SoundDevice> openMixer();  // none: the machine has no sound

}  // namespace engine
