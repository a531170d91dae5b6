#pragma once

#include <functional>
#include <memory>
#include <stdexcept>
#include <string>
#include <utility>

namespace engine {

/// A programming error or a wrong configuration, with a message for people.
class Error : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

/// Told of every error that a callback threw; what it throws itself is dropped.
/// There is one for the whole process; an empty one writes to the standard error output.
void setUncaughtErrorHandler(std::function<void(const std::string& message)> handler);

/// Hands the exception now being handled to the uncaught-error handler.
void reportUncaughtError() noexcept;

/// While one of these lives, nothing that is let go is destroyed: it waits until the outermost has gone. So a
/// method may drop its own object, and a callback its own captures, and go on.
class Lingering {
public:
    Lingering();
    ~Lingering();
    Lingering(const Lingering&) = delete;
    Lingering& operator=(const Lingering&) = delete;

    static void keep(std::shared_ptr<void> object);  // not at all when none lives
};

/// Runs a callback of ours or of the app: what it throws ends it alone, and what trees and hosts
/// let go meanwhile stays in memory until the outermost such call has returned.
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
