#pragma once

#include "engine/graphics/camera.h"
#include "render/quality/game_quality_base.h"
#include "render/quality/quality_bound.h"

/// Brings the quality in force to cameras and scenes.
class GraphicQuality {
 public:
  static const GameQualityInfo& GetQualityInfo() { return GameQualityBase::mCurrentQualityInfo; }
  static QualityLevelType GetGameQualityLevel() { return GameQualityBase::mQualityLevel; }
  static bool Allows(QualityEffect effect);

  /// Applies it to the main camera and the scene.
  static void ChangeGraphicQuality();
  static void SetScreenEffect(engine::Camera& camera) { Switch(camera.object(), QualityEffect::Bloom); }
  static void SetShadowEffect(engine::Camera& camera) { Switch(camera.object(), QualityEffect::DynamicShadow); }
  static void SetWeather() {
    if (weather) weather->SetEnabled(Allows(QualityEffect::Weather));
  }
  static void SetDistortEffect(engine::Camera& camera) { Switch(camera.object(), QualityEffect::Distortion); }
  static void SetBoken(engine::Camera& camera) { Switch(camera.object(), QualityEffect::DepthOfField); }
  /// Tells shaders how much detail they may show, as "_MaximumLod".
  static void SetShaderLod();

  /// Disables a component that begins and is not allowed, and returns false for it.
  static bool InitQuality(engine::Component& component);

  /// Returns the player's, or else the scene's; null without one.
  static engine::Camera* mainCamera();
  static inline engine::Ptr<engine::Component> weather;  // the scene's, as its GraphicFacade says

  /// Returns the first component of the object that shows the effect, or null.
  static engine::Component* Find(const engine::SceneObject& object, QualityEffect effect);

 private:
  static void Switch(const engine::SceneObject& object, QualityEffect effect);
};
