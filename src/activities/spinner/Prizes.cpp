#include "activities/spinner/Prizes.h"

#include <algorithm>

namespace game::spinner {

namespace {

struct Chance {
    Prize prize;
    int first, later;  // in ten thousand turns; whole numbers add up without an error
};

constexpr double ALL_TURNS = 10000;
constexpr Chance CHANCES[SECTORS] = {
    {{100, Prize::gold}, 1500, 3500}, {{10, Prize::gold}, 0, 180},      {{10, Prize::spins}, 0, 2},
    {{1, Prize::spins}, 0, 1200},     {{200, Prize::gold}, 8000, 1000}, {{20, Prize::gold}, 0, 300},
    {{2, Prize::spins}, 0, 1000},     {{3, Prize::spins}, 0, 100},      {{4, Prize::spins}, 0, 50},
    {{500, Prize::gold}, 500, 150},   {{50, Prize::gold}, 0, 2500},     {{5, Prize::spins}, 0, 18},
};

}  // namespace

std::array<Prize, SECTORS> AllPrizes() {
    std::array<Prize, SECTORS> prizes{};
    std::ranges::transform(CHANCES, prizes.begin(), &Chance::prize);
    return prizes;
}

Prize CalcSelectedArc(double draw, bool wasSpinnerUsed) {
    int sum = 0;
    for (const Chance& chance : CHANCES) {
        sum += wasSpinnerUsed ? chance.later : chance.first;
        if (sum / ALL_TURNS > draw) return chance.prize;
    }
    return CHANCES[SECTORS - 1].prize;
}

}  // namespace game::spinner
