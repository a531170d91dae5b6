/*
 * Reads a file as text, tries again after a read error, and hands the text to the Parse of the
 * derived kind. Load starts the chain, Read repeats itself from its callback, and End records the
 * result; Unload empties both content and state.
 */
#include "framework/base/assets/ParsedAsset.h"

#include "framework/base/utils/DebugLog.h"

namespace game {

ParsedAsset::ParsedAsset(std::string file, bool isLanguageSpecific)
    : FileAsset(std::move(file), isLanguageSpecific, "assets/en") {}

void ParsedAsset::Load(Scope& scope, const std::string& basePath, std::function<void()> onLoadComplete) {
    if (isLoaded()) throw Error("Expected to call Unload first!! " + file_);
    if (isLoadingInProgress()) throw Error("unexpeceted flow!!! " + file_ + " is loading");
    Begin(scope, std::move(onLoadComplete));
    Read(basePath + "/" + file_, MAX_READS);
}

void ParsedAsset::Unload() {
    Clear();
    Reset();
}

void ParsedAsset::Read(const std::string& path, int readsLeft) {
    const auto take = [this, path, readsLeft](const std::string& text, const std::string& error) {
        // readsLeft starts at 3, so the third read error in a row is final. Text that can't be
        // parsed isn't read again.
        if (!error.empty() && readsLeft > 1) return Read(path, readsLeft - 1);
        const bool isParsed = error.empty() && TryToParse(path, text);
        End(isParsed, !isParsed);
    };
    Loop::current().files().text(load_, Folder::application, path, take);
}

bool ParsedAsset::TryToParse(const std::string& path, const std::string& text) {
    try {
        Parse(text);
        return true;
    } catch (const std::exception& problem) {
        DebugLog(path + ": " + problem.what());
        return false;
    }
}

}  // namespace game
