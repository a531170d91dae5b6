#include "engine/display/Keys.h"

#include <utility>

namespace engine {

void Keys::listen(Scope& scope, int priority, Callback<Key&> callback) {
    // One that comes while a key is told waits for the next: a dialog opened by the back key stays open.
    listeners_[priority].listen(scope, [this, since = told_, callback = std::move(callback)](Key& key) {
        if (!key.consumed && since != told_) callback(key);
    });
}

void Keys::tell() {
    for (Key& key : std::exchange(waiting_, {})) {
        ++told_;
        for (auto& [priority, notice] : listeners_) notice.tell(key);
    }
}

}  // namespace engine
