/*
 * Registers this directory's script bindings and type descriptions with the engine, and has
 * GuideUpdate created at the start.
 */
#include "core/module.h"

#include "common/state/manager_steps.h"
#include "ui/widgets/guide_update.h"

namespace assets {
void DescribeGameWidgets();
}  // namespace assets
namespace script {
void ExposeNotices(lua_State* lua);
void ExposeGameWidgets(lua_State* lua);
}  // namespace script

// A const at namespace scope is local to its source file unless it is declared extern.
extern const core::Module ui_widgets_module{.expose = {script::ExposeNotices, script::ExposeGameWidgets},
                                            .describe = {assets::DescribeGameWidgets},
                                            .start = Game::Common::Create<Game::Common::GuideUpdate>};
