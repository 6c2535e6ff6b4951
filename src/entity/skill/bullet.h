#pragma once

#include <string>

#include "engine/delegate.h"
#include "engine/math.h"
#include "entity/skill/action_base.h"

namespace engine {
class SceneObject;
class Transform;
}  // namespace engine
namespace Game::Config {
class ConfEffect;
}
namespace Game::LocalService {
enum class ESkillAttackType : int;
}

namespace Game::Logic::Skill {

/// Something that a character sends to a target: what it looks like, how it flies, and who hears that it hit.
///
///   auto* bullet = Common::ClassObjPool<Bullet>::Get();
///   bullet->Init(bulletId, actionId, attacker);
///   bullet->Start(targetId);
///
/// Once started it returns to its pool by itself.
class Bullet final : public ActionBase {
 public:
  using ESkillAttackType = LocalService::ESkillAttackType;

  static inline bool sAddRandomLight = true;

  engine::Delegate<> OnFinishCallback;  // called once

  /// Prepares one of the fight report, which names the ConfAction that sends it.
  bool Init(int id, int skillTriggerId, CharacterEntity& character);
  /// Prepares one that only decorates.
  bool Init(CharacterEntity& character, float speed, const std::string& bulletModel,
            engine::Delegate<> onFinishCallback);
  /// Flies to the target; nothing flies where there is none.
  void Start(int targetId) override;
  using ActionBase::Start;
  void DelayStart() override;

  /// Strikes: it has reached its end.
  void Hit();
  void Finish(StopActionParams param = {}) override;
  void OnRelease() override;

  int id() const { return id_; }
  float speed() const { return speed_; }        // units a second
  float distance() const { return distance_; }  // for those that fly straight
  ESkillAttackType bulletType() const { return bulletType_; }
  CharacterEntity* character() const { return character_.get(); }
  int targetId() const { return targetId_; }

 private:
  struct Muzzle {
    engine::Transform* bone = nullptr;
    engine::Vector3 offset;
    std::string curve;
  };

  Muzzle FindMuzzle() const;
  engine::Vector3 Aim(const CharacterEntity& target, const engine::Transform& bone) const;
  /// Makes its object, with the effect below it. It flies without one that cannot be had.
  engine::SceneObject& MakeObject() const;

  int id_ = 0, skillTriggerId_ = 0;
  float speed_ = 0, distance_ = 0;
  std::string bulletEffect_;  // of ConfEffect; empty for one that nobody sees
  ESkillAttackType bulletType_{};
};

}  // namespace Game::Logic::Skill
