#include "engine/files/Store.h"

#include <fcntl.h>
#include <gtest/gtest.h>
#include <sqlite3.h>
#include <sys/stat.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cerrno>
#include <chrono>
#include <csignal>
#include <fstream>

#include "engine/files/Database.h"
#include "tests/support/Folder.h"

using namespace engine;

namespace {

namespace fs = std::filesystem;

/// What the disk does with a write: the number of bytes that it takes, or -1 when it is full.
std::function<ssize_t(int file, const void* bytes, std::size_t size, off_t place)> disk;

ssize_t writeAt(int file, const void* bytes, std::size_t size, off_t place) {
    return disk ? disk(file, bytes, size, place) : pwrite(file, bytes, size, place);
}

ssize_t fullDisk(int, const void*, std::size_t, off_t) { return errno = ENOSPC, -1; }

/// Files can't be opened with these flags.
int barred = 0;

int openFile(const char* path, int flags, int mode) {
    return flags & barred || barred < 0 ? (errno = EACCES, -1) : open(path, flags, mode);
}

/// The file whose second half the disk can't read any more.
struct {
    ino_t file = 0;
    off_t half = 0;
} wornOut;

ssize_t readAt(int file, void* bytes, std::size_t size, off_t place) {
    struct stat its {};
    if (place + off_t(size) > wornOut.half && fstat(file, &its) == 0 && its.st_ino == wornOut.file)
        return errno = EIO, -1;
    return pread(file, bytes, size, place);
}

/// All that the database does with the disk goes through these.
void watchDisk() {
    sqlite3_initialize();
    sqlite3_vfs* system = sqlite3_vfs_find(nullptr);
    const auto watch = [system](const char* call, auto* function) {
        return system->xGetSystemCall(system, call) &&
               system->xSetSystemCall(system, call, reinterpret_cast<sqlite3_syscall_ptr>(function)) ==
                   SQLITE_OK;
    };
    ASSERT_TRUE(watch("pwrite", writeAt) | watch("pwrite64", writeAt));
    ASSERT_TRUE(watch("pread", readAt) | watch("pread64", readAt));
    ASSERT_TRUE(watch("open", openFile));
}

struct StoreTest : testing::Test {
    support::TemporaryFolder folder;
    fs::path file = folder.path / "data/stores.db";
    std::vector<std::string> complaints;

    StoreTest() { watchDisk(); }
    ~StoreTest() override { allIsWell(); }

    static void allIsWell() {
        disk = nullptr;
        barred = 0;
        wornOut = {};
    }

    std::unique_ptr<Stores> open() {
        return std::make_unique<Stores>(file,
                                        [this](const std::string& what) { complaints.push_back(what); });
    }

