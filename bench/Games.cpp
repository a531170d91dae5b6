#include "Games.h"

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <fstream>
#include <iostream>
#include <sstream>

#include "engine/data/Xml.h"
#include "racing/VMain.h"
#include "tools/play/WayFinder.h"
#include "tools/player/Player.h"

namespace bench {

using namespace engine;
using namespace tools;

namespace {

constexpr int roundsASecond = 60;
constexpr int roundsAPicture = 15;  // without a graphics card, drawing them all would take half an hour
constexpr double megabyte = 1e6;

double now() {
    using namespace std::chrono;
    return duration<double, std::milli>(steady_clock::now().time_since_epoch()).count();
}

std::vector<std::string> allCards(const Loop& loop) {
    std::ostringstream text;
    text << std::ifstream(loop.device().application / "data.xml").rdbuf();
    const Xml data = Xml::parse(text.str());
    std::vector<std::string> cards;
    for (const Xml& card :
         data.child("scenes").child("activity_selection_scene").child("app_sections").children("section"))
        cards.push_back(card.attribute("id"));
    return cards;
}

/// Answers the milliseconds from the tap to the game's first picture. Here a round follows the last at once;
/// in a window none is shorter than a sixtieth of a second.
double open(Loop& loop, WayFinder& way, const std::string& card) {
    way.GoToGames();
    double waited = 0, last = now();
    bool drawn = false;
    Scope watching(nullptr);
    loop.stage().frame.listen(watching, [&loop, &waited, &last, &drawn, &watching] {
        const double before = std::exchange(last, now());
        if (WayFinder::IsAtGames()) return;
        waited += std::max(last - before, 1000.0 / roundsASecond);
        if (drawn) return watching.end();
        drawn = WayFinder::RunningActivity() != nullptr;
        if (drawn) loop.drawNextRound();
    });
    way.Open(card);
    return waited;
}

struct Figures {
    double opening = 0;
    double own = 0, worst = 0;  // the sum is of the rounds that were drawn
    double stall = 0;  // the worst undrawn round with the driver's time: a dialog's sheet is handed to it
    int pictures = 0, drawCalls = 0;
    double textureBytes = 0, memoryBytes = 0;

    void add(const Loop::Statistics& round, bool drawn) {
        worst = std::max(worst, round.ownMilliseconds);
        textureBytes = std::max(textureBytes, round.textureBytes);
        memoryBytes = std::max(memoryBytes, round.memoryBytes);
        if (!drawn) {
            stall = std::max(stall, round.ownMilliseconds + round.driverMilliseconds);
            return;
        }
        ++pictures;
        own += round.ownMilliseconds;
        drawCalls = std::max(drawCalls, round.drawCalls);
    }
};

/// A child that finds the way out is brought back.
Figures play(Player& player, WayFinder& way, const std::string& card, int seconds) {
    Loop& loop = player.loop();
    Figures figures{.opening = open(loop, way, card)};
    int turns = 0;
    bool drawn = false;
    const auto measure = [&] {
        if (!WayFinder::RunningActivity()) return false;
        figures.add(loop.statistics(), drawn);
        drawn = turns++ % roundsAPicture == 0;
        if (drawn) loop.drawNextRound();
        return true;
    };
    for (const double end = loop.milliseconds() + 1000 * seconds; loop.milliseconds() < end;) {
        if (!WayFinder::RunningActivity()) way.Open(card);
        player.wild((end - loop.milliseconds()) / 1000, measure);
    }
    return figures;
}

void print(const std::string& card, const Figures& figures) {
    std::printf("%-28s %8.0f %8.2f %8.1f %8.1f %6d %12.0f %10.0f\n", card.c_str(), figures.opening,
                figures.own / std::max(1, figures.pictures), figures.worst, figures.stall, figures.drawCalls,
                figures.textureBytes / megabyte, figures.memoryBytes / megabyte);
    std::fflush(stdout);
}

}  // namespace

void games(Loop& loop, int seconds, std::vector<std::string> cards) {
    if (cards.empty()) cards = allCards(loop);
    const game::VMain app;
    Player player(loop, std::cerr);
    WayFinder way(player);
    player.waitFor("play_control");
    std::printf("%-28s %8s %8s %8s %8s %6s %12s %10s\n", "card", "open ms", "mean ms", "worst ms", "stall ms",
                "calls", "textures MB", "memory MB");
    for (const bool first : {true, false}) {
        double most = 0;
        for (const std::string& card : cards) {
            const Figures figures = play(player, way, card, seconds);
            if (first) print(card, figures);
            most = std::max(most, figures.memoryBytes);
        }
        way.GoToGames();
        loop.picture();  // the driver lets go of textures when it has drawn
        std::printf("memory after all games %s: %.0f MB; %.0f MB at most on the way\n",
                    first ? "once" : "twice", loop.statistics().memoryBytes / megabyte, most / megabyte);
        std::fflush(stdout);
    }
}

}  // namespace bench
