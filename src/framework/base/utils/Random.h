#pragma once

#include <utility>
#include <vector>

namespace game::Utils {

/// min + a whole number, up to max: fractional bounds give min, min + 1, ... and may pass max.
/// Not `exclude`, unless it is -1 or nothing else is left.
double RandomRange(double min, double max, double exclude = -1);
double RandomRangeUnique(double min, double max, const std::vector<int>& excludeNumbers = {});

/// `count` of the numbers from, from + 1, ... to; without repeats no more than there are.
std::vector<double> PickFromRandomRange(int count, double from, double to, bool repeats = false);

/// `count` of the indexes minIndex ... maxIndex.
std::vector<unsigned> GetRandomIndexes(unsigned maxIndex, int count,
                                       const std::vector<unsigned>& excludedIndexes = {},
                                       unsigned minIndex = 0, bool enableRepetition = false);

/// One of the indexes below `count`.
std::size_t RandomIndex(std::size_t count);

/// A new list in random order; the given one is left empty.
template <class T>
std::vector<T> Shuffle(std::vector<T>& list) {
    std::vector<T> shuffled;
    shuffled.reserve(list.size());
    while (!list.empty()) {
        auto taken = list.begin() + static_cast<std::ptrdiff_t>(RandomIndex(list.size()));
        shuffled.push_back(std::move(*taken));
        list.erase(taken);
    }
    return shuffled;
}

/// Shuffles in place.
template <class T>
void RandomizeArray(std::vector<T>& list) {
    for (std::size_t i = list.size(); i > 1; --i) std::swap(list[RandomIndex(i)], list[i - 1]);
}

}  // namespace game::Utils
