#include "framework/features/guide/Character.h"

#include "framework/features/guide/Bubble.h"
#include "framework/features/guide/GuideFigure.h"
#include "framework/features/guide/GuideMessages.h"
#include "framework/features/info/GameInfo.h"
#include "framework/stage/pictures/AtlasInfo.h"
#include "framework/stage/pictures/AtlasLoader.h"

namespace game {

namespace {

using Fsm = CharachterFsmController;

constexpr double SLIDE_IN_SECONDS = 0.7;  // it waits as long before it starts
constexpr double SLIDE_SECONDS = 1;

Clock& MainClock() { return Loop::current().clock(); }

}  // namespace

Character& Character::instance() {
    Value& guide = GameInfo::Instance().Globals()["Character"];  // lives as long as the shared state
    if (guide.missing()) guide = std::make_shared<Character>();
    return *guide.as<Character>();
}

Character::Character() : tap_([this] { IconClicked(); }) {
    name = "Character";
    touchable = false;
}

Character::~Character() = default;

// Setting up

void Character::Init(const Xml& xml, std::shared_ptr<AtlasInfo> sceneAtlasInfo) {
    const GameInfo& info = GameInfo::Instance();
    dim_.InitFromXml(xml, info.scaleX(), info.scaleY(), info.gameStage());
    frame_ = {0, 0, xml.number("width"), xml.number("height")};
    show_ = {dim_.x, dim_.y};
    dim_.InitDisplayObjectDims(*this);

    sceneSheet_ = std::move(sceneAtlasInfo);
    if (!sceneSheet_) ownSheet_ = AtlasLoader::IfGiven(xml, "spritesheet_path");
    figure_ = std::make_unique<GuideFigure>(xml.child("animation"));
    bubble_ = std::make_shared<Bubble>(xml.child("bubble"));
    messages_ = std::make_unique<GuideMessages>(xml, *bubble_);
    fsm_ = std::make_unique<Fsm>([this](State state) { OnStateEntance(state); },
                                 [this](State state) { OnStateExit(state); });
    addedToStage.listen(life(), [this] { Arrived(); });
    removedFromStage.listen(life(), [this] { Left(); });
}

void Character::SetAtlasLoader(std::shared_ptr<AtlasInfo> sceneAtlasInfo) {
    sceneSheet_ = std::move(sceneAtlasInfo);
}

AtlasPtr Character::Pictures() const {
    if (sceneSheet_) return sceneSheet_->Atlas();
    return ownSheet_ ? ownSheet_->Atlas() : nullptr;
}

void Character::Load(Scope& scope, std::function<void()> onComplete) {
    loaded_.Keep(scope, std::move(onComplete));
    if (!Initialized()) return loaded_.Tell();
    const auto loadFigure = [this] { figure_->Load(loading_, [this] { Rebuild(); }); };
    loading_.end();
    ownSheet_ ? ownSheet_->Load(loading_, loadFigure) : loadFigure();
}

void Character::Rebuild() {
    bubble_->SetAtlas(Pictures());
    bubble_->Init();
    bubble_->Hide(false);
    addChild(figure_->Build(Pictures()));
    addChild(bubble_);

    // Whoever waits puts it on the stage, and its arrival may bring another message.
    const bool wasInView = message_ && message_->isShown();
    if (wasInView) message_->Hide(false);
    TakePlace(wasInView);
    loaded_.Tell();
    TakePlace(wasInView && message_);
    if (!message_) return sliding_.end();
    if (!stage() || sliding_.busy()) return;
    wasInView ? message_->Show(Pictures(), true, this) : Show();
}

void Character::TakePlace(bool inView) {
    dim_.InitDisplayObjectDims(*this);
    setPlace(inView ? show_.x : show_.x + dim_.width,
             show_.y - GameInfo::gloablGameInfo().currentBannerHeight());
}

// Coming and going

void Character::Arrived() {
    RestoreFsmState();
    if (fsmMode_) fsm_->NextState(false);
}

void Character::Left() {
    sliding_.end();
    fsm_->Disable(false);
    Silence();
}

void Character::RestoreFsmState() { fsmMode_ ? fsm_->Enable(true) : fsm_->Disable(false); }

void Character::Show() {
    if (!parent()) setX(show_.x + dim_.width);
    const double wait = x() == show_.x ? 0 : SLIDE_IN_SECONDS;
    setY(show_.y - GameInfo::gloablGameInfo().currentBannerHeight());
    // A message comes unasked: it stays under a dialog that is open, and waits there.
    if (!stage()) Loop::current().stage().addChild(shared_from_this());
    MainClock().tween(sliding_, *this, wait, easeOutBack).delay(wait).x(show_.x).then([this] {
        CharacterShowComplete();
    });
}

void Character::CharacterShowComplete() {
    if (!message_) return;
    if (!fsm_->IsRunning()) return MessageSaid();
    message_->Show(Pictures(), true, this);
    PlayTaskSound();
}

void Character::Hide() {
    if (Initialized()) MainClock().tween(sliding_, *this, SLIDE_SECONDS, easeInBack).x(show_.x + dim_.width);
}

void Character::PlayAnimation(const std::string& animation) {
    if (Initialized()) figure_->Gesture(animation);
}

// Messages

void Character::SetViewMode(bool fsmEnable, bool bubbleVisible) {
    if (!Initialized()) return;
    fsmMode_ = wantsTaps_ = fsmEnable;
    RestoreFsmState();
    UpdateTaps();
    bubble_->setVisible(bubbleVisible);
}

void Character::SetCostManager(const ItemsCostManager* costManager) {
    if (Initialized()) messages_->OpenFreeTasks(costManager);
}

void Character::InitiateNewTask() {
    if (Initialized()) fsm_->InitiateNewTask();
}

void Character::TaskDone(const std::string& taskId) {
    if (message_ && message_->Id() == taskId) fsm_->TaskDone(taskId);
}

void Character::OnStateExit(State state) {
    figure_->Rest();
    if (state == Fsm::INIT_STATE)
        MainClock().tween(sliding_.anew(), *this, SLIDE_SECONDS, easeOutBack).x(show_.x);
}

void Character::OnStateEntance(State state) {
    if (isSayingMessage_) return;
    if (state != Fsm::INIT_STATE) bubble_->Hide(false);
    DropMessage();
    message_ = RandomizeMessage(state);
    if (message_) {
        // A finger that is still on its way to the last message is not to choose this one.
        MainClock().call(deaf_.anew(), state == Fsm::FEEDBACK_STATE ? 0.1 : 1, [this] {
            deaf_.end();
            UpdateTaps();
        });
        UpdateTaps();
        return Show();
    }
    if (state != Fsm::INIT_STATE) fsm_->NothingToShow();
    sliding_.end();
    Hide();
}

MessageBase* Character::RandomizeMessage(State state) {
    if (state == Fsm::TASK_STATE) return messages_->NextTask();
    if (state == Fsm::REWARD_STATE) return messages_->AnyReward();
    return state == Fsm::FEEDBACK_STATE ? messages_->AnyFeedback() : nullptr;
}

void Character::DropMessage() {
    if (message_) std::exchange(message_, nullptr)->Hide();
}

// Taps

void Character::AddEventsListners() {
    wantsTaps_ = Initialized();
    UpdateTaps();
}

void Character::RemoveEventsListners() {
    wantsTaps_ = false;
    UpdateTaps();
}

void Character::UpdateTaps() {
    touchable = wantsTaps_ && !deaf_.busy() && !line_;  // else it doesn't stand in a game's way
    if (touchable) {
        tap_.StartTracking(shared_from_this());
    } else {
        tap_.StopTracking();
    }
}

void Character::IconClicked() {
    if (message_ && !message_->TakesTaps()) return;
    const std::string id = message_ ? message_->Id() : "empty";
    if (fsm_->CurrentState() == Fsm::REWARD_STATE) Silence();  // or it would keep the reward it has paid
    if (message_ && message_->MessageClicked()) fsm_->Disable(false);
    GameInfo& info = GameInfo::Instance();
    info.ReportEventWithParam("characher_click", id);
    fsm_->NextState(true);
    info.soundMngr().PlayClickSound();
}

}  // namespace game
