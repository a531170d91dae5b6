#pragma once

#include <functional>
#include <memory>
#include <string>

#include "engine/clock/Clock.h"
#include "engine/display/Keys.h"
#include "engine/display/Stage.h"
#include "engine/files/Files.h"
#include "engine/files/Store.h"
#include "engine/host/Host.h"
#include "engine/services/AdStandIn.h"
#include "engine/services/Services.h"
#include "engine/services/StandIns.h"
#include "engine/sound/Sound.h"

namespace engine {

class Pace;

/// The running app: everything it asks of the world comes from here. One lives at a time.
/// A round: the return to the front, what ended outside, due timers, touches and keys, frame notices,
/// the main clock, drawing.
class Loop {
public:
    explicit Loop(Options options);
    ~Loop();
    static Loop& current();  // an error when none runs
    static bool running();

    const Device& device() const;
    Stage& stage();
    const std::shared_ptr<Stage>& stagePtr();
    Clock& clock();  // the main one; only a change of scenes purges it
    Clock& time();   // of timers; nobody stops or purges it
    Files& files();
    Stores& stores();
    Sounds& sounds();
    Analytics& analytics();
    AdNetwork& ads();
    ReviewPrompt& review();
    Outside& outside();
    Journal& journal();
    AdStandIn* adStandIn();  // none with a real network
    OutsideStandIn* outsideStandIn();

    double wallClock() const;      // ms since 1970
    double milliseconds() const;   // since the start, by the loop's own time
    double random();               // in [0, 1)
    std::function<double()> dice;  // thrown instead of its own: tests say what falls
    double frameRate() const;
    void setFrameRate(double rate);

    Notice<> left;  // the app leaves the front: told at once
    Notice<> returned;
    Notice<std::string> crashed;  // uncaught errors
    long errors() const;          // how many of them there were
    /// Higher priorities first, then in the order in which they came.
    void listenToKeys(Scope& scope, int priority, Callback<Key&> callback);
    void exit(int status = 0);

    // What drives it.
    /// To the end of the app; answers its exit status.
    int run(const RealTime& time = RealTime::ofTheSystem());
    /// What it does for each picture: waits, hears what the system tells, and plays the rounds that are due.
    /// They are all of one length: when a picture took longer, several follow it, and the last is drawn.
    /// After a long one the caller has its turn before the picture.
    void turn(Pace& pace, const RealTime& time, const std::function<void()>& hear);
    /// One, with that passed time; nothing while away, nor from inside another. When others follow at once,
    /// it isn't drawn, and they share the way that fingers have gone meanwhile.
    void round(double seconds = 1.0 / 60, int following = 0);
    bool over() const;
    int status() const;
    void leave();
    void comeBack();
    bool away() const;
    void press(double x, double y, int finger = 0);
    void move(double x, double y, int finger = 0);
    void lift(int finger = 0);
    void hover(double x, double y);  // a mouse without a pressed button
    void hoverNowhere();
    void cancelTouches();
    void key(Key key);
    void advanceWallClock(double seconds);
    void drawNextRound();  // although nobody looks
    BitmapPtr picture();   // what a person would see now
    void loseGraphics();   // as phones do: everything comes back

    struct Statistics {
        long rounds = 0, pictures = 0;
        int drawCalls = 0;
        long displayObjects = 0, kept = 0, textures = 0;
        double textureBytes = 0, memoryBytes = 0;
        double ownMilliseconds = 0, driverMilliseconds = 0;  // of the last round
    };
    Statistics statistics() const;

private:
    struct Parts;
    std::unique_ptr<Parts> parts_;
};

}  // namespace engine
