/*
 * Gathers the client's script and asset hooks in one constant, which extern makes visible to other
 * files.
 */
#include "core/module.h"

namespace assets {
void DescribeClient();
}  // namespace assets
namespace script {
void ExposeClient(lua_State* lua);
}  // namespace script

extern const core::Module client_module{.expose = {script::ExposeClient}, .describe = {assets::DescribeClient}};
