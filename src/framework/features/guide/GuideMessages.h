#pragma once

#include <memory>
#include <vector>

#include "framework/features/guide/MessageBase.h"

namespace game {

class ItemsCostManager;

/// All messages of the guide, from the `bubble_content` children of its element, and which comes next.
class GuideMessages {
public:
    GuideMessages(const Xml& character, Bubble& bubble);

    /// Only tasks that it reports free are drawn from now on; none: all.
    void OpenFreeTasks(const ItemsCostManager* costManager);

    // None when there is nothing of that kind to offer.
    MessageBase*
    NextTask();  // the first one first; then any open one, not twice running if there is a choice
    MessageBase* AnyReward() const { return AnyOf(rewards_); }
    MessageBase* AnyFeedback() const { return AnyOf(feedback_); }

private:
    using List = std::vector<std::unique_ptr<MessageBase>>;
    static MessageBase* AnyOf(const List& messages);

    List tasks_, rewards_, feedback_;
    std::vector<MessageBase*> openTasks_;
    MessageBase* lastTask_ = nullptr;
};

}  // namespace game
