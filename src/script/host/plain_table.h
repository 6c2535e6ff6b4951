#pragma once

#include <string_view>

struct lua_State;

namespace script {

/// Pushes the function of a text that only names or returns a table of constants, as most sheets do, without compiling
/// it; the function can run once. Returns false, and pushes nothing, for any other text, also for a faulty one:
///
///   ConfRace = {
///     keys = {1},
///     [1] = {id = 1, name = "Folk", bonus = {0.5, -2}},  -- more than half of them
///   }
bool PushPlainTable(lua_State* lua, std::string_view text);

}  // namespace script
