#include "activities/whack_levels/Board.h"

#include "activities/common/Placing.h"
#include "engine/display/Filter.h"
#include "framework/base/utils/Random.h"
#include "framework/stage/display/Display.h"

namespace game::whack_levels {

namespace {

constexpr int SEARCH_PASSES = 10;
constexpr double TAP_HEIGHT = 1.7;  // of a hole's, from one height above it
constexpr double SLIP_AT = 0.9;     // of a sprinter's rise
constexpr double BLOW_DELAY = Effects::HAMMER_MOVE_DELAY * 3 / 5;
constexpr double DUCK = 0.1, DUCK_SECONDS = 0.15;
constexpr unsigned RED = 0xC1391C;
constexpr double RED_STRENGTH = 0.5, RED_SECONDS = 0.2, STRUCK_STRENGTH = 0.9;
constexpr double CLOCK_RISE_SECONDS = 1;
constexpr double STAR_SCALE = 0.7, STAR_RISE_SECONDS = 1.5, STAR_SECONDS = 3;
constexpr double STAR_FLIGHT_SECONDS = 1.5, STAR_FLIGHT_DEGREES = 1200;

}  // namespace

Board::Board(const Shared& shared, Handlers handlers, Container& layer)
    : shared_(shared), handlers_(std::move(handlers)) {
    const Supplies& supplies = shared.supplies;
    const std::string picture =
        supplies.xml.child("prefixes").attribute("hole") + std::to_string(supplies.garden.number());
    layer_->touchable = false;
    layer.addChild(layer_);
    for (int i = 0; i < HOLES_NUM; ++i)
        spots_.emplace_back(Hole(supplies.main, supplies.holesMatrix, picture, "hole_" + std::to_string(i)))
            .hole.Attach(*layer_);
}

Board::~Board() {
    for (Spot& spot : spots_) Empty(spot);
    Utils::Destroy(star_);
    layer_->dispose();
}

// What comes up

std::optional<int> Board::GetFreeHole() const {
    for (int pass = 0; pass < SEARCH_PASSES; ++pass)
        for (int hole = 0; hole < HOLES_NUM; ++hole)
            if (spots_[hole].holds == Holds::nothing && Utils::RandomRange(0, 9) > 5) return hole;
    return std::nullopt;
}

void Board::AddAnimal(int hole, const Kind& kind) {
    Spot& spot = spots_[hole];
    const double seconds = GetAnimalMoveDelay(kind);
    Raise(spot, kind, seconds).repeat(2).reverse().then([this, hole] { Empty(spots_[hole]); });
    if (kind.IsSprintAnimal() && Utils::RandomRange(1, 10) < 6)
        shared_.juggler.call(spot.stay, SLIP_AT * seconds, [this] { shared_.supplies.sounds.slip.Play(); });
}

void Board::AddToturialAnimal(int hole) {
    hintManager_.emplace(shared_.supplies.main.texture("hand"), 1, NONE, std::nullopt,
                         shared_.effects.layer());
    Raise(spots_[hole], MOLE_1, ANIMAL_MOVE_MAX_DELAY / 2).then([this, hole] { PointAt(spots_[hole]); });
}

void Board::AddClock(int hole) {
    Spot& spot = spots_[hole];
    shared_.timePowerup.isFree = false;
    --shared_.timePowerup.clockCounter;
    spot.holds = Holds::clock;
    spot.pickUp = PutOnHole(spot, "clock", 1);
    spot.pickUp->name = "time_powerup";
    const Tween rise = shared_.juggler.tween(spot.stay, *spot.pickUp, CLOCK_RISE_SECONDS, easeOutBack);
    rise.y(spot.pickUp->y() - spot.pickUp->height() / 2).repeat(2).reverse().then([this, hole] {
        RemoveClock(spots_[hole]);
    });
}

void Board::AddStar(int hole) {
    Spot& spot = spots_[hole];
    spot.holds = Holds::star;
    star_ = PutOnHole(spot, "score_star_full", STAR_SCALE);
    star_->name = "rising_star";
    Utils::AlignPivots(*star_);
    shared_.mainJuggler.tween(spot.stay, *star_, STAR_RISE_SECONDS, easeOutBack)
        .y(star_->y() - star_->height());
    shared_.mainJuggler.call(spot.stay, STAR_SECONDS, [this, hole] { OnCurrentStarFinished(spots_[hole]); });
}

Tween Board::Raise(Spot& spot, const Kind& kind, double seconds) {
    spot.holds = Holds::animal;
    spot.isHit = spot.isCounted = false;
    spot.animal = shared_.pool.GetAnimal(kind);
    spot.animal->AttachToHole(spot.hole);
    return shared_.juggler.tween(spot.stay, spot.animal->GetAnimation(), seconds, easeOutBack).y(0);
}

ImagePtr Board::PutOnHole(Spot& spot, const char* picture, double scale) {
    const Rect hole = spot.hole.GetImage()->bounds();
    const ImagePtr image = Scaled(shared_.supplies.main.MakeImage(picture), scale);
    image->setPlace(hole.centre().x - image->width() / 2, hole.y);
    layer_->addChild(image);
    return image;
}

void Board::PointAt(const Spot& spot) {
    hintManager_->Start();
    hintManager_->Show(spot.hole.GetImage()->bounds().centre());
    hintManager_->Click(1);
}

void Board::DefuseBombs() {
    for (Spot& spot : spots_) spot.costsLife = false;
}

void Board::ShowHand(bool shown) {
    if (hintManager_) shown ? hintManager_->Resume() : hintManager_->Pause();
}

void Board::Empty(Spot& spot) {
    spot.stay.end();
    spot.holds = Holds::nothing;
    if (spot.animal) shared_.pool.PutAnimal(std::move(spot.animal));
    Utils::Destroy(std::exchange(spot.pickUp, nullptr));
}

// Taps

void Board::OnTouch(Point point) {
    Spot* spot = GetClickedHole(point);
    switch (spot ? spot->holds : Holds::nothing) {
        case Holds::animal:
            if (spot->animal->IsHighEnough(spot->hole)) return HandleClickedAnimal(*spot);
            break;
        case Holds::coin:
            return HandleClickedCoin(*spot);
        case Holds::clock:
            shared_.supplies.sounds.timeCollected.Play();
            RemoveClock(*spot);
            return handlers_.clockCollected();
        case Holds::star:
            return HandleClickedStar(*spot);
        case Holds::nothing:
            break;
    }
    shared_.effects.AnimateHammer(point);
}

Board::Spot* Board::GetClickedHole(Point point) {
    for (Spot& spot : spots_) {
        const Rect hole = spot.hole.GetImage()->bounds();
        if (Rect{hole.x, hole.y - hole.height, hole.width, TAP_HEIGHT * hole.height}.contains(point))
            return &spot;
    }
    return nullptr;
}

void Board::HandleClickedAnimal(Spot& spot) {
    if (hintManager_) hintManager_->Stop();
    if (std::exchange(spot.isHit, true)) return;
    const Rect place = spot.animal->place();
    shared_.effects.AnimateHammer({place.centre().x, place.y});
    spot.blow = shared_.juggler.call(spot.stay.anew(), BLOW_DELAY, [this, hit = &spot] { animalDied(*hit); });
    spot.costsLife = spot.animal->kind().role == Kind::bomb;
    if (spot.animal->kind().role == Kind::friendly) handlers_.lifeLost();
}

void Board::LandBlows() {
    for (const Spot& spot : spots_) spot.blow.finish();
}

void Board::animalDied(Spot& spot) {
    Clock& juggler = shared_.juggler;
    const Kind& kind = spot.animal->kind();
    Clip& clip = spot.animal->GetAnimation();
    Count(spot);
    shared_.supplies.sounds.PlayAnimalKickedSound(kind);
    spot.animal->Kick(juggler, spot.stay);
    if (kind.role != Kind::mole) shared_.effects.Flash(RED, RED_STRENGTH, RED_SECONDS);
    juggler.tween(spot.stay, clip, DUCK_SECONDS, easeIn).y(clip.y() + DUCK * clip.height());
    juggler.call(spot.stay, clip.totalTime() / 2, [this, hit = &spot] {
        if (hit->costsLife) handlers_.lifeLost();
    });
    juggler.call(spot.stay, clip.totalTime(), [this, hit = &spot] { CheckExtraCoin(*hit); });
    shared_.effects.ShowHitScore(kind.score, spot.animal->place());
    handlers_.scored(kind.score);
}

void Board::Count(Spot& spot) {
    if (!std::exchange(spot.isCounted, true)) handlers_.struck(spot.animal->kind());
}

void Board::CheckExtraCoin(Spot& spot) {
    const Kind& kind = spot.animal->kind();
    Empty(spot);
    if (kind.role != Kind::mole) return;
    const auto coin =
        std::make_shared<CollectibleCoin>(shared_.supplies, shared_.juggler, kind.IsSprintAnimal() ? 2 : 1);
    spot.holds = Holds::coin;
    spot.pickUp = coin;
    if (!hintManager_)
        return coin->AttachToHole(spot.stay, spot.hole, [this, left = &spot] { Empty(*left); });
    coin->AttachToHole(spot.stay, spot.hole, nullptr);
    PointAt(spot);
}

void Board::HandleClickedCoin(Spot& spot) {
    const auto coin = std::static_pointer_cast<CollectibleCoin>(std::exchange(spot.pickUp, nullptr));
    Empty(spot);
    shared_.effects.AnimateCoin(spot.hole.GetImage());
    shared_.effects.layer()->addChild(coin);  // it flies over the top bar
    coin->Collect(shared_.coinsCounter);
    const bool endsToturial = hintManager_.has_value();
    hintManager_.reset();
    handlers_.coinCollected(coin->GetValue(), endsToturial);
}

void Board::RemoveClock(Spot& spot) {
    shared_.timePowerup.isFree = true;
    Empty(spot);
}

void Board::HandleClickedStar(Spot& spot) {
    shared_.supplies.sounds.timeCollected.Play();
    shared_.effects.layer()->addChild(star_);
    const Point slot = handlers_.starCaught();
    starFlight_ = shared_.mainJuggler.tween(spot.stay.anew(), *star_, STAR_FLIGHT_SECONDS, easeInBack);
    starFlight_.x(slot.x).y(slot.y).scale(STAR_SCALE * DesignScale() / 3);
    starFlight_.rotation(Utils::deg2rad(STAR_FLIGHT_DEGREES)).then([this, left = &spot] {
        OnCurrentStarFinished(*left);
        handlers_.starLanded();
    });
}

void Board::OnCurrentStarFinished(Spot& spot) {
    Empty(spot);
    std::exchange(star_, nullptr)->dispose();
}

// The thor hammer

void Board::KillAllAnimals(double seconds, std::function<void()> onCleared) {
    for (Spot& spot : spots_) {
        if (!spot.animal) continue;
        spot.stay.end();  // also a blow or a reaction that was under way
        if (spot.animal->kind().role == Kind::mole) spot.animal->Kick(shared_.juggler, spot.stay);
        spot.animal->GetAnimation().setFilter(Filter::tint(THUNDER_BLUE, STRUCK_STRENGTH));
    }
    shared_.juggler.call(thunder_, seconds, [this, onCleared] {
        for (Spot& spot : spots_)
            if (spot.animal) Count(spot), CheckExtraCoin(spot);
        onCleared();
    });
}

}  // namespace game::whack_levels
