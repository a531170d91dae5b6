#include "engine/host/Memory.h"

#include <unistd.h>
#ifdef __GLIBC__
#include <malloc.h>
#endif

#include <cstdlib>
#include <filesystem>
#include <fstream>

namespace engine {

void useLargePages([[maybe_unused]] char** words) {
#ifdef __GLIBC__
    if (std::getenv("GLIBC_TUNABLES")) return;  // it has begun again, or somebody wishes something else
    std::error_code problem;
    const auto program = std::filesystem::read_symlink("/proc/self/exe", problem);
    if (problem || setenv("GLIBC_TUNABLES", "glibc.malloc.hugetlb=1", 0) != 0) return;
    execv(program.c_str(), words);  // returns only when it fails: then all goes on as it was
#endif
}

double residentBytes() {
    long all = 0, resident = 0;
    std::ifstream("/proc/self/statm") >> all >> resident;
    return static_cast<double>(resident) * static_cast<double>(sysconf(_SC_PAGESIZE));
}

void returnBigBlocks() {
#ifdef __GLIBC__
    mallopt(M_MMAP_THRESHOLD, 1 << 20);
#endif
}

void returnSmallBlocks() {
#ifdef __GLIBC__
    malloc_trim(0);
#endif
}

}  // namespace engine
