#pragma once

#include <string>
#include <string_view>

#include "engine/services/Services.h"

namespace game {

class AppOperatingSystems;

/// Analytics events and error reports; events go out on phones only.
class FirebaseWrapper {
public:
    explicit FirebaseWrapper(const AppOperatingSystems& operatingSystems);
    FirebaseWrapper(const FirebaseWrapper&) = delete;
    FirebaseWrapper& operator=(const FirebaseWrapper&) = delete;
    ~FirebaseWrapper();

    void MakeCurrent();  // from now on errors are events, too

    void LogEvent(const std::string& name, engine::Parameters parameters = {});  // none: `id` "empty"
    void SetCurrentScreen(const std::string& name = "");                         // "": the same as before
    void StartSession() {}
    void StopSession() {}
    bool isSupported() const { return true; }

    /// Reports a problem; the app goes on, except under a debugger, where this throws.
    /// Only the stack text leaves the device.
    static void LogError(std::string_view id, std::string_view message = {}, std::string_view stack = {});

private:
    const bool isMobileDevice_;
    std::string screen_;
};

}  // namespace game
