#pragma once

#include "common/state/quality_levels.h"

/// What a quality level allows; its row of ConfQualityInfo gives most of it.
struct GameQualityInfo {
  float StaticObjectLayerClipDistance = 45, DynamicObjectLayerClipDistance = 25;
  float StaticEffectLayerCullDistance = 22, PlayerLayerCullDistance = 23, MonsterLayerCullDistance = 28;
  QualityLevelType ShadowQuality = QualityLevelType::High;
  QualityLevelType QualitySettingsLevel = QualityLevelType::High;  // of the engine's settings
  int ShaderLod = 300;
  bool ScreenBloom = true, DepthOfField = true, DistortEffect = true;
  int AntiAliasing = 4;
  float ScreenScale = 1;
  int MaxResolution = 2048;  // pixels across
  int MaxPPI = 0;            // pixels an inch; 0: any
  int LoadCountPerTick = 1;  // what may be loaded in a frame
  bool ChangeResolution = true;
  int ScreenResolution = 1920;

  bool EnableDyanmicShadow() const { return ShadowQuality == QualityLevelType::High; }
  bool EnableCircularShadow() const { return ShadowQuality >= QualityLevelType::Medium; }
  bool EnablePlayerCircularShadow() const { return ShadowQuality <= QualityLevelType::Medium; }
  bool EnableWeatherSystem() const { return ShadowQuality >= QualityLevelType::Medium; }
};
