#pragma once

#include <functional>
#include <optional>
#include <set>

#include "activities/nail_studio/Filing.h"
#include "activities/nail_studio/ToolBar.h"
#include "framework/features/coins/CoinsCounter.h"

namespace game::nail_studio {

/// The screen on which the nails are worked on, one after another: filed and shaped, or decorated. Next leads
/// round the hand, Done comes when all five are ready. One for each play, entered as often as the child
/// likes.
class NailEditor {
public:
    enum class Type { filing, decorating };

    NailEditor(Kit& kit, Clock& clock, ContainerPtr layer, Fingers& fingers);

    void Init(unsigned nailIndex, unsigned handColorIndex, Type editorType);  // shows it; nails count from 1

    // It has left the layer, and the fingers are as it has made them.
    std::function<void()> EditDoneHandler, BackHandler;

    Type EditorType() const { return type_; }
    unsigned CollectedCoins() const { return collectedCoins_; }

private:
    ImagePtr AddButton(const char* picture, const char* name, std::function<void()> onTap);
    void ShowNail();
    void ShowRadar();
    void Filed();
    void Decorated();
    void Next();
    void Leave();
    void Close();

    bool IsComplete() const;
    void UpdateButtons();
    void Show(Image& button, bool pulsing);
    void HideNext();
    void ReportPhase(const std::string& phase);

    Kit& kit_;
    Clock& clock_;
    const ContainerPtr layer_;
    Fingers& fingers_;
    HintManager hint_;

    // Of the whole play.
    unsigned collectedCoins_ = 0;
    bool wasFileUsed_ = false;
    std::set<ToolBar::Tool> triedTools_;
    std::set<std::string> reported_;

    // Of one entry.
    Type type_ = Type::filing;
    std::size_t nail_ = 0;  // among the fingers
    CoinsCounterPtr counter_;
    ImagePtr radar_, next_, done_;
    PagedStripPtr shapes_;
    std::optional<Workbench> bench_;
    std::optional<Filing> filing_;
    std::optional<ToolBar> tools_;
    Scope entry_{nullptr};
};

}  // namespace game::nail_studio
