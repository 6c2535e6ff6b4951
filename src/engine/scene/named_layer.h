#pragma once

#include <string_view>

namespace engine {

/// The number of the layer of that name; `otherwise` when there is none.
int NamedLayer(std::string_view name, int otherwise);
/// The layer of that number. Scripts may give any.
constexpr int NumberedLayer(int number) {
  return number & 31;
}

}  // namespace engine
