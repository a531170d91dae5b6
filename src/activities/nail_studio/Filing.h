#pragma once

#include <functional>

#include "activities/nail_studio/Workbench.h"
#include "framework/stage/touch/DragDropTracker.h"
#include "framework/stage/widgets/HintManager.h"

namespace game::nail_studio {

/// A broken nail under the file. Each move of the file's head over the nail's tip fades it a little towards
/// its next picture; the fourth one is smooth.
class Filing {
public:
    static constexpr unsigned SHARPING_TIME = 35;  // moves for each picture

    /// The hint shows the way until `wasFileUsed`, which outlasts this nail. `onFiled` may destroy the
    /// filing.
    Filing(Workbench& bench, HintManager& hint, bool& wasFileUsed, std::function<void()> onFiled);
    ~Filing();  // takes its pictures along

private:
    void LayCloth();
    void AddNextStage();
    void ShowHint();
    void Moved();
    void Rasp();

    Workbench& bench_;
    HintManager& hint_;
    bool& wasFileUsed_;
    const std::function<void()> onFiled_;

    const ContainerPtr stages_ = std::make_shared<Container>();
    ImagePtr cloth_;  // on the band, where the strips will be; or none
    const ImagePtr file_;
    const ImagePtr ground_;  // two pictures that are half faded would let the wall show through the nail
    ImagePtr current_, next_;
    unsigned nextStage_ = 1, hits_ = 0;
    double edge_ = 0;  // of the next picture: where the dust flies
    bool canPlayToolSound_ = true;
    DragDropTracker tracker_;
    Scope life_{nullptr};
};

}  // namespace game::nail_studio
