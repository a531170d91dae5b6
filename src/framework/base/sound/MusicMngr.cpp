/*
 * Plays a stack of endless music, with the background music at the bottom and each pushed piece
 * above it. Play starts whatever isn't sounding, and SetVolumes derives every channel's volume
 * from its depth, its own volume, the lowerings and the user's scale. Lowerings touch the bottom
 * entry only and last as long as the Scope they were added with. PopMusic can fade the top out
 * first, and while fade_ is busy that pop is still to come. The bottom entry stays for good, since
 * other methods use front() and back() unchecked.
 */
#include "framework/base/sound/MusicMngr.h"

#include <cmath>

#include "framework/base/services/FirebaseWrapper.h"
#include "framework/base/settings/AppSetting.h"

namespace game {

namespace {

constexpr double QUIETER_BELOW = 0.45;  // by each music on top of it
constexpr double UNDER_WORDS = 0.3;     // on a phone's small speaker they would be lost in it

}  // namespace

// One wish for quieter background music: factor scales the entry's own volume, most caps it, and
// left() has the volumes worked out again.
struct MusicMngr::Lowering : Keepable {
    Lowering(MusicMngr& owner, double part, double limit) : music(owner), factor(part), most(limit) {}
    void left() override { music.SetVolumes(); }

    MusicMngr& music;
    const double factor, most;
};

MusicMngr::MusicMngr(SoundMngr& soundMngr, const AppSetting& setting, Assets& assets)
    : soundMngr_(soundMngr), setting_(setting), assets_(assets) {
    entries_.push_back({soundMngr.backgroundMusic(), nullptr});
    soundMngr.spoken.listen(life_, [this](Channel& words) {
        const auto speaking = std::make_shared<Scope>(nullptr);
        Lower(*speaking, UNDER_WORDS);
        // The handler is empty because only its capture matters: it keeps the Scope, and with it
        // the lowering, alive until the listener is dropped.
        words.ended.listen(life_, [speaking] {});  // goes with them, also when they are cut
    });
}

// A Lowering refers back to this object, and its left() uses other members, so the lowerings go
// while those still exist.
MusicMngr::~MusicMngr() { lowerings_.clear(); }

void MusicMngr::Play() {
    for (Entry& entry : entries_) {
        const SoundPtr sound = assets_.Asset(entry.sound->index)->sound();
        const bool playing = entry.channel && entry.channel->playing();  // not, when all sounds were cut
        // Music that already plays isn't restarted. If the asset has no sound, as after a failed
        // load, the channel stays null and the next Play tries again.
        if (!playing) entry.channel = sound ? sound->play(0, engine::endless, 0) : nullptr;
    }
    SetVolumes();
}

void MusicMngr::SetVolumes() {
    // With three entries the bottom one gets 0.45 * 0.45 = 0.2025; each division on the way up
    // takes back one step, giving 0.45 and then 1 for the top.
    double level = std::pow(QUIETER_BELOW, entries_.size() - 1);
    for (const Entry& entry : entries_) {
        if (entry.channel) entry.channel->setVolume(level * VolumeOf(entry) * setting_.MusicVolumeScale());
        level /= QUIETER_BELOW;
    }
}

double MusicMngr::VolumeOf(const Entry& entry) const {
    const double own = entry.sound->volume;
    double volume = own;
    // The strongest wish wins, they don't add up: an own volume of 0.5 with factors 0.3 and 0.6
    // gives min(0.5, 0.15, 0.3) = 0.15.
    if (&entry == &entries_.front())
        lowerings_.visit([&](const Lowering& wish) {
            volume = std::min({volume, own * wish.factor, wish.most});
        });
    return volume;
}

void MusicMngr::Stop() {
    // A pop that is still fading is completed now, without its wish to play, so that no music
    // starts after the stop.
    if (fade_.busy()) PopNow(false);
    for (Entry& entry : entries_) {
        if (entry.channel) entry.channel->stop();
        entry.channel = nullptr;
    }
}

void MusicMngr::UpdateMusicState(bool play) {
    if (play) {
        Play();
    } else {
        Stop();
    }
}

double MusicMngr::CurrentVolume() const {
    const Entry& top = entries_.back();
    return top.channel ? VolumeOf(top) : 0;
}

void MusicMngr::ChangeVolume(double volume, double scale) {
    const Entry& top = entries_.back();
    // Stored before VolumeOf reads it, and also when there is no channel, so that the next Play
    // uses it.
    top.sound->volume = volume;
    if (top.channel) {
        top.channel->setVolume(VolumeOf(top) *
                               (scale == PRESENT_SCALE ? setting_.MusicVolumeScale() : scale));
    }
}

void MusicMngr::RefreshVolume(double scale) {
    // Silent music keeps its volume: the slider may be moved while it is off.
    ChangeVolume(entries_.back().sound->volume, scale);
}

// The greatest double as limit never wins the minimum in VolumeOf; LowerTo passes a factor of 1 to
// the same effect.
void MusicMngr::Lower(Scope& scope, double factor) {
    lowerings_.add(scope, std::make_shared<Lowering>(*this, factor, std::numeric_limits<double>::max()));
    SetVolumes();
}

void MusicMngr::LowerTo(Scope& scope, double volume) {
    lowerings_.add(scope, std::make_shared<Lowering>(*this, 1, volume));
    SetVolumes();
}

void MusicMngr::PushMusic(unsigned soundIndex, bool play) {
    const SoundInfoPtr sound = soundMngr_.getSoundInfo(soundIndex);
    if (!sound) throw Error("There is no music " + std::to_string(soundIndex));
    entries_.push_back({sound, nullptr});
    if (play) Play();
}

void MusicMngr::PopMusic(bool play, double fadeSeconds) {
    if (entries_.size() <= 1) return FirebaseWrapper::LogError("PopMusicError", "There is no music to pop");
    if (fade_.busy()) throw Error("only one event allowed at the same time..");
    const ChannelPtr channel = entries_.back().channel;
    if (fadeSeconds == 0 || !channel) return PopNow(play);

    const double volume = channel->volume();
    // t falls from 100 to 0 and is cut to whole steps: 49.7 sets 0.49 of the volume at the start.
    // The step function holds the channel itself and doesn't look into entries_.
    Loop::current()
        .clock()
        .tween(fade_, fadeSeconds)
        .number(100, 0, [channel, volume](double t) { channel->setVolume(0.01 * std::trunc(t) * volume); })
        .then([this, play] { PopNow(play); });
}

void MusicMngr::PopNow(bool play) {
    // Stop can come here in the middle of a fade, which must end first, or it would later pop a
    // second entry.
    fade_.end();
    if (entries_.back().channel) entries_.back().channel->stop();
    entries_.pop_back();
    if (play) Play();
}

}  // namespace game
