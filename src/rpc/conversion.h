#pragma once

#include <optional>
#include <string>

#include "core/value.h"

namespace com::zemo {

/// The value as a T, however it travelled: numbers of every width into each other (fractions go to the nearest whole
/// number, a half to the even one), numbers, bools and their texts both ways. T is bool, an integer or floating type,
/// std::string (nil gives an empty one), std::optional<std::string> (nil gives none), core::List, core::Map or
/// core::Value (a copy).
/// Throws core::BadValue for a pairing that makes no sense, std::overflow_error for a number out of T's range and
/// std::invalid_argument for a text that is not a T.
template <class T>
T Convert(const core::Value& value);

}  // namespace com::zemo
