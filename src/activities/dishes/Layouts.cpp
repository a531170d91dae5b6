#include "activities/dishes/Layouts.h"

#include <array>

namespace game::dishes {

namespace {

constexpr const char* OPTIONS = R"(
<options mode="relative" tuning_mode="false" x="75" y="486" width="618" height="308">
    <object name="popup" x="0" y="0" width="618" height="308"/>
    <object name="hand_wash" x="48" y="32" width="244" height="244"/>
    <object name="dish_washer" x="326" y="32" width="244" height="244"/>
</options>)";

constexpr const char* WASH_MACHINE = R"(
<positioner mode="relative" x="88" y="389" width="712" height="794">
    <object name="obj_1" x="186" y="484" width="158" height="158" order_group="dish_order" order="2"/>
    <object name="obj_2" x="104" y="482" width="158" height="158" order_group="dish_order" order="1"/>
    <object name="obj_3" x="122" y="240" width="184" height="83" order_group="up_floor" order="0"/>
    <object name="obj_4" x="314" y="245" width="76" height="78" order_group="up_floor" order="1"/>
    <object name="obj_5" x="399" y="263" width="147" height="60" order_group="up_floor" order="2"/>
    <object name="obj_7" x="112" y="388" width="227" height="226" order_group="dish_order" order="0"/>
    <object name="obj_8" x="338" y="438" width="50" height="199" order_group="dish_order" order="3"/>
    <object name="obj_9" x="380" y="468" width="50" height="172" order_group="dish_order" order="4"/>
    <object name="obj_10" x="428" y="436" width="30" height="201" order_group="dish_order" order="5"/>
    <object name="obj_11" x="458" y="434" width="31" height="204" order_group="dish_order" order="6"/>
    <object name="obj_12" x="489" y="369" width="32" height="269" order_group="dish_order" order="7"/>
    <object name="obj_13" x="520" y="369" width="35" height="269" order_group="dish_order" order="8"/>
    <object name="dishes_2" x="113" y="504" width="443" height="152" order_group="dish_order" order="9"/>
    <object name="dishes_1" x="112" y="112" width="445" height="228" order_group="up_floor" order="3"/>
</positioner>)";

