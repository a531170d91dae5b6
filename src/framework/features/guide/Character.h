#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "framework/base/assets/AssetDimensions.h"
#include "framework/base/utils/Completion.h"
#include "framework/features/guide/CharachterFsmController.h"
#include "framework/stage/touch/ButtonClickTracker.h"

namespace game {

class AtlasInfo;
class AtlasLoader;
class Bubble;
class GuideFigure;
class GuideMessages;
class ItemsCostManager;
class MessageBase;

/// The guide: a figure with a speech bubble that slides in from the right edge. On any screen it says a line
/// when a game asks for one. Where its state machine is on, it also offers tasks, praises and brings rewards.
/// There is one for the whole run; without a `character` element it does nothing.
///
///     Character::instance().SetY(0.25 * stage.stageHeight());
///     Character::instance().PlaySound("make_fancy_cake");
class Character : public Container {
public:
    static constexpr const char* CHARACTER_SOUND_CHANNEL_NAME = "princess";

    static Character& instance();  // made at first use
    Character();
    ~Character() override;

    // The hub sets it up once, and loads it. A scene that shows it loads it again at every visit.
    void Init(const Xml& xml, std::shared_ptr<AtlasInfo> sceneAtlasInfo = nullptr);
    bool Initialized() const { return fsm_ != nullptr; }
    void SetAtlasLoader(std::shared_ptr<AtlasInfo> sceneAtlasInfo);  // its pictures come from that sheet
    void Load(Scope& scope, std::function<void()> onComplete = nullptr);

    // Lines are sounds of the hub, by their names. It slides in, begins two seconds after the call and slides
    // out at the end. False: it is busy with a line or a message, and the completion has come at once.
    void SetY(double value) { show_.y = value; }  // where it shows itself from now on, in stage pixels
    bool PlaySound(const std::string& line) { return PlaySound(life(), line); }
    bool PlaySound(Scope& scope, const std::string& line, std::function<void()> onComplete = nullptr);
    bool PlaySoundSequence(Scope& scope, std::vector<std::string> names, std::vector<double> delays,
                           std::function<void()> onComplete = nullptr);
    void PlayRandomSound(Scope& scope, const std::vector<std::string>& names,
                         std::function<void()> onComplete = nullptr);
    void PlayAnimation(const std::string& animation);  // once
    void Hide();                                       // slides out, and stays on the stage

    // Tasks, praise and rewards.
    void SetViewMode(bool fsmEnable, bool bubbleVisible);
    void AddEventsListners();
    void RemoveEventsListners();
    void SetCostManager(const ItemsCostManager* costManager);  // is asked now which tasks are free
    void InitiateNewTask();
    void TaskDone(const std::string& taskId);

    /// While a dialog asks something over it. What this cuts or keeps back is said afterwards.
    void Hush(bool isAsked);

    // The app leaves the front, and returns.
    void Suspend();
    void Resume();

    /// Its element's rectangle, whatever the bubble does.
    Rect boundsBy(const Matrix& matrix) const override { return matrix.bounds(frame_); }
    std::string_view className() const override { return "Character"; }

private:
    using State = CharachterFsmController::State;
    struct Line {
        std::vector<std::string> names;
        std::vector<double> delays;
    };

    // Coming and going.
    AtlasPtr Pictures() const;
    void Rebuild();
    void TakePlace(bool inView);
    void Arrived();
    void Left();
    void Show();
    void CharacterShowComplete();
    void RestoreFsmState();

    // Messages.
    void OnStateExit(State state);
    void OnStateEntance(State state);
    MessageBase* RandomizeMessage(State state);
    void DropMessage();
    void UpdateTaps();
    void IconClicked();

    // Speech.
    bool IsPlaySoundAllowed() const;
    void Say(const Line& line);
    void LineSaid();
    void EndCutLine();
    void PlayTaskSound();
    void MessageSaid();
    void Speak(const Line& line, std::function<void()> onComplete);
    void SayAgain();
    void StopSpeaking();
    void Silence();

    AssetDimensions dim_;
    Rect frame_;  // in design units, as all that is in it
    Point show_;

    std::unique_ptr<AtlasLoader> ownSheet_;
    std::shared_ptr<AtlasInfo> sceneSheet_;
    std::unique_ptr<GuideFigure> figure_;
    std::shared_ptr<Bubble> bubble_;
    std::unique_ptr<GuideMessages> messages_;
    std::unique_ptr<CharachterFsmController> fsm_;

    MessageBase* message_ = nullptr;  // the present one
    bool fsmMode_ = false, wantsTaps_ = false, isSayingMessage_ = false, isHushed_ = false;
    std::optional<Line> line_;  // that is being said
    Completion<> loaded_, lineSaid_;
    ButtonClickTracker tap_;
    Scope loading_{&life()}, sliding_{&life()}, deaf_{&life()}, speech_{&life()};
};

}  // namespace game
