#pragma once

#include <string>
#include <string_view>

namespace script {

/// Why a script cannot be read, with its line: "State/StateMain.lua:7: '}' expected near 'foo'". Empty when it can.
std::string SyntaxError(const std::string& name, std::string_view text);

}  // namespace script
