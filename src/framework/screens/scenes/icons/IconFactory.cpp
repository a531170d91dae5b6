/*
 * Turns an element of an icon bar into its control. MakeIcon looks the element's name up in a
 * table of plain function pointers. An entry either builds a control class of its own or wraps one
 * of the free functions here as the action of a simple or an on/off button. Actions that lead to
 * another scene stop the current scene's listeners before they hand over to the game.
 */
#include "framework/screens/scenes/icons/IconFactory.h"

#include "framework/screens/scenes/GameBase.h"
#include "framework/screens/scenes/GiftGallery.h"
#include "framework/screens/scenes/icons/AudioControls.h"
#include "framework/screens/scenes/icons/BackControl.h"
#include "framework/screens/scenes/icons/CharacterControlIcon.h"
#include "framework/screens/scenes/icons/CoinsCounterIcon.h"
#include "framework/screens/scenes/icons/GenericIcons.h"
#include "framework/screens/scenes/icons/LanguageControl.h"
#include "framework/screens/scenes/icons/MoreAppsIcons.h"
#include "framework/screens/scenes/icons/OnOffButtonControl.h"
#include "framework/screens/scenes/icons/PlayControl.h"
#include "framework/screens/scenes/icons/RateUsControl.h"
#include "framework/screens/scenes/icons/SettingsDialog.h"
#include "framework/screens/scenes/icons/SpinnerIcon.h"
#include "framework/screens/scenes/icons/ZurodaGiftControl.h"

