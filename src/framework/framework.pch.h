// What nearly every file above the engine uses, compiled once a floor. Files include what they need all the
// same.
#include "framework/base/utils/Random.h"
#include "framework/features/activity/AnimationInterface.h"
#include "framework/screens/scenes/GameBase.h"
#include "framework/stage/dialogs/Dialog.h"
#include "framework/stage/display/Display.h"
