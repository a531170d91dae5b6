#include <SDL_mixer.h>
#include <gtest/gtest.h>
#include <sndfile.h>

#include <algorithm>
#include <fstream>
#include <numbers>
#include <pugixml.hpp>
#include <sstream>

#include "Content.h"
#include "Sheet.h"
#include "Wave.h"
#include "engine/sound/SoundDevice.h"

using namespace bake;
namespace fs = std::filesystem;

namespace {

/// A content folder of its own, filled by the test.
class BakeTest : public testing::Test {
protected:
    BakeTest() : root_(fs::path(testing::TempDir()) / ("bake_" + std::to_string(::getpid()))) {}
    ~BakeTest() override { fs::remove_all(root_); }

    void write(const std::string& name, const std::string& text) {
        fs::create_directories((root_ / "content" / name).parent_path());
        std::ofstream(root_ / "content" / name) << text;
    }
    Baked bake() {
        Faults faults;
        auto baked = bakeContent(root_ / "content", out_, faults);
        faults_ = "";
        for (auto& message : faults.sorted()) faults_ += message + "\n";
        return baked;
    }
    std::string read(const std::string& name) const {
        std::ostringstream text;
        text << std::ifstream(out_ / name).rdbuf();
        return text.str();
    }

    fs::path root_, out_ = root_ / "out";
    std::string faults_;
};

/// Half a second of silence, then a second of a soft tone of 441 Hz on the left.
void record(const fs::path& file, int samplesPerSecond, int channels, int format, double highest = 0.05) {
    SF_INFO info{};
    info.samplerate = samplesPerSecond;
    info.channels = channels;
    info.format = SF_FORMAT_WAV | format;
    std::vector<double> samples(size_t(samplesPerSecond * 3 / 2 * channels));
    for (int i = samplesPerSecond / 2; i < samplesPerSecond * 3 / 2; ++i)
        samples[size_t(i * channels)] = highest * std::sin(2 * std::numbers::pi * 441 * i / samplesPerSecond);
    fs::create_directories(file.parent_path());
    auto* recording = sf_open(file.c_str(), SFM_WRITE, &info);
    sf_write_double(recording, samples.data(), sf_count_t(samples.size()));
    sf_close(recording);
}

}  // namespace

