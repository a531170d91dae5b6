/*
 * Runs the baked app inside a test. The constructor edits freshly parsed data, builds the shared
 * state and the game over it, waits until that is ready, activates the start scene and opens the
 * card. From then on play() and waitFor() move the loop through the player. Errors come from the
 * loop's crash signal and from the journal, and gather in errors_ until a test takes them or the
 * destructor reports them.
 */
#include "tests/support/RealApp.h"

#include <fstream>

#include "engine/host/Words.h"
#include "framework/features/activity/AnimationActivities.h"
#include "framework/screens/scenes/GameBase.h"
#include "racing/VMain.h"
#include "tests/support/TestApp.h"
#include "tools/play/AppCommands.h"

namespace support {

using namespace engine;

namespace {

Options optionsFor(const RealApp::Setup& setup) {
    Options options{.device = setup.device, .screen = setup.screen, .seed = setup.seed, .wallClock = 1.7e12};
    if (options.device.application.empty()) options.device.application = builtContent();
    return options;
}

// Takes the first match in the order of the scenes. The result refers to the element within
// `data`, so editing it edits what the game will get.
Xml entryOf(const Xml& data, const std::string& key) {
    for (const Xml& scene : data.child("scenes").children()) {
        for (const Xml& entry : scene.child("animation_activities").children()) {
            if (game::AnimationActivities::Key(entry) == key) return entry;
        }
    }
    throw Error("data.xml has no activity " + key);
}

}  // namespace

// The game is built over the info, so it is declared after it and destroyed before it.
struct RealApp::Running {
    std::unique_ptr<game::GameInfo> info;
    std::shared_ptr<game::GameBase> game;
};

RealApp::RealApp(const std::string& card, const Setup& setup)
    : loop(optionsFor(setup)), running_(std::make_unique<Running>()) {
    // Comes before start(), so that errors during the start are gathered too.
    loop.crashed.listen(life_, [this](const std::string& error) { errors_.push_back(error); });
    tools::teachApp(player);
    try {
        start(card, setup);
        if (!card.empty()) open(card);
    } catch (...) {  // no destructor will tell the reason
        for (const std::string& error : takeErrors()) ADD_FAILURE() << error;
        throw;
    }
}

RealApp::~RealApp() {
    for (const std::string& error : takeErrors()) ADD_FAILURE() << error;
}

Xml RealApp::dataXml() {
    std::ifstream file(builtContent() / "data.xml");
    if (!file) throw Error("bake is to run first");
    std::ostringstream text;
    text << file.rdbuf();
    return Xml::parse(text.str());
}

void RealApp::start(const std::string& card, const Setup& setup) {
    const Xml data = dataXml();
    const Xml bonus = data.child("scenes").child("start_scene").child("daily_reward");
    if (bonus && !setup.withDailyBonus) bonus.remove();
    if (setup.change) setup.change(data);
    if (setup.changeEntry) setup.changeEntry(entryOf(data, card));
    game::AppInput input = game::VMain::MakeInput();
    for (const auto& [id, factory] : setup.moreTypes) input.activityTypes[id] = factory;

    running_->info = std::make_unique<game::GameInfo>(game::VMain::OWN_APP_ID, std::vector<unsigned>(), data,
                                                      loop.stage(), input);
    running_->game = input.gameClass(data, *running_->info);
    // The handlers below keep this bare pointer. They are tied to life_, which is declared after
    // running_ and therefore ends before the game does.
    game::GameBase* base = running_->game.get();
    loop.left.listen(life_, [base] { base->AppDeactiveHandler(); });
    loop.returned.listen(life_, [base] { base->AppActiveHandler(); });
    loop.listenToKeys(life_, 0, [base](Key& key) {
        if (key.code == Key::back) base->BackButtonHandler();
    });
    player.waitUntil("started", 30, [base] { return base->IsGameReady(); });
    base->ActivateStartScene();
}

void RealApp::play(std::initializer_list<std::string> commands) {
    for (const std::string& command : commands) {
        try {
            player.command(command);
        } catch (const Error& error) {
            throw Error(command + ": " + error.what());
        }
    }
}

// Counts rounds, 60 to a second: the default of 30 seconds allows 1800. The condition is checked
// before the first round, so what is already true costs no time.
bool RealApp::waitFor(const std::function<bool()>& happened, double seconds) {
    for (int round = 0; !happened(); ++round) {
        if (round >= seconds * 60) return false;
        way.CloseAds();
        player.rounds(1);
    }
    return true;
}

// Taking the lines empties the journal, so one pass must sort out both kinds; otherwise counting
// events would lose crash lines.
void RealApp::readJournal() {
    for (const std::string& line : loop.journal().take()) {
        if (line.starts_with("crash log")) errors_.push_back(line);
        if (line.starts_with("event ")) events_.push_back(line.substr(6));
    }
}

// Counts from the start of the app, not from the last call: events_ is never emptied.
int RealApp::events(std::string_view beginning) {
    readJournal();
    return static_cast<int>(std::ranges::count_if(
        events_, [beginning](const std::string& event) { return event.starts_with(beginning); }));
}

std::vector<std::string> RealApp::takeErrors() {
    readJournal();
    // Leaves the list empty, so the destructor doesn't report again what a test has taken.
    return std::exchange(errors_, {});
}

}  // namespace support
