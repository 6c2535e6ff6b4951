#include "core/module.h"

#include "script/behaviour/lua_behaviour.h"
#include "showcase/peak_arena_utils.h"

namespace assets {
void DescribeShowcase();
}  // namespace assets
namespace script {
void ExposeShowcase(lua_State* lua);
}  // namespace script

namespace {

void FilterClicks() {
  script::LuaBehaviour::checkIsLimit = ClientCode::GameLogic::PeakArena::PeakArenaUtils::CheckIsLimit;
}

}  // namespace

extern const core::Module showcase_module{
    .expose = {script::ExposeShowcase}, .describe = {assets::DescribeShowcase}, .start = FilterClicks};
