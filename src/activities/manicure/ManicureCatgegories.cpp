/*
 * Lays out the category buttons and keeps one of them active, with its strip on show.
 * AddCategories must run before AddSelectCatgeoryImage, because the highlight takes its place and
 * its parent from the active icon. Select then moves strip and highlight together.
 */
#include "activities/manicure/ManicureCatgegories.h"

#include <cmath>

#include "activities/common/Placing.h"

namespace game::manicure {

namespace {

constexpr const char* NAMES[] = {"cat_a", "cat_b", "cat_c", "cat_d", "cat_e", "cat_f"};
constexpr std::size_t FIRST_ACTIVE = 1;
constexpr double HIGHLIGHT_SIZE = 1.2;  // of its icon

}  // namespace

ManicureCatgegories::ManicureCatgegories(const Rect& row, const ManicureCategory::Strip& strip,
                                         NeededSheet sheet)
    : sheet_(std::move(sheet)) {
    const double count = std::size(NAMES), side = row.height;
    // A row 768 wide with sides of 100 leaves (768 - 600) / 6 = 28 for each gap. Half a gap goes
    // first, so the buttons start at 14, 142 and so on.
    const double gap = std::trunc((row.width - count * side) / count);
    double x = row.x + gap / 2;
    for (const char* name : NAMES) {
        // Built in place in a deque, which never moves its elements as it grows; the taps and
        // currentActiveCategory_ point to them.
        categories_.emplace_back(name, Rect{x, row.y, side, side}, strip);
        x += gap + side;
    }
    currentActiveCategory_ = &categories_[FIRST_ACTIVE];
}

void ManicureCatgegories::AddCategories(Clock& clock, Container& sprite) {
    for (ManicureCategory& category : categories_) category.AddCategory(clock, sprite, sheet_);
    currentActiveCategory_->AddCategoryItems(sheet_, true);
}

void ManicureCatgegories::AddSelectCatgeoryImage() {
    highlight_ = sheet_.MakeImage("select_category");
    highlight_->touchable = false;
    MoveHighlight();
}

void ManicureCatgegories::Select(ManicureCategory& category) {
    if (&category == currentActiveCategory_) return;
    std::exchange(currentActiveCategory_, &category)->RemoveCategoryItems();
    category.AddCategoryItems(sheet_, false);
    // A button can take taps after 0.6 seconds, before the hand's slide of one second has brought
    // the highlight.
    if (highlight_) MoveHighlight();
}

void ManicureCatgegories::Dispose() {
    for (ManicureCategory& category : categories_) category.Dispose();
}

void ManicureCatgegories::MoveHighlight() {
    const Rect& place = currentActiveCategory_->iconRect();
    Resize(*highlight_, place.width * HIGHLIGHT_SIZE, place.height * HIGHLIGHT_SIZE);
    CentreOn(*highlight_, place.centre());

    const ImagePtr& icon = currentActiveCategory_->categoryImage();
    // The icon is added after the highlight so that it stays in front of it.
    icon->parent()->addChild(highlight_);
    icon->parent()->addChild(icon);
}

}  // namespace game::manicure
