#include "activities/common/photos/SavedPictures.h"

#include <gtest/gtest.h>

#include "tests/support/TestApp.h"

namespace game {
namespace {

struct Album : support::TemporaryFolder, support::TestApp {
    /// The oldest first.
    explicit Album(const std::vector<std::string>& files) : TestApp({.storage = path}) {
        for (const std::string& file : files) {
            loop.files().write(Folder::storage, "album/" + file, Bitmap(4, 4).png());
            loop.advanceWallClock(60);
        }
    }
    void load() {
        bool isLoaded = false;
        saved.Load(scope, [&isLoaded] { isLoaded = true; });
        EXPECT_TRUE(waitFor([&] { return isLoaded; }));
    }
    SavedPictures saved{"album", 6};
};

TEST(SavedPictures, TheNextOneTakesTheSmallestFreeNumberOrTheOldestOnesPlace) {
    const struct {
        std::vector<std::string> files;
        unsigned count;
        const char* next;
    } cases[] = {
        {{}, 0, "0"},
        {{"0.png", "2.png"}, 2, "1"},
        {{"0.png", "1.png.tmp", "notes.txt", "1a.png", ".png", "1"}, 1, "1"},
        {{"3.png", "0.png", "1.png", "2.png", "4.png", "5.png"}, 6, "3"},
        {{"9.png", "0.png", "1.png", "2.png", "3.png", "4.png", "5.png"}, 7, "9"},
    };
    for (const auto& given : cases) {
        Album album(given.files);
        album.load();
        EXPECT_EQ(album.saved.PhotosNumber(), given.count);
        EXPECT_EQ(album.saved.FilenameToSave(), given.next);
    }
}

TEST(SavedPictures, TheNewestIsTheLastSavedAlsoWhenTheClockIsSetBack) {
    Album album({"0.png", "1.png", "2.png", "3.png", "4.png", "5.png"});
    album.loop.advanceWallClock(-3 * 3600);
    for (const char* next : {"0", "1", "2", "3", "4", "5", "0"}) {
        album.load();
        EXPECT_EQ(album.saved.FilenameToSave(), next);
        album.saved.Save(next, Bitmap(4, 4).png());
    }
}

TEST(SavedPictures, APhotoIsWrittenBetweenRoundsOrAsTheAppLeaves) {
    for (const bool leaves : {false, true}) {
        Album album({});
        int told = 0;
        album.saved.Save(std::make_shared<Bitmap>(700, 700, 0xff0000ff), [&told] { ++told; });
        album.run(1.0 / 60);
        ASSERT_EQ(album.saved.PhotosNumber(), 0u) << "it is still being encoded";
        if (leaves) {
            album.loop.leave();
            EXPECT_EQ(album.saved.PhotosNumber(), 1u);
            album.loop.comeBack();
        }
        album.run(1);
        album.saved.Delete("0");
        album.loop.leave();
        EXPECT_EQ(told, 1);
        EXPECT_EQ(album.saved.PhotosNumber(), 0u);
    }
}

TEST(SavedPictures, ADamagedFileShiftsNoNameAndADeletedOneFreesItsOwn) {
    Album album({"0.png", "1.png"});
    album.saved.Save("2", {1, 2, 3});
    album.load();
    ASSERT_EQ(album.saved.pictures().size(), 3u);
    for (const auto& picture : album.saved.pictures()) EXPECT_EQ(!picture.bitmap, picture.name == "2");

    album.saved.Delete("1");
    EXPECT_FALSE(album.loop.files().exists(Folder::storage, "album/1.png"));
    EXPECT_EQ(album.saved.PhotosNumber(), 1u);
    EXPECT_EQ(album.saved.FilenameToSave(), "1");
}

TEST(SavedPictures, DamagedFilesHoldNoPlaces) {
    Album album({});
    for (const char* name : {"0", "1", "2", "3", "4", "5"}) album.saved.Save(name, {1, 2, 3});
    album.load();
    EXPECT_EQ(album.saved.PhotosNumber(), 0u);
    EXPECT_EQ(album.saved.FilenameToSave(), "0");
    album.saved.Save("0", Bitmap(4, 4).png());
    EXPECT_EQ(album.saved.PhotosNumber(), 1u);
}

TEST(SavedPictures, WhatTheDiskDoesNotTakeIsNamedAndTriedAgain) {
    Album album({});
    album.loop.files().write(Folder::storage, "album", Bytes{1});  // in the folder's place
    album.saved.Save("0", Bitmap(4, 4).png());
    const std::vector<std::string> journal = album.loop.journal().take();
    EXPECT_TRUE(std::ranges::any_of(journal, [](const std::string& line) {
        return line.find("album/0.png can't be written: Not a directory") != std::string::npos;
    })) << testing::PrintToString(journal);
    EXPECT_EQ(album.saved.FilenameToSave(), "1");

    album.loop.files().remove(Folder::storage, "album");
    album.load();
    EXPECT_EQ(album.saved.PhotosNumber(), 1u);
}

}  // namespace
}  // namespace game
