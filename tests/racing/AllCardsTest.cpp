// Every game of the app, as data.xml lists them, in the hands of a wild child.
#include <gtest/gtest.h>

#include "framework/features/activity/AnimationActivities.h"
#include "racing/VMain.h"
#include "tests/racing/ToyGames.h"

namespace game {
namespace {

using support::RealApp;

constexpr int VISITS = 4, MOST_VISITS = 9;
constexpr double RINGING_OUT = 3;  // seconds more, for a last chime: a harp takes its time
constexpr const char* ROOMS_CARD = "objects_puzzles";

std::vector<Xml> Cards(const Xml& data) {
    return data.child("scenes").child("activity_selection_scene").child("app_sections").children("section");
}

std::vector<Xml> Entries(const Xml& data, const char* host) {
    return data.child("scenes").child(host).child("animation_activities").children("animation_activity");
}

std::vector<Xml> Rooms(const Xml& data) { return Entries(data, "animation_activities_scene_2"); }

/// The game has its picture from the first round on: else the empty sky of its screen shows. A layer that
/// stays empty belongs to a game that has screens of its own.
void Open(RealApp& app, const std::string& card) {
    Scope opening{nullptr};
    Stage& stage = app.loop.stage();
    int emptyRounds = 0, roundsBeforePicture = 0;
    stage.frame.listen(opening, [&stage, &emptyRounds, &roundsBeforePicture] {
        const AnimationInterface* game = tools::WayFinder::RunningActivity();
        const auto layer =
            std::static_pointer_cast<Container>(game ? stage.childNamed(game->name()) : nullptr);
        if (!layer) return;
        if (layer->children().empty())
            ++emptyRounds;
        else
            roundsBeforePicture = emptyRounds;
    });
    app.open(card);
    EXPECT_EQ(roundsBeforePicture, 0);
}

/// Only while a game runs: else the child would go on into others.
void PlayWildly(RealApp& app, int seconds) {
    app.player.wild(seconds, [&app] {
        app.way.CloseAds();
        return tools::WayFinder::RunningActivity() != nullptr;
    });
}

/// The files that sound, each with its volume; but for the guide and the praise, which belong to no game.
std::string Sounding(RealApp& app) {
    std::string heard;
    for (const auto& [path, channel] : app.loop.sounds().playing()) {
        if (path.find("audio/guide_") != std::string::npos || path.find("audio/praise") != std::string::npos)
            continue;
        heard += path + " at " + textFrom(channel->volume()) + "; ";
    }
    return heard;
}

/// By single taps: each is one click, however many pieces answer it.
void LeaveByTaps(RealApp& app) {
    Scope leaving{nullptr};
    app.loop.stage().frame.listen(leaving, [&sounds = app.loop.sounds()] {
        const auto playing = sounds.playing();
        const auto clicks = std::ranges::count_if(playing, [](const auto& each) {
            return each.first.ends_with("audio/click.mp3") && each.second->position() == 0;
        });
        EXPECT_LE(clicks, 1) << "at once";
    });
    app.leave();
}

/// What has grown at every visit; the first one may leave things that all games share.
std::string Grown(const std::vector<Loop::Statistics>& after) {
    using Count = long Loop::Statistics::*;
    constexpr std::pair<const char*, Count> COUNTS[] = {
        {"display objects", &Loop::Statistics::displayObjects},
        {"kept callbacks", &Loop::Statistics::kept},
        {"textures", &Loop::Statistics::textures}};
    std::string grown;
    for (const auto& [what, count] : COUNTS) {
        if (std::ranges::adjacent_find(after, std::ranges::greater_equal(), count) != after.end()) continue;
        grown += what;
        for (const Loop::Statistics& each : after) grown += " " + std::to_string(each.*count);
        grown += "; ";
    }
    return grown;
}

/// A few visits, and some more while anything grows: a game may make its dialogs one after the other.
/// Soon after each visit the music is alone again, and as loud as it was.
std::string Walk(RealApp& app, const std::string& card) {
    const std::string music = Sounding(app);
    EXPECT_NE(music, "");
    std::vector<Loop::Statistics> after;
    for (int visit = 0; visit < VISITS || (visit < MOST_VISITS && !Grown(after).empty()); ++visit) {
        Open(app, card);
        PlayWildly(app, 1 + visit);
        app.play({"leave", "return"});
        PlayWildly(app, 2);
        LeaveByTaps(app);
        app.play({"seconds 1"});
        after.push_back(app.loop.statistics());
        app.waitFor([&] { return Sounding(app) == music; }, RINGING_OUT);
        EXPECT_EQ(Sounding(app), music) << "after visit " << visit;
    }
    return Grown(after);
}

/// The ids of the cards; in place of the one for all rooms, each room.
std::vector<std::string> Games() {
    const Xml data = RealApp::dataXml();
    std::vector<std::string> games;
    for (const Xml& card : Cards(data)) games.push_back(card.attribute("id"));
    std::erase(games, ROOMS_CARD);
    for (const Xml& room : Rooms(data)) games.push_back(AnimationActivities::Key(room));
    return games;
}

class EveryGame : public testing::TestWithParam<std::string> {};

TEST_P(EveryGame, BearsAWildChildAndLeavesNothingBehind) {
    std::string card = GetParam();
    const auto keepOnlyThisRoom = [&card](const Xml& data) {
        const std::vector<Xml> rooms = Rooms(data);
        if (std::ranges::count(rooms, GetParam(), AnimationActivities::Key) == 0) return;
        card = ROOMS_CARD;
        for (const Xml& room : rooms) {
            if (AnimationActivities::Key(room) != GetParam()) room.remove();
        }
    };
    RealApp app("", {.device = {.manufacturer = "ios", .stageWidth = 1080, .stageHeight = 2340},
                     .change = keepOnlyThisRoom});
    EXPECT_EQ(Walk(app, card), "");
}

INSTANTIATE_TEST_SUITE_P(AllCards, EveryGame, testing::ValuesIn(Games()),
                         [](const auto& game) { return game.param; });

TEST(AllCards, TheWalkFindsALeak) {
    RealApp app(
        "", support::ToyGames{{"id='a'", "id='b'"}, {"unique_id='a'", "unique_id='b' leaks='true'"}}.setup());
    EXPECT_EQ(Walk(app, "a"), "");
    EXPECT_TRUE(Walk(app, "b").starts_with("display objects"));
}

TEST(AllCards, EachMayBeThereTwice) {
    RealApp app("", {.change = [](const Xml& data) {
                    for (const Xml& entry : Entries(data, "animation_activities_scene_1"))
                        entry.parent().add(entry).set("unique_id",
                                                      "again " + AnimationActivities::Key(entry));
                }});
    app.play({"games"});
}

TEST(AllCards, EachHasItsActivityAndItsPriority) {
    const Xml data = RealApp::dataXml();
    const std::vector<Xml> entries = Entries(data, "animation_activities_scene_1");
    for (const Xml& card : Cards(data)) {
        const std::string id = card.attribute("id");
        EXPECT_TRUE(id == ROOMS_CARD ? !Rooms(data).empty()
                                     : std::ranges::count(entries, id, AnimationActivities::Key) == 1)
            << id;
        EXPECT_TRUE(card.has("priority")) << id;
    }
}

TEST(AllCards, EveryTypeOfGameIsBehindACard) {
    const Xml data = RealApp::dataXml();
    ActivityTypes unreached = VMain::MakeInput().activityTypes;
    const std::function<void(const Xml&)> reach = [&](const Xml& element) {  // a game may host others
        if (element.name() == "animation_activity") unreached.erase(element.attribute("id"));
        for (const Xml& child : element.children()) reach(child);
    };
    const std::vector<std::string> games = Games();
    for (const auto& entries : {Entries(data, "animation_activities_scene_1"), Rooms(data)}) {
        for (const Xml& entry : entries)
            if (std::ranges::count(games, AnimationActivities::Key(entry))) reach(entry);
    }
    for (const auto& [id, factory] : unreached) ADD_FAILURE() << id;
}

TEST(AllCards, EachPageHasItsDotAndNoDotIsLeftOver) {
    RealApp app("");
    app.play({"games", "seconds 1"});
    const std::size_t pages = (Cards(RealApp::dataXml()).size() + 8) / 9;
    for (std::size_t page = 1; page <= pages; ++page) {
        EXPECT_TRUE(app.shown("dot_" + std::to_string(page))) << page;
        app.play({"drag 650,550 100,550 0.3", "seconds 1"});
    }
    EXPECT_TRUE(app.shown("dot_" + std::to_string(pages))) << "no page follows the last";
    Scene& games = *GameBase::CurrentGame().CurrentScene();
    EXPECT_FALSE(games.Atlas("tent")->texture("dot_" + std::to_string(pages + 1)));
}

}  // namespace
}  // namespace game
