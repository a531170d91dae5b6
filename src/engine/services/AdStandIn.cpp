#include "engine/services/AdStandIn.h"

#include <cmath>

#include "engine/data/Text.h"
#include "engine/display/Quad.h"
#include "engine/display/Stage.h"

namespace engine {

namespace {

constexpr double videoSeconds = 5;
constexpr unsigned ground = 0x26323d, stripe = 0xffc400, paper = 0xffffff;

std::string nameOf(AdNetwork::Kind kind) {
    switch (kind) {
        case AdNetwork::Kind::banner:
            return "banner";
        case AdNetwork::Kind::adaptiveBanner:
            return "adaptive banner";
        case AdNetwork::Kind::interstitial:
            return "interstitial";
        default:
            return "rewarded video";
    }
}

bool isBanner(AdNetwork::Kind kind) {
    return kind == AdNetwork::Kind::banner || kind == AdNetwork::Kind::adaptiveBanner;
}

template <class Object>
std::shared_ptr<Object> put(Container& into, double x, double y, std::shared_ptr<Object> object) {
    object->setPlace(x, y);
    into.addChild(object);
    return object;
}

}  // namespace

AdStandIn::AdStandIn(std::string device, Stage& stage, Journal& journal)
    : device_(lowerCase(device)), stage_(stage), journal_(journal) {}

// Orders.

void AdStandIn::orderLoaded(bool available) {
    available_ = available;
    for (auto& [kind, ad] : ads_) {
        if (available && !ad.loaded) answerLoad(kind);
        ad.loaded = ad.loaded && available;
    }
}

void AdStandIn::orderReward() {
    if (!onScreen() || kind_ != Kind::rewardedVideo) throw Error("no rewarded video is on the screen");
    if (std::exchange(earned_, true)) return;
    secondsLeft_ = 0;
    writeCountdown();
    journal_.write("ad rewarded " + nameOf(kind_));
    answer([this, kind = kind_] { rewarded.tell(kind); });
}

void AdStandIn::orderClose() {
    if (!onScreen()) throw Error("no ad is on the screen");
    page_->removeFromParent();
    page_ = nullptr;
    closeButton_ = nullptr;
    countdown_ = nullptr;
    journal_.write("ad closed " + nameOf(kind_));
    answer([this, kind = kind_] { closed.tell(kind); });
    comeBack();
}

// The network.

bool AdStandIn::supported() const {
    return device_.find("android") != std::string::npos || device_.find("ios") != std::string::npos;
}

void AdStandIn::start(const std::string& appId) { journal_.write("ad start " + appId); }

void AdStandIn::load(Kind kind, const std::string& unitId, double width) {
    journal_.write("ad load " + nameOf(kind) + " " + unitId);
    Ad& ad = ads_[kind];
    ad.width = kind == Kind::adaptiveBanner && width > 0 ? width : stage_.stageWidth();
    ad.height = std::round(kind == Kind::adaptiveBanner ? ad.width * 0.16 : stage_.stageHeight() * 0.078);
    answerLoad(kind);
}

void AdStandIn::answerLoad(Kind kind) {
    answer([this, kind] {
        const auto ad = ads_.find(kind);
        if (ad == ads_.end()) return;
        ad->second.loaded = available_;
        if (ad->second.view) ad->second.view->setVisible(available_);
        if (available_)
            ready.tell(kind);
        else
            failed.tell(kind, "no ad to show");
    });
}

bool AdStandIn::loaded(Kind kind) const {
    const auto ad = ads_.find(kind);
    return ad != ads_.end() && ad->second.loaded;
}

bool AdStandIn::show(Kind kind, bool atBottom) {
    const auto found = ads_.find(kind);
    if (found == ads_.end()) return false;
    Ad& ad = found->second;
    if (!isBanner(kind)) {
        if (!ad.loaded || next_ || onScreen()) return false;
        ad.loaded = false;
        next_ = kind;
        return true;
    }

    hide(kind);
    journal_.write("ad shown " + nameOf(kind));
    ad.view = std::make_shared<Container>();
    ad.view->name = nameOf(kind);
    put(*ad.view, 0, 0, std::make_shared<Quad>(ad.width, ad.height, stripe));
    put(*ad.view, 3, 3, std::make_shared<Quad>(ad.width - 6, ad.height - 6, paper));
    put(*ad.view, 0, 0,
        std::make_shared<TextField>(ad.width, ad.height, "Ad",
                                    TextFormat{.size = ad.height / 2, .colour = ground}));
    ad.view->setVisible(ad.loaded);
    put(stage_.over(), (stage_.stageWidth() - ad.width) / 2, atBottom ? stage_.stageHeight() - ad.height : 0,
        ad.view);
    return true;
}

void AdStandIn::hide(Kind kind) {
    const auto ad = ads_.find(kind);
    if (ad == ads_.end() || !ad->second.view) return;
    journal_.write("ad hidden " + nameOf(kind));
    std::exchange(ad->second.view, nullptr)->removeFromParent();
}

void AdStandIn::release(Kind kind) {
    hide(kind);
    ads_.erase(kind);
}

double AdStandIn::height(Kind kind) const {
    const auto ad = ads_.find(kind);
    return ad != ads_.end() && isBanner(kind) ? ad->second.height : 0;
}

// The loop's side.

void AdStandIn::deliver() {
    for (const auto& told : std::exchange(answers_, {})) told();
}

void AdStandIn::roundOver() {
    if (!next_) return;
    kind_ = *std::exchange(next_, std::nullopt);
    journal_.write("ad shown " + nameOf(kind_));
    shown.tell(kind_);
    leaveFront();
    page_ = makePage(kind_);
    stage_.over().addChild(page_);
}

ContainerPtr AdStandIn::makePage(Kind kind) {
    const double width = stage_.stageWidth(), height = stage_.stageHeight();
    const double unit = std::min(width / 768, height / 1280);
    auto page = std::make_shared<Container>();
    page->name = "ad";
    put(*page, 0, 0, std::make_shared<Quad>(width, height, ground));
    for (const double y : {0.0, height - 24 * unit})  // as on a barrier: here the game ends
        for (double x = 0; x < width; x += 96 * unit)
            put(*page, x, y, std::make_shared<Quad>(48 * unit, 24 * unit, stripe));

    const auto line = [&](double y, double size, const std::string& text, unsigned colour) {
        return put(
            *page, 0, y,
            std::make_shared<TextField>(width, size * 1.6, text, TextFormat{.size = size, .colour = colour}));
    };
    line(height * 0.32, 200 * unit, "Ad", stripe);
    line(height * 0.56, 38 * unit, "On a phone, the " + nameOf(kind) + " plays here.", paper);
    earned_ = false;
    secondsLeft_ = videoSeconds;
    countdown_ = line(height * 0.64, 38 * unit, "", paper);
    writeCountdown();

    const double side = 90 * unit;
    const auto button = std::make_shared<Container>();
    button->name = "ad_close";
    put(*button, 0, 0, std::make_shared<Quad>(side, side, paper));
    for (const double turn : {0.785398, -0.785398}) {
        const auto bar =
            put(*button, side / 2, side / 2, std::make_shared<Quad>(side * 0.8, side * 0.12, ground));
        bar->setPivot(side * 0.4, side * 0.06);
        bar->setRotation(turn);
    }
    closeButton_ = put(*page, width - side - 20 * unit, 44 * unit, button);
    return page;
}

void AdStandIn::advance(double seconds) {
    const double before = std::exchange(secondsLeft_, std::max(secondsLeft_ - seconds, 0.0));
    if (std::ceil(before) != std::ceil(secondsLeft_)) writeCountdown();
    if (secondsLeft_ == 0 && kind_ == Kind::rewardedVideo) orderReward();
}

void AdStandIn::writeCountdown() {
    const std::string seconds = textFrom(std::ceil(secondsLeft_)) + " s";
    if (kind_ == Kind::rewardedVideo)
        countdown_->setText(secondsLeft_ > 0 ? "The reward comes in " + seconds : "The reward is yours.");
    else
        countdown_->setText(secondsLeft_ > 0 ? seconds : "");
}

void AdStandIn::press(double x, double y) {
    const DisplayPtr under = stage_.under({x, y});
    if (closeButton_ && under && under->within(*closeButton_)) orderClose();
}

}  // namespace engine
