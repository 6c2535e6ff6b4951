#pragma once

#include <algorithm>
#include <cstddef>
#include <cstdint>
#include <memory>
#include <string>
#include <typeinfo>
#include <vector>

#include "core/record_value.h"
#include "core/slab_memory.h"
#include "core/value.h"
#include "engine/math.h"
#include "engine/type_name.h"
#include "script/config/lua_data_info.h"

namespace script {

class LuaRow;

/// How readers hold a row, or a part of one. What they hold stays readable when the sheet is dropped.
template <class T>
using Row = std::shared_ptr<const T>;

/// A class of rows, as sheets are found by its name.
struct RowType {
  /// One column, for tools that go through them all.
  struct Entry {
    const char* name;
    const std::type_info* type;
    const RowType* element;  // the class of nested tables, or null; ...
    bool isList;             // ... in a list
    std::ptrdiff_t offset;
    FieldName* field;
    core::Value (*describe)(const void* column, FieldName& field);
  };

  std::string_view name;      // "ConfHero"
  std::string_view fullName;  // with its namespaces
  std::shared_ptr<LuaRow> (*make)();

  /// Returns them in the order of the class, the key first.
  std::vector<Entry> Columns() const;
  /// All columns of a row of this class, by name.
  core::Value Describe(const LuaRow& row) const;

  /// T must be among the sheets of a module: finding it there spares those who read a sheet compiling all its columns.
  template <class T>
  static const RowType& Of() {
    static const RowType& type = Named(engine::TypeName<T>());
    return type;
  }
  static const RowType& Named(std::string_view fullName);
};

/// A typed, read-only view of one table of the configuration: a row of a sheet, or a table nested in one. Each column
/// is read when it is first asked for, and then kept:
///
///   class ConfRace : public PBIEntitySheet {
///    public:
///     Column<std::string, "name"> name{this};
///     Column<std::vector<int>, "bonus"> bonus{this};
///   };
///
///   for (int bonus : race->bonus()) ...
class LuaRow {
 public:
  LuaRow() = default;
  LuaRow(const LuaRow&) = delete;
  LuaRow& operator=(const LuaRow&) = delete;

  void InitData(Reference table) { table_ = std::move(table); }
  void InitData(const LuaDataInfo& data) { table_ = data.table().Copy(); }
  const Reference& table() const { return table_; }
  /// Releases the table. Columns that were read keep their values, the others read as their defaults.
  void Dispose() { table_ = Reference(); }

 private:
  Reference table_;
};

template <class T>
inline constexpr RowType kRowType{engine::SimpleName<T>(), engine::TypeName<T>(), []() -> std::shared_ptr<LuaRow> {
                                    return std::allocate_shared<T>(core::SlabAllocator<T>());
                                  }};

/// Where the columns of a row under construction are listed; usually nowhere.
inline std::vector<RowType::Entry>* listing = nullptr;

// Each returns false, and reads nothing, when the row's table is gone.
template <class T>
bool ReadColumn(const Reference& row, FieldName& name, T& value) {
  return ReadValue(row, name, value);
}
template <class T>
bool ReadColumn(const Reference& row, FieldName& name, std::vector<T>& list) {
  const Reference table = ReadTable(row, name);
  std::vector<T> values(static_cast<std::size_t>(TableLength(table)));
  for (int i = 1; T & value : values) {
    ReadValue(table, i, value);
    ++i;
  }
  list = std::move(values);
  return row.state();
}
template <class E, class Key>
Row<E> ReadElement(const Reference& table, Key& key) {
  Reference nested = ReadTable(table, key);
  if (!nested.state()) return nullptr;
  auto element = std::make_shared<E>();
  element->InitData(std::move(nested));
  return element;
}
template <class E>
bool ReadColumn(const Reference& row, FieldName& name, Row<E>& element) {
  element = ReadElement<E>(row, name);
  return row.state();
}
template <class E>
bool ReadColumn(const Reference& row, FieldName& name, std::vector<Row<E>>& list) {
  const Reference table = ReadTable(row, name);
  list.resize(static_cast<std::size_t>(TableLength(table)));
  for (int i = 1; Row<E> & element : list) {
    element = ReadElement<E>(table, i);
    ++i;
  }
  return row.state();
}
bool ReadColumn(const Reference& row, FieldName& name, engine::Vector3& vector);

/// A text as a template argument.
template <std::size_t N>
struct Name {
  constexpr Name(const char (&text)[N]) { std::copy_n(text, N, this->text); }
  char text[N];
};

/// What columns of one type have in common, whatever their names are.
template <class T>
class AnyColumn {
 public:
  AnyColumn(const AnyColumn&) = delete;
  AnyColumn& operator=(const AnyColumn&) = delete;

 protected:
  AnyColumn(LuaRow* row, FieldName& field)
      : offset_(static_cast<std::uint16_t>(reinterpret_cast<char*>(this) - reinterpret_cast<char*>(row))) {
    if (listing) [[unlikely]]
      List(field);
  }
  const T& Value(FieldName& field) const {
    if (!read_) [[unlikely]]
      Read(field);
    return value_;
  }

 private:
  void Read(FieldName& field) const {
    const auto* row = reinterpret_cast<const LuaRow*>(reinterpret_cast<const char*>(this) - offset_);
    read_ = ReadColumn(row->table(), field, value_);
  }
  void List(FieldName& field) const;

  mutable T value_{};
  std::uint16_t offset_;  // in the row
  mutable bool read_ = false;
};

/// T is bool, int, float, std::string, a vector of int, float or std::string; Row<E> for a nested table, null when
/// there is none; a vector of Row<E>, null for entries that are no table; or engine::Vector3 for a table with x, y and
/// z.
template <class T, Name name>
class Column : public AnyColumn<T> {
 public:
  explicit Column(LuaRow* row) : AnyColumn<T>(row, field_) {}

  /// Throws core::BadValue when the table holds something else.
  const T& operator()() const { return this->Value(field_); }

 private:
  static inline constinit FieldName field_{name.text};
};

// --- Listing columns ------------------------------------------------------------------------------------------

template <class T>
core::Value DescribeColumn(const T& value) {
  return core::ToValue(value);
}
inline core::Value DescribeColumn(const std::string& text) {
  return text.empty() ? core::Value() : core::Value(text);  // scripts get nil for a missing text
}
template <class E>
core::Value DescribeColumn(const Row<E>& element) {
  return element ? kRowType<E>.Describe(*element) : core::Value();
}
template <class E>
core::Value DescribeColumn(const std::vector<Row<E>>& list) {
  core::List values;
  for (const Row<E>& element : list) values.push_back(DescribeColumn(element));
  return values;
}

template <class T>
struct ElementOf {
  static constexpr const RowType* kType = nullptr;
  static constexpr bool kIsList = false;
};
template <class E>
struct ElementOf<Row<E>> {
  static constexpr const RowType* kType = &kRowType<E>;
  static constexpr bool kIsList = false;
};
template <class E>
struct ElementOf<std::vector<Row<E>>> : ElementOf<Row<E>> {
  static constexpr bool kIsList = true;
};

template <class T>
void AnyColumn<T>::List(FieldName& field) const {
  listing->push_back({field.text, &typeid(T), ElementOf<T>::kType, ElementOf<T>::kIsList, offset_, &field,
                      [](const void* column, FieldName& name) {
                        return DescribeColumn(static_cast<const AnyColumn*>(column)->Value(name));
                      }});
}

}  // namespace script
