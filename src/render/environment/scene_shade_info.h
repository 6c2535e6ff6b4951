#pragma once

#include "render/environment/time_of_day_system.h"

/// Hands a renderer's material its lightmaps of day and night whenever it is drawn.
class SceneShadeInfo final : public engine::Component {
 public:
  int lightMapIndex = -1;

  void setTimeOfDaySystem(TimeOfDaySystem* system) { system_ = system; }

  void OnEnable() override;
  void OnDisable() override;

  static void Fields(auto& self, auto&& field) {
    field("lightMapIndex", self.lightMapIndex);
    field("_weatherSystem", self.system_);
  }

 private:
  void OnWillRenderObject(engine::Camera& camera);

  engine::Ptr<engine::Renderer> render_;
  engine::Ptr<TimeOfDaySystem> system_;
};
