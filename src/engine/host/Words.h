#pragma once

#include <filesystem>
#include <functional>
#include <map>
#include <string>

#include "engine/host/Host.h"

namespace engine {

/// What a program may be told as it starts, like "--seed 5": each with how it is set.
using Choices = std::map<std::string, std::function<void(const std::string& value)>, std::less<>>;

/// What was baked, beside the programs' folder, wherever they are started from.
std::filesystem::path builtContent();

/// Sets up the device by the command line: --content (else what was baked beside the program), --device,
/// --language, --storage, --debugger, and what only this program may be told. A wrong word is an Error.
void readWords(int count, char** words, Device& device, Choices choices = {});

}  // namespace engine
