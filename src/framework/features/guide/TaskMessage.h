#pragma once

#include "framework/features/guide/MessageBase.h"

namespace game {

/// An idea what to play: a tap opens the activity that its id names.
class TaskMessage : public MessageBase {
public:
    using MessageBase::MessageBase;

    bool CanBeOffered() const override { return SceneToOpen() != NONE; }
    bool MessageClicked() override;

private:
    unsigned SceneToOpen() const;  // NONE: the app has no such activity
};

}  // namespace game
