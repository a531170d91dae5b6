#pragma once

#ifdef __SANITIZE_ADDRESS__
#include <sanitizer/lsan_interface.h>
#endif

namespace engine {

/// The software driver and the bakery's synthesizer lose some memory as they start. No list of exceptions can
/// name where: the one's module is gone before the leak checker looks, the other's calls can't be traced
/// back. Around calls of them this leaves it out.
class ForeignLeaks {
public:
#ifdef __SANITIZE_ADDRESS__
    ForeignLeaks() { __lsan_disable(); }
    ~ForeignLeaks() { __lsan_enable(); }
#else
    ForeignLeaks() {}  // not unused, for the compiler
#endif
    ForeignLeaks(const ForeignLeaks&) = delete;
    ForeignLeaks& operator=(const ForeignLeaks&) = delete;
};

}  // namespace engine
