/*
 * Checks how the length of an MP3 is read, and that sounds begin, repeat and end by the time the
 * loop hands them. A helper builds files of known length, and the fixture writes them to a
 * temporary folder, loads them and moves files and sounds on together in round(). Listeners add
 * names to one list, so a test can count the rounds of a tenth of a second until an end is told.
 * The fixture's tests run with a silent and with a real device and expect the same numbers from
 * both.
 */
#include "engine/sound/Sound.h"

#include <gtest/gtest.h>

#include "tests/support/Folder.h"

using namespace engine;

namespace {

/// A silent MP3 of frames of 1152 samples at 44,100 a second, maybe with the encoder's notes before them.
Bytes mp3(int frames, int delay = -1, int padding = 0) {
    constexpr std::size_t frameBytes = 417;
    // A frame is its four byte header and zeros up to 417 bytes, so the next header stands where a
    // reader looks for it.
    const auto frame = [](Bytes& file) {
        file.insert(file.end(), {0xff, 0xfb, 0x90, 0xc4});
        file.resize(file.size() + frameBytes - 4);
    };
    // The tag's own header takes ten bytes and announces 20 more, hence the 30 below. Its body
    // starts with the bytes of a frame header, which would be counted as sound if a reader
    // searched for frames without skipping the tag.
    Bytes file{'I', 'D', '3', 4, 0, 0, 0, 0, 0, 20, 0xff, 0xfb, 0x90, 0xc4};
    file.resize(30);
    // The notes fill a frame of their own, which has no part in the length. A negative delay
    // leaves it out.
    if (delay >= 0) {
        const std::size_t start = file.size();
        frame(file);
        const std::string name = "LAME3.100";
        std::copy_n("Info", 4, file.begin() + start + 21);
        file[start + 28] = 15;
        file[start + 32] = static_cast<std::uint8_t>(frames);
        // The size counts the notes' frame too: for 40 frames it is 41 * 417 = 17,097. Two bytes
        // are written for it, so more than 156 frames would not fit.
        const std::size_t size = (frames + 1) * frameBytes;
        file[start + 35] = static_cast<std::uint8_t>(size >> 8);
        file[start + 36] = static_cast<std::uint8_t>(size);
        std::copy(name.begin(), name.end(), file.begin() + start + 141);
        // Delay and padding take twelve bits each, packed into three bytes. 576 is 0x240 and 1404
        // is 0x57c, which gives 0x24, 0x05, 0x7c.
        file[start + 162] = static_cast<std::uint8_t>(delay >> 4);
        file[start + 163] = static_cast<std::uint8_t>(delay << 4 | padding >> 8);
        file[start + 164] = static_cast<std::uint8_t>(padding);
    }
    for (int i = 0; i < frames; ++i) frame(file);
    return file;
}

// 40 frames less 576 + 1404 samples: a second.
const Bytes aSecond = mp3(40, 576, 1404);

struct SoundTest : testing::TestWithParam<Sounds::Device> {
    support::TemporaryFolder folder;
    Files files{folder.path, folder.path, folder.path};
    Sounds sounds{files, GetParam()};
    Scope scope{nullptr};
    std::vector<std::string> told;

    // Writes the file under the same name each time and asks for it. The sound is not loaded yet
    // when it is returned; "loaded" or "failed" is told in a later round.
    SoundPtr sound(const Bytes& file = aSecond) {
        files.write(Folder::storage, "a.mp3", file);
        SoundPtr sound = sounds.sound(Folder::storage, "a.mp3");
        sound->load(
            scope, [this](const std::string& error) { told.push_back(error.empty() ? "loaded" : "failed"); });
        return sound;
    }
    // A round of no length finishes the load without moving any sound on, and the list is cleared
    // so that a test finds just the ends in it.
    SoundPtr loaded(const Bytes& file = aSecond) {
        SoundPtr made = sound(file);
        round(0);
        told.clear();
        return made;
    }
    // The listener hangs on the fixture's scope, so it outlasts a scope that the sound itself was
    // played in. The channel must not be null.
    ChannelPtr listened(const ChannelPtr& channel, const std::string& name = "ended") {
        channel->ended.listen(scope, [this, name] { told.push_back(name); });
        return channel;
    }
    // Files come before the time, so that a load which ends in this round is known when the sounds
    // move on.
    void round(double seconds = 0.1) {
        files.finishAll();
        files.deliver();
        sounds.advance(seconds);
    }
    // Counts the rounds up to the next word told, that one included. 0 means that nothing came in
    // 999 rounds.
    int roundsTillTold() {
        const std::size_t before = told.size();
        for (int rounds = 1; rounds < 1000; ++rounds) {
            round();
            if (told.size() > before) return rounds;
        }
        return 0;
    }
};

using Told = std::vector<std::string>;

}  // namespace

