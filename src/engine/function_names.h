#pragma once

#include <span>
#include <string>

namespace engine {

/// Returns the names of the functions in which these addresses lie, a line each; the module and the place in it where a
/// function has no name. Any thread may call.
std::string FunctionNames(std::span<void* const> addresses);

}  // namespace engine
