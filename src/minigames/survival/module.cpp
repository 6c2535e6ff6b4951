/*
 * Ties the survival game's script bindings and asset descriptions together in one module record.
 */
#include "core/module.h"

namespace assets {
void DescribeSurvivalGame();
}  // namespace assets
namespace script {
void ExposeSurvivalGame(lua_State* lua);
}  // namespace script

// Here too, extern gives the constant external linkage.
extern const core::Module minigames_survival_module{.expose = {script::ExposeSurvivalGame},
                                                    .describe = {assets::DescribeSurvivalGame}};
