#pragma once

#ifdef __SANITIZE_ADDRESS__
#include <sanitizer/lsan_interface.h>
#endif

namespace engine {

/// The software driver loses some memory as it starts, in a module that is gone before the leak checker
/// looks: no list of exceptions can name it. Around calls of the driver this leaves it out.
class DriverLeaks {
public:
#ifdef __SANITIZE_ADDRESS__
    DriverLeaks() { __lsan_disable(); }
    ~DriverLeaks() { __lsan_enable(); }
#else
    DriverLeaks() {}  // not unused, for the compiler
#endif
    DriverLeaks(const DriverLeaks&) = delete;
    DriverLeaks& operator=(const DriverLeaks&) = delete;
};

}  // namespace engine
