#include "framework/stage/touch/Veil.h"

#include "framework/stage/touch/DoubleTap.h"

namespace game {

namespace {

class LetsNothingThrough : public Quad {
public:
    LetsNothingThrough(const Stage& stage, unsigned colour)
        : Quad(stage.stageWidth(), stage.stageHeight(), colour) {
        addedToStage.listen(life(), [] { LetFingersGo(); });
    }
};

}  // namespace

std::shared_ptr<Quad> Veil(unsigned colour, double alpha) {
    const auto veil = std::make_shared<LetsNothingThrough>(Loop::current().stage(), colour);
    veil->setAlpha(alpha);
    return veil;
}

}  // namespace game
