/*
 * Tests a scene that is made of rooms and shows one of them at a time: what is loaded when, how it
 * goes from room to room, and who answers the back key and the back button. Rooms builds the Room
 * scenes from XML and tells each which sequence it belongs to. The first test drives a sequence by
 * hand; the others use HouseApp, which puts the rooms into a whole game in place of the garden and
 * opens the last one, so that leaving the house is a real move of the game.
 */
#include "framework/screens/scenes/SceneSequence.h"

#include <gtest/gtest.h>

#include "framework/screens/scenes/icons/IconBaseControl.h"
#include "tests/support/TestGame.h"

namespace game {
namespace {

using support::GameApp;

// The three rooms differ in lazyload: absent, true and false. Only the second has sheets of its
// own, and its shapes has the same id as one of the sequence's.
constexpr const char* ROOMS = R"(
<rooms_scene_sequence>
    <spritesheets><spritesheet id="shapes" path="shapes"/><spritesheet id="more" path="shapes"/></spritesheets>
    <scenes>
        <scene><backgrounds><background file="alone.png"/></backgrounds></scene>
        <scene lazyload="true">
            <spritesheets><spritesheet id="shapes" path="shapes"/></spritesheets>
            <backgrounds><background file="alone.png"/></backgrounds>
        </scene>
        <scene lazyload="false"><backgrounds><background file="alone.png"/></backgrounds></scene>
    </scenes>
</rooms_scene_sequence>)";

class Room : public support::TestScene {
public:
    using TestScene::TestScene;
    // Only the rooms that name lazyload hand out their XML; the first one returns an empty Xml.
    Xml XMLTag() const override { return xml().has("lazyload") ? xml() : Xml(); }
    bool BackButtonClicked() override {
        // at throws when the answers run out, so a test must supply one for each time the room is
        // asked.
        const bool answer = answers.at(0);
        answers.erase(answers.begin());
        return answer;
    }

    void UIBackButtonClicked() override { ++backsHeard; }

    std::vector<bool> answers;  // to the back key, in turn
    int backsHeard = 0;
};

class Rooms : public SceneSequence {
public:
    using SceneSequence::SceneSequence;

protected:
    std::unique_ptr<Scene> InstantiateScene(const Xml& dataXml, unsigned sceneIndex) override {
        auto room = CreateScene<Room>(20 + sceneIndex, dataXml, game(), gameInfo());
        room->SetName("room" + std::to_string(sceneIndex));
        // Ties the room to its sequence, which its back button needs to know.
        room->SetRelatedSceneSequence(this);
        return room;
    }
};

/// The tests' app with the rooms in place of its garden, showing the last of them, which has these icons.
struct HouseApp : GameApp {
    struct House : support::TestGame {
        using TestGame::TestGame;
        std::unique_ptr<Scene> Instantiate_Scene(const Xml& dataXml, unsigned slot) override {
            // Only the garden's slot is replaced; the other slots stay as the tests know them.
            if (slot == garden) return CreateScene<Rooms>(slot, rooms, *this);
            return TestGame::Instantiate_Scene(dataXml, slot);
        }
        // Parsed anew for each house, so the icons added for one test do not turn up in the next.
        Xml rooms = Xml::parse(ROOMS);
    };

