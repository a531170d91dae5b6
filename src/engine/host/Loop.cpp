#include "engine/host/Loop.h"

#include <chrono>
#include <random>
#include <thread>

#include "engine/display/Letters.h"
#include "engine/display/Touches.h"
#include "engine/draw/GlPainter.h"
#include "engine/host/Memory.h"
#include "engine/host/Pace.h"
#include "engine/host/SystemEvents.h"
#include "engine/life/NextRound.h"
#include "engine/picture/LateDecoding.h"
#include "engine/picture/Painter.h"
#include "engine/services/Desktop.h"
#include "engine/services/SystemOutside.h"

namespace engine {

namespace {

Loop* present = nullptr;

double realMilliseconds() {
    using namespace std::chrono;
    return duration<double, std::milli>(system_clock::now().time_since_epoch()).count();
}

double steadyMilliseconds() {
    using namespace std::chrono;
    return duration<double, std::milli>(steady_clock::now().time_since_epoch()).count();
}

constexpr double longRound = 50;  // ms: one that has begun a game or a screen

/// Of the time that it makes up for, catching up may take so much, and as much as a long round in any case.
/// A phone that needs more can't keep up.
constexpr double mostEffort = 0.75;

constexpr double screenfulBytes = 12e6;  // of textures; no dialog has so many

std::shared_ptr<Painter> painterFor(const Options& options) {
    if (options.painter) return options.painter;
    if (options.screen == Screen::none) return std::make_shared<Painter>();
    return std::make_shared<GlPainter>(options.screen == Screen::invisible, options.device.stageWidth,
                                       options.device.stageHeight, options.title);
}

}  // namespace

RealTime RealTime::ofTheSystem() {
    return {steadyMilliseconds, [](double milliseconds) {
                std::this_thread::sleep_for(std::chrono::duration<double, std::milli>(milliseconds));
            }};
}

// In the order in which they need each other.
struct Loop::Parts {
    explicit Parts(Options given)
        : options(std::move(given)),
          painter(painterFor(options)),
          stage(std::make_shared<Stage>(options.device.stageWidth, options.device.stageHeight)),
          files(options.device.application, options.device.storage, options.device.cache),
          analytics(options.standIns ? analyticsStandIn(journal) : desktopAnalytics()),
          review(options.standIns ? reviewStandIn(journal, *stage) : desktopReview()),
          stores(options.device.storage.empty() ? "" : options.device.storage / "stores.db",
                 [this](const std::string& complaint) { analytics->crashLog(complaint); }),
          sounds(files, options.sound ? Sounds::Device::real : Sounds::Device::silent),
          dice(options.seed) {}

    bool goesOn() const { return !away && !over; }
    bool adOnScreen() const { return adStandIn && adStandIn->onScreen(); }
    void openServices(Loop& loop);
    void deliver();
    void draw(int following);

    Options options;
    std::shared_ptr<Painter> painter;
    std::shared_ptr<Stage> stage;
    Files files;
    Journal journal;
    std::unique_ptr<Analytics> analytics;
    std::unique_ptr<ReviewPrompt> review;
    std::unique_ptr<AdNetwork> ads;
    std::unique_ptr<Outside> outside;
    AdStandIn* adStandIn = nullptr;
    OutsideStandIn* outsideStandIn = nullptr;
    Stores stores;
    Sounds sounds;
    Clock time, clock;
    std::mt19937_64 dice;

