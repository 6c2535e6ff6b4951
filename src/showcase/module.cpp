/*
 * Registers the showcase with the core: three functions expose it and its maps and pictures to
 * Lua, one describes it for the assets.
 */
#include "core/module.h"

namespace assets {
void DescribeShowcase();
}  // namespace assets
namespace script {
void ExposeShowcase(lua_State* lua);
void ExposeMapsOnShow(lua_State* lua);
void ExposePictures(lua_State* lua);
}  // namespace script

extern const core::Module showcase_module{
    .expose = {script::ExposeShowcase, script::ExposeMapsOnShow, script::ExposePictures},
    .describe = {assets::DescribeShowcase}};
