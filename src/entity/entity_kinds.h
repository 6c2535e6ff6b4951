#pragma once

#include "entity/character_entity.h"

/// The kinds of characters. They differ in the sheets that they are built from, and in how they appear.
namespace Game::Logic::Entity {

class HeroEntity final : public CharacterEntity {
 public:
  int GetLayerMask() const override;
};

class NPCEntity final : public CharacterEntity {
 public:
  int GetLayerMask() const override;
};

class MonsterEntity final : public CharacterEntity {
 public:
  int GetLayerMask() const override;
};

/// A place that carries buffs. It has no body.
class ScenePointEntity final : public CharacterEntity {
 public:
  int GetLayerMask() const override;
  bool IsShowInScene() const override { return false; }
};

/// Casts skills, and is never seen.
class ArtifactEntity final : public CharacterEntity {
 public:
  int GetLayerMask() const override;
  bool IsShowInScene() const override { return false; }
  bool BuildEntity(const PBProto::PBEntity& pbEntity, bool enableAI, bool actorInstanceSys) override;
  ESkillSlot GetSkillSlotFromConf(int skillId) const override;
};

/// A boss that has a sheet of its own.
class BossEntity : public CharacterEntity {
 public:
  int GetLayerMask() const override;

 protected:
  /// Size, model and animations. `scale` 0 keeps the present one.
  void TakeBoss(float height, float radius, int modelId, int fsmId, float scale);
};

class WorldBossEntity final : public BossEntity {
 public:
  ESkillSlot GetSkillSlotFromConf(int skillId) const override;

 protected:
  void InitSheetData(int customModelId) override;
};

class GvgBossEntity final : public BossEntity {
 public:
  ESkillSlot GetSkillSlotFromConf(int skillId) const override;

 protected:
  void InitSheetData(int customModelId) override;
};

class SummerBossEntity final : public BossEntity {
 public:
  ESkillSlot GetSkillSlotFromConf(int skillId) const override;

 protected:
  void InitSheetData(int customModelId) override;
};

class GuildBossEntity final : public BossEntity {
 public:
  ESkillSlot GetSkillSlotFromConf(int skillId) const override;

 protected:
  void InitSheetData(int customModelId) override;
};

}  // namespace Game::Logic::Entity