namespace game {

namespace {

// Sends the same event as IconBaseControl::ReportButton, which is protected and so out of reach
// for these free functions.
void Report(Scene& scene, const char* id) {
    scene.gameInfo().analyticsWrapper().LogEvent("button", {{"id", id}});
}

void HomeControl(Scene& scene) {
    // Off before the load begins, so that a further tap can't ask for a second one.
    scene.RemoveEventsListners();
    Report(scene, "home");
    scene.game().LoadHomeScene();
    // Gives the listeners back if the scene stays after all; without this it would no longer
    // answer taps.
    scene.ListenUnlessLeaving();
}

void ReplayControl(Scene& scene) {
    scene.RemoveEventsListners();
    Report(scene, "replay");
    // Set before the load, so that it is already in place when the play scene is asked for.
    scene.gameInfo().gameState = GameInfo::REPLAY_GAME;
    scene.game().LoadPlayScene();
}

void NextGameControl(Scene& scene) {
    scene.RemoveEventsListners();
    // The scene hears of the tap before the event is sent and the game state changes.
    scene.NextGameControlClicked();
    Report(scene, "next_game");
    scene.gameInfo().gameState = GameInfo::RANDOM_GAME;
    scene.game().LoadPlayScene();
}

void ActivitySelectionIcon(Scene& scene) {
    Dictionary& globals = scene.gameInfo().Globals();
    // Checked before the listeners go, so a throw leaves the scene still listening. Any text other
    // than "true" throws.
    if (globals[GlobalVariables::ACTIVITY_SELECTION_SCENE_AVAILABLE].toText() != "true")
        throw Error("Activity Selection info is missing!!!");
    scene.RemoveEventsListners();
    Report(scene, "activity_selection");
    const auto index = globals[GlobalVariables::ACTIVITY_SELECTION_SCENE_ID].toWhole();
    scene.game().LoadScene(static_cast<unsigned>(index), true);
}

void SettingsControl(Scene& scene) {
    scene.RemoveEventsListners();
    Report(scene, "settings");
    scene.game().LoadSettingsScene();
    scene.ListenUnlessLeaving();
}

void SettingsDialogControl(Scene& scene) {
    Report(scene, "settings");
    // No scene is loaded, so the listeners are left alone. In a scene without the dialog the tap
    // is only reported.
    if (SettingsDialog* dialog = scene.SettingsPopup()) dialog->ShowDialog();
}

// The kind is a template argument so that each gallery gets a plain function of its own, one that
// Button can take as its action.
template <GiftKind kind>
void GalleryControl(Scene& scene) {
    scene.RemoveEventsListners();
    OpenGallery(scene.game(), kind);
}

void LightModeControl(Scene& scene) {
    // The switch comes first: its result names the mode in the event, true as "day" and false as
    // "night", and the background is updated after the setting has changed.
    const bool day = scene.gameInfo().setting().SwitchLightModeState();
    scene.gameInfo().analyticsWrapper().LogEvent("button_light_mode", {{"mode", day ? "day" : "night"}});
    scene.UpdateBackgroundVisibility();
}

using Icon = std::unique_ptr<IconBaseControl>;

Icon ShareControl(const Xml& xml, Scene& bar) {
    // The title is kept in the action itself, which runs long after this call and can't rely on
    // xml.
    return std::make_unique<SimpleButtonControl>(xml, bar, [title = xml.attribute("title")](Scene& scene) {
        const OperatingSystemInfo* platform = scene.gameInfo().appOperatingSystemInfo();
        Outside& outside = Loop::current().outside();
        // The link follows the title with nothing between, so a title "Play" and a link "L" share
        // "PlayL". Without a platform or a link the title goes alone, and where sharing is not
        // possible the tap does nothing.
        if (outside.canShare()) outside.share(title + (platform ? platform->appShareLink.value_or("") : ""));
    });
}

// A constructor has no address to put in the table; this function has one, with the signature the
// table needs.
template <class Control>
Icon Make(const Xml& xml, Scene& scene) {
    return std::make_unique<Control>(xml, scene);
}

// The action is fixed at compile time, which keeps the entry a plain function pointer. A lambda
// that captured it would not convert to one.
template <auto action>
Icon Button(const Xml& xml, Scene& scene) {
    return std::make_unique<SimpleButtonControl>(xml, scene, action);
}

// Like Button, with the AppSetting member that tells the button whether it is on.
template <auto setting, auto action>
Icon Switch(const Xml& xml, Scene& scene) {
    return std::make_unique<OnOffButtonControl>(xml, scene, setting, action);
}

}  // namespace

Icon MakeIcon(const Xml& xml, Scene& scene) {
    // Built at the first call and then kept. A new kind of icon needs an entry here under a name
    // of its own: of two equal keys the map would keep one without complaint.
    static const std::map<std::string, Icon (*)(const Xml&, Scene&), std::less<>> kinds = {
        {"music", Make<MusicControl>},
        {"language", Make<LanguageControl>},
        {"sound", Make<SoundControl>},
        {"back_button", Make<BackControl>},
        {"home_button", Button<HomeControl>},
        {"rate_us", Make<RateUsControl>},
        {"more_apps", Make<MoreAppsIcon>},
        {"multiple_more_apps", Make<MultipleMoreAppsIcon>},
        {"play_control", Make<PlayControl>},
        {"light_mode_control", Switch<&AppSetting::isLightModeOn, LightModeControl>},
        {"replay_button", Button<ReplayControl>},
        {"next_game_button", Button<NextGameControl>},
        {"settings", Button<SettingsControl>},
        {"settings_dialog", Button<SettingsDialogControl>},
        {"share", ShareControl},
        {"spinner", Make<SpinnerIcon>},
        {"coins_counter", Make<CoinsCounterIcon>},
        {"activity_selection", Button<ActivitySelectionIcon>},
        {"character_icon", Make<CharacterControlIcon>},
        {"stickers_gallery_button", Button<GalleryControl<GiftKind::stickers>>},
        {"awards_gallery_button", Button<GalleryControl<GiftKind::awards>>},
        {"animated_stickers_gallery_button", Button<GalleryControl<GiftKind::animatedStickers>>},
        {"zuroda_gift", Make<ZurodaGiftControl>},
        {"generic_toggle_icon", Make<GenericToggleIcon>},
        {"generic_icon_control", Make<GenericIconControl>},
    };
    // For example, home_button finds Button<HomeControl>, which makes a SimpleButtonControl with
    // HomeControl as its action.
    const auto kind = kinds.find(xml.name());
    if (kind == kinds.end()) throw Error(xml.name() + " icon control is not supported");
    return kind->second(xml, scene);
}

}  // namespace game
