#include "activities/dishes/Story.h"

#include "activities/common/NamedContainer.h"
#include "activities/common/Placing.h"
#include "activities/dishes/Lettering.h"

namespace game::dishes {

namespace {

constexpr std::string_view CHILD_SAYS = "  Mom help me\n      please\nwash the dishes";
constexpr std::string_view MOM_SAYS = " How do you\n want to wash\n     them?";

// Design units.
constexpr Point CHILD_CLOUD = {340, 440}, MOM_CLOUD = {123, 0}, TEXT_IN_CLOUD = {30, 90},
                PICTURE_IN_CLOUD = {101, 23};
constexpr double BLANK = 10, LINE_GAP = 20;

constexpr double TEXT_SHARE = 0.75;  // of the cloud's width
constexpr double STAY_SECONDS = 2, CLOUD_FADE_SECONDS = 1;

}  // namespace

Story::Story(const Kit& kit, AnimationJuggler& clock, Container& layer, std::function<void()> onTold)
    : kit_(kit), clock_(clock), onTold_(std::move(onTold)) {
    scene_->name = "story";
    layer.addChild(scene_);
    AddKitchen();
    clock_.loop(typing_, kit_.typewriter);
    Say("child", CHILD_SAYS, CHILD_CLOUD, [this] { AddMomText(); });
    tracker_.StartTracking(scene_);
}

Story::~Story() { scene_->dispose(); }

void Story::AddKitchen() {
    scene_->addChild(OverStage(kit_.storyBackground.MakeImage()));
    kit_.storyWall.Show(clock_, life_, *scene_);
    ShowInRoom(kit_.storyFloor, clock_, life_, *scene_);
}

void Story::Say(const std::string& speaker, std::string_view text, Point place,
                std::function<void()> onTyped) {
    const ImagePtr picture = InRoom(kit_.atlas.MakeImage("cloud"), place);
    const ContainerPtr letters = TextSpriteGenerator(CharsTextures(kit_.atlas), text, BLANK, LINE_GAP);
    FitWidth(*letters, TEXT_SHARE * picture->width());
    letters->setPlace(picture->x() + TEXT_IN_CLOUD.x * DesignScale(),
                      picture->y() + TEXT_IN_CLOUD.y * DesignScale());

    const ContainerPtr cloud = NamedContainer(speaker + "_cloud");
    cloud->addChild(picture);
    if (const std::string meant = speaker + "_means"; kit_.atlas.has(meant))
        cloud->addChild(InRoom(kit_.atlas.MakeImage(meant),
                               {place.x + PICTURE_IN_CLOUD.x, place.y + PICTURE_IN_CLOUD.y}));
    cloud->addChild(letters);
    scene_->addChild(cloud);
    clouds_.push_back(cloud);

    TweenTextAlpha(clock_, telling_, *letters, [this, cloud, onTyped] {
        clock_.tween(telling_, *cloud, CLOUD_FADE_SECONDS).alpha(0).delay(STAY_SECONDS).then([cloud] {
            cloud->dispose();
        });
        onTyped();
    });
}

void Story::AddMomText() {
    Say("mom", MOM_SAYS, MOM_CLOUD, [this] { End(); });
}

void Story::SkipFlow() {
    telling_.end();
    for (const ContainerPtr& cloud : clouds_) cloud->dispose();
    End();
}

void Story::End() {
    typing_.end();
    tracker_.StopTracking();
    onTold_();
}

}  // namespace game::dishes
