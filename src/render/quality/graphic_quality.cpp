/*
 * Decides which effects the current settings allow and switches the components that show them. A
 * component names its effect through IQualityBound; running ones are reached by
 * ChangeGraphicQuality, while InitQuality is for those that begin. Shader detail is not part of
 * that change and needs its own call of SetShaderLod.
 */
#include "render/quality/graphic_quality.h"

#include "engine/scene/scene_object.h"
#include "world/camera/tp_camera.h"

bool GraphicQuality::Allows(QualityEffect effect) {
  const GameQualityInfo& info = GetQualityInfo();
  switch (effect) {
    case QualityEffect::Bloom:
      return info.ScreenBloom;
    case QualityEffect::DepthOfField:
      return info.DepthOfField;
    case QualityEffect::Distortion:
      return info.DistortEffect;
    case QualityEffect::DynamicShadow:
      return info.EnableDyanmicShadow();
    case QualityEffect::Weather:
      return info.EnableWeatherSystem();
    case QualityEffect::GodRays:
      return true;
  }
  // Only a value outside the enum gets here. The switch has no default, so a compiler can warn
  // when a new effect lacks its case.
  return true;
}

engine::Camera* GraphicQuality::mainCamera() {
  engine::Camera* const own = Game::Common::TPCamera::FindCamera();
  return own ? own : engine::Camera::main();
}

engine::Component* GraphicQuality::Find(const engine::SceneObject& object, QualityEffect effect) {
  for (const auto& component : object.components()) {
    // Components that do not implement the interface give null and are passed over.
    const auto* const bound = dynamic_cast<const IQualityBound*>(component.get());
    if (bound && bound->qualityEffect() == effect) return component.get();
  }
  return nullptr;
}

void GraphicQuality::Switch(const engine::SceneObject& object, QualityEffect effect) {
  // Works both ways: an allowed effect is enabled again, whoever disabled it.
  if (engine::Component* const found = Find(object, effect)) found->SetEnabled(Allows(effect));
}

void GraphicQuality::ChangeGraphicQuality() {
  // The loop runs over a copy, so it stays valid even if switching a component changes the list of
  // cameras.
  for (const auto& eye : std::vector(engine::Camera::all())) {
    if (eye) SetBoken(*eye);  // also that of a stage that waits to be seen again
  }
  engine::Camera* const camera = mainCamera();
  if (!camera) return;
  SetScreenEffect(*camera);
  SetShadowEffect(*camera);
  SetWeather();
  SetDistortEffect(*camera);
}

void GraphicQuality::SetShaderLod() {
  engine::Shader::globals.Set("_MaximumLod", static_cast<float>(GetQualityInfo().ShaderLod));
}

bool GraphicQuality::InitQuality(engine::Component& component) {
  const auto* const bound = dynamic_cast<const IQualityBound*>(&component);
  // Components bound to no effect may always go on. An allowed one is not enabled here, just left
  // as it is.
  if (!bound || Allows(bound->qualityEffect())) return true;
  component.SetEnabled(false);
  return false;
}
