#include "activities/nail_studio/HandSprite.h"

#include "activities/common/Placing.h"
#include "activities/common/Taps.h"
#include "activities/common/photos/Miniature.h"
#include "framework/stage/display/Display.h"

namespace game::nail_studio {

namespace {

constexpr double HAND_SCALE = 1.2;
constexpr double FINENESS = 1.5;  // of a nail's pixels against the stage's: it is turned and stretched

// In design units; art/nail_studio/hand.svg is drawn in the same. Another app's hand may be narrower.
constexpr Rect HAND{25, 100, 453, 700};
constexpr struct {
    Rect box;
    double rotation;  // about its upper left corner
} NAILS[] = {
    {{36, 205, 45, 105}, -0.203}, {{130, 85, 45, 105}, 0},     {{203, 50, 45, 105}, 0},
    {{285, 90, 45, 105}, 0},      {{445, 340, 44, 82}, 0.423},
};

constexpr struct {
    double size, alpha;
    Transition transition;
} RINGS[] = {{1, 0.4, easeIn}, {0.5, 0.5, easeOut}, {1, 0.3, easeOut}};
constexpr double RING_END = 0.3, RING_SECONDS = 2.5, RING_PAUSE = 0.5;

void Fill(const DisplayPtr& object, const Rect& box) {
    Sized(object, box.width, box.height)->setPlace(box.x * DesignScale(), box.y * DesignScale());
}

}  // namespace

HandSprite::HandSprite(NeededSheet nailsAtlas, const TexturePtr& handTexture, const Fingers& fingers)
    : nailsAtlas_(std::move(nailsAtlas)),
      fingers_(fingers),
      hand_(Fitted(std::make_shared<Image>(handTexture), HAND.width, HAND.height)) {
    hand_->name = "hand";
    CentreOn(*hand_, {HAND.centre().x * DesignScale(), HAND.centre().y * DesignScale()});
    addChild(hand_);
    setScale(HAND_SCALE);
}

void HandSprite::UpdateNails() {
    ClearHints();
    for (unsigned i = 0; i < nails_.size(); ++i) {
        DrawNail(i);
        if (nails_[i]) nails_[i]->dispose();
        nails_[i] = std::make_shared<Image>(pictures_[i]->texture());
        nails_[i]->name = "nail_" + std::to_string(i + 1);
        Fill(nails_[i], NAILS[i].box);
        nails_[i]->setRotation(NAILS[i].rotation);
        addChild(nails_[i]);
        OnTap(life(), nails_[i], [this, i] {
            if (NailClickHandler) NailClickHandler(i + 1);
        });
    }
}

void HandSprite::DrawNail(unsigned i) {
    const Finger& finger = fingers_[i];
    const auto holder = std::make_shared<Container>();
    const ImagePtr picture = nailsAtlas_.MakeImage(finger.Picture());
    holder->addChild(picture);
    if (finger.Bitmapdata) {
        const TexturePtr painted = Texture::from(finger.Bitmapdata);
        holder->addChild(Utils::CreateImage(painted, 0, 0, 0, picture->height()));
    }
    pictures_[i] = DrawnMiniature(*holder, FINENESS * NAILS[i].box.height * HAND_SCALE * DesignScale());
    pictures_[i]->lost.listen(life(), [this, i] {
        DrawNail(i);
        nails_[i]->setTexture(pictures_[i]->texture());
    });
}

void HandSprite::AddHints(Clock& clock) {
    ClearHints();
    if (!nailsAtlas_.has("click_hint")) return;
    for (std::size_t i = 0; i < nails_.size(); ++i) {
        if (fingers_[i].Type != HintShowPhase || fingers_[i].IsDecorated()) continue;
        for (const auto& [size, alpha, transition] : RINGS) {
            const ImagePtr ring = nailsAtlas_.MakeImage("click_hint");
            const double scale = nails_[i]->height() / ring->height();
            Utils::AlignPivots(*ring);
            ring->setScale(size * scale);
            ring->setRotation(nails_[i]->rotation());
            ring->setAlpha(alpha);
            ring->touchable = false;
            CentreOn(*ring, nails_[i]->bounds().centre());
            addChild(hints_.emplace_back(ring));
            clock.tween(hinting_, *ring, RING_SECONDS, transition)
                .alpha(0)
                .scale(RING_END * scale)
                .repeat(0, RING_PAUSE);
        }
    }
}

void HandSprite::ClearHints() {
    hinting_.end();
    for (const DisplayPtr& ring : std::exchange(hints_, {})) ring->dispose();
}

}  // namespace game::nail_studio
