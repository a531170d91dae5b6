/*
 * Builds the list of languages from data.xml, registers a flag asset for each, and finds languages
 * by code. The constructor alone fills the list, so references and pointers into it stay valid
 * while the object lives; AppSetting keeps one. Each languageIndex equals the position in the
 * list, which NextLanguage relies on.
 */
#include "framework/base/settings/AppLanguages.h"

#include "framework/base/assets/Assets.h"
#include "framework/base/utils/Required.h"

namespace game {

AppLanguages::AppLanguages(const Xml& languages, Assets& assets, const std::string& languagesBasePath) {
    const std::vector<Xml> all = languages.children("language");
    const auto hasFlag = [&assets](const Xml& language) {
        return assets.IsAssetAvailable(language.attribute("file"));
    };
    // The first language whose flag is available lends it to those without: if of "a", "b" and "c"
    // only "b" has one, all three show that.
    const auto substitute = std::ranges::find_if(all, hasFlag);
    for (const Xml& language : all) {
        const auto index = static_cast<unsigned>(languages_.size());
        // Without any flag nobody could change the language again.
        const Xml& flag = hasFlag(language) || substitute == all.end() ? language : *substitute;
        languages_.push_back({lowerCase(language.attribute("name")),
                              languagesBasePath + "/" + language.attribute("path"),
                              assets.AddAsset(RequiredText(flag, "file")), index});
        assets.Asset(languages_.back().flagAssetIndex)->MarkMultipleCopiesCreated();  // any screen shows it
    }
    if (languages_.empty()) throw Error("data.xml has no languages");
    // English is demanded only under a debugger; elsewhere Language() makes do with the first
    // entry.
    if (Loop::current().device().debugger && !IsLanguageExist("en")) {
        throw Error("Missing english language definition");
    }
}

const LanguageInfo& AppLanguages::Language(std::string_view code) const {
    for (const std::string_view wanted : {code, std::string_view("en")}) {
        if (const LanguageInfo* found = Find(wanted)) return *found;
    }
    // There is a first entry, because the constructor throws on an empty list.
    return languages_.front();
}

const LanguageInfo& AppLanguages::NextLanguage(const LanguageInfo& language) const {
    // With 3 languages, index 2 leads to (2 + 1) % 3 = 0.
    return languages_[(language.languageIndex + 1) % languages_.size()];
}

bool AppLanguages::IsLanguageExist(std::string_view code) const { return Find(code) != nullptr; }

// The comparison is exact and the stored codes are in small letters, so "DE" finds nothing where
// "de" does.
const LanguageInfo* AppLanguages::Find(std::string_view code) const {
    const auto found = std::find_if(languages_.begin(), languages_.end(),
                                    [&](const LanguageInfo& info) { return info.language == code; });
    return found == languages_.end() ? nullptr : &*found;
}

}  // namespace game