TEST_F(BakeTest, AWrongRecipeIsNamedWithFileLineAndReason) {
    struct Case {
        const char *file, *text, *message;
    };
    const char* square =
        "<svg xmlns='http://www.w3.org/2000/svg' viewBox='0 0 9 9'><path fill='{paint}' d='M0 "
        "0h9v9z'/></svg>";
    for (auto& [file, text, message] : std::vector<Case>{
             {"sheets/a.txt", "one 10 box:#fff\n\ntwo 10 art:missing", "sheets/a.txt:3: no drawing"},
             {"sheets/a.txt", "one 10 art:square", "sheets/a.txt:1: art:square needs paint="},
             {"sheets/a.txt", "one 10 box:#fff wiggle", "a.txt:1: unknown word \"wiggle\""},
             {"sheets/a.txt", "one 10 box:$blue", "a.txt:1: unknown variable $blue"},
             {"sheets/a.txt", "one 10 box:#fff\none 10 box:#000",
              "a.txt:2: \"one\" is there already, from line 1"},
             {"sheets/a.txt", "car_#4 10 box:#fff bob\ncar_shop 10 box:#fff",
              "a.txt:2: \"car_shop\" begins like"},
             {"sheets/a.txt", "for d in 0..8\n  n_$d 10 box:#fff\nn_9 12 box:#fff",
              "a.txt:3: digits of unequal size"},
             {"sheets/a.txt", "for i in 1..5\n  p_$i 1000 box:#fff",
              "sheets/a.txt: the pictures need more than"},
             {"sheets/a.txt", "b.png 10 box:#fff\n/b.png 10 box:#fff", "assets/global/b.png is made by"},
             {"sheets/a.txt", "languages en fr\nb.png 10 box:#fff\n",
              "b.png lies in assets/en and in assets/global"},
             {"sounds/a.txt", "a.mp3\n  marimba c5 h5", "a.txt:2: \"h5\" is no note"},
             {"sounds/a.txt", "a.mp3 loop\n  marimba c5 c\n  flute c5",
              "a.txt:3: this voice of a loop has 1"},
             {"sheets/a.txt", "one#99999999999 10 box:#fff", "a.txt:1: a clip has 1 to 200 frames"},
             {"sheets/a.txt", "one 10 box:#fff scale:nan", "a.txt:1: \"nan\" is no number"},
             {"sheets/a.txt", "one $(5/0) box:#fff", "a.txt:1: can't work out $(5/0)"},
             {"sheets/a.txt", "n = xml:missing.xml count(//a)", "a.txt:1: can't read"},
             {"sheets/a.txt", "one 90000 box:#fff", "a.txt:1: larger than 4096 pixels"},
             {"sheets/a.txt", "one 10 box:#fff | glow:9999", "a.txt:1: glow has no room"},
             {"sheets/a.txt", "one 10 text:", "a.txt:1: a text reads text:5"},
             {"sheets/a.txt", "one 10 art:mirror", "a.txt:1: art:mirror holds itself"},
             {"art/square.svg", "<svg>\n<path>\n<g/></svg>", "art/square.svg:2: <path> isn't closed"},
             {"art/square.svg", "<svg>\n<g><path/></g>\n</g></svg>", "art/square.svg:3: </g> closes nothing"},
             {"art/square.svg", "<svg>\n<path d='M0 0/>\n<g id='a'/></svg>",
              "art/square.svg:2: an attribute of <path> doesn't read"},
             {"art/square.svg", "<svg viewBox='0 0 9 9'>\n<image href='art:missing'/></svg>",
              "art/square.svg:2: no drawing"},
             {"art/square.svg", "<svg><image xlink:href='photo.jpg'/></svg>",
              "b.txt:1: art:square has no viewBox"},
             {"art/square.svg", "<svg viewBox='0 0 9 9'><image xlink:href='photo.jpg'/></svg>",
              "b.txt:1: art:square shows photo.jpg, which must be embedded"},
             {"art/square.svg",
              "<svg viewBox='0 0 9 9'><style>.a{fill:red} path, g {fill:blue}</style></svg>",
              "c.txt:1: art:square can't be held: it has a style for every path"},
             {"sheets/a.txt", "/../../b.png 10 box:#fff", "a.txt:1: assets/global/../../b.png lies outside"},
             {"sounds/a.txt", "a.mp3\n  marimba c5*0", "a.txt:2: \"c5*0\" has no length"},
             {"sounds/a.txt", "a.mp3\n  marimba c5*99999", "a.txt:1: a sound has ten minutes at most"},
             {"sounds/a.txt", "a.mp3 loop tempo:1e9\n  marimba c5", "a.txt:1: a tempo has 1 to 1000 beats"},
             {"sounds/a.txt", "a.mp3\n  marimba c12", "a.txt:2: \"c12\" can't be heard"},
             {"sounds/a.txt", "a.mp3\n  marimba at:-1 c5", "a.txt:2: a voice begins at 0 or later"},
             {"sounds/a.txt", "a.mp3 loop\n  flute at:3 c5*2", "a.txt:2: a voice of a loop begins within it"},
             {"sounds/a.txt", "a.mp3\n  gm:200 c5", "a.txt:2: unknown instrument \"gm:200\""},
             {"sounds/a.txt", "a.mp3\n  tone shape:square c5", "a.txt:2: unknown shape \"square\""},
             {"sounds/a.txt", "a.mp3\n  b.wav", "a.txt:2: no recording"},
             {"sounds/a.txt", "a.mp3\n  b.wav c5", "a.txt:2: a recording has no notes"},
             {"sounds/a.wav", "nonsense", "sounds/a.wav: can't read"},
             {"particles/a.txt", "dust 10 box:#fff\n  life 1\n  life 2",
              "a.txt:3: \"life\" is there already"},
             {"particles/a.txt", "dust 10 box:#fff\n  color", "a.txt:2: a colour is missing"},
             {"particles/a.txt", "dust 10 box:#fff\n  fizz 1", "a.txt:2: unknown word \"fizz\""},
             {"particles/a.txt", "dust#4 10 box:#fff", "a.txt:1: particles have one picture"},
             {"skeletons/a_ske.json", "{\n\"bones\": [,]}", "a_ske.json:2: no valid JSON"},
             {"skeletons/a_ske.json", "[]", "a_ske.json:1: a figure is an object"},
             {"skeletons/a_ske.json", R"({"bones": [{"name": "leg", "parent": "hip"}]})",
              "a_ske.json:1: there is no bone hip"},
             {"skeletons/a_ske.json",
              "{\"bones\": [{\"name\": \"leg\"}],\n\"slots\": [{\"name\": \"tail\"}]}",
              "a_ske.json:2: there is no bone tail"},
             {"skeletons/a_ske.json", R"({"bones": [{"name": "tail"}], "slots": [{"name": "tail"}]})",
              "a_ske.json:1: there is no picture tail"},
             {"skeletons/a_ske.json", R"({"bones": [{"name": "leg"}], "slots": [{"name": "leg"}],
"movements": {"blink": {"slots": {"leg": {"picture": [[0, "leg"], [1, "lid"]]}}}}})",
              "a_ske.json:2: there is no picture lid"},
             {"skeletons/a_ske.json", R"({"bones": [{"name": "leg"}],
"movements": {"hop": {"bones": {"leg": {"tilt": [0, 9]}}}}})",
              "a_ske.json:2: there is no word tilt"},
             {"skeletons/a_ske.json", R"({"bones": [{"name": "leg"},
{"name": "foot", "parrent": "leg"}]})",
              "a_ske.json:2: there is no word parrent"},
             {"skeletons/a_ske.json", R"({"bones": [{"x": 5}]})", "(/bones/0) key 'name' not found"},
             {"skeletons/a_ske.json", "{\"usual\": \"hop\"}", "a_ske.json:1: there is no movement hop"},
             {"data.xml", "<game>\n<background file='no.png'/></game>", "data.xml:2: nobody bakes no.png"},
             {"data.xml", "<game>\n<a image='two'/></game>", "data.xml:2: nobody bakes two"},
             {"data.xml", "<game>\n<object sound='no.mp3'/></game>", "data.xml:2: nobody bakes no.mp3"},
             {"data.xml", "<game><languages>\n<language path='sv'/></languages></game>",
              "data.xml:2: nobody bakes assets/sv/hello.mp3"},
             {"data.xml", "<game>\n<a path='skel'/></game>", "data.xml:2: nobody bakes skel"},
             {"data.xml", "<game folder='f'>\n<flash_sound path='s.mp3'/></game>", "nobody bakes f/s.mp3"},
             {"data.xml", "<game><a path='s'/>\n<b path='s'/></game>",
              "data.xml:2: the sheet s has an owner"},
             {"sheets/a.txt", "one#5..2 10 box:#fff", "a.txt:1: a clip has 1 to 200 frames"},
             {"sheets/a.txt", "one#5.. 10 box:#fff", "a.txt:1: a clip's own numbers read"},
             {"particles/a.txt", "/../../dust 10 box:#fff",
              "a.txt:1: assets/global/../../dust.png lies outside"},
             {"data.xml", "<game>\n<sound file='s.mp3'/></game>", "data.xml:2: a sound without a volume"},
             {"data.xml", "<game>\n<sound volume='0,5'/></game>", "data.xml:2: \"0,5\" is no number"},
             {"data.xml", "<game>\n<sound volume='5'/></game>", "data.xml:2: the volume 5 isn't from 0 to 1"},
             {"data.xml", "<game><a spritesheet_path='s'/>\n<b spritesheet_path='s'/></game>",
              "data.xml:2: the sheet s has an owner"},
             {"data.xml",
              "<animation_activity><end spritesheet_path='s'><object/></end>\n"
              "<fail spritesheet_path='s'><object/></fail></animation_activity>",
              "data.xml:2: the sheet s has an owner"},
             {"data.xml", "<game>\n<film path='s' num_spritesheets='2'/></game>",
              "data.xml:2: nobody bakes s0.png"},
             {"data.xml", "<game>\n<include file='part.xml'/></game>", "part.xml:2: nobody bakes no.png"},
             {"data.xml", "<game>\n<include file='sheets'/></game>", "data.xml:2: can't read"},
             {"data.xml", "<game>\n<include file='data.xml'/></game>",
              "data.xml:2: files include each other"},
             {"data.xml", "<game>\n</gam>", "data.xml:2: "},
             {"data.xml", "<game>\n<a><b/></a>\n", "data.xml:1: <game> isn't closed"},
         }) {
        fs::remove_all(root_);
        write("art/square.svg", square);
        write("art/mirror.svg",
              "<svg xmlns='http://www.w3.org/2000/svg' viewBox='0 0 9 9'><image href='art:mirror'/></svg>");
        write("part.xml", "<part>\n<image file='no.png'/></part>");
        write("sheets/s.txt", "one 10 box:#fff");
        write("sounds/s.txt", "languages en\nhello.mp3\n  tone c5*.1");
        write("skeletons/a.txt", "leg 10 box:#fff");
        write("art/frame.svg",
              "<svg viewBox='0 0 9 9'><image href='art:square' width='9' height='9'/></svg>");
        if (std::string(file).starts_with("art/")) {
            write("sheets/b.txt", "one 10 art:square");
            write("sheets/c.txt", "two 10 art:frame");
        }
        if (std::string(message).starts_with("b.png lies")) write("sheets/b.txt", "b.png 10 box:#fff");
        write(file, text);
        bake();
        EXPECT_NE(faults_.find(message), std::string::npos) << text << "\n-> " << faults_;
    }
}

