#include "framework/base/settings/AppLanguages.h"

#include <gtest/gtest.h>

#include "tests/support/TestApp.h"

namespace game {
namespace {

using support::TestApp;

TEST(AppLanguages, FallBack) {
    TestApp app;
    Assets& assets = app.info->assets();
    const AppLanguages languages(Xml::parse("<l><language name='DE' path='de' file='flags/de.png'/>"
                                            "<language name='en' path='en' file='flags/en.png'/></l>"),
                                 assets, "assets");
    const AppLanguages german(Xml::parse("<l><language name='de' path='de' file='flags/de.png'/></l>"),
                              assets, "assets");
    EXPECT_EQ(languages.Language("de").path, "assets/de");
    EXPECT_EQ(languages.Language("DE").language, "en");
    EXPECT_EQ(german.Language("fr").language, "de") << "without English, the first";
    EXPECT_EQ(&languages.NextLanguage(languages.Language("en")), &languages.Language("de"));
}

TEST(AppLanguages, AnotherFlagStandsWhereOneIsMissing) {
    TestApp app;
    Assets& assets = app.info->assets();
    const AppLanguages languages(Xml::parse("<l><language name='sv' path='sv' file='flags/none.png'/>"
                                            "<language name='de' path='de' file='flags/de.png'/></l>"),
                                 assets, "assets");
    const AssetPtr flag = assets.Asset(languages.Language("sv").flagAssetIndex);
    flag->Load(app.scope, assets.globalAssetsPath());
    EXPECT_TRUE(app.waitFor([&flag] { return flag->image() != nullptr; }));
}

}  // namespace
}  // namespace game
