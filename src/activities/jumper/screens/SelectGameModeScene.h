#pragma once

#include "activities/jumper/JumperGameInfo.h"

namespace game::jumper {

enum class Mode { sleepy, jumpy };  // level by level; without end

/// The first screen: a window into each mode, with the penguin as it will be there and the child's record.
class SelectGameModeScene : public Container {
public:
    SelectGameModeScene(const JumperGameInfo& info, std::function<void(Mode)> onChosen);

private:
    Rect AddWindow(Mode mode, double y);
    void AddNight(const Rect& panel);
    Rect AddStands(const Rect& window);  // answers the lowest
    void AddWaitingPenguin(const Rect& stand);
    void AddBouncingPenguin(const Rect& stand);
    void AddPenguin(Mode mode, const ImagePtr& penguin, const Rect& stand);
    void AddPlayButton(Mode mode, Point centre);
    void AddStats(const Rect& panel, int number, const char* title);
    void AddChoice(Mode mode, const DisplayPtr& part);

    const JumperGameInfo& info_;
    const std::function<void(Mode)> onChosen_;
};

}  // namespace game::jumper
