#pragma once

#include <functional>
#include <memory>

#include "framework/features/info/GameInfo.h"
#include "tests/support/Folder.h"
#include "tests/support/NoAds.h"

namespace support {

/// The tests' own small app (tests/app) on a pretended device: a loop, and the shared state over it.
class TestApp {
public:
    using Change = std::function<void(const engine::Xml& dataXml)>;

    /// Without a storage folder every app begins as just installed. `change` edits its data.xml.
    explicit TestApp(engine::Device device = {}, const Change& change = {},
                     const game::AppInput& with = input(), engine::Screen screen = engine::Screen::none);

    static std::filesystem::path folder();  // baked
    static engine::Xml dataXml();
    static game::AppInput input();  // with an ad service that has no ads

    void run(double seconds);
    /// Until something has come true; false: it didn't within ten seconds.
    bool waitFor(const std::function<bool()>& happened);

    engine::Loop loop;
    engine::Xml data;
    std::unique_ptr<game::GameInfo> info;
    engine::Scope scope{nullptr};
};

}  // namespace support
