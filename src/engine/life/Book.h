#pragma once

#include "engine/life/Kept.h"

namespace engine {

/// What is kept for a scope, and the books of the scopes within it.
struct Scope::Book : Link {
    Link things;
    Link inner;

    bool empty() const;  // the inner ones' too
    void end();
};

}  // namespace engine
