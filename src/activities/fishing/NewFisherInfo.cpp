/*
 * Keeps progress as a list of texts, level and stars, under one key of a named store, and reads it
 * afresh on each call instead of caching it. Ranks are found by position: the entry of level n is
 * at index n - 1. Since OpenLevel appends at the end, levels must be opened in order from 1.
 */
#include "activities/fishing/NewFisherInfo.h"

#include "engine/files/Store.h"
#include "framework/Common.h"

namespace game::fishing::NewFisherInfo {

namespace {

constexpr const char* KEY = "openedLevelsArray";

Store& TheStore() { return Loop::current().stores().named("NEW_FISHER_INFO"); }

// A value that is absent or not a list reads as no entries.
std::vector<std::string> Read() {
    const Value stored = TheStore().get(KEY);
    std::vector<std::string> entries;
    if (stored.isList())
        for (const Value& entry : stored.asList()) entries.push_back(entry.toText());
    return entries;
}

void Write(const std::vector<std::string>& entries) {
    TheStore().set(KEY, Value::List(entries.begin(), entries.end()));
    TheStore().flush();
}

std::string Entry(int level, int stars) { return std::to_string(level) + "_" + std::to_string(stars); }

// "3_2" gives 2; an entry without an underscore gives 0.
int StarsIn(const std::string& entry) {
    const std::vector<std::string> parts = split(entry, '_');
    return parts.size() < 2 ? 0 : static_cast<int>(numberFrom(parts[1]));
}

}  // namespace

void OpenLevel(int level) {
    std::vector<std::string> entries = Read();
    const auto isIts = [level](const std::string& entry) { return numberFrom(entry) == level; };
    // An entry already there is kept, so opening a level again does not reset its stars.
    if (std::ranges::none_of(entries, isIts)) entries.push_back(Entry(level, 0));
    Write(entries);
}

std::vector<std::string> GetOpenedLevels() {
    const std::vector<std::string> entries = Read();
    // The placeholder makes the size 1, which the map takes as one open level. It is not stored.
    return entries.empty() ? std::vector<std::string>{"newFisher"} : entries;
}

void SaveRank(int level, int stars) {
    std::vector<std::string> entries = Read();
    // Levels outside the list are ignored, and equal or fewer stars write nothing.
    if (level < 1 || level > std::ssize(entries) || stars <= GetRank(level)) return;
    entries[level - 1] = Entry(level, stars);
    Write(entries);
}

int GetRank(int level) {
    const std::vector<std::string> entries = Read();
    return level < 1 || level > std::ssize(entries) ? 0 : StarsIn(entries[level - 1]);
}

int GetTotalRank() {
    int total = 0;
    for (const std::string& entry : Read()) total += StarsIn(entry);
    return total;
}

}  // namespace game::fishing::NewFisherInfo
