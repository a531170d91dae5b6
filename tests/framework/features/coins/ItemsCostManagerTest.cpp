/*
 * Tests price tags on items: who may use an item, what it costs and when it is handed over. A
 * Shelf puts one item with a tap tracker on the layer and gives it to an ItemsCostManager, which
 * holds the tracker back until the item is paid for with coins or a video. Payment is stored at
 * once, while PostPurchase and the item's own taps follow after a delay, so many checks look just
 * before and just after it. Other tests cover unlock methods, objects that vanish midway, the
 * placing of tags and the reading of the list.
 */
#include "framework/features/coins/ItemsCostManager.h"

#include <gtest/gtest.h>

#include "framework/stage/touch/ButtonClickTracker.h"
#include "framework/stage/touch/DragDropImageTracker.h"
#include "framework/stage/touch/DragDropTracker.h"
#include "tests/framework/features/coins/CoinsApp.h"

namespace game {
namespace {

using support::CoinsApp;

// The centre of a shelf's item: 100 + 200 / 2 and 500 + 100 / 2.
constexpr Point MIDDLE{200, 550};

// The list covers coins, video and free; hat has a price of its own for iOS, and sock is free in
// spite of its price. The attributes go on the root element, where they set rules for the whole
// list.
Xml PriceList(const std::string& attributes = "") {
    return Xml::parse("<costs " + attributes + R"(>
        <asset name="hat" type="coins" price="30" ios_price="300" consumable="FALSE"/>
        <asset name="cape" type="coins" price="100"/>
        <asset name="crown" type="video"/>
        <asset name="sock" type="free" price="5"/>
    </costs>)");
}

/// One item of 200 x 100 that counts its taps, with a price list of its own.
struct Shelf {
    Shelf(CoinsApp& app, const std::string& name, const std::string& attributes = "", TagPlace place = {})
        : costs("shelf", PriceList(attributes)) {
        item->addChild(std::make_shared<Quad>(200, 100, 0));
        item->setPlace(100, 500);
        app.layer->addChild(item);
        // The tracker is already running when AddCost gets it, so the manager has to silence it.
        tap.StartTracking(item);
        // The prices must be read before AddCost looks up the item.
        costs.Parse();
        costs.PostPurchase.listen(life, [this] { ++handedOver; });
        answer = costs.AddCost(name, item, {&tap}, nullptr, place);
    }
    // Takes the item off the layer, so that the next shelf, placed on the same spot, is not
    // covered by this one.
    ~Shelf() { item->dispose(); }
    // The quad is child 0, so the tag is the next child, and there is none once the item is free.
    DisplayPtr tag() const { return item->childAt(1); }

