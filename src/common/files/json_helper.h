#pragma once

#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

#include "core/record_value.h"
#include "rpc/json.h"

namespace Game::Common::Utils {

/// Lists of records as JSON texts of the form {"Items":[...]}.
class JsonHelper {
 public:
  /// Empty without that member. Throws for what is no JSON object, or holds something else.
  template <class T>
  static std::vector<T> FromJson(std::string_view json) {
    std::vector<T> items;
    const core::Map wrapper = com::zemo::common::Json::ParseObject(json);
    const core::Value* const found = wrapper.Find("Items");
    if (found && !core::FromValue(*found, items)) throw std::invalid_argument("the items are of another kind");
    return items;
  }
  template <class T>
  static std::string ToJson(const std::vector<T>& array, bool prettyPrint = false) {
    core::Map wrapper;
    wrapper.Insert("Items", core::ToValue(array));
    const std::string json = com::zemo::common::Json::ToString(core::Value(std::move(wrapper)));
    return prettyPrint ? Indent(json) : json;
  }
  /// Writes one member or element a line.
  static std::string Indent(std::string_view json);
};

}  // namespace Game::Common::Utils