TEST_F(BakeTest, OneMistakeIsToldOnceAndWhereItIsMended) {
    const std::string hello = "languages en de fr it\nhello.mp3\n  $lang/hello.wav";
    for (auto& [file, text, message] : std::vector<std::array<std::string, 3>>{
             {"sheets/a.txt", "one 10 sphere:#fff", "sheets/a.txt:1: "},
             {"sounds/a.txt", "languages en de\nbye.mp3\n  tone c5*.1",
              "sounds/a.txt:2: nobody bakes bye.mp3 for fr it\n"},
             {"sounds/hello.txt", hello + "\n  $lang/bye.wav",
              "sounds/hello.txt:4: no recording " + (root_ / "content/sounds/en/bye.wav").string() +
                  ", nor for de fr it\n"},
             {"art/dot.svg", "<svg", "art/dot.svg:1: "},
             {"scenes/road.xml", "<road>\n<object image='no.png'/></road>",
              "scenes/road.xml:2: nobody bakes no.png\n"},
             {"sheets/_list.txt", "things =\n  dot 5\n  dto 6", "sheets/_list.txt:3: no drawing"},
             {"sheets/_list.txt", "things =\n  dot 5\n  dot b", "sheets/_list.txt:3: \"b\" is no number"},
             {"sheets/_list.txt", "things =\n  dot\n  dot 6", "sheets/_list.txt:2: 1 values can't be dealt"},
             {"sheets/e.txt", "use _list.txt\nfor a b in $things\n  e_# $b art:$a wiggle",
              "sheets/e.txt:3: "},
             {"sheets/e.txt", "use _list.txt\nfor a b in $things\n  e_# $b art:far/$a", "sheets/e.txt:3: "},
         }) {
        fs::remove_all(root_);
        for (const char* language : {"en", "de", "fr", "it"})
            record(root_ / "content/sounds" / language / "hello.wav", 22050, 1, SF_FORMAT_PCM_16);
        write("sounds/hello.txt", hello);
        write("art/dot.svg", "<svg viewBox='0 0 9 9'/>");
        write("scenes/road.xml", "<road><object image='road.png' width='9' height='9'/></road>");
        write("sheets/a.txt", "one 10 box:#fff");
        write("sheets/b.txt", "two 10 art:dot\nthree 10 art:dot\nroad.png 10 box:#fff");
        write("sheets/c.txt", "four 10 layout:scenes/road.xml");
        write("sheets/d.txt", "five 10 layout:scenes/road.xml");
        write("sheets/_list.txt", "things =\n  dot 5\n  dot 6");
        write("sheets/e.txt", "use _list.txt\nfor a b in $things\n  e_# $b art:$a");
        write("sheets/f.txt", "use _list.txt\nfor a b in $things\n  f_# $b art:$a turn:9");
        write("data.xml",
              "<game><languages><a path='en'/><a path='de'/><a path='fr'/><a path='it'/></languages>"
              "<a spritesheet_path='a'/><b image='one'/><include file='scenes/road.xml'/></game>");
        bake();
        ASSERT_EQ(faults_, "");
        write(file, text);
        bake();
        EXPECT_EQ(std::ranges::count(faults_, '\n'), 1) << faults_;
        EXPECT_NE(faults_.find(message), std::string::npos) << faults_;
    }
}