    /// More than the database remembers.
    static void fill(Stores& stores, char letter) {
        for (int i = 0; i < 4000; ++i) stores.named("A").set(std::to_string(i), std::string(1000, letter));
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
    stores = nullptr;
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
    std::signal(SIGCHLD, SIG_DFL);  // where it is ignored, nobody learns how a process has ended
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
    disk = fullDisk;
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

TEST_F(StoreTest, AGameGoesOnBeingKeptOnADiskThatHasFilledUp) {
    auto stores = open();
    const auto play = [&](int from, int to) {
        for (int i = from; i < to; ++i) {
            stores->named("A").set("coins", i);
            EXPECT_TRUE(stores->flush()) << i;
        }
    };
    play(0, 20);
    stores->settle();
    disk = [](int handle, const void* bytes, std::size_t size, off_t place) -> ssize_t {
        struct stat its {};
        fstat(handle, &its);
        return place + off_t(size) > its.st_size ? fullDisk(handle, bytes, size, place)
                                                 : pwrite(handle, bytes, size, place);
    };
    play(20, 200);
    stores->settle();  // a phone then ends the app without a word
    const support::TemporaryFolder killed(file.parent_path());
    file = killed.path / "stores.db";
    stores = open();
    EXPECT_EQ(stores->named("A").get("coins").toWhole(), 199);
    play(200, 400);
    stores = nullptr;
    stores = open();
    EXPECT_EQ(stores->named("A").get("coins").toWhole(), 399);
    play(400, 600);
}

TEST_F(StoreTest, WhateverIsWrongAtTheStartNothingIsForgottenAndAllIsKeptAsSoonAsItCanBe) {
    std::unique_ptr<Database> other;  // another program's
    const std::pair<const char*, std::function<void()>> troubles[] = {
        {"a full disk", [] { disk = fullDisk; }},
        {"a folder that can't be written", [] { barred = O_RDWR | O_CREAT; }},
        {"another program", [&] { other = std::make_unique<Database>(file); }},
    };
    for (const auto& [trouble, begin] : troubles) {
        SCOPED_TRACE(trouble);
        fs::remove_all(file.parent_path());
        for (int run = 0; run < 3; ++run) {
            complaints.clear();
            begin();
            auto stores = open();
            Store& store = stores->named("A");
            EXPECT_EQ(store.get("coins").toWhole(), run * 10);
            store.set("coins", run * 10 + 5);
            EXPECT_FALSE(stores->flush());
            EXPECT_EQ(complaints.size(), 1u);
            allIsWell();
            other = nullptr;
            store.set("coins", run * 10 + 10);
            EXPECT_TRUE(stores->flush());
        }
    }
}

TEST_F(StoreTest, WhatCouldNotBeReadIsNotOverwritten) {
    {
        auto stores = open();
        stores->named("A").set("coins", 5000);
        ASSERT_TRUE(stores->flush());
    }
    barred = -1;
    auto stores = open();
    stores->named("A").set("coins", 100);  // what a new player has
    EXPECT_FALSE(stores->flush());
    allIsWell();
    EXPECT_FALSE(stores->flush());
    stores = nullptr;
    EXPECT_EQ(open()->named("A").get("coins").toWhole(), 5000);
}

TEST_F(StoreTest, WhatOnlyTheLogHoldsIsNotOverwrittenByWhoCouldNotReadIt) {
    auto running = open();
    running->named("A").set("coins", 10);
    running->settle();
    running->named("A").set("coins", 5000);
    ASSERT_TRUE(running->flush());
    const support::TemporaryFolder killed(file.parent_path());
    file = killed.path / "stores.db";

    barred = O_RDWR | O_CREAT;
    auto stores = open();
    EXPECT_EQ(stores->named("A").get("coins").toWhole(), 10);
    allIsWell();
    stores->named("A").set("coins", 11);
    EXPECT_FALSE(stores->flush());
    stores = nullptr;
    EXPECT_EQ(open()->named("A").get("coins").toWhole(), 5000);
}

TEST_F(StoreTest, ACheckThatTheLibraryRefusesIsNoDamage) {
    const auto refuse = [](sqlite3* database, char**, const sqlite3_api_routines*) {
        const auto answer = [](void*, int action, const char* name, const char*, const char*, const char*) {
            return action == SQLITE_PRAGMA && name == std::string_view("quick_check") ? SQLITE_DENY
                                                                                      : SQLITE_OK;
        };
        return sqlite3_set_authorizer(database, answer, nullptr);
    };
    sqlite3_auto_extension(reinterpret_cast<void (*)()>(+refuse));
    for (int run = 0; run < 3; ++run) {
        auto stores = open();
        Store& store = stores->named("A");
        EXPECT_EQ(store.get("runs").toWhole(), run);
        store.set("runs", run + 1);
        EXPECT_TRUE(stores->flush());
    }
    sqlite3_reset_auto_extension();
    EXPECT_TRUE(complaints.empty());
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
             {size, 700}, {size - 4096, 1900}, {size / 2, 700}, {size / 4, 300}, {5000, 0}, {100, 0}}) {
        SCOPED_TRACE(left);
        allIsWell();
        fill();
        struct stat its {};
        ASSERT_EQ(stat(file.c_str(), &its), 0);
        if (left == size)
            wornOut = {its.st_ino, its.st_size / 2};
        else
            fs::resize_file(file, left);
        disk = fullDisk;  // as long as there is no room for a new one, the old one stays
        EXPECT_GE(open()->named("A").values().size(), atLeast);
        EXPECT_FALSE(fs::exists(file.string() + ".damaged"));
        disk = nullptr;
        complaints.clear();
        auto stores = open();
        EXPECT_FALSE(complaints.empty());
        EXPECT_TRUE(fs::exists(file.string() + ".damaged"));
        EXPECT_GE(stores->named("A").values().size(), atLeast);
        stores->named("A").set("new", 1);
        EXPECT_TRUE(stores->flush());
        stores = nullptr;
        complaints.clear();
        EXPECT_EQ(open()->named("A").get("new").toWhole(), 1);
        EXPECT_GE(open()->named("A").values().size(), atLeast) << left;
        EXPECT_TRUE(complaints.empty());
    }

    std::ofstream(file) << "this is no database, whatever it was before somebody wrote over it";
    EXPECT_TRUE(open()->named("A").values().empty());
}

TEST_F(StoreTest, DamageThatAppearsDuringTheRunLosesNothing) {
    auto stores = open();
    fill(*stores, 'x');
    stores->settle();
    const auto size = fs::file_size(file);
    std::fstream(file, std::ios::in | std::ios::out | std::ios::binary).seekp(4096)
        << std::string(size - 4096, '?');
    fill(*stores, 'y');
    EXPECT_TRUE(stores->flush());
    EXPECT_EQ(complaints.size(), 1u);
    stores = nullptr;
    stores = open();
    EXPECT_EQ(stores->named("A").values().size(), 4000u);
    EXPECT_EQ(stores->named("A").get("3999").toText(), std::string(1000, 'y'));
}

TEST_F(StoreTest, DamageThatHasGoneBeforeThereWasRoomForANewFileLosesNothing) {
    auto stores = open();
    fill(*stores, 'x');
    stores->settle();
    struct stat its {};
    ASSERT_EQ(stat(file.c_str(), &its), 0);
    wornOut = {its.st_ino, its.st_size / 2};
    disk = [this](int handle, const void* bytes, std::size_t size, off_t place) {
        const bool isFull = place > 100'000 && fs::exists(file.string() + ".new");
        return isFull ? fullDisk(handle, bytes, size, place) : pwrite(handle, bytes, size, place);
    };
    fill(*stores, 'y');
    EXPECT_FALSE(stores->flush());
    allIsWell();
    EXPECT_TRUE(stores->flush());
    stores = nullptr;
    EXPECT_EQ(open()->named("A").get("3999").toText(), std::string(1000, 'y'));
}

TEST_F(StoreTest, AKillWhileANewFileTakesADamagedOnesPlaceLosesNothing) {
    auto stores = open();
    stores->named("A").set("coins", 1);
    ASSERT_TRUE(stores->flush());
    stores = nullptr;
    fs::rename(file, file.string() + ".new");
    EXPECT_EQ(open()->named("A").get("coins").toWhole(), 1);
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
    stores = nullptr;
    EXPECT_EQ(open()->named("A").values().size(), 1u);
}
