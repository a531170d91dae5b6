#include "activities/laundry/SortingPhase.h"

#include "activities/common/Chance.h"
#include "activities/common/Placing.h"
#include "activities/common/Taps.h"
#include "framework/base/utils/Random.h"
#include "framework/stage/display/Display.h"

namespace game::laundry {

namespace {

constexpr int FEWEST = 5, MOST = 8;  // of each colour
constexpr double SLIDE_SECONDS = 0.2, SORTED_SCALE = 0.6;

}  // namespace

SortingPhase::SortingPhase(const Household& house, const Room& room, Chosen onChosen)
    : Phase(house), heap_(room.heap), onChosen_(std::move(onChosen)) {
    room.background.Show(life(), *sprite_);
    heap_.Show(life(), *sprite_);
    room.shelf.Show(life(), *sprite_, Basket::Parts());
    arrow_ = heap_["point_arrow"];
    arrow_->setVisible(false);
    Utils::AlignPivots(*arrow_);

    sprite_->addChild(pile_);
    std::vector<std::string> dealt;
    Deal(Kind::white, dealt);
    Deal(Kind::color, dealt);
    Utils::RandomizeArray(dealt);
    for (const std::string& name : dealt) {
        Piece& piece = pieces_.emplace_back(life(), heap_, *pile_, name);
        piece.Track([this](Piece& held) { ClothesStartDrag(held); },
                    [this](Piece& dropped) { ClothesStopDrag(dropped); });
        piece.StartTweenClotheColor(house_.clock);
    }

    whiteBasket_.basket = std::make_shared<Basket>(life(), room.shelf, Kind::white, house_.basketFullMask);
    coloredBasket_.basket = std::make_shared<Basket>(life(), room.shelf, Kind::color, house_.basketFullMask);
    sprite_->addChild(whiteBasket_.basket);
    sprite_->addChild(coloredBasket_.basket);
}

void SortingPhase::Deal(Kind kind, std::vector<std::string>& dealt) const {
    const auto count = static_cast<std::size_t>(Utils::RandomRange(FEWEST, MOST));
    std::vector<std::string> names = heap_.Names(SetPrefix(kind));
    if (names.empty()) throw Error("<" + heap_.name() + "> has no object \"" + SetPrefix(kind) + "\"");
    Utils::RandomizeArray(names);
    names.resize(std::min(count, names.size()));  // another app's heap may be smaller
    dealt.insert(dealt.end(), names.begin(), names.end());
}

SortingPhase::Side& SortingPhase::SideOf(const Piece& piece) {
    return piece.image->name.starts_with(SetPrefix(Kind::white)) ? whiteBasket_ : coloredBasket_;
}

void SortingPhase::ClothesStartDrag(Piece& piece) {
    basketHint(*SideOf(piece).basket);
    sprite_->addChild(piece.image);
    piece.StopTweenClotheColor();
}

void SortingPhase::basketHint(const Basket& basket) {
    arrow_->setPlace(basket.place.centre().x, basket.place.y - arrow_->height());
    arrow_->setVisible(true);
    sprite_->addChild(arrow_);
    house_.clock.tween(arrowTween_.anew(), *arrow_, 1)
        .y(arrow_->y() + arrow_->height() / 2)
        .repeat(0)
        .reverse();
}

void SortingPhase::ClothesStopDrag(Piece& piece) {
    arrowTween_.end();
    arrow_->setVisible(false);
    if (const auto other = std::ranges::find_if(pieces_, &Piece::isHeld); other != pieces_.end())
        basketHint(*SideOf(*other).basket);  // for the finger that still carries one
    Side& side = SideOf(piece);
    if (piece.image->bounds().overlaps(side.basket->place)) return Accept(piece, side);
    house_.sounds.incorrectDrop.Play();
    piece.GoBack();
    pile_->addChild(piece.image);
    piece.StartTweenClotheColor(house_.clock);
}

void SortingPhase::Accept(Piece& piece, Side& side) {
    house_.sounds.correctDrop.Play();
    piece.StopTracking();
    side.sorted.push_back(piece.image->name);
    const double across = Between(0, 0.2);
    const Point target = side.basket->Inside(across, Between(0.1, 0.3));
    slides_.push_back(
        house_.clock.tween(life(), *piece.image, SLIDE_SECONDS)
            .x(target.x)
            .y(target.y)
            .scale(SORTED_SCALE * DesignScale())
            .then([content = side.basket->content, image = piece.image] { content->addChild(image); }));
    if (whiteBasket_.sorted.size() + coloredBasket_.sorted.size() == pieces_.size()) OfferBaskets();
}

void SortingPhase::OfferBaskets() {
    OnTap(choosing_, whiteBasket_.basket->front, [this] { Choose(whiteBasket_, coloredBasket_); });
    OnTap(choosing_, coloredBasket_.basket->front, [this] { Choose(coloredBasket_, whiteBasket_); });
    const Rect& hinted = (Between(0, 1) > 0.5 ? whiteBasket_ : coloredBasket_).basket->place;
    house_.ShowClickHint({hinted.centre().x, hinted.bottom()});
}

void SortingPhase::Choose(const Side& chosen, const Side& other) {
    choosing_.end();
    house_.StopHandHint();
    for (const Tween& slide : slides_) slide.finish();
    for (const Piece& piece : pieces_) piece.image->touchable = true;  // as parts of the bundle
    chosen.basket->front->touchable = false;
    other.basket->dispose();
    onChosen_(chosen.basket, {chosen.basket->kind, chosen.sorted});
}

}  // namespace game::laundry
