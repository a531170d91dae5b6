#include "framework/base/services/FirebaseWrapper.h"

#include "framework/base/utils/DebugLog.h"
#include "framework/features/info/GameInfo.h"

namespace game {

FirebaseWrapper::FirebaseWrapper(const AppOperatingSystems& operatingSystems)
    : isMobileDevice_(operatingSystems.isMobileDevice()) {}

void FirebaseWrapper::LogEvent(const std::string& name, Parameters parameters) {
    if (!isMobileDevice_) return;
    if (parameters.empty()) parameters = {{"id", "empty"}};
    Loop::current().analytics().event(name, parameters);
}

void FirebaseWrapper::SetCurrentScreen(const std::string& name) {
    if (!name.empty()) screen_ = name;
    LogEvent("screen_view", {{"screen_name", screen_}});
}

void FirebaseWrapper::LogError(std::string_view id, std::string_view message, std::string_view stack) {
    const std::string detail(stack);
    DebugLog("Error " + std::string(id) + ": " + std::string(message) + (stack.empty() ? "" : "\n" + detail));
    if (GameInfo::Exists()) {
        GameInfo::Instance().analyticsWrapper().LogEvent("AppError", {{"message", detail}});
    }
    Loop::current().analytics().crashLog("AppError: " + (stack.empty() ? "null" : detail));
    if (Loop::current().device().debugger) throw Error(std::string(message));
}

}  // namespace game
