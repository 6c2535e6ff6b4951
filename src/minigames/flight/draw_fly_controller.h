#pragma once

#include <string>
#include <vector>

#include "engine/delegate.h"
#include "engine/scene/component.h"
#include "minigames/flight/draw_fly_trap_object.h"

class EffectController;
namespace engine {
class Camera;
}
namespace Game::Common {
class ParticleInstance;
}

namespace Game::Logic::DrawFly {

/// Lets somebody fly along a line that the player has drawn. Scripts read the line and decide what every touch means.
class DrawFlyController final : public engine::Component {
 public:
  using Vector3 = engine::Vector3;
  using Transform = engine::Transform;
  using SceneObject = engine::SceneObject;

  static inline engine::Ptr<DrawFlyController> instance;

  Vector3 initPos, initRotate, initScale = engine::kOne;  // of whoever flies; turned in degrees
  engine::Ptr<SceneObject> tipNode;
  float winDelayTime = 0, loseDelayTime = 0;             // seconds, for scripts
  std::vector<std::string> parameters;                   // for scripts
  std::vector<engine::Ptr<DrawFlyTrapObject>> moveList;  // what waits for the flight to begin
  engine::Delegate<> runAction;                          // see Run

  /// Plays an effect by its row of ConfEffect.
  void PlayEffect(const std::string& effectName, SceneObject* parent);
  void PlayEffectController(DrawFlyEffect& effect, SceneObject* parent);
  // All that lie directly below the parent, whatever they are called.
  void RemoveEffect(const std::string& name, SceneObject* parent);
  void RemoveEffectController(const std::string& name, SceneObject* parent);
  void ClearEffects();

  // In the space of its parent. What was started last says what happens whenever one ends.
  /// Through the points, at `speed` units a second.
  void Run(Transform* thing, const std::vector<Vector3>& points, float speed, engine::Delegate<> action);
  void Move(Transform* thing, Vector3 end, float time, engine::Delegate<> action);
  void MoveWithEase(Transform* thing, Vector3 end, float time, int ease, engine::Delegate<> action);

  Vector3 GetInitPos() const { return initPos; }
  Vector3 GetInitRotation() const { return initRotate; }
  Vector3 GetInitScale() const { return initScale; }

  void AddTrigger(DrawFlyTrapObject* move);
  void SetTrigger();
  void ClearTrigger() { moveList.clear(); }

  static bool IsBlock(engine::Camera* cam, Vector3 screenPos, const std::string& tag);
  static bool IsEventUI(Vector3 screenPos);

  void OnCreate() override { instance = this; }
  void OnDestroy() override;

  static void Fields(auto& self, auto&& field) {
    field("initPos", self.initPos);
    field("initRotate", self.initRotate);
    field("initScale", self.initScale);
    field("tipNode", self.tipNode);
    field("winDelayTime", self.winDelayTime);
    field("loseDelayTime", self.loseDelayTime);
    field("parameters", self.parameters);
  }

 private:
  std::function<void()> WhenDone();

  std::vector<engine::Ptr<Common::ParticleInstance>> particles_;
  std::vector<engine::Ptr<EffectController>> effects_;
};

/// Marks a place to start from.
class DrawFlyInitPos final : public engine::Component {
 public:
  std::vector<std::string> parameters;

  static void Fields(auto& self, auto&& field) { field("parameters", self.parameters); }
};

}  // namespace Game::Logic::DrawFly
