#include "core/module.h"

namespace assets {
void DescribeStartup();
}  // namespace assets
namespace script {
void ExposeStartup(lua_State* lua);
}  // namespace script

extern const core::Module startup_module{.expose = {script::ExposeStartup}, .describe = {assets::DescribeStartup}};
