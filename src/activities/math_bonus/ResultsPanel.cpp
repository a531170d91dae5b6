#include "activities/math_bonus/ResultsPanel.h"

#include <cmath>

#include "activities/common/NamedContainer.h"
#include "activities/common/Placing.h"
#include "framework/stage/display/Display.h"

namespace game::math_bonus {

namespace {

constexpr double HEIGHT_SHARE = 0.8;  // of the stage's shorter side
constexpr double UPRIGHT_SCALE = 0.85;

// In the pixels of the panel's picture.
constexpr double LINE_X = 209, LINE_SCALE = 0.5;
constexpr struct {
    const char* label;
    unsigned Results::*number;
    double labelY, equalY, numberY;
} LINES[] = {
    {"right_answers", &Results::correctAnswers, 120, 130, 125},
    {"wrong_answers", &Results::wrongAnswers, 258, 265, 258},
    {"time", &Results::seconds, 415, 425, 425},
};

}  // namespace

ContainerPtr MakeResultsPanel(const NeededSheet& sheet, const Results& results) {
    const ContainerPtr panel = NamedContainer("results");
    panel->addChild(sheet.MakeImage("results_pop_up"));
    FitHeight(*panel, IsStageWide() ? HEIGHT_SHARE * StageHeight()
                                    : std::trunc(HEIGHT_SHARE * StageWidth()) * UPRIGHT_SCALE);

    for (const auto& line : LINES) {
        double x = LINE_X;
        const auto append = [&](const DisplayPtr& part, double y) {
            part->setScale(LINE_SCALE);
            part->setPlace(x, y);
            panel->addChild(part);
            x += part->width();
        };
        const ContainerPtr number = Utils::Number2Image(
            std::to_string(results.*line.number), sheet.textures("num_", 10), 0xffffff, 1 / DesignScale());
        number->name = std::string(line.label) + "_" + std::to_string(results.*line.number);
        append(sheet.MakeImage(line.label), line.labelY);
        append(sheet.MakeImage("equal"), line.equalY);
        append(number, line.numberY);
    }
    CentreOn(*panel, {StageWidth() / 2, StageHeight() / 2});
    return panel;
}

}  // namespace game::math_bonus
