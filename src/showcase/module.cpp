#include "core/module.h"

#include "script/behaviour/lua_behaviour.h"
#include "showcase/peak_arena_utils.h"

namespace assets {
void DescribeShowcase();
}  // namespace assets
namespace script {
void ExposeShowcase(lua_State* lua);
void ExposeMapsOnShow(lua_State* lua);
void ExposePictures(lua_State* lua);
}  // namespace script

namespace {

void FilterClicks() {
  script::LuaBehaviour::checkIsLimit = ClientCode::GameLogic::PeakArena::PeakArenaUtils::CheckIsLimit;
}

}  // namespace

extern const core::Module showcase_module{
    .expose = {script::ExposeShowcase, script::ExposeMapsOnShow, script::ExposePictures},
    .describe = {assets::DescribeShowcase},
    .start = FilterClicks};
