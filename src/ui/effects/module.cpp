/*
 * Gathers the functions that expose and describe these effects in one constant; `extern` gives it
 * external linkage.
 */
#include "core/module.h"

namespace assets {
void DescribeWidgetEffects();
}  // namespace assets
namespace script {
void ExposeWidgetEffects(lua_State* lua);
}  // namespace script

extern const core::Module ui_effects_module{.expose = {script::ExposeWidgetEffects},
                                            .describe = {assets::DescribeWidgetEffects}};
