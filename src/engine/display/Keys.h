#pragma once

#include <functional>
#include <map>
#include <string>
#include <vector>

#include "engine/life/Notice.h"

namespace engine {

struct Key {
    static constexpr int back = 16777238;  // Escape on a desktop
    static constexpr int backspace = 8, enter = 13, end = 35, home = 36, left = 37, up = 38, right = 39,
                         down = 40, del = 46;
    int code = 0;  // a letter's is that of its capital
    bool control = false;
    std::string text{};     // typed, with code 0
    bool consumed = false;  // set by a listener: nobody after it hears the key
};

/// Keys on their way to the application's listeners, told once a round.
class Keys {
public:
    /// Higher priorities first, then in the order in which they came.
    void listen(Scope& scope, int priority, Callback<Key&> callback);

    void press(Key key) { waiting_.push_back(std::move(key)); }
    void forget() { waiting_.clear(); }
    void tell();

private:
    std::map<int, Notice<Key&>, std::greater<>> listeners_;
    std::vector<Key> waiting_;
    long told_ = 0;
};

}  // namespace engine
