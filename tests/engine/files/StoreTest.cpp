#include "engine/files/Store.h"

#include <gtest/gtest.h>
#include <sqlite3.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cerrno>
#include <chrono>
#include <fstream>

#include "tests/support/Folder.h"

using namespace engine;

namespace {

namespace fs = std::filesystem;

/// What the disk does with a write: the number of bytes that it takes, or -1 when it is full.
std::function<ssize_t(int file, const void* bytes, std::size_t size, off_t place)> disk;

ssize_t writeAt(int file, const void* bytes, std::size_t size, off_t place) {
    return disk ? disk(file, bytes, size, place) : pwrite(file, bytes, size, place);
}

/// All writes of the database go through `disk`.
void watchDisk() {
    sqlite3_initialize();
    sqlite3_vfs* system = sqlite3_vfs_find(nullptr);
    int watched = 0;
    for (const char* call : {"pwrite", "pwrite64"})
        if (system->xGetSystemCall(system, call))
            watched += system->xSetSystemCall(system, call, reinterpret_cast<sqlite3_syscall_ptr>(writeAt)) ==
                       SQLITE_OK;
    ASSERT_GT(watched, 0);
}

struct StoreTest : testing::Test {
    support::TemporaryFolder folder;
    fs::path file = folder.path / "data/stores.db";
    std::vector<std::string> complaints;

    StoreTest() { watchDisk(); }
    ~StoreTest() override { disk = nullptr; }

    std::unique_ptr<Stores> open() {
        return std::make_unique<Stores>(file,
                                        [this](const std::string& what) { complaints.push_back(what); });
    }
};

}  // namespace

TEST_F(StoreTest, ValuesKeepTheirKindsAcrossRuns) {
    Value map = Value::map();
    map.set("name", "ä");
    map.set(7, Value::List{1, {}, false});
    const std::vector<std::pair<std::string, Value>> all{
        {"nothing", {}},       {"no", false},   {"yes", true},
        {"none", 4294967295u}, {"real", 3.0},   {"text", std::string("a\0b", 3)},
        {"map", map},          {"", "no name"}, {"bytes", Value::Bytes{0, 255}}};
    {
        auto stores = open();
        for (const auto& [key, value] : all) stores->named("A").set(key, value);
        stores->named("B").set("yes", "other");
        EXPECT_TRUE(stores->flush());
    }
    auto stores = open();
    Store& store = stores->named("A");
    EXPECT_EQ(&store, &stores->named("A"));
    EXPECT_EQ(store.values().size(), all.size());
    for (const auto& [key, value] : all) {
        EXPECT_TRUE(store.has(key)) << key;
        EXPECT_TRUE(store.get(key) == value) << key;
        EXPECT_EQ(store.get(key).isWhole(), value.isWhole()) << key;
    }
    EXPECT_FALSE(store.has("absent"));
    EXPECT_EQ(stores->named("B").get("yes").toText(), "other");
    EXPECT_TRUE(complaints.empty());
}

TEST_F(StoreTest, ChangesInsideListsAndRemovalsAreWritten) {
    {
        auto stores = open();
        Store& store = stores->named("A");
        store.set("stars", Value::List{Value::List{1}});
        store.set("old", 1);
        store.flush();
        store.get("stars")[0].asList().push_back(2);
        store.remove("old");
        store.flush();
        stores->named("B").set("x", 1);
        stores->flush();
        stores->named("B").clear();
        stores->flush();
        store.set("unflushed", 1);
    }
    auto stores = open();
    EXPECT_EQ(stores->named("A").get("stars").toJson(), "[[1,2]]");
    EXPECT_EQ(stores->named("A").values().size(), 1u);
    EXPECT_TRUE(stores->named("B").values().empty());
    stores->named("A").get("stars")[0].asList().push_back(3);  // a list that was read is live too
    stores->flush();
    EXPECT_EQ(open()->named("A").get("stars").toJson(), "[[1,2,3]]");
}

