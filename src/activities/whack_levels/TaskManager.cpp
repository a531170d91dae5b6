#include "activities/whack_levels/TaskManager.h"

#include "activities/common/Placing.h"
#include "framework/stage/display/Display.h"

namespace game::whack_levels {

namespace {

constexpr const char* PICTURES[MOLE_KINDS] = {"mole_1_1", "mole_2_0", "mole_4_0"};

// Design units.
constexpr double TASK_GAP = 14, TOP = 25;
constexpr double PICTURE_WIDTH = 150, NUMBER_WIDTH = 58, NUMBER_HEIGHT = 80;

}  // namespace

TaskManager::TaskManager(const Supplies& supplies, const MoleCounts& moles)
    : left_(moles), total_(Total(moles)) {
    name = "task";
    const ImagePtr backing = supplies.main.MakeImage("banner_up");
    backing->setScale(StageWidth() / backing->width());
    backing->setAlpha(0);
    addChild(backing);

    const auto row = std::make_shared<Container>();
    for (int kind = 0; kind < MOLE_KINDS; ++kind) {
        if (moles[kind] == 0) continue;
        const ContainerPtr tile = TaskSprite(supplies, kind);
        tile->setX(row->childCount() * (tile->width() + TASK_GAP));
        row->addChild(tile);
    }
    addChild(Scaled(row));
    row->setPlace((StageWidth() - row->width()) / 2, TOP * DesignScale());
    Utils::AlignPivots(*this);
}

ContainerPtr TaskManager::TaskSprite(const Supplies& supplies, int kind) {
    const ImagePtr picture = supplies.characters.MakeImage(PICTURES[kind]);
    picture->name = "task_picture";
    picture->setScale(PICTURE_WIDTH / picture->width());

    const ImagePtr times = supplies.main.MakeImage("task/m_x");
    times->setScale(picture->height() / 4 / times->height());
    times->setPlace(picture->width() - times->width() / 2, picture->height() - times->height());

    const auto number =
        std::make_shared<NumberSprite>(supplies.main.textures("sn_", 10), std::to_string(left_[kind]));
    number->name = "task_mole_" + std::to_string(kind + 1);
    Resize(*number, NUMBER_WIDTH, NUMBER_HEIGHT);
    number->setPlace(times->bounds().right(), picture->height() - NUMBER_HEIGHT);
    numbers_[kind] = number;

    const auto tile = std::make_shared<Container>();
    for (const DisplayPtr& part : std::initializer_list<DisplayPtr>{picture, times, number})
        tile->addChild(part);
    return tile;
}

bool TaskManager::AnimalClicked(const Kind& kind) {
    if (kind.role != Kind::mole || left_[kind.task] == 0) return false;
    numbers_[kind.task]->UpdateSprite(std::to_string(--left_[kind.task]), true);
    return left_[kind.task] == 0;
}

}  // namespace game::whack_levels
