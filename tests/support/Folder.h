#pragma once

#include <stdlib.h>

#include <filesystem>
#include <string>

namespace support {

/// A new folder that goes with the test.
struct TemporaryFolder {
    TemporaryFolder() {
        std::string name = (std::filesystem::temp_directory_path() / "dashway-test-XXXXXX").string();
        path = ::mkdtemp(name.data());
    }
    /// A copy: what an app that is killed now leaves in that one.
    explicit TemporaryFolder(const std::filesystem::path& other) : TemporaryFolder() {
        std::filesystem::copy(other, path, std::filesystem::copy_options::recursive);
    }
    ~TemporaryFolder() {
        std::error_code problem;
        std::filesystem::remove_all(path, problem);
    }
    TemporaryFolder(const TemporaryFolder&) = delete;
    TemporaryFolder& operator=(const TemporaryFolder&) = delete;

    std::filesystem::path path;
};

}  // namespace support
