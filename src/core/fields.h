#pragma once

#include <concepts>
#include <cstdint>
#include <string_view>
#include <type_traits>

/// A record lists its fields once; copying, codecs and access by name follow from that list:
///
///   struct Slot {
///     int hero = 0;
///     std::vector<int> keys;
///
///     static void Fields(auto& self, auto&& field) {
///       field("hero", self.hero);
///       field("keys", self.keys);
///     }
///   };
///
/// A class that derives from a record begins with its base's fields: `Slot::Fields(self, field);`. Protocol messages
/// put the field's tag in front: field(1, "hero", self.hero).
namespace core {

struct IgnoreFields {
  void operator()(auto&&...) const {}
};

template <class T>
concept Record = requires(T& record) {
  std::remove_const_t<T>::Fields(record, IgnoreFields{});
};

namespace detail {
template <class Visit>
struct WithoutTag {
  Visit& visit;
  void operator()(std::string_view name, auto& member) const { visit(name, member); }
  void operator()(std::uint32_t, std::string_view name, auto& member, auto...) const { visit(name, member); }
};
}  // namespace detail

/// Calls visit(name, member) for each field, with and without a tag alike.
template <class T, class Visit>
void EachField(T& record, Visit&& visit) {
  std::remove_const_t<T>::Fields(record, detail::WithoutTag<std::remove_reference_t<Visit>>{visit});
}

}  // namespace core
