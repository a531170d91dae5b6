/*
 * Plays one film a visit over a background stretched to the stage, and ends once the film has run
 * often enough and its balloons, if it has them, are done. Loading picks the show and leaves it in
 * show_, the run reads it from there, and unloading clears it, so a run needs a finished load
 * before it. Film and balloons report their ends separately, and both reports meet in
 * CompleteWhenDone.
 */
#include "activities/images_animation/ImagesAnimationActivity.h"

#include "activities/common/endings/FulfilTask.h"
#include "framework/base/utils/Required.h"

namespace game::images_animation {

namespace {

constexpr const char* BALLOONS = "balloons_boom";

// A missing element gives null, which the constructor allows for one of the two groups. An element
// that is there must have films and a place, since LoadNextShow reads the place from dim().
std::unique_ptr<ImagesAnimationGroup> ReadGroup(const Xml& xml) {
    if (!xml) return nullptr;
    GlobalGameInfo& info = GameInfo::gloablGameInfo();
    auto group = std::make_unique<ImagesAnimationGroup>(xml, info, info.scale());
    if (group->empty() || !group->dim()) throw Error(xml.name() + " needs a place and an images_animation");
    return group;
}

// The element's id must name the balloons and the app must know that type; otherwise this throws
// while the activity is being constructed.
std::unique_ptr<AnimationInterface> MakeBalloons(const Xml& xml) {
    if (xml.attribute("id") != BALLOONS)
        throw Error("AnimationPuzzlesFeedbackScene::Unexpeceted flow!!!! " + Named(xml) + " is no " +
                    BALLOONS);
    const ActivityTypes& types = GameInfo::Instance().activityTypes();
    const auto type = types.find(BALLOONS);
    if (type == types.end())
        throw Error("animation_with_activity: the app has no type " + std::string(BALLOONS));
    return type->second(xml);
}

}  // namespace

// balloons_ depends on withActivity_ and must stay declared after it, because members are
// initialised in the order of their declaration.
ImagesAnimationActivity::ImagesAnimationActivity(const Xml& xml)
    : AnimationInterface("images_animation", ANIMATION_HAS_OWN_BACKGROUND),
      background_(needs().Picture(RequiredText(xml, "bg_file"))),
      scenery_(needs(), xml.child("scenery")),
      withActivity_(ReadGroup(xml.child("animation_with_activity"))),
      withoutActivity_(ReadGroup(xml.child("animation_without_activity"))),
      balloons_(withActivity_ ? MakeBalloons(xml.child("animation_activity")) : nullptr) {
    if (!withActivity_ && !withoutActivity_) throw Error("images_animation_activity has no group of films");
    needs().Other([this](Scope& scope, std::function<void()> done) { LoadNextShow(scope, std::move(done)); },
                  [this] { UnloadShow(); });
}

// The visit

void ImagesAnimationActivity::LoadNextShow(Scope& scope, std::function<void()> onLoadComplete) {
    // With both groups the visits alternate, beginning with balloons: with, without, with. If one
    // group is missing, the other serves every visit, whatever the flag says.
    const bool hasBalloons = withActivity_ && (isActivityTurn_ || !withoutActivity_);
    isActivityTurn_ = !isActivityTurn_;
    ImagesAnimationGroup& group = hasBalloons ? *withActivity_ : *withoutActivity_;
    show_ = {
        group.SelectAnimation(), {group.dim()->x, group.dim()->y}, hasBalloons ? balloons_.get() : nullptr};
    // The balloons begin to load when the film is ready, and onLoadComplete comes after both. The
    // scope is captured by address, so it has to live until then.
    show_.film->Load(scope, [this, load = &scope, onLoadComplete] {
        show_.balloons ? show_.balloons->Load(*load, onLoadComplete) : onLoadComplete();
    });
}

void ImagesAnimationActivity::UnloadShow() {
    if (show_.film) show_.film->Unload();
    if (show_.balloons) show_.balloons->Unload();
    show_ = {};
}

// The run

void ImagesAnimationActivity::Run() {
    // Without balloons their part counts as done from the start, and the film alone decides.
    now_ = {.areBalloonsDone = !show_.balloons};
    const ImagePtr background = background_.MakeImage();
    background->setWidth(gameInfo().stage().stageWidth());
    background->setHeight(gameInfo().stage().stageHeight());
    layer().addChild(background);
    scenery_.Show(juggler(), run(), layer());

    show_.film->AnimationSprite()->name = "film";
    layer().addChild(show_.film->AnimationSprite());
    show_.film->StartAnimation(
        juggler(), run(), [this] { OnAnimationComplete(); }, show_.place.x, show_.place.y, false);
    if (show_.balloons) StartBalloons();
}

void ImagesAnimationActivity::StartBalloons() {
    juggler().held.listen(run(), [this](bool isHeld) {  // they stand still with the film
        isHeld ? show_.balloons->pauseJuggler(Pause::exitDialog)
               : show_.balloons->resumeJuggler(Pause::exitDialog);
    });
    show_.balloons->layerAdded.listen(run(), [this] { layerAdded.tell(); });  // the way out stays on top
    show_.balloons->StartAnimation(run(), [this] { OnActivityComplete(); });
}

void ImagesAnimationActivity::Stopped() {
    if (show_.film) show_.film->StopAnimation();
    if (show_.balloons) show_.balloons->StopAnimation();
}

void ImagesAnimationActivity::OnAnimationComplete() {
    ++now_.passes;
    CompleteWhenDone();
}

void ImagesAnimationActivity::OnActivityComplete() {
    now_.areBalloonsDone = true;
    // A film that cycles plays its pass to the end. Any other may be over, and has no further end to tell.
    if (!show_.film->isCyclic()) juggler().call(run(), 0, [this] { CompleteWhenDone(); });
}

void ImagesAnimationActivity::CompleteWhenDone() {
    // A cyclic film with a count of 3 ends the show at its third pass or, if the balloons take
    // longer, at the end of the pass during which they are done. Any other film needs one pass.
    const unsigned wanted = show_.film->isCyclic() ? show_.film->AnimationCounter() : 1;
    if (!now_.areBalloonsDone || now_.passes < wanted) return;
    FulfilTask();
    onAnimComplete();
}

}  // namespace game::images_animation
