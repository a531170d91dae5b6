/*
 * Runs several sub-scenes as one scene, with an index that tells which of them is on the stage.
 * Init builds them all, and LoadContent loads the sequence's own files and then the sub-scenes one
 * after another, leaving the lazy ones for later. GoToScene swaps the shown one, after loading the
 * target where needed; if that load fails, the current one stays and listens again.
 */
#include "framework/screens/scenes/SceneSequence.h"

#include "framework/stage/touch/DoubleTap.h"

namespace game {

namespace {

constexpr unsigned STEPS_A_SCENE = 5;  // of the loading page's bar

}  // namespace

void SceneSequence::Init() {
    Scene::Init();
    for (const Xml& scene : xml().child("scenes").children("scene")) {
        // The number is taken before the push, so the sub-scenes get 0, 1, 2 in the order of their
        // elements.
        scenes_.push_back(InstantiateScene(scene, ScenesNumber()));
    }
    // Shown() looks up the current index at each forwarded call, so there must be at least one.
    if (scenes_.empty()) throw Error(name() + " has no scenes");
}

void SceneSequence::LoadContent(std::function<void()> onLoadComplete) {
    Scene::LoadContent([this, onLoadComplete] { LoadFrom(0, onLoadComplete); });
}

// Each load goes on from its callback with the next position. Of three scenes with a lazy second,
// 0 loads, 1 is passed over, 2 loads, and the call with 3 ends the chain; the bar has then moved 3
// * 5 = 15. The first is loaded even if lazy, because the sequence opens with it.
void SceneSequence::LoadFrom(unsigned position, std::function<void()> onLoadComplete) {
    for (; position < ScenesNumber(); ++position) {
        IncrementLoadingProgress(STEPS_A_SCENE);
        if (position > 0 && scenes_[position]->XMLTag().isTrue("lazyload")) continue;  // as it is entered
        return scenes_[position]->Load(
            loading(), [this, position, onLoadComplete] { LoadFrom(position + 1, onLoadComplete); });
    }
    ShareSheets();
    scenesLoaded_ = true;
    onLoadComplete();
}

void SceneSequence::ShareSheets() {
    for (const auto& scene : scenes_) {
        for (const auto& [id, sheet] : atlases()) {
            // A sub-scene's own sheet wins over the sequence's sheet of the same id.
            if (!scene->HasAtlasLoader(id)) scene->SetAtlasLoader(id, sheet);
        }
    }
}

void SceneSequence::CheckFiles() {
    Scene::CheckFiles();
    for (const auto& scene : scenes_) scene->CheckFiles();
}

void SceneSequence::GoToScene(unsigned sceneIndex) {
    Scene& target = *scenes_.at(sceneIndex);
    going_.end();
    // A lazy target loads at each entry, even if it is loaded already.
    if (target.isLoaded() && !target.XMLTag().isTrue("lazyload")) return Show(sceneIndex);
    watch_.Start(going_, [this, &target] { Stay(target); });
    target.Load(going_, [this, &target, sceneIndex] {
        target.CheckFiles();
        watch_.Stop();
        Show(sceneIndex);
    });
}

void SceneSequence::Stay(Scene& failed) {
    going_.end();
    // A lazy scene can be asked to go to itself; its files are then in use on the stage.
    if (&failed != &Shown()) failed.Unload(true);
    Shown().MoveGivenUp();
    Shown().RemoveEventsListners();
    Shown().AddEventsListners();
}

void SceneSequence::Show(unsigned sceneIndex) {
    Shown().RemoveEventsListners();
    Shown().RemoveSceneObjects();
    // Shown() means the old scene above this line and the new one below it.
    currentSceneIndex_ = sceneIndex;
    LetFingersGo();
    Shown().AddSceneObjects();
    Shown().AddEventsListners();
}

bool SceneSequence::GoToNextScene() {
    if (currentSceneIndex_ + 1 == ScenesNumber()) return false;
    GoToScene(currentSceneIndex_ + 1);
    return true;
}

void SceneSequence::AddSceneObjects() { Shown().AddSceneObjects(); }

void SceneSequence::RemoveSceneObjects() {
    going_.end();
    Shown().RemoveSceneObjects();
    // Only after the removal, which needs the old index. The next visit starts with the first
    // sub-scene.
    currentSceneIndex_ = 0;
}

void SceneSequence::Unload(bool peformSafeUnloadOnly) {
    Scene::Unload(peformSafeUnloadOnly);
    for (const auto& scene : scenes_) scene->Unload(peformSafeUnloadOnly);
    currentSceneIndex_ = 0;
}

void SceneSequence::LanguageChanged() {
    Scene::LanguageChanged();
    for (const auto& scene : scenes_) scene->LanguageChanged();
}

void SceneSequence::Suspend() {
    Scene::Suspend();
    Shown().Suspend();
}

void SceneSequence::Resume() {
    Scene::Resume();
    Shown().Resume();
}

}  // namespace game
