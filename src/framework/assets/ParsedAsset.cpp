/*
 * Reads a file as text, hands it to Parse and reports the outcome through End; the three kinds of
 * asset share this path. Load refuses a file that is loaded or loading, so Unload has to come
 * between two loads.
 */
#include "framework/assets/ParsedAsset.h"

#include "framework/utils/DebugLog.h"

namespace game {

ParsedAsset::ParsedAsset(std::string file, bool isLanguageSpecific)
    : FileAsset(std::move(file), isLanguageSpecific, "assets/en") {}

XmlFileAsset::XmlFileAsset(std::string file, bool isLanguageSpecific)
    : ParsedAsset(std::move(file), isLanguageSpecific) {}

TextFileAsset::TextFileAsset(std::string file, bool isLanguageSpecific)
    : ParsedAsset(std::move(file), isLanguageSpecific) {}

ByteArrayAsset::ByteArrayAsset(std::string file, bool isLanguageSpecific)
    : ParsedAsset(std::move(file), isLanguageSpecific) {}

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
    Loop::current().files().text(load_, Folder::application, path,
                                 [this, path, readsLeft](const std::string& text, const std::string& error) {
                                     // Only a failed read is repeated: with readsLeft at 3 two
                                     // more reads may follow, and at 1 the load ends as failed.
                                     if (!error.empty())
                                         return readsLeft > 1 ? Read(path, readsLeft - 1) : End(false, true);
                                     bool parsed = true;
                                     try {
                                         // The error is caught so that End is still reached; text
                                         // that doesn't parse isn't read again.
                                         Parse(text);
                                     } catch (const std::exception& problem) {
                                         DebugLog(path + ": " + problem.what());
                                         parsed = false;
                                     }
                                     End(parsed, !parsed);
                                 });
}

}  // namespace game
