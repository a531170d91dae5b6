/*
 * Builds the app objects from the catalogue rows in their order, so that a row's position is the
 * app's id.
 */
#include "framework/features/promotion/VelnorApps.h"

#include <algorithm>

#include "framework/features/promotion/AppsTable.h"

namespace game {

// Loops elsewhere run up to NUM_APPS, so it has to change together with the rows.
static_assert(catalogue::ROWS.size() == VelnorApps::NUM_APPS &&
                  std::ranges::none_of(catalogue::ROWS, [](const AppRow& row) { return row.name.empty(); }),
              "Invalid APP Info!!!");

VelnorApps::VelnorApps() : apps_(catalogue::ROWS.begin(), catalogue::ROWS.end()) {}

}  // namespace game
