/*
 * Bundles the cut-scene code's script bindings and class descriptions into one module record.
 */
#include "core/module.h"

namespace assets {
void DescribeCinema();
}  // namespace assets
namespace script {
void ExposeCinema(lua_State* lua);
}  // namespace script

extern const core::Module fight_cinema_module{.expose = {script::ExposeCinema}, .describe = {assets::DescribeCinema}};
