#include "activities/nail_studio/ToolBar.h"

#include "activities/common/Placing.h"
#include "activities/common/Taps.h"
#include "activities/nail_studio/Patterns.h"

namespace game::nail_studio {

namespace {

using Tool = ToolBar::Tool;

constexpr std::pair<Tool, const char*> BUTTONS[] = {
    {Tool::Brush, "btn_color"}, {Tool::Patterns, "btn_pattern"}, {Tool::Stickers, "btn_sticker"}};
constexpr Tool HINTED[] = {Tool::Patterns, Tool::Stickers, Tool::Brush};

// Of the row before it is fitted between nail and strip.
constexpr double ROW_WIDTH = 0.8;  // of the stage's
constexpr double GAP = 80;

}  // namespace

ToolBar::ToolBar(Workbench& bench, DisplayObject& surface, HintManager& hint, std::set<Tool>& tried)
    : bench_(bench), surface_(surface), hint_(hint), tried_(tried) {
    AddButtons();
    Choose(Tool::Brush);
}

void ToolBar::AddButtons() {
    const double gap = GAP * DesignScale(), width = (ROW_WIDTH * StageWidth() - 2 * gap) / 3;
    const auto row = std::make_shared<Container>();
    for (const auto& [tool, picture] : BUTTONS) {
        const std::string name = picture;
        const auto button = std::make_shared<ToggleButton>(bench_.kit.assets.texture(name + "_off"),
                                                           bench_.kit.assets.texture(name + "_on"));
        button->name = name;
        button->setScale(width / button->width());
        button->setX(row->childCount() * (width + gap));
        row->addChild(button);
        PlaceOf(tool).button = button;
        OnTap(life_, button, bench_.kit.orGiveUp([this, tapped = tool] { Tapped(tapped); }));
    }
    const double room = bench_.bandTop() - bench_.nail().bottom();
    row->setScale(room / 2 / row->height());
    CentreOn(*row, {StageWidth() / 2, bench_.bandTop() - room / 2});
    bench_.screen->addChild(row);
}

void ToolBar::Tapped(Tool tool) {
    Click();
    tried_.insert(tool);
    hint_.Stop();
    if (tool != tool_) Choose(tool);
}

void ToolBar::Choose(Tool tool) {
    Stop();
    tool_ = tool;
    for (const Place& place : places_) {
        place.button->SetSelected(false);
        if (place.strip) Hide(*place.strip);
    }
    Place& chosen = PlaceOf(tool);
    chosen.button->SetSelected(true);
    if (!chosen.strip) chosen.strip = AddStripOf(tool);
    chosen.strip->scrollTo(0);
    SlideIn(bench_.clock, life_, *chosen.strip);
    Start();
}

PagedStripPtr ToolBar::AddStripOf(Tool tool) {
    if (tool == Tool::Brush) return brush_.AddColoursStrip();
    return tool == Tool::Patterns ? AddPatternsStrip(bench_) : stickers_.AddStickersStrip();
}

void ToolBar::Stop() {
    brush_.Stop();
    stickers_.Stop();
}

void ToolBar::Start() { tool_ == Tool::Brush ? brush_.Start(surface_) : stickers_.Start(); }

void ToolBar::ShowHint() {
    for (const Tool tool : HINTED) {
        if (tried_.contains(tool)) continue;
        return HintManager::ShowClickHint(hint_, PlaceOf(tool).button->boundsIn(*bench_.screen).centre());
    }
}

}  // namespace game::nail_studio
