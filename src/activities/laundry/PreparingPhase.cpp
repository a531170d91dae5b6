#include "activities/laundry/PreparingPhase.h"

#include "activities/laundry/Rules.h"

namespace game::laundry {

namespace {

constexpr double NOSE = 165;                            // of the board's picture: nothing is laid there
constexpr double ZONE_WIDTH = 0.76, ZONE_HEIGHT = 0.3;  // of the board's
constexpr double LAID_SHARE = 0.05;                     // of the garment

}  // namespace

PreparingPhase::PreparingPhase(const Household& house, Layout& room, const Wash& wash, Laid onLaid)
    : Phase(house), onLaid_(std::move(onLaid)) {
    room.Show(life(), *sprite_, Basket::Parts());
    board_ = room["ironing board"];
    theBasket_ = std::make_shared<Basket>(life(), room, wash.kind, house_.basketFullMask);
    sprite_->addChild(theBasket_);
    for (const std::string& garment : wash.garments) {
        Piece& piece = pieces_.emplace_back(life(), room, *theBasket_->content, Renamed(garment, "ironed"));
        theBasket_->Toss(*piece.image, 0.3);
        piece.Track([this](Piece& held) { beforeIroningStartDrag(held); },
                    [this](Piece& dropped) { BeforeIroningClothesStopDrag(dropped); });
    }
    ShowBeforeIroningHint();
}

void PreparingPhase::ShowBeforeIroningHint() const {
    if (std::ranges::any_of(pieces_, &Piece::isHeld)) return;
    const Rect board = board_->bounds();
    house_.ShowMoveHint(house_.Below(theBasket_->place.centre()),
                        house_.Below({board.x + 0.6 * board.width, board.y + 0.13 * board.height}), 1.5, 3);
}

void PreparingPhase::beforeIroningStartDrag(Piece& piece) {
    house_.StopHandHint();
    sprite_->addChild(piece.image);
}

void PreparingPhase::BeforeIroningClothesStopDrag(Piece& piece) {
    const Rect board = board_->bounds();
    const Rect zone = {board.x + NOSE * board_->scaleX(), board.y, ZONE_WIDTH * board.width,
                       ZONE_HEIGHT * board.height};
    if (!IsCovered(piece.image->bounds(), zone, LAID_SHARE)) {
        house_.sounds.incorrectDrop.Play();
        piece.GoBack();
        theBasket_->content->addChild(piece.image);
        return ShowBeforeIroningHint();
    }
    house_.sounds.correctDrop.Play();
    Wash wash = {theBasket_->kind, {piece.image->name}};
    for (Piece& each : pieces_) {
        each.StopTracking();
        if (&each != &piece) wash.garments.push_back(each.image->name);
    }
    const Laid onLaid = onLaid_;  // it may end this phase
    onLaid(wash);
}

}  // namespace game::laundry