    explicit HouseApp(const std::string& icons = "") : GameApp({.manufacturer = "android"}) {
        // The game made by the base goes first, so that two games never use the same info and data
        // at once.
        game = nullptr;
        auto house = std::make_unique<House>(*info, data);
        const Xml last = house->rooms.child("scenes").children().back();
        // Must happen before start, because the scenes are built from this XML once the loop runs.
        last.add(Xml::parse("<icons_control>" + icons + "</icons_control>"));
        game = std::move(house);
        start();
        visit(House::garden);
        rooms().GoToSpecificScene(2);
    }
    // The cast holds because House always fills this slot with Rooms, which in turn makes nothing
    // but Room, as lastRoom relies on.
    Rooms& rooms() { return static_cast<Rooms&>(*game->Scenes().at(House::garden)); }
    Room& lastRoom() { return static_cast<Room&>(*rooms().scenes().back()); }
};

TEST(SceneSequence, ShowsOneRoomAtATime) {
    GameApp app;
    app.start();
    const auto sequence = CreateScene<Rooms>(10u, Xml::parse(ROOMS), *app.game);
    const auto loaded = [&] {
        std::string all;
        for (const auto& room : sequence->scenes()) all += room->isLoaded() ? '!' : '.';
        return all;
    };
    sequence->Load(app.scope, nullptr);  // its own files only
    ASSERT_TRUE(app.waitFor([&] { return sequence->isLoaded(); }));
    EXPECT_EQ(loaded(), "...");
    bool isReady = false;
    sequence->Load(app.scope, [&] { isReady = true; });
    ASSERT_TRUE(app.waitFor([&] { return isReady; }));
    // With a callback the rooms are loaded too, except the lazy one in the middle, which waits
    // until it is wanted.
    EXPECT_EQ(loaded(), "!.!");
    EXPECT_FALSE(sequence->scenes()[0]->HasAtlasLoader("more"));  // has no sheets at all
    // A room with sheets of its own also finds those of the sequence. For shapes, which both have,
    // it uses its own loader and not the shared one.
    EXPECT_TRUE(sequence->scenes()[1]->HasAtlasLoader("more"));
    EXPECT_NE(sequence->scenes()[1]->GetAtlasLoader("shapes"), sequence->GetAtlasLoader("shapes"));

    sequence->AddSceneObjects();
    sequence->AddEventsListners();
    EXPECT_TRUE(sequence->scenes()[0]->IsSceneActive());
    sequence->GoToNextScene();
    EXPECT_TRUE(sequence->scenes()[0]->IsSceneActive());  // until the next one is loaded
    // The lazy room has to load first, so the change comes some frames after the request.
    ASSERT_TRUE(app.waitFor([&] { return sequence->currentSceneIndex() == 1; }));
    EXPECT_FALSE(sequence->scenes()[0]->IsSceneActive());
    // The last room is loaded already, so the sequence is there at once and needs no waiting. From
    // there a further step on changes nothing.
    sequence->GoToScene(2);
    sequence->GoToNextScene();  // the last one
    EXPECT_EQ(sequence->currentSceneIndex(), 2u);
    EXPECT_TRUE(sequence->scenes()[2]->IsSceneActive());

    sequence->RemoveEventsListners();
    sequence->RemoveSceneObjects();
    // Closing the sequence sets it back, so the next visit begins in the first room.
    EXPECT_EQ(sequence->currentSceneIndex(), 0u);
    EXPECT_EQ(app.loop.stage().childCount(), 0);
    sequence->Unload(true);
    EXPECT_EQ(loaded(), "...");
}

TEST(SceneSequence, TheBackKeyIsLeftToTheRoomThatShows) {
    HouseApp app;
    Room& room = app.lastRoom();

    // One press uses up two answers, which is why both are given here.
    room.answers = {true, true};
    EXPECT_FALSE(app.game->BackButtonHandler());
    EXPECT_TRUE(room.answers.empty()) << "it is asked twice";
    EXPECT_FALSE(app.game->IsMovePending()) << "the game makes no move of its own";
    EXPECT_TRUE(room.listens);

    room.answers = {true, false};  // asked again, it moves by itself
    // The game's answer is the same false as above; the difference is that the room has stopped
    // listening, as a scene does when it is being left.
    EXPECT_FALSE(app.game->BackButtonHandler());
    EXPECT_FALSE(room.listens);
}

TEST(SceneSequence, ABackButtonLeadsToTheFirstRoomOrOutOfTheHouse) {
    const struct {
        std::string attributes;
        bool leavesHouse;
        int backsHeard;
    } cases[] = {
        {"", true, 0},
        {"notifySequenceOnBack='true'", true, 1},
        {"sceneSequenceBack='true'", false, 0},
        {"sceneSequenceBack='true' notifySequenceOnBack='true' showExitDialog='true'", false, 1},
    };
    // sceneSequenceBack alone decides between the first room and leaving the house.
    // notifySequenceOnBack only adds that the room hears of it, once, in either case.
    for (const auto& [attributes, leavesHouse, backsHeard] : cases) {
        SCOPED_TRACE(attributes);
        // Each case needs a house of its own, since the click either starts a move or changes the
        // room.
        HouseApp app("<back_button file='alone.png' width='90' height='90' " + attributes + "/>");
        app.lastRoom().GetControl("back_button")->ButtonClicked();
        EXPECT_EQ(app.lastRoom().backsHeard, backsHeard);
        EXPECT_EQ(app.game->IsMovePending(), leavesHouse);
        // A move out of the house is only pending at this point, so room 2 is still the current
        // one. The way to room 0 is complete at once.
        EXPECT_EQ(app.rooms().currentSceneIndex(), leavesHouse ? 2u : 0u);
        const auto isReport = [](const std::string& line) {
            return line.ends_with("exit_without_completion id=rooms");
        };
        // The report of an exit belongs to leaving the house and must be missing when only the
        // room changes.
        EXPECT_EQ(std::ranges::any_of(app.loop.journal().take(), isReport), leavesHouse);
    }
}

}  // namespace
}  // namespace game
