/*
 * Registers the functions that expose panels to Lua and describe them to the assets as one module.
 */
#include "core/module.h"

namespace assets {
void DescribePanels();
}  // namespace assets
namespace script {
void ExposePanels(lua_State* lua);
void ExposePanelParts(lua_State* lua);
}  // namespace script

// A namespace constant is local to its file unless declared extern.
extern const core::Module ui_module{.expose = {script::ExposePanels, script::ExposePanelParts},
                                    .describe = {assets::DescribePanels}};
