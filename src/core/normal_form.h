#pragma once

#include <string>
#include <string_view>

namespace core {

/// True for a text that is surely in Unicode normalization form C, as nearly all are; false when Compose must look.
bool IsComposed(std::string_view utf8) noexcept;
/// The text in form C.
std::string Compose(std::string_view utf8);

}  // namespace core
