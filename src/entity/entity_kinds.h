#pragma once

#include "entity/character_entity.h"

namespace Game::Common {
class ParticleInstance;
}

/// The kinds of characters. They differ in the sheets that they are built from, and in how they appear.
namespace Game::Logic::Entity {

class HeroEntity final : public CharacterEntity {
 public:
  int GetLayerMask() const override;
  const std::string& Name() const { return name_; }
  void ShowActor() override;
  void HideActor() override;
  /// Gives the player's own heroes one, where others have real shadows.
  void OnBlackShadow(const std::string& fxName) override;
};

/// What players can do with an NPC: any of four, or EFT_ALLNOT.
enum EntityFeatureType : int {
  EFT_None = 0,
  EFT_Name = 1,
  EFT_Interactive = 2,
  EFT_Interactive_Name = 3,
  EFT_Shadow = 4,
  EFT_Shadow_Name = 5,
  EFT_Shadow_Interactive = 6,
  EFT_Shadow_Interactive_Name = 7,
  EFT_Rotation = 8,
  EFT_Rotation_Name = 9,
  EFT_Rotation_Interactive = 10,
  EFT_Rotation_Interactive_Name = 11,
  EFT_Rotation_Shadow = 12,
  EFT_Rotation_Shadow_Name = 13,
  EFT_Rotation_Shadow_Interactive = 14,
  EFT_Rotation_Shadow_Interactive_Name = 15,
  EFT_ALLNOT = 16,
};

class NPCEntity final : public CharacterEntity {
 public:
  int creatureID = 0;
  EntityFeatureType mFeatureType = EFT_ALLNOT;
  engine::Ptr<Common::ParticleInstance> m_DefautAttatchEffect;  // goes with it

  bool IsCanShadow() const { return Has(EFT_Shadow); }
  bool IsCanRotation() const { return Has(EFT_Rotation); }
  bool IsCanInteractive() const { return Has(EFT_Interactive); }
  bool IsCanShowName() const { return true; }
  bool IsCanShowSelectEffect() const { return mFeatureType != EFT_ALLNOT; }

  int GetLayerMask() const override;
  void OnBlackShadow(const std::string& fxName) override;
  void Clear() override;

 private:
  bool Has(EntityFeatureType feature) const {
    return mFeatureType >= EFT_None && mFeatureType < EFT_ALLNOT && (mFeatureType & feature) != 0;
  }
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
  /// Takes size, model and animations. `scale` 0 keeps the present one.
  void TakeBoss(float height, float radius, int modelId, int fsmId, float scale);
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
