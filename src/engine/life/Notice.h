#pragma once

#include "engine/life/Scope.h"

namespace engine {

/// Tells its listeners, in the order in which they came.
template <class... Args>
class Notice {
public:
    template <class Callback>  // may take fewer arguments than are told
    void listen(Scope& scope, Callback callback);
    void tell(Args... args);

    bool heard() const;
    void dropAll();
};

}  // namespace engine
