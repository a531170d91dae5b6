#include "framework/stage/needs/Needs.h"

#include <set>

#include "framework/base/state/GlobalGameInfo.h"
#include "framework/base/utils/Required.h"
#include "framework/stage/animation/FireworkAnimation.h"
#include "framework/stage/animation/ParticleAnimator.h"
#include "framework/stage/layout/AssetsPositionerInfo.h"
#include "framework/stage/skeletons/SkeletonGroupLoader.h"

namespace game {

namespace {

Assets& AllAssets() { return GlobalGameInfo::Instance().assets(); }
SoundMngr& AllSounds() { return GlobalGameInfo::Instance().soundMngr(); }

Xml ParticleElement(const std::string& path) {
    const Xml element = Xml::make("particle");
    element.set("id", path);
    element.set("path", path);
    return element;
}

/// A check of what loads with the files, and is never amiss: damaged sounds are silent.
void NothingMissing() {}

}  // namespace

Needs::Needs() : assetId_("needs " + std::to_string(AllSounds().NewVirtalSceneId())) {}

Needs::~Needs() = default;

// Saying what is needed

void Needs::RequireUnloaded() const {
    if (state_ != State::unloaded) throw Error("Needs are said before they are loaded: in a constructor");
}

void Needs::Add(Need need) {
    RequireUnloaded();
    needs_.push_back(std::move(need));
}

template <class Thing, class... Args>
Thing& Needs::Keep(Args&&... args) {
    const auto thing = std::make_shared<Thing>(std::forward<Args>(args)...);
    kept_.push_back(thing);
    return *thing;
}

NeededSheet Needs::Sheet(const std::string& path) {
    if (sheets_.contains(path)) return sheets_[path];
    NeededSheet sheet;
    sheet.path_ = path;
    sheet.loader_ = std::make_shared<AtlasLoader>(path, false, true, assetId_ + " sheet");
    Add({.load = [sheet](Scope& scope, Done done) { sheet.loader_->Load(scope, done); },
         .unload = [sheet] { sheet.loader_->Unload(); },
         .check =
             [sheet] {
                 RequireFiles(sheet.loader_->files());
                 sheet.atlas();
             }});
    return sheets_[path] = sheet;
}

NeededSheet Needs::Sheet(const Xml& element, std::string_view attribute) {
    return Sheet(RequiredText(element, attribute));
}

NeededPicture Needs::Picture(const std::string& file) {
    if (pictures_.contains(file)) return pictures_[file];
    const AssetPtr asset =
        AllAssets().Asset(AllAssets().AddAsset(file, false, nullptr, true, false, assetId_));
    const auto load = [asset](Scope& scope, Done done) {
        asset->Load(scope, GlobalGameInfo::Instance().FolderOf(*asset), done);
    };
    Add({.load = load, .unload = [asset] { asset->Unload(); }, .check = [asset] { RequireFiles({asset}); }});
    NeededPicture& picture = pictures_[file];
    picture.asset_ = asset;
    picture.file_ = file;
    return picture;
}

NeededSound Needs::Sound(const Xml& sound) {
    return sound ? Sound(RequiredText(sound, "file"), sound.number("volume")) : NeededSound();
}

NeededSound Needs::Sound(const std::string& file, double volume) {
    NeededSound& sound = sounds_[{file, volume}];
    if (!sound.index_) sound.index_ = AllSounds().AddSound(file, NewSoundScene(), volume);
    return sound;
}

SoundsGroup& Needs::Sounds(const Xml& group) {
    if (group.has("folder")) return Keep<SoundsFolder>(NewSoundScene(), group, AllSounds());
    return Keep<SoundsGroup>(group, AllSounds(), NewSoundScene());
}

unsigned Needs::NewSoundScene() {
    RequireUnloaded();
    if (soundScenes_.empty()) {
        Add({.load = [this](Scope& scope, Done done) { LoadSounds(scope, done); },
             .unload =
                 [this] {
                     for (const unsigned scene : soundScenes_) AllSounds().UnloadSounds(scene);
                 },
             .check = NothingMissing});
    }
    return soundScenes_.emplace_back(AllSounds().NewVirtalSceneId());
}

void Needs::LoadSounds(Scope& scope, const Done& onLoadComplete) {
    const auto left = std::make_shared<std::size_t>(soundScenes_.size());
    for (const unsigned scene : soundScenes_) {
        AllSounds().LoadSounds(scope, scene, [left, onLoadComplete] {
            if (--*left == 0) onLoadComplete();
        });
    }
}

SoundsGroupInterface& Needs::SharedSounds(const std::string& groupId) {
    SoundsGroupInterface* group = AllSounds().GlobalSoundsGroup(groupId);
    if (!group) return Sounds(Xml());  // an app without it is silent there
    Add({.load = [groupId](Scope& scope,
                           Done done) { AllSounds().LoadGlobalSoundsGroup(scope, groupId, done); },
         .unload = [groupId] { AllSounds().UnloadGlobalSoundsGroup(groupId); },
         .check = NothingMissing});
    return *group;
}

ParticleAnimator& Needs::Particles(const std::string& path) {
    ParticleAnimator* effect = &Keep<ParticleAnimator>(ParticleElement(path), assetId_ + " particles");
    Add({.load = [effect](Scope& scope, Done done) { effect->Load(scope, done); },
         .unload = [effect] { effect->Unload(); },
         .check = [effect] { RequireFiles(effect->files()); },
         .rest = [effect] { effect->Unload(false); }});
    return *effect;
}

SkeletonGroupLoader& Needs::Figures(const Xml& group) {
    SkeletonGroupLoader* figures = &Other(Keep<SkeletonGroupLoader>(group));
    needs_.back().check = [figures, group] {
        for (const Xml& figure : group.children()) figures->Loader(figure.attribute("id"))->Require();
    };
    return *figures;
}

AssetsPositionerInfo& Needs::Layout(const Xml& layout) {
    const Xml own = layout ? layout.copy() : layout;
    for (const Xml& object : own.children("object"))
        if (object.has("image")) object.set("image_asset_id", assetId_ + " layout");
    AssetsPositionerInfo* places = &Keep<AssetsPositionerInfo>(own);
    Add({.load = [places](Scope& scope, Done done) { places->LoadObjects(scope, done); },
         .unload =
             [places] {
                 places->UnloadObjects();
                 for (const AssetPtr& file : places->files()) file->Unload();  // also those that stand twice
             },
         .check = [places] { RequireFiles(places->files()); },
         .rest = [places] { places->RemoveObjectsFromParent(true); }});
    return *places;
}

NeededFireworks Needs::Fireworks() {
    if (fireworks_ || !FireworkAnimation::Shared()) return fireworks_;
    fireworks_.fireworks_ = FireworkAnimation::Shared();
    Other(*fireworks_.fireworks_);
    needs_.back().check = NothingMissing;
    needs_.back().rest = [this] { fireworks_.Stop(); };
    return fireworks_;
}

void Needs::Chosen(std::function<Needs&()> choose) {
    Needs** chosen = &Keep<Needs*>(nullptr);
    Add({.load =
             [this, choose, chosen](Scope& scope, Done done) {
                 *chosen = &choose();
                 (*chosen)->Load(scope, done, [this] { Fail(); });
             },
         .unload = [chosen] { *chosen ? std::exchange(*chosen, nullptr)->Unload() : void(); },
         .check = NothingMissing,
         .rest = [chosen] { *chosen ? (*chosen)->Rest() : void(); }});
}

void Needs::Other(Loader load, std::function<void()> unload) { Add({std::move(load), std::move(unload)}); }

// Loading and unloading

void Needs::Load(Scope& scope, std::function<void()> onLoadComplete, std::function<void()> onFailure) {
    ended_.Keep(scope, [onLoadComplete, onFailure](bool isThere) {
        if (const Done& callback = isThere ? onLoadComplete : onFailure) callback();
    });
    if (state_ == State::loaded) return ended_.Tell(true);
    if (std::exchange(state_, State::loading) == State::loading) return;
    watch_.Start(loading_, [this] { Fail(); });
    LoadNext();
}

/// Needs with a check are files, and neighbours of that kind load together. Any other one begins when all
/// before it are there.
void Needs::LoadNext() {
    if (begun_ == needs_.size()) {
        state_ = State::loaded;
        watch_.Stop();
        return ended_.Tell(true);
    }
    const std::size_t first = begun_;
    std::size_t end = first + 1;
    if (needs_[first].check)
        while (end < needs_.size() && needs_[end].check) ++end;

    const auto missing = std::make_shared<std::set<std::size_t>>();
    for (std::size_t place = first; place < end; ++place) missing->insert(place);
    const auto loaded = [this, first, missing](std::size_t place) {
        if (missing->erase(place) == 0 || !missing->empty()) return;  // said twice, or others are to come
        if (state_ != State::loading) return;                         // too late
        Try([this, first] {
            for (std::size_t there = first; there < begun_; ++there)
                if (needs_[there].check) needs_[there].check();
            LoadNext();
        });
    };
    Notice<> begin;  // the first that fails takes away the others' turn, and perhaps this
    for (std::size_t place = first; place < end; ++place)
        begin.listen(loading_, [this, place, loaded] {
            begun_ = place + 1;
            Try([&] { needs_[place].load(loading_, [place, loaded] { loaded(place); }); });
        });
    begin.tell();
}

void Needs::Try(const Done& step) {
    try {
        step();
    } catch (...) {
        reportUncaughtError();
        if (state_ == State::loading) Fail();
    }
}

void Needs::Fail() {
    Release();
    ended_.Tell(false);
}

void Needs::Rest() {
    rested_.tell();
    for (std::size_t place = 0; place < begun_; ++place)
        if (needs_[place].rest) runGuarded(needs_[place].rest);
}

void Needs::Unload() {
    ended_.Drop();
    Release();
}

void Needs::Follow(Needs& leader) {
    leader.rested_.listen(following_.anew(), [this] { Rest(); });
    leader.released_.listen(following_, [this] { Unload(); });
}

void Needs::Release() {
    loading_.end();
    state_ = State::unloaded;
    released_.tell();
    while (begun_ > 0)
        if (const Done& unload = needs_[--begun_].unload) runGuarded(unload);
}

}  // namespace game