TEST_F(BakeTest, NumbersAreAsLongAsTheirClipNeeds) {
    write("sheets/a.txt",
          "coin_#3 10 box:#fff\nfor c in #fff #000\n  car_# 10 box:$c\nexp_#10 10 box:#fff\nfor i in 1..2\n  "
          "x_$(i*100+50*(i>1)) 10 box:#fff");
    std::string all;
    for (auto& names : namesOf(readSheet(root_ / "content/sheets/a.txt", "a")[0]))
        for (auto& name : names) all += name + " ";
    EXPECT_EQ(all,
              "coin_1 coin_2 coin_3 car_1 car_2 exp_01 exp_02 exp_03 exp_04 exp_05 exp_06 exp_07 exp_08 "
              "exp_09 exp_10 "
              "x_100 x_250 ");
}

TEST_F(BakeTest, ALoopMayComeToTheSamePictureAgain) {
    write("sheets/a.txt", "for cost in 500 20 500\n  price_$cost 10 box:#fff\n  bag_# 10 box:#fff");
    bake();
    EXPECT_EQ(faults_, "");
    std::string all;
    for (auto& names : namesOf(readSheet(root_ / "content/sheets/a.txt", "a")[0]))
        for (auto& name : names) all += name + " ";
    EXPECT_EQ(all, "price_500 bag_1 price_20 bag_2 bag_3 ");

    write("sheets/a.txt", "for cost paint in 500 #fff 500 #000\n  price_$cost 10 box:$paint");
    bake();
    EXPECT_NE(faults_.find("\"price_500\" is there already"), std::string::npos) << faults_;
}

TEST_F(BakeTest, AClipMayGiveItsOwnNumbers) {
    write("sheets/a.txt", "#0..2.png 10 box:#fff\nlevel_#9..10 10 box:#fff\negg_#00..1_top 10 box:#fff");
    std::string all;
    for (auto& names : namesOf(readSheet(root_ / "content/sheets/a.txt", "a")[0]))
        for (auto& name : names) all += name + " ";
    EXPECT_EQ(all, "0.png 1.png 2.png level_9 level_10 egg_00_top egg_01_top ");

    bake();
    write("sheets/a.txt", "#0..2.png 10 box:#fff\nlevel_#8..9 10 box:#fff\negg_#00..1_top 10 box:#fff");
    bake();
    EXPECT_NE(read("assets/global/a.xml").find("level_8"), std::string::npos);
}

TEST_F(BakeTest, FiguresShareTheBonesBesideTheirRecipe) {
    write("skeletons/sea_ske.json", R"({"bones": [{"name": "body"}],
        "slots": [{"name": "body"}, {"name": "eye", "bone": "body"}]})");
    write("skeletons/sea.txt",
          "eye 4 disc:#000\nfor name size in crab 10 /deep/whale 30\n  figure $name\n  body $size box:#f00");
    bake();
    ASSERT_EQ(faults_, "");
    for (auto [figure, width] : {std::pair("skeletons/crab", "10"), std::pair("deep/whale", "30")}) {
        const std::string base = std::string("assets/global/") + figure;
        EXPECT_NE(read(base + "_ske.json"), "");
        EXPECT_NE(read(base + "_tex.json").find("eye"), std::string::npos);
        EXPECT_NE(read(base + "_tex.json").find(std::string("\"width\": ") + width), std::string::npos);
    }

    write("skeletons/sea.txt", "eye 4 disc:#000\nfigure crab\nbody 10 box:#f00\nfigure ghost");
    bake();
    EXPECT_NE(faults_.find("there is no picture body"), std::string::npos) << faults_;
}

TEST_F(BakeTest, PathsAndImagesMayNameAllThatIsBaked) {
    write("sheets/pizza/things.txt", "oven 10 box:#fff\nfire_#3 10 box:#f00\nwall.png 10 box:#fff");
    write("sounds/flash.txt", "flash.mp3\n  marimba c5*.1");
    write("particles/a.txt", "/pizza/smoke 10 box:#fff");
    write("data.xml", R"(<game>
        <a path="pizza"/> <a path="pizza/"/> <a path="pizza/things"/> <a path="pizza/smoke"/>
        <a path="flash.mp3"/> <a image="oven"/> <a image="fire_"/> <a image="pizza/wall.png"/></game>)");
    bake();
    EXPECT_EQ(faults_, "");
    EXPECT_NE(read("assets/global/pizza/smoke.pex").find("\"smoke.png\""), std::string::npos);
}

