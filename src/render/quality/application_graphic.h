#pragma once

#include "engine/scene/scene_object.h"

class FlowTimer;

/// The graphics of the whole run; scenes come and go below it. There is one.
class ApplicationGraphic final : public engine::Component {
 public:
  engine::Ptr<engine::Component> colorCurve;  // shades the scene by the time of day

  static ApplicationGraphic* Instance() { return instance_.get(); }
  /// Returns the player's character; null before there is one.
  engine::Transform* mainUserTrans() const { return mainUserTrans_.get(); }

  /// Prepares the main camera and the scene for the player's character.
  static void EnterScene(engine::Transform* user);
  static void LeaveScene() {}
  static void ApplicationInit(engine::Transform* user);
  static void ApplicationExit() {}
  static void RideHorse(engine::Transform* transform);
  static void DownHorse(engine::Transform* transform) { RideHorse(transform); }
  /// Devices that know only old graphics get the widest picture that they support.
  void CheckRes();

  void OnCreate() override;
  void OnStart() override;
  void OnDestroy() override;

 private:
  static inline engine::Ptr<ApplicationGraphic> instance_;
  engine::Ptr<FlowTimer> flowTimer_;
  engine::Ptr<engine::Transform> mainUserTrans_;
};
