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
#include <sstream>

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

/// Comes once, as soon as a file's first page has been read.
std::function<void()> meanwhile;

ssize_t readAt(int file, void* bytes, std::size_t size, off_t place) {
    struct stat its {};
    if (place + off_t(size) > wornOut.half && fstat(file, &its) == 0 && its.st_ino == wornOut.file)
        return errno = EIO, -1;
    const ssize_t got = pread(file, bytes, size, place);
    if (place == 0 && size >= 4096 && meanwhile) std::exchange(meanwhile, nullptr)();
    return got;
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
        meanwhile = nullptr;
    }

    std::unique_ptr<Stores> open() {
        return std::make_unique<Stores>(file,
                                        [this](const std::string& what) { complaints.push_back(what); });
    }

    /// An app that is killed now leaves these files.
    void kill() {
        killed_.push_back(std::make_unique<support::TemporaryFolder>(file.parent_path()));
        file = killed_.back()->path / "stores.db";
    }

    /// More than the database remembers.
    static void fill(Stores& stores, char letter) {
        for (int i = 0; i < 4000; ++i) stores.named("A").set(std::to_string(i), std::string(1000, letter));
    }

private:
    std::vector<std::unique_ptr<support::TemporaryFolder>> killed_;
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

// The system writes in an order of its own, unless it is told to wait.
TEST_F(StoreTest, APowerCutAfterTheFileHasTakenTheLogInLosesNothing) {
    auto stores = open();
    stores->settle();
    for (int coins = 1; coins <= 500; ++coins) {
        stores->named("A").set("coins", coins);
        EXPECT_TRUE(stores->flush());
    }
    char start[32];
    std::ifstream(file.string() + "-wal", std::ios::binary).read(start, sizeof start);
    stores->settle();
    kill();
    std::fstream(file.string() + "-wal", std::ios::in | std::ios::out | std::ios::binary)
        .write(start, sizeof start);
    EXPECT_EQ(open()->named("A").get("coins").toWhole(), 500);
    EXPECT_TRUE(complaints.empty());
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
    int games = 0;
    const auto play = [&](Stores& stores) {
        EXPECT_EQ(stores.named("A").get("games").toWhole(), games);
        EXPECT_EQ(stores.named("A").values().size(), games ? games + 1u : 0u);
        for (const int end = games + 200; games < end;) {
            stores.named("A").set("won " + std::to_string(games), true);
            stores.named("A").set("games", ++games);
            EXPECT_TRUE(stores.flush()) << games;
        }
    };
    auto stores = open();
    play(*stores);
    disk = [](int handle, const void* bytes, std::size_t size, off_t place) -> ssize_t {
        struct stat its {};
        fstat(handle, &its);
        return place + off_t(size) > its.st_size ? fullDisk(handle, bytes, size, place)
                                                 : pwrite(handle, bytes, size, place);
    };
    play(*stores);
    stores->settle();
    kill();
    play(*(stores = open()));
    kill();
    play(*(stores = open()));
    stores = nullptr;
    play(*open());
    play(*open());

    // However full the log is when the app is killed.
    const fs::path running = file;
    stores = open();
    for (int i = 0; i < 20; ++i) {
        stores->named("A").set("games", ++games);
        stores->named("A").set("picture", std::string(50'000, 'a' + i));
        EXPECT_TRUE(stores->flush()) << i;
        file = running;
        kill();
        auto next = open();
        EXPECT_EQ(next->named("A").get("games").toWhole(), games);
        next->named("A").set("games", -1);
        EXPECT_TRUE(next->flush());
    }
    EXPECT_TRUE(complaints.empty());
}

TEST_F(StoreTest, ABackupThatIsPutBackWithoutItsLogIsOfItsDay) {
    const auto play = [](Stores& stores, int day) {
        for (int i = 0; i < 300; ++i) stores.named("A").set(std::to_string(i), std::string(60, 'a' + day));
        for (int i = 0; i < day * 100; ++i) stores.named("B").set(std::to_string(i), day);
        stores.flush();
    };
    const support::TemporaryFolder backups;
    for (int day = 1; day <= 6; ++day) {
        play(*open(), day);
        fs::copy_file(file, backups.path / std::to_string(day));
    }
    auto today = open();
    play(*today, 7);
    const fs::path running = file;
    for (const bool closed : {false, true}) {
        if (closed) today = nullptr;
        for (int day = 1; day <= 6; ++day) {
            SCOPED_TRACE(day);
            file = running;
            kill();
            fs::copy_file(backups.path / std::to_string(day), file, fs::copy_options::overwrite_existing);
            auto stores = open();
            EXPECT_EQ(stores->named("B").values().size(), day * 100u);
            for (const auto& [key, value] : stores->named("A").values())
                ASSERT_EQ(value.toText(), std::string(60, 'a' + day)) << closed;
        }
    }
    EXPECT_TRUE(complaints.empty());
}

TEST_F(StoreTest, AStartWhileAnEarlierAppIsKilledLosesNothing) {
    auto earlier = open();
    meanwhile = [&] {
        earlier->named("A").set("coins", 3);
        earlier->settle();
        earlier->named("A").set("coins", 7);
        EXPECT_TRUE(earlier->flush());
        disk = fullDisk;  // it goes without another word
        earlier = nullptr;
        disk = nullptr;
    };
    open();
    EXPECT_FALSE(earlier);
    EXPECT_EQ(open()->named("A").get("coins").toWhole(), 7);
}

TEST_F(StoreTest, AStartWaitsForAnAppThatIsJustBeingEnded) {
    int pipe[2];
    ASSERT_EQ(::pipe(pipe), 0);
    const pid_t earlier = fork();
    if (earlier == 0) {
        auto stores = open();
        stores->named("A").set("coins", 7);
        static_cast<void>(stores->flush() && ::write(pipe[1], "7", 1));
        usleep(100'000);
        _exit(0);
    }
    close(pipe[1]);
    char kept = 0;
    ASSERT_EQ(read(pipe[0], &kept, 1), 1);
    EXPECT_EQ(open()->named("A").get("coins").toWhole(), 7);
    EXPECT_TRUE(complaints.empty());
    waitpid(earlier, nullptr, 0);
    close(pipe[0]);
}

TEST_F(StoreTest, ASecondAppIsKeptOnceTheFirstHasEndedUnlessThatHasEarnedMore) {
    for (const int earned : {0, 50}) {
        SCOPED_TRACE(earned);
        const auto start = [this] {
            auto stores = open();
            Store& store = stores->named("A");
            store.set("starts", store.get("starts").toWhole() + 1);
            return stores;
        };
        auto first = start();
        EXPECT_TRUE(first->flush());
        auto second = start();
        second->named("A").set("stars", 3);
        EXPECT_FALSE(second->flush());
        if (earned) first->named("A").set("coins", earned);
        EXPECT_TRUE(first->flush());
        first = nullptr;

        second->named("A").set("coins", 7);
        EXPECT_EQ(second->flush(), earned == 0);
        second = nullptr;
        EXPECT_EQ(open()->named("A").get("coins").toWhole(), earned ? earned : 7);
    }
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
    kill();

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
            return action == SQLITE_PRAGMA && name == std::string_view("integrity_check") ? SQLITE_DENY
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
    std::stringstream bytes;
    bytes << std::ifstream(file, std::ios::binary).rdbuf();
    const std::uintmax_t size = bytes.str().find_last_not_of('\0') + 1;  // the rest is room
    ASSERT_GT(size, 200'000u);
    for (auto [left, atLeast] : std::vector<std::pair<std::uintmax_t, std::size_t>>{
             {size, 700}, {size - 4096, 1900}, {size / 2, 700}, {size / 4, 300}, {5000, 0}, {100, 0}}) {
        SCOPED_TRACE(left);
        allIsWell();
        fill();
        struct stat its {};
        ASSERT_EQ(stat(file.c_str(), &its), 0);
        if (left == size)
            wornOut = {its.st_ino, off_t(size / 2)};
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

    fill();
    std::ofstream(file) << "this is no database, whatever it was before somebody wrote over it";
    EXPECT_TRUE(open()->named("A").values().empty());
}

// Whoever looks for a value in the index may then not find it in the table, or the other way round.
TEST_F(StoreTest, APageOfAnotherDayLosesNoLaterValue) {
    constexpr int size = 4096;
    for (const int page : {1, 2}) {
        SCOPED_TRACE(page);
        fs::remove_all(file.parent_path());
        open()->named("A");
        std::string old(size, '\0');
        std::ifstream(file, std::ios::binary).seekg(page * size).read(old.data(), size);
        const auto play = [](Stores& stores, int value) {
            for (int i = 0; i < 30; ++i) stores.named("A").set(std::to_string(i), value);
            EXPECT_TRUE(stores.flush());
        };
        play(*open(), 1);
        std::fstream(file, std::ios::in | std::ios::out | std::ios::binary)
            .seekp(page * size)
            .write(old.data(), size);
        complaints.clear();
        play(*open(), 2);
        EXPECT_EQ(complaints.size(), 1u);
        auto stores = open();
        EXPECT_EQ(complaints.size(), 1u);
        for (int i = 0; i < 30; ++i) EXPECT_EQ(stores->named("A").get(std::to_string(i)).toWhole(), 2);
    }
}

TEST_F(StoreTest, FilesThatBelongToSomebodyElseAreWrittenAllTheSame) {
    auto root = open();
    root->named("A").set("coins", 1);
    root->flush();
    kill();  // what the log holds matters, too
    root = nullptr;
    for (const char* part : {"", "-wal"}) fs::permissions(file.string() + part, fs::perms(0444));
    const bool isRoot = geteuid() == 0;  // may write anything
    if (isRoot) {
        EXPECT_EQ(chown(file.parent_path().c_str(), 65534, 65534), 0);
        EXPECT_EQ(seteuid(65534), 0);
    }
    for (int coins = 1; coins < 4; ++coins) {
        auto stores = open();
        EXPECT_EQ(stores->named("A").get("coins").toWhole(), coins);
        stores->named("A").set("coins", coins + 1);
        EXPECT_TRUE(stores->flush());
    }
    EXPECT_EQ(seteuid(getuid()), 0);
    EXPECT_TRUE(complaints.empty());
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
    const fs::path log = file.string() + "-wal", anew = file.string() + ".new",
                   newLog = anew.string() + "-wal";
    for (int moved = 0; moved < 3; ++moved) {
        SCOPED_TRACE(moved);
        fs::remove_all(file.parent_path());
        auto stores = open();
        stores->named("A").set("coins", 1);
        stores->flush();
        stores = nullptr;
        fs::rename(file, anew);
        fs::rename(log, newLog);
        if (moved == 0) std::ofstream(log) << "the damaged file's log";
        if (moved == 2) fs::rename(newLog, log);
        EXPECT_EQ(open()->named("A").get("coins").toWhole(), 1);
        EXPECT_FALSE(fs::exists(anew) || fs::exists(newLog));
    }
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
