#pragma once

#include <map>
#include <string>
#include <string_view>

namespace Game::Utility {

/// The commands that were sent, by their first words.
using CommandHistory = std::map<std::string, std::string>;

constexpr std::size_t kMostCommands = 4096, kLongestCommand = 4096;  // what a history may hold; bytes

/// Reads one serialized hash table of texts, as MS-NRBF has them. Throws std::invalid_argument for a file with anything
/// else.
CommandHistory ParseHistory(std::string_view file);
std::string FormatHistory(const CommandHistory& history);

}  // namespace Game::Utility
