#pragma once

#include <functional>
#include <map>
#include <string>

#include "engine/life/Notice.h"
#include "engine/picture/Bitmap.h"

namespace engine {

using Parameters = std::map<std::string, std::string>;

/// Where analytics events and crash-log lines go.
class Analytics {
public:
    virtual ~Analytics() = default;
    virtual void event(const std::string& name, const Parameters& parameters) = 0;
    virtual void crashLog(const std::string& line) = 0;
};

/// The ad network. A view or a full-screen ad is loaded first, then shown. What it has to tell comes in
/// a later round.
class AdNetwork {
public:
    enum class Kind { banner, adaptiveBanner, interstitial, rewardedVideo };

    virtual ~AdNetwork() = default;
    virtual bool supported() const = 0;  // on this device
    virtual void start(const std::string& appId) = 0;
    virtual void load(Kind kind, const std::string& unitId, double width = 0) = 0;  // an adaptive banner's
    virtual bool loaded(Kind kind) const = 0;
    /// A banner appears as soon as it is loaded. An ad over the whole screen takes the app from the front
    /// when the present round is over; false: none is loaded.
    virtual bool show(Kind kind, bool atBottom = true) = 0;
    virtual void hide(Kind kind) = 0;            // a banner: off the screen, still loaded
    virtual void release(Kind kind) = 0;         // a banner's view
    virtual double height(Kind kind) const = 0;  // of a banner, in stage pixels; known as its load starts

    Notice<Kind> ready;
    Notice<Kind, std::string> failed;  // with its error
    Notice<Kind> shown;
    Notice<Kind> rewarded;  // earned; told before closed
    Notice<Kind> closed;
};

/// The system's in-app review prompt.
class ReviewPrompt {
public:
    struct Question {
        std::string appId;                 // in the store
        std::string rate, decline, later;  // the answers' labels, where the system shows them
    };

    virtual ~ReviewPrompt() = default;
    virtual bool supported() const = 0;
    virtual void show(const Question& question) = 0;
};

/// The share sheet, links outside the app, and the query for installed apps.
class Outside {
public:
    virtual ~Outside() = default;
    virtual bool open(const std::string& address) = 0;  // a web or store page; false: refused
    virtual bool canShare() const = 0;
    virtual bool share(const std::string& text, BitmapPtr picture = nullptr,
                       const std::string& package = "") = 0;
    virtual bool installed(const std::string& package, const std::string& scheme = "") const = 0;
    virtual std::string clipboard() const = 0;
    virtual void setClipboard(const std::string& text) = 0;
};

}  // namespace engine
