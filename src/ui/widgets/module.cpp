#include "core/module.h"

#include "common/state/manager_steps.h"
#include "ui/widgets/guide_update.h"

namespace script {
void ExposeNotices(lua_State* lua);
}  // namespace script

extern const core::Module ui_widgets_module{.expose = {script::ExposeNotices},
                                            .start = Game::Common::Create<Game::Common::GuideUpdate>};
