/*
 * Holds the state that file assets share: Begin stores the callback and marks the load as running,
 * End or Reset finishes it. Derived kinds call Begin before they read and End when the outcome is
 * known.
 */
#include "framework/base/assets/FileAsset.h"

#include "framework/base/assets/Assets.h"

namespace game {

FileAsset::FileAsset(std::string file, bool isLanguageSpecific, std::string fallbackPath)
    : file_(std::move(file)),
      isLanguageSpecific_(isLanguageSpecific),
      fallbackPath_(std::move(fallbackPath)) {}

std::string FileAsset::LanguageBasePath(const std::string& languageBasePath) const {
    return Assets::FileExists(Folder::application, languageBasePath + "/" + file_) ? languageBasePath
                                                                                   : fallbackPath_;
}

std::string FileAsset::TakeFailure() {
    if (!failed_) return "";
    // Clears failed_ by way of Reset, so a failure is reported once.
    Unload();
    return file_;
}

void FileAsset::Begin(Scope& scope, std::function<void()> onLoadComplete) {
    ended_.Keep(scope, std::move(onLoadComplete));
    inProgress_ = true;
    loaded_ = failed_ = false;
}

void FileAsset::End(bool loaded, bool failed) {
    inProgress_ = false;
    loaded_ = loaded;
    failed_ = failed;
    // The flags are set by now, because the callback may ask for them or start a new load.
    ended_.Tell();
}

void FileAsset::Reset() {
    load_.end();
    inProgress_ = loaded_ = failed_ = false;
    ended_.TellLater();
}

}  // namespace game
