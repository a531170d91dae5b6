#pragma once

#include <string>

#include "framework/Common.h"

namespace game {

/// One named value in a store, written at once. Whoever comes first writes its default.
class SettingsObject {
public:
    explicit SettingsObject(std::string name, const Value& defaultValue = {});  // in the store "AppSetting"
    SettingsObject(std::string name, const Value& defaultValue, Store& store);

    Value value() const { return store_.get(name_); }
    void SetValue(const Value& value);

private:
    std::string name_;
    Store& store_;
};

}  // namespace game
