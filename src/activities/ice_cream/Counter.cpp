/*
 * Lays out the counter as two dialogs on one layer: controls_ with the table, biscuits and cakes,
 * and toppings_ with the flavours, candies and the bubble. The constructor picks the layouts by
 * the stage's orientation and fits the upright ones to its bottom. Show then loads controls_ and,
 * once they are there, toppings_, and leaves both deaf until Listen. Taps from either dialog reach
 * one callback by object name, and Item looks a name up in both.
 */
#include "activities/ice_cream/Counter.h"

#include "activities/common/RequiredObject.h"
#include "activities/common/SpanStage.h"
#include "activities/common/corners/Corners.h"
#include "framework/features/info/GameInfo.h"

namespace game::ice_cream {

namespace {

// The names are a contract: "table" and "back_bt" are looked up in code, and an item's name is
// what onTap receives. An activity's own controls have to keep them.
constexpr const char* CONTROLS = R"(<controls_dialog_positioner>
    <object name="back_bt" x="25" y="20" width="100" height="100"/>
    <object name="table" x="0" y="296" width="1280" height="472" scale_width="x" align="left"/>
    <object name="icon_biscuit_4" x="-7.923" y="490.846" width="149" height="120"/>
    <object name="icon_biscuit_2" x="158.769" y="504.923" width="126" height="110"/>
    <object name="icon_biscuit_1" x="302.077" y="520.077" width="148" height="118"/>
    <object name="icon_biscuit_3" x="466.923" y="530.231" width="140" height="114"/>
    <object name="icon_cake_2" x="791.385" y="519.692" width="106" height="122"/>
    <object name="icon_cake_4" x="918.462" y="513.077" width="106" height="122"/>
    <object name="icon_cake_3" x="1033.53" y="502.615" width="106" height="122"/>
    <object name="icon_cake_1" x="1159.46" y="488.077" width="106" height="122"/>
</controls_dialog_positioner>)";

// Made for 768 by 1280. The biscuits are 162 wide with gaps of 24, so their places go up by 186:
// 24, 210, 396, 582, which leaves 24 at the right edge too. The cakes are centred in the same
// columns.
constexpr const char* UPRIGHT_CONTROLS = R"(<controls_dialog_positioner mode="relative">
    <object name="back_bt" x="25" y="20" width="100" height="100"/>
    <object name="table" x="0" y="500" width="768" height="780"/>
    <object name="doily" x="10" y="546" width="264" height="212"/>
    <object name="icon_biscuit_4" x="24" y="778" width="162" height="130"/>
    <object name="icon_biscuit_2" x="210" y="778" width="162" height="130"/>
    <object name="icon_biscuit_1" x="396" y="778" width="162" height="130"/>
    <object name="icon_biscuit_3" x="582" y="778" width="162" height="130"/>
    <object name="icon_cake_2" x="49" y="1090" width="113" height="130"/>
    <object name="icon_cake_4" x="235" y="1090" width="113" height="130"/>
    <object name="icon_cake_3" x="421" y="1090" width="113" height="130"/>
    <object name="icon_cake_1" x="607" y="1090" width="113" height="130"/>
</controls_dialog_positioner>)";

// With align_pivots the places are middles, unlike in the controls: plate_3, 474 wide at x 236.92,
// begins at the stage's left edge.
constexpr const char* TOPPINGS = R"(<toppings mode="relative" width="1280" height="768" align_pivots="true">
    <object name="plate_1" x="1075.38" y="380" width="319" height="171"/>
    <object name="plate_3" x="236.92" y="376.92" width="474" height="162"/>
    <object name="flavor_1" x="135.38" y="380" width="113" height="119"/>
    <object name="flavor_2" x="207.69" y="289.23" width="113" height="119"/>
    <object name="flavor_3" x="269.23" y="378.46" width="113" height="119"/>
    <object name="flavor_4" x="403.08" y="376.92" width="113" height="119"/>
    <object name="flavor_5" x="341.54" y="287.69" width="113" height="119"/>
    <object name="flavor_6" x="70.77" y="286.15" width="113" height="119"/>
    <object name="glass_candy_1" x="1153.85" y="386.15" width="135" height="120"/>
    <object name="glass_candy_2" x="1015.38" y="386.15" width="135" height="120"/>
    <object name="glass_candy_3" x="1126.15" y="270.77" width="135" height="120"/>
    <object name="glass_candy_4" x="989.23" y="270.77" width="135" height="120"/>
    <object name="think" x="993" y="91" width="251" height="163"/>
</toppings>)";