// Every bubble is of one size, which SoapLayout writes in.
constexpr const char *BUBBLE_WIDTH = "96", *BUBBLE_HEIGHT = "52";
constexpr std::array SOAP = {
    // small plate
    R"(<positioner mode="relative" x="0" y="0" width="157" height="157">
        <object name="obj_0" x="21" y="0"/> <object name="obj_1" x="-15" y="28"/>
        <object name="obj_2" x="57" y="30"/> <object name="obj_3" x="-19" y="66"/>
        <object name="obj_4" x="61" y="68"/> <object name="obj_5" x="-5" y="104"/>
        <object name="obj_6" x="47" y="108"/>
    </positioner>)",
    // small plate
    R"(<positioner mode="relative" x="0" y="0" width="157" height="157">
        <object name="obj_0" x="23" y="0"/> <object name="obj_1" x="55" y="28"/>
        <object name="obj_2" x="-13" y="32"/> <object name="obj_3" x="61" y="66"/>
        <object name="obj_4" x="-19" y="70"/> <object name="obj_5" x="45" y="106"/>
        <object name="obj_6" x="-3" y="108"/>
    </positioner>)",
    // bowl
    R"(<positioner mode="relative" x="0" y="0" width="184" height="83">
        <object name="obj_0" x="38" y="0"/> <object name="obj_1" x="-12" y="2"/>
        <object name="obj_2" x="88" y="2"/> <object name="obj_3" x="2" y="28"/>
        <object name="obj_4" x="74" y="28"/> <object name="obj_5" x="38" y="40"/>
    </positioner>)",
    // pan
    R"(<positioner mode="relative" x="0" y="0" width="539" height="106">
        <object name="obj_0" x="259" y="0"/> <object name="obj_1" x="197" y="2"/>
        <object name="obj_2" x="317" y="2"/> <object name="obj_3" x="365" y="6"/>
        <object name="obj_4" x="177" y="24"/> <object name="obj_5" x="237" y="28"/>
        <object name="obj_6" x="297" y="26"/> <object name="obj_7" x="357" y="32"/>
        <object name="obj_8" x="201" y="54"/> <object name="obj_9" x="263" y="58"/>
        <object name="obj_10" x="331" y="56"/> <object name="obj_11" x="7" y="6"/>
        <object name="obj_12" x="67" y="10"/> <object name="obj_13" x="125" y="12"/>
    </positioner>)",
    // mug
    R"(<positioner mode="relative" x="0" y="0" width="127" height="131">
        <object name="obj_0" x="-5" y="0"/> <object name="obj_1" x="-15" y="28"/>
        <object name="obj_2" x="31" y="26"/> <object name="obj_3" x="-13" y="58"/>
        <object name="obj_4" x="29" y="60"/> <object name="obj_5" x="-3" y="86"/>
    </positioner>)",
    // pot
    R"(<positioner mode="relative" x="0" y="0" width="274" height="228">
        <object name="obj_0" x="85" y="0"/> <object name="obj_1" x="37" y="36"/>
        <object name="obj_2" x="133" y="36"/> <object name="obj_3" x="-7" y="74"/>
        <object name="obj_4" x="85" y="66"/> <object name="obj_5" x="177" y="74"/>
        <object name="obj_6" x="21" y="112"/> <object name="obj_7" x="87" y="108"/>
        <object name="obj_8" x="153" y="112"/> <object name="obj_9" x="19" y="146"/>
        <object name="obj_10" x="153" y="146"/> <object name="obj_11" x="27" y="180"/>
        <object name="obj_12" x="145" y="180"/> <object name="obj_13" x="87" y="150"/>
        <object name="obj_13" x="87" y="166"/>
    </positioner>)",
    // baking dish
    R"(<positioner mode="relative" x="0" y="0" width="289" height="117">
        <object name="obj_0" x="93" y="0"/> <object name="obj_1" x="17" y="4"/>
        <object name="obj_2" x="169" y="4"/> <object name="obj_3" x="-7" y="32"/>
        <object name="obj_4" x="193" y="32"/> <object name="obj_5" x="23" y="66"/>
        <object name="obj_6" x="163" y="66"/> <object name="obj_7" x="93" y="60"/>
        <object name="obj_7" x="93" y="48"/>
    </positioner>)",
    // sauce boat
    R"(<positioner mode="relative" x="0" y="0" width="239" height="107">
        <object name="obj_0" x="-1" y="0"/> <object name="obj_1" x="65" y="12"/>
        <object name="obj_2" x="137" y="8"/> <object name="obj_3" x="29" y="36"/>
        <object name="obj_4" x="95" y="40"/> <object name="obj_5" x="145" y="36"/>
        <object name="obj_6" x="65" y="60"/>
    </positioner>)",
    // big plate
    R"(<positioner mode="relative" x="0" y="0" width="227" height="226">
        <object name="obj_0" x="58" y="0"/> <object name="obj_1" x="8" y="26"/>
        <object name="obj_2" x="108" y="26"/> <object name="obj_3" x="-14" y="62"/>
        <object name="obj_4" x="58" y="52"/> <object name="obj_5" x="130" y="62"/>
        <object name="obj_6" x="-16" y="100"/> <object name="obj_7" x="58" y="96"/>
        <object name="obj_8" x="132" y="100"/> <object name="obj_9" x="-6" y="138"/>
        <object name="obj_10" x="122" y="138"/> <object name="obj_11" x="24" y="174"/>
        <object name="obj_12" x="58" y="130"/> <object name="obj_12" x="58" y="140"/>
        <object name="obj_13" x="92" y="170"/> <object name="obj_13" x="92" y="174"/>
    </positioner>)",
    // spoon
    R"(<positioner mode="relative" x="0" y="0" width="199" height="50">
        <object name="obj_0" x="95" y="0"/> <object name="obj_1" x="11" y="1"/>
    </positioner>)",
    // fork
    R"(<positioner mode="relative" x="0" y="0" width="172" height="50">
        <object name="obj_0" x="80" y="0"/> <object name="obj_1" x="4" y="1"/>
    </positioner>)",
};

}  // namespace

Xml OptionsLayout() { return Xml::parse(OPTIONS); }

Xml MachineLayout() { return Xml::parse(WASH_MACHINE); }

Xml SoapLayout(unsigned dishNumber) {
    const Xml layout = Xml::parse(SOAP[(dishNumber - 1) % SOAP.size()]);
    for (const Xml& bubble : layout.children("object")) {
        bubble.set("width", BUBBLE_WIDTH);
        bubble.set("height", BUBBLE_HEIGHT);
    }
    return layout;
}

}  // namespace game::dishes