TEST_F(StoreTest, AFlushWritesOnlyWhatChanged) {
    std::size_t written = 0;  // outlives the stores, which write as they close
    auto stores = open();
    for (int i = 0; i < 1000; ++i) stores->named("A").set(std::to_string(i), std::string(100, 'x'));
    stores->flush();
    disk = [&written](int handle, const void* bytes, std::size_t size, off_t place) {
        written += size;
        return pwrite(handle, bytes, size, place);
    };
    stores->flush();
    stores->named("A").set("5", std::string(100, 'x'));
    stores->flush();
    EXPECT_EQ(written, 0u);
    stores->named("A").set("5", "y");
    stores->flush();
    EXPECT_GT(written, 0u);
    EXPECT_LT(written, 20'000u);
}

// Two stores count together; the process dies in the middle of its n-th write.
TEST_F(StoreTest, AKillAtAnyWriteLeavesEachFlushWhole) {
    int died = 0;
    std::int64_t last = 0;
    for (int fatal = 1; fatal <= 100; ++fatal) {
        int pipe[2];
        ASSERT_EQ(::pipe(pipe), 0);
        const pid_t child = fork();
        if (child == 0) {
            int writes = 0;
            disk = [&](int handle, const void* bytes, std::size_t size, off_t place) {
                if (++writes < fatal) return pwrite(handle, bytes, size, place);
                static_cast<void>(!pwrite(handle, bytes, size / 2, place));
                _exit(1);
            };
            auto stores = open();
            for (std::int64_t i = last + 1; i <= last + 20; ++i) {
                stores->named("Coins").set("count", i);
                stores->named("Items").set("bought", Value::List{i, std::string(i % 7 * 1000, 'x')});
                if (stores->flush()) static_cast<void>(!::write(pipe[1], &i, sizeof i));
            }
            stores->settle();
            _exit(0);
        }
        close(pipe[1]);
        std::int64_t told = last;
        while (read(pipe[0], &told, sizeof told) > 0) {
        }
        close(pipe[0]);
        int status = 0;
        waitpid(child, &status, 0);
        died += WEXITSTATUS(status);

        auto stores = open();
        last = stores->named("Coins").get("count").toWhole();
        ASSERT_EQ(stores->named("Items").get("bought")[0].toWhole(), last) << fatal;
        ASSERT_GE(last, told) << fatal;  // what was flushed is there
        ASSERT_TRUE(complaints.empty()) << complaints[0];
    }
    EXPECT_GT(died, 50);
    EXPECT_GT(last, 100);
}

TEST_F(StoreTest, AFullDiskIsReportedAndTheNextFlushWritesAll) {
    auto stores = open();
    stores->named("A").set("coins", 1);
    ASSERT_TRUE(stores->flush());
    disk = [](int, const void*, std::size_t, off_t) -> ssize_t { return errno = ENOSPC, -1; };
    stores->named("A").set("coins", 2);
    EXPECT_FALSE(stores->flush());
    EXPECT_FALSE(stores->flush());
    EXPECT_EQ(complaints.size(), 1u);
    EXPECT_EQ(stores->named("A").get("coins").toWhole(), 2);
    disk = nullptr;
    stores->named("B").set("car", 3);
    EXPECT_TRUE(stores->flush());
    stores = nullptr;
    stores = open();
    EXPECT_EQ(stores->named("A").get("coins").toWhole(), 2);
    EXPECT_EQ(stores->named("B").get("car").toWhole(), 3);
}

TEST_F(StoreTest, ADamagedFileIsSetAsideAndWhatCanBeReadIsKept) {
    const auto fill = [this] {
        fs::remove_all(file.parent_path());
        auto stores = open();
        for (int i = 0; i < 2000; ++i) stores->named("A").set(std::to_string(i), std::string(100, 'x'));
        stores->flush();
    };
    fill();
    const auto size = fs::file_size(file);
    ASSERT_GT(size, 200'000u);
    for (auto [left, atLeast] : std::vector<std::pair<std::uintmax_t, std::size_t>>{
             {size - 4096, 1900}, {size / 2, 700}, {size / 4, 300}, {5000, 0}, {100, 0}}) {
        fill();
        fs::resize_file(file, left);
        complaints.clear();
        auto stores = open();
        EXPECT_FALSE(complaints.empty()) << left;
        EXPECT_TRUE(fs::exists(file.string() + ".damaged"));
        EXPECT_GE(stores->named("A").values().size(), atLeast) << left;
        stores->named("A").set("new", 1);
        EXPECT_TRUE(stores->flush());
        stores = nullptr;
        complaints.clear();
        EXPECT_EQ(open()->named("A").get("new").toWhole(), 1);
        EXPECT_TRUE(complaints.empty());
    }

    std::ofstream(file) << "this is no database, whatever it was before somebody wrote over it";
    EXPECT_TRUE(open()->named("A").values().empty());
}

TEST_F(StoreTest, DamageThatAppearsDuringTheRunLosesNothing) {
    auto stores = open();
    const auto fill = [&stores](char letter) {  // more than the database remembers
        for (int i = 0; i < 4000; ++i) stores->named("A").set(std::to_string(i), std::string(1000, letter));
    };
    fill('x');
    stores->settle();
    const auto size = fs::file_size(file);
    std::fstream(file, std::ios::in | std::ios::out | std::ios::binary).seekp(4096)
        << std::string(size - 4096, '?');
    fill('y');
    EXPECT_TRUE(stores->flush());
    EXPECT_EQ(complaints.size(), 1u);
    stores = nullptr;
    stores = open();
    EXPECT_EQ(stores->named("A").values().size(), 4000u);
    EXPECT_EQ(stores->named("A").get("3999").toText(), std::string(1000, 'y'));
}

TEST_F(StoreTest, WithoutAPlaceTheAppRunsAndSaysSo) {
    std::ofstream(folder.path / "data") << "in the way";
    auto stores = open();
    EXPECT_EQ(complaints.size(), 1u);
    stores->named("A").set("a", 1);
    EXPECT_FALSE(stores->flush());
    EXPECT_EQ(stores->named("A").get("a").toWhole(), 1);

    Stores memory("");
    memory.named("A").set("a", 1);
    EXPECT_TRUE(memory.flush());
}

TEST_F(StoreTest, AnObjectIsNotKeptButTheRestIs) {
    auto stores = open();
    stores->named("A").set("object", std::make_shared<int>(3));
    stores->named("A").set("number", 3);
    EXPECT_TRUE(stores->flush());
    EXPECT_EQ(complaints.size(), 1u);
    EXPECT_EQ(open()->named("A").values().size(), 1u);
}
