#pragma once

namespace engine {

/// Objects let go while one of these lives are destroyed after the outermost has gone.
class Lingering {
public:
    Lingering();
    ~Lingering();
    static void keep(std::shared_ptr<void> object);  // nothing when no callback runs
};

template <class Callback, class... Args>
void runGuarded(Callback&& callback, Args&&... args) {
    Lingering lingering;
    try {
        callback(std::forward<Args>(args)...);
    } catch (...) {
        reportUncaughtError();
    }
}

}  // namespace engine
