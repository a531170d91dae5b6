#pragma once

#include <string>

#include "framework/base/utils/Completion.h"
#include "framework/stage/dialogs/Dialog.h"

namespace game {

class Scene;

/// A flag for each language, the present one marked. It changes nothing: whoever opens it does.
class LanguageSelectionDialog {
public:
    LanguageSelectionDialog(const Xml& xml, Scene& scene);

    /// Gives the code of the tapped flag, and nothing when it is dismissed. Ignored while it is open.
    void ShowDialog(Scope& scope, Callback<const std::string&> onClose);
    void CloseDialog() { languageDialog_.CloseDialog(); }
    bool IsActive() const { return languageDialog_.IsActive(); }

private:
    void CentreAcross();
    void ReorderFlags();
    void ButtonClicked(const std::string& name);

    Scene& scene_;
    Dialog languageDialog_;
    Completion<const std::string&> chosen_;
};

}  // namespace game
