#include "engine/services/StandIns.h"

#include <algorithm>

#include "engine/display/Image.h"
#include "engine/display/Quad.h"
#include "engine/display/TextField.h"
#include "engine/host/Loop.h"

namespace engine {

namespace {

/// Says for some seconds what a phone would do now. It takes no touches.
class Card : public Container {
public:
    Card(const std::string& text, const BitmapPtr& picture) {
        const double width = Loop::current().stage().stageWidth(), unit = width / 768;
        const double height = (picture ? 420 : 120) * unit;
        touchable = false;
        name = "stand_in";
        addChild(std::make_shared<Quad>(width, height, 0x26323d));
        const auto words = std::make_shared<TextField>(width - 40 * unit, 120 * unit, text,
                                                       TextFormat{.size = 32 * unit, .colour = 0xffffff});
        words->setX(20 * unit);
        words->setShrinkToFit(true);
        addChild(words);
        if (!picture) return;
        const auto image = std::make_shared<Image>(Texture::from(picture));
        image->setScale(std::min(280 * unit / picture->height(), (width - 40 * unit) / picture->width()));
        image->setPlace((width - image->width()) / 2, 120 * unit);
        addChild(image);
    }

    void show() {
        Loop::current().stage().over().addChild(shared_from_this());
        Loop::current().time().call(life(), 3, [this] { dispose(); });
    }
};

void showCard(const std::string& text, const BitmapPtr& picture = nullptr) {
    if (Loop::running()) std::make_shared<Card>(text, picture)->show();
}

class AnalyticsStandIn : public Analytics {
public:
    explicit AnalyticsStandIn(Journal& journal) : journal_(journal) {}

    void event(const std::string& name, const Parameters& parameters) override {
        std::string line = "event " + name;
        for (const auto& [key, value] : parameters) line += " " + key + "=" + value;
        journal_.write(std::move(line));
    }
    void crashLog(const std::string& line) override { journal_.write("crash log " + line); }

private:
    Journal& journal_;
};

class ReviewStandIn : public ReviewPrompt {
public:
    explicit ReviewStandIn(Journal& journal) : journal_(journal) {}

    bool supported() const override { return true; }
    void show(const Question& question) override {
        const std::string answers = question.rate + " / " + question.decline + " / " + question.later;
        journal_.write("review prompt for " + question.appId + ": " + answers);
        showCard("The system asks for a review here: " + answers);
    }

private:
    Journal& journal_;
};

}  // namespace

std::unique_ptr<Analytics> analyticsStandIn(Journal& journal) {
    return std::make_unique<AnalyticsStandIn>(journal);
}

std::unique_ptr<ReviewPrompt> reviewStandIn(Journal& journal) {
    return std::make_unique<ReviewStandIn>(journal);
}

bool OutsideStandIn::open(const std::string& address) {
    journal_.write((refuseLinks ? "refused " : "open ") + address);
    if (!refuseLinks) showCard("The phone opens " + address);
    return !refuseLinks;
}

bool OutsideStandIn::share(const std::string& text, BitmapPtr picture, const std::string& package) {
    const std::string where = package.empty() ? "the share sheet" : package;
    if (!package.empty() && !installed(package)) return false;
    journal_.write("share " + (package.empty() ? "" : "to " + package + " ") +
                   (picture ? "a picture: " : "") + text);
    showCard("Shared by " + where + ": " + text, picture);
    return true;
}

bool OutsideStandIn::installed(const std::string& package, const std::string& scheme) const {
    return std::any_of(installedApps.begin(), installedApps.end(), [&](const std::string& app) {
        return !app.empty() && (app == package || app == scheme);
    });
}

}  // namespace engine
