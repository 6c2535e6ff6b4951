/*
 * Bundles the minigame's script bindings, asset classes and level sheet into one module. The two
 * functions are declared by hand, so they must match their definitions.
 */
#include "core/module.h"
#include "minigames/pachinko/pachinko_level.h"
#include "script/config/types_of.h"

namespace assets {
void DescribePachinko();
}  // namespace assets
namespace script {
void ExposePachinko(lua_State* lua);
}  // namespace script

// Without extern, a const at this scope would be visible in this file alone.
extern const core::Module minigames_pachinko_module{.expose = {script::ExposePachinko},
                                                    .describe = {assets::DescribePachinko},
                                                    .sheets = {Game::Config::TypesOf<Game::Config::ConfPachinkoLevel>}};
