/*
 * Registers the common part with the core: what it exposes to Lua, what it describes of its
 * assets, and the language cache it empties on clearing.
 */
#include "core/module.h"

#include "common/common_utils.h"

namespace assets {
void DescribeCommon();
}  // namespace assets
namespace script {
void ExposeObjects(lua_State* lua);
void ExposeCommon(lua_State* lua);
void ExposeSettings(lua_State* lua);
void ExposeScriptPool(lua_State* lua);
}  // namespace script

// Without extern, a const at namespace scope would be invisible to other source files.
extern const core::Module common_module{
    .expose = {script::ExposeObjects, script::ExposeCommon, script::ExposeSettings, script::ExposeScriptPool},
    .describe = {assets::DescribeCommon},
    .clear = [] { Game::Common::CommonUtils::cacheLanguageId.clear(); }};
