#include "framework/features/guide/GuideMessages.h"

#include "framework/base/utils/DebugLog.h"
#include "framework/base/utils/Random.h"
#include "framework/features/coins/ItemsCostManager.h"
#include "framework/features/guide/RewardMessage.h"
#include "framework/features/guide/TaskMessage.h"

namespace game {

GuideMessages::GuideMessages(const Xml& character, Bubble& bubble) {
    for (const Xml& content : character.children("bubble_content")) {
        const std::string type = content.attribute("type");
        for (const Xml& message : content.children("message")) {
            if (type == "task") {
                tasks_.push_back(std::make_unique<TaskMessage>(message, bubble));
            } else if (type == "reward") {
                rewards_.push_back(std::make_unique<RewardMessage>(message, bubble));
            } else if (type == "feedback") {
                feedback_.push_back(std::make_unique<FeedbackMessage>(message, bubble));
            } else {
                DebugLog("bubble_content: there are no messages of the type \"" + type + "\"");
                break;
            }
        }
    }
    OpenFreeTasks(nullptr);
}

void GuideMessages::OpenFreeTasks(const ItemsCostManager* costManager) {
    openTasks_.clear();
    for (const auto& task : tasks_)
        if (!costManager || costManager->IsFree(task->CostId())) openTasks_.push_back(task.get());
}

MessageBase* GuideMessages::NextTask() {
    if (!lastTask_ && !tasks_.empty() && tasks_[0]->CanBeOffered()) return lastTask_ = tasks_[0].get();
    std::vector<MessageBase*> choice = openTasks_;
    std::erase_if(choice, [](const MessageBase* task) { return !task->CanBeOffered(); });
    if (choice.size() > 1) std::erase(choice, lastTask_);
    if (choice.empty()) return nullptr;
    return lastTask_ = choice[Utils::RandomIndex(choice.size())];
}

MessageBase* GuideMessages::AnyOf(const List& messages) {
    return messages.empty() ? nullptr : messages[Utils::RandomIndex(messages.size())].get();
}

}  // namespace game
