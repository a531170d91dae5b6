/*
 * Checks the order, the limit and the ending of batches of asset loads. The slow assets log their
 * start and end only when a test says so, which lets the test decide when the loader gets a free
 * place. Completed batches are counted in the fixture. The loader that load returns may be dropped
 * without stopping its batch; closing it or ending the scope is what silences it.
 */
#include "framework/base/assets/AssetsLoader.h"

#include <gtest/gtest.h>

#include <cmath>

#include "framework/base/utils/Completion.h"

namespace game {
namespace {

/// An asset whose load ends when the test says so.
class SlowAsset : public IAsset {
public:
    SlowAsset(std::string name, std::string& log) : name_(std::move(name)), log_(log) {}

    void Load(Scope& scope, const std::string&, std::function<void()> onLoadComplete) override {
        log_ += name_ + " ";
        loading = true;
        ended_.Keep(scope, std::move(onLoadComplete));
    }
    // The flags are set before the telling, so the loader finds the new state if it asks inside
    // the callback.
    void End(bool well = true) {
        loading = false;
        loaded = well;
        ended_.Tell();
    }
    void Unload() override { loaded = false; }
    std::string LanguageBasePath(const std::string& path) const override { return path; }
    bool isLoaded() const override { return loaded; }
    bool isLoadingInProgress() const override { return loading; }
    // Also true before the first load, so this alone doesn't show that a load was tried.
    bool isLoadFailed() const override { return !loaded && !loading; }
    bool isLanguageSpecific() const override { return false; }

    bool loaded = false, loading = false;

private:
    std::string name_;
    std::string& log_;
    Completion<> ended_;
};

class AssetsLoaderTest : public testing::Test {
protected:
    std::vector<AssetLoadInfo> infos(int count) {
        std::vector<AssetLoadInfo> list;
        for (int i = 1; i <= count; ++i) {
            slow_.push_back(std::make_shared<SlowAsset>(std::to_string(i), log_));
            list.push_back({slow_.back(), "assets/global"});
        }
        return list;
    }
    AssetsLoader load(const std::vector<AssetLoadInfo>& list) {
        return {scope_, list, [this] { ++completed_; }};
    }
    void end(int number) { slow_[static_cast<std::size_t>(number) - 1]->End(); }
    void run(double seconds) {
        for (int i = 0; i < std::lround(seconds * 60); ++i) loop_.round();
    }
    std::string started() { return std::exchange(log_, ""); }

    Loop loop_{{}};
    std::string log_;
    std::vector<std::shared_ptr<SlowAsset>> slow_;
    int completed_ = 0;
    // Declared last and so destroyed first: waiting callbacks are cut off before the counter and
    // the assets go.
    Scope scope_{nullptr};
};

TEST_F(AssetsLoaderTest, FourAtATimeThenTheLastFirst) {
    load(infos(10));
    EXPECT_EQ(started(), "1 2 3 4 ");
    // Each end frees a place, and the next asset comes from the back of the list: four ends start
    // 10 to 7, two more start 6 and 5, and the last two find nothing left to start.
    for (const int number : {2, 1, 3, 4, 10, 9, 8, 7}) end(number);
    EXPECT_EQ(started(), "10 9 8 7 6 5 ");
    end(5);
    EXPECT_EQ(completed_, 0);
    slow_[5]->End(false);
    EXPECT_EQ(completed_, 1) << "a failure counts as an end";
}

TEST_F(AssetsLoaderTest, WhatIsThereIsOnlyCounted) {
    const auto list = infos(6);
    for (const auto& asset : slow_) asset->loaded = true;
    load(list);
    load({});
    EXPECT_EQ(completed_, 2) << "both at once";
    EXPECT_EQ(started(), "");
}

TEST_F(AssetsLoaderTest, OneLoadServesWhoeverAsksMeanwhile) {
    auto list = infos(1);
    // The asset stands twice in this list and once in the second batch, yet it is read once. Those
    // who find it loading learn of its end only at their next look, so even the first batch is not
    // complete at once.
    list.push_back(list[0]);
    load(list);
    load({list[0]});
    EXPECT_EQ(started(), "1 ");
    run(0.25);
    end(1);
    EXPECT_EQ(completed_, 0) << "looked at every 100 ms";
    run(0.1);
    EXPECT_EQ(completed_, 2);
}

TEST_F(AssetsLoaderTest, NobodyIsToldOfAClosedBatch) {
    AssetsLoader closed = load(infos(6));
    closed.Close();
    closed.Close();
    Scope gone{nullptr};
    // Asset 5 starts although 1 to 4 are still loading for the closed batch, and asset 1 is not
    // started again. Asset 6 was still waiting at the close and stays unread.
    AssetsLoader(gone, {{slow_[4], ""}, {slow_[0], ""}}, [this] { ++completed_; });
    gone.end();
    EXPECT_EQ(started(), "1 2 3 4 5 ");
    for (int number = 1; number <= 5; ++number) end(number);
    run(0.2);
    EXPECT_EQ(completed_, 0);
    EXPECT_EQ(started(), "") << "and what nobody waits for is not read";
}

TEST_F(AssetsLoaderTest, TheBoundCanBeMoved) {
    // Even a bound of 0 lets one load run. The bound belongs to the class, not to one loader, so
    // it is put back before the check.
    AssetsLoader::MaxConnectionsOverride(0);
    load(infos(3));
    AssetsLoader::MaxConnectionsOverride(NONE);
    EXPECT_EQ(started(), "1 ");
}

}  // namespace
}  // namespace game
