#include "core/module.h"

namespace assets {
void DescribeUi();
}  // namespace assets
namespace script {
void ExposeWidgets(lua_State* lua);
void ExposeControls(lua_State* lua);
}  // namespace script

extern const core::Module engine_ui_module{.expose = {script::ExposeWidgets, script::ExposeControls},
                                           .describe = {assets::DescribeUi}};
