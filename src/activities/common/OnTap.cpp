#include "activities/common/OnTap.h"

#include "framework/stage/touch/ButtonClickTracker.h"

namespace game {

void OnTap(Scope& scope, const DisplayPtr& object, Callback<const DisplayPtr&> onTap) {
    const auto tracker = std::make_shared<ButtonClickTracker>(std::move(onTap));
    tracker->StartTracking(object);
    object->removed.listen(scope, [tracker] {});  // only holds it: a listener lives just as long as it should
}

}  // namespace game