TEST_F(BakeTest, CardsAndGamesMayShareASheetAndAFilmMayHaveSeveral) {
    for (const char* sheet : {"sheets/s.txt", "sheets/film0.txt", "sheets/film1.txt"})
        write(sheet, "one 10 box:#fff");
    write("data.xml", R"(<game>
        <cars><challenges_spritesheet path="s"/></cars> <maps><challenges_spritesheet path="s"/></maps>
        <animation_activity spritesheet_path="s"/> <animation_activity><scenery path="s"/></animation_activity>
        <film path="film" num_spritesheets="2"/></game>)");
    bake();
    EXPECT_EQ(faults_, "");
}

TEST_F(BakeTest, ADrawingThatIsHeldByANameFromElsewhereIsWatchedToo) {
    const std::string svg = "<svg xmlns='http://www.w3.org/2000/svg' viewBox='0 0 9 9'>";
    write("art/card.svg", svg +
                              "<image href='art:{scene}' width='9' height='9'/>"
                              "<image href='{sign=art:farm/egg}' width='9' height='9'/></svg>");
    write("sheets/cards.txt", "hen 10 art:card scene=farm/hen");
    write("data.xml", "<game/>");
    for (const char* drawing : {"art/farm/hen.svg", "art/farm/egg.svg"}) {
        write("art/farm/hen.svg", svg + "<path d='M0 0h9v9z'/></svg>");
        write("art/farm/egg.svg", svg + "<path d='M0 0h9v9z'/></svg>");
        bake();
        write(drawing, svg + "<path d='M0 0h5v9z'/></svg>");
        EXPECT_EQ(bake().now, 1u) << drawing << faults_;
    }
}

TEST_F(BakeTest, ADrawingWithASeeThroughGroupCanBeMirroredAndTurned) {
    write("art/veil.svg",
          "<svg xmlns='http://www.w3.org/2000/svg' viewBox='0 0 9 9'>"
          "<g opacity='.5'><path d='M0 0h3v9H0z'/><path d='M0 0h2v2z'/></g></svg>");
    write("sheets/veils.txt", "mirrored 40 art:veil mirror\nturned 40 art:veil turn:180");
    Drawings drawings(root_ / "content");
    const auto sheets = readSheet(root_ / "content/sheets/veils.txt", "veils");
    for (auto& picture : sheets[0].pictures) {
        auto veil = draw(picture, 0, drawings);
        EXPECT_EQ(veil.row(20)[5], 0u);
        EXPECT_NEAR(veil.row(20)[35] >> 24, 128, 2);
    }
}

TEST_F(BakeTest, ATightDrawingWithASeeThroughPartLosesItsWholeMargin) {
    write("art/pane.svg",
          "<svg xmlns='http://www.w3.org/2000/svg' viewBox='0 0 90 90'>"
          "<path opacity='.5' d='M60 60h20v20H60z'/></svg>");
    write("sheets/panes.txt", "pane 40 art:pane tight");
    Drawings drawings(root_ / "content");
    auto pane = draw(readSheet(root_ / "content/sheets/panes.txt", "panes")[0].pictures[0], 0, drawings);
    EXPECT_NEAR(pane.row(2)[2] >> 24, 128, 2);
}

TEST_F(BakeTest, AHeldDrawingIsStretchedIfItSaysSoItself) {
    const std::string svg = "<svg xmlns='http://www.w3.org/2000/svg' ";
    write("art/stiff.svg", svg + "viewBox='0 0 9 9'><path d='M0 0h9v9H0z'/></svg>");
    write("art/soft.svg", svg + "viewBox='0 0 9 9' preserveAspectRatio='none'><path d='M0 0h9v9H0z'/></svg>");
    write("art/wide.svg", svg + "viewBox='0 0 36 9'><image href='art:{held}' width='36' height='9'/></svg>");
    write("sheets/a.txt", "stiff 40x10 art:wide held=stiff\nsoft 40x10 art:wide held=soft");
    Drawings drawings(root_ / "content");
    const auto sheets = readSheet(root_ / "content/sheets/a.txt", "a");
    EXPECT_EQ(draw(sheets[0].pictures[0], 0, drawings).row(5)[3] >> 24, 0u);
    EXPECT_EQ(draw(sheets[0].pictures[1], 0, drawings).row(5)[3] >> 24, 255u);
}

