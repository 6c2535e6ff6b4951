#pragma once

#include <functional>
#include <set>
#include <string>
#include <vector>

#include "engine/graphics/camera.h"
#include "engine/graphics/particle_system.h"
#include "render/environment/thunder.h"
#include "render/quality/quality_bound.h"

class ShadowRender;

/// Rain and snow in a scene. Each comes in a cycle of its own: after a dry time it begins, stays and ends. Curtains of
/// drops or flakes hang around the player's camera, particles below the player; shaders show what is wet or white while
/// "USE_RAIN" or "USE_SNOW" is on. Rain dims the light of its Thunder.
class WeatherSystem final : public engine::Component, public IQualityBound {
 public:
  enum class Status { None, Begin, Doing, End };

  engine::Ptr<engine::Transform> userTarget;  // nothing happens without
  bool enableWorldTime = true;                // the cycles count from the start of the game
  float worldOffsetX = 0, worldOffsetZ = 0, worldMapWidth = 256, worldMapHeight = 256;  // the map's place

  bool enableRain = false;
  float rainStrength = 1, rainBaseRainStrength = 0.5f;      // of puddles, of dampness
  float rainSpeculr = 1.2f;                                 // how much wet things gleam
  float rainSpaceTime = 150, rainTime = 60;                 // seconds: dry, and with rain
  float rainTransitBeginTime = 8, rainTransitEndTime = 20;  // in which it comes and goes
  engine::Color rainColor{1, 1, 1, 1};
  engine::Ptr<engine::Texture> rainWightMapTex, rainSkyCubeMap;  // where it rains; what puddles mirror
  engine::Ptr<engine::SceneObject> rainCone;                     // loaded when none, like the others below
  engine::Ptr<engine::Material> rainMat;
  engine::Ptr<engine::ParticleSystem> rainParticle;
  bool autoRain = true;  // again and again
  engine::Ptr<Thunder> thunder;
  engine::Color lightColor{0.5f, 0.5f, 0.5f, 1};  // of the light in full rain
  float lightIntensity = 1, shadowStrenth = 1;
  engine::Ptr<engine::Renderer> terrainMesh;

  bool enableSnow = true;
  float snowStrength = 1, snowBaseStrength = 0.4f;  // on everything, on the ground
  float snowSpaceTime = 150, snowTime = 60;
  float snowTransitBeginTime = 8, snowTransitEndTime = 20;
  engine::Vector2 snowMapWarp{100, 100};  // how often the picture of snow is repeated
  engine::Ptr<engine::Texture> snowTex, snowWightMapTex;
  engine::Ptr<engine::SceneObject> snowCone;
  engine::Ptr<engine::Material> snowMat;
  engine::Ptr<engine::ParticleSystem> snowParticle;
  bool autoSnow = true;

  /// Takes where the map lies from who knows it, before the weather starts.
  void SetMap(float offsetX, float offsetZ, float width, float height);
  /// Chooses who is rained on.
  void setTarget(engine::Transform* target);
  /// Lets the particles follow the mount, or the rider again.
  void ResetRainOrSnowParent(engine::Transform* parent);
  /// Lets it rain at once; with `forEver` again and again, else once.
  void rainDay(float weatherTime, float spaceTime, float passTime, bool forEver);
  void stopRain();
  void snowDay(float weatherTime, float passTime);
  /// Returns whether the light may move, which it does only with the first set of lightmaps.
  bool CanChangeLight() const;

  /// Gives a light that somebody else moves, such as the time of day, these values, as far as the weather lets it.
  static void Shine(engine::Light& light, engine::Color color, float intensity);

  engine::Vector2 rainStrengthData() const { return rainStrengthData_; }
  engine::Vector2 snowStrengthData() const { return snowStrengthData_; }
  Status rainStatus() const { return rain_.status; }
  Status snowStatus() const { return snow_.status; }

  QualityEffect qualityEffect() const override { return QualityEffect::Weather; }
  void OnStart() override;
  void OnEnable() override;
  void OnDisable() override;
  void OnDestroy() override;
  void OnUpdate() override;

