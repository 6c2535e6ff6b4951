#pragma once

#include <string_view>

#include "core/value.h"

namespace script {

/// Calls a script function by its path, with arguments that are only known at run time. False, and nothing happens,
/// when there is no such function; what fails inside it is logged.
bool CallIfPresent(std::string_view path, const core::List& arguments);

}  // namespace script
