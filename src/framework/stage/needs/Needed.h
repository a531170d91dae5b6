#pragma once

#include <functional>
#include <initializer_list>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "framework/Common.h"

/// What `Needs` hands out. All are small values: keep them in members, tables and captures.
namespace game {

class AtlasLoader;
class FireworkAnimation;
class IAsset;

/// Never gives none: a picture that it lacks is an error that names it and the file.
class NeededSheet {
public:
    NeededSheet() = default;

    bool has(std::string_view name) const;
    TexturePtr texture(std::string_view name) const;
    /// By name: "a_10" before "a_2". Fewer than that are an error, too.
    std::vector<TexturePtr> textures(std::string_view prefix, std::size_t atLeast = 1) const;
    /// For what comes later, and again and again: its error is told now, and not each time. "coin" is one
    /// picture, "boom_" all that begin so.
    void Require(std::initializer_list<std::string_view> names, std::size_t atLeast = 1) const;
    AtlasPtr atlas() const;  // for dialogs and widgets, and for what may be absent

    // New ones, in the sheet's own pixels, named after their picture or prefix.
    ImagePtr MakeImage(std::string_view name) const;
    ClipPtr MakeClip(std::string_view prefix, double framesPerSecond) const;  // moves once it is on a clock

private:
    friend class Needs;
    std::shared_ptr<AtlasLoader> loader_;
    std::string path_;
};

/// A picture in a file of its own.
class NeededPicture {
public:
    NeededPicture() = default;

    TexturePtr texture() const;
    BitmapPtr bitmap() const;
    ImagePtr MakeImage() const;  // a new one, in its own pixels

private:
    friend class Needs;
    std::shared_ptr<IAsset> asset_;
    std::string file_;
};

/// An empty one is silent, and so is one whose file is damaged. Playing gives no channel then, nor while
/// the sound is switched off.
class NeededSound {
public:
    NeededSound() = default;

    ChannelPtr Play() const;
    /// When silent, its end comes at once.
    ChannelPtr Play(Scope& scope, std::function<void()> onComplete, double startMilliseconds = 0) const;
    ChannelPtr PlayLoop(Scope& scope) const;   // while the scope lasts, also after the app was away
    unsigned index() const { return index_; }  // in SoundMngr; 0: none

private:
    friend class Needs;
    unsigned index_ = 0;
};

/// The fireworks that all share. In an app without them nothing happens.
class NeededFireworks {
public:
    NeededFireworks() = default;
    explicit operator bool() const { return fireworks_ != nullptr; }

    /// The success sound comes with the first burst, `delayInSec` from now.
    void Start(const ContainerPtr& parent, NeededSound success = {}, double delayInSec = 0) const;
    void StopSoftly() const;  // over after a second
    void Stop() const;

private:
    friend class Needs;
    std::shared_ptr<FireworkAnimation> fireworks_;
};

}  // namespace game
