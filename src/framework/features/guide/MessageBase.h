#pragma once

#include <string>
#include <vector>

#include "framework/Common.h"

namespace game {

class Bubble;
class Character;

/// What the guide has to say: a picture for its bubble, a speech and a gesture, from a `message` element.
class MessageBase {
public:
    MessageBase(const Xml& xml, Bubble& parentBubble) : xml_(xml), bubble_(parentBubble) {}
    MessageBase(const MessageBase&) = delete;
    MessageBase& operator=(const MessageBase&) = delete;
    virtual ~MessageBase() = default;

    std::string Name() const { return xml_.attribute("name"); }
    std::string Id() const { return xml_.attribute("id"); }
    std::string CostId() const { return xml_.attribute("cost_id"); }
    std::string TextureName() const { return xml_.attribute("texture_name"); }
    std::string AnimationName() const { return xml_.attribute("animation_name"); }
    std::vector<std::string> Sounds() const { return split(xml_.attribute("sound"), ','); }

    virtual bool CanBeOffered() const { return true; }

    void Show(const AtlasPtr& atlas, bool animate = true, Character* character = nullptr);
    void Hide(bool animate = true);
    bool isShown() const { return isShown_; }

    virtual bool TakesTaps() const { return true; }
    virtual bool MessageClicked() { return false; }  // true: the state machine is to pause

protected:
    virtual void InitMessageSprite(const TexturePtr& texture, Container& content);

    const Xml& xml() const { return xml_; }
    const Bubble& bubble() const { return bubble_; }

private:
    const Xml xml_;
    Bubble& bubble_;
    const ContainerPtr content_ = std::make_shared<Container>();
    bool isShown_ = false;
};

/// Praise for a task that was done: it is only looked at and heard.
using FeedbackMessage = MessageBase;

}  // namespace game
