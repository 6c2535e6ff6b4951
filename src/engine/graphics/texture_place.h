#pragma once

#include "engine/graphics/shader.h"

namespace engine {

/// Which part of its "_MainTex" a material shows: places in the picture are multiplied by `scale`, then moved by
/// `offset`. Shaders find both as "_MainTex_ST".
struct TexturePlace {
  Vector2 scale{1, 1}, offset;

  static TexturePlace Of(const Material& material) {
    static const ShaderName name("_MainTex_ST");
    const auto* const value = std::get_if<Vector4>(material.Find(name));
    return value ? TexturePlace{{value->x, value->y}, {value->z, value->w}} : TexturePlace();
  }
  void Give(Material& material) const {
    static const ShaderName name("_MainTex_ST");
    material.Set(name, Vector4{scale.x, scale.y, offset.x, offset.y});
  }
};

}  // namespace engine
