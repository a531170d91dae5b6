#pragma once

#include <functional>
#include <memory>
#include <string>

#include "engine/data/Files.h"
#include "engine/life/Notice.h"

namespace engine {

inline constexpr int endless = 2147483647;

/// One playing of a sound. Its time is the loop's own: a test without a device hears the same end.
class Channel {
public:
    double volume() const;
    void setVolume(double volume);  // above 1 sounds like 1
    double position() const;        // ms; readable after it ended
    bool playing() const;
    void stop();  // and it never tells its end

    Notice<Channel&> ended;  // played to its end, or cut with all others

    struct Voice;
    std::shared_ptr<Voice> voice;
};

using ChannelPtr = std::shared_ptr<Channel>;

class Sounds;

/// A sound file. It can be asked to play from the moment its load starts.
class Sound {
public:
    /// Tells "" or an error.
    Sound(Sounds& sounds, Folder folder, std::string path);
    ~Sound();  // what plays goes on to its end

    void load(Scope& scope, std::function<void(std::string error)> done);
    void close();           // its load tells nothing any more
    double length() const;  // ms; 0 until it is loaded

    ChannelPtr play(double from = 0, int times = 1, double volume = 1);  // none: 32 sound already

    struct Data;

private:
    Sounds& sounds_;
    std::shared_ptr<Data> data_;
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

    void advance(double seconds);  // the loop's side

private:
    friend class Sound;
    friend class Channel;
    struct Mixer;
    std::unique_ptr<Mixer> mixer_;
};

}  // namespace engine
