/*
 * Runs a rating in two steps: a row of stars, then either the store page or a text form laid over
 * the stars. Show opens the stars, a click leads to Rate, and Rate ends in OpenStore or
 * AskForFeedback after a delay. The delayed calls and tweens belong to showing_, which Close ends
 * so that none outlives the dialog. The form borrows the atlas of the stars, so the stars stay
 * open beneath it until Close takes down both.
 */
#include "framework/features/hub/RateUsDialog.h"

#include "engine/display/TextInput.h"
#include "framework/features/info/GameInfo.h"
#include "framework/stage/display/Display.h"

namespace game {

namespace {

// Both lie in the upper half, clear of a phone's keyboard, and the second covers the first.
constexpr const char* STARS_LAYOUT = R"(
<rate_us spritesheet_path="spritesheets/rate_us" mode="relative" x="44" y="170" width="680" height="425"
         entrance_effect="pump">
    <object name="pop_up" x="0" y="0" width="680" height="425"/>
    <object name="star_1" x="42" y="240" width="116" height="116"/>
    <object name="star_2" x="162" y="240" width="116" height="116"/>
    <object name="star_3" x="282" y="240" width="116" height="116"/>
    <object name="star_4" x="402" y="240" width="116" height="116"/>
    <object name="star_5" x="522" y="240" width="116" height="116"/>
    <object name="exit_pop_up" x="604" y="-30" width="96" height="96"/>
</rate_us>)";

// Names no sheet of its own, unlike the stars; AskForFeedback gives it theirs. The object names
// must match the keys of the handlers and children set in the constructor.
constexpr const char* FEEDBACK_LAYOUT = R"(
<feedback mode="relative" x="28" y="76" width="712" height="560" entrance_effect="slide_down">
    <object name="feedback_pop_up" x="0" y="0" width="712" height="560"/>
    <object name="text_area" x="60" y="64" width="592" height="290"/>
    <object name="feedback_text_input" x="86" y="82" width="540" height="254"/>
    <object name="response_bg" x="186" y="174" width="340" height="70"/>
    <object name="response" x="186" y="174" width="340" height="70"/>
    <object name="submit" x="392" y="384" width="260" height="98"/>
    <object name="exit_pop_up" x="632" y="-30" width="96" height="96"/>
</feedback>)";

// STARS must match the star_ objects in the layout. A rating of GOOD_RATING or more goes to the
// store.
constexpr int STARS = 5, GOOD_RATING = 4;
constexpr double STAR_SECONDS = 0.1;  // from one to the next, and each way of its pump
constexpr double LOOK_SECONDS = 1, THANKS_SECONDS = 2;
constexpr std::size_t MOST_CHARACTERS = 99;  // analytics take no longer value

GlobalGameInfo& Info() { return GameInfo::gloablGameInfo(); }

std::string StarName(int star) { return "star_" + std::to_string(star); }

/// A character of UTF-8 may have several bytes.
std::string FirstCharacters(const std::string& text, std::size_t count) {
    // Stops at the first byte of the character after the last one wanted, so no character is cut
    // in two. Bytes of the form 10xxxxxx continue a character and aren't counted. With count 1 and
    // a text of a two-byte character and "a", byte 0 lowers count to 0, byte 1 is skipped, and
    // byte 2 begins the next one, so bytes 0 and 1 are returned.
    for (std::size_t end = 0; end < text.size(); ++end) {
        const bool beginsOne = (text[end] & 0xc0) != 0x80;
        if (beginsOne && count-- == 0) return text.substr(0, end);
    }
    return text;
}

}  // namespace

RateUsDialog::RateUsDialog()
    : stars_(Xml::parse(STARS_LAYOUT)),
      feedback_(Xml::parse(FEEDBACK_LAYOUT)),
      input_(std::make_shared<TextInput>(
          1, 1,
          TextFormat{
              .font = "Helvetica", .size = 30 * Info().scale(), .across = Align::left, .down = Align::top})),
      response_(std::make_shared<TextField>(1, 1, "Thanks for your feedback!",
                                            TextFormat{.size = 20 * Info().scale(), .colour = 0xffffff})) {
    Dialog::Handlers handlers = {{"exit_pop_up", [this] { ExitClicked(); }}};
    // Copied before the stars are added, so the form shares only the exit handler.
    Dialog::Handlers feedbackHandlers = handlers;
    for (int star = 1; star <= STARS; ++star) handlers[StarName(star)] = [this, star] { Rate(star); };
    feedbackHandlers["submit"] = [this] { Submit(); };
    stars_.Init(std::move(handlers));
    feedback_.Init(std::move(feedbackHandlers), {{"feedback_text_input", input_}, {"response", response_}});
}

