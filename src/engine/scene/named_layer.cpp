/*
 * Compares the name exactly with those of the enumerators; the first match wins.
 */
#include "engine/scene/named_layer.h"

#include "core/enum_names.h"
#include "engine/scene/layer.h"

int engine::NamedLayer(std::string_view name, int otherwise) {
  for (const auto& [each, number] : core::EnumNames<Layer>()) {
    if (each == name) return number;
  }
  return otherwise;
}
