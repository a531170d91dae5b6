#pragma once

#include <functional>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "engine/files/Files.h"
#include "engine/life/Notice.h"
#include "engine/sound/SoundDevice.h"

namespace engine {

inline constexpr int endless = 2147483647;

class Sounds;

/// What is known of a sound file: shared by the sound and all its channels.
struct SoundData {
    std::string path;
    double length = 0;                  // ms
    SoundDevice::SamplesPtr samples{};  // none without a device
    Read read{};                        // busy: it may still come
    bool loaded = false;
};

/// One playing of a sound. Its time is the loop's own: a test without a device hears the same end.
class Channel {
public:
    double volume() const { return volume_; }
    void setVolume(double volume);                 // above 1 sounds like 1
    double position() const { return position_; }  // ms; readable after it ended
    bool playing() const { return state_ == State::waiting || state_ == State::playing; }
    void stop();  // and it never tells its end

    Notice<Channel&> ended;  // played to its end, or cut with all others

private:
    friend class Sound;
    friend class Sounds;
    enum class State { waiting, playing, resting, cut, over };

    void start();
    void advance(double milliseconds);
    void end(State state);

    std::shared_ptr<SoundData> data_;
    SoundDevice* device_ = nullptr;
    long heard_ = 0;  // the device's name for it
    State state_ = State::waiting;
    double from_ = 0, position_ = 0, volume_ = 1;
    int passes_ = 1;  // left
};

using ChannelPtr = std::shared_ptr<Channel>;

/// A sound file. It can be asked to play from the moment its load starts.
class Sound {
public:
    Sound(Sounds& sounds, Folder folder, std::string path);
    ~Sound();  // what plays goes on to its end
    Sound(const Sound&) = delete;
    Sound& operator=(const Sound&) = delete;

    void load(Scope& scope, Callback<std::string> done);  // tells "" or an error
    void close();                                         // its load tells nothing any more
    const std::string& path() const { return data_->path; }
    double length() const { return data_->length; }  // ms; 0 until it is loaded

    /// None: it isn't there, or 32 sound already. Each pass begins at `from`, in ms.
    ChannelPtr play(double from = 0, int times = 1, double volume = 1);
    /// An endless one stops with the scope, and until then comes back with the app; any other plays out.
    ChannelPtr play(Scope& scope, double from = 0, int times = 1, double volume = 1);

private:
    Sounds& sounds_;
    Folder folder_;
    std::shared_ptr<SoundData> data_;
};

using SoundPtr = std::shared_ptr<Sound>;

/// All that sounds. The device only makes it heard; a silent one keeps the same time.
class Sounds {
public:
    enum class Device { real, silent };
    Sounds(Files& files, Device device);
    ~Sounds();

    SoundPtr sound(Folder folder, std::string path);
    void cutAll();  // their ends are told in the next round that runs, those of endless ones never
    std::vector<std::pair<std::string, ChannelPtr>> playing() const;  // by file, for people to look at

    // The loop's side.
    void advance(double seconds);
    void rest();  // the app leaves the front: the endless ones of a scope are silent, and not cut
    void wake();  // they begin again

private:
    friend class Sound;
    static constexpr int most = 32;

    Files& files_;
    std::shared_ptr<SoundDevice> device_;  // none: silence
    std::vector<ChannelPtr> channels_;     // in the order in which they began
    struct Stop;
    Kept<Stop> stops_;
};

}  // namespace engine
