#include "activities/rooms/RoomActivity.h"

#include "activities/common/Placing.h"
#include "activities/common/corners/Corners.h"
#include "framework/base/utils/Required.h"
#include "framework/features/hub/ExitDialog.h"
#include "framework/features/hub/GameUtils.h"
#include "framework/stage/animation/ParticleAnimator.h"

namespace game::rooms {

namespace {

constexpr int ABOVE_BACK_BUTTON = 2;  // in the layer
constexpr double SPARKLE_SECONDS = 1;
constexpr unsigned BUBBLES = 10;

constexpr std::string_view POPUP = R"(
    <popup name="rooms_double_coins" mode="relative" x="14" y="296" width="740" height="688" digits_prefix="s_"
           entrance_effect="pump">
        <object name="rooms_double_coins" x="0" y="0" width="740" height="688"/>
        <object name="exit" type="exit_button" x="577" y="66" width="111" height="113"/>
        <object name="getcoins" type="rewarded_video_button" rewarded_numeric_field="coins_price" pump="true"
                x="155.5" y="610" width="429" height="158"/>
        <object name="coins_price" type="numeric" values="10,15,20" pump="true" digits_prefix="m_"
                x="400" y="634" width="120" height="102"/>
        <object name="points" type="numeric" color="0x7d4238" x="375" y="246" width="110" height="50"/>
        <object name="done" type="exit_button" image="backgrounds/done.png" fill="false"
                x="220.5" y="602" width="309" height="140"/>
    </popup>)";

bool IsItem(const std::string& position, const Xml& xml) {
    return position.find(xml.attribute("item_prefix")) != std::string::npos;
}

std::vector<Rect> ItemRects(const AssetsPositionerInfo& positioner, const Xml& xml) {
    std::vector<Rect> rects;
    for (const std::string& name : positioner.OrderedPositionNames()) {
        if (!IsItem(name, xml)) continue;
        const AssetDimensions& dim = positioner.GetAssetPosition(name)->dim.RequireSize();
        rects.push_back({dim.x, dim.y, dim.width, dim.height});
    }
    return rects;
}

std::vector<std::string> StillObjects(const AssetsPositionerInfo& positioner, const Xml& xml) {
    std::vector<std::string> names = positioner.OrderedPositionNames();
    std::erase_if(names, [&xml](const std::string& name) { return IsItem(name, xml); });
    return names;
}

}  // namespace

RoomActivity::RoomActivity(const Xml& xml)
    : RoomActivity(xml, std::make_unique<AssetsPositionerInfo>(Required(xml, "positioner"))) {}

RoomActivity::RoomActivity(const Xml& xml, std::unique_ptr<AssetsPositionerInfo> positioner)
    : ObjectsOrginizationActivity(xml, ItemRects(*positioner, xml)),
      positioner_(std::move(positioner)),
      stillObjects_(StillObjects(*positioner_, xml)),
      itemMatchParticle_(needs().Particles(xml.attribute("folder") + "/particles/item_match")),
      feedbackAtlas_(needs().Sheet(xml.attribute("folder") + "/feedback")) {
    CorrectDropHandler = [this](const DisplayPtr& object) { OnCorrectDrop(object); };
}

void RoomActivity::InitialDisplayObjects() {
    dropCoins_ = 0;
    ObjectsOrginizationActivity::InitialDisplayObjects();
    AddStillObjects();

    coinsCounter_ = CoinsCounter::create();
    PlaceCoinsCounter(*coinsCounter_);
    layer().addChild(coinsCounter_);
}

/// The first one ends up in front.
void RoomActivity::AddStillObjects() {
    for (const std::string& name : stillObjects_) {
        const ImagePtr image = sheet_.MakeImage(name);
        image->touchable = false;
        positioner_->AssignObjectToSprite(name, image, layer());
        layer().addChildAt(image, ABOVE_BACK_BUTTON);
    }
}

void RoomActivity::OnCorrectDrop(const DisplayPtr& object) {
    itemMatchParticle_.Animate(juggler(), object, SPARKLE_SECONDS, {.animateOnStage = true});
    if (const auto& sparkle = itemMatchParticle_.ParticleSystem()) Scaled(sparkle);
    dropCoins_ += coinsCounter_->flyCoinsPercent({0.8, 0.21}, object->bounds().centre());
}

void RoomActivity::ActivityIsDone() {
    completeSound_.Play();
    const AtlasPtr coins = GameUtils::instance()->CoinsAtlas();
    bubbles_.emplace(juggler(), run(), coins, coins ? BUBBLES : 0, coinsCounter_,
                     OrGiveUp([this] { ShowFeedback(); }));
    bubbles_->Start({0, 8, 2, 0});
}

void RoomActivity::ShowFeedback() {
    const unsigned coins = dropCoins_ + bubbles_->CollectedCoins();
    popup_.Show(run(), {"rooms", Xml::parse(POPUP), feedbackAtlas_.atlas(), coinsCounter_, coins},
                [this] { ObjectsOrginizationActivity::ActivityIsDone(); });
}

/// The bubbles wait for the answer, so that no popup opens over the question.
void RoomActivity::BackButtonClicked() {
    ExitDialog::Show(run(), [this] { Leave(); });
}

void RoomActivity::Stopped() {
    ObjectsOrginizationActivity::Stopped();
    positioner_->RemoveObjectsFromParent(true);
    popup_.Close();
    bubbles_.reset();
    coinsCounter_ = nullptr;
}

}  // namespace game::rooms
