// What we promise about speed, measured. Without words it tells its commands.
#include <algorithm>
#include <chrono>
#include <cmath>
#include <cstdio>
#include <cstdlib>
#include <iostream>
#include <numbers>

#include "Games.h"
#include "engine/display/Image.h"
#include "engine/host/Loop.h"
#include "engine/host/Memory.h"
#include "framework/screens/scenes/GameBase.h"
#include "racing/GameScore.h"
#include "racing/VMain.h"
#include "tools/play/AppCommands.h"
#include "tools/player/Player.h"

using namespace engine;

namespace {

// Both the loop in measure and its two divisions use this, so a change here leaves the printed
// means comparable.
constexpr int rounds = 300;
constexpr double width = 768, height = 1280, size = 32;

/// Four balls on one sheet.
std::vector<TexturePtr> balls() {
    // The sheet is 128 by 32 pixels, a cell of 32 for each ball; the parts below are cut at the
    // same multiples.
    auto sheet = std::make_shared<Bitmap>(int(size) * 4, int(size));
    for (int y = 0; y < sheet->height(); ++y)
        for (int x = 0; x < sheet->width(); ++x) {
            // The distance from the pixel's middle to the middle of its own cell. The remainder
            // makes the shape start anew in each cell: x = 40 counts as 8, which lies 7.5 left of
            // the middle.
            const double away = std::hypot(x % int(size) + 0.5 - size / 2, y + 0.5 - size / 2);
            // Opaque up to 15 pixels from the middle, clear from 16 on, and in between a soft
            // edge: 15.5 away gives 0.5, so an alpha of 127.
            const auto alpha = std::uint32_t(255 * std::clamp(size / 2 - away, 0.0, 1.0));
            const std::uint32_t colours[] = {0xe03030, 0x30a040, 0x3060e0, 0xf0c020};
            sheet->setPixel(x, y, alpha << 24 | (away < 5 ? 0xffffff : colours[x / int(size)]));
        }
    // One texture for the whole sheet. The four parts refer to regions of it, so the images differ
    // in region and not in texture.
    const TexturePtr texture = Texture::from(sheet);
    std::vector<TexturePtr> parts;
    for (int i = 0; i < 4; ++i) parts.push_back(Texture::part(texture, {i * size, 0, size, size}, {}));
    return parts;
}

/// Images in random places, turning about their middles.
std::vector<ImagePtr> scatter(Loop& loop, int count) {
    const auto textures = balls();
    std::vector<ImagePtr> images;
    for (int i = 0; i < count; ++i) {
        images.push_back(std::make_shared<Image>(textures[i % 4]));
        images.back()->setPivot(size / 2, size / 2);
        images.back()->setPlace(loop.random() * width, loop.random() * height);
        loop.stage().addChild(images.back());
    }
    return images;
}

/// Plays the rounds, and prints their means. The driver draws on threads of its own, behind the rounds:
/// reading a picture waits for them.
void measure(const char* name, int count, Loop& loop) {
    using namespace std::chrono;
    // Waits for what the driver still has to draw from the setup, so that it isn't counted in the
    // time taken below.
    loop.picture();
    double own = 0;
    const auto start = steady_clock::now();
    for (int i = 0; i < rounds; ++i) {
        loop.drawNextRound();
        loop.round();
        own += loop.statistics().ownMilliseconds;
    }
    // The driver may still be busy with the last rounds. Without this wait, the clock would stop
    // before their drawing is finished.
    loop.picture();
    const double all = duration<double, std::milli>(steady_clock::now() - start).count();
    std::printf("%s %d: %.2f ms a round, %.2f ms our own\n", name, count, all / rounds, own / rounds);
}

// Balls drift at up to 100 units a second on either axis and turn at up to 3 radians a second, so
// the place and rotation of the images change from round to round.
void pictures(Loop& loop, int count) {
    struct Ball {
        ImagePtr image;
        double speedX, speedY, turn;
    };
    std::vector<Ball> all;
    for (ImagePtr& image : scatter(loop, count))
        all.push_back({image, loop.random() * 200 - 100, loop.random() * 200 - 100, loop.random() * 6 - 3});
    // Declared after the balls and therefore destroyed before them: the listener holds a reference
    // to that vector.
    Scope life(nullptr);
    loop.stage().frame.listen(life, [&all](double seconds) {
        for (Ball& ball : all) {
            Image& image = *ball.image;
            // The speed is pointed at the middle, not merely flipped. At x = -3 the difference is
            // 381 + 6 = 387, so the speed becomes positive; at 770 it is -386, so it becomes
            // negative. A ball still outside a round later keeps its way back in and doesn't
            // tremble at the edge.
            if (image.x() < 0 || image.x() > width)
                ball.speedX = std::copysign(ball.speedX, width / 2 - image.x());
            if (image.y() < 0 || image.y() > height)
                ball.speedY = std::copysign(ball.speedY, height / 2 - image.y());
            image.setPlace(image.x() + ball.speedX * seconds, image.y() + ball.speedY * seconds);
            image.setRotation(image.rotation() + ball.turn * seconds);
        }
    });
    measure("pictures", count, loop);
}

// Tweens of 0.5 to 1.5 seconds go to a random place and back without end, so they stay at work
// through the measured rounds, and their differing lengths keep them out of step.
void tweens(Loop& loop, int count) {
    Scope life(nullptr);
    for (const ImagePtr& image : scatter(loop, count))
        loop.clock()
            .tween(life, *image, 0.5 + loop.random())
            .x(loop.random() * width)
            .y(loop.random() * height)
            .rotation(std::numbers::pi)
            .repeat(0)
            .reverse();
    measure("tweens", count, loop);
}

// Measures moving and regrouping containers that hold no pictures. With 10000 of them the levels
// below the stage hold 10, 100, 1000 and 8890.
void tree(Loop& loop, int count) {
    // Ten to a container, as deep as that goes.
    std::vector<ContainerPtr> containers{loop.stagePtr()};
    for (int i = 0; i < count; ++i) {
        // The list begins with the stage, so children 0 to 9 go on it, 10 to 19 into the first
        // child, and 25 into the second. The parent is always in the list already, since i / 10 is
        // never beyond i.
        Container& parent = *containers[std::size_t(i) / 10];
        auto child = std::make_shared<Container>();
        child->setPlace(loop.random(), loop.random());
        parent.addChild(child);
        containers.push_back(child);
    }
    Scope life(nullptr);
    loop.stage().frame.listen(life, [&containers] {
        for (const ContainerPtr& container : containers) container->setX(container->x() + 0.01);
        // The newest container is taken out and put back, which changes the tree's structure in
        // each round too. Its parent has to be read before the removal. main lets no count below 1
        // through, so this is never the stage itself.
        const ContainerPtr last = containers.back();
        Container& parent = *last->parent();
        last->removeFromParent();
        parent.addChild(last);
    });
    measure("tree", count, loop);
}

/// The first map's road at full speed. The car drives beside it, where nothing can end the race.
void race(Loop& loop, int level) {
    // main has already turned away numbers below 1, so what passes here is 1 to 5 and level - 1 is
    // an index from 0 to 4.
    if (level > 5) throw Error("the first map has five roads");
    const game::VMain app;
    tools::Player player(loop, std::cerr);
    tools::teachApp(player);
    player.waitFor("play_control");
    const game::GameScore score = game::GameScore::Instance();
    score.SetTotalTimeToCompleteStageHeight(0.5);
    score.LevelScoreDictionary().set(level - 1, 0);
    // The commands run strictly in this order, and the waits let a scene arrive before the next
    // tap. The type is spelled out because the list mixes literals with a built string.
    for (const std::string& command : std::initializer_list<std::string>{
             "tap play_control", "wait scene car_selection_scene", "seconds 1", "tap 0",
             "wait scene car_bg_selection_scene", "seconds 1", "tap 0", "wait scene level_selection_scene",
             "seconds 1", "tap " + std::to_string(level - 1), "wait scene play_scene", "seconds 1",
             "tap play_bt", "seconds 1.1"})
        player.command(command);
    player.find("car")->setX(-width);
    player.seconds(3);
    measure("race", level, loop);
}

// Set along with the statics, before main's body, so the figures of start include making the Loop.
const auto processStart = std::chrono::steady_clock::now();

/// In real time. The screen may come no later than the splash lets it: the app is ready before.
void start(Loop& loop, int) {
    const auto passed = [] {
        return std::chrono::duration<double>(std::chrono::steady_clock::now() - processStart).count();
    };
    const game::VMain app;
    tools::Player player(loop, std::cerr);
    double ready = 0;
    Scope life(nullptr);
    loop.stage().frame.listen(life, [&loop, &player, &ready, passed] {
        loop.drawNextRound();
        // Zero means not yet ready, so only the first ready round is recorded. Exists() is asked
        // first because CurrentGame() is of use only when there is a game.
        if (ready == 0 && game::GameBase::Exists() && game::GameBase::CurrentGame().IsGameReady())
            ready = passed();
        if (player.find("play_control")) loop.exit();
    });
    loop.run();
    std::printf("start: %.2f s to the first screen, ready since %.2f s\n", passed(), ready);
}

}  // namespace

