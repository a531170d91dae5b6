#include "framework/stage/needs/LoadWatch.h"

#include "engine/life/NextRound.h"

namespace game {

namespace {

constexpr int PATIENCE = 20;  // rounds: longer than any pause between two steps of a load

}  // namespace

void LoadWatch::Start(Scope& scope, std::function<void()> onBroken) {
    watching_ = std::make_unique<Scope>(&scope);
    onBroken_ = std::move(onBroken);
    idleRounds_ = 0;
    Loop& loop = Loop::current();
    errorsBefore_ = loop.errors();
    loop.stage().frame.listen(*watching_, [this] { Look(); });
}

void LoadWatch::Look() {
    Loop& loop = Loop::current();
    const bool isIdle = loop.files().busy() == 0 && !engine::workIsLeft();
    idleRounds_ = loop.errors() > errorsBefore_ && isIdle ? idleRounds_ + 1 : 0;
    if (idleRounds_ < PATIENCE) return;
    Stop();
    std::exchange(onBroken_, nullptr)();
}

}  // namespace game
