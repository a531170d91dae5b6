// The guide's voice: the lines that games ask for, and the speeches of its messages. One at a time.
#include "framework/base/utils/Random.h"
#include "framework/features/guide/Character.h"
#include "framework/features/guide/GuideFigure.h"
#include "framework/features/guide/MessageBase.h"
#include "framework/features/info/GameInfo.h"
#include "framework/features/supplies/Supplies.h"

namespace game {

namespace {

using Fsm = CharachterFsmController;

constexpr double LINE_DELAY = 2;  // seconds in which it slides in

}  // namespace

// Lines

bool Character::PlaySound(Scope& scope, const std::string& line, std::function<void()> onComplete) {
    return PlaySoundSequence(scope, {line}, {}, std::move(onComplete));
}

void Character::PlayRandomSound(Scope& scope, const std::vector<std::string>& names,
                                std::function<void()> onComplete) {
    std::vector<std::string> drawn;
    if (!names.empty()) drawn.push_back(names[Utils::RandomIndex(names.size())]);
    PlaySoundSequence(scope, std::move(drawn), {}, std::move(onComplete));
}

bool Character::PlaySoundSequence(Scope& scope, std::vector<std::string> names, std::vector<double> delays,
                                  std::function<void()> onComplete) {
    if (Initialized()) Show();
    if (!Initialized() || names.empty() || line_ || !IsPlaySoundAllowed()) {
        if (onComplete) onComplete();
        return false;
    }
    Loop::current().stage().addChild(shared_from_this());  // above what came since its last line
    Silence();
    lineSaid_.Keep(scope, std::move(onComplete));
    delays.resize(names.size());
    delays[0] += LINE_DELAY;
    Say({std::move(names), std::move(delays)});
    return true;
}

bool Character::IsPlaySoundAllowed() const {
    return fsm_->CurrentState() <= Fsm::INIT_STATE || !fsm_->IsRunning();
}

void Character::Say(const Line& line) {
    line_ = line;
    UpdateTaps();
    fsm_->Disable(false);
    speech_.end();
    if (isHushed_) return;
    Loop::current().clock().call(speech_, line.delays[0], [this] { figure_->Talk(true); });
    Speak(line, [this] { LineSaid(); });
}

void Character::LineSaid() {
    speech_.end();
    figure_->Talk(false);
    line_.reset();
    RestoreFsmState();
    UpdateTaps();
    if (IsPlaySoundAllowed()) Hide();
    lineSaid_.Tell();
}

void Character::EndCutLine() {
    line_.reset();
    lineSaid_.TellLater();  // its game may be just leaving
}

// Messages

void Character::PlayTaskSound() {
    speech_.end();
    EndCutLine();
    isSayingMessage_ = true;
    if (isHushed_) return;
    figure_->Talk(true);
    Speak({message_->Sounds(), {}}, [this] { MessageSaid(); });
}

void Character::MessageSaid() {
    if (std::exchange(isSayingMessage_, false)) figure_->Talk(false);
    if (fsm_->CurrentState() == Fsm::FEEDBACK_STATE) fsm_->FeedbackDone();
}

// Both

void Character::Speak(const Line& line, std::function<void()> onComplete) {
    Supplies* hub = Supplies::instance();
    if (!hub) return onComplete();
    hub->PlaySounds(speech_, line.names, line.delays, std::move(onComplete), CHARACTER_SOUND_CHANNEL_NAME);
}

void Character::SayAgain() {
    if (line_) Say(*line_);
    if (isSayingMessage_) PlayTaskSound();
}

void Character::StopSpeaking() {
    speech_.end();
    GameInfo::gloablGameInfo().soundMngr().StopSoundChannel(CHARACTER_SOUND_CHANNEL_NAME);
    figure_->Talk(false);
}

void Character::Hush(bool isAsked) {
    if (!Initialized() || std::exchange(isHushed_, isAsked) == isAsked) return;
    isAsked ? StopSpeaking() : SayAgain();
}

/// A speech that is stopped counts as ended.
void Character::Silence() {
    StopSpeaking();
    if (isSayingMessage_) MessageSaid();
    EndCutLine();
}

// The app leaves the front, and returns

void Character::Suspend() {
    if (!Initialized()) return;
    fsm_->Disable(true);
    figure_->Rest();
}

/// What is not said again goes on with its next sound, and ends as usual.
void Character::Resume() {
    if (!Initialized() || !figure_->isBuilt()) return;
    RestoreFsmState();
    if (fsmMode_) SayAgain();
}

}  // namespace game
