/*
 * Changes the shaders and draw queues of figures, and the keyword for particles in the interface.
 * CheckShader looks the shaders up and keeps them in static fields, so the switches for bokeh call
 * it first. Figures are changed through each skinned renderer's material(), the particles of a
 * list of renderers through sharedMaterial().
 */
#include "render/quality/graphic_interface.h"

#include "engine/graphics/skinned_renderer.h"
#include "resources/assets/asset_manager.h"

using engine::Shader;

namespace {

constexpr const char* kInterfaceParticles = "UI_PARTICLES_ON";

/// Downloaded ones come before those of the package.
Shader* Find(const std::string& path) {
  Shader* const loaded = Game::Common::AssetManager::GetInstance().LoadShader(path);
  return loaded ? loaded : Shader::Find(path);
}

// Renderers that are gone or have no material are passed over. The material is a shared one, so
// other renderers that draw with it switch too.
void SwitchInterfaceMode(const GraphicInterface::Renderers& renderers, bool on) {
  for (const auto& renderer : renderers) {
    engine::Material* const material = renderer ? renderer->sharedMaterial() : nullptr;
    if (material) material->Enable(kInterfaceParticles, on);
  }
}

template <class Change>
void ForEachMaterial(const engine::SceneObject& actor, Change&& change) {
  for (auto* renderer : actor.GetAllBelow<engine::SkinnedRenderer>(true)) {
    if (engine::Material* const own = renderer->material()) change(*own);
  }
}

}  // namespace

void GraphicInterface::CheckShader() {
  // The first shader stands for all three: while it is null, each call looks for all of them
  // again.
  if (userOcclutionShader_) return;
  userOcclutionShader_ = Find("Shader/PBS/Dynamic Object PBS Fresnel Ambient Occlusion");
  npcShaderForBokeh_ = Find("Shader/Base/Moster Fresnel Ambient For Bokeh");
  npcShader_ = Find("Shader/Base/Moster Fresnel Ambient");
}

void GraphicInterface::openUIEffectMode() {
  // This global keyword is separate from the one that the overload sets on materials, so each
  // needs its own closing call.
  Shader::globals.Enable(kInterfaceParticles);
}
void GraphicInterface::closeUIEffectMode() {
  Shader::globals.Enable(kInterfaceParticles, false);
}
void GraphicInterface::openUIEffectMode(const Renderers& renderers) {
  SwitchInterfaceMode(renderers, true);
}
void GraphicInterface::closeUIEffectMode(const Renderers& renderers) {
  SwitchInterfaceMode(renderers, false);
}

void GraphicInterface::replaceShader(const engine::SceneObject& actor, Shader* shader) {
  ForEachMaterial(actor, [&](engine::Material& material) { material.shader = shader; });
}
void GraphicInterface::replaceMatQueue(const engine::SceneObject& actor, int queue) {
  ForEachMaterial(actor, [&](engine::Material& material) { material.queue = queue; });
}
void GraphicInterface::replaceNpcShaderForBokeh(const engine::SceneObject& actor) {
  CheckShader();
  replaceShader(actor, npcShaderForBokeh_.get());
}
// Sets the usual shader, not the one the actor had before, since nobody remembers that. It suits
// only actors that normally wear this shader.
void GraphicInterface::revertNpcShaderForBokeh(const engine::SceneObject& actor) {
  CheckShader();
  replaceShader(actor, npcShader_.get());
}
