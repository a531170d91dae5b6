/*
 * Releases things onto the lanes, moves them, and settles what they do to the car and to its
 * rockets. An item and an image come together from two stocks: AddObstacle takes both, PutOnRoute
 * enters the item in its lane, and GiveBack hands both back. AdvanceTime goes through the lanes
 * each frame and tells the race of hits through RoadEvents. Those calls may clear the road, so an
 * item leaves its lane before anyone is told. The kinds must be registered before the first
 * release, and their page counters and weights decide what comes next.
 */
#include "racing/road/ObstaclesManager.h"

#include <algorithm>
#include <cmath>

#include "activities/common/Placing.h"
#include "framework/base/utils/Random.h"
#include "framework/features/info/GameInfo.h"
#include "racing/GameScore.h"

namespace game {

namespace {

constexpr int MAX_OBSTACLE_COUNT = 8;     // bursts come on top
constexpr unsigned POOL_LENGTH = 20;      // always enough
constexpr int RETRY_OBS_THREASHOULD = 2;  // refusals of one type in a row
constexpr double HEIGHT_COLLISION_FACTOR = 0.95;
constexpr double SHRINKING = 0.1;  // seconds, at the finish

/// How much of their widths two things must share. Unknown vehicles touch nothing.
double WidthCollisionFactor(const std::string& vehicleType) {
    static const std::map<std::string_view, double> factors = {{"car", 0.6}, {"plane", 0.35}, {"boat", 0.65}};
    const auto found = factors.find(vehicleType);
    return found == factors.end() ? 0 : found->second;
}

// Images are used again and again, and the magnet or the finish may have shrunk this one to
// nothing, so its scale is put back as well.
void TakeOff(DisplayObject& image) {
    image.removeFromParent();
    image.setScale(DesignScale());
}

}  // namespace

// The vehicle type is read once, here, so `selected_veh_type` must be set before this is made;
// GameOptionsScene::StartGame does that. The number of route centres is the number of lanes.
ObstaclesManager::ObstaclesManager(DisplayPtr player, std::vector<double> routeCenters, Clock& gameJuggler,
                                   RoadEvents& activity)
    : player_(std::move(player)),
      routeCenters_(std::move(routeCenters)),
      gameJuggler_(gameJuggler),
      activity_(activity),
      widthCollisionFactor_(
          WidthCollisionFactor(GameInfo::gloablGameInfo().globals()["selected_veh_type"].toText())),
      obstacleInfoPool_(POOL_LENGTH) {}

// What there is to release

void ObstaclesManager::InitObjectsPoolFromTexture(const TexturePtr& texture, unsigned obsType,
                                                  double typeWeight, int count, int starvationThreashold) {
    // All `count` images share the one texture, so no more than `count` of this kind can be on the
    // road at once. Without a texture nothing is registered.
    if (texture) Register(std::vector(count, texture), obsType, typeWeight, starvationThreashold);
}

void ObstaclesManager::InitObjectsPoolFromTextures(std::vector<TexturePtr> textures, unsigned obsType,
                                                   double typeWeight, int starvationThreashold) {
    // The index in GameScore must count in the same order as this list. Of 11 textures with car 4
    // chosen, the one at index 4 goes and 10 stay. An index past the end takes out the first
    // instead, so the list gets shorter by one either way.
    if (obsType == ObstacleTypes::VEHICLE && !textures.empty()) {
        const unsigned driven = GameScore::Instance().SelectedCar();
        textures.erase(textures.begin() + (driven < textures.size() ? driven : 0));
    }
    Register(textures, obsType, typeWeight, starvationThreashold);
}

void ObstaclesManager::Register(const std::vector<TexturePtr>& textures, unsigned obsType, double typeWeight,
                                int starvationThreashold) {
    if (textures.empty()) return;  // it would be waited for, and never come
    Kind kind{obsType, typeWeight, starvationThreashold};
    for (const TexturePtr& texture : textures) {
        const auto image = std::make_shared<Image>(texture);
        // With the pivot in the middle, x is the centre of the image. PutOnRoute and the magnet
        // both rely on that when they set x to the centre of a lane or of the car.
        image->setPivot(image->width() / 2, image->height() / 2);
        image->setScale(DesignScale());
        image->touchable = false;
        kind.images.push_back(image);
    }
    // KindOf finds a kind by its type alone, so there must be no second entry for one type. The
    // new one goes to the end, which also makes it the last in line in ChooseKind.
    std::erase_if(kinds_, [obsType](const Kind& earlier) { return earlier.obsType == obsType; });
    kinds_.push_back(std::move(kind));
}

// Releases

ObstacleInfo* ObstaclesManager::AddObstacle(double bgStageCompleteTimeSec, int route,
                                            const ObstacleInfo* cloneForBurstObsInfo) {
    // A copy skips the limit, the wait for the newest item and the choice of a kind. It does not
    // reset the kind's starvation counter either.
    if (cloneForBurstObsInfo) return AddCopy(*cloneForBurstObsInfo);
    if (ObstacleCount() >= MAX_OBSTACLE_COUNT) return nullptr;
    // If the item with the longest time left until it is wholly visible is already there, so are
    // all the others, and one check is enough. An empty road gives null and holds nothing up.
    const ObstacleInfo* newest = LastBy(&ObstacleInfo::FullyVisibleDelta);
    if (newest && !newest->ObsFullyVisible()) return nullptr;

    if (route == ANY_ROUTE) route = static_cast<int>(Utils::RandomIndex(routeCenters_.size()));
    Kind* kind = ChooseKind();
    if (!kind || kind->images.empty()) return nullptr;  // the road waits for what is overdue

    const ObstacleInfo* lastToLeave = LastBy(&ObstacleInfo::ScreenExitETA);
    ObstacleInfo& item = obstacleInfoPool_.GetObstacleInfo();
    // From here the image is out of the kind's stock and the item out of the pool, though in no
    // lane yet. Each way out must either put the item on its route or return both.
    item.Init(TakeImage(*kind), player_, lastToLeave, bgStageCompleteTimeSec, kind->obsType, route);
    if (PutOffIfRefused(item)) {
        ReturnToPool(item);
        return nullptr;
    }
    // Set back only after a real release. A refused item leaves its kind as overdue as it was.
    kind->starvationCounter = 0;
    return &PutOnRoute(item);
}

/// Only for a page time of 0, which no race has: the same kind is tried once more.
bool ObstaclesManager::PutOffIfRefused(const ObstacleInfo& item) {
    const bool isRefused = !item.ValidObstacle();
    // The count runs 0, 1, 0 over two refusals. After the first it is 1 and the type is kept for
    // the next request; after the second it is 0 and the choice is free again. An accepted item
    // clears both. The type depends on the count, so the count comes first.
    retryObsCount_ = isRefused ? (retryObsCount_ + 1) % RETRY_OBS_THREASHOULD : 0;
    retryObsType_ = retryObsCount_ > 0 ? item.ObsType() : NONE;
    return isRefused;
}

ObstacleInfo* ObstaclesManager::AddCopy(const ObstacleInfo& source) {
    Kind& kind = KindOf(source.ObsType());
    // Each image can be in one place only, so a burst ends early when the kind has none left.
    if (kind.images.empty()) return nullptr;
    return &PutOnRoute(source.Clone(obstacleInfoPool_.GetObstacleInfo(), TakeImage(kind)));
}

// The map makes a lane's list when its first item arrives. New items go to the end, which keeps
// each list in order of release.
ObstacleInfo& ObstaclesManager::PutOnRoute(ObstacleInfo& item) {
    item.ObstacleDisplayObject()->setX(routeCenters_[item.Route()]);
    routeToObstacleInfoVector_[item.Route()].push_back(&item);
    return item;
}

/// What has not come for too many pages, else by chance. A kind that can't come leaves its turn to the next.
ObstaclesManager::Kind* ObstaclesManager::ChooseKind() {
    // A second try skips the weights and the check for magnet and shield. Whether an image is left
    // is checked by AddObstacle.
    if (retryObsType_ != NONE) return &KindOf(retryObsType_);
    Kind* starved = nullptr;
    int most = 0;
    double totalWeight = 0;
    for (Kind& kind : kinds_) {
        totalWeight += kind.weight;
        // The excess must be above 0: with a threshold of 3, a kind is overdue at 4 pages, not at
        // 3. Of two with the same excess, the one registered first wins. Images aren't checked
        // here, so an overdue kind without any is still chosen and AddObstacle then releases
        // nothing.
        const int excess = kind.starvationCounter - kind.starvationThreashold;
        if (excess <= most || !IsWanted(kind)) continue;
        most = excess;
        starved = &kind;
    }
    if (starved) return starved;

    // The kinds lie end to end on a line as long as all weights together. With weights 5, 3 and 2
    // and a draw of 6, the sums are 5, 8 and 10, so the second kind is hit. If it can't come, the
    // third gets the turn. The search doesn't go back to the first, so it may end with nothing.
    const double drawn = Loop::current().random() * totalWeight;
    double weight = 0;
    for (Kind& kind : kinds_) {
        weight += kind.weight;
        if (weight > drawn && !kind.images.empty() && IsWanted(kind)) return &kind;
    }
    return nullptr;
}

bool ObstaclesManager::IsWanted(const Kind& kind) const {
    return !(kind.obsType == ObstacleTypes::MAGNET && playerMode_ & PlayerMode::MAGNET_ACTIVE) &&
           !(kind.obsType == ObstacleTypes::SHIELD && playerMode_ & PlayerMode::SHEILD_ACTIVE);
}

// The type must be registered, as the result of the search is used unchecked. The types asked for
// here come from items that were made from a kind.
ObstaclesManager::Kind& ObstaclesManager::KindOf(unsigned obsType) {
    return *std::find_if(kinds_.begin(), kinds_.end(),
                         [obsType](const Kind& kind) { return kind.obsType == obsType; });
}

// The stock must not be empty; both callers check that first. The draw is among images, so a
// texture with two of them in stock has twice the chance.
ImagePtr ObstaclesManager::TakeImage(Kind& kind) {
    const auto taken =
        kind.images.begin() + static_cast<std::ptrdiff_t>(Utils::RandomIndex(kind.images.size()));
    ImagePtr image = std::move(*taken);
    kind.images.erase(taken);
    return image;
}

// The timer is passed as a member function, so one search serves both for the last to be visible
// and for the last to leave. Null means an empty road.
const ObstacleInfo* ObstaclesManager::LastBy(double (ObstacleInfo::*timer)() const) const {
    const ObstacleInfo* last = nullptr;
    for (const auto& [lane, items] : routeToObstacleInfoVector_)
        for (const ObstacleInfo* item : items)
            if (!last || (item->*timer)() > (last->*timer)()) last = item;
    return last;
}

int ObstaclesManager::ObstacleCount() const {
    std::size_t count = 0;
    for (const auto& [lane, items] : routeToObstacleInfoVector_) count += items.size();
    return static_cast<int>(count);
}

void ObstaclesManager::BackgroundCompleted() {
    // Kinds that can't come now are counted too. A magnet that was held back while one was active
    // may therefore be overdue as soon as the effect ends.
    for (Kind& kind : kinds_) ++kind.starvationCounter;
}

// The drive

void ObstaclesManager::AdvanceTime(double delta) {
    // Shared by all lanes: after a crash in one, the car collects nothing more in the others
    // during this frame.
    bool crashed = false;
    for (auto& [lane, items] : routeToObstacleInfoVector_) {
        // Goes backwards, so taking out item i doesn't shift those still to be visited.
        for (std::size_t i = items.size(); i-- > 0;) {
            if (i >= items.size()) continue;  // the race has cleared the road
            ObstacleInfo& item = *items[i];
            const bool isBlocker = item.ObsType() & ObstacleTypes::BLOCKERS;
            if (MeetsPlayer(item) && (isBlocker || !crashed)) {
                // Taken out before the race is told. If the race clears the road in answer, this
                // item would otherwise go back to the pool twice.
                items.erase(items.begin() + static_cast<std::ptrdiff_t>(i));
                // One crash ends a race. What else blocks the car goes with it, or the car could not go on.
                if (!crashed) crashed = HitPlayer(item);
                crashed ? LeaveWreck(item) : ReturnToPool(item);
                continue;
            }
            CheckMagnetMode(item);
            if (!item.AdvanceTime(delta)) continue;
            items.erase(items.begin() + static_cast<std::ptrdiff_t>(i));
            ReturnToPool(item);
        }
        // Rockets are tested lane by lane, after the lane has moved on. One that hits something is
        // gone before the next lane is looked at.
        if (!crashed) CheckRockets(items);
    }
}

// The timers narrow it down to the time in which the item passes the player's area; only then are
// the images compared.
bool ObstaclesManager::MeetsPlayer(const ObstacleInfo& item) const {
    return item.PlayerAreaEntranceDelta() < 0 && item.PlayerAreaExitDelta() > 0 && IsHit(item, *player_);
}

bool ObstaclesManager::IsHit(const ObstacleInfo& item, const DisplayObject& other) const {
    const DisplayObject& image = *item.ObstacleDisplayObject();
    if (!image.stage() || !other.stage()) return false;
    const Rect a = image.bounds(), b = other.bounds();
    if (item.ObsType() == ObstacleTypes::ROCKET) return a.overlaps(b);
    // Two things touch when their centres are nearer than the factor times half the sum of their
    // sizes. For a car at 0.6, two images 100 wide must be less than 60 apart; at 200 high, less
    // than 190. Both directions must hold.
    return std::abs(a.centre().x - b.centre().x) < widthCollisionFactor_ * (a.width + b.width) / 2 &&
           std::abs(a.centre().y - b.centre().y) < HEIGHT_COLLISION_FACTOR * (a.height + b.height) / 2;
}

bool ObstaclesManager::HitPlayer(const ObstacleInfo& item) {
    const DisplayObject& image = *item.ObstacleDisplayObject();
    switch (item.ObsType()) {
        case ObstacleTypes::COIN:
            // A coin at any other scale is already on its way into the car, so it counts without
            // the animation.
            activity_.AddCoin(image, image.scale() == DesignScale());
            return false;
        case ObstacleTypes::WEAPON:
            activity_.AddRocket();
            return false;
        case ObstacleTypes::MAGNET:
            playerMode_ |= PlayerMode::MAGNET_ACTIVE;
            activity_.SetMagnetMode();
            break;
        case ObstacleTypes::SHIELD:
            playerMode_ |= PlayerMode::SHEILD_ACTIVE;
            activity_.AddShieldEffect();
            break;
        case ObstacleTypes::SPEED:
            activity_.AddSpeed();
            break;
        // Vehicles, obstacles and rockets end up here. A shield stops one of them and is used up:
        // mode 3, magnet and shield, becomes 1, and the magnet works on. Without a shield this is
        // the only case that returns true.
        default:
            if (!(playerMode_ & PlayerMode::SHEILD_ACTIVE)) {
                activity_.GameOver(image);
                return true;
            }
            playerMode_ &= ~PlayerMode::SHEILD_ACTIVE;
            activity_.RemoveShieldEffect(image);
            return false;
    }
    activity_.AnimatePulse(image);
    return false;
}

/// It shrinks into the car while it falls on. One that the car has passed stays.
void ObstaclesManager::CheckMagnetMode(const ObstacleInfo& item) {
    DisplayObject& coin = *item.ObstacleDisplayObject();
    // A coin that is already drawn in has a tween. Without that check each frame would start
    // another one.
    if (!(playerMode_ & PlayerMode::MAGNET_ACTIVE) || item.ObsType() != ObstacleTypes::COIN ||
        !coin.stage() || gameJuggler_.hasTweens(coin))
        return;
    const Rect place = coin.bounds(), car = player_->bounds();
    // The pull begins when the coin's top is less than three of its heights above the car's top:
    // with a height of 50 and the car at 600, once it is below 450.
    if (place.y + 3 * place.height <= car.y || place.centre().y > car.centre().y) return;
    // It takes as long as the coin needs to reach the car, and no less than 0 if it is already
    // there. The target is where the car is now; later steering doesn't change it.
    gameJuggler_.tween(life_, coin, std::max(0.0, item.PlayerAreaEntranceNoMarginDelta()))
        .x(car.centre().x)
        .scale(0);
}

void ObstaclesManager::MagnetEffectEnd() {
    playerMode_ &= ~PlayerMode::MAGNET_ACTIVE;
    activity_.ClearMagnetMode();
}

/// Each takes the first vehicle that it meets; all else it flies over.
void ObstaclesManager::CheckRockets(std::vector<ObstacleInfo*>& items) {
    for (std::size_t i = triggeredRockets_.size(); i-- > 0;) {
        // A copy of the pointer, as the rocket is still needed after its entry is erased.
        const DisplayPtr rocket = triggeredRockets_[i];
        const bool hasLeft = rocket->y() <= 0;
        const auto target = std::find_if(items.begin(), items.end(), [&](const ObstacleInfo* item) {
            return item->ObsType() == ObstacleTypes::VEHICLE && IsHit(*item, *rocket);
        });
        const bool hits = !hasLeft && target != items.end();
        if (!hasLeft && !hits) continue;
        triggeredRockets_.erase(triggeredRockets_.begin() + static_cast<std::ptrdiff_t>(i));
        rocket->dispose();
        if (!hits) continue;
        ObstacleInfo& item = **target;
        // This erases the lane's pointer, not the item. The race hears of the hit next, while the
        // image is in place; ReturnToPool takes it off the screen after that.
        items.erase(target);
        activity_.RocketHit(*item.ObstacleDisplayObject());
        ReturnToPool(item);
    }
}

/// All by the road's factor: each meets the car where it would have, so the gaps between them stay open.
void ObstaclesManager::ChangeObstaclesSpeed(double deltaV, double roadSpeed) {
    // The new speed over the old one, which must not be 0. A change of 20 to a speed of 120 gives
    // 1.2, and an item that would have left in 6 seconds now leaves in 5.
    const double factor = roadSpeed / (roadSpeed - deltaV);
    for (const auto& [lane, items] : routeToObstacleInfoVector_)
        for (ObstacleInfo* item : items) item->UpdateTimers(item->ScreenExitETA() / factor);
}

// Clearing the road

void ObstaclesManager::ReturnToPool(ObstacleInfo& item) { TakeOff(*GiveBack(item)); }

// The item must be out of its lane, or about to be, because the pool may lend it again at once.
// Its tweens are stopped here, so a new one for the same image has to start after this call.
ImagePtr ObstaclesManager::GiveBack(ObstacleInfo& item) {
    const ImagePtr& image = item.ObstacleDisplayObject();
    gameJuggler_.removeTweens(*image);
    KindOf(item.ObsType()).images.push_back(image);
    obstacleInfoPool_.ReturnObstacleInfo(item);
    return image;
}

/// It lies there until the race goes on.
void ObstaclesManager::LeaveWreck(ObstacleInfo& item) {
    // GiveBack runs at once, while the capture is made; only the removal from the screen waits for
    // the game clock, which stands while the race does.
    gameJuggler_.call(life_, 0, [wreck = GiveBack(item)] { TakeOff(*wreck); });
}

void ObstaclesManager::FinishlineScreenReached() {
    // Comes first, or it would wipe out the shrinking that is started below.
    gameJuggler_.purge();
    for (auto& [lane, items] : routeToObstacleInfoVector_) {
        for (ObstacleInfo* item : items) {
            const ImagePtr image = GiveBack(*item);
            gameJuggler_.tween(life_, *image, SHRINKING).scale(0).then([image] { TakeOff(*image); });
        }
        items.clear();
    }
    // The rockets stay in their list; Reset disposes of those that are still there.
    for (const DisplayPtr& rocket : triggeredRockets_) gameJuggler_.tween(life_, *rocket, SHRINKING).scale(0);
}

void ObstaclesManager::Reset() {
    for (auto& [lane, items] : routeToObstacleInfoVector_) {
        // The images stay on the screen here; the loop over the kinds takes them off, since
        // GiveBack has just put them there.
        for (ObstacleInfo* item : items) GiveBack(*item);
        items.clear();
    }
    for (const Kind& kind : kinds_)
        for (const ImagePtr& image : kind.images) TakeOff(*image);  // also what was just about to go
    for (const DisplayPtr& rocket : triggeredRockets_) rocket->dispose();
    triggeredRockets_.clear();
    // The other two modes have their own ends, MagnetEffectEnd and ClearSpeedPlayerMode.
    playerMode_ &= ~PlayerMode::SHEILD_ACTIVE;
}

}  // namespace game
