#include "activities/common/Taps.h"

#include "framework/features/info/GameInfo.h"
#include "framework/stage/touch/ButtonClickTracker.h"

namespace game {

void OnTap(Scope& scope, const DisplayPtr& object, Callback<const DisplayPtr&> onTap) {
    const auto tracker = std::make_shared<ButtonClickTracker>(std::move(onTap), &scope);
    tracker->StartTracking(object);
    object->removed.listen(scope, [tracker] {});  // only holds it: a listener lives just as long as it should
}

void OnFieldTap(Scope& scope, DisplayObject& field, Callback<Point> onTap) {
    const auto tapped = std::make_shared<Notice<Point>>();
    tapped->listen(scope, std::move(onTap));  // one tap may end the scope before the next
    field.touched.listen(scope, [tapped](TouchEvent& event) {
        for (const Touch& touch : event.allOn(event.listener))
            if (touch.isTap()) tapped->tell(touch.global);
    });
}

void Click() { GameInfo::gloablGameInfo().soundMngr().PlayClickSound(); }

}  // namespace game
