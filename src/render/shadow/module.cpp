/*
 * Registers ShadowRender with the asset classes through a module.
 */
#include "core/module.h"
#include "assets/class.h"
#include "render/shadow/shadow_render.h"

extern const core::Module render_shadow_module{.describe = {assets::Classes::Add<ShadowRender>}};
