#pragma once

#include <string>
#include <string_view>

namespace game {

/// The place of a remote configuration, which this app doesn't use: every value is a default.
class FirebaseRemoteConfigWrapper {
public:
    FirebaseRemoteConfigWrapper();
    ~FirebaseRemoteConfigWrapper();
    FirebaseRemoteConfigWrapper(const FirebaseRemoteConfigWrapper&) = delete;
    FirebaseRemoteConfigWrapper& operator=(const FirebaseRemoteConfigWrapper&) = delete;

    static FirebaseRemoteConfigWrapper& instance();

    std::string GetStringValue(std::string_view) const { return {}; }
    int GetIntValue(std::string_view) const { return 0; }
    double GetDoubleValue(std::string_view) const { return 0; }
    bool GetBooleanValue(std::string_view) const { return false; }
};

}  // namespace game
