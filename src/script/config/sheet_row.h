#pragma once

#include "script/config/lua_row.h"

/// What the classes of configuration sheets derive from. A comment at a column names the sheet whose ids it holds, or
/// the enumeration whose numbers.
namespace Game::Config {

using script::Column;
using script::LuaRow;
using script::Row;

/// A row under a number.
class PBIEntitySheet : public LuaRow {
 public:
  Column<int, "id"> id{this};
};

/// A row under a name.
class PBSEntitySheet : public LuaRow {
 public:
  Column<std::string, "id"> id{this};
};

/// A module that is one record.
class PBEntityXml : public LuaRow {
 public:
  Column<std::string, "name"> name{this};
};

}  // namespace Game::Config
