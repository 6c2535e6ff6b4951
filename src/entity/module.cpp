/*
 * Lists what the entity code hands to the core: functions that expose it to Lua and one that
 * describes its assets.
 */
#include "core/module.h"

namespace assets {
void DescribeEntity();
}  // namespace assets
namespace script {
void ExposeEntities(lua_State* lua);
void ExposeCharacters(lua_State* lua);
void ExposeLooks(lua_State* lua);
}  // namespace script

// A const at namespace scope is local to its source file unless it is declared extern.
extern const core::Module entity_module{
    .expose = {script::ExposeEntities, script::ExposeCharacters, script::ExposeLooks},
    .describe = {assets::DescribeEntity}};
