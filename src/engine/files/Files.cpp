#include "engine/files/Files.h"

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <cstdio>
#include <fstream>
#include <thread>

#include "engine/data/Text.h"
#include "engine/files/Disk.h"
#include "engine/life/Errors.h"

namespace engine {

namespace fs = std::filesystem;

namespace {

/// On the disk, not only on its way there.
bool sync(const fs::path& file) {
    const int number = ::open(file.c_str(), O_WRONLY);
    if (number < 0) return false;
    const bool synced = ::fsync(number) == 0;
    ::close(number);
    return synced;
}

bool makeFolderOf(const fs::path& file) {
    std::error_code problem;
    fs::create_directories(file.parent_path(), problem);
    if (problem) errno = problem.value();
    return !problem;
}

int threadsForReads() { return std::clamp(static_cast<int>(std::thread::hardware_concurrency()) - 1, 1, 4); }

}  // namespace

Files::Files(fs::path application, fs::path storage, fs::path cache)
    : folders_{std::move(application), std::move(storage), std::move(cache)}, workers_(threadsForReads()) {}

bool Files::exists(Folder folder, std::string_view path) const {
    const auto found = place(folder, path);
    return found && isThere(*found);
}

fs::path Files::full(Folder folder, std::string_view path) const {
    const auto found = place(folder, path);
    if (!found) throw Error("the path " + std::string(path) + " leaves its folder");
    return *found;
}

Read Files::text(Scope& scope, Folder folder, std::string_view path,
                 Callback<std::string, std::string> done) {
    const auto decode = [](const Bytes& bytes) {
        std::string text(bytes.begin(), bytes.end());
        return text.starts_with("\xEF\xBB\xBF") ? text.substr(3) : text;
    };
    return read<std::string>(scope, folder, path, decode, std::move(done));
}

Read Files::picture(Scope& scope, Folder folder, std::string_view path,
                    Callback<BitmapPtr, std::string> done) {
    const auto decode = [name = std::string(path)](const Bytes& bytes) {
        BitmapPtr picture = Bitmap::decode(bytes);
        if (!picture) throw Error("the file " + name + " is no picture");
        return picture;
    };
    return read<BitmapPtr>(scope, folder, path, decode, std::move(done));
}

std::function<std::optional<Bytes>()> Files::content(Folder folder, std::string_view path) const {
    return [file = place(folder, path), name = std::string(path)] {
        if (!file) throw Error("the path " + name + " leaves its folder");
        return contentOf(*file);
    };
}

bool Files::write(Folder folder, std::string_view path, std::span<const std::uint8_t> bytes) {
    const auto file = placeToWrite(folder, path);
    if (!file || !makeFolderOf(*file)) return false;
    const fs::path unfinished = file->parent_path() / ("." + file->filename().string() + ".part");
    std::ofstream out(unfinished, std::ios::binary | std::ios::trunc);
    out.write(reinterpret_cast<const char*>(bytes.data()), static_cast<std::streamsize>(bytes.size()));
    out.close();
    std::error_code problem;
    const bool whole = out && sync(unfinished);  // else a power cut could leave an empty one under that name
    if (whole) fs::rename(unfinished, *file, problem);
    if (whole && !problem) return date(*file), true;
    const int reason = problem ? problem.value() : errno;
    fs::remove(unfinished, problem);
    errno = reason;
    return false;
}

bool Files::append(Folder folder, std::string_view path, std::string_view text) {
    const auto file = placeToWrite(folder, path);
    if (!file || !makeFolderOf(*file)) return false;
    std::ofstream out(*file, std::ios::binary | std::ios::app);
    out << text;
    out.close();
    if (out) date(*file);
    return static_cast<bool>(out);
}

bool Files::remove(Folder folder, std::string_view path) {
    const auto file = placeToWrite(folder, path);
    std::error_code problem;
    return file && fs::remove(*file, problem);
}

std::vector<Files::Entry> Files::list(Folder folder, std::string_view path) const {
    const auto found = place(folder, path);
    return found ? entriesOf(*found) : std::vector<Entry>();
}

std::vector<Files::Entry> Files::entriesOf(const fs::path& folder) {
    std::vector<Entry> entries;
    std::error_code problem;
    if (!fs::is_directory(folder, problem)) return entries;
    for (const fs::directory_entry& entry : fs::directory_iterator(folder, problem)) {
        const std::string name = entry.path().filename().string();
        if (name.starts_with('.')) continue;  // unfinished, or the system's own
        struct stat about;
        if (::stat(entry.path().c_str(), &about) != 0) continue;
        entries.push_back({name, about.st_mtim.tv_sec * 1e3 + about.st_mtim.tv_nsec / 1e6});
    }
    std::sort(entries.begin(), entries.end(), [](const Entry& a, const Entry& b) { return a.name < b.name; });
    return entries;
}

std::optional<fs::path> Files::place(Folder folder, std::string_view path) const {
    std::vector<std::string> steps;
    for (const std::string& step : split(path, '/')) {
        if (step.empty() || step == ".") continue;
        if (step != "..") {
            steps.push_back(step);
        } else {
            if (steps.empty()) return std::nullopt;
            steps.pop_back();
        }
    }
    fs::path found = folders_[static_cast<std::size_t>(folder)];
    if (found.empty()) return std::nullopt;  // the host gave none
    for (const std::string& step : steps) found /= step;
    return found;
}

std::optional<fs::path> Files::placeToWrite(Folder folder, std::string_view path) const {
    auto found = place(folder, path);
    if (folder == Folder::application || !found || *found == place(folder, "")) return std::nullopt;
    return found;
}

void Files::date(const fs::path& file) const {
    if (!wallClock) return;
    double seconds = wallClock() / 1000;
    for (const Entry& other : entriesOf(file.parent_path()))
        if (other.name != file.filename()) seconds = std::max(seconds, other.changed / 1000 + 1);
    const timespec date{static_cast<time_t>(seconds), 0};  // a page tells no parts of a second
    ::utimensat(AT_FDCWD, file.c_str(), std::array{date, date}.data(), 0);
}

}  // namespace engine
