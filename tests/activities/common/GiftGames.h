#pragma once

#include "framework/features/info/GameInfo.h"
#include "framework/screens/scenes/GameBase.h"
#include "framework/stage/strips/CardsGrid.h"
#include "tests/support/Folder.h"
#include "tests/support/RealApp.h"

/// For games that count their hints and end with a gift.
namespace support {

inline std::int64_t StoredCount(std::string_view key) {
    const engine::Store& store = game::GameInfo::Instance().setting().appSettingObject();
    return store.has(key) ? store.get(key).toWhole() : -1;
}

inline bool IsAtGifts() {
    const game::GameBase& app = game::GameBase::CurrentGame();
    return !app.IsMovePending() && app.CurrentScene() == app.Scenes().at(app.giftsSceneId()).get();
}

/// The bounds on the stage of all that can be seen under that name, the lowest first.
inline std::vector<engine::Rect> AllShown(std::string_view name,
                                          const engine::Container& root = engine::Loop::current().stage()) {
    std::vector<engine::Rect> found;
    for (const engine::DisplayPtr& child : root.children()) {
        if (!child->visible()) continue;
        if (child->name == name) found.push_back(child->boundsIn(*child->stage()));
        if (const auto* inner = dynamic_cast<const engine::Container*>(child.get()))
            for (const engine::Rect& rect : AllShown(name, *inner)) found.push_back(rect);
    }
    return found;
}

/// The names of the gifts on the board that is shown.
inline std::vector<std::string> GiftsOnBoard(const RealApp& app) {
    std::vector<std::string> names;
    for (const engine::DisplayPtr& cell : dynamic_cast<game::CardsGrid&>(*app.shown("gifts")).items()) {
        const engine::DisplayPtr gift = static_cast<engine::Container&>(*cell).childAt(0);
        if (gift->visible()) names.push_back(gift->name);
    }
    return names;
}

/// Waits for the gifts' screen and taps the second one of its strip.
inline void TakeGift(RealApp& app) {
    ASSERT_TRUE(app.waitFor(IsAtGifts, 6));
    app.waitFor([] { return false; }, 1);
    for (const engine::DisplayPtr& child : app.loop.stage().children()) {
        if (const auto* strip = dynamic_cast<game::CardsGrid*>(child.get()))
            return app.player.tap(strip->items().at(1)->boundsIn(app.loop.stage()).centre());
    }
}

/// The first play of a card's game brings a gift, which the next start of the app has on the same board.
inline void ExpectALastingGift(const std::string& card, const std::function<void(RealApp&)>& play) {
    const TemporaryFolder storage;
    const RealApp::Setup setup = {.device = {.manufacturer = "android", .storage = storage.path}};
    const std::vector<std::string> taken = {"2"};
    std::string board;
    {
        RealApp app(card, setup);
        play(app);
        ASSERT_NO_FATAL_FAILURE(TakeGift(app));
        EXPECT_EQ(GiftsOnBoard(app), taken);
        board = app.shown("awards") ? "awards" : "stickers";
    }
    RealApp app("", setup);
    app.play({"seconds 1", "tap " + board + "_gallery_button"});
    ASSERT_TRUE(app.waitFor(IsAtGifts, 3));
    EXPECT_EQ(GiftsOnBoard(app), taken);
}

}  // namespace support
