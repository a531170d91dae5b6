#include "activities/whack_levels/AnimalHunterInfo.h"

#include "framework/Common.h"

namespace game::whack_levels::AnimalHunterInfo {

namespace {

constexpr const char* SHARED_OBJECT_NAME = "ANIMAL_HUNT_INFO";
constexpr const char* DEFAULT_HAMMER = "hammer1";
constexpr const char *CURRENT = "currentHammer", *OPENED = "openedHammersArray";
constexpr const char *BEST_SCORE = "bestScore", *PLAYED = "played";

Store& Stored() { return Loop::current().stores().named(SHARED_OBJECT_NAME); }

void Write(const char* key, Value value) {
    Stored().set(key, std::move(value));
    Stored().flush();
}

}  // namespace

std::string GetCurrentHammer() {
    const std::string hammer = Stored().get(CURRENT).toText();
    return IsOpened(hammer) ? hammer : DEFAULT_HAMMER;
}

void SetCurrentHammer(const std::string& hammer) { Write(CURRENT, hammer); }

std::vector<std::string> GetOpenedHammers() {
    const Value stored = Stored().get(OPENED);
    if (!stored.isList()) return {DEFAULT_HAMMER};
    std::vector<std::string> hammers;
    for (const Value& hammer : stored.asList()) hammers.push_back(hammer.toText());
    return hammers;
}

bool IsOpened(const std::string& hammer) { return std::ranges::count(GetOpenedHammers(), hammer) > 0; }

void OpenHammer(const std::string& hammer, const std::function<void()>& pay) {
    if (IsOpened(hammer)) return;
    std::vector<std::string> hammers = GetOpenedHammers();
    hammers.push_back(hammer);
    Stored().set(OPENED, Value::List(hammers.begin(), hammers.end()));
    if (pay) pay();
    Stored().flush();
}

int GetBestScore() { return static_cast<int>(Stored().get(BEST_SCORE).toWhole()); }

void SetBestScore(int score) { Write(BEST_SCORE, score); }

bool IsFirstPlay() { return !Stored().has(PLAYED); }

void SetIsFirstPlay() { Write(PLAYED, true); }

}  // namespace game::whack_levels::AnimalHunterInfo
