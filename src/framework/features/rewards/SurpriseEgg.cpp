#include "framework/features/rewards/SurpriseEgg.h"

#include <numbers>

#include "framework/base/utils/Required.h"
#include "framework/features/info/GameInfo.h"
#include "framework/stage/display/Display.h"

namespace game {

namespace {

constexpr double CRACKS_PER_SECOND = 2;
constexpr double TOY_SIZE = 0.8;  // of the egg's
constexpr double LID_ANGLE = std::numbers::pi / 4;

// In seconds.
constexpr double SHINE_TURN = 5;
constexpr double LIFTING = 1, APPEARING = 2, FLYING = 2, RESTING = 3;

void Centre(DisplayObject& object, Point centre) {
    object.setPlace(centre.x - object.width() / 2, centre.y - object.height() / 2);
}

}  // namespace

ImagePtr SurpriseEgg::Picture(const AtlasPtr& atlas, const std::string& name) {
    if (!atlas) throw Error("The sheet of the surprise egg is not loaded");
    const ImagePtr picture =
        Utils::CreateImage(RequiredPicture(*atlas, name, "The sheet of the surprise egg"), 0, 0);
    picture->name = name;
    return picture;
}

SurpriseEgg::SurpriseEgg(Clock& clock, AtlasPtr atlas, DisplayPtr icon)
    : clock_(clock),
      atlas_(std::move(atlas)),
      icon_(std::move(icon)),
      lid_(Picture(atlas_, "zuroda_half_2")),
      shell_(Picture(atlas_, "zuroda_half_1")) {
    touchable = false;
    const Stage& stage = Loop::current().stage();
    const Point centre{stage.stageWidth() / 2, stage.stageHeight() / 2};

    const auto whole = std::make_shared<Clip>(
        RequiredPictures(*atlas_, "kg_1", "The sheet of the surprise egg"), CRACKS_PER_SECOND);
    whole->setLoop(false);
    whole->setScale(GameInfo::gloablGameInfo().scale());
    Centre(*whole, centre);
    whole->lastFrameShown.listen(life(), [this](Clip& clip) { Open(clip); });
    addChild(whole);
    AddShine(centre);
    clock_.add(life(), *whole);
}

void SurpriseEgg::AddShine(Point centre) {
    const ImagePtr shine = Picture(atlas_, "shine_star");
    Utils::AlignPivots(*shine);
    shine->setPlace(centre.x, centre.y);
    addChild(shine);
    clock_.tween(life(), *shine, SHINE_TURN).rotation(2 * std::numbers::pi).repeat(0).reverse();
}

void SurpriseEgg::Open(DisplayObject& whole) {
    const Rect place = whole.bounds();
    whole.dispose();

    const int toy = 1 + static_cast<int>(Loop::current().random() * TOYS);
    toy_ = Toy(atlas_, toy);
    const bool isWide = toy_->width() > toy_->height();
    toy_->setScale(toy_->scale() * TOY_SIZE *
                   (isWide ? place.width / toy_->width() : place.height / toy_->height()));
    Centre(*toy_, place.centre());
    toy_->setAlpha(0);
    addChild(toy_);

    for (const ImagePtr& half : {lid_, shell_}) {
        half->setWidth(place.width);
        half->setHeight(place.height);
        half->setPlace(place.x, place.y);
        addChild(half);
    }
    Utils::AlignPivots(*lid_, "right", "top");

    clock_.tween(life(), *lid_, LIFTING).rotation(LID_ANGLE);
    clock_.tween(life(), *toy_, APPEARING).delay(LIFTING).alpha(1);
    clock_.call(life(), LIFTING + APPEARING, [this] { FlyToIcon(); });
    clock_.call(life(), LIFTING + APPEARING + FLYING + RESTING, [this] {
        toy_->dispose();
        emptied.tell();
    });
    opened.tell(toy);
}

void SurpriseEgg::FlyToIcon() {
    const double shrunk = icon_->width() / 2 / toy_->width();
    const Point goal = icon_->bounds().centre();
    clock_.tween(life(), *toy_, FLYING)
        .scale(shrunk)
        .alpha(0)
        .x(goal.x - toy_->width() * shrunk / 2)
        .y(goal.y - toy_->height() * shrunk / 2);
}

}  // namespace game
