/*
 * Draws a running ring with a material from content or, if there is none, one made from the named
 * shader. The ring's look is written only in OnEnable, so later changes to the fields wait until
 * it is enabled again.
 */
#include "render/post/depth_ring_pass.h"

#include "engine/device/input.h"

bool DepthRingPass::CheckResources() {
  if (mat) return true;
  if (!CheckShaderAndCreateMaterial("Custom/DepthRingPass", own_)) return false;
  mat = own_.get();
  return true;
}

void DepthRingPass::OnEnable() {
  ImageEffect::OnEnable();
  if (!CheckResources()) return;
  mat->Set("_LightRing", _LightRing);
  mat->Set("_RingWidth", _RingWidth);
  mat->Set("_RingPassTimeLength", _RingPassTimeLength);
}

void DepthRingPass::OnUpdate() {
  if (!mat || !engine::Input::Pressed('e')) return;
  mat->Set("_StartingTime", engine::Shader::globals.Get<engine::Vector4>("_Time"));
  mat->Set("_RunRingPass", 1.0f);
}

void DepthRingPass::OnRenderImage(Picture& picture) {
  if (mat) picture = AllPasses(picture, *mat);
}
