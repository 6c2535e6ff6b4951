#pragma once

#include <memory>
#include <vector>

#include "common/log/mono_singleton.h"

namespace Game::Config {
class ConfSkillAnimation;
}
namespace Game::Logic::Entity {
class CharacterEntity;
}

namespace Game::Logic::Skill {

class SkillAreaBase;

/// A skill of a character whose area is shown shortly before it is ready again.
class AttackAreaData final : public engine::Object {
 public:
  AttackAreaData(Entity::CharacterEntity& character, int skillId);

  /// Hides the areas of somebody who has died, and forgets them.
  void OnDeath(int entityId);
  void OnHide();

  Entity::CharacterEntity* character() const { return character_.get(); }
  int skillId() const { return skillId_; }

  bool display = false;  // when it is ready
  engine::Ptr<SkillAreaBase> skillArea;
  bool isVisible() const { return static_cast<bool>(skillArea); }

 private:
  engine::Ptr<Entity::CharacterEntity> character_;
  int skillId_;
};

/// Shows where skills are going to strike, one new area a frame. Main thread only.
class SkillAttackAreaControl final : public Common::MonoSingleton<SkillAttackAreaControl> {
 public:
  using CharacterEntity = Entity::CharacterEntity;

  static inline float s_AttackAreaDisplayAdvanceTime = 0.2f;  // seconds before the skill is ready

  void RegisterData(CharacterEntity& character, int skillId);
  void RegisterData(std::shared_ptr<AttackAreaData> data);
  void UnRegisteData(const AttackAreaData& data);
  /// Hears that its cooldown has begun: the area is shown at the end of it.
  void UpdateAreaDisplayTime(const CharacterEntity& character, int skillId);
  void Clear();

  void OnUpdate() override;
  void OnDestroy() override;

 protected:
  void Init() override;

 private:
  void DisplayAttackArea(const std::shared_ptr<AttackAreaData>& data);
  static CharacterEntity* GetAttackRangeTarget(const AttackAreaData& data);
  static void GetSkillAreaComplete(AttackAreaData& data, SkillAreaBase* skillArea,
                                   const Config::ConfSkillAnimation& row, const CharacterEntity& attackTarget);

  std::vector<std::shared_ptr<AttackAreaData>> dataList_;
};

}  // namespace Game::Logic::Skill
