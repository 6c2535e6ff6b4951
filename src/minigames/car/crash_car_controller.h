#pragma once

#include <string>
#include <vector>

#include "engine/scene/component.h"

namespace engine {
class Camera;
class Vehicle;
}  // namespace engine

namespace Game::Logic::CrashCar {

/// Puts a vehicle on the hill, knows which buttons are held, and when it is lost: too low, fallen over for too long, or
/// too long in one place after it has started. Scripts read `isLose` and decide the rest.
class CrashCarController final : public engine::Component {
 public:
  using Part = engine::Ptr<engine::SceneObject>;
  using Vector3 = engine::Vector3;
  enum Mode { Motor = 0, Car = 1 };

  static inline engine::Ptr<CrashCarController> instance;

  Part carMode, motorMode;
  engine::Ptr<engine::Camera> carCamera, motorCamera;
  std::vector<Part> carPerfab;  // vehicles
  Part levelRoot, effectRoot;
  int mode = 0;                        // a Mode
  std::vector<std::string> parameter;  // for scripts
  bool isLeftPress = false, isRightPress = false, isAcclePress = false, isBrakePress = false;
  float loseValue = 0;        // a height; lower is lost
  float delayTimeByFall = 3;  // seconds that a rider may lie
  std::string carIdleSoundName, motorIdleSoundName;
  float loseTime = 10;       // seconds that it may stand
  float speedThreshold = 1;  // the square of what counts as standing
  bool isLose = false;
  bool isStarted = false;  // the player has accelerated

  void SetMode(int newMode);
  void SpawnCar(int index, Vector3 position, Vector3 angles);
  void SetCamera(Vector3 position, Vector3 angles);
  void SetInputEnabled(bool enabled);
  // Buttons count from 0.1 on.
  void SetLeft(float value);
  void SetRight(float value);
  void SetAccele(float value);
  void SetBrake(float value);
  float GetSpeed() const;
  void SetLoseValue(float value) { loseValue = value; }
  void StopSound();
  void Clear();

  engine::SceneObject* curCar() const { return curCar_.get(); }

  void OnCreate() override { instance = this; }
  void OnFixedUpdate() override;
  void OnDestroy() override;

  static void Fields(auto& self, auto&& field) {
    field("carMode", self.carMode);
    field("motorMode", self.motorMode);
    field("carCamera", self.carCamera);
    field("motorCamera", self.motorCamera);
    field("carPerfab", self.carPerfab);
    field("levelRoot", self.levelRoot);
    field("effectRoot", self.effectRoot);
    field("mode", self.mode);
    field("parameter", self.parameter);
    field("loseValue", self.loseValue);
    field("delayTimeByFall", self.delayTimeByFall);
    field("carIdleSoundName", self.carIdleSoundName);
    field("motorIdleSoundName", self.motorIdleSoundName);
    field("loseTime", self.loseTime);
    field("speedThreshold", self.speedThreshold);
  }

 private:
  void Press(bool& button, double value);

  Part curCar_;
  engine::Ptr<engine::Vehicle> vehicle_;
  float lying_ = 0, standing_ = 0;  // seconds
};

}  // namespace Game::Logic::CrashCar
