/*
 * Loads a list of assets with a bounded number of loads at once and reports when all have ended. A
 * shared Batch sorts them: one that is loading elsewhere is polled for, a loaded one is counted at
 * once, the others start or queue. Every end passes through Ended, which starts a queued load and
 * tells the caller when left_ reaches zero. Failures don't stop a batch; TakeFailures or
 * RequireFiles collects them afterwards.
 */
#include "framework/base/assets/AssetsLoader.h"

#include "framework/base/utils/Completion.h"
#include "framework/base/utils/DebugLog.h"

namespace game {

namespace {

constexpr unsigned MAX_CONNECTIONS = 3;
constexpr double POLL_SECONDS = 0.1;
unsigned maxConnectionsOverride = NONE;

}  // namespace

// Asking a file for its failure also resets it, so a second call right after gives "". Null
// entries are skipped.
std::string TakeFailures(const std::vector<AssetPtr>& files) {
    std::string message;
    for (const AssetPtr& file : files)
        if (const std::string name = file ? file->TakeFailure() : ""; !name.empty())
            message += (message.empty() ? "Missing or damaged: " : ", ") + name;
    return message;
}

void RequireFiles(const std::vector<AssetPtr>& files) {
    if (const std::string message = TakeFailures(files); !message.empty()) throw Error(message);
}

/// Lives as long as a load of its own runs or somebody holds it.
class AssetsLoader::Batch : public std::enable_shared_from_this<Batch> {
public:
    void Start(Scope& scope, const std::vector<AssetLoadInfo>& assets, std::function<void()> onLoadComplete) {
        loaded_.Keep(scope, std::move(onLoadComplete));
        // Set before the first load starts: a load may end within LoadAsset, and a count that grew
        // along would reach zero too early.
        left_ = assets.size();
        if (left_ == 0) loaded_.Tell();
        for (const AssetLoadInfo& info : assets) LoadAsset(info);
    }

    void Close() {
        loaded_.Drop();
        pending_.clear();
        blocked_.clear();
        loads_.end();
    }

private:
    void LoadAsset(const AssetLoadInfo& info) {
        // The test below is "greater than", so a bound of 3 lets four run: with three running, 3 >
        // 3 is false and a fourth starts, while a fifth waits.
        const unsigned bound = maxConnectionsOverride != NONE ? maxConnectionsOverride : MAX_CONNECTIONS;
        if (info.asset->isLoadingInProgress()) {
            blocked_.push_back(info);
            PollLater();
        } else if (info.asset->isLoaded()) {
            // Balances the decrement in Ended, as no load was started.
            ++running_;
            Ended();
        } else if (running_ > bound) {
            pending_.push_back(info);
        } else {
            ++running_;
            try {
                info.asset->Load(loads_, info.basePath, [self = shared_from_this()] { self->Ended(); });
            } catch (...) {  // ends that load, not the batch
                reportUncaughtError();
                Ended();
            }
        }
    }

    void Ended() {
        --running_;
        --left_;
        if (!loaded_.Awaited()) return pending_.clear();
        if (!pending_.empty()) {
            // A copy, since pop_back destroys the entry and LoadAsset may add to pending_ again.
            const AssetLoadInfo next = pending_.back();
            pending_.pop_back();
            LoadAsset(next);
        }
        if (left_ == 0) loaded_.Tell();
    }

    void PollLater() {
        if (poll_) return;
        poll_ =
            Loop::current().time().call(loads_, POLL_SECONDS, [self = shared_from_this()] { self->Poll(); });
    }

    void Poll() {
        while (!blocked_.empty() && loaded_.Awaited()) {
            const AssetPtr asset = blocked_.back().asset;
            if (asset->isLoadingInProgress()) return PollLater();
            blocked_.pop_back();
            if (!asset->isLoaded() && !(asset->isLoadFailed() && asset->isLoadFailureLegal())) {
                DebugTrace("AssetsBaseLoader::TimerExpired() : unexpected flow!!!");
            }
            // A failed load counts as ended, too. Ended may run the caller's callback, which may
            // close the batch, so the loop checks its conditions anew.
            ++running_;
            Ended();
        }
    }

    std::size_t left_ = 0;
    unsigned running_ = 0;
    std::vector<AssetLoadInfo> pending_;  // the last one is next
    std::vector<AssetLoadInfo> blocked_;  // others are loading them
    Tween poll_;
    Completion<> loaded_;
    Scope loads_{nullptr};
};

AssetsLoader::AssetsLoader(Scope& scope, const std::vector<AssetLoadInfo>& assets,
                           std::function<void()> onLoadComplete)
    : batch_(std::make_shared<Batch>()) {
    // Not done in the constructor of Batch, because shared_from_this needs a shared_ptr that
    // already owns the batch.
    batch_->Start(scope, assets, std::move(onLoadComplete));
}

void AssetsLoader::Close() {
    if (const auto batch = std::exchange(batch_, nullptr)) batch->Close();
}

void AssetsLoader::MaxConnectionsOverride(unsigned bound) { maxConnectionsOverride = bound; }

}  // namespace game
