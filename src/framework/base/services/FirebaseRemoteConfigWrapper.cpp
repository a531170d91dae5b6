/*
 * Keeps track of the single wrapper: the constructor registers it, the destructor makes room for
 * another, and instance() throws while there is none.
 */
#include "framework/base/services/FirebaseRemoteConfigWrapper.h"

#include "engine/life/Errors.h"

namespace game {

namespace {

FirebaseRemoteConfigWrapper* theOne = nullptr;

}  // namespace

FirebaseRemoteConfigWrapper::FirebaseRemoteConfigWrapper() {
    // Throwing here leaves the first object registered, because the destructor doesn't run for one
    // whose constructor threw.
    if (theOne) {
        throw engine::Error(
            "FirebaseRemoteConfig was created earlier: there must be a single instance of it");
    }
    theOne = this;
}

FirebaseRemoteConfigWrapper::~FirebaseRemoteConfigWrapper() { theOne = nullptr; }

FirebaseRemoteConfigWrapper& FirebaseRemoteConfigWrapper::instance() {
    if (!theOne) {
        throw engine::Error(
            "Unexpected flow: FirebaseRemoteConfig doesn't exist. You need to create it before accessing "
            "instance getter!");
    }
    return *theOne;
}

}  // namespace game