    ContainerPtr item = std::make_shared<Container>(), answer;
    int taps = 0, handedOver = 0;
    ButtonClickTracker tap{[this] { ++taps; }};
    ItemsCostManager costs;
    // Declared last and so destroyed first, before the manager and the counts that its listener
    // writes to.
    Scope life{nullptr};
};

TEST(Prices, AnUnlockLastsAsItsMethodSays) {
    // isFree is the state after the purchase, isFreeNextTime that of a new shelf in the same app.
    // The two differ for a video under "session", which unlocks for this shelf alone, whereas
    // coins under the same method still count for the next one.
    const struct {
        std::string item, method;
        bool isFree, isFreeNextTime;
    } cells[] = {
        {"hat", "never", true, true},   {"hat", "session", true, true},    {"hat", "one_use", false, false},
        {"crown", "never", true, true}, {"crown", "session", true, false}, {"crown", "one_use", false, false},
    };
    for (const auto& [item, method, isFree, isFreeNextTime] : cells) {
        SCOPED_TRACE(item + " " + method);
        const std::string attributes = "consume_immediately_after_purchase='' coins_consume_method='" +
                                       method + "' video_consume_method='" + method + "'";
        CoinsApp app(Device{});  // away from phones no video is needed
        Shelf shelf(app, item, attributes);
        EXPECT_EQ(shelf.tag()->name, item == "hat" ? "buy_coins" : "video");
        app.player.tap(MIDDLE);
        // Long enough for both kinds, as a video's item is handed over later than one paid for
        // with coins.
        app.run(2.1);
        // The hat costs 30 of the 40 coins; a video costs none.
        EXPECT_EQ(app.stored(), item == "hat" ? 10u : 40u);
        EXPECT_EQ(shelf.taps, 1);
        EXPECT_EQ(shelf.handedOver, isFree || item == "hat");
        EXPECT_EQ(shelf.costs.IsFree(item), isFree);
        EXPECT_EQ(!shelf.tag(), isFree);
        // The second shelf lives until the end of this statement and then removes its item, so the
        // following taps reach the first one.
        EXPECT_EQ(!Shelf(app, item, attributes).tag(), isFreeNextTime);

        // Exactly one more hat can be paid for. Under "one_use" the second tap takes these 30
        // again; in the other cases they stay.
        app.counter->SetValue(30);
        shelf.costs.ClearTrackers();
        shelf.costs.StartTrackers();
        app.player.tap(MIDDLE);
        app.run(1.1);
        EXPECT_EQ(shelf.taps, 2);
        EXPECT_EQ(app.stored(), item == "hat" && !isFree ? 0u : 30u);
    }
}

TEST(Prices, WhatIsPaidIsOwnedAtOnceAndHandedOverASecondLater) {
    const support::TemporaryFolder storage, killed;
    {
        CoinsApp app({.manufacturer = "android", .storage = storage.path});
        Shelf shelf(app, "hat");
        app.player.tap(MIDDLE);
        // Copied straight after the tap, before any time passes, to prove that the purchase is
        // already on disk.
        std::filesystem::copy(storage.path, killed.path, std::filesystem::copy_options::recursive);
        EXPECT_EQ(app.events(), "shelf_items_costs_buy_success id=success; ");
        EXPECT_TRUE(app.shows("coins_decrease"));
        // A tap during the delay neither buys again nor reaches the item.
        app.player.tap(MIDDLE);
        app.run(0.7);
        EXPECT_EQ(shelf.taps + shelf.handedOver, 0);
        app.run(0.4);
        EXPECT_EQ(shelf.handedOver, 1);
        app.player.tap(MIDDLE);
        // One tap in total: the purchase itself was not passed on to the tracker.
        EXPECT_EQ(shelf.taps, 1);
    }
    CoinsApp app({.storage = killed.path});
    const Shelf shelf(app, "hat");
    EXPECT_EQ(app.stored(), 10u);
    EXPECT_FALSE(shelf.tag());
    EXPECT_EQ(shelf.answer, nullptr) << "it is not consumable";
    // The hat is owned and the sock is free, so the cheapest item still for sale is the cape at
    // 100.
    EXPECT_EQ(shelf.costs.getCheapestItem(), "cape");
}

TEST(Prices, TooFewCoinsOpenTheOfferAndTheTagStays) {
    // On iOS the hat costs 300, which 40 coins cannot pay; with the common price of 30 this tap
    // would have bought it.
    CoinsApp app({.manufacturer = "ios"});
    Shelf shelf(app, "hat", "shared_object_name='wardrobe'");
    shelf.costs.NotEnoughCoinsHanlder_.listen(app.scope, app.count());
    shelf.costs.OnItemClicked.listen(app.scope, app.count());
    app.player.tap(MIDDLE);
    // One call from each of the two listeners.
    EXPECT_EQ(app.calls, 2);
    EXPECT_EQ(app.stored(), 40u);
    EXPECT_TRUE(shelf.tag());
    // The flag is true although the hat has not been bought, so it does not mean "owned". Both the
    // store and the event take their name from shared_object_name and not from "shelf".
    EXPECT_TRUE(app.loop.stores().named("wardrobe_items_costs").get("hat").toBool());
    EXPECT_EQ(
        app.events(),
        "wardrobe_items_costs_buy_not_enough_coins id=not_enough_coins; coins_counter_click id=empty; ");
}

TEST(Prices, WithoutACounterTheBalancePays) {
    CoinsApp app;
    Shelf hat(app, "hat"), cape(app, "cape");
    hat.costs.coinsCounter = app.counter;
    // Empties the app's pointer and disposes of the counter, so one manager was given a counter
    // that is gone and the other was given none.
    std::exchange(app.counter, nullptr)->dispose();
    cape.costs.HandleClick("cape");
    hat.costs.HandleClick("hat");
    hat.costs.HandleClick("hat");
    // The cape at 100 is refused, the hat takes 30, and the second click on the hat costs nothing.
    EXPECT_EQ(app.stored(), 10u);
    EXPECT_TRUE(hat.costs.IsFree("hat"));
    EXPECT_FALSE(hat.costs.IsFree("cape"));
}

TEST(Prices, OnAPhoneOnlyAWholeVideoUnlocks) {
    CoinsApp app;
    Shelf shelf(app, "crown");
    shelf.costs.AdClosedHandler_.listen(app.scope, app.count());
    app.player.command("ads none");
    app.player.tap(MIDDLE);
    // With no video loaded the tap leaves no event behind.
    EXPECT_EQ(app.events(), "");
    app.player.command("ads loaded");
    // The first video is closed early and the second watched to the end. The tag check at the top
    // of the second pass shows that the first unlocked nothing, though closing is reported both
    // times.
    for (const bool rewarded : {false, true}) {
        app.loadVideo();
        EXPECT_TRUE(shelf.tag());
        app.player.tap(MIDDLE);
        app.endVideo(rewarded);
    }
    EXPECT_EQ(app.calls, 2);
    EXPECT_FALSE(shelf.tag());
    EXPECT_EQ(app.events(),
              "rewarded_video_start id=shelf_items_costs; rewarded_video_start id=shelf_items_costs; "
              "rewarded_video_completion id=shelf_items_costs; ");
    app.run(0.5);
    // The item moves while the purchase is celebrated and is not handed over yet; by 2.1 seconds
    // it is, and taps reach it.
    EXPECT_NE(shelf.item->rotation(), 0);
    EXPECT_EQ(shelf.handedOver, 0);
    app.run(1.6);
    app.player.tap(MIDDLE);
    EXPECT_EQ(shelf.taps, 1);
}

TEST(Prices, EveryKindOfTrackerIsDeafUntilItsItemIsBought) {
    CoinsApp app;
    Shelf shelf(app, "hat");
    DragDropTracker drag(app.count());
    // Keeps the item in its place while it is dragged, so the later tap and drag still find it at
    // MIDDLE.
    drag.DisableLocationUpdate = true;
    DragDropImageTracker copy(app.count());
    copy.StartTracking(shelf.item, std::make_shared<Image>(app.hub().CoinsAtlas()->texture("coin")),
                       app.layer);
    shelf.costs.AddCost("hat", shelf.item, {&shelf.tap, &drag, &copy});
    EXPECT_EQ(shelf.item->childCount(), 2) << "the second tag replaces the first";

    // Starting trackers by hand must not get round the price, and after ClearTrackers a tap does
    // not even buy: the balance stays at 40.
    drag.StartTracking(shelf.item);
    shelf.tap.StartTracking();
    shelf.costs.StopOriginalTrackers();
    shelf.costs.ClearTrackers();
    app.player.drag(MIDDLE, Point{200, 900});
    app.player.tap(MIDDLE);
    EXPECT_EQ(app.calls + shelf.taps, 0);
    EXPECT_EQ(app.stored(), 40u);

    // Now the first tap buys the hat, and after the delay one drag is counted by both drag
    // trackers.
    shelf.costs.StartTrackers();
    app.player.tap(MIDDLE);
    app.run(1.1);
    app.player.drag(MIDDLE, Point{200, 900});
    EXPECT_EQ(app.calls, 2);
    EXPECT_EQ(app.stored(), 10u);
}

TEST(Prices, ItemsTrackersAndTheManagerMayGoAtAnyTime) {
    CoinsApp app;
    // The sock is free, so the shelf's own manager puts no price on the item that is used below.
    Shelf shelf(app, "sock");
    auto costs = std::make_unique<ItemsCostManager>(
        "going", PriceList("coins_consume_method='one_use' consume_immediately_after_purchase=''"));
    costs->Parse();
    // Enough for three hats at 30, one for each way of disappearing.
    app.counter->SetValue(90);
    const auto buy = [&](const ContainerPtr& item, ButtonClickTracker& tracker) {
        costs->AddCost("hat", item, {&tracker});
        costs->HandleClick("hat");
    };
    ButtonClickTracker tap(app.count());
    // Nobody but the manager could keep this item once the call is over.
    buy(std::make_shared<Container>(), tap);
    // This tracker is destroyed at the end of the statement, while its purchase is still waiting
    // to be handed over.
    buy(shelf.item, *std::make_unique<ButtonClickTracker>(app.count()));
    costs->StopOriginalTrackers();
    costs->StartTrackers();
    app.run(1.1);
    EXPECT_EQ(app.calls, 0);

    // The callback destroys the manager in the middle of its own hand-over, which must finish
    // without touching it again.
    ButtonClickTracker leave([&] { costs = nullptr; });
    buy(shelf.item, leave);
    app.run(1.1);
    EXPECT_EQ(costs, nullptr);
    // All three purchases were paid for: 90 - 3 * 30 = 0.
    EXPECT_EQ(app.stored(), 0u);
}

TEST(Prices, TagsHangWhereTheyAreTold) {
    // The item is 200 x 100. By default a tag takes 0.75 of the width and sits centred at the
    // bottom edge: 150 x 50 at x = 25, y = 50. A height given by the list or by startingY marks
    // the tag's middle, so 0.5 puts a tag 20 high at 50 - 10 = 40, and 1 puts one 50 high at 75.
    const struct {
        const char* list;
        TagPlace place;
        Rect tag;  // whose picture is three times as wide as high
    } tags[] = {
        {"", {}, {25, 50, 150, 50}},
        {"cost_width_percentage='0.3' cost_y_percentage='0.5'", {}, {70, 40, 60, 20}},
        {"cost_width_percentage='0.3'", {.widthScale = 0.74}, {26, 100 - 148 / 3.0, 148, 148 / 3.0}},
        {"cost_y_percentage='0.5'", {.startingY = 1}, {25, 75, 150, 50}},
        {"", {.widthScale = 0.1, .minWidth = 90}, {55, 70, 90, 30}},
        {"", {.maxHeight = 10}, {85, 90, 30, 10}},
    };
    CoinsApp app;
    // What the caller gives beats the list: 0.74 wins over 0.3 and makes 148. A width of 0.1 * 200
    // = 20 is raised to minWidth 90, and maxHeight 10 shrinks the default tag to 30 x 10, keeping
    // its shape.
    for (const auto& [list, place, expected] : tags) {
        for (const char* item : {"cape", "crown"}) {
            const Rect tag = Shelf(app, item, list, place).tag()->bounds();
            EXPECT_NEAR(tag.x, expected.x, 0.01) << list;
            EXPECT_NEAR(tag.y, expected.y, 0.01) << list;
            EXPECT_NEAR(tag.width, expected.width, 0.01) << list;
        }
    }
}

TEST(Prices, TheListSaysWhatIsFree) {
    CoinsApp app;
    // An item that is marked free and one that is not listed are treated alike: no tag, and
    // AddCost hands the item back.
    for (const char* name : {"sock", "unlisted"}) {
        const Shelf shelf(app, name);
        EXPECT_TRUE(shelf.costs.IsFree(name));
        EXPECT_EQ(shelf.answer, shelf.item);
        EXPECT_FALSE(shelf.tag());
        // The sock's price of 5 is ignored, as its type is free.
        EXPECT_EQ(shelf.costs.getCheapestItem(), "hat");
    }
    // Neither an empty list nor an asset without a price may lock an item.
    for (const Xml& list : {Xml(), Xml::parse("<costs><asset name='hat' type='coins'/></costs>")}) {
        ItemsCostManager priceless("priceless", list);
        priceless.Parse();
        EXPECT_TRUE(priceless.IsFree("hat"));
    }
    // Given alone, this method is refused; the unlock test uses it together with
    // consume_immediately_after_purchase.
    EXPECT_THROW(ItemsCostManager("wrong", PriceList("video_consume_method='one_use'")).Parse(), Error);
}

}  // namespace
}  // namespace game
