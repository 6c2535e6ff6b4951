/*
 * Registers the post-processing types with Lua. ExposePost names each class, its base where it has
 * one, and the members that scripts may reach; a member that is not listed here stays out of their
 * reach through these bindings.
 */
#include "render/post/pp_controller.h"
#include "script/host/binding.h"

namespace script {

void ExposePost(lua_State* lua) {
  using P = PPController;
  Class<PostProcessProfile>(lua, "Engine.PostProcessProfile").Fields<&PostProcessProfile::name>();
  Class<PostProcessResources>(lua, "Engine.PostProcessResources").Fields();
  Class<PostProcessLayer, engine::Component>(lua, "Engine.PostProcessLayer")
      .Fields<&PostProcessLayer::stopNaNPropagation>();
  Class<PostProcessVolume, engine::Component>(lua, "Engine.PostProcessVolume")
      .Fields<&PostProcessVolume::isGlobal, &PostProcessVolume::weight, &PostProcessVolume::priority,
              &PostProcessVolume::sharedProfile, &PostProcessVolume::profile>();
  // The method names, odd spellings included, must match the members of PPController, or this does
  // not compile.
  Class<P, engine::Component>(lua, "PPController")
      .Methods<&P::EnableAll, &P::GetMain, &P::EnablePP, &P::EnablePP_CompOnly, &P::EnablePP_PPLOnly,
               &P::EnablePP_PPVOnly, &P::Enabel_StopNAN, &P::Enabel_IsGlobal, &P::CachePPLayer, &P::CachePPVolume,
               &P::SetPPProfile>()
      .Fields<&P::isMain, &P::ppp, &P::resources>();
}

}  // namespace script