TEST(Mp3, KnowsItsLengthToTheSample) {
    // The file holds 41 frames, of which 40 count: 40 * 1152 - 576 - 1404 = 44,100. Without notes
    // nothing is taken off, so ten frames give 11,520.
    EXPECT_EQ(Mp3::read(aSecond).samples, 44100);
    EXPECT_EQ(Mp3::read(aSecond).milliseconds(), 1000);
    EXPECT_EQ(Mp3::read(mp3(10)).samples, 11520);
    EXPECT_EQ(Mp3::read(mp3(1)).samples, 1152);
    Bytes slower = mp3(10);  // MPEG 2 at 22,050 and 64 kbit/s has frames of half the samples
    Bytes frame(208);
    frame[0] = 0xff, frame[1] = 0xf3, frame[2] = 0x80, frame[3] = 0xc4;
    Bytes file;
    for (int i = 0; i < 10; ++i) file.insert(file.end(), frame.begin(), frame.end());
    EXPECT_EQ(Mp3::read(file).samples, 5760);
    EXPECT_EQ(Mp3::read(file).rate, 22050);

    // An empty file, half a header, bytes with no frame in them, and bytes that look like the
    // start of a frame throughout.
    for (const Bytes& bad : {Bytes{}, Bytes{0xff, 0xfb}, Bytes(5000, 'x'), Bytes(5000, 0xff)})
        EXPECT_THROW(Mp3::read(bad), Error);
    // The tag and the notes' frame end at byte 447, so 600 cuts go through both and into the first
    // frame of sound. A length or an Error are both fine here.
    for (std::size_t size = 0; size < 600; ++size) try {
            Mp3::read(std::span(aSecond).first(size));  // a cut file reads nothing beyond its end
        } catch (const Error&) {
        }
}

// The same with a device and without.
INSTANTIATE_TEST_SUITE_P(Devices, SoundTest, testing::Values(Sounds::Device::silent, Sounds::Device::real),
                         [](const auto& device) {
                             return device.param == Sounds::Device::real ? "real" : "silent";
                         });

TEST_P(SoundTest, EndsByTheLoopsOwnTime) {
    SoundPtr sound = loaded();
    EXPECT_EQ(sound->length(), 1000);
    ChannelPtr channel = listened(sound->play());
    EXPECT_EQ(sounds.playing().size(), 1u);
    round();
    EXPECT_NEAR(channel->position(), 100, 1e-9);
    // One round has passed already, so the tenth completes the second.
    EXPECT_EQ(roundsTillTold(), 9);
    EXPECT_FALSE(channel->playing());
    EXPECT_EQ(channel->position(), 1000);
    EXPECT_TRUE(sounds.playing().empty());

    // From 500 to the end is half a second, and three times that is 1.5 seconds or 15 rounds. A
    // start beyond the end, as in the next case, still gives a channel, which ends in the next
    // round.
    listened(sound->play(500, 3));  // three times the second half
    EXPECT_EQ(roundsTillTold(), 15);
    listened(sound->play(2000));
    EXPECT_EQ(roundsTillTold(), 1);
    EXPECT_EQ(told.size(), 3u);
}