// The candies' middles, from 105 in steps of 186, stand over the biscuits' columns: the first
// biscuit's middle is 24 + 162 / 2 = 105. The flavours form two rows of three, the middle one at
// 516 like their plate.
constexpr const char* UPRIGHT_TOPPINGS = R"(<toppings mode="relative" align_pivots="true">
    <object name="plate_1" x="384" y="998" width="740" height="104"/>
    <object name="plate_3" x="516" y="645" width="474" height="256"/>
    <object name="flavor_1" x="366" y="570" width="113" height="119"/>
    <object name="flavor_2" x="516" y="570" width="113" height="119"/>
    <object name="flavor_3" x="666" y="570" width="113" height="119"/>
    <object name="flavor_4" x="366" y="689" width="113" height="119"/>
    <object name="flavor_5" x="516" y="689" width="113" height="119"/>
    <object name="flavor_6" x="666" y="689" width="113" height="119"/>
    <object name="glass_candy_1" x="105" y="972" width="135" height="120"/>
    <object name="glass_candy_2" x="291" y="972" width="135" height="120"/>
    <object name="glass_candy_3" x="477" y="972" width="135" height="120"/>
    <object name="glass_candy_4" x="663" y="972" width="135" height="120"/>
    <object name="think" x="550" y="270" width="402" height="261"/>
</toppings>)";

// The order grows with its bubble: "think" is 251 wide in the wide layout and 402 in the upright
// one, about 1.6 times as much.
constexpr double UPRIGHT_WIDTH = 768, UPRIGHT_HEIGHT = 1280, UPRIGHT_ORDER_SCALE = 1.6;
constexpr const char* OWN_CONTROLS = "controls_dialog_positioner";

Xml ControlsOf(const Xml& entry, bool isUpright) {
    const Xml own = entry.child(OWN_CONTROLS);
    // Controls in the activity's own entry win over the built-in ones in either orientation. The
    // toppings have no such choice.
    return own ? own : Xml::parse(isUpright ? UPRIGHT_CONTROLS : CONTROLS);
}

/// A tall phone gets more sky.
void StandOnBottom(AssetsPositionerInfo& layout) {
    // Centres the layout across and puts its lower edge on the stage's. At a design scale of 1, a
    // stage of 768 by 1600 moves it by 0 and 320.
    layout.UpdateAssetsPosition((StageWidth() - UPRIGHT_WIDTH * DesignScale()) / 2,
                                StageHeight() - UPRIGHT_HEIGHT * DesignScale());
}

}  // namespace

// isUpright_ is declared before the dialogs in the class, and has to stay so, because both of
// their initializers read it.
Counter::Counter(const Xml& entry)
    : isUpright_(GameInfo::gloablGameInfo().isPortrait()),
      controls_(ControlsOf(entry, isUpright_), {.blocking = false}),
      toppings_(Xml::parse(isUpright_ ? UPRIGHT_TOPPINGS : TOPPINGS), {.blocking = false}) {
    if (!isUpright_) return;
    StandOnBottom(toppings_.DialogPositioner());
    // Own controls stay exactly as they were written; only the toppings have been moved by now.
    if (entry.child(OWN_CONTROLS)) return;
    StandOnBottom(controls_.DialogPositioner());
    // Set after the move above, which shifts the whole layout and would otherwise carry the back
    // button down with the table.
    controls().GetAssetPosition(BACK)->dim.InitFromObject(BackButtonPlace());
    SpanStage(controls(), "table");
}

void Counter::Show(const ContainerPtr& layer, const AtlasPtr& atlas,
                   std::function<void(const std::string&)> onTap, std::function<void()> onShown,
                   std::function<void()> onFailure) {
    for (Dialog* layout : {&controls_, &toppings_}) {
        layout->SetAtlas(atlas);
        layout->Init({}, {}, {}, [onTap](const DisplayPtr& object) {
            // The back button is only a place in this layout. Its tap is handled elsewhere, so it
            // must not pass for an item here.
            if (object->name != BACK) onTap(object->name);
        });
    }
    // Runs when the controls have loaded, so onShown means that both dialogs are there and that
    // table() and think() can be asked for. A failure of either one goes to the same onFailure.
    const auto showToppings = [this, layer, onShown, onFailure] {
        toppings_.ShowDialog({.onLoadComplete = [this, onShown] { StopListening(), onShown(); },
                              .parentSprite = layer,
                              .onFailure = onFailure});
    };
    controls_.ShowDialog({.onLoadComplete = showToppings, .parentSprite = layer, .onFailure = onFailure});
}

void Counter::Listen() {
    controls_.StartEventsTracking();
    toppings_.StartEventsTracking();
}

void Counter::StopListening() {
    controls_.StopEventsTracking();
    toppings_.StopEventsTracking();
}

void Counter::Close() {
    controls_.CloseDialog();
    toppings_.CloseDialog();
}

DisplayPtr Counter::Item(const std::string& name) const {
    // The name doesn't tell which dialog holds the item, so the toppings are asked first and then
    // the controls. A name in neither gives null, which callers have to check.
    const DisplayPtr item = toppings_.DialogPositioner().GetObjectAtPosition(name);
    return item ? item : controls().GetObjectAtPosition(name);
}

DisplayPtr Counter::table() const { return RequiredObject(controls(), "table"); }

DisplayPtr Counter::think() const { return RequiredObject(toppings_.DialogPositioner(), "think"); }

double Counter::orderScale() const { return DesignScale() * (isUpright_ ? UPRIGHT_ORDER_SCALE : 1); }

}  // namespace game::ice_cream