TEST_F(BakeTest, DrawingsOfOtherProgramsLookAlikeAloneAndBesideEachOther) {
    const std::string pixel =
        "data:image/"
        "png;base64,iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAA"
        "ABJRU5ErkJggg==";
    auto found = [&](const std::string& name, const std::string& color) {
        write(
            "art/" + name + ".svg",
            "<svg xmlns='http://www.w3.org/2000/svg' xmlns:xlink='http://www.w3.org/1999/xlink' width='20px' "
            "height='20'><defs><style><![CDATA[ .ö0, #b{fill:" +
                color + "} .st1{fill:url('#a')} ]]></style><linearGradient id='a'><stop stop-color='" +
                color +
                "'/></linearGradient></defs><path class='ö0' d='M0 0h10v10H0z'/>"
                "<path class='st1' d='M10 0h10v10H10z'/><path id='b' d='M0 10h10v10H0z'/>"
                "<image xlink:href='" +
                pixel + "' x='10' y='10' width='10' height='10'/></svg>");
    };
    found("red", "#f00");
    found("blue", "#00f");
    write("art/pair.svg",
          "<svg xmlns='http://www.w3.org/2000/svg' viewBox='0 0 80 40'><image href='art:red' width='40' "
          "height='40'/><image href='art:blue' x='40' width='40' height='40'/></svg>");
    write("sheets/a.txt", "red 40 art:red\nblue 40 art:blue\npair 80x40 art:pair");
    Drawings drawings(root_ / "content");
    const auto sheets = readSheet(root_ / "content/sheets/a.txt", "a");
    auto pair = draw(sheets[0].pictures[2], 0, drawings);
    for (int i : {0, 1}) {
        auto alone = draw(sheets[0].pictures[size_t(i)], 0, drawings);
        for (auto [x, y] : {std::pair(10, 10), std::pair(30, 10), std::pair(10, 30), std::pair(30, 30)}) {
            EXPECT_EQ(pair.row(y)[40 * i + x], alone.row(y)[x]) << i << " " << x << " " << y;
            const uint32_t color = x + y == 60 ? alone.row(30)[30] : i ? 0xff0000ff : 0xffff0000;
            EXPECT_TRUE(color && alone.row(y)[x] == color) << i << " " << x << " " << y;
        }
    }
}

TEST_F(BakeTest, AHeldDrawingCanBeShownOnceMore) {
    const std::string svg = "<svg xmlns='http://www.w3.org/2000/svg' ";
    write("art/full.svg", svg + "viewBox='0 0 9 9'><path d='M0 0h9v9H0z'/></svg>");
    write("art/pair.svg", svg +
                              "viewBox='0 0 18 9'><image id='one' href='art:full' width='9' height='9'/>"
                              "<use href='#one' x='9'/></svg>");
    write("sheets/a.txt", "pair 40x20 art:pair");
    Drawings drawings(root_ / "content");
    const auto sheets = readSheet(root_ / "content/sheets/a.txt", "a");
    EXPECT_EQ(draw(sheets[0].pictures[0], 0, drawings).row(10)[30] >> 24, 255u);
}

TEST_F(BakeTest, ARecipeFollowsTheXmlFileThatItAsks) {
    write("sheets/dots.txt", "n = xml:../data.xml count(//card)\nfor i in 1..$n\n  dot_$i 10 disc:#fff");
    for (const bool two : {false, true, false}) {
        write("data.xml", two ? "<game><card/><card/></game>" : "<game><card/></game>");
        bake();
        EXPECT_EQ(faults_, "");
        EXPECT_EQ(read("assets/global/dots.xml").find("dot_2") != std::string::npos, two);
    }
}

TEST_F(BakeTest, OnlyWhatChangedIsBakedAgain) {
    write("art/dot.svg",
          "<svg xmlns='http://www.w3.org/2000/svg' viewBox='0 0 9 9'><path d='M0 0h9v9z'/></svg>");
    write("art/held.svg",
          "<svg xmlns='http://www.w3.org/2000/svg' viewBox='0 0 9 9'><image href='art:d{rest}' width='9' "
          "height='9'/></svg>");
    write("sheets/a.txt", "one 10 art:held rest=ot");
    write("sheets/b.txt", "one 10 box:#fff");
    write("sheets/c.txt", "one 10 box:#fff");
    write("data.xml", "<game/>");
    EXPECT_EQ(bake().now, 4u) << faults_;
    EXPECT_EQ(bake().now, 0u);

    write("art/dot.svg",
          "<svg xmlns='http://www.w3.org/2000/svg' viewBox='0 0 9 9'><path d='M0 0h9z'/></svg>");
    EXPECT_EQ(bake().now, 1u) << "a drawing within a drawing";

    write("sheets/b.txt", "one 10 box:nothing");
    fs::remove(root_ / "content/sheets/c.txt");
    bake();
    EXPECT_TRUE(fs::exists(out_ / "assets/global/b.png"))
        << "the last good sheet stays while its recipe is wrong";
    write("sheets/b.txt", "one 10 box:#fff");
    bake();
    EXPECT_EQ(faults_, "");
    EXPECT_FALSE(fs::exists(out_ / "assets/global/c.png")) << "nobody makes it any more";

    std::ofstream(out_ / ".baked") << "assets/global/a\tnonsense\tassets/global/a.png\n";
    EXPECT_EQ(bake().now, 3u) << "what was noted can't be read";
}

TEST_F(BakeTest, TrimmedPicturesKeepTheirPlaceAndTheirDistance) {
    write("sheets/a.txt", "for i in 1..30\n  p_$i $(20+i)x40 box:#f00 scale:.5 at:.25,.75");
    bake();
    ASSERT_EQ(faults_, "");
    pugi::xml_document atlas;
    atlas.load_string(read("assets/global/a.xml").c_str());
    auto all = atlas.child("TextureAtlas").children("SubTexture");
    auto value = [](pugi::xml_node node, const char* name) { return node.attribute(name).as_int(); };
    auto ten = atlas.child("TextureAtlas").find_child_by_attribute("name", "p_20");
    EXPECT_EQ(value(ten, "frameWidth"), 40);
    EXPECT_EQ(value(ten, "frameX"), 0);
    EXPECT_EQ(value(ten, "frameY"), -20);
    EXPECT_EQ(value(ten, "height"), 20);
    for (auto a : all)
        for (auto b : all) {
            if (a == b) continue;
            bool apart = value(a, "x") + value(a, "width") + 2 <= value(b, "x") ||
                         value(b, "x") + value(b, "width") + 2 <= value(a, "x") ||
                         value(a, "y") + value(a, "height") + 2 <= value(b, "y") ||
                         value(b, "y") + value(b, "height") + 2 <= value(a, "y");
            EXPECT_TRUE(apart) << a.attribute("name").value() << " " << b.attribute("name").value();
        }
}

