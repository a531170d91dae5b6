#pragma once

#include <filesystem>
#include <functional>
#include <string>
#include <vector>

#include "engine/life/Scope.h"
#include "engine/picture/Bitmap.h"

namespace engine {

enum class Folder { application, storage, cache };  // the first is read only

/// A read under way. Closed, or let go by its scope, it tells nothing.
class Read {
public:
    Read() = default;
    void close() const;
    bool busy() const;

    struct Job;
    explicit Read(std::shared_ptr<Job> job) : job_(std::move(job)) {}

private:
    std::shared_ptr<Job> job_;
};

/// The files of the app. Reads never end inside the call that starts them; they end in the order
/// in which they were asked for. Doubled slashes are one; a path can't leave its folder.
class Files {
public:
    struct Entry {
        std::string name;
        double changed;  // ms since 1970
    };

    Files(std::filesystem::path application, std::filesystem::path storage, std::filesystem::path cache);
    ~Files();

    bool exists(Folder folder, std::string_view path) const;
    std::filesystem::path full(Folder folder, std::string_view path) const;

    // Each tells its result, or an empty one and an error text.
    Read bytes(Scope& scope, Folder folder, std::string_view path,
               std::function<void(Bytes, std::string error)> done);
    Read text(Scope& scope, Folder folder, std::string_view path,
              std::function<void(std::string, std::string error)> done);
    Read picture(Scope& scope, Folder folder, std::string_view path,
                 std::function<void(BitmapPtr, std::string error)> done);

    // Storage and cache; false when it didn't work.
    bool write(Folder folder, std::string_view path,
               std::span<const std::uint8_t> bytes);  // makes missing folders
    bool append(Folder folder, std::string_view path, std::string_view text);
    bool remove(Folder folder, std::string_view path);
    std::vector<Entry> list(Folder folder, std::string_view path) const;

    // The loop's side.
    void deliver();    // what has ended, in the order asked for
    void finishAll();  // waits for the reads asked for before now
    int busy() const;

private:
    struct Jobs;
    std::unique_ptr<Jobs> jobs_;
};

}  // namespace engine
