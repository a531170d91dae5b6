#pragma once

#include <map>
#include <memory>
#include <optional>
#include <string>

#include "activities/cake/CandyShelf.h"
#include "activities/cake/LayeredCake.h"
#include "activities/cake/Party.h"
#include "activities/cake/Toppings.h"
#include "activities/common/Scenery.h"
#include "activities/common/corners/TopBar.h"
#include "framework/features/activity/AnimationInterface.h"
#include "framework/features/coins/ItemsCostManager.h"
#include "framework/features/rewards/ZurodaGift.h"
#include "framework/stage/widgets/ProgressBar.h"

namespace game::cake {

/// The pastry shop: candies are tapped or dragged onto a cake. With eight of them its party may begin, whose
/// balloons give coins, and at last a surprise egg.
class NewCakePrepareActivity : public AnimationInterface {
public:
    static constexpr unsigned CANDIES_TO_COLLECT = 8;

    explicit NewCakePrepareActivity(const Xml& xml);

protected:
    void Run() override;
    void Stopped() override;
    void HWBackHandler() override { ExitActivity(); }

private:
    void AddShelfAndCake();
    void AddControls();
    void AddGift();
    void ExitActivity();

    void Fly(const Candy& candy, const ImagePtr& copy);
    void Drop(const Candy& candy, const ImagePtr& copy);
    void Settle(const Candy& candy, const ImagePtr& copy);
    void ThrownAway();
    void UpdateHints();

    void StartParty();
    void Sing();
    void Complete();

    const NeededSheet base_, layers_, gifts_, candies_;
    const NeededSound song_, pop_, chime_;
    const Scenery scenery_;
    const std::string background_, topLevel_;
    const Assortment assortment_;
    AssetsPositionerInfo& layout_;
    ItemsCostManager itemsCost_;

    struct Play {
        std::optional<CandyShelf> shelf;
        std::shared_ptr<LayeredCake> cake;
        Spots spots;
        std::map<std::string, std::vector<TexturePtr>> frames;  // by prefix; a candy without stands still
        std::optional<Toppings> toppings;                       // until the party
        std::shared_ptr<ProgressBar> progressBar;               // counts the candies, also beyond its end
        TopBar topBar;
        ImagePtr finish;
        std::optional<HintManager> finishHint;
        std::optional<Party> party;
        Scope singing{nullptr};  // the music is silent meanwhile
        std::optional<ZurodaGift> gift;
    };
    std::unique_ptr<Play> now_;
};

}  // namespace game::cake
