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

  /// For the main camera, and the scene.
  static void ChangeGraphicQuality();
  static void SetScreenEffect(engine::Camera& camera) { Switch(camera.object(), QualityEffect::Bloom); }
  static void SetShadowEffect(engine::Camera& camera) { Switch(camera.object(), QualityEffect::DynamicShadow); }
  static void SetWeather();
  static void SetDistortEffect(engine::Camera& camera) { Switch(camera.object(), QualityEffect::Distortion); }
  static void SetBoken(engine::Camera& camera) { Switch(camera.object(), QualityEffect::DepthOfField); }
  /// How much detail shaders may show; they find it as "_MaximumLod".
  static void SetShaderLod();

  /// For a component that begins: one that is not allowed is disabled, and the answer is false.
  static bool InitQuality(engine::Component& component);

  /// That of the player, or else of the scene; null without one.
  static engine::Camera* mainCamera();
  static inline engine::Camera* (*findMainCamera)() = nullptr;  // set by whoever leads the player's camera

  /// The first component of the object that shows the effect, or null.
  static engine::Component* Find(const engine::SceneObject& object, QualityEffect effect);

 private:
  static void Switch(const engine::SceneObject& object, QualityEffect effect);
};
