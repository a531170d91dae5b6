#include <set>

#include "tests/support/RealApp.h"

namespace game::clothesline {
namespace {

struct Clothesline : support::RealApp {
    explicit Clothesline(const Setup& setup = {}) : RealApp("washer", setup) { player.seconds(0.6); }

    std::vector<DisplayPtr> all(std::string_view beginning) const {
        std::vector<DisplayPtr> found = basket().parent()->children();
        std::erase_if(found, [beginning](const DisplayPtr& it) { return !it->name.starts_with(beginning); });
        return found;
    }
    Clip& basket() const { return dynamic_cast<Clip&>(*shown("basket_full_")); }
    Container& clothes() const { return static_cast<Container&>(*shown("clothes")); }  // in the basket
    void carryTo(Point finger) { player.drag("basket_full_", finger, 0.1); }
};

TEST(Clothesline, FiveDifferentThingsComeAsTheyAreTouchedAndItIsOverFourSecondsLater) {
    Clothesline app({.device = {.manufacturer = "android", .stageWidth = 1080, .stageHeight = 2340}});
    Point finger{60, 150};  // on the left one, beside the one on top
    for (const DisplayPtr& peg : app.all("p_1")) {
        const int lying = app.clothes().childCount();
        const DisplayPtr touched = app.clothes().childAt(lying == 5 ? 3 : lying - 1);
        app.player.drag(app.clothes().toGlobal(finger), {peg->x(), peg->y() + 200}, 0.1);
        EXPECT_EQ(app.all("clt_").back(), touched);
        finger = {8, 280};  // on the basket: what is on top comes
    }
    std::set<std::string> hung;
    for (const DisplayPtr& thing : app.all("clt_")) hung.insert(thing->name);
    EXPECT_EQ(hung.size(), 5u);
    EXPECT_EQ(app.basket().currentFrame(), 5);
    app.carryTo({500, 1200});
    EXPECT_EQ(app.basket().currentFrame(), 5);
    EXPECT_FALSE(app.comesBackToGames(3.6));
    EXPECT_TRUE(app.comesBackToGames(1));
}

// The first peg is 45 x 60 at (160, 210), and the finger holds a thing by the middle of its lower edge.
TEST(Clothesline, AThingMustCoverMoreThanHalfOfAFreePeg) {
    Clothesline app;
    const std::vector<DisplayPtr> lying = app.clothes().children();
    app.play({"tap basket_full_"});
    app.carryTo({180, 240});
    EXPECT_TRUE(app.all("clt_").empty());
    EXPECT_EQ(app.clothes().children(), lying);
    EXPECT_EQ(app.basket().currentFrame(), 0);

    app.carryTo({180, 241});
    ASSERT_EQ(app.all("clt_").size(), 1u);
    app.play({"sounds"});
    EXPECT_NE(app.out.str().find("activities/washer/correct.mp3"), std::string::npos) << app.out.str();
    EXPECT_EQ(app.all("clt_")[0]->bounds(), (Rect{76.25, 240, 190, 190}));
    app.carryTo({180, 350});
    EXPECT_EQ(app.all("clt_").size(), 1u);
    EXPECT_EQ(app.basket().currentFrame(), 1);

    app.play({"tap back_btn"});
    EXPECT_TRUE(app.comesBackToGames(1));
    app.open("washer");
    EXPECT_TRUE(app.all("clt_").empty());
}

}  // namespace
}  // namespace game::clothesline
