#include "engine/files/Files.h"

#include <gtest/gtest.h>
#include <sys/syscall.h>
#include <unistd.h>

#include <cerrno>
#include <fstream>
#include <thread>

#include "tests/support/Folder.h"

using namespace engine;

namespace {

std::function<void()> diskRefuses;  // told as it does

}  // namespace

/// Instead of the system's own.
extern "C" int fsync(int file) {
    if (!diskRefuses) return static_cast<int>(syscall(SYS_fsync, file));
    diskRefuses();
    errno = ENOSPC;
    return -1;
}

namespace {

struct FilesTest : testing::Test {
    support::TemporaryFolder folder;
    Files files{folder.path / "app", folder.path / "storage", folder.path / "cache"};
    Scope scope{nullptr};
    std::vector<std::string> told;

    FilesTest() { std::filesystem::create_directories(folder.path / "app"); }

    void store(const std::string& path, const std::string& text) {
        ASSERT_TRUE(files.write(Folder::storage, path, Bytes(text.begin(), text.end())));
    }
    Read read(const std::string& path) {
        return files.text(scope, Folder::storage, path, [this, path](std::string text, std::string error) {
            told.push_back(error.empty() ? text : "no " + path);
        });
    }
    void round() {
        files.finishAll();
        files.deliver();
    }
};

}  // namespace

TEST_F(FilesTest, ReadsEndInTheOrderAskedForAndNeverAtOnce) {
    store("big", std::string(5'000'000, 'b'));
    store("small", "\xEF\xBB\xBFsmall");
    files.text(scope, Folder::storage, "big",
               [this](const std::string& text) { told.push_back(std::to_string(text.size())); });
    read("absent");
    read("small");
    EXPECT_TRUE(told.empty());
    EXPECT_EQ(files.busy(), 3);
    while (files.busy()) files.deliver();  // as a phone does, without waiting
    EXPECT_EQ(told, (std::vector<std::string>{"5000000", "no absent", "small"}));
}

TEST_F(FilesTest, AReadThatIsAskedForWhileOthersEndComesARoundLater) {
    store("a", "a");
    files.text(scope, Folder::storage, "a", [this] { read("a"); });
    round();
    EXPECT_TRUE(told.empty());
    round();
    EXPECT_EQ(told.size(), 1u);
}

TEST_F(FilesTest, AClosedReadTellsNothing) {
    store("a", "a");
    Read closed = read("a");
    Read byAnother = read("a");
    files.text(scope, Folder::storage, "a", [byAnother] { byAnother.close(); });
    closed.close();
    EXPECT_FALSE(closed.busy());
    round();
    EXPECT_EQ(told.size(), 1u);  // it stood before the one that closes it
    read("a");
    scope.end();
    round();
    EXPECT_EQ(told.size(), 1u);
    EXPECT_EQ(files.busy(), 0);
    Read().close();
}

TEST_F(FilesTest, APathStaysInItsFolder) {
    store("pictures//1.png", "one");
    EXPECT_TRUE(files.exists(Folder::storage, "/pictures/./1.png"));
    EXPECT_TRUE(files.exists(Folder::storage, "other/../pictures//1.png"));
    EXPECT_TRUE(std::filesystem::exists(folder.path / "storage/pictures/1.png"));
    for (std::string path : {"../storage/pictures/1.png", "pictures/../../app", ".."}) {
        EXPECT_FALSE(files.exists(Folder::storage, path)) << path;
        EXPECT_FALSE(files.write(Folder::storage, path, {})) << path;
        EXPECT_FALSE(files.remove(Folder::storage, path)) << path;
        EXPECT_THROW(files.full(Folder::storage, path), Error) << path;
        read(path);
    }
    round();
    EXPECT_EQ(told.size(), 3u);
    EXPECT_EQ(told[0], "no ../storage/pictures/1.png");
    EXPECT_FALSE(files.write(Folder::application, "new", {}));
    EXPECT_FALSE(files.remove(Folder::storage, ""));
}

TEST_F(FilesTest, ListsWhatWasWrittenWithTheHostsTime) {
    double now = 1'700'000'000'000;
    files.wallClock = [&now] { return now; };
    store("gallery/0.png", "0");
    now += 5000;
    store("gallery/1.png", "1");
    EXPECT_TRUE(files.append(Folder::cache, "logs/errors.txt", "one\n"));
    EXPECT_TRUE(files.append(Folder::cache, "logs/errors.txt", "two\n"));
    EXPECT_EQ(std::filesystem::file_size(folder.path / "cache/logs/errors.txt"), 8u);

    auto list = files.list(Folder::storage, "gallery");
    ASSERT_EQ(list.size(), 2u);
    EXPECT_EQ(list[0].name, "0.png");
    EXPECT_EQ(list[1].changed - list[0].changed, 5000);
    EXPECT_EQ(list[1].changed, now);
    EXPECT_TRUE(files.remove(Folder::storage, "gallery/0.png"));
    EXPECT_FALSE(files.remove(Folder::storage, "gallery/0.png"));
    EXPECT_EQ(files.list(Folder::storage, "gallery").size(), 1u);
    EXPECT_TRUE(files.list(Folder::storage, "absent").empty());
}

TEST_F(FilesTest, AFileTakesItsNameOnlyWhenItIsOnTheDisk) {
    store("photo.png", "old");
    const auto content = [this] {
        std::string text;
        std::ifstream(folder.path / "storage/photo.png") >> text;
        return text;
    };
    std::string meanwhile;
    diskRefuses = [&] { meanwhile = content(); };
    EXPECT_FALSE(files.write(Folder::storage, "photo.png", Bytes{'n', 'e', 'w'}));
    EXPECT_EQ(errno, ENOSPC);
    diskRefuses = nullptr;
    EXPECT_EQ(meanwhile, "old");
    EXPECT_EQ(content(), "old");
    store("photo.png", "new");
    EXPECT_EQ(content(), "new");
}

TEST_F(FilesTest, ManyPicturesAreDecodedAtTheSameTime) {
    Bitmap picture(60, 40, 0xff336699);
    ASSERT_TRUE(files.write(Folder::storage, "a.png", picture.png()));
    int right = 0;
    for (int i = 0; i < 200; ++i)
        files.picture(scope, Folder::storage, "a.png", [&right](const BitmapPtr& read) {
            right += read && read->pixel(59, 39) == 0xff336699;
        });
    round();
    EXPECT_EQ(right, 200);
    store("bad.png", "no picture");
    std::string error;
    files.picture(scope, Folder::storage, "bad.png",
                  [&error](BitmapPtr, const std::string& why) { error = why; });
    round();
    EXPECT_EQ(error, "the file bad.png is no picture");
}
