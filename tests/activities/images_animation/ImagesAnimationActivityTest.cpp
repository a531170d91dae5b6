/*
 * Plays the picture show in the real app and checks its sounds, its balloons and the time until it
 * returns to the games. Show describes one variant of the activity's config entry, and its setup
 * rewrites that entry and registers Balloons, so a case can choose how long the balloon part
 * lasts. SecondsToItsEnd then measures the rest of the visit on the app loop's own clock.
 */
#include "activities/images_animation/ImagesAnimationActivity.h"

#include <gtest/gtest.h>

#include <regex>

#include "tests/support/RealApp.h"

namespace game::images_animation {
namespace {

using support::RealApp;

constexpr const char* CARD = "images_animation";

/// Are done after the seconds that their element gives.
class Balloons : public AnimationInterface {
public:
    explicit Balloons(const Xml& xml) : AnimationInterface("balloons"), seconds_(xml.number("seconds")) {}

protected:
    void Run() override {
        // The wait runs on the juggler, and the last test relies on it standing still together
        // with the film while the exit question is open.
        juggler().call(run(), seconds_, [this] { onAnimComplete(); });
    }

private:
    const double seconds_;
};

struct Show {
    bool isCyclic = true, hasPlainGroup = true;
    const char* balloonSeconds = nullptr;  // none: no group with balloons

    // The callback holds a copy of the Show, so setup() may be called on a temporary.
    RealApp::Setup setup() const {
        return {.device = {.manufacturer = "linux"},
                .changeEntry = [*this](const Xml& entry) { Change(entry); },
                .moreTypes = {{"balloons_boom", MakeActivity<Balloons>}}};
    }

    void Change(const Xml& entry) const {
        for (const char* old : {"animation_with_activity", "animation_activity"})
            if (entry.child(old)) entry.child(old).remove();
        const Xml plain = entry.child("animation_without_activity");
        plain.set("is_cyclic_animation", isCyclic ? "true" : "false");
        if (!balloonSeconds) return;
        // Copied after is_cyclic_animation is set, so both groups carry the same value. The plain
        // group can go only after this, as it is the source of the copy.
        entry.add(Xml::parse(std::regex_replace(plain.print(), std::regex("_without_"), "_with_")));
        entry.add(Xml::parse("<animation_activity id='balloons_boom'/>")).set("seconds", balloonSeconds);
        if (!hasPlainGroup) plain.remove();
    }
};

double SecondsToItsEnd(RealApp& app) {
    const double start = app.loop.milliseconds();
    EXPECT_TRUE(app.comesBackToGames());
    return (app.loop.milliseconds() - start) / 1000;
}

TEST(PictureShow, PlaysTheNextFilmWithItsSoundAtEveryVisit) {
    RealApp app("", {.device = {.manufacturer = "linux"}});
    const auto sounds = [&app](const std::string& file) {
        return std::ranges::any_of(app.loop.sounds().playing(),
                                   [&](const auto& sound) { return sound.first.ends_with(file); });
    };
    // One app serves all six visits, because the choice of film depends on the visits before.
    for (const std::string film : {"party", "hatching", "party", "caterpillar", "party", "flower"}) {
        app.open(CARD);
        EXPECT_TRUE(app.waitFor([&] { return sounds("film_" + film + ".mp3"); }, 4)) << film;
        EXPECT_EQ(sounds("music/main.mp3"), film != "party") << "the party has music of its own";
        app.leave();
    }
}

TEST(PictureShow, AChildPopsTheBalloonsOfThePartyAndComesBackToTheCards) {
    RealApp app(CARD);
    for (int slot = 0; slot < 8; ++slot) {
        const DisplayPtr balloon = app.player.waitFor(std::to_string(slot));
        ASSERT_TRUE(app.waitFor([&] { return balloon->bounds().centre().y < 1000; }));
        while (app.shown(balloon->name)) app.player.tap(balloon->bounds().centre());  // others may cover it
        EXPECT_TRUE(app.shown("burst"));
    }
    EXPECT_TRUE(app.shown("film"));
    EXPECT_TRUE(app.comesBackToGames(6));
}

TEST(PictureShow, EndsWhenFilmAndBalloonsAreDone) {
    // A cyclic film ends with a full pass: balloons of 9 seconds are done during the third pass,
    // so the show lasts 3 * 4 = 12. Without cycles the longer part decides: 6 against 4 gives 6,
    // and 2 against 4 gives 4.
    const struct {
        Show show;
        double seconds;  // a pass takes four
    } cases[] = {
        {{}, 8},
        {{.balloonSeconds = "9"}, 12},
        {{.isCyclic = false}, 4},  // though its counter says 2
        {{.isCyclic = false, .balloonSeconds = "6"}, 6},
        {{.isCyclic = false, .balloonSeconds = "2"}, 4},
    };
    for (const auto& [show, seconds] : cases) {
        RealApp app(CARD, show.setup());
        EXPECT_NEAR(SecondsToItsEnd(app), seconds, 0.8);
    }
}

TEST(PictureShow, HasBalloonsAtEveryOtherVisitUnlessThatIsItsOnlyGroup) {
    for (const bool hasPlainGroup : {true, false}) {
        RealApp app(CARD, Show{.hasPlainGroup = hasPlainGroup, .balloonSeconds = "9"}.setup());
        EXPECT_TRUE(app.shown("balloons"));
        app.leave();
        app.open(CARD);
        EXPECT_EQ(app.shown("balloons") != nullptr, !hasPlainGroup);
    }
}

TEST(PictureShow, FilmAndBalloonsStandWhileTheWayOutAsks) {
    RealApp app(CARD, Show{.isCyclic = false, .balloonSeconds = "6"}.setup());
    app.play({"tap back_button", "seconds 10", "tap cancel"});
    // The clock starts after the question is cancelled. Had the balloons gone on during those ten
    // seconds, almost nothing of their six would be left.
    EXPECT_NEAR(SecondsToItsEnd(app), 5.5, 0.9);
}

}  // namespace
}  // namespace game::images_animation
