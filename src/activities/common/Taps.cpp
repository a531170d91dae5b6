#include "activities/common/Taps.h"

#include "framework/features/info/GameInfo.h"
#include "framework/stage/touch/ButtonClickTracker.h"

namespace game {

void OnTap(Scope& scope, const DisplayPtr& object, Callback<const DisplayPtr&> onTap) {
    const auto tracker = std::make_shared<ButtonClickTracker>(std::move(onTap));
    tracker->StartTracking(object);
    object->removed.listen(scope, [tracker] {});  // only holds it: a listener lives just as long as it should
}

void Click() { GameInfo::gloablGameInfo().soundMngr().PlayClickSound(); }

}  // namespace game
