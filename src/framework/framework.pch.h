// What nearly every file above the engine uses, compiled once a floor. Files include what they need all the
// same.
#include "framework/activity/AnimationInterface.h"
#include "framework/dialogs/Dialog.h"
#include "framework/game/GameBase.h"
#include "framework/utils/Utils.h"
