#pragma once

#include "render/environment/time_of_day_system.h"
#include "render/environment/weather_system.h"

/// What a scene has of weather, day and night, and light. There is one in a scene.
class GraphicFacade final : public engine::Component {
 public:
  float worldOffsetX = 0, worldOffsetZ = 0, worldMapWidth = 256, worldMapHeight = 256;  // the map's place
  engine::Ptr<engine::Light> mainLight;
  engine::Ptr<WeatherSystem> _weatherSystem;
  engine::Ptr<TimeOfDaySystem> _timeOfDaySystem;

  /// Null without a scene that has one.
  static GraphicFacade* instance() { return instance_.get(); }
  WeatherSystem* weatherSystem() const { return _weatherSystem.get(); }
  /// Returns the scene's own when none was given.
  TimeOfDaySystem* timeOfDaySystem();

  void enterScene(engine::Transform* user);
  void leaveScene() {}
  /// Lets it rain for 2, ends the rain for 1; the same again changes nothing.
  void ChangedWeather(int weatherType, float rainTime);
  /// Lets the rain follow the mount, or the rider again.
  void RideHorse(engine::Transform* transform);
  void DownHorse(engine::Transform* transform) { RideHorse(transform); }

  void OnCreate() override;
  void OnDestroy() override;

  static void Fields(auto& self, auto&& field) {
    field("worldOffsetX", self.worldOffsetX);
    field("worldOffsetZ", self.worldOffsetZ);
    field("worldMapWidth", self.worldMapWidth);
    field("worldMapHeight", self.worldMapHeight);
    field("mainLight", self.mainLight);
    field("_weatherSystem", self._weatherSystem);
    field("_timeOfDaySystem", self._timeOfDaySystem);
  }

 private:
  static inline engine::Ptr<GraphicFacade> instance_;
  int cachedWeatherType_ = -1;
};
