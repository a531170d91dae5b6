#include "framework/screens/scenes/icons/LanguageSelectionDialog.h"

#include "framework/screens/scenes/Scene.h"
#include "framework/stage/display/Display.h"

namespace game {

namespace {

constexpr std::string_view FLAG = "flag_";

}  // namespace

LanguageSelectionDialog::LanguageSelectionDialog(const Xml& xml, Scene& scene)
    : scene_(scene), languageDialog_(xml) {
    Dialog::Handlers handlers;
    for (const std::string& name : languageDialog_.DialogPositioner().OrderedPositionNames())
        if (name.starts_with(FLAG)) handlers[name] = [this, name] { ButtonClicked(name); };
    languageDialog_.Init(std::move(handlers));
    CentreAcross();
}

void LanguageSelectionDialog::CentreAcross() {
    AssetsPositionerInfo& layout = languageDialog_.DialogPositioner();
    const AssetDimensions* box = layout.positionerDim();
    if (!box) throw Error(layout.xml().name() + " must be a relative layout");
    const double width = box->width * (layout.xml().has("width") ? box->scale() : 1);  // given: design units
    layout.UpdateAssetsPosition((scene_.gameInfo().gameStage().stageWidth() - width) / 2, box->y);
}

void LanguageSelectionDialog::ShowDialog(Scope& scope, Callback<const std::string&> onClose) {
    if (IsActive()) return;
    chosen_.Keep(scope, std::move(onClose));
    languageDialog_.ShowDialog(
        {.onLoadComplete = [this] { ReorderFlags(); }, .playAnimation = true, .wayOut = Dialog::GROUND});
}

void LanguageSelectionDialog::ReorderFlags() {
    const AssetsPositionerInfo& layout = languageDialog_.DialogPositioner();
    const std::string& code = scene_.gameInfo().setting().language().language;
    const DisplayPtr flag = layout.GetObjectAtPosition(std::string(FLAG) + code);
    const DisplayPtr marker = layout.GetObjectAtPosition("choose_flag");
    if (!flag || !marker) return;
    Utils::AlignPivots(*marker);
    marker->setPlace(flag->x(), flag->y());
}

void LanguageSelectionDialog::ButtonClicked(const std::string& name) {
    const std::string code = name.substr(FLAG.size());
    CloseDialog();
    chosen_.Tell(code);
}

}  // namespace game
