// What the standard library of Debian 12's emscripten lacks of C++20, as far as the app uses it. Goes with
// that.
#pragma once

#include <version>

#ifndef __cpp_lib_ranges

#include <algorithm>
#include <charconv>
#include <cstdio>
#include <cstdlib>
#include <functional>
#include <iterator>
#include <memory>

namespace std {

template <class Array>
unique_ptr<Array> make_unique_for_overwrite(size_t size) {
    return unique_ptr<Array>(new remove_extent_t<Array>[size]);
}

/// The shortest one that is read as the same number.
inline to_chars_result to_chars(char* first, char* last, double number, chars_format format) {
    const auto room = static_cast<size_t>(last - first);
    int length = 0;
    for (int digits = 0; digits <= 40; ++digits) {
        length = snprintf(first, room, format == chars_format::fixed ? "%.*f" : "%.*e", digits, number);
        if (strtod(first, nullptr) == number) break;
    }
    return {first + length, {}};
}

namespace ranges {

struct Same {
    template <class Value>
    constexpr Value&& operator()(Value&& value) const {
        return std::forward<Value>(value);
    }
};

template <class Range, class Is, class Part = Same>
constexpr auto find_if(Range&& range, Is is, Part part = {}) {
    return std::find_if(std::begin(range), std::end(range),
                        [&](auto&& each) { return bool(std::invoke(is, std::invoke(part, each))); });
}
template <class Range, class Value, class Part = Same>
constexpr auto find(Range&& range, const Value& value, Part part = {}) {
    return ranges::find_if(
        range, [&](const auto& each) { return each == value; }, part);
}
template <class Range, class Is>
constexpr auto count_if(Range&& range, Is is) {
    return std::count_if(std::begin(range), std::end(range),
                         [&](auto&& each) { return bool(std::invoke(is, each)); });
}
template <class Range, class Value, class Part = Same>
constexpr auto count(Range&& range, const Value& value, Part part = {}) {
    return ranges::count_if(range, [&](const auto& each) { return std::invoke(part, each) == value; });
}
template <class Range, class Is>
constexpr bool any_of(Range&& range, Is is) {
    return ranges::find_if(range, is) != std::end(range);
}
template <class Range, class Is>
constexpr bool none_of(Range&& range, Is is) {
    return !ranges::any_of(range, is);
}
template <class Range, class Is>
constexpr bool all_of(Range&& range, Is is) {
    return ranges::none_of(range, std::not_fn(is));
}
template <class Range, class Other, class Same>
constexpr bool equal(Range&& range, Other&& other, Same same) {
    return std::equal(std::begin(range), std::end(range), std::begin(other), std::end(other), same);
}
template <class Range, class Value>
constexpr void fill(Range&& range, const Value& value) {
    std::fill(std::begin(range), std::end(range), value);
}
template <class Range, class Out>
constexpr void copy(Range&& range, Out out) {
    std::copy(std::begin(range), std::end(range), out);
}
template <class Range, class Out, class Change>
constexpr void transform(Range&& range, Out out, Change change) {
    std::transform(std::begin(range), std::end(range), out,
                   [&](auto&& each) { return std::invoke(change, each); });
}
template <class Range, class Before = std::less<>, class Part = Same>
constexpr void sort(Range&& range, Before before = {}, Part part = {}) {
    std::sort(std::begin(range), std::end(range), [&](const auto& a, const auto& b) {
        return before(std::invoke(part, a), std::invoke(part, b));
    });
}
template <class Range, class Before = std::less<>, class Part = Same>
constexpr void stable_sort(Range&& range, Before before = {}, Part part = {}) {
    std::stable_sort(std::begin(range), std::end(range), [&](const auto& a, const auto& b) {
        return before(std::invoke(part, a), std::invoke(part, b));
    });
}
template <class Range, class Value, class Before = std::less<>, class Part = Same>
constexpr auto lower_bound(Range&& range, const Value& value, Before before = {}, Part part = {}) {
    return std::lower_bound(
        std::begin(range), std::end(range), value,
        [&](const auto& each, const auto& than) { return before(std::invoke(part, each), than); });
}
template <class Range, class Value>
constexpr auto upper_bound(Range&& range, const Value& value) {
    return std::upper_bound(std::begin(range), std::end(range), value);
}
template <class Range>
constexpr auto max(Range&& range) {
    return *std::max_element(std::begin(range), std::end(range));
}

}  // namespace ranges
}  // namespace std

#endif
