/*
 * Loads one sound on top of the load state kept by FileAsset: Load opens it and passes the outcome
 * to End, Unload closes it and resets that state for another Load.
 */
#include "framework/base/assets/SoundAsset.h"

#include "framework/base/utils/DebugLog.h"

namespace game {

SoundAsset::SoundAsset(std::string file, bool isLanguageSpecific)
    : FileAsset(std::move(file), isLanguageSpecific, "assets/default") {}

void SoundAsset::Load(Scope& scope, const std::string& basePath, std::function<void()> onLoadComplete) {
    if (sound_) throw Error("Expected to call Unload sounds first!! " + file_);
    Begin(scope, std::move(onLoadComplete));
    sound_ = Loop::current().sounds().sound(Folder::application, basePath + "/" + file_);
    sound_->load(load_, [this](const std::string& error) {
        // Dropping the handle on an error lets a later Load get past its first check, and sound()
        // gives null.
        if (!error.empty()) sound_ = nullptr;
        if (!error.empty() && !isLoadFailureLegal()) DebugLog("Missing or damaged, and silent: " + file_);
        End(error.empty(), !error.empty());
    });
}

void SoundAsset::Unload() {
    if (sound_) sound_->close();
    sound_ = nullptr;
    Reset();
}

}  // namespace game
