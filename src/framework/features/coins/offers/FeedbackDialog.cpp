#include "framework/features/coins/offers/FeedbackDialog.h"

#include <cmath>

#include "framework/base/services/AppOperatingSystems.h"
#include "framework/base/utils/Random.h"
#include "framework/features/coins/CoinsCounter.h"
#include "framework/features/coins/offers/RewardedVideo.h"
#include "framework/features/info/GameInfo.h"
#include "framework/stage/animation/AnimationColllection.h"
#include "framework/stage/display/Display.h"

namespace game {

namespace {

constexpr double PUMP_SCALE = 1.1, PUMP_SECONDS = 0.75;

void Click() { GameInfo::gloablGameInfo().soundMngr().PlayClickSound(); }

/// By a copy: the handler may destroy the dialog that holds it.
void Tell(const FeedbackDialog::Handler handler, const DisplayPtr& pressed) {
    if (handler) handler(pressed);
}

double DrawValue(const Xml& field) {
    if (field.attribute("values").empty()) return 0;
    const std::vector<std::string> values = listFrom(field.attribute("values"));
    return numberFrom(values[Utils::RandomIndex(values.size())]);
}

std::vector<std::string> Exits(const std::map<std::string, Xml>& objects) {
    std::vector<std::string> exits;
    for (const auto& [name, object] : objects) {
        const std::string type = object.attribute("type");
        if (type == "button" || type == "exit_button") exits.push_back(name);
    }
    return exits;
}

}  // namespace

FeedbackDialog::FeedbackDialog(const Xml& xml, const std::shared_ptr<CoinsCounter>& coinsCounter,
                               Handler handler)
    : name_(xml.attribute("name")),
      dialog_(xml, {.bgQuadClosing = false}),
      coinsCounter_(coinsCounter),
      defaultHandler_(std::move(handler)) {
    for (const Xml& object : xml.children("object"))
        if (!Utils::IsOfOtherPlatform(object)) ReadRole(object);
}

void FeedbackDialog::ReadRole(const Xml& object) {
    const std::string name = object.attribute("name"), type = object.attribute("type");
    objects_[name] = object;
    if (type == "numeric") {
        numericFields_[name] = DrawValue(object);
    } else if (type == "button" || type == "exit_button") {
        handlers_[name] = [this, closes = type == "exit_button"](const DisplayPtr& pressed) {
            Click();
            if (closes) CloseDialog();
            Tell(defaultHandler_, pressed);
        };
    } else if (type == "rewarded_video_button") {
        if (const auto field = object.given("rewarded_numeric_field")) rewardedToNumeric_[name] = *field;
        handlers_[name] = [this](const DisplayPtr& pressed, ButtonClickTracker& tracker) {
            rewardedButtonHandler(pressed, tracker);
        };
    } else if (type == "add_life") {
        rewardedToNumeric_[name] = "";
        handlers_[name] = [this](const DisplayPtr& pressed) {
            Click();
            EarnByVideo(video_, name_, [this, pressed] { AddLife(pressed); });
        };
    }
}

bool FeedbackDialog::IsSet(const std::string& name, const char* attribute) const {
    const auto object = objects_.find(name);
    return object != objects_.end() && object->second.isTrue(attribute);
}

// Showing

void FeedbackDialog::ShowDialog(Showing showing) {
    if (IsActive()) return;
    showing_.end();
    onRewardedHanlder_ = std::move(showing.onRewardedHanlder);
    if (feedbackAtlas_) dialog_.SetAtlas(feedbackAtlas_);
    dialog_.Init(handlers_, {}, numericFields_);

    std::vector<std::string> hidden = HiddenNames();
    hidden.insert(hidden.end(), showing.additionalHiddenObjects.begin(),
                  showing.additionalHiddenObjects.end());
    const auto failed = [this] { Tell(defaultHandler_, std::make_shared<Container>()); };
    const auto shown = [this, inPlace = showing.onLoadComplete] {
        if (const DisplayPtr background = dialog_.BackgroundObject())
            background->removedFromStage.listen(showing_, [this] { CloseDialog(); });
        StartPulses();
        if (inPlace) inPlace();
    };
    dialog_.ShowDialog({.hiddenPositions = hidden,
                        .onLoadComplete = shown,
                        .onFailure = failed,
                        .wayOut = showing.wayOut,
                        .exits = Exits(objects_)});
}

std::vector<std::string> FeedbackDialog::HiddenNames() const {
    if (GameInfo::gloablGameInfo().isVideosEnabled()) {
        if (Exits(objects_) == std::vector<std::string>{"done"}) return {};
        return {"done"};
    }
    std::vector<std::string> names;
    for (const auto& [button, field] : rewardedToNumeric_) names.insert(names.end(), {button, field});
    return names;
}

void FeedbackDialog::StartPulses() {
    for (const auto& [name, field] : rewardedToNumeric_) {
        const DisplayPtr button = GetPositioner().GetObjectAtPosition(name);
        if (!button) continue;
        Utils::AlignPivots(*button);
        if (IsSet(field, "pump")) PulseWithField(*button, field);
    }
    for (const auto& [name, element] : objects_) {
        const DisplayPtr object = GetPositioner().GetObjectAtPosition(name);
        if (object && element.isTrue("pump") && !Loop::current().clock().hasTweens(*object))
            AnimationColllection::PumpForever(Loop::current().clock(), showing_, *object, PUMP_SCALE,
                                              PUMP_SECONDS);
    }
}

// About the button's middle, so that both grow as one picture.
void FeedbackDialog::PulseWithField(DisplayObject& button, const std::string& field) {
    const DisplayPtr number = GetPositioner().GetObjectAtPosition(field);
    if (!number) return;
    Utils::MovePivot(*number, number->toOwn(button.toGlobal({button.pivotX(), button.pivotY()})));
    Loop::current().clock().tween(showing_, *number, PUMP_SECONDS).grow(PUMP_SCALE).repeat(0).reverse();
}

void FeedbackDialog::CloseDialog() {
    showing_.end();
    dialog_.CloseDialog();
}

// Videos

void FeedbackDialog::rewardedButtonHandler(const DisplayPtr& obj, ButtonClickTracker& tracker) {
    tracker.StopTracking();
    Click();
    EarnByVideo(
        video_, name_, [this, obj] { PayCoins(obj); }, [coins = CoinsOf(*obj)] { EarnCoins(coins); });
}

std::string FeedbackDialog::FieldOf(const DisplayObject& button) const {
    const auto named = rewardedToNumeric_.find(button.name);
    return named == rewardedToNumeric_.end() ? "" : named->second;
}

/// 0 without a whole number of them, or without a counter to pay into.
unsigned FeedbackDialog::CoinsOf(const DisplayObject& button) const {
    const auto field = numericFields_.find(FieldOf(button));
    const double coins = field == numericFields_.end() ? 0 : field->second.toNumber();
    return coinsCounter_.expired() || coins < 1 || coins != std::floor(coins) ? 0 : unsignedFrom(coins);
}

void FeedbackDialog::PayCoins(const DisplayPtr& button) {
    const unsigned coins = CoinsOf(*button);
    if (coins == 0) return Tell(onRewardedHanlder_, nullptr);

    const Point from = button->toGlobal(button->ownBounds().centre());
    const auto landed = [this, spent = std::array{button->name, FieldOf(*button)}] {
        for (const std::string& name : spent) {
            const DisplayPtr object = GetPositioner().GetObjectAtPosition(name);
            if (object && !IsSet(name, "keep_after_reward")) object->dispose();
        }
        Tell(onRewardedHanlder_, nullptr);
    };
    coinsCounter_.lock()->flyCoins(showing_, coins, from, landed);
}

void FeedbackDialog::AddLife(const DisplayPtr& button) {
    if (!IsActive()) return;  // a late reward, and the child has gone on without it
    CloseDialog();
    Tell(onRewardedHanlder_ ? onRewardedHanlder_ : defaultHandler_, button);
}

}  // namespace game
