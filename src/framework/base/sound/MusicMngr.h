#pragma once

#include <limits>
#include <vector>

#include "framework/base/sound/SoundMngr.h"

namespace game {

/// The background music. Music pushed on top of it plays at full volume, all below it more quietly. It is
/// also quieter while somebody speaks.
class MusicMngr {
public:
    static constexpr double PRESENT_SCALE = std::numeric_limits<double>::max();  // the setting's

    MusicMngr(SoundMngr& soundMngr, const AppSetting& setting, Assets& assets);
    ~MusicMngr();

    void Play();  // whatever the music switch says
    void Stop();
    void UpdateMusicState(bool play);

    double CurrentVolume() const;  // without the setting's scale; 0 while it is silent
    void ChangeVolume(double volume, double scale = PRESENT_SCALE);
    void RefreshVolume(double scale = PRESENT_SCALE);

    // The background music is quieter while the scope lasts, also when it is switched on only meanwhile.
    // Of several wishes the quietest holds.
    void Lower(Scope& scope, double factor);  // of its own volume
    void LowerTo(Scope& scope, double volume);

    void PushMusic(unsigned soundIndex, bool play);
    void PopMusic(bool play, double fadeSeconds = 0);

private:
    struct Entry {
        SoundInfoPtr sound;
        ChannelPtr channel;
    };
    struct Lowering;
    double VolumeOf(const Entry& entry) const;
    void SetVolumes();
    void PopNow(bool play);

    SoundMngr& soundMngr_;
    const AppSetting& setting_;
    Assets& assets_;
    std::vector<Entry> entries_;  // the last one is on top
    mutable Kept<Lowering> lowerings_;
    Scope fade_{nullptr}, life_{nullptr};
};

}  // namespace game
