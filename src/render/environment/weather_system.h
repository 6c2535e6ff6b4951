#pragma once

#include <functional>
#include <set>
#include <string>
#include <vector>

#include "engine/graphics/camera.h"
#include "render/environment/rain.h"
#include "render/environment/snow.h"
#include "render/quality/quality_bound.h"

/// The weather of a scene: rain and snow over its map, and around the player.
class WeatherSystem final : public engine::Component, public IQualityBound {
 public:
  using Status = Shower::Status;

  engine::Ptr<engine::Transform> userTarget;  // nothing happens without
  bool enableWorldTime = true;                // the cycles count from the start of the game
  MapArea map;
  Rain rain{map};
  Snow snow{map};

  WeatherSystem();

  /// Takes where the map lies from who knows it, before the weather starts.
  void SetMap(float offsetX, float offsetZ, float width, float height) { map = {offsetX, offsetZ, width, height}; }
  /// Chooses who is rained on.
  void setTarget(engine::Transform* target);
  /// Lets the particles follow the mount, or the rider again.
  void ResetRainOrSnowParent(engine::Transform* parent);
  /// Lets it rain at once; with `forEver` again and again, else once.
  void rainDay(float weatherTime, float spaceTime, float passTime, bool forEver);
  void stopRain();
  void snowDay(float weatherTime, float passTime);
  /// Returns whether the light may move, which it does only with the first set of lightmaps.
  bool CanChangeLight() const { return rain.light.CanChange(); }

  /// Gives a light that somebody else moves, such as the time of day, these values, as far as the weather lets it.
  static void Shine(engine::Light& light, engine::Color color, float intensity);

  QualityEffect qualityEffect() const override { return QualityEffect::Weather; }
  void OnCreate() override;
  void OnStart() override;
  void OnEnable() override;
  void OnDisable() override;
  void OnDestroy() override;
  void OnUpdate() override;

  static void Fields(auto& self, auto&& field) {
    field("userTarget", self.userTarget);
    field("enableWorldTime", self.enableWorldTime);
    field("worldOffsetX", self.map.offsetX);
    field("worldOffsetZ", self.map.offsetZ);
    field("worldMapWidth", self.map.width);
    field("worldMapHeight", self.map.height);

    auto& rain = self.rain;
    field("enableRain", rain.enabled);
    field("rainStrength", rain.strength);
    field("rainBaseRainStrength", rain.baseStrength);
    field("rainSpeculr", rain.specular);
    field("rainSpaceTime", rain.spaceTime);
    field("rainTime", rain.time);
    field("rainTransitBeginTime", rain.transitBeginTime);
    field("rainTransitEndTime", rain.transitEndTime);
    field("rainColor", rain.color);
    field("rainWightMapTex", rain.wightMapTex);
    field("rainSkyCubeMap", rain.skyCubeMap);
    field("rainCone", rain.cone);
    field("rainMat", rain.material);
    field("rainParticle", rain.particles);
    field("autoRain", rain.isAuto);
    field("thunder", rain.light.thunder);
    field("lightColor", rain.light.color);
    field("lightIntensity", rain.light.intensity);
    field("shadowStrenth", rain.light.shadowStrength);
    field("terrainMesh", rain.terrainMesh);

    auto& snow = self.snow;
    field("enableSnow", snow.enabled);
    field("snowStrength", snow.strength);
    field("snowBaseStrength", snow.baseStrength);
    field("snowSpaceTime", snow.spaceTime);
    field("snowTime", snow.time);
    field("snowTransitBeginTime", snow.transitBeginTime);
    field("snowTransitEndTime", snow.transitEndTime);
    field("snowMapWarp", snow.mapWarp);
    field("snowTex", snow.texture);
    field("snowWightMapTex", snow.wightMapTex);
    field("snowCone", snow.cone);
    field("snowMat", snow.material);
    field("snowParticle", snow.particles);
    field("autoSnow", snow.isAuto);
  }

 private:
  /// Loads what one sees of rain and snow; quality may not have allowed it before.
  void LoadEffects();
  /// Copies an effect, hidden for the time being, below what `place` returns when it arrives.
  void Load(const char* path, std::function<engine::Transform*()> place,
            std::function<void(engine::SceneObject&)> arrived);

  static inline std::vector<WeatherSystem*> all_;  // also while they rest

  engine::Ptr<engine::Camera> mainCamera_;
  std::set<std::string> loading_;  // paths
};
