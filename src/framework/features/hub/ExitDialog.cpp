#include "framework/features/hub/ExitDialog.h"

#include "framework/features/hub/GameUtils.h"
#include "framework/features/info/Screens.h"

namespace game {

namespace {

void Report(const char* what) { GameInfo::gloablGameInfo().ReportEventWithParam("exit_dialog", what); }

}  // namespace

void ExitDialog::Show(Scope& scope, std::function<void()> userOkHandler,
                      std::function<void()> userCancelHandler) {
    GameUtils* services = GameUtils::instance();
    if (!services || !services->exitDialogXml()) return userOkHandler();
    if (IsActive()) return;
    std::shared_ptr<ExitDialog>& dialog = services->exitDialog();
    if (!dialog) runGuarded([&] { dialog = std::make_shared<ExitDialog>(services->exitDialogXml()); });
    if (!dialog) return userOkHandler();  // a question with a mistake in it keeps nobody
    dialog->answered_.Keep(scope, [userOkHandler, userCancelHandler](bool ok) {
        if (const auto& handler = ok ? userOkHandler : userCancelHandler) handler();
    });
    dialog->Open();
}

bool ExitDialog::IsActive() {
    GameUtils* services = GameUtils::instance();
    return services && services->exitDialog() && services->exitDialog()->dialog_.IsActive();
}

ExitDialog::ExitDialog(const Xml& xml) : dialog_(xml) {
    dialog_.Init({{"ok", [this] { Answer(true); }}, {"cancel", [this] { Answer(false); }}});
}

void ExitDialog::Open() {
    Report("show");
    Screens::Current().HWClickEnabled = false;
    GameInfo::gloablGameInfo().soundMngr().MuteFeedbackSound();  // its word would come amid the question
    okClicked_ = true;                                           // until it can be answered
    layer_ = std::make_shared<Container>();
    layer_->removedFromStage.listen(showing_.anew(), [this] {
        answered_.Drop();
        dialog_.CloseDialog();
    });
    const auto toTop = [this] { GameInfo::gloablGameInfo().stage().addChild(layer_); };
    toTop();
    if (ShownScene* scene = Screens::Current().CurrentScene()) scene->ExitDialogShown();
    dialog_.ShowDialog({.onClose = [this] { Closed(); },
                        .onLoadComplete = [this, toTop] { okClicked_ = false, toTop(); },
                        .parentSprite = layer_,
                        .playAnimation = true,
                        .exits = {"ok"}});
}

void ExitDialog::Answer(bool ok) {
    okClicked_ = ok;
    GameInfo::gloablGameInfo().soundMngr().PlayClickSound();
    dialog_.CloseDialog();
    Report(ok ? "ok" : "cancel");
}

void ExitDialog::Closed() {
    showing_.end();
    std::exchange(layer_, nullptr)->removeFromParent();
    Screens::Current().HWClickEnabled = true;
    answered_.Tell(okClicked_);
    ShownScene* scene = Screens::Current().CurrentScene();
    if (scene && !Screens::Current().IsMovePending()) scene->ExitDialogDismissed();
}

}  // namespace game
