#include "script/config/sheet_types.h"

#include <algorithm>

#include "script/config/general_sheets.h"

namespace Game::Config {
namespace {

template <class... T>
constexpr std::array<const script::RowType*, sizeof...(T)> Types() {
  return {&script::RowType::Of<T>()...};
}

const auto kTypes = Types<ConfAtlasGroup, ConfCacheInfo, ConfCommonParam, ConfQualityInfos>();

}  // namespace

std::span<const script::RowType* const> RowTypes() {
  return kTypes;
}

const script::RowType* FindRowType(std::string_view name) {
  const auto found = std::ranges::lower_bound(kTypes, name, {}, &script::RowType::name);
  return found != kTypes.end() && (*found)->name == name ? *found : nullptr;
}

}  // namespace Game::Config
