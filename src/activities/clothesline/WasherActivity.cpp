#include "activities/clothesline/WasherActivity.h"

#include "activities/common/Placing.h"
#include "activities/common/Taps.h"
#include "activities/common/corners/PlacedButton.h"
#include "framework/base/utils/Random.h"
#include "framework/base/utils/Required.h"

namespace game::clothesline {

namespace {

// Design units.
constexpr double UPPER_ROPE = 200, LOWER_ROPE = 470, ROPE_HEIGHT = 50;
constexpr Point PEG = {45, 60}, BASKET = {291, 297}, MACHINE = {384, 403};
constexpr struct {
    double left, rope;
    double sag;  // of the rope's height
} PEGS[] = {{160, UPPER_ROPE, 0.8},
            {365, UPPER_ROPE, 1},
            {570, UPPER_ROPE, 0.8},
            {211, LOWER_ROPE, 0.8},
            {467, LOWER_ROPE, 0.8}};

constexpr double BASKET_MARGIN = 25.0 / 384, BASKET_FOOT = 125.0 / 128;  // of the stage
constexpr unsigned KINDS_OF_CLOTHES = 30;
constexpr double HANGING_SHARE = 0.5;  // of a peg

// The things in the full basket, from the bottom up.
constexpr double LYING_SCALE = 0.7;
constexpr struct {
    Point centre;
    double turn;
} LYING[] = {
    {{175, 200}, 0.24}, {{117, 192}, -0.21}, {{204, 136}, 0.38}, {{84, 132}, -0.38}, {{146, 124}, 0.14}};

constexpr double END_SECONDS = 4;

Point OnStage(Point size) { return {size.x * DesignScale(), size.y * DesignScale()}; }

}  // namespace

WasherActivity::WasherActivity(const Xml& xml)
    : AnimationInterface(xml.attribute("id"), ANIMATION_HAS_OWN_BACKGROUND),
      sheet_(needs().Sheet(xml, "spritesheet_path")),
      scenery_(needs(), xml.child("scenery")),
      backButton_(RequiredButton(xml, "back_button")),
      correctDrop_(needs().Sound(Required(xml, "correct_drop_file"))),
      incorrectDrop_(needs().Sound(Required(xml, "incorrect_drop_file"))),
      basketTracker_([this](const DisplayPtr& piece) { ClothesStartDrag(piece); },
                     [this](const DisplayPtr& piece) { ClothesStopDrag(piece); }, nullptr, false) {
    basketTracker_.Choose = [this] { return Touched(); };
}

void WasherActivity::Run() {
    layer().addChild(OverStage(sheet_.MakeImage("act_clothes_bg")));
    scenery_.Show(juggler(), run(), layer());
    ShowBackButton();
    ShowRopes();
    ShowBaskets();
    basketTracker_.StartTracking(now_.basketFullMovie);
}

void WasherActivity::Stopped() {
    basketTracker_.StopTracking(true);
    now_ = {};
}

ImagePtr WasherActivity::Add(std::string_view picture, const Rect& place) {
    const ImagePtr image = Stretched(sheet_.MakeImage(picture), place);
    image->touchable = false;
    layer().addChild(image);
    return image;
}

void WasherActivity::ShowBackButton() {
    const AssetDimensions& dim = backButton_.dim;
    OnTap(run(), Add(backButton_.name, {dim.x, dim.y, dim.width, dim.height}), [this] { onAnimComplete(); });
}

void WasherActivity::ShowRopes() {
    const double down = gameInfo().scaleY();
    for (const double rope : {UPPER_ROPE, LOWER_ROPE})
        Add("rope", {0, rope * down, StageWidth(), ROPE_HEIGHT * down});
    const Point size = OnStage(PEG);
    for (const auto& [left, rope, sag] : PEGS) {
        const double top = (rope + sag * ROPE_HEIGHT) * down - size.y / 2;
        Add("p_1", now_.freePegs.emplace_back(Rect{left * gameInfo().scaleX(), top, size.x, size.y}));
    }
}

void WasherActivity::ShowBaskets() {
    const Point basket = OnStage(BASKET), machine = OnStage(MACHINE);
    const double margin = BASKET_MARGIN * StageWidth(), top = BASKET_FOOT * StageHeight() - basket.y;
    Add("washer_opened",
        {(StageWidth() - machine.x) / 2, top + basket.y * 5 / 6 - machine.y, machine.x, machine.y});
    Add("basket_empty", {StageWidth() - margin - basket.x, top, basket.x, basket.y});

    // The clothes lie between the basket and its front.
    Add("basket_empty", {margin, top, basket.x, basket.y});
    now_.clothes = Scaled(std::make_shared<Pile>());
    now_.clothes->name = "clothes";
    now_.clothes->setPlace(margin, top);
    layer().addChild(now_.clothes);
    for (const unsigned kind : Utils::GetRandomIndexes(KINDS_OF_CLOTHES, std::size(LYING), {}, 1)) {
        const ImagePtr piece = sheet_.MakeImage("clt_" + std::to_string(kind));
        piece->tag = now_.clothes->childCount();  // its place
        LayInBasket(piece);
    }
    now_.basketFullMovie = Sized(sheet_.MakeClip("basket_full_", 1), BASKET.x, BASKET.y);
    now_.basketFullMovie->setPlace(margin, top);
    layer().addChild(now_.basketFullMovie);
}

void WasherActivity::LayInBasket(const DisplayPtr& piece) {
    const auto& [centre, turn] = LYING[piece->tag.toWhole()];
    piece->touchable = true;
    piece->setScale(LYING_SCALE);
    piece->setRotation(turn);
    CentreOn(*piece, centre);
    now_.clothes->addChild(piece);
}

/// What the finger came down on, or else the thing on top.
ImagePtr WasherActivity::Touched() const {
    const DisplayObject* const touched =
        now_.clothes->hit(now_.clothes->toOwn(basketTracker_.TouchStartPoint()));
    const int index = touched ? now_.clothes->indexOf(*touched) : now_.clothes->childCount() - 1;
    return std::static_pointer_cast<Image>(now_.clothes->childAt(index));
}

void WasherActivity::ClothesStartDrag(const DisplayPtr& piece) {
    const Point finger = basketTracker_.TouchStartPoint();
    piece->touchable = false;  // the other hand reaches the basket behind it
    Scaled(piece)->setRotation(0);
    piece->setPlace(finger.x - piece->width() / 2, finger.y - piece->height());
    layer().addChild(piece);
    StepBasket(1);
}

void WasherActivity::ClothesStopDrag(const DisplayPtr& piece) {
    const auto peg = std::ranges::find_if(now_.freePegs, [bounds = piece->bounds()](const Rect& free) {
        return SharedArea(free, bounds) > HANGING_SHARE * Area(free);
    });
    if (peg == now_.freePegs.end()) {
        StepBasket(-1);
        incorrectDrop_.Play();
        return LayInBasket(piece);
    }
    Hang(*piece, *peg);
    now_.freePegs.erase(peg);
    if (now_.clothes->children().empty()) {
        basketTracker_.StopTracking();
        ActivityIsDone();
    }
}

void WasherActivity::Hang(DisplayObject& piece, const Rect& peg) {
    correctDrop_.Play();
    piece.setPlace(peg.x + peg.width / 4 - piece.width() / 2, peg.centre().y);
    Add("p_2", peg);
}

void WasherActivity::StepBasket(int frames) const {
    Clip& basket = *now_.basketFullMovie;
    basket.setCurrentFrame(std::clamp(basket.currentFrame() + frames, 0, basket.frameCount() - 1));
}

void WasherActivity::ActivityIsDone() {
    now_.feedbackSound = gameInfo().soundMngr().PlayFeedbackSound();
    juggler().call(run(), END_SECONDS, [this] { onAnimComplete(); });
}

}  // namespace game::clothesline
