#pragma once

#include <array>
#include <filesystem>
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "engine/files/Workers.h"
#include "engine/picture/Bitmap.h"

namespace engine {

enum class Folder { application, storage, cache };  // the first is read only

/// The files of the app. Reads never end inside the call that starts them; they end in the order
/// in which they were asked for. Doubled slashes are one; a path can't leave its folder.
class Files {
public:
    struct Entry {
        std::string name;
        double changed;  // ms since 1970
    };

    Files(std::filesystem::path application, std::filesystem::path storage, std::filesystem::path cache);

    /// The host's, in ms since 1970: dates what is written. If it was set back, a file is still dated after
    /// the others in its folder.
    std::function<double()> wallClock;

    bool exists(Folder folder, std::string_view path) const;
    std::filesystem::path full(Folder folder, std::string_view path) const;  // an error outside the folder

    // Each tells its result and "", or an empty one and the error.
    Read text(Scope& scope, Folder folder, std::string_view path, Callback<std::string, std::string> done);
    Read picture(Scope& scope, Folder folder, std::string_view path, Callback<BitmapPtr, std::string> done);

    /// For other kinds of files. `decode` runs, and goes, on another thread: what it throws is the error.
    template <class Result>
    Read read(Scope& scope, Folder folder, std::string_view path, std::function<Result(Bytes)> decode,
              Callback<Result, std::string> done);

    // Storage and cache; false when it didn't work: `errno` then holds the disk's reason. Missing folders are
    // made, and a file is written whole or not at all.
    bool write(Folder folder, std::string_view path, std::span<const std::uint8_t> bytes);
    bool append(Folder folder, std::string_view path, std::string_view text);
    bool remove(Folder folder, std::string_view path);
    std::vector<Entry> list(Folder folder, std::string_view path) const;  // by name; empty without a folder

    // The loop's side.
    void deliver() { workers_.deliver(); }      // what has ended, in the order asked for
    void finishAll() { workers_.finishAll(); }  // waits for the reads asked for before now
    int busy() const { return workers_.busy(); }

private:
    std::optional<std::filesystem::path> place(Folder folder, std::string_view path) const;
    std::optional<std::filesystem::path> placeToWrite(Folder folder, std::string_view path) const;
    static std::vector<Entry> entriesOf(const std::filesystem::path& folder);
    void date(const std::filesystem::path& file) const;
    std::function<std::optional<Bytes>()> content(Folder folder, std::string_view path) const;

    std::array<std::filesystem::path, 3> folders_;
    Workers workers_;
};

template <class Result>
Read Files::read(Scope& scope, Folder folder, std::string_view path, std::function<Result(Bytes)> decode,
                 Callback<Result, std::string> done) {
    auto result = std::make_shared<Result>();
    return workers_.start(
        scope,
        [result, decode = std::move(decode), read = content(folder, path)] {
            std::optional<Bytes> bytes = read();
            if (bytes) *result = decode(std::move(*bytes));
            return bytes.has_value();
        },
        [result, done = std::move(done)](std::string error) {
            if (done) done(std::move(*result), std::move(error));
        });
}

}  // namespace engine
