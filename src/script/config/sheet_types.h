#pragma once

#include <span>
#include <string_view>

#include "script/config/lua_row.h"

namespace Game::Config {

/// Every sheet's class and every class of nested tables, ordered by name.
std::span<const script::RowType* const> RowTypes();
/// Several sheets may share a class: the number behind their name tells them apart, as in ConfJourneyNodeMap1. Null
/// when there is none of that name.
const script::RowType* FindRowType(std::string_view name);

}  // namespace Game::Config
