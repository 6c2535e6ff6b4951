/*
 * Bundles the script bindings, asset descriptions and start function of marked texts into one
 * module record.
 */
#include "core/module.h"

#include "ui/richtext/bracket/rich_text_assets.h"

namespace assets {
void DescribeMarkedTexts();
}  // namespace assets
namespace script {
void ExposeMarkedTexts(lua_State* lua);
}  // namespace script

// Without extern, a const at namespace scope would be visible in this file alone.
extern const core::Module ui_richtext_bracket_module{
    .expose = {script::ExposeMarkedTexts}, .describe = {assets::DescribeMarkedTexts}, .start = JoinRichTextAssets};
