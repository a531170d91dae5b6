#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "framework/Common.h"

namespace game {

class CoinsCounter;

/// The reward at a level's end: bubbles rise over everything, and a tap frees the coins in them.
/// One for each play, a member of the game. It leaves the stage with its scope; popped coins are paid anyhow.
///
///     bubbles_.emplace(juggler(), run(), sheet_.atlas(), 10, counter_, [this] { ShowResult(); });
///     bubbles_->Start({0, 6, 3, 1});
class BlowBubbles {
public:
    /// The sheet has the pictures of _bubbles.txt and a "coin". Without a counter the shared balance is paid.
    BlowBubbles(Clock& clock, Scope& scope, AtlasPtr atlas, unsigned numBubbles,
                const std::shared_ptr<CoinsCounter>& coinsControl, std::function<void()> onComplete,
                double bgAlpha = 0);
    ~BlowBubbles();

    /// By the weights of bubbles with no coin, one coin, two, and so on. It hides the ad banner for good.
    void Start(const std::vector<unsigned>& content);

    unsigned CollectedCoins() const { return collectedCoins_; }  // counted at the tap
    unsigned SuccessBlow() const { return successBlow_; }        // those of them that have landed

private:
    class Bubble;
    struct Sky;

    void Release();
    void Pop(Bubble& bubble);
    void FlyCoins(unsigned coins, Point from);
    void Destroy(Bubble& bubble);
    void Complete();

    Clock& clock_;
    const AtlasPtr atlas_;
    const std::weak_ptr<CoinsCounter> coinsControl_;
    const std::function<void()> onComplete_;
    const double bgAlpha_;

    std::vector<unsigned> values_;  // each as often as its weight says
    unsigned numBubbles_;           // still to be released
    unsigned onScreen_ = 0;
    unsigned collectedCoins_ = 0;
    unsigned successBlow_ = 0;
    const ContainerPtr layer_ = std::make_shared<Container>();
    Kept<Sky> sky_;
    Scope play_, landing_{nullptr};  // coins may land after the last bubble has gone
};

}  // namespace game
