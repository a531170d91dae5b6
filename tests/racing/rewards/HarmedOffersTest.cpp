#include <span>

#include "engine/host/Words.h"
#include "framework/features/gate/ParentControlPopup.h"
#include "framework/features/gate/ParentsControl.h"
#include "framework/features/hub/ExitDialog.h"
#include "tests/racing/rewards/OffersApp.h"
#include "tests/support/HarmedContent.h"
#include "tests/support/TestApp.h"

namespace game {
namespace {

using support::HarmedContent;
using support::OffersApp;

struct Offer {
    const char *file, *wayOut;
    HarmedContent::Harm harm;
    unsigned due;  // whatever happens
    void (*show)(OffersApp&);
};

const Offer OFFERS[] = {
    {"rewards/shop.png", "exit", HarmedContent::cut, 0,
     [](OffersApp& app) { app.hub().ShowSpinsAndCoinsShop(app.caller, "", app.count()); }},
    {"rewards/cinema.xml", "exit", HarmedContent::missing, 0,
     [](OffersApp& app) { app.hub().ShowWatchVideoFeedbackPopup(app.caller, "offer", app.count()); }},
    {"rewards/circus.png", "no_thanks", HarmedContent::noisy, 7,
     [](OffersApp& app) { app.hub().ShowWatchVideoActivityPopup(app.caller, "offer", app.count(), 7); }},
    {"dialogs/exit.png", "ok", HarmedContent::missing, 0,
     [](OffersApp& app) { ExitDialog::Show(app.caller, app.count()); }},
    {"parents/question.png", "exit", HarmedContent::missing, 0,
     [](OffersApp& app) {
         GameInfo::Instance().parentsControl()->Popup()->Show(app.caller, nullptr, app.count());
     }},
};

TEST(Offers, OneThatCannotLoadLetsItsCallerGoOnAndComesAnotherTime) {
    const HarmedContent content(engine::builtContent());
    for (const Offer& offer : OFFERS) {
        SCOPED_TRACE(offer.file);
        OffersApp app({.device = {.manufacturer = "android", .application = content.folder()}});
        content.harm(offer.file, offer.harm);
        offer.show(app);
        app.play({"seconds 2"});
        EXPECT_FALSE(app.takeErrors().empty());
        EXPECT_EQ(app.calls, 1);
        EXPECT_EQ(app.coins(), 100 + offer.due);
        EXPECT_EQ(std::stoul(CoinsCounter::OnStage()->text()), app.coins());

        app.play({"tap settings_dialog", "seconds 1"});
        EXPECT_TRUE(app.shows("gear")) << "nothing is left lying over the screen";
        app.play({"tap 5 640"});

        content.heal(offer.file);
        offer.show(app);
        app.play({"seconds 1", std::string("tap ") + offer.wayOut, "seconds 3"});
        EXPECT_EQ(app.calls, 2);
    }
}

/// An iPhone has no back key.
TEST(Offers, OneWithoutAWayOutLetsItsCallerGoOnAndSaysWhatItLacks) {
    const HarmedContent content(engine::builtContent());
    // A tap beside the shop closes it, and an answer the question.
    for (const Offer& offer : std::span(OFFERS).subspan(1, 3)) {
        SCOPED_TRACE(offer.file);
        const std::string sheet = std::filesystem::path(offer.file).replace_extension("xml");
        content.rename(sheet, "name=\"" + std::string(offer.wayOut) + "\"", "name=\"-\"");
        OffersApp app({.device = {.manufacturer = "ios", .application = content.folder()}});
        offer.show(app);
        app.play({"seconds 2"});
        const auto errors = app.takeErrors();
        ASSERT_EQ(errors.size(), 1u);
        EXPECT_TRUE(errors[0].find(offer.wayOut) != std::string::npos) << errors[0];
        EXPECT_EQ(app.calls, 1);
        EXPECT_EQ(app.coins(), 100 + offer.due);
        EXPECT_FALSE(app.shown("dialog_ground"));
    }
}

}  // namespace
}  // namespace game