TEST_F(BakeTest, AGroundHasItsEdgeRepeatedAroundIt) {
    constexpr uint32_t blue = 0xff0000ff;
    Surface ground(4, 4);
    std::fill_n(ground.row(0), ground.size(), blue);
    std::vector<Sprite> sprites{trimmed("sky", ground), trimmed("sea", ground)};
    const Surface sheet = compose(sprites, pack(sprites));
    for (const Sprite& sprite : sprites) {
        EXPECT_EQ(sheet.row(sprite.y - 1)[sprite.x - 1], blue);
        EXPECT_EQ(sheet.row(sprite.y + 4)[sprite.x + 4], blue);
        EXPECT_EQ(sheet.row(sprite.y)[sprite.x - 2], 0u);
        EXPECT_EQ(sheet.row(sprite.y)[sprite.x + 5], 0u);
    }
}

TEST_F(BakeTest, AnIncludedFileStandsInItsPlace) {
    write("data.xml", "<game><first/><include file='scenes/more.xml'/><last/></game>");
    write("scenes/more.xml", "<second a='1'/><third/>");
    bake();
    EXPECT_EQ(faults_, "");
    pugi::xml_document data;
    data.load_string(read("data.xml").c_str());
    std::string names;
    for (auto child : data.child("game").children()) names += std::string(child.name()) + " ";
    EXPECT_EQ(names, "first second third last ");
}

TEST_F(BakeTest, ALayoutIsDrawnFromThePicturesThatItNames) {
    write("scenes/roads.xml",
          "<roads><a><object name='ground' image='green.png' align='fill'/></a><b><object name='ground' "
          "image='green.png' align='fill'/><object image='red.png' x='384' width='384' "
          "height='800'/></b></roads>");
    write("sheets/files.txt", "green.png 10 box:#0f0\nred.png 10 box:#f00");
    write("sheets/cards.txt", "card 4 layout:scenes/roads.xml,2,320,960 fill");
    bake();
    ASSERT_EQ(faults_, "");
    Drawings drawings(root_ / "content");
    auto card = draw(readSheet(root_ / "content/sheets/cards.txt", "cards")[0].pictures[0], 0, drawings);
    EXPECT_EQ(card.row(0)[0], 0xff00ff00u);
    EXPECT_EQ(card.row(0)[3], 0xffff0000u);
    EXPECT_EQ(card.row(3)[3], 0xff00ff00u);

    write("sheets/files.txt", "green.png 10 box:#0f0\nred.png 10 box:#00f");
    EXPECT_EQ(bake().now, 2u) << "the picture, and the card that shows it";

    write("sheets/files.txt", "green.png 10 box:nothing");
    bake();
    EXPECT_NE(faults_.find("files.txt:1"), std::string::npos) << faults_;
}

TEST_F(BakeTest, ASoundBeginsAtOnceAndALoopIsExactlyItsBeats) {
    write("sounds/a.txt",
          "a.mp3\n  marimba c5*.2\nb.mp3 loop tempo:120\n  harp c5 e g c6\nc.mp3\n  drums cabasa*.05");
    auto sounds = readSounds(readRecipe(root_ / "content/sounds/a.txt"));
    auto touch = render(sounds[0]), loop = render(sounds[1]);
    float early = 0, all = 0;
    for (size_t i = 0; i < touch.length(); ++i) {
        all = std::max(all, std::abs(touch.left[i]));
        if (i < rate / 50) early = all;
    }
    EXPECT_GT(early, all / 4) << "a touch is heard within a fiftieth of a second";
    EXPECT_LT(all, 0.95f);
    EXPECT_EQ(loop.length(), 2u * rate);
    EXPECT_LT(std::abs(loop.left.back() - loop.left.front()), 0.02f) << "no click where it begins again";

    auto knock = render(sounds[2]);
    auto late = std::max_element(knock.left.begin() + rate / 10, knock.left.end());
    EXPECT_LT(*late, 0.1f) << "one knock is heard once";
}

TEST_F(BakeTest, ASoundKeepsThePauseItsRecipeAsksForAndALoopHasNoGap) {
    write("sounds/a.txt",
          "a.mp3\n  marimba -*.5 c5*.2\n"
          "b.mp3 loop\n  tone in:.5 out:.5 c5*2\n  tone in:.5 out:.5 at:1 c5*2");
    auto sounds = readSounds(readRecipe(root_ / "content/sounds/a.txt"));
    auto loudest = [](const Wave& wave, double from, double to) {
        auto at = [&](double seconds) { return wave.left.begin() + static_cast<long>(seconds * rate); };
        return *std::max_element(at(from), at(to));
    };
    auto late = render(sounds[0]), loop = render(sounds[1]);
    EXPECT_LT(loudest(late, 0, 0.49), 0.01f);
    EXPECT_GT(loudest(late, 0.5, 0.55), 0.1f);
    EXPECT_EQ(loop.length(), 2u * rate);
    EXPECT_GT(loudest(loop, 0, 0.05), loudest(loop, 0.4, 1.6) / 3) << "the second voice bridges the seam";
}