// The stars

void RateUsDialog::Show() {
    // A second call while the stars are up would otherwise start another showing on the same
    // scope.
    if (stars_.IsActive()) return;
    // Listens only once loading is complete, when the background is there to listen to. If
    // something else takes it off the stage, Close still tidies up.
    const auto shown = [this] {
        stars_.BackgroundObject()->removedFromStage.listen(showing_, [this] { Close(); });
    };
    stars_.ShowDialog({.onClose = [this] { showing_.end(); },
                       .onLoadComplete = shown,
                       .enableTouchOnAllChilds = true,
                       .wayOut = "exit_pop_up"});
}

void RateUsDialog::Rate(int stars) {
    Info().soundMngr().PlayClickSound();
    // Keeps a second click from starting another rating during the delay.
    stars_.StopEventsTracking();
    Clock& clock = Loop::current().clock();
    for (int star = 1; star <= stars; ++star)
        clock.call(showing_, (star - 1) * STAR_SECONDS, [this, star] { Light(star); });
    Info().ReportEventWithProperties("rate_us", {{"rating", std::to_string(stars)}});
    clock.call(showing_, stars * STAR_SECONDS + LOOK_SECONDS,
               [this, stars] { stars < GOOD_RATING ? AskForFeedback() : OpenStore(); });
}

void RateUsDialog::Light(int star) {
    const auto image =
        std::dynamic_pointer_cast<Image>(stars_.DialogPositioner().GetObjectAtPosition(StarName(star)));
    const TexturePtr lit = stars_.GetTexture("star_on");
    // A missing picture leaves this star as it was; the rest of the sequence is timed separately
    // and goes on.
    if (!image || !lit) return;
    image->setTexture(lit);
    Utils::AlignPivots(*image);
    // Two runs, the second reversed: 0.1 seconds up to 1.3 and 0.1 back. The next star therefore
    // starts to grow as this one starts to shrink.
    Loop::current().clock().tween(showing_, *image, STAR_SECONDS).grow(1.3).repeat(2).reverse();
}

void RateUsDialog::OpenStore() {
    const OperatingSystemInfo* platform = GameInfo::Instance().appOperatingSystemInfo();
    // Both the platform's entry and its site may be absent; then no page opens, but the dialog
    // still closes.
    if (platform && platform->appSite) Loop::current().outside().open(*platform->appSite);
    Close();
}

// The feedback

void RateUsDialog::AskForFeedback() {
    // Must come before ShowDialog, which needs the pictures.
    feedback_.SetAtlas(stars_.Atlas());
    feedback_.ShowDialog({.hiddenPositions = {"response_bg", "response"},
                          .onClose = [this] { Close(); },
                          .onLoadComplete = [this] { input_->focus(); },
                          .enableTouchOnAllChilds = true,
                          .wayOut = "exit_pop_up"});
}

void RateUsDialog::Submit() {
    Info().soundMngr().PlayClickSound();
    Info().ReportEventWithProperties("rate_us",
                                     {{"feedback", FirstCharacters(input_->text(), MOST_CHARACTERS)}});
    // The form stays up during the thanks, so its events are stopped to keep the text from being
    // sent twice.
    feedback_.StopEventsTracking();
    // With false, the two objects hidden at the opening are shown again.
    feedback_.Hide({"response_bg", "response"}, false);
    Loop::current().clock().call(showing_, THANKS_SECONDS, [this] { Close(); });
}

// Closing

void RateUsDialog::ExitClicked() {
    Info().soundMngr().PlayClickSound();
    Close();
}

void RateUsDialog::Close() {
    // Ended first, so that the listener on the background doesn't call Close again while the
    // dialogs are being taken down.
    showing_.end();
    feedback_.CloseDialog();
    // Lets go of the borrowed atlas before the dialog that it came from closes.
    feedback_.SetAtlas(nullptr);
    stars_.CloseDialog();
}

}  // namespace game
