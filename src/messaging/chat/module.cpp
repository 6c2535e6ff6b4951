/*
 * Bundles the chat's two hooks into a core::Module; extern gives the constant external linkage.
 */
#include "core/module.h"

namespace assets {
void DescribeChat();
}  // namespace assets
namespace script {
void ExposeChat(lua_State* lua);
}  // namespace script

extern const core::Module messaging_chat_module{.expose = {script::ExposeChat}, .describe = {assets::DescribeChat}};
