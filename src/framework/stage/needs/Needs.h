#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "framework/base/utils/Completion.h"
#include "framework/stage/needs/LoadWatch.h"
#include "framework/stage/needs/Needed.h"

namespace game {

class AssetsPositionerInfo;
class ParticleAnimator;
class SkeletonGroupLoader;
class SoundsGroup;
class SoundsGroupInterface;

/// All that a game, or a phase of one, needs of files: said once, in a constructor, and then loaded and
/// unloaded together as often as it is played. What it hands out lives as long as it does.
///
///     sheet_(needs().Sheet(xml)), burst_(needs().Sound(xml.child("click_sound")))
///     ...
///     layer().addChild(sheet_.MakeImage("background"));
///     burst_.Play();
///
/// Each has copies of its own, so any two may name the same file. One that names a sheet, a picture or
/// a sound twice holds it once.
class Needs {
public:
    Needs();
    ~Needs();

    // Saying what is needed; an error while it is loaded.
    NeededSheet Sheet(const std::string& path);                                  // without ".png" and ".xml"
    NeededSheet Sheet(const Xml& element, std::string_view attribute = "path");  // that has to name one
    NeededPicture Picture(const std::string& file);                              // with its ending
    NeededSound Sound(const Xml& sound);  // `file`, `volume`; silent without the element
    NeededSound Sound(const std::string& file, double volume = 1);
    SoundsGroup& Sounds(const Xml& group);  // its `sound` children, or a `folder` of numbered files
    SoundsGroupInterface& SharedSounds(const std::string& groupId);  // of `global_sounds`
    ParticleAnimator& Particles(const std::string& path);            // without ".pex" and ".png"
    SkeletonGroupLoader& Figures(const Xml& group);                  // each with pictures of its own
    AssetsPositionerInfo& Layout(const Xml& layout);                 // with its own pictures and sounds
    NeededFireworks Fireworks();

    /// Other needs, chosen anew at each load: the level's, the room's.
    void Chosen(std::function<Needs&()> choose);

    /// Whatever else loads, when all that was said before it is there. What it throws, also in its callbacks,
    /// is a failure.
    using Loader = std::function<void(Scope& scope, std::function<void()> onLoadComplete)>;
    void Other(Loader load, std::function<void()> unload);
    template <class Thing>
    Thing& Other(Thing& thing) {  // with `Load(scope, callback)` and `Unload()`
        Other([&thing](Scope& scope, auto done) { thing.Load(scope, done); }, [&thing] { thing.Unload(); });
        return thing;
    }

    /// All files together. One of the callbacks comes, once, perhaps before this returns. After a failure one
    /// error has named the first file that is amiss, in the order given, and nothing is loaded. A damaged
    /// sound is no failure: it stays silent. A second load takes over from the first.
    void Load(Scope& scope, std::function<void()> onLoadComplete, std::function<void()> onFailure = nullptr);
    bool isLoaded() const { return state_ == State::loaded; }
    void Rest();    // a run is over: fireworks and particles end, layouts forget what stood in them
    void Unload();  // exactly what was loaded; a load under way tells nobody
    void Follow(Needs& leader);  // rests and unloads with it, too

private:
    using Done = std::function<void()>;
    struct Need {
        Loader load;
        Done unload;
        Done check = nullptr;  // of what loads together: throws when a file is amiss
        Done rest = nullptr;
    };
    enum class State { unloaded, loading, loaded };

    void RequireUnloaded() const;
    void Add(Need need);
    template <class Thing, class... Args>
    Thing& Keep(Args&&... args);
    unsigned NewSoundScene();
    void LoadSounds(Scope& scope, const Done& onLoadComplete);
    void LoadNext();
    void Try(const Done& step);
    void Fail();
    void Release();

    const std::string assetId_;
    std::vector<Need> needs_;
    std::vector<std::shared_ptr<void>> kept_;
    std::map<std::string, NeededSheet> sheets_;
    std::map<std::string, NeededPicture> pictures_;
    std::map<std::pair<std::string, double>, NeededSound> sounds_;
    std::vector<unsigned> soundScenes_;  // one for each: a file that is twice in one could not be unloaded
    NeededFireworks fireworks_;

    State state_ = State::unloaded;
    std::size_t begun_ = 0;  // of the needs
    Completion<bool> ended_;
    Notice<> rested_, released_;
    Scope loading_{nullptr}, following_{nullptr};
    LoadWatch watch_;
};

}  // namespace game
