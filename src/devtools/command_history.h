#pragma once

#include <map>
#include <string>
#include <string_view>

namespace Game::Utility {

/// The commands that were sent, by their first words.
using CommandHistory = std::map<std::string, std::string>;

constexpr std::size_t kMostCommands = 4096, kLongestCommand = 4096;  // what a history may hold; bytes

/// Its file is one serialized hash table of texts, as MS-NRBF has them; files with anything else are refused. Reading
/// throws std::invalid_argument for those.
CommandHistory ParseHistory(std::string_view file);
std::string FormatHistory(const CommandHistory& history);

}  // namespace Game::Utility
