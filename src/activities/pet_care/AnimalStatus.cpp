#include "activities/pet_care/AnimalStatus.h"

#include <algorithm>
#include <cmath>

namespace game::pet_care {

namespace {

using Bytes = engine::Value::Bytes;

constexpr double CARE_LASTS_MS = 3 * 60 * 60 * 1000;
constexpr double CLEAN_PART = 0.7;  // of that time
constexpr double FULL = 100, MEAL = 20;

/// From 0 to 1. What lies ahead of a clock that was set back has just happened.
double PartGone(AnimalStatus::Time since, double now) {
    return since ? std::clamp((now - *since) / CARE_LASTS_MS, 0.0, 1.0) : 1;
}

// Numbers have their highest byte first.
void PutNumber(Bytes& bytes, std::uint64_t number, int size) {
    while (size-- > 0) bytes.push_back(static_cast<std::uint8_t>(number >> (8 * size)));
}

void PutText(Bytes& bytes, const std::string& text) {
    PutNumber(bytes, text.size(), 2);
    bytes.insert(bytes.end(), text.begin(), text.end());
}

void PutTime(Bytes& bytes, AnimalStatus::Time time) {
    PutNumber(bytes, time.has_value(), 1);
    if (time) PutNumber(bytes, static_cast<std::uint64_t>(std::llround(*time)), 8);
}

/// Reads zeros beyond the end, and tells afterwards whether it was there.
struct Reader {
    const Bytes& bytes;
    std::size_t place = 0;

    std::uint64_t Number(int size) {
        std::uint64_t number = 0;
        for (; size > 0; --size, ++place) number = number << 8 | (place < bytes.size() ? bytes[place] : 0);
        return number;
    }
    std::string Text() {
        std::string text(Number(2), ' ');
        for (char& letter : text) letter = static_cast<char>(Number(1));
        return text;
    }
    AnimalStatus::Time Time() {
        if (Number(1) == 0) return {};
        return static_cast<double>(static_cast<std::int64_t>(Number(8)));
    }
    bool IsAtEnd() const { return place == bytes.size(); }
};

}  // namespace

double AnimalStatus::WashLevel(double now) const { return FULL * (1 - PartGone(washLastTime, now)); }

double AnimalStatus::FoodLevel(double now) const {
    const double gone = PartGone(eatLastTime, now);
    if (eatCount == 0) return FULL * (1 - gone);
    return std::min(FULL, MEAL * (eatCount - std::floor(gone * eatCount)));
}

bool AnimalStatus::IsClean(double now) const { return PartGone(washLastTime, now) <= CLEAN_PART; }

bool AnimalStatus::AreMealsOver(double now) const { return eatLastTime && PartGone(eatLastTime, now) >= 1; }

Bytes AnimalStatus::Write() const {
    Bytes bytes;
    for (const std::string& item : {hat, buckle, glasses}) PutText(bytes, item);
    for (const Time& time : {washLastTime, eatLastTime}) PutTime(bytes, time);
    PutNumber(bytes, eatCount, 4);
    return bytes;
}

std::optional<AnimalStatus> AnimalStatus::Read(const Bytes& bytes) {
    Reader in{bytes};
    AnimalStatus status{in.Text(), in.Text(), in.Text(), in.Time(), in.Time()};
    status.eatCount = static_cast<std::uint32_t>(in.Number(4));
    if (!in.IsAtEnd()) return {};
    return status;
}

}  // namespace game::pet_care
