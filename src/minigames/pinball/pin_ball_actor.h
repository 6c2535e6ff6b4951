#pragma once

#include <map>
#include <string>

#include "common/log/singleton.h"
#include "engine/math.h"
#include "engine/object.h"
#include "entity/animation_parameter.h"

namespace engine {
class Transform;
}
namespace Game::Common {
class ParticleInstance;
}
namespace Game::Logic::Entity {
class ActorInstance;
enum class EAttachMode : int;
}  // namespace Game::Logic::Entity

namespace Game::Logic {

/// A hero or a monster in the show after a turn of pinball. Scripts say where it goes; it tells them with event 1705
/// when it is there. The stage owns it.
class PinBallActor final : public engine::Object, public Common::ITickFrame {
 public:
  using Vector3 = engine::Vector3;
  using ActorInstance = Entity::ActorInstance;
  static constexpr int kHero = 1;  // the type; others are monsters
  static inline Vector3 initTargetPosition{2147483648.0f, 2147483648.0f, 2147483648.0f};  // no target

  /// Owns the figure from now on.
  PinBallActor(int id, int type, float height, ActorInstance* actor, const std::string& stand, const std::string& run,
               float speed);
  ~PinBallActor() override;

  const int id;
  int type;
  float height;
  int floor = 1;
  float moveSpeed;     // the share of its way that it walks in a second
  float moveTime = 0;  // seconds since it set out
  bool canMove = false, isFlying = false;
  Vector3 startPosition, targetPosition = initTargetPosition;
  Entity::AnimationParameter standAnimationParameter, runAnimationParameter;
  std::string nodeName = "Bind_Root";  // the bone around which it turns in the air
  std::map<std::string, engine::Ptr<Common::ParticleInstance>> m_Particles;

  // Walks begin where the last one ended.
  void MoveTo(Vector3 position);
  void MoveToPos(int index, int toFloor);
  void MoveToExit(int toFloor);
  void MoveToTarget(const PinBallActor* other);
  void Fly(int toFloor, int newType);
  void ResetToEnterPos(int toFloor);
  void SetPosition(Vector3 position);
  bool IsMoving() const { return canMove; }

  ActorInstance* GetActor() const { return actor_.get(); }
  engine::Transform* GetEntityTrans() const;
  Vector3 GetWorldPosition() const;
  /// Returns where it goes, or else where it is.
  Vector3 GetPosition() const;

  /// Plays an effect by its row of ConfEffect; the first of each name is remembered.
  void PlayEffect(const std::string& name);
  void AttachFxAfterModelLoaded(const std::string& name, float removeTime, int attachMode);
  Common::ParticleInstance* AttachFx(const std::string& name, float removeTime, int attachMode, int bindNode);
  void RemoveEffect(const std::string& name);
  void ClearEffects();
  void Clear() { ClearEffects(); }
  void DestroyActor();
  /// Called by the stage: takes its view from it.
  void Leave();

  void UpdateFrame(float deltaTime) override;

 private:
  void SetOut(Vector3 target, bool flying);
  void Arrive();
  void Turn(float deltaTime);
  void Play(const Entity::AnimationParameter& animation);

  engine::Ptr<ActorInstance> actor_;
};

/// Plays an effect on a figure, as its row of ConfEffect says; null when there is none.
Common::ParticleInstance* PlayEffectOn(Entity::ActorInstance& actor, const std::string& name);

}  // namespace Game::Logic
