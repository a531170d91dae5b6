#pragma once

#include <string>

#include "framework/Common.h"

namespace game::ProbixLib {

/// By a package id on Android, a store number on iOS. Answered at once; "no" on a device that can't tell.
inline bool IsApplicationInstalled(const std::string& app) {
    try {
        return Loop::current().outside().installed(app);
    } catch (const std::exception&) {
        return false;
    }
}

}  // namespace game::ProbixLib
