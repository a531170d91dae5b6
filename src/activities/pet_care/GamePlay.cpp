#include "activities/pet_care/GamePlay.h"

#include "activities/common/NamedContainer.h"
#include "activities/common/Placing.h"
#include "activities/common/Scenery.h"
#include "activities/pet_care/AnimalStatusManager.h"
#include "activities/pet_care/BathScene.h"
#include "activities/pet_care/DressScene.h"
#include "activities/pet_care/EatScene.h"
#include "activities/pet_care/SelectionScene.h"
#include "framework/features/hub/ExitDialog.h"
#include "framework/stage/skeletons/SkeletonGroupLoader.h"
#include "framework/stage/touch/DoubleTap.h"

namespace game::pet_care {

namespace {

constexpr int PROGRESS_BAR_INDEX = 2;

}  // namespace

void GamePlay::Start() {
    host.layer->addChild(AddBackgroudObjects());
    ChangeScene(host.kit.bathroom, std::make_shared<SelectionScene>(*this));
}

void GamePlay::End() {
    play_.end();
    EndScene();
}

// Scenes

void GamePlay::SceneManager(const Event& event) {
    const PetPtr pet = event.data.as<Pet>();
    if (pet) {  // before the old scene takes it along
        pet->Stop();
        pet->removeFromParent();
    }
    if (event.name == ANIMAL_SELECTION) {
        ChangeScene(host.kit.bathroom, std::make_shared<SelectionScene>(*this));
    } else if (event.name == START_BATH_PHASE) {
        ChangeScene(host.kit.bathroom, std::make_shared<BathScene>(*this, pet));
    } else if (event.name == START_EAT_PHASE) {
        ChangeScene(host.kit.kitchen, std::make_shared<EatScene>(*this, NewPet()));
    } else if (event.name == ANIMAL_DRESS_START) {
        ChangeScene(host.kit.bathroom, std::make_shared<DressScene>(*this, pet));
    }
}

void GamePlay::ChangeScene(const NeededPicture& background, std::shared_ptr<MiniSceneInterface> scene) {
    EndScene();
    IgnoreDoubleTap();
    InitBackground(background);
    currentScene_ = std::move(scene);
    host.layer->addChild(currentScene_);
    currentScene_->Start();
}

void GamePlay::EndScene() {
    scene_.end();
    if (const auto scene = std::exchange(currentScene_, nullptr)) {
        scene->End();
        scene->dispose();
    }
    RemoveProgressbar();
}

// What lies below them

void GamePlay::InitBackground(const NeededPicture& picture) {
    if (currentbg_) currentbg_->dispose();
    currentbg_ = OverStage(picture.MakeImage());
    host.layer->addChildAt(currentbg_, 0);
}

ContainerPtr GamePlay::AddBackgroudObjects() {
    const ContainerPtr items = NamedContainer("backgroundItems");
    topBar_ = TopBar::Show(play_, *items, images().getImage("back")->texture(), [this] { BackClicked(); });
    return items;
}

std::shared_ptr<FillBar> GamePlay::InitProgressbar(const std::string& type) {
    RemoveProgressbar();
    const ImagePtr ground = images().getImage("progress_bar_bg"), icon = images().getImage(type);
    const auto bar =
        std::make_shared<FillBar>(FillBar::Direction::right, ground, images().getImage("progress_bar_fill"));
    bar->name = "progress_bar";
    bar->setPlace((StageWidth() - ground->width()) / 2 + icon->width() / 4,
                  1.3 * topBar_.back->bounds().bottom());
    CentreOn(*icon, {bar->x(), bar->y() + ground->height() / 2});

    progressbarSprite_ = std::make_shared<Container>();
    progressbarSprite_->addChild(bar);
    progressbarSprite_->addChild(icon);
    host.layer->addChildAt(progressbarSprite_, PROGRESS_BAR_INDEX);
    return bar;
}

void GamePlay::RemoveProgressbar() {
    if (const ContainerPtr shown = std::exchange(progressbarSprite_, nullptr)) shown->dispose();
}

void GamePlay::ShowScenery(const char* name, Scope& scope, Container& scene) const {
    Scenery(images().Sheet("feedback"), host.kit.xml.child(name)).Show(host.clock, scope, scene);
}

// The pet

PetPtr GamePlay::NewPet() const {
    return std::make_shared<Pet>(host.kit.figures.GetAnimation(Pet::NAME, true));
}

void GamePlay::UpdateAnimal(Pet& pet) {
    const AnimalStatus status = AnimalStatusManager::getInstance().Of(pet.name);
    for (const auto& [slot, item] :
         {std::pair("buckle", status.buckle), {"hat", status.hat}, {"glasses", status.glasses}}) {
        const bool isNone = item.find(NO_ITEM) != std::string::npos;
        const TexturePtr texture = isNone ? nullptr : images().FindTexture(item);
        texture ? pet.Wear(slot, item, texture) : pet.TakeOff(slot);
    }
    look_ = status.IsClean(Loop::current().wallClock()) ? "clean" : "dirty";
}

// Going back

void GamePlay::BackClicked() {
    host.info.soundMngr().PlayClickSound();
    if (!currentScene_->AsksBeforeLeaving()) return GoBack();
    ExitDialog::Show(scene_, [this] { GoBack(); });
}

void GamePlay::GoBack() {
    host.info.ShowInterstitialAd();
    const bool isHome = dynamic_cast<SelectionScene*>(currentScene_.get());
    host.info.stage().send(isHome ? EXIT_ANIMAL_WASH : ANIMAL_SELECTION);
}

}  // namespace game::pet_care
