#include "engine/services/StandIns.h"

#include <algorithm>

#include "engine/display/Image.h"
#include "engine/display/Quad.h"
#include "engine/display/Stage.h"
#include "engine/display/TextField.h"

namespace engine {

namespace {

/// Says for some seconds what a phone would do now. It takes no touches.
class Card : public Container {
public:
    Card(double width, const std::string& text, const BitmapPtr& picture) {
        const double unit = width / 768;
        const double height = (picture ? 420 : 120) * unit;
        touchable = false;
        name = "stand_in";
        addChild(std::make_shared<Quad>(width, height, 0x26323d));
        const auto words = std::make_shared<TextField>(width - 40 * unit, 120 * unit, text,
                                                       TextFormat{.size = 32 * unit, .colour = 0xffffff});
        words->setX(20 * unit);
        words->setShrinkToFit(true);
        addChild(words);
        frame.listen(life(), [this](double seconds) {
            if ((secondsLeft_ -= seconds) <= 0) dispose();
        });
        if (!picture) return;
        const auto image = std::make_shared<Image>(Texture::from(picture));
        image->setScale(std::min(280 * unit / picture->height(), (width - 40 * unit) / picture->width()));
        image->setPlace((width - image->width()) / 2, 120 * unit);
        addChild(image);
    }

private:
    double secondsLeft_ = 3;
};

void showCard(Stage& stage, const std::string& text, const BitmapPtr& picture = nullptr) {
    stage.over().addChild(std::make_shared<Card>(stage.stageWidth(), text, picture));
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
    ReviewStandIn(Journal& journal, Stage& stage) : journal_(journal), stage_(stage) {}

    bool supported() const override { return true; }
    void show(const Question& question) override {
        const std::string answers = question.rate + " / " + question.decline + " / " + question.later;
        journal_.write("review prompt for " + question.appId + ": " + answers);
        showCard(stage_, "The system asks for a review here: " + answers);
    }

private:
    Journal& journal_;
    Stage& stage_;
};

}  // namespace

std::unique_ptr<Analytics> analyticsStandIn(Journal& journal) {
    return std::make_unique<AnalyticsStandIn>(journal);
}

std::unique_ptr<ReviewPrompt> reviewStandIn(Journal& journal, Stage& stage) {
    return std::make_unique<ReviewStandIn>(journal, stage);
}

bool OutsideStandIn::open(const std::string& address) {
    journal_.write((refuseLinks ? "refused " : "open ") + address);
    if (!refuseLinks) showCard(stage_, "The phone opens " + address);
    return !refuseLinks;
}

bool OutsideStandIn::share(const std::string& text, BitmapPtr picture, const std::string& package) {
    const std::string where = package.empty() ? "the share sheet" : package;
    if (!package.empty() && !installed(package)) return false;
    journal_.write("share " + (package.empty() ? "" : "to " + package + " ") +
                   (picture ? "a picture: " : "") + text);
    showCard(stage_, "Shared by " + where + ": " + text, picture);
    return true;
}

bool OutsideStandIn::installed(const std::string& package, const std::string& scheme) const {
    return std::any_of(installedApps.begin(), installedApps.end(), [&](const std::string& app) {
        return !app.empty() && (app == package || app == scheme);
    });
}

}  // namespace engine
