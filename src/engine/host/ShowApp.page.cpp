#include "engine/host/ShowApp.h"

#include <SDL.h>
#include <emscripten.h>
#include <emscripten/html5.h>

#include <cmath>
#include <random>

#include "engine/draw/PagePainter.h"
#include "engine/host/Loop.h"
#include "engine/host/Pace.h"
#include "engine/host/SystemEvents.h"

namespace engine {

namespace {

constexpr const char* canvas = "#canvas";  // that SDL draws on

/// The app on a browser's page. The browser calls it for each picture, and sleeps itself. It begins in steps:
/// each takes a while, and between them the browser has its turn.
class Page {
public:
    Page(Options options, std::function<std::shared_ptr<void>()> start)
        : painter_(options.painter), loop_(std::move(options)), start_(std::move(start)) {
        emscripten_set_main_loop_arg([](void* page) { static_cast<Page*>(page)->turn(); }, this, 0, false);
        // Each makes the canvas empty, also when its size stays.
        emscripten_set_resize_callback(EMSCRIPTEN_EVENT_TARGET_WINDOW, nullptr, false,
                                       [](int, auto*, void*) -> EM_BOOL {
                                           Painter::askForPicture();
                                           return false;
                                       });
        // A page that is put away gets no more pictures, and may be ended.
        emscripten_set_visibilitychange_callback(this, false, [](int, auto*, void* page) -> EM_BOOL {
            static_cast<Page*>(page)->events_.take();
            return true;
        });
        // A palm, or a finger that the system takes for itself. SDL tells it as lifted: it would tap what
        // lies below.
        emscripten_set_touchcancel_callback(EMSCRIPTEN_EVENT_TARGET_WINDOW, this, true,
                                            [](int, auto*, void* page) -> EM_BOOL {
                                                static_cast<Page*>(page)->events_.take();
                                                static_cast<Page*>(page)->loop_.cancelTouches();
                                                return false;
                                            });
        // A lost context comes back: program.js asks for it. The end of the old one would take the canvas's
        // touches along.
        EM_ASM({ JSEvents.removeAllHandlersOnTarget = function(){}; });
        emscripten_set_webglcontextrestored_callback(canvas, this, false,
                                                     [](int, const void*, void* page) -> EM_BOOL {
                                                         static_cast<Page*>(page)->loop_.loseGraphics();
                                                         return true;
                                                     });
    }

private:
    void turn() {
        // Nothing can be drawn until the context is back, and WebKit makes no new programs.
        if (emscripten_is_webgl_context_lost(emscripten_webgl_get_current_context())) return;
        if (!app_) return void(app_ = start_());
        loop_.turn(pace_, time_, [this] { events_.take(); });
        events_.showPointer(loop_.stage().touches().overButton());
        tellBrowser();
        if (!loop_.over()) return;
        emscripten_cancel_main_loop();
        EM_ASM({ Module.leave(); });
    }

    /// That the first picture is there, and what SDL was asked for and doesn't pass on.
    void tellBrowser() {
        if (!std::exchange(appeared_, true)) EM_ASM({ Module.appear(); });
        const bool writes = SDL_IsTextInputActive(), awake = !SDL_IsScreenSaverEnabled();
        if (std::exchange(writes_, writes) != writes) EM_ASM({ Module.showKeyboard($0); }, writes);
        if (std::exchange(awake_, awake) != awake) EM_ASM({ Module.keepAwake(); });
    }

    const RealTime time_{RealTime::ofTheSystem().now, nullptr};
    const std::shared_ptr<Painter> painter_;
    Loop loop_;
    const std::function<std::shared_ptr<void>()> start_;
    std::shared_ptr<void> app_;
    SystemEvents events_{loop_, *painter_};
    Pace pace_{time_.now()};
    bool appeared_ = false, writes_ = false, awake_ = false;
};

}  // namespace

int showApp(const char*, int, char**, const std::function<std::shared_ptr<void>()>& start) {
    Options options;
    options.screen = Screen::window;
    options.sound = true;
    options.waitForLoads = false;
    options.seed = std::random_device{}();
    options.standIns = false;
    Device& device = options.device;
    // No phone to the app: what a video would earn comes at once. But iPhones have a store of their own.
    const bool isApples = EM_ASM_INT({ return navigator.vendor.startsWith("Apple"); });
    device.manufacturer = isApples ? "apple browser" : "browser";
    device.languages = systemLanguages();
    device.systemLanguage = device.languages.front().substr(0, 2);
    device.application = "/content";
    device.storage = "/kept";
    device.cache = "/tmp";

    EM_ASM({ Module.takeStage(); });
    // As many pixels as SDL draws: any other number would blur them all.
    device.stageWidth = std::floor(EM_ASM_DOUBLE({ return Module.stage[0] * devicePixelRatio; }));
    device.stageHeight = std::floor(EM_ASM_DOUBLE({ return Module.stage[1] * devicePixelRatio; }));
    options.painter = std::make_shared<PagePainter>(device.stageWidth, device.stageHeight, options.title);

    const auto show = [options, start] { new Page(options, start); };  // as long as the browser shows it
    emscripten_async_call([](void* next) { (*static_cast<std::function<void()>*>(next))(); },
                          new std::function<void()>(show), 0);
    return 0;
}

}  // namespace engine
