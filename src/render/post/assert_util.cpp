/*
 * Disables a component whose needs aren't met and logs the reason. The format check stops at the
 * first format that the graphics chip can't draw into, so the log names just that one; an empty
 * list passes.
 */
#include "render/post/assert_util.h"

#include "common/log/game_debug_log.h"
#include "engine/graphics/gpu.h"
#include "engine/scene/scene_object.h"

using Game::Common::GameDebugLog;

bool AssertUtil::SupportsRenderTextureFormats(engine::Component& behaviour,
                                              std::span<const engine::Texture::Format> formats) {
  // Indexed by the number of the format, so the order must follow the values of
  // engine::Texture::Format, and a format added there needs its name here.
  static constexpr const char* kNames[] = {"ARGB32", "R8", "ARGBHalf", "RHalf", "RG16", "RFloat"};
  for (const engine::Texture::Format format : formats) {
    if (engine::Gpu::DrawsInto(format)) continue;
    behaviour.SetEnabled(false);
    GameDebugLog::LogError(std::string("Platform does not support RenderTexture Format '") +
                           kNames[static_cast<int>(format)] + "'.");
    return false;
  }
  return true;
}

void AssertUtil::Missing(engine::Component& behaviour, std::string_view field, std::string_view type) {
  behaviour.SetEnabled(false);
  GameDebugLog::LogError("Component '" + behaviour.object().name + "' requires that the field or property '" +
                         std::string(field) + "' of type '" + std::string(type) + "' not be null.");
}
