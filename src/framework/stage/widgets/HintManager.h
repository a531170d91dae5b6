#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "framework/Common.h"

namespace game {

/// A pointing hand that shows the child what to do: it plays a script of steps, one after another, again
/// and again, also behind a game's exit question. Touches don't disturb it; its owner stops it.
///     HintManager::ShowClickHint(hint, button->bounds().centre());
///     hint.Start(), hint.Show(from), hint.Move(to, 1.5), hint.Hide(), hint.Wait(3);
class HintManager {
public:
    struct Pivots {
        std::string horizontal, vertical;  // "left", "center", "right"; "top", "center", "bottom"
    };
    /// `repeatCounter` passes, and the first step once more; NONE: until it is stopped.
    /// Without pivots the hand is held by its middle; without a parent it is shown on the stage.
    explicit HintManager(const TexturePtr& hintTexture, double scale = 1, unsigned repeatCounter = 1,
                         const std::optional<Pivots>& pivots = {}, const ContainerPtr& parent = nullptr);
    HintManager(const HintManager&) = delete;
    HintManager& operator=(const HintManager&) = delete;
    ~HintManager();  // the hand goes with it

    // Whole scripts. But for the swinging one, the hand's top edge stands on the point.
    static void ShowClickHint(HintManager& manager, Point point);
    static void ShowContinousClickHint(HintManager& manager, Point point);
    static void ShowMoveHint(HintManager& manager, std::optional<Point> start, Point end, double moveTime,
                             double delayTime);
    static void ShowTweenHint(HintManager& manager, Point point, double angle);
    /// Dims the stage but for a round hole. The caller removes it.
    static ContainerPtr HintArea(Point center, double radius);

    void Start();  // with an empty script: the steps are recorded after it

    // Each appends a step. One that takes no time takes a round.
    void Show(Point point);
    void Click(unsigned count);           // a second each
    void ContinousClick(unsigned count);  // presses and holds, then waits 2 s
    void Move(Point point, double time);
    void Wait(double time);
    void Run(std::function<void()> func);
    void Hide();
    void Rotate(double angle, unsigned count);  // there and back, a second each
    void AddStep(const std::string& text);      // a step that does nothing

    void Pause();  // hides the hand; a step under way goes on unseen
    void Resume();
    void Skip() { ++index_; }
    void ResumeAfterSkip();  // without showing the hand
    void Stop();
    void Dispose();  // gives up the hand for good

    double HintWidth() const { return size_.x; }
    double HintHeight() const { return size_.y; }

private:
    Point Below(Point point) const { return {point.x, point.y + HintHeight() / 2}; }
    void AddHandStep(std::function<void(Image& hand)> step);
    void Listen();
    void PlayNextStep();
    void BusyFor(double seconds);
    void AddHand();
    void RemoveHand();

    const double scale_;
    const unsigned repeatCounter_;
    const std::weak_ptr<Container> parent_;
    ImagePtr hand_;  // none once it is disposed
    Point size_;

    std::vector<std::function<void()>> script_;
    std::size_t index_ = 0;  // steps begun since the start
    bool busy_ = false;
    Clock clock_;
    Scope playing_{nullptr}, frames_{nullptr};
};

}  // namespace game
