#pragma once

#include "framework/base/assets/IAsset.h"
#include "framework/base/utils/Completion.h"

namespace game {

/// What all kinds that read a file have in common: its name, how its load stands, who waits for its end.
class FileAsset : public IAsset {
public:
    std::string LanguageBasePath(const std::string& languageBasePath) const override;

    bool isLoaded() const override { return loaded_; }
    bool isLoadingInProgress() const override { return inProgress_; }
    bool isLoadFailed() const override { return failed_; }
    std::string TakeFailure() override;
    bool isLanguageSpecific() const override { return isLanguageSpecific_; }

protected:
    static constexpr int MAX_READS = 3;  // a `Load` tries that often: reads may fail in passing

    FileAsset(std::string file, bool isLanguageSpecific, std::string fallbackPath);

    void Begin(Scope& scope, std::function<void()> onLoadComplete);
    void End(bool loaded, bool failed);  // tells whoever waits: the last statement
    void Reset();                        // empty again; who still waits is told in the next round

    const std::string file_;
    Scope load_{nullptr};  // of the load under way

private:
    const bool isLanguageSpecific_;
    const std::string fallbackPath_;
    bool loaded_ = false, inProgress_ = false, failed_ = false;
    Completion<> ended_;
};

}  // namespace game
