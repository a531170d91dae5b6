/*
 * Mirrors a baked folder as real directories filled with links, so that a test can spoil single
 * files while the baked ones stay as they are. Harming, renaming and healing all begin with the
 * baked bytes, so changes to one file don't add up: the last one holds. The copy goes with the
 * object.
 */
#pragma once

#include <fstream>
#include <random>

#include "tests/support/Folder.h"

namespace support {

/// A copy of baked content in which files can be harmed, and healed again.
class HarmedContent {
public:
    enum Harm { missing, cut, noisy };

    // Canonical, thus absolute: a relative link target would be looked up from the temporary
    // folder.
    explicit HarmedContent(const std::filesystem::path& baked) : baked_(std::filesystem::canonical(baked)) {
        for (const auto& entry : std::filesystem::recursive_directory_iterator(baked_)) {
            const auto place = copy_.path / entry.path().lexically_relative(baked_);
            if (entry.is_directory())
                std::filesystem::create_directory(place);
            else
                std::filesystem::create_symlink(entry.path(), place);
        }
    }
    const std::filesystem::path& folder() const { return copy_.path; }

    // Files are named from the global assets' folder.
    void harm(const std::string& file, Harm harm) const {
        std::string bytes = read(file);
        std::filesystem::remove(copy_.path / GLOBAL / file);
        // Seeded alike at each call, so the same file gets the same noise in every run. Its length
        // stays.
        std::minstd_rand noise;
        if (harm == cut) bytes.resize(bytes.size() / 2);
        if (harm == noisy)
            for (char& byte : bytes) byte = static_cast<char>(noise());
        if (harm != missing) write(file, bytes);
    }
    void rename(const std::string& file, const std::string& word, const std::string& other) const {
        std::string text = read(file);
        // Goes on behind the inserted text, so a replacement that contains the word isn't replaced
        // again.
        for (std::size_t at = 0; (at = text.find(word, at)) != std::string::npos; at += other.size())
            text.replace(at, word.size(), other);
        write(file, text);
    }
    void heal(const std::string& file) const { write(file, read(file)); }

private:
    static constexpr auto GLOBAL = "assets/global";

    std::string read(const std::string& file) const {
        std::string bytes(std::filesystem::file_size(baked_ / GLOBAL / file), 0);
        std::ifstream(baked_ / GLOBAL / file, std::ios::binary).read(bytes.data(), std::ssize(bytes));
        return bytes;
    }
    void write(const std::string& file, const std::string& bytes) const {
        // Without this, opening the file for writing would follow the link and overwrite the baked
        // content.
        std::filesystem::remove(copy_.path / GLOBAL / file);  // a link to the baked one
        std::ofstream(copy_.path / GLOBAL / file, std::ios::binary) << bytes;
    }

    const std::filesystem::path baked_;
    const TemporaryFolder copy_;
};

}  // namespace support
