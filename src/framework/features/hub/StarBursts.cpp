/*
 * Loads a sheet of star pictures, makes one clip for each listed prefix, and plays a random one
 * centred on an object. Load has to finish before PlayAt shows anything; without a sheet it
 * completes at once and PlayAt does nothing.
 */
#include "framework/features/hub/StarBursts.h"

#include "framework/base/utils/Random.h"
#include "framework/base/utils/Required.h"
#include "framework/features/info/GameInfo.h"

namespace game {

namespace {

constexpr double FRAMES_PER_SECOND = 30;

}  // namespace

StarBursts::StarBursts(const Xml& starsSpritesheet)
    : sheet_(AtlasLoader::IfGiven(starsSpritesheet)), prefixes_(starsSpritesheet.attribute("prefixes")) {}

void StarBursts::Load(Scope& scope, std::function<void()> onComplete) {
    if (!sheet_) return onComplete();
    sheet_->Load(scope, [this, onComplete] {
        runGuarded([this] { MakeClips(); });
        onComplete();
    });
}

void StarBursts::MakeClips() {
    const AtlasPtr atlas = sheet_->Atlas();
    if (!atlas) return;
    for (const auto& prefix : listFrom(prefixes_)) {
        const auto clip = std::make_shared<Clip>(
            RequiredPictures(*atlas, prefix, "The sheet of <stars_spritesheet>"), FRAMES_PER_SECOND);
        clip->name = prefix;
        clip->touchable = false;
        clip->setLoop(false);
        // The clip leaves the stage when it has played, but stays in clips_ for reuse.
        clip->passed.listen(life_, [](Clip& shown) { shown.removeFromParent(); });
        clips_.push_back(clip);
    }
}

void StarBursts::Unload() {
    // Empties clips_ before disposing, and disposes the clips before their sheet goes.
    for (const ClipPtr& clip : std::exchange(clips_, {})) clip->dispose();
    if (sheet_) sheet_->Unload();
}

void StarBursts::PlayAt(const DisplayObject& object) {
    if (clips_.empty()) return;
    const ClipPtr& clip = clips_[Utils::RandomIndex(clips_.size())];
    clip->setScale(GameInfo::gloablGameInfo().scale());
    // Centres the clip, whose width depends on the scale set above. For an object at x 100, 50
    // wide, and a clip 90 wide: 100 - 40 / 2 = 80, so both centres lie at 125.
    clip->setPlace(object.x() - (clip->width() - object.width()) / 2,
                   object.y() - (clip->height() - object.height()) / 2);
    clip->stop();
    clip->play();
    Loop::current().stage().addChild(clip);
    Loop::current().clock().add(life_, *clip);
}

}  // namespace game
