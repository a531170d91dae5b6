#pragma once

#include <deque>

#include "activities/manicure/ManicureCategory.h"

namespace game::manicure {

/// The row of six category buttons. One is active: its strip is shown, and a highlight lies around it.
class ManicureCatgegories {
public:
    /// The buttons are squares as high as the row.
    ManicureCatgegories(const Rect& row, const ManicureCategory::Strip& strip, NeededSheet sheet);

    void AddCategories(Clock& clock, Container& sprite);  // and the first strip, which slides in
    void AddSelectCatgeoryImage();                        // there is no highlight before this
    void Select(ManicureCategory& category);
    void Dispose();

private:
    void MoveHighlight();

    const NeededSheet sheet_;
    std::deque<ManicureCategory> categories_;
    ManicureCategory* currentActiveCategory_ = nullptr;
    ImagePtr highlight_;
};

}  // namespace game::manicure
