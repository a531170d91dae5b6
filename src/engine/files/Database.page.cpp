#include "engine/files/Database.h"

#include <emscripten.h>

#include <fstream>
#include <iterator>

#include "engine/data/Encoding.h"

// On a browser's page all rows are one small file, which the page keeps like the others beside it:
// tools/page/kept.js.

namespace engine {

namespace {

std::filesystem::path home;  // a page has one database
Value stores;                 // each a map of its rows

/// None when the file is damaged: it begins anew, else nothing would ever be kept again.
Value storesInFile() {
    std::ifstream in(home, std::ios::binary);
    const std::string bytes(std::istreambuf_iterator<char>(in), {});
    try {
        return decoded(bytes).asMap();
    } catch (const Error&) {
        return Value::map();
    }
}

// clang-format off
EM_JS(int, copyProblem, (char* to, int room), {
    return new TextEncoder().encodeInto(Module.keepingFails, HEAPU8.subarray(to, to + room)).written;
});
// clang-format on

/// The browser takes it a little later. What it doesn't take is tried again and again, and told by the next
/// call.
void tellWhatIsWrong() {
    char problem[200];
    if (const int length = copyProblem(problem, sizeof problem)) throw Error(std::string(problem, length));
}

}  // namespace

Database::Database(const std::filesystem::path& file, int) : Database() {
    tellWhatIsWrong();
    home = file;
}

Database::~Database() = default;

void Database::read(const Reader& row) {
    const Value found = storesInFile();
    for (const auto& [store, values] : found.asMap())
        for (const auto& [key, value] : values.asMap())
            row(std::get<std::string>(store), std::get<std::string>(key), value.toText());
}

void Database::change(const std::function<void()>& puts) {
    stores = storesInFile();
    puts();
    const std::string bytes = encoded(stores);  // before the file is emptied: this may fail
    std::ofstream(home, std::ios::binary) << bytes;
    std::filesystem::last_write_time(home, std::filesystem::file_time_type::clock::now());  // it is whole
    tellWhatIsWrong();
}

void Database::put(std::string_view store, std::string_view key, std::string_view value) {
    Value& values = stores.asMap()[std::string(store)];
    if (values.missing()) values = Value::map();
    values.set(std::string(key), value);
}

void Database::drop(std::string_view store, std::string_view key) {
    stores[std::string(store)].set(std::string(key), {});
}

void Database::settle() { tellWhatIsWrong(); }

void Database::salvage(const std::filesystem::path&, const Reader&) noexcept {}

}  // namespace engine
