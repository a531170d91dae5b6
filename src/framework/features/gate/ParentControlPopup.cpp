#include "framework/features/gate/ParentControlPopup.h"

#include "framework/base/state/GlobalGameInfo.h"
#include "framework/base/utils/Random.h"
#include "framework/stage/layout/AddPosition.h"

namespace game {

namespace {

constexpr unsigned RIGHT = 0x00ff00, WRONG = 0xff0000;
constexpr double PRAISE_SECONDS = 1;

int CellsOf(const Xml& xml) {
    const Xml area = xml.child("answers_area");
    const int cells = area.whole("cols_count") * area.whole("rows_count");
    if (cells < 1) throw Error("The grown-ups' question has no answers_area with columns and rows");
    return cells;
}

/// The layout with a button and a number for each answer, counted down the columns.
Xml WithAnswers(const Xml& xml) {
    const Xml layout = xml.copy();
    const Xml area = xml.child("answers_area");
    const int rows = area.whole("rows_count");
    const double width = area.number("width") / area.whole("cols_count");
    const double height = area.number("height") / rows;
    for (int i = 0; i < CellsOf(xml); ++i) {
        const Point centre{area.number("x") + (i / rows + 0.5) * width,
                           area.number("y") + (i % rows + 0.5) * height};
        const std::string number = std::to_string(i + 1);
        AddPosition(layout, "bg_" + number, {centre.x, centre.y, 0.7 * width, 0.7 * height});
        AddPosition(layout, "option_" + number, {centre.x, centre.y, 0.5 * width, 0.5 * height});
    }
    return layout;
}

}  // namespace

ParentControlPopup::ParentControlPopup(const Xml& xml)
    : Dialog(WithAnswers(xml), {.bgQuadClosing = false}),
      optionsCount_(CellsOf(xml)),
      answerBgTextureName_(xml.child("answers_area").attribute("answer_bg")) {}

void ParentControlPopup::Show(Scope& scope, std::function<void()> doneCallback,
                              std::function<void()> onUnanswered) {
    asking_.end();
    answerAttempts_ = 0;
    isRight_ = false;
    onEnd_.Keep(scope, [doneCallback, onUnanswered](bool isRight) {
        if (const auto& callback = isRight ? doneCallback : onUnanswered) callback();
    });
    ShowDialog({.onClose = [this] { onEnd_.Tell(isRight_); },
                .playAnimation = true,
                .wayOut = "exit",
                .exits = {"bg_1", "exit"}});  // the right answer closes it, too
}

void ParentControlPopup::OnSpritesheetLoadComplete(std::function<void()> onComplete) {
    Ask();
    onComplete();
}

void ParentControlPopup::Ask() {
    const double first = Utils::RandomRange(10, 49), second = Utils::RandomRange(10, 49);
    const double sum = first + second;
    const auto right = std::to_string(Utils::RandomIndex(static_cast<std::size_t>(optionsCount_)) + 1);
    correctAnswerPosName_ = "bg_" + right;

    const auto exit = [this] {
        GlobalGameInfo::Instance().soundMngr().PlayClickSound();
        CloseDialog();
    };
    Handlers handlers{{"exit", exit}};
    DisplayObjects buttons;
    Numbers numbers{{"operand_1", first}, {"operand_2", second}};
    for (int i = 1; i <= optionsCount_; ++i) {
        const std::string number = std::to_string(i);
        buttons["bg_" + number] = CreateImage(answerBgTextureName_);
        handlers["bg_" + number] = [this](const DisplayPtr& button) { Answered(button); };
        numbers["option_" + number] = number == right ? sum : Utils::RandomRange(10, 99, sum);
    }
    Init(std::move(handlers), std::move(buttons), std::move(numbers));
}

void ParentControlPopup::Answered(const DisplayPtr& button) {
    GlobalGameInfo::Instance().soundMngr().PlayClickSound();
    ++answerAttempts_;
    isRight_ = button->name == correctAnswerPosName_;
    if (const auto image = std::dynamic_pointer_cast<Image>(button)) image->setTint(isRight_ ? RIGHT : WRONG);
    if (isRight_) {
        StopEventsTracking();
        Loop::current().clock().call(asking_, PRAISE_SECONDS, [this] { CloseDialog(); });
    } else if (answerAttempts_ >= INCORRECT_ATTEMPTS) {
        CloseDialog();
    }
}

}  // namespace game
