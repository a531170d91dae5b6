/*
 * Sets up the shared state without a game: the loop starts on the tests' baked folder, data.xml is
 * parsed anew for each app, and GameInfo is built from it. run() and waitFor() then drive the loop
 * round by round.
 */
#include "tests/support/TestApp.h"

#include <fstream>
#include <sstream>

#include "engine/host/Words.h"

namespace support {

namespace {

engine::Options optionsFor(engine::Device device, engine::Screen screen) {
    if (device.application.empty()) device.application = TestApp::folder();
    return {.device = std::move(device), .screen = screen, .wallClock = 1.7e12};
}

}  // namespace

TestApp::TestApp(engine::Device device, const Change& change, const game::AppInput& with,
                 engine::Screen screen)
    : loop(optionsFor(std::move(device), screen)), data(dataXml()) {
    // Has to come before GameInfo is built, so that it starts from the edited data.
    if (change) change(data);
    info = std::make_unique<game::GameInfo>(7, std::vector<unsigned>(), data, loop.stage(), with);
}

std::filesystem::path TestApp::folder() { return engine::builtContent().parent_path() / "tests-app"; }

engine::Xml TestApp::dataXml() {
    std::ifstream file(folder() / "data.xml");
    if (!file) throw engine::Error("bake --content tests/app --out build/tests-app is to run first");
    std::ostringstream text;
    text << file.rdbuf();
    return engine::Xml::parse(text.str());
}

game::AppInput TestApp::input() {
    game::AppInput input;
    input.adWrapperClass = [](const auto&, auto&, auto&) { return std::make_unique<game::NoAds>(); };
    return input;
}

void TestApp::run(double seconds) {
    constexpr double step = 1.0 / 60;
    // The half step absorbs rounding in the sum: run(1) makes 60 rounds, never a 61st.
    for (double passed = 0; passed < seconds - step / 2; passed += step) loop.round(step);
}

bool TestApp::waitFor(const std::function<bool()>& happened) {
    for (int i = 0; i < 600 && !happened(); ++i) loop.round();
    // Asks once more, so what comes true in the last round still counts.
    return happened();
}

}  // namespace support
