/*
 * Counts the moves of soaping, rinsing and drying, and turns the counts into stretches of one bar:
 * 0 to 35, 35 to 70 and 70 to 100.
 */
#include "activities/pet_care/BathRules.h"

#include <algorithm>
#include <numeric>

namespace game::pet_care {

namespace {

constexpr double SOAPED = 35, RINSED = 70, DRIED = 100;
constexpr double SOAPED_ENOUGH = 34;
constexpr double BEGUN_FILL_ABOVE = 33;
constexpr double NEARLY_FULL_FILL_BELOW = 30, NEARLY_FULL = 0.9;
constexpr unsigned MOVES_A_DROP = 20;

}  // namespace

void Lather::Rub(const std::vector<bool>& touched) {
    // With ten bubbles a full lather is 200 rubs: from 189 on, begun bubbles fill, and at 195
    // (34.125) the rest do too.
    for (std::size_t i = 0; i < rubs_.size(); ++i) {
        if (touched[i]) {
            rubs_[i] = std::min(rubs_[i] + 1, FULL);
        } else if ((progress() > BEGUN_FILL_ABOVE && rubs_[i] > 0) ||
                   (progress() < NEARLY_FULL_FILL_BELOW && alpha(i) > NEARLY_FULL)) {
            rubs_[i] = FULL;
        }
    }
    if (done()) std::ranges::fill(rubs_, FULL);
}

double Lather::progress() const {
    if (rubs_.empty()) return 0;
    return SOAPED * std::accumulate(rubs_.begin(), rubs_.end(), 0) / static_cast<double>(FULL * rubs_.size());
}

bool Lather::done() const { return progress() >= SOAPED_ENOUGH; }

double Rinse::progress() const { return RINSED - (RINSED - SOAPED) * left(); }

bool Wetness::Move() {
    // The count falls before the test, so the first drop goes at the 20th move, when 200 has
    // become 180.
    if (done() || --countdown_ % MOVES_A_DROP != 0) return false;
    ++dried_;
    return true;
}

double Wetness::progress() const { return RINSED + (DRIED - RINSED) * dried_ / DROPS; }

}  // namespace game::pet_care