    bool inRound = false, away = false, returning = false, over = false, asked = false;
    bool drawn = false;    // the last round was
    bool yielded = false;  // the last turn ended without a picture
    int status = 0;
    long errors = 0;
    double frameRate = 60;
    double milliseconds = 0;
    double wallClockAhead = 0;
    Statistics statistics;
};

Loop::Loop(Options options) {
    if (present) throw Error("a second loop while one runs");
    returnBigBlocks();
    if (options.screen == Screen::none) putOffDecoding(true);
    parts_ = std::make_unique<Parts>(std::move(options));
    present = this;
    Letters::applicationFiles = device().application;
    inNextRound = [this](Scope& scope, std::function<void()> callback) {
        time().call(scope, 0, [callback = std::move(callback), held = waitsForRound] { callback(); });
    };
    parts_->openServices(*this);
    parts_->files.wallClock = [this] { return wallClock(); };
    setUncaughtErrorHandler([this](const std::string& message) {
        if (parts_) ++parts_->errors;
        if (!crashed.heard()) std::fprintf(stderr, "uncaught error: %s\n", message.c_str());
        crashed.tell(message);
    });
}

void Loop::Parts::openServices(Loop& loop) {
    if (!options.standIns) {
        ads = desktopAds();
        outside = systemOutside();
        return;
    }
    auto adsPlayed = std::make_unique<AdStandIn>(options.device.manufacturer, *stage, journal);
    adsPlayed->leaveFront = [&loop] { loop.leave(); };
    adsPlayed->comeBack = [&loop] { loop.comeBack(); };
    auto outsidePlayed = std::make_unique<OutsideStandIn>(journal, *stage);
    adStandIn = adsPlayed.get();
    outsideStandIn = outsidePlayed.get();
    ads = std::move(adsPlayed);
    outside = std::move(outsidePlayed);
}

Loop::~Loop() {
    setUncaughtErrorHandler({});
    parts_->stores.settle();
    inNextRound = nullptr;
    parts_.reset();
    putOffDecoding(false);
    present = nullptr;
}

Loop& Loop::current() {
    if (!present) throw Error("no loop runs");
    return *present;
}

bool Loop::running() { return present; }

const Device& Loop::device() const { return parts_->options.device; }
Stage& Loop::stage() { return *parts_->stage; }
const std::shared_ptr<Stage>& Loop::stagePtr() { return parts_->stage; }
Clock& Loop::clock() { return parts_->clock; }
Clock& Loop::time() { return parts_->time; }
Files& Loop::files() { return parts_->files; }
Stores& Loop::stores() { return parts_->stores; }
Sounds& Loop::sounds() { return parts_->sounds; }
Analytics& Loop::analytics() { return *parts_->analytics; }
AdNetwork& Loop::ads() { return *parts_->ads; }
ReviewPrompt& Loop::review() { return *parts_->review; }
Outside& Loop::outside() { return *parts_->outside; }
Journal& Loop::journal() { return parts_->journal; }
AdStandIn* Loop::adStandIn() { return parts_->adStandIn; }
OutsideStandIn* Loop::outsideStandIn() { return parts_->outsideStandIn; }

double Loop::wallClock() const {
    const double start = parts_->options.wallClock;
    return (start > 0 ? start + parts_->milliseconds : realMilliseconds()) + parts_->wallClockAhead;
}

double Loop::milliseconds() const { return parts_->milliseconds; }
double Loop::random() { return dice ? dice() : static_cast<double>(parts_->dice() >> 11) * 0x1p-53; }
double Loop::frameRate() const { return parts_->frameRate; }

void Loop::setFrameRate(double rate) {
    if (rate > 0) parts_->frameRate = rate;
}

void Loop::listenToKeys(Scope& scope, int priority, Callback<Key&> callback) {
    stage().keys().listen(scope, priority, std::move(callback));
}

void Loop::exit(int status) {
    leave();  // whoever has something to save or to pay out does it now
    parts_->over = true;
    parts_->status = status;
}

int Loop::run(const RealTime& time) {
    SystemEvents events(*this, *parts_->painter);
    Pace pace(time.now());
    while (!over()) {
        turn(pace, time, [&events] { events.take(); });
        events.showPointer(stage().touches().overButton());
    }
    return status();
}

void Loop::turn(Pace& pace, const RealTime& time, const std::function<void()>& hear) {
    Parts& p = *parts_;
    const double length = 1000 / frameRate();
    pace.setRound(length, p.drawn && p.painter->keepsPace());
    const double early = pace.early(time.now());
    if (early > 0 && !time.sleep) return;  // a browser's page is called again
    if (early > 0) time.sleep(early);
    hear();  // not before the sleep: a touch would wait for the round after
    const double start = time.now();
    // The time away doesn't count. What comes after a long round is the picture, however late.
    if (std::exchange(p.yielded, false) || p.returning) pace.forgive(start);

    const int missed = pace.take(start) - 1;
    const double mostTime = std::max(longRound, mostEffort * missed * length);
    bool keepsUp = true, slow = false;
    for (int following = missed; following > 0 && keepsUp; --following) {
        const double begin = time.now();
        round(length / 1000, following);
        const double end = time.now();
        const bool wasSlow = std::exchange(slow, end - begin > length);
        keepsUp = end - start < mostTime && !(wasSlow && slow);  // a single slow one doesn't matter
    }
    p.yielded = !keepsUp && time.now() - start >= longRound;  // the system has its turn before the picture
    if (!p.yielded) round(length / 1000);
    if (!keepsUp) pace.forgive(time.now());  // else ever more would be missed
}

void Loop::round(double seconds, int following) {
    Parts& p = *parts_;
    if (p.adOnScreen()) p.adStandIn->advance(seconds), p.draw(following);
    if (!p.goesOn() || p.inRound) return;
    p.inRound = true;
    if (p.options.waitForLoads) p.files.finishAll();  // before the round's time begins: no window waits
    const double start = steadyMilliseconds(), driverBefore = p.painter->driverMilliseconds();
    const double texturesBefore = Texture::bytes();
    ++p.statistics.rounds;
    p.milliseconds += seconds * 1000;

    // Any of these may send the app away or end it: the rest then doesn't run.
    if (std::exchange(p.returning, false)) p.sounds.wake(), returned.tell();
    if (p.goesOn()) p.deliver();
    if (p.goesOn()) p.sounds.advance(seconds);
    if (p.goesOn()) p.time.advance(seconds);
    if (p.goesOn()) p.stage->touches().tell(following);
    p.stage->touches().guard.advance(seconds);  // after them: they came while a slow round was still running
    if (p.goesOn()) p.stage->keys().tell();
    if (p.goesOn()) p.stage->tellFrame(seconds);
    if (p.goesOn()) p.clock.advance(seconds);
    if (p.goesOn()) p.draw(following);
    if (p.adStandIn && p.goesOn()) p.adStandIn->roundOver();
    if (texturesBefore - Texture::bytes() > screenfulBytes) returnSmallBlocks();

    p.statistics.driverMilliseconds = p.painter->driverMilliseconds() - driverBefore;
    p.statistics.ownMilliseconds = steadyMilliseconds() - start - p.statistics.driverMilliseconds;
    p.inRound = false;
}

void Loop::Parts::deliver() {
    files.deliver();
    if (adStandIn) adStandIn->deliver();
}

// An invisible screen is drawn only when somebody asks for it: that costs more than all the rest.
void Loop::Parts::draw(int following) {
    if (following) return;
    const bool looked = options.screen == Screen::window || std::exchange(asked, false);
    drawn = looked && Painter::takeAsked() && painter->show(*stage);
    if (drawn) ++statistics.pictures;
}

long Loop::errors() const { return parts_->errors; }
bool Loop::over() const { return parts_->over; }
int Loop::status() const { return parts_->status; }

void Loop::leave() {
    Parts& p = *parts_;
    if (std::exchange(p.away, true)) return;
    p.drawn = false;  // no display waits for what isn't drawn
    p.stage->keys().forget();
    p.stage->touches().cancel();
    p.sounds.rest();
    if (!std::exchange(p.returning, false)) left.tell();  // else nobody knows yet that it was back
    p.sounds.rest();                                      // those that a listener has begun
    p.sounds.cutAll();
    p.stores.settle();  // the system may end the app from now on
}

void Loop::comeBack() {
    Painter::askForPicture();          // a phone may have emptied the screen meanwhile
    if (parts_->adOnScreen()) return;  // it still covers the app
    if (std::exchange(parts_->away, false)) parts_->returning = true;
}

bool Loop::away() const { return parts_->away; }

void Loop::press(double x, double y, int finger) {
    if (parts_->adOnScreen()) return parts_->adStandIn->press(x, y);
    if (!away()) stage().touches().press(finger, {x, y});
}

void Loop::move(double x, double y, int finger) { stage().touches().move(finger, {x, y}); }
void Loop::lift(int finger) { stage().touches().lift(finger); }

void Loop::hover(double x, double y) {
    if (!away()) stage().touches().hover({x, y});
}

void Loop::hoverNowhere() { stage().touches().leave(); }
void Loop::cancelTouches() { stage().touches().cancel(); }

void Loop::key(Key key) {
    if (!away()) stage().keys().press(std::move(key));
}

void Loop::advanceWallClock(double seconds) { parts_->wallClockAhead += seconds * 1000; }

void Loop::drawNextRound() {
    parts_->asked = true;
    Painter::askForPicture();
}

BitmapPtr Loop::picture() {
    if (auto seen = parts_->painter->picture(stage())) return seen;
    return std::make_shared<Bitmap>(int(stage().stageWidth()), int(stage().stageHeight()));
}
void Loop::loseGraphics() { parts_->painter->loseGraphics(); }

Loop::Statistics Loop::statistics() const {
    Statistics now = parts_->statistics;
    now.drawCalls = parts_->painter->drawCalls();
    now.displayObjects = DisplayObject::living();
    now.kept = Keeper::keptByAll();
    now.textures = Texture::count();
    now.textureBytes = Texture::bytes();
    now.memoryBytes = residentBytes();
    return now;
}

}  // namespace engine
