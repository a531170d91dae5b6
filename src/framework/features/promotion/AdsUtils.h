#pragma once

namespace game::AdsUtils {

/// The device speaks a language in which few apps are bought: the promotion leads to free editions.
bool IsAdsModeEnabled();

}  // namespace game::AdsUtils
