#pragma once

#include <cstddef>
#include <cstdint>
#include <string_view>
#include <type_traits>
#include <vector>

#include "core/fields.h"

namespace core {

/// The fields of a class as data. A loop over them is compiled once, where a visitor is compiled anew for each record:
/// take it for all that need not be as quick as a codec. `Use` says what is done with a field, and makes itself for
/// each type of fields:
///
///   struct Printer {
///     void (*print)(const void* field);
///
///     template <class F>
///     static constexpr Printer For() { return {[](const void* field) { Print(*static_cast<const F*>(field)); }}; }
///   };
///   for (const auto& field : core::FieldTable<Printer>::Of(record)) field.use->print(field.In(&record));
template <class Use>
class FieldTable {
 public:
  struct Field {
    std::string_view name;
    std::ptrdiff_t offset;
    const Use* use;

    void* In(void* record) const { return static_cast<char*>(record) + offset; }
    const void* In(const void* record) const { return static_cast<const char*>(record) + offset; }
  };

  /// Any record shows where the fields lie in those of its class; without a list of fields the table is empty. Offsets
  /// count from `start`, which is the record or a base of it.
  template <class T, class Start>
  static const FieldTable& Of(T& any, const Start& start) {
    static const FieldTable table(any, &start);
    return table;
  }
  template <class T>
  static const FieldTable& Of(T& any) {
    return Of(any, any);
  }

  auto begin() const { return fields_.begin(); }
  auto end() const { return fields_.end(); }
  std::size_t size() const { return fields_.size(); }

 private:
  template <class F>
  static constexpr Use kUse = Use::template For<F>();

  struct Adder {
    FieldTable& table;
    const void* start;
    template <class F>
    void operator()(std::string_view name, F& field) const {
      table.Add(name, static_cast<const char*>(static_cast<const void*>(&field)) - static_cast<const char*>(start),
                &kUse<std::remove_const_t<F>>);
    }
    template <class F>
    void operator()(std::uint32_t, std::string_view name, F& field, auto...) const {
      (*this)(name, field);
    }
  };

  template <class T>
  FieldTable(T& any, const void* start) {
    if constexpr (Record<T>) {
      const Adder add{*this, start};
      T::Fields(any, add);
    }
  }
  [[gnu::noinline]] void Add(std::string_view name, std::ptrdiff_t offset, const Use* use) {
    fields_.push_back({name, offset, use});
  }

  std::vector<Field> fields_;
};

}  // namespace core
