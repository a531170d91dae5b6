#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "framework/Common.h"

namespace game {

class Assets;

struct LanguageInfo {
    std::string language;  // its code in small letters: "de", "en_gb"
    std::string path;      // the folder of its assets
    unsigned flagAssetIndex;
    unsigned languageIndex;
};

/// The languages that the app offers, in the order of data.xml.
class AppLanguages {
public:
    AppLanguages(const Xml& languages, Assets& assets, const std::string& languagesBasePath);

    /// By its exact code, else "en", else the first.
    const LanguageInfo& Language(std::string_view code) const;
    const LanguageInfo& NextLanguage(const LanguageInfo& language) const;  // after the last comes the first
    bool IsLanguageExist(std::string_view code) const;
    const std::vector<LanguageInfo>& languages() const { return languages_; }

private:
    const LanguageInfo* Find(std::string_view code) const;
    std::vector<LanguageInfo> languages_;
};

}  // namespace game
