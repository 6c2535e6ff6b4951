/*
 * Merges the row classes of all modules into one list, built at the first call and kept, and looks
 * classes up there by name.
 */
#include "script/config/sheet_types.h"

#include <algorithm>
#include <vector>

#include "core/module.h"

namespace Game::Config {

std::span<const script::RowType* const> RowTypes() {
  static const std::vector<const script::RowType*> types = [] {
    std::vector<const script::RowType*> all;
    for (const auto& [folder, module] : core::Modules()) {
      for (const auto sheets : module.sheets) all.insert(all.end(), sheets().begin(), sheets().end());
    }
    // The binary search in FindRowType relies on this order.
    std::ranges::sort(all, {}, &script::RowType::name);
    return all;
  }();
  return types;
}

const script::RowType* FindRowType(std::string_view name) {
  const auto types = RowTypes();
  const auto found = std::ranges::lower_bound(types, name, {}, &script::RowType::name);
  if (found != types.end() && (*found)->name == name) return *found;
  // Reached only without an exact match: ConfAction12 is retried as ConfAction, and a name of
  // digits alone becomes empty, which ends the recursion.
  const std::string_view plain = name.substr(0, name.find_last_not_of("0123456789") + 1);
  return plain == name ? nullptr : FindRowType(plain);
}

}  // namespace Game::Config
