#pragma once

#include <span>
#include <string_view>

#include "engine/graphics/texture.h"
#include "engine/scene/component.h"
#include "engine/type_name.h"

/// Checks of what a component needs. One that lacks something is disabled, and the log says why.
class AssertUtil {
 public:
  static bool SupportsRenderTextures(const engine::Component& /*behaviour*/) { return true; }
  static bool SupportsRenderTextureFormats(engine::Component& behaviour,
                                           std::span<const engine::Texture::Format> formats);
  template <class T>
  static bool NotNull(engine::Component& behaviour, const engine::Ptr<T>& value, std::string_view fieldIdentifier) {
    if (!value) Missing(behaviour, fieldIdentifier, engine::SimpleName<T>());
    return static_cast<bool>(value);
  }

 private:
  static void Missing(engine::Component& behaviour, std::string_view field, std::string_view type);
};
