#include "racing/selection/LevelSelectionScene.h"

#include "framework/base/utils/Required.h"
#include "racing/GameScore.h"

namespace game {

namespace {

constexpr double QUIET = 0.1;    // of the music's volume, while a lock breaks
constexpr double TILT = 0.5;     // radians
constexpr double STROKE = 0.25;  // seconds from one side to the other

// Seconds after the screen has come up.
constexpr double SHAKE = 1, OPEN = SHAKE + 5 * STROKE, MUSIC = OPEN + 1;

}  // namespace

void LevelSelectionScene::Init() {
    ChallengesSliderScene::Init();
    RequireSheet();
    SoundMngr& sounds = gameInfo().soundMngr();
    lockBreakPart1SoundId_ = sounds.AddXmlSound(Required(xml(), "lock_break_part1"), virtualSceneId());
    lockBreakPart2SoundId_ = sounds.AddXmlSound(Required(xml(), "lock_break_part2"), virtualSceneId());
}

unsigned LevelSelectionScene::Map() const {
    const Dictionary& globals = gameInfo().Globals();
    const auto map = globals.find("selected_map_index");
    return map == globals.end() ? 0 : static_cast<unsigned>(map->second.toWhole());
}

/// An order holds for every map. Without one, the sheet may hold the cards of all maps one after the other,
/// also those that are left out.
unsigned LevelSelectionScene::TextureIndex(unsigned gridIndex) const {
    const Xml list = xml().child("challenges_spritesheet");
    if (list.has("challenges_order")) return ChallengesSliderScene::TextureIndex(gridIndex);
    return Map() * list.natural("num_challenges") + gridIndex;
}

void LevelSelectionScene::UpdateChallengesSprites(const Sprites& cards) {
    const GameScore score = GameScore::Instance();
    const Value stars = score.LevelScoreDictionary();
    const unsigned first = FirstLevel();
    if (stars[first].missing()) {
        stars.set(first, 0);
        score.FlushSharedObject();
    }
    unlockedLevelsCount_ = 0;
    for (unsigned i = 0; i < cards.size(); ++i) {
        const Point centre = cards[i]->ownBounds().centre();
        cards[i]->setPivot(centre.x, centre.y);
        const Value won = stars[first + i];
        if (!won.missing() && unlockedLevelsCount_ == i) ++unlockedLevelsCount_;
        const std::string state = won.missing()     ? "level_card_closed"
                                  : won == Value(0) ? "stars_0"
                                                    : "stars_3";
        const TexturePtr texture = GridAtlas()->texture(state);
        if (!texture) throw Error(name() + ": its sheet has no picture " + state);
        cards[i]->addChild(std::make_shared<Image>(texture));
    }
}

void LevelSelectionScene::AddSceneObjects() {
    ChallengesSliderScene::AddSceneObjects();
    const Value isOpenDue = std::exchange(gameInfo().Globals()["open_new_level"], false);
    if (unlockedLevelsCount_ >= numChallenges()) return;
    const GameScore score = GameScore::Instance();
    const Value stars = score.LevelScoreDictionary();
    const unsigned next = FirstLevel() + unlockedLevelsCount_;
    // When the app has ended since the win, only the stars tell of it.
    if (isOpenDue != Value(true) && stars[next - 1] == Value(0)) return;
    stars.set(next, 0);
    score.FlushSharedObject();
    AnimateLevelUnlock(unlockedLevelsCount_++);
}

void LevelSelectionScene::AnimateLevelUnlock(unsigned cardIndex) {
    gameInfo().musicMngr().Lower(unlocking_.anew(), QUIET);
    const ContainerPtr card = ChallengeSprite().at(cardIndex);
    Clock& clock = Loop::current().clock();
    clock.call(visit(), SHAKE, [this] { gameInfo().soundMngr().PlaySound(lockBreakPart1SoundId_); });
    clock.tween(visit(), *card, STROKE / 2).rotation(-TILT).delay(SHAKE);
    clock.tween(visit(), *card, STROKE).rotation(TILT).delay(SHAKE + STROKE / 2).repeat(4).reverse();
    clock.tween(visit(), *card, STROKE / 2).rotation(0).delay(OPEN - STROKE / 2);
    clock.call(visit(), OPEN, [this, card] { BreakLock(card); });
    clock.call(visit(), MUSIC, [this] { unlocking_.end(); });
}

void LevelSelectionScene::BreakLock(const ContainerPtr& card) {
    const DisplayPtr closed = card->children().back();
    card->addChildAt(std::make_shared<Image>(GridAtlas()->texture("stars_0")), card->childCount() - 1);
    Loop::current().clock().tween(visit(), *closed, 0.2).alpha(0);
    gameInfo().soundMngr().PlaySound(lockBreakPart2SoundId_);
}

void LevelSelectionScene::ChallengeClicked(const DisplayPtr& card) {
    const std::optional<unsigned> index = ChallengeIndex(card);
    if (!index) return;
    Dictionary& globals = gameInfo().Globals();
    const unsigned level = FirstLevel() + *index;
    globals["selected_level_global_index"] = level;
    globals["selected_level_index"] = *index;
    if (GameScore::Instance().LevelScoreDictionary()[level].missing()) return;
    globals["open_new_level"] = false;
    ChallengesSliderScene::ChallengeClicked(card);
}

}  // namespace game
