/*
 * Binds a name to one value in a store, which has to outlive the object; the default is written
 * only if the key is absent, so a value set earlier is kept.
 */
#include "framework/base/settings/SettingsObject.h"

namespace game {

SettingsObject::SettingsObject(std::string name, const Value& defaultValue)
    : SettingsObject(std::move(name), defaultValue, Loop::current().stores().named("AppSetting")) {}

SettingsObject::SettingsObject(std::string name, const Value& defaultValue, Store& store)
    : name_(std::move(name)), store_(store) {
    if (!store_.has(name_)) SetValue(defaultValue);
}

void SettingsObject::SetValue(const Value& value) {
    store_.set(name_, value);
    store_.flush();
}

}  // namespace game
