/*
 * Turns an element of the icon bar into its control, chosen in MakeIcon by the element's name.
 * Simple buttons get one of the functions here as their action; on/off buttons get a getter of the
 * settings and a function that runs on a press; the other names have classes of their own. Actions
 * that leave the scene take its listeners off before they ask the game for the next one, so that a
 * second tap doesn't ask again.
 */
#include "framework/icons/IconFactory.h"

#include "framework/game/GameBase.h"
#include "framework/icons/BackControl.h"
#include "framework/icons/GenericIcons.h"
#include "framework/icons/LanguageControl.h"
#include "framework/icons/OnOffButtonControl.h"
#include "framework/icons/PlayControl.h"
#include "framework/icons/RateUsControl.h"

namespace game {

namespace {

void Report(Scene& scene, const char* id) {
    scene.gameInfo().analyticsWrapper().LogEvent("button", {{"id", id}});
}

void HomeControl(Scene& scene) {
    scene.RemoveEventsListners();
    Report(scene, "home");
    scene.game().LoadHomeScene();
}

void ReplayControl(Scene& scene) {
    scene.RemoveEventsListners();
    Report(scene, "replay");
    // Set before the play scene is asked for, so that its loading can already see which kind of
    // game it is.
    scene.gameInfo().gameState = GameInfo::REPLAY_GAME;
    scene.game().LoadPlayScene();
}

void NextGameControl(Scene& scene) {
    scene.RemoveEventsListners();
    scene.NextGameControlClicked();
    Report(scene, "next_game");
    scene.gameInfo().gameState = GameInfo::RANDOM_GAME;
    scene.game().LoadPlayScene();
}

void ActivitySelectionIcon(Scene& scene) {
    Dictionary& globals = scene.gameInfo().Globals();
    // The value is compared as text. The check comes before the listeners go, so a throw leaves
    // the scene still listening.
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
    // Without a pending move this scene stays, and its listeners were removed above: they must
    // come back or its icons would no longer answer.
    if (!scene.game().IsMovePending()) scene.AddEventsListners();  // the game has no settings scene
}

void MusicControl(Scene& scene) {
    Report(scene, "music");
    // The setting is switched first, as the argument, and the music manager gets what the switch
    // returns.
    scene.gameInfo().musicMngr().UpdateMusicState(scene.gameInfo().setting().SwitchMusicState());
}

void SoundControl(Scene& scene) {
    // Unlike the music button, this one touches no setting itself and hands over to the game.
    Report(scene, "sound");
    scene.game().SoundStateChanged();
}

void LightModeControl(Scene& scene) {
    // The switch comes first: its result names the logged mode, true for day, and the background
    // is updated after the setting has changed.
    const bool day = scene.gameInfo().setting().SwitchLightModeState();
    scene.gameInfo().analyticsWrapper().LogEvent("button_light_mode", {{"mode", day ? "day" : "night"}});
    scene.UpdateBackgroundVisibility();
}

SimpleButtonControl::Action ShareControl(const Xml& xml) {
    // The title is copied into the action, while the platform is looked up at each tap. The link
    // follows the title with nothing between them; without a platform or a link the title is
    // shared alone.
    return [title = xml.attribute("title")](Scene& scene) {
        const OperatingSystemInfo* platform = scene.gameInfo().appOperatingSystemInfo();
        Outside& outside = Loop::current().outside();
        if (outside.canShare()) outside.share(title + (platform ? platform->appShareLink.value_or("") : ""));
    };
}

}  // namespace

std::unique_ptr<IconBaseControl> MakeIcon(const Xml& xml, Scene& scene) {
    static const std::map<std::string, void (*)(Scene&), std::less<>> buttons = {
        {"home_button", HomeControl},          {"replay_button", ReplayControl},
        {"next_game_button", NextGameControl}, {"activity_selection", ActivitySelectionIcon},
        {"settings", SettingsControl},
    };
    const std::string name = xml.name();
    // A name in the table returns here, before the comparisons below are tried.
    if (const auto found = buttons.find(name); found != buttons.end())
        return std::make_unique<SimpleButtonControl>(xml, scene, found->second);
    if (name == "share") return std::make_unique<SimpleButtonControl>(xml, scene, ShareControl(xml));
    if (name == "music")
        return std::make_unique<OnOffButtonControl>(xml, scene, &AppSetting::isMusicOn, MusicControl);
    if (name == "sound")
        return std::make_unique<OnOffButtonControl>(xml, scene, &AppSetting::isSoundOn, SoundControl);
    if (name == "light_mode_control")
        return std::make_unique<OnOffButtonControl>(xml, scene, &AppSetting::isLightModeOn, LightModeControl);
    if (name == "back_button") return std::make_unique<BackControl>(xml, scene);
    if (name == "play_control") return std::make_unique<PlayControl>(xml, scene);
    if (name == "language") return std::make_unique<LanguageControl>(xml, scene);
    if (name == "generic_icon_control") return std::make_unique<GenericIconControl>(xml, scene);
    if (name == "generic_toggle_icon") return std::make_unique<GenericToggleIcon>(xml, scene);
    if (name == "rate_us") return std::make_unique<RateUsControl>(xml, scene);
    // An unknown name stops the building of the bar instead of leaving a gap in it.
    throw Error(name + " icon control is not supported");
}

}  // namespace game
