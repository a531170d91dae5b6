#pragma once

#include "framework/base/assets/FileAsset.h"

namespace game {

class SoundAsset : public FileAsset {
public:
    SoundAsset(std::string file, bool isLanguageSpecific);

    void Load(Scope& scope, const std::string& basePath, std::function<void()> onLoadComplete) override;
    void Unload() override;

    SoundPtr sound() const override { return sound_; }  // from the start of its load
    /// A language may do without a sound.
    bool isLoadFailureLegal() const override { return isLanguageSpecific(); }
    void MarkMultipleCopiesCreated() override { shared_ = true; }
    bool AreMultipleCopiesCreated() const override { return shared_; }

private:
    SoundPtr sound_;
    bool shared_ = false;
};

}  // namespace game
