/*
 * Hands the pinball game's script bindings, class descriptions and layout sheet to the core in one
 * record.
 */
#include "core/module.h"
#include "minigames/pinball/pinball_layout.h"
#include "script/config/types_of.h"

namespace assets {
void DescribePinball();
}  // namespace assets
namespace script {
void ExposePinball(lua_State* lua);
}  // namespace script

// A const at namespace scope has internal linkage unless extern is spelled out.
extern const core::Module minigames_pinball_module{.expose = {script::ExposePinball},
                                                   .describe = {assets::DescribePinball},
                                                   .sheets = {Game::Config::TypesOf<Game::Config::ConfPinballLayout>}};
