#include "core/module.h"

namespace assets {
void DescribeEngine();
}  // namespace assets
namespace script {
void ExposeEngine(lua_State* lua);
}  // namespace script

extern const core::Module engine_module{.expose = {script::ExposeEngine}, .describe = {assets::DescribeEngine}};
