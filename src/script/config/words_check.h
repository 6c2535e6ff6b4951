#pragma once

#include <map>
#include <string>
#include <string_view>

#include "core/value.h"

namespace script {

class LuaState;
using Sheets = std::map<std::string, core::Map>;  // their rows, by the sheets' names

/// Looks for what a description takes from the sheets, as GameLogic/Common/Words.lua does: "{keep_time}" in `row`,
/// which the fault calls `name`, and "{ConfAction.1.damage_act1%}" in any sheet. Throws assets::BadText for what is not
/// there.
void CheckWords(std::string_view words, const core::Map& row, const std::string& name, const Sheets& sheets);

/// Looks through the translations in a folder: what one has in braces must be in the English text, too. Returns what is
/// wrong, a line each.
std::string CheckTranslations(LuaState& lua, const std::string& folder);

}  // namespace script