TEST_F(BakeTest, AWordThatAPhoneWouldLoseIsLouder) {
    write("sounds/a.txt", "note.mp3\n  tone c4*.5\nword.mp3 spoken\n  tone c4*.5");
    auto sounds = readSounds(readRecipe(root_ / "content/sounds/a.txt"));
    auto onSpeaker = [](const Sound& sound) { return loudness(onPhone(render(sound)), false); };
    EXPECT_GT(onSpeaker(sounds[1]), onSpeaker(sounds[0]) + 3);
}

TEST_F(BakeTest, ARecordingIsASoundLikeTheOthers) {
    const fs::path words = root_ / "content/sounds/words", baked = out_ / "assets/global/words";
    record(words / "phone.wav", 22050, 1, SF_FORMAT_PCM_16);
    record(words / "studio.WAV", 48000, 2, SF_FORMAT_PCM_24);
    record(words / "en/hello.wav", 96000, 2, SF_FORMAT_FLOAT);
    record(words / "fr/hello.wav", 22050, 1, SF_FORMAT_PCM_16);
    write("sounds/words/list.txt", "languages en fr\nhello.mp3\n  $lang/hello.wav");
    bake();
    ASSERT_EQ(faults_, "");
    fs::copy(baked / "phone.mp3", words / "again.mp3");
    record(words / "fr/hello.wav", 44100, 1, SF_FORMAT_PCM_16);
    EXPECT_EQ(bake().now, 2u) << "a new one, and one in another's place";
    EXPECT_FALSE(fs::exists(baked / "en")) << "it has its place in a list";
    fs::copy(baked / "phone.mp3", words / "en/hello.mp3");
    bake();
    EXPECT_NE(faults_.find("en/hello.mp3: isn't heard: a recipe names "), std::string::npos) << faults_;

    auto voiceOf = [](const fs::path& file) { return Voice{file.filename(), {}, {}, {file, 0}}; };
    for (const char* name : {"global/words/phone.mp3", "global/words/studio.mp3", "en/words/hello.mp3",
                             "fr/words/hello.mp3", "global/words/again.mp3"}) {
        const Wave wave = readRecording(voiceOf(out_ / "assets" / name));
        int swings = 0;
        for (size_t i = rate / 4; i < rate * 3 / 4; ++i) swings += wave.left[i - 1] < 0 && wave.left[i] >= 0;
        EXPECT_NEAR(swings, 441 / 2, 1) << name;
        EXPECT_NEAR(double(wave.length()) / rate, 1, 0.02) << name << " begins at once";
        EXPECT_NEAR(loudness(wave, false), -16, 0.5) << name;
    }

    Sound loop;
    loop.loop = true;
    loop.voices = {voiceOf(words / "studio.WAV")};
    EXPECT_NEAR(double(render(loop).length()) / rate, 1.5, 0.0001) << "with its silence";
}

TEST_F(BakeTest, AQuietRecordingIsHeardBesideAnInstrument) {
    record(root_ / "content/sounds/quiet.wav", 44100, 1, SF_FORMAT_PCM_16);
    write("sounds/a.txt", "a.mp3\n  tone c5\n  quiet.wav at:1");
    const Wave both = play(readSounds(readRecipe(root_ / "content/sounds/a.txt"))[0]);
    auto second = [&](int number) {
        Wave part(rate);
        for (auto side : {&Wave::left, &Wave::right})
            std::copy_n((both.*side).begin() + number * rate, rate, (part.*side).begin());
        return loudness(part, false);
    };
    EXPECT_NEAR(second(1), second(0), 3);
}

TEST_F(BakeTest, TheHissOfAMutedMicrophoneIsNoSound) {
    record(root_ / "content/sounds/muted.wav", 44100, 1, SF_FORMAT_PCM_16, 0.00003);
    bake();
    EXPECT_NE(faults_.find("\"muted.wav\" can't be heard"), std::string::npos) << faults_;
}

TEST_F(BakeTest, ALoopGoesOnWhereItBeginsAgain) {
    Wave wave(10'000);  // samples, a hundred to each swing
    for (size_t i = 0; i < wave.length(); ++i)
        wave.left[i] = wave.right[i] = static_cast<float>(0.5 * std::sin(std::numbers::pi * double(i) / 50));
    Sound sound;
    sound.loop = true;
    fs::create_directories(out_);
    writeMp3(wave, sound, out_ / "loop.mp3");

    auto mixer = engine::openMixer();
    if (!mixer) GTEST_SKIP() << "no sound device";
    Mix_Chunk* chunk = Mix_LoadWAV((out_ / "loop.mp3").c_str());
    ASSERT_TRUE(chunk) << Mix_GetError();
    ASSERT_EQ(chunk->alen, wave.length() * 4);
    auto at = [&, all = reinterpret_cast<const int16_t*>(chunk->abuf)](size_t i) {
        return all[2 * (i % wave.length())] / 32768.0;
    };
    double sharpest = 0;
    for (size_t i = 0; i < wave.length(); ++i)
        sharpest = std::max(sharpest, std::abs(at(i) - 2 * at(i + 1) + at(i + 2)));
    EXPECT_LT(sharpest, 0.0025) << "a swing bends by 0.002, a tick by more";
    Mix_FreeChunk(chunk);
}
