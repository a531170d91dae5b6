#include "racing/timed/Background.h"

#include "activities/common/Placing.h"

namespace game::timed {

Background::Background(const Xml& xml) : RoadPages(xml) {
    if (xml.has("dy_change_per_frame")) SetDyChangePerFrame(xml.number("dy_change_per_frame"));
}

void Background::StartMoving() {
    Loop::current().stage().frame.listen(moving_.anew(), [this] { Step(); });
}

void Background::SetDyChangePerFrame(double pageTime) {
    step_ = StageHeight() / (Loop::current().frameRate() * pageTime);
}

void Background::Step() {
    page1().setY(page1().y() + step_);
    page2().setY(page2().y() + step_);
    if (page1().y() >= StageHeight()) page1().setY(page2().y() - StageHeight());
    if (page2().y() >= StageHeight()) page2().setY(page1().y() - StageHeight());
}

}  // namespace game::timed
