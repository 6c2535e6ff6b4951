/*
 * Hands the rich label's script and asset functions to a module record, declared extern because a
 * const would otherwise stay local to this file.
 */
#include "core/module.h"

namespace assets {
void DescribeRichLabel();
}  // namespace assets
namespace script {
void ExposeRichLabel(lua_State* lua);
}  // namespace script

extern const core::Module ui_richtext_label_module{.expose = {script::ExposeRichLabel},
                                                   .describe = {assets::DescribeRichLabel}};