TEST_P(SoundTest, AnEndlessSoundKeepsTime) {
    ChannelPtr channel = listened(loaded()->play(0, endless));
    // 36,000 sixtieths are 600 seconds, a whole number of turns of this sound, so the quarter
    // second after them leaves the position at 250. The wider tolerance allows for the rounding of
    // so many sums.
    for (int i = 0; i < 36'000; ++i) round(1.0 / 60);
    round(0.25);
    EXPECT_NEAR(channel->position(), 250, 0.01);
    EXPECT_TRUE(channel->playing());
    EXPECT_TRUE(told.empty());
}

TEST_P(SoundTest, CanBeAskedToPlayWhileItLoads) {
    EXPECT_EQ(sounds.sound(Folder::storage, "a.mp3")->play(), nullptr);  // not asked for yet
    SoundPtr coming = sound();
    ChannelPtr channel = listened(coming->play());
    ASSERT_TRUE(channel);
    EXPECT_TRUE(channel->playing());
    // The round that brings the file does not count as playing time, so the end comes ten full
    // rounds later.
    EXPECT_EQ(roundsTillTold(), 1);
    EXPECT_EQ(roundsTillTold(), 10);
    EXPECT_EQ(told, (Told{"loaded", "ended"}));

    // A channel given out during loading ends even if the load fails, so whoever waits for it is
    // not left waiting. After the failure play() gives null.
    SoundPtr broken = sound(Bytes(100, 'x'));
    listened(broken->play());
    round();
    EXPECT_EQ(told, (Told{"loaded", "ended", "failed", "ended"}));
    EXPECT_EQ(broken->play(), nullptr);

    SoundPtr closed = sound();
    listened(closed->play());
    // Closing during the load suppresses "loaded" but still ends the waiting channel.
    closed->close();
    round();
    EXPECT_EQ(told.size(), 5u);
    EXPECT_EQ(told.back(), "ended");
}

TEST_P(SoundTest, AStoppedChannelNeverTellsItsEnd) {
    SoundPtr sound = loaded();
    ChannelPtr first = listened(sound->play(), "first");
    ChannelPtr second = listened(sound->play(), "second");
    // Both would end in the same round, and this listener stops the first while ends are being
    // told.
    second->ended.listen(scope, [first] { first->stop(); });
    round();
    first->stop();
    first->stop();
    EXPECT_NEAR(first->position(), 100, 1e-9);
    // The channel does not need the caller's pointer to the sound to play to its end.
    sound = nullptr;  // unloaded, it plays on
    EXPECT_EQ(roundsTillTold(), 9);
    EXPECT_EQ(told, Told{"second"});
}

TEST_P(SoundTest, WhatWasCutTellsItsEndInTheNextRound) {
    SoundPtr sound = loaded();
    listened(sound->play(), "plain");
    ChannelPtr stopped = listened(sound->play(), "stopped");
    ChannelPtr endlessOne = listened(sound->play(0, endless), "endless");
    // Cutting stops even endless sounds at once but calls no listener. The ends follow in the next
    // round, except for a channel stopped in between and for the endless one. The second round
    // shows that the end is told once.
    sounds.cutAll();
    EXPECT_FALSE(endlessOne->playing());
    EXPECT_TRUE(sounds.playing().empty());
    EXPECT_TRUE(told.empty());
    stopped->stop();
    round();
    round();
    EXPECT_EQ(told, Told{"plain"});

    // Cut by a listener of the same round.
    sound->play(950)->ended.listen(scope, [this] { sounds.cutAll(); });
    listened(sound->play(), "other");
    // The first sound has 50 ms left and ends in this round. Its listener cuts the other, whose
    // end has to wait for the round after.
    round();
    EXPECT_EQ(told.size(), 1u);
    round();
    EXPECT_EQ(told.back(), "other");
}

TEST_P(SoundTest, ThirtyTwoSoundAtOnce) {
    SoundPtr sound = loaded();
    std::vector<ChannelPtr> channels;
    for (int i = 0; i < 32; ++i) channels.push_back(sound->play());
    EXPECT_TRUE(channels.back());
    // The thirty-third play gives null instead of pushing out another sound. A stopped channel
    // frees its place at once, with no round between.
    EXPECT_EQ(sound->play(), nullptr);
    channels[5]->stop();
    EXPECT_TRUE(sound->play());
}

TEST_P(SoundTest, OnlyAnEndlessSoundStopsWithItsScope) {
    SoundPtr sound = loaded();
    Scope run{nullptr};
    ChannelPtr engineNoise = sound->play(run, 0, endless, 0.5);
    ChannelPtr crash = listened(sound->play(run));
    engineNoise->setVolume(3);
    EXPECT_EQ(engineNoise->volume(), 3);
    run.end();
    EXPECT_FALSE(engineNoise->playing());
    EXPECT_TRUE(crash->playing());
    EXPECT_EQ(roundsTillTold(), 10);
    // A stopped endless sound must also let go of its scope, or the scope would stay busy.
    sound->play(run, 0, endless)->stop();
    round();
    EXPECT_FALSE(run.busy());
}
