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
    std::ranges::sort(all, {}, &script::RowType::name);
    return all;
  }();
  return types;
}

const script::RowType* FindRowType(std::string_view name) {
  const auto types = RowTypes();
  const auto found = std::ranges::lower_bound(types, name, {}, &script::RowType::name);
  return found != types.end() && (*found)->name == name ? *found : nullptr;
}

}  // namespace Game::Config