  static void Fields(auto& self, auto&& field) {
    field("userTarget", self.userTarget);
    field("enableWorldTime", self.enableWorldTime);
    field("worldOffsetX", self.worldOffsetX);
    field("worldOffsetZ", self.worldOffsetZ);
    field("worldMapWidth", self.worldMapWidth);
    field("worldMapHeight", self.worldMapHeight);
    field("enableRain", self.enableRain);
    field("rainStrength", self.rainStrength);
    field("rainBaseRainStrength", self.rainBaseRainStrength);
    field("rainSpeculr", self.rainSpeculr);
    field("rainSpaceTime", self.rainSpaceTime);
    field("rainTime", self.rainTime);
    field("rainTransitBeginTime", self.rainTransitBeginTime);
    field("rainTransitEndTime", self.rainTransitEndTime);
    field("rainColor", self.rainColor);
    field("rainWightMapTex", self.rainWightMapTex);
    field("rainSkyCubeMap", self.rainSkyCubeMap);
    field("rainCone", self.rainCone);
    field("rainMat", self.rainMat);
    field("rainParticle", self.rainParticle);
    field("autoRain", self.autoRain);
    field("thunder", self.thunder);
    field("lightColor", self.lightColor);
    field("lightIntensity", self.lightIntensity);
    field("shadowStrenth", self.shadowStrenth);
    field("terrainMesh", self.terrainMesh);
    field("enableSnow", self.enableSnow);
    field("snowStrength", self.snowStrength);
    field("snowBaseStrength", self.snowBaseStrength);
    field("snowSpaceTime", self.snowSpaceTime);
    field("snowTime", self.snowTime);
    field("snowTransitBeginTime", self.snowTransitBeginTime);
    field("snowTransitEndTime", self.snowTransitEndTime);
    field("snowMapWarp", self.snowMapWarp);
    field("snowTex", self.snowTex);
    field("snowWightMapTex", self.snowWightMapTex);
    field("snowCone", self.snowCone);
    field("snowMat", self.snowMat);
    field("snowParticle", self.snowParticle);
    field("autoSnow", self.autoSnow);
  }

 private:
  /// How far one of the two cycles is.
  struct Cycle {
    float passTime = 0;   // seconds since its dry time began
    bool inside = false;  // it rains or snows
    Status status = Status::None;
  };
  /// What differs between rain and snow.
  struct Kind {
    Cycle WeatherSystem::*cycle;
    float WeatherSystem::*space, WeatherSystem::*time, WeatherSystem::*fadeIn, WeatherSystem::*fadeOut;
    void (WeatherSystem::*play)(bool on);
    void (WeatherSystem::*changed)(Status status);
    void (WeatherSystem::*update)(Status status, float ratio);
  };
  static const Kind kRain, kSnow;

  // --- The cycles -----------------------------------------------------------------------------------------------
  void FitTimes(const Kind& kind);
  void Place(const Kind& kind);
  void Advance(const Kind& kind);
  void Enter(const Kind& kind, Status status);
  void Switch(const Kind& from, const Kind& to, float weatherTime, float spaceTime, float passTime);

  // --- What one sees (weather_effects.cpp) ----------------------------------------------------------------------
  void LoadEffects();
  /// Copies an effect below `parent`, hidden for the time being.
  void Load(const char* path, engine::Transform& parent, std::function<void(engine::SceneObject&)> arrived);
  void playRain(bool on);
  void onRainStatusChange(Status status);
  void onUpdataRain(Status status, float ratio);
  void playSnow(bool on);
  void playSnowDrop(bool on);
  void onSnowStatusChange(Status status);
  void onUpdataSnow(Status status, float ratio);
  void SetWater(float scale);
  void SetRainMaterial(float intensity);
  /// Sets the light between the dry one, 0, and that of full rain, 1.
  void Dim(float ratio);
  void PublishMap(const engine::Texture* wightMap) const;

  static inline std::vector<WeatherSystem*> all_;  // the enabled ones

  Cycle rain_, snow_;
  engine::Vector2 rainStrengthData_, snowStrengthData_;  // as published last
  engine::Ptr<engine::Material> terrainMat_;
  engine::Ptr<engine::Component> lightmapCtrl_;  // a LightmapControl
  engine::Ptr<engine::Camera> mainCamera_;
  engine::Ptr<ShadowRender> shadowRenderer_;
  std::set<std::string> loading_;  // paths
  /// The light without rain.
  struct Dry {
    engine::Color color;
    float intensity, shadowStrength;
    float startIntensity;  // for which the light of full rain was chosen
  };
  std::optional<Dry> dry_;  // once it has started
  float dimmed_ = 0;        // how far the light is that of full rain
};
