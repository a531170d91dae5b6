#include "activities/common/photos/ShareFooter.h"

#include "activities/common/Taps.h"
#include "engine/display/RenderTexture.h"
#include "framework/features/info/GameInfo.h"

namespace game {

namespace {

constexpr double BUTTON_HEIGHT = 0.9;  // of the footer's

struct Target {
    const char* texture;
    std::string_view package, scheme;  // empty: the system's share sheet
    Sharing::Event Sharing::*event;
};

constexpr Target TARGETS[] = {
    {"share", "", "", &Sharing::global},
    {"share_facebook", "com.facebook.katana", "fb", &Sharing::facebook},
    {"share_instagram", "com.instagram.android", "instagram", &Sharing::instagram},
    {"share_whatsup", "com.whatsapp", "whatsapp", &Sharing::whatsapp},
};

void Share(DisplayObject& picture, const Target& target, const Sharing& sharing) {
    GlobalGameInfo& info = GameInfo::gloablGameInfo();
    info.soundMngr().PlayClickSound();
    const OperatingSystemInfo* platform = info.operatingSystems().curreOperatingSystem();
    const std::string link = platform ? platform->appShareLink.value_or("") : "";
    Loop::current().outside().share(sharing.messagePrefix + link, pictureOf(picture),
                                    std::string(target.package));
    const Sharing::Event& event = sharing.*target.event;
    event.id.empty() ? info.ReportEvent(event.name) : info.ReportEventWithParam(event.name, event.id);
}

}  // namespace

void AddShareButtons(Scope& scope, Container& footer, const DisplayPtr& picture, const NeededSheet& sheet,
                     const Sharing& sharing) {
    const Outside& outside = Loop::current().outside();
    if (!outside.canShare()) return;

    const Rect room = footer.ownBounds();
    std::vector<ImagePtr> buttons;
    double free = room.width;
    for (const Target& target : TARGETS) {
        const std::string package(target.package);
        if (!package.empty() && !outside.installed(package, std::string(target.scheme))) continue;
        const ImagePtr button = buttons.emplace_back(sheet.MakeImage(target.texture));
        button->setScale(BUTTON_HEIGHT * room.height / button->height());
        free -= button->width();
        OnTap(scope, button, [picture, target, sharing] { Share(*picture, target, sharing); });
    }

    const double gap = free / static_cast<double>(buttons.size() + 1);
    double x = gap;
    for (const ImagePtr& button : buttons) {
        button->setPlace(x, (room.height - button->height()) / 2);
        footer.addChild(button);
        x += button->width() + gap;
    }
}

}  // namespace game
