/*
 * Copies pointers over the current settings' list; the textures themselves are not copied.
 */
#include "render/environment/lightmap_control.h"

#include "engine/graphics/render_settings.h"

void LightmapControl::UseLightMap(const Textures& textures) {
  Textures& shown = engine::RenderSettings::current().lightmaps;
  if (textures.size() == shown.size()) shown = textures;
}
