/*
 * Describes the module to the core: the function that exposes it to Lua, and one that resets two
 * key caches.
 */
#include "core/module.h"

#include "local_service/rules/formula_attr.h"
#include "local_service/scene_manager.h"

namespace script {
void ExposeLocalService(lua_State* lua);
}  // namespace script

static void ForgetKeys() {
  Game::LocalService::CFormulaAttr::cacheConfPropertyIntKeys.reset();
  Game::LocalService::CSceneManager::cacheConfHaloIntKeys.reset();
}

extern const core::Module local_service_module{.expose = {script::ExposeLocalService}, .clear = ForgetKeys};
