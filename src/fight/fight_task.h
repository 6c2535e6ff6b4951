#pragma once

#include <cstdint>
#include <vector>

#include "common/pools/class_obj_pool.h"
#include "engine/math.h"

namespace PBProto {
enum class EFightActionType : std::int32_t;
}
namespace Game::Logic::Entity {
class CharacterEntity;
}

namespace Game::Logic::Fight {

/// An order to a character.
class FightTask : public Common::PooledClassObject {
 public:
  void Init(Entity::CharacterEntity* character);
  void OnRelease() override;
  virtual void Execute() = 0;
  bool isFinished() const { return isFinished_; }

 protected:
  engine::Ptr<Entity::CharacterEntity> character_;
  bool isFinished_ = false;
};

/// Nothing happens for a skill that it cannot use at that moment.
class CastSkillTask final : public FightTask {
 public:
  void Init(Entity::CharacterEntity* character, int skillId, int targetId);
  void OnRelease() override;
  void Execute() override;

 private:
  int skillId_ = 0, targetId_ = 0;
};

class MoveToPointTask final : public FightTask {
 public:
  void Init(Entity::CharacterEntity* character, engine::Vector3 position);
  void Execute() override;

 private:
  engine::Vector3 targetPos_;
};

/// An order that belongs to an action of a fight.
class FightAction {
 public:
  virtual ~FightAction() = default;
  virtual void Init(Entity::CharacterEntity* character, PBProto::EFightActionType actionType);
  virtual void Execute() = 0;

 protected:
  engine::Ptr<Entity::CharacterEntity> character_;
  PBProto::EFightActionType actionType_{};
};

class WalkAction final : public FightAction {
 public:
  /// Throws always: nobody has defined it.
  void Execute() override;
};

/// What came of an action.
class FightActonResult final : public Common::PooledClassObject {
 public:
  PBProto::EFightActionType actionType{};
  std::int32_t entityId = 0, targetId = 0;

  void AddParam(std::int32_t value) { params_.push_back(value); }
  const std::vector<std::int32_t>& GetParams() const { return params_; }
  void OnRelease() override;

 private:
  std::vector<std::int32_t> params_;
};

}  // namespace Game::Logic::Fight
