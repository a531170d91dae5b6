#pragma once

#include <deque>
#include <optional>

#include "activities/whack_levels/AnimalCharacter.h"
#include "activities/whack_levels/CollectibleCoin.h"
#include "activities/whack_levels/Effects.h"
#include "framework/stage/widgets/HintManager.h"

namespace game::whack_levels {

/// The clock that gives more time. It comes up twice in a play, over all of its levels.
struct TimePowerup {
    static constexpr double TIME_TO_ADD = 5;

    bool IsUsable() const { return isFree && clockCounter > 0; }

    int clockCounter = 2;
    bool isFree = true;
};

/// The seven holes of one level, what stands in them, and what a tap does to it.
class Board {
public:
    static constexpr int HOLES_NUM = 7;
    static constexpr unsigned THUNDER_BLUE = 0x1E97D1;

    /// What lasts longer than a level.
    struct Shared {
        const Supplies& supplies;
        AnimalsPool& pool;
        Effects& effects;
        TimePowerup& timePowerup;
        Clock &juggler, &mainJuggler;  // the stars move on the latter
        Point coinsCounter;
    };
    struct Handlers {
        std::function<void(const Kind&)> struck;  // once for each character, by either hammer
        std::function<void(int)> scored;
        std::function<void()> lifeLost;
        std::function<void(int value, bool endsToturial)> coinCollected;
        std::function<void()> clockCollected;
        std::function<Point()> starCaught;  // answers where it flies
        std::function<void()> starLanded;
    };
    Board(const Shared& shared, Handlers handlers, Container& layer);
    ~Board();

    std::optional<int> GetFreeHole() const;  // by luck: it may miss one
    void AddAnimal(int hole, const Kind& kind);
    void AddToturialAnimal(int hole);  // it waits, and then its coin does, with a hand that points
    void AddClock(int hole);
    void AddStar(int hole);
    bool HasStar() const { return star_ != nullptr; }
    void LandStar() const { starFlight_.finish(); }  // one that was tapped and is still on its way

    void OnTouch(Point point);
    void LandBlows();    // those that are on their way were in time
    void DefuseBombs();  // those that were hit already cost nothing any more
    void ShowHand(bool shown);

    /// All characters freeze for that long. Then they are gone, and moles have left their coins.
    void KillAllAnimals(double seconds, std::function<void()> onCleared);

private:
    enum class Holds { nothing, animal, coin, clock, star };
    struct Spot {
        explicit Spot(Hole itsHole) : hole(std::move(itsHole)) {}

        const Hole hole;
        Holds holds = Holds::nothing;
        std::unique_ptr<AnimalCharacter> animal;
        bool isHit = false, isCounted = false;
        bool costsLife = false;  // later: of a bomb that was hit
        DisplayPtr pickUp;       // the coin or the clock
        Scope stay{nullptr};     // of what stands in it
        Tween blow;              // of the hammer that comes down on it
    };

    Tween Raise(Spot& spot, const Kind& kind, double seconds);
    ImagePtr PutOnHole(Spot& spot, const char* picture, double scale);
    void PointAt(const Spot& spot);
    void Empty(Spot& spot);

    Spot* GetClickedHole(Point point);
    void HandleClickedAnimal(Spot& spot);
    void animalDied(Spot& spot);
    void Count(Spot& spot);
    void CheckExtraCoin(Spot& spot);
    void HandleClickedCoin(Spot& spot);
    void RemoveClock(Spot& spot);
    void HandleClickedStar(Spot& spot);
    void OnCurrentStarFinished(Spot& spot);

    const Shared shared_;
    const Handlers handlers_;
    const ContainerPtr layer_ = std::make_shared<Container>();
    std::deque<Spot> spots_;
    ImagePtr star_;
    Tween starFlight_;
    std::optional<HintManager> hintManager_;  // in the tutorial
    Scope thunder_{nullptr};
};

}  // namespace game::whack_levels