int main(int count, char** words) try {
    useLargePages(words);
    // The cards are the words from the third on: "bench games 20 cake frog" gives cake and frog.
    // With fewer words both ends meet and the list is empty, which games takes as all cards.
    const std::vector<std::string> cards(words + std::min(count, 3), words + count);
    const auto games = [&cards](Loop& loop, int seconds) { bench::games(loop, seconds, cards); };
    const struct {
        std::string_view name;
        std::function<void(Loop&, int)> run;
        int usual;
    } benches[] = {{"pictures", pictures, 10000}, {"tweens", tweens, 10000},
                   {"tree", tree, 10000},         {"race", race, 5},
                   {"start", start, 1},           {"games", games, 20}};
    for (const auto& bench : benches) {
        // A word that is no number becomes 0, matches no bench and ends at the usage text.
        const int number = count > 2 ? std::atoi(words[2]) : bench.usual;
        // The count is tested first, since words[1] is null when no command was given.
        if (count < 2 || words[1] != bench.name || number <= 0) continue;
        Options options;
        options.screen = Screen::invisible;
        // A relative path, so the program has to be started from the directory that holds build.
        options.device.application = "build/content";
        options.waitForLoads = bench.name != "start";
        Loop loop(options);
        bench.run(loop, number);
        return 0;
    }
    std::fprintf(
        stderr,
        "bench pictures|tweens|tree N, bench race LEVEL, bench start, bench games [SECONDS [CARD...]]\n");
    return 1;
} catch (const std::exception& problem) {
    std::fprintf(stderr, "%s\n", problem.what());
    return 1;
}
