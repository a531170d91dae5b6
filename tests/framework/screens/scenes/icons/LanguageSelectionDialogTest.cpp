/*
 * Opens the language dialog from its icon, taps flags in it and checks the language setting and
 * the mark around the chosen flag. The layout is written in design units and shown on a stage of
 * 1080 by 2340, so positions are compared on the stage. The second test opens the dialog directly,
 * with callbacks of its own.
 */
#include "framework/screens/scenes/icons/LanguageSelectionDialog.h"

#include "tests/support/DialogsApp.h"

namespace game {
namespace {

constexpr const char* LANGUAGES = R"(
    <icons_control><language width="90" height="90"/></icons_control>
    <language_dialog_positioner spritesheet_path="dialogs" mode="relative" y="300" width="600" height="400" align_pivots="true">
        <object name="board" x="300" y="200" width="600" height="400"/>
        <object name="choose_flag" x="0" y="0" width="140" height="140"/>
        <object name="flag_en" x="100" y="200" width="100" height="100"/>
        <object name="flag_de" x="300" y="200" width="100" height="100"/>
        <object name="flag_en_gb" x="500" y="200" width="100" height="100"/>
    </language_dialog_positioner>)";

struct Language : testing::Test {
    // Measures on the stage, so objects with different parents can be compared.
    double middle(std::string_view name) {
        return app.player.find(name)->boundsIn(app.loop.stage()).centre().x;
    }
    std::string language() const { return app.info->setting().language().language; }

    support::DialogsApp app{
        LANGUAGES, "", {.manufacturer = "android", .stageWidth = 1080, .stageHeight = 2340}};
};

TEST_F(Language, AFlagChangesItAndIsMarkedFromThenOn) {
    app.tap("language");
    EXPECT_NEAR(middle("board"), 540, 1e-6);
    EXPECT_NEAR(middle("choose_flag"), middle("flag_en"), 1e-6);
    app.tap("flag_en_gb");
    EXPECT_FALSE(app.shows("board"));
    EXPECT_EQ(language(), "en_gb");

    app.tap("language");
    EXPECT_NEAR(middle("choose_flag"), middle("flag_en_gb"), 1e-6);
    // A tap beside the board closes the dialog and leaves the language alone.
    app.player.tap(Point{540, 2000});
    EXPECT_FALSE(app.shows("board"));
    EXPECT_EQ(language(), "en_gb");
}

TEST_F(Language, TheFirstToOpenItHearsTheChoice) {
    LanguageSelectionDialog& dialog = *app.game->CurrentScene()->SceneLangSelectionDialog();
    std::string heard;
    // Both calls come before the dialog is used; the second callback is never run.
    for (const std::string who : {"first ", "second "})
        dialog.ShowDialog(app.scope, [&heard, who](const std::string& code) { heard += who + code; });
    app.run(1);
    app.tap("flag_de");
    EXPECT_EQ(heard, "first de");
    // Opened this way, the dialog only reports the code; the setting stays as it was.
    EXPECT_EQ(language(), "en");
}

}  // namespace
}  // namespace game
