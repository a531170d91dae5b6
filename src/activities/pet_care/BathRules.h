#pragma once

#include <cstdint>
#include <vector>

/// How far each step of the bath has come, by counts: sums of fractions would miss their ends.
/// `progress` is the bar's value, which runs from 0 to 100 over all three.
namespace game::pet_care {

/// Twenty rubs show a bubble fully. Near the end, those that were begun fill by themselves.
class Lather {
public:
    explicit Lather(std::size_t bubbles) : rubs_(bubbles) {}

    void Rub(const std::vector<bool>& touched);  // one move of the soap, and the bubbles under it
    double alpha(std::size_t bubble) const { return static_cast<double>(rubs_[bubble]) / FULL; }
    double progress() const;
    bool done() const;

private:
    static constexpr int FULL = 20;
    std::vector<int> rubs_;
};

class Rinse {
public:
    void Move() { countdown_ -= countdown_ > 0; }
    double left() const { return static_cast<double>(countdown_) / MOVES; }  // of lather and mud
    double progress() const;
    bool done() const { return countdown_ == 0; }

private:
    static constexpr int MOVES = 150;
    int countdown_ = MOVES;
};

class Wetness {
public:
    bool Move();  // true: it takes a drop away
    double progress() const;
    bool done() const { return dried_ >= DROPS; }

private:
    static constexpr int DROPS = 14;
    std::uint32_t countdown_ = 200;  // it wraps, so the eleventh drop goes four moves early
    int dried_ = 0;
};

}  // namespace game::pet_care
