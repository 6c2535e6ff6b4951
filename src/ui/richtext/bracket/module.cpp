#include "core/module.h"

namespace script {
void ExposeMarkedTexts(lua_State* lua);
}  // namespace script

extern const core::Module ui_richtext_bracket_module{.expose = {script::ExposeMarkedTexts}};
