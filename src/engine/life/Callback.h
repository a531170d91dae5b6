/*
 * Wraps a function so that it can be called with more arguments than it takes. The constructor
 * finds at compile time how many leading arguments the function accepts, and stores it as it is or
 * in a lambda that passes on just those. An empty pointer or std::function leaves the callback
 * empty, which the conversion to bool tells.
 */
#pragma once

#include <cstddef>
#include <functional>
#include <tuple>
#include <type_traits>
#include <utility>

namespace engine {

/// A function to be told something, which may take fewer arguments than it is told.
template <class... Args>
class Callback {
public:
    Callback() = default;
    Callback(std::nullptr_t) {}

    // Without the constraint this template would match a non-const Callback better than the copy
    // constructor does, and wrap it once more.
    template <class Function>
    requires(!std::is_same_v<std::remove_cvref_t<Function>, Callback>) Callback(Function&& function) {
        // A pointer or std::function may be empty; a function itself and a lambda without captures are there.
        if constexpr (std::is_constructible_v<bool, Function> &&
                      !std::is_function_v<std::remove_reference_t<Function>> &&
                      !std::is_empty_v<std::remove_reference_t<Function>>)
            if (!static_cast<bool>(function)) return;
        constexpr std::size_t taken = takenBy<std::decay_t<Function>, sizeof...(Args)>();
        if constexpr (taken == sizeof...(Args))
            function_ = std::forward<Function>(function);
        else
            function_ = [held = std::forward<Function>(function)](Args... args) mutable {
                callFirst(held, std::forward_as_tuple(args...), std::make_index_sequence<taken>());
            };
    }

    explicit operator bool() const { return static_cast<bool>(function_); }
    // An empty one throws std::bad_function_call here.
    void operator()(Args... args) const { function_(std::forward<Args>(args)...); }

private:
    template <class Function, class All, std::size_t... I>
    static void callFirst(Function& function, All&& all, std::index_sequence<I...>) {
        function(std::get<I>(all)...);
    }

    template <class Function, std::size_t... I>
    static constexpr bool takes(std::index_sequence<I...>) {
        return std::is_invocable_v<Function&, std::tuple_element_t<I, std::tuple<Args...>>...>;
    }

    template <class Function, std::size_t count>
    static constexpr std::size_t takenBy() {
        // Counts down from the full number, so the longest fit wins: told two ints, a function of
        // one int fails with two and is taken with one.
        if constexpr (takes<Function>(std::make_index_sequence<count>())) {
            return count;
        } else {
            static_assert(count > 0, "the callback takes something else than it is told");
            return takenBy<Function, count - 1>();
        }
    }

    std::function<void(Args...)> function_;
};

}  // namespace engine
