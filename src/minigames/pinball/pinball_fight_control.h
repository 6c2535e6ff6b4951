#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/animation/curve.h"
#include "engine/scene/component.h"
#include "minigames/pinball/pin_ball_actor.h"

class EffectController;
namespace engine {
class Camera;
}

namespace Game::Logic {

/// The stage of the short show after a turn of pinball: places to stand on floors above each other, an entrance and an
/// exit. Scripts direct it; events 1705 and 1706 tell them when a figure or the camera has arrived. Places are those of
/// the first floor.
class PinballFightControl final : public engine::Component {
 public:
  using Vector3 = engine::Vector3;
  using Transform = engine::Transform;

  /// How heroes or monsters fly.
  struct Flight {
    engine::Curve curve{{0, 0, 1, 1}, {1, 1, 1, 1}};  // the share of the way, by that of the time
    float time = 1.2f;                                // seconds
    float rotationSpeed = 500;                        // degrees a second
    float height = 4.9f;                              // between floors
    float startTime = 0.1f;                           // seconds before it begins to turn
  };

  static inline engine::Ptr<PinballFightControl> instance;

  std::vector<engine::Ptr<Transform>> monsterPosList;
  engine::Ptr<Transform> enterPos, exitPos, flyPos, monsterflyPos, enterEffect, exitEffect;
  Flight monsterFlight, heroFlight;
  float height = 0;           // of a floor
  float cameraMoveSpeed = 2;  // the share of its way in a second
  float cameraMoveHeight = 1;
  engine::Ptr<EffectController> heroEnterEffect, heroExitEffect;
  engine::Ptr<engine::SceneObject> sceneRoot;
  std::vector<engine::Ptr<engine::SceneObject>> scenePrefabs;

  void CreateScene(int id);
  /// Makes a figure at a place, or at the entrance for the place -1. Null for a place that there is not.
  std::shared_ptr<PinBallActor> CreateActor(int id, int type, float modelHeight, int modelId, float modelScale,
                                            int floor, int pos, float rotation, const std::string& stand,
                                            const std::string& run, float speed);
  /// Lets the figure move from now on.
  void RegisterEntity(PinBallActor* actor);
  void RemoveEntity(PinBallActor* actor);
  /// Ends the figure.
  void Dismiss(PinBallActor& actor);
  /// Ends all that have moved.
  void Clear();

  Vector3 GetPositionByIndex(int index) const;
  Vector3 GetEnterPosition() const;
  Vector3 GetExitPosPosition() const;
  Vector3 GetFlyPosition(int type) const;
  const Flight& FlightOf(int type) const { return type == PinBallActor::kHero ? heroFlight : monsterFlight; }
  float GetActorFlyHeight(int type) const { return FlightOf(type).height; }
  const engine::Curve& GetActorSpeedCurve(int type) const { return FlightOf(type).curve; }
  float GetActorFlyTime(int type) const { return FlightOf(type).time; }
  float GetActorStartFlyTime(int type) const { return FlightOf(type).startTime; }
  float GetActorRotationSpeed(int type) const { return FlightOf(type).rotationSpeed; }
  float GetFloorHeight() const { return height; }
  engine::Camera* GetCamera() const { return cam_.get(); }

  /// Moves the camera up by a floor, or a little for the type 1.
  void MoveCamera(int type);
  void SetDoorPosition(int floor);
  void ShowHeroEnterEffect();
  void ShowHeroExitEffect();

  void OnCreate() override { instance = this; }
  void OnStart() override;
  void OnUpdate() override;
  void OnLateUpdate() override;
  void OnDestroy() override;

  static void Fields(auto& self, auto&& field) {
    field("monsterPosList", self.monsterPosList);
    field("enterPos", self.enterPos);
    field("exitPos", self.exitPos);
    field("flyPos", self.flyPos);
    field("monsterflyPos", self.monsterflyPos);
    field("enterEffect", self.enterEffect);
    field("exitEffect", self.exitEffect);
    field("flySpeedCurve", self.monsterFlight.curve);
    field("flyTime", self.monsterFlight.time);
    field("flyingRotationSpeed", self.monsterFlight.rotationSpeed);
    field("monsterFlyHeight", self.monsterFlight.height);
    field("startFlyTime", self.monsterFlight.startTime);
    field("heorFlySpeedCurve", self.heroFlight.curve);
    field("heroFlyTime", self.heroFlight.time);
    field("heroFlyingRotationSpeed", self.heroFlight.rotationSpeed);
    field("heroFlyHeight", self.heroFlight.height);
    field("heroStartFlyTime", self.heroFlight.startTime);
    field("height", self.height);
    field("cameraMoveSpeed", self.cameraMoveSpeed);
    field("cameraMoveHeight", self.cameraMoveHeight);
    field("heroEnterEffect", self.heroEnterEffect);
    field("heroExitEffect", self.heroExitEffect);
    field("sceneRoot", self.sceneRoot);
    field("scenePrefabs", self.scenePrefabs);
  }

 private:
  struct Climb {
    Vector3 from, to;
    float seconds = 0;
  };

  std::vector<std::shared_ptr<PinBallActor>> actors_;  // scripts may keep them longer
  std::vector<engine::Ptr<PinBallActor>> moving_;
  engine::Ptr<engine::Camera> cam_;
  Vector3 doorPlace_;
  std::map<int, engine::Ptr<engine::SceneObject>> scenes_;
  std::optional<Climb> climb_;
};

}  // namespace Game::Logic
