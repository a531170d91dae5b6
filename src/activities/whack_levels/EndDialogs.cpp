#include "activities/whack_levels/EndDialogs.h"

#include "activities/common/endings/CentreLoneExit.h"
#include "framework/base/utils/Required.h"

namespace game::whack_levels {

namespace {

constexpr double CHEER_SECONDS = 1;

}  // namespace

EndDialogs::EndDialogs(const Supplies& supplies, Effects& effects,
                       const std::shared_ptr<CoinsCounter>& coinsCounter, Answers answers)
    : supplies_(supplies),
      effects_(effects),
      answers_(std::move(answers)),
      failedDialog_(Required(supplies.xml, "failed"), coinsCounter,
                    [this](const DisplayPtr& pressed) { Answer(pressed); }),
      successDialog_(Required(supplies.xml, "success"), coinsCounter,
                     [this](const DisplayPtr& pressed) { Answer(pressed); }) {}

void EndDialogs::ShowFailure(const Result& result, bool noLives) {
    supplies_.sounds.failed.Play();
    FeedbackDialog::Showing showing{.additionalHiddenObjects = {noLives ? "replay" : "add_life"}};
    if (noLives) showing.onLoadComplete = [this] { CentreLoneExit(failedDialog_.GetPositioner()); };
    ShowFeedbackDialog(failedDialog_, result, std::move(showing));
}

void EndDialogs::ShowSuccess(const Result& result, int stars, bool hasNext) {
    supplies_.sounds.success.Play();
    const auto celebrate = [this, stars] {
        const AssetsPositionerInfo& layout = successDialog_.GetPositioner();
        for (int won = 0; won < stars; ++won) {
            const DisplayPtr slot =
                layout.GetObjectAtPosition("score_star_empty_" + std::to_string(STARS_NUM - won));
            if (const auto star = std::dynamic_pointer_cast<Image>(slot))
                star->setTexture(supplies_.main.texture("score_star_full"));
        }
        CentreLoneExit(layout, "next");
        effects_.AnimateSuccess(layout.GetObjectAtPosition("goodjob"), CHEER_SECONDS);
    };
    FeedbackDialog::Showing showing{.onLoadComplete = celebrate};
    if (!hasNext) showing.additionalHiddenObjects = {"next"};
    ShowFeedbackDialog(successDialog_, result, std::move(showing));
}

void EndDialogs::ShowFeedbackDialog(FeedbackDialog& dialog, const Result& result,
                                    FeedbackDialog::Showing showing) {
    dialog.updateNumericField("score", std::max(0, result.score));
    dialog.updateNumericField("topscore", result.moles);
    dialog.updateNumericField("coins", result.coins);
    dialog.SetAtlas(supplies_.feedback.atlas());
    dialog.ShowDialog(std::move(showing));
}

void EndDialogs::Close() {
    failedDialog_.CloseDialog();
    successDialog_.CloseDialog();
}

void EndDialogs::Answer(const DisplayPtr& pressed) {
    const std::string name = pressed ? pressed->name : "";
    // A copy: an exit takes the dialogs with it.
    const std::function<void()> answer = name == "next"       ? answers_.next
                                         : name == "replay"   ? answers_.replay
                                         : name == "add_life" ? answers_.addLife
                                                              : answers_.exit;
    Close();
    answer();
}

}  // namespace game::whack_levels
