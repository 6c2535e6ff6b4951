/*
 * Finds row classes by full name and turns their columns into descriptions for tools. Describe
 * builds on Columns, which gets its list by constructing a throwaway row.
 */
#include "script/config/lua_row.h"

#include "script/config/sheet_types.h"

namespace script {

const RowType& RowType::Named(std::string_view fullName) {
  for (const RowType* type : Game::Config::RowTypes()) {
    if (type->fullName == fullName) return *type;
  }
  throw std::logic_error("no module.cpp names " + std::string(fullName) + " among its sheets");
}

std::vector<RowType::Entry> RowType::Columns() const {
  std::vector<Entry> columns;
  // While this is set, the constructor of a column adds itself to the list. It must be reset
  // afterwards, or later rows would write to a dead vector.
  listing = &columns;
  make();
  listing = nullptr;
  return columns;
}

core::Value RowType::Describe(const LuaRow& row) const {
  core::Map columns;
  for (const Entry& column : Columns()) {
    columns.Insert(column.name, column.describe(reinterpret_cast<const char*>(&row) + column.offset, *column.field));
  }
  return columns;
}

bool ReadColumn(const Reference& row, FieldName& name, engine::Vector3& vector) {
  const Reference table = ReadTable(row, name);
  const auto read = [&](const char* key, float& part) { ReadValue(table, key, part); };
  read("x", vector.x);
  read("y", vector.y);
  read("z", vector.z);
  // A missing vector in a live row counts as read.
  return row.state();
}

}  // namespace script
