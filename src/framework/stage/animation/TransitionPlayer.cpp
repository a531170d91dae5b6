/*
 * Runs a picture change inside a holder that stands in for the old screen in its parent. Start
 * picks an entry from the table and hands both screens to the effect; Finish empties the holder,
 * puts the new screen in its place and tells the caller. The one holder and the one scope are used
 * for every change, which is why two can't overlap.
 */
#include "framework/stage/animation/TransitionPlayer.h"

#include "engine/effects/PictureChange.h"
#include "framework/base/utils/Random.h"

namespace game {

struct TransitionPlayer::Change {
    ChangeKind kind;
    Side side;
};

namespace {

constexpr double SECONDS = 0.5;

using enum ChangeKind;
// The order matters, since the spans below pick entries by position.
constexpr TransitionPlayer::Change CHANGES[] = {
    {crossFade, Side::down},                                                               //
    {cube, Side::down},      {cube, Side::left},  {cube, Side::right},  {cube, Side::up},  //
    {flip, Side::down},      {flip, Side::left},  {flip, Side::right},  {flip, Side::up},  //
    {slide, Side::down},     {slide, Side::left}, {slide, Side::right}, {slide, Side::up},
};
// The fade is entry 0 and the cubes are 1 to 4, so the flips are 5 to 8. An entry added before
// them shifts these numbers.
constexpr auto FADE = std::span(CHANGES).first(1), FLIPS = std::span(CHANGES).subspan(5, 4);

}  // namespace

void TransitionPlayer::Animate(Scope& scope, const DisplayPtr& oldScreen, const DisplayPtr& newScreen,
                               std::function<void()> onComplete) {
    Start(CHANGES, scope, oldScreen, newScreen, std::move(onComplete));
}

void TransitionPlayer::AnimateFlip(Scope& scope, const DisplayPtr& oldScreen, const DisplayPtr& newScreen,
                                   std::function<void()> onComplete) {
    Start(FLIPS, scope, oldScreen, newScreen, std::move(onComplete));
}

void TransitionPlayer::AnimateFade(Scope& scope, const DisplayPtr& oldScreen, const DisplayPtr& newScreen,
                                   std::function<void()> onComplete) {
    Start(FADE, scope, oldScreen, newScreen, std::move(onComplete));
}

void TransitionPlayer::Start(std::span<const Change> choice, Scope& scope, DisplayPtr oldScreen,
                             DisplayPtr newScreen, std::function<void()> onComplete) {
    // Comes before the callback is kept, so that a dropped call can't replace the one of the
    // change that runs.
    if (changing_.busy()) return;
    if (!oldScreen->parent()) throw Error("A transition needs an old screen that has a parent");
    completed_.Keep(scope, std::move(onComplete));
    oldScreen->parent()->addChild(holder_);
    // Must be read before the old screen is moved to 0, 0, or the place would be lost.
    holder_->setPlace(oldScreen->x(), oldScreen->y());
    oldScreen->setPlace(0, 0);  // in the holder
    const Change change = choice[Utils::RandomIndex(choice.size())];
    changePictures(changing_, holder_, oldScreen, newScreen, change.kind, change.side, SECONDS,
                   [this, oldScreen, newScreen] { Finish(oldScreen, newScreen); });
}

void TransitionPlayer::Finish(const DisplayPtr& oldScreen, const DisplayPtr& newScreen) {
    // Ended before the caller is told, so that its callback can start the next change without
    // being dropped as busy.
    changing_.end();
    holder_->removeChildren();
    // Gives the old screen its place back, unless it has gone to another parent meanwhile, where
    // its place is no longer ours to set.
    if (!oldScreen->parent()) oldScreen->setPlace(holder_->x(), holder_->y());
    Container* parent = holder_->parent();
    if (!parent) return completed_.Drop();
    newScreen->setPlace(holder_->x(), holder_->y());
    parent->addChild(newScreen);
    holder_->removeFromParent();
    completed_.Tell();
}

}  // namespace game
