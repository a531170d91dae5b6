/*
 * Draws numbers, indexes and samples from the loop's random source. Ranges scale and floor a draw;
 * samples fill a pool of candidates and take from it by RandomIndex. The range functions meet an
 * excluded value by drawing again, while GetRandomIndexes leaves it out of the pool.
 */
#include "framework/base/utils/Random.h"

#include <algorithm>
#include <cmath>

#include "engine/host/Loop.h"

namespace game::Utils {

namespace {

double Draw() { return engine::Loop::current().random(); }

/// Draws until one may stand. When luck fails, every value has its turn; when none is left, the last one
/// stands.
template <class Refused>
double DrawUntil(double min, double max, Refused refused) {
    double drawn = RandomRange(min, max);
    for (int i = 0; i < 100 && refused(drawn); ++i) drawn = RandomRange(min, max);
    // Tries min, min + 1 and so on. The limit max + 1 reaches all that RandomRange can give: 0.5
    // to 2 includes 2.5.
    for (double value = min; value < max + 1 && refused(drawn); ++value) drawn = value;
    return drawn;
}

template <class T>
std::vector<T> PickFrom(std::vector<T> pool, int count, bool repeats) {
    std::vector<T> picked;
    // Ends early when the pool runs dry: 5 of 3 without repeats gives 3. A count of 0 or less
    // gives none.
    while (static_cast<int>(picked.size()) < count && !pool.empty()) {
        const auto taken = pool.begin() + static_cast<std::ptrdiff_t>(RandomIndex(pool.size()));
        picked.push_back(*taken);
        if (!repeats) pool.erase(taken);
    }
    return picked;
}

}  // namespace

double RandomRange(double min, double max, double exclude) {
    // From 1 to 3 the draw is scaled by 3 and floored to 0, 1 or 2. DrawUntil relies on this
    // branch, which doesn't call it back.
    if (exclude == -1) return min + std::floor(Draw() * (max - min + 1));
    return DrawUntil(min, max, [exclude](double drawn) { return drawn == exclude; });
}

double RandomRangeUnique(double min, double max, const std::vector<int>& excludeNumbers) {
    return DrawUntil(min, max, [&](double drawn) {
        return std::find(excludeNumbers.begin(), excludeNumbers.end(), drawn) != excludeNumbers.end();
    });
}

std::vector<double> PickFromRandomRange(int count, double from, double to, bool repeats) {
    std::vector<double> pool;
    for (double value = from; value <= to; ++value) pool.push_back(value);
    return PickFrom(std::move(pool), count, repeats);
}

std::vector<unsigned> GetRandomIndexes(unsigned maxIndex, int count,
                                       const std::vector<unsigned>& excludedIndexes, unsigned minIndex,
                                       bool enableRepetition) {
    std::vector<unsigned> pool;
    for (unsigned index = minIndex; index <= maxIndex; ++index) {
        if (std::find(excludedIndexes.begin(), excludedIndexes.end(), index) == excludedIndexes.end()) {
            pool.push_back(index);
        }
    }
    return PickFrom(std::move(pool), count, enableRepetition);
}

// A count of 0 gives 0, which is no index: check for an empty list first.
std::size_t RandomIndex(std::size_t count) { return static_cast<std::size_t>(Draw() * double(count)); }

}  // namespace game::Utils
