/*
 * Plays the pictures of a pick-up, one a second, and calls back at the end. Make leaves the clip
 * at rest, hidden on its last picture; RunDown shows it and starts from the front.
 */
#include "racing/race/StatusClip.h"

#include "framework/features/info/GameInfo.h"

namespace game {

void StatusClip::Make(const std::vector<TexturePtr>& pictures) {
    running_.end();
    clip_ = pictures.empty() ? nullptr : std::make_shared<Clip>(pictures, 1);
    if (!clip_) return;
    clip_->setScale(GameInfo::gloablGameInfo().scale());
    clip_->setLoop(false);
    clip_->touchable = false;
    Rest();
}

void StatusClip::RunDown(Clock& clock, std::function<void()> onEnd) {
    if (!clip_) return onEnd();
    clip_->stop();
    clip_->play();
    clip_->setVisible(true);
    // The empty last picture hides the clip; onEnd waits until that one has passed, too.
    clip_->lastFrameShown.listen(running_.anew(), [](Clip& clip) { clip.setVisible(false); });
    clip_->passed.listen(running_, std::move(onEnd));
    clock.add(running_, *clip_);
}

void StatusClip::Rest() {
    running_.end();
    if (!clip_) return;
    clip_->pause();
    clip_->setCurrentFrame(clip_->frameCount() - 1);
    clip_->setVisible(false);
}

}  // namespace game
