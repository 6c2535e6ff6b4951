#pragma once

#include <map>
#include <memory>
#include <vector>

#include "engine/graphics/light.h"
#include "engine/graphics/renderer.h"

/// Day and night. Each lasts its time; in the last seconds lights, air, sky and lightmaps become those of the other.
/// Shaders find how far as "_DayTime": 0 by day, 1 by night.
class TimeOfDaySystem final : public engine::Component {
 public:
  using Textures = std::vector<engine::Ptr<engine::Texture>>;
  /// The materials that a material became: one for each lightmap that its renderers use.
  struct LightMapInfo {
    int index = -1;
    std::unique_ptr<engine::Material> mat;
  };

  bool _enableOnWillRender =
      false;  // each renderer gets its lightmaps when it is drawn; else there are copies of materials
  bool _startDay = true;
  float _startTime = 0;                  // seconds into the first of the two
  bool enableWorldTime = false;          // the first day began with the game instead
  float _dayTime = 10, _nightTime = 10;  // seconds
  float _changeTime = 5;                 // of them, the last in which it changes

  bool _realTimeLight = false;
  engine::Ptr<engine::Light> _lightSun, _lightSun2;
  engine::Color _daySunColor{1, 1, 1, 1}, _nightSunColor{0.3f, 0.5f, 1, 1};
  float _maxDayInstensity = 0, _maxNightInstensity = 0;
  engine::Color _daySunColor2{1, 1, 1, 1}, _nightSunColor2{0.3f, 0.5f, 1, 1};
  float _maxDayInstensity2 = 0, _maxNightInstensity2 = 0;

  bool _realTimeAmbinet = false;
  engine::Color _dayAmbinetColor, _nightAmbinetColor;
  float _maxDayAmbient = 0, _maxNightAmbient = 0;

  bool _changeFog = false;
  engine::Color _dayFogColor, _nightFogColor;
  float _dayFogInstensity = 0, _nightFogInstensity = 0;

  engine::Ptr<engine::Material> _daySkyboxMat, _NightSkyboxMat;
  engine::Ptr<engine::Transform> _staticLMSceneRoot;  // none: this object
  Textures _dayLightmapTex, _nightLightmapTex;        // by lightmap index

  static TimeOfDaySystem* Instance() { return instance_.get(); }
  bool isDay() const { return isDay_; }
  /// Begins to change at once, unless it has begun.
  void beginChangeDayOfNight();
  void updateAmbientIntentity(float ratio, bool isDay) const;

  void OnCreate() override { instance_ = this; }
  void OnEnable() override;
  void OnStart() override { passTime_ = _startTime; }
  void OnUpdate() override;
  void OnDisable() override;
  void OnDestroy() override;

  static void Fields(auto& self, auto&& field) {
    field("_enableOnWillRender", self._enableOnWillRender);
    field("_startDay", self._startDay);
    field("_startTime", self._startTime);
    field("enableWorldTime", self.enableWorldTime);
    field("_dayTime", self._dayTime);
    field("_nightTime", self._nightTime);
    field("_changeTime", self._changeTime);
    field("_realTimeLight", self._realTimeLight);
    field("_lightSun", self._lightSun);
    field("_daySunColor", self._daySunColor);
    field("_nightSunColor", self._nightSunColor);
    field("_maxDayInstensity", self._maxDayInstensity);
    field("_maxNightInstensity", self._maxNightInstensity);
    field("_lightSun2", self._lightSun2);
    field("_daySunColor2", self._daySunColor2);
    field("_nightSunColor2", self._nightSunColor2);
    field("_maxDayInstensity2", self._maxDayInstensity2);
    field("_maxNightInstensity2", self._maxNightInstensity2);
    field("_realTimeAmbinet", self._realTimeAmbinet);
    field("_dayAmbinetColor", self._dayAmbinetColor);
    field("_nightAmbinetColor", self._nightAmbinetColor);
    field("_maxDayAmbient", self._maxDayAmbient);
    field("_maxNightAmbient", self._maxNightAmbient);
    field("_changeFog", self._changeFog);
    field("_dayFogColor", self._dayFogColor);
    field("_nightFogColor", self._nightFogColor);
    field("_dayFogInstensity", self._dayFogInstensity);
    field("_nightFogInstensity", self._nightFogInstensity);
    field("_daySkyboxMat", self._daySkyboxMat);
    field("_NightSkyboxMat", self._NightSkyboxMat);
    field("_staticLMSceneRoot", self._staticLMSceneRoot);
    field("_dayLightmapTex", self._dayLightmapTex);
    field("_nightLightmapTex", self._nightLightmapTex);
  }

 private:
  /// Lights and air at that point: 0 is day, 1 is night.
  void Blend(float night) const;
  /// Shows the lightmaps and the sky of what it is now.
  void SwitchHard() const;
  void ShowBlendSky();
  void PrepareMaterials();
  void PrepareRenderers();
  bool HasLightmap(int index) const;
  static void CopyRotation(const engine::Material* from, engine::Material* to);

  static inline engine::Ptr<TimeOfDaySystem> instance_;

  float passTime_ = 0;  // seconds into the day, or into the night
  bool isDay_ = true, changeTiming_ = false;
  std::map<const engine::Material*, std::vector<LightMapInfo>> lightMapInfos_;
  std::vector<engine::Ptr<engine::Renderer>> lightMapRenders_;
  std::unique_ptr<engine::Material> skyMiddleMat_;  // between day and night
};
