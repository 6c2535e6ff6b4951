#pragma once

#include <cstdint>
#include <string>

#include "common/log/singleton.h"

namespace PBProto {
struct FightAction;
}
namespace Game::Logic::Entity {
class CharacterEntity;
}

/// What an action means for whoever it hits.
enum class EActionStyle {
  None,
  CritiAttack,
  AttackBlock,
  NormalAttack,
  ReboundHurt,
  HealHP,
  AttackDodge,
  Immune,
  ChangeEnergy,
  KillEnergy,
  HolyAttack,
  SkillAttack
};

/// How the text about it looks: the id of a ConfHeadInfo row, 0 for no text. User and enemy are sides of the attacker.
enum class EHeadDynamicInfoType {
  None,
  UserNormalAttack,
  UserCritiAttack,
  UserParryAttack,
  UserAttackDodge,
  UserHealHP,
  UserReboundHurt,
  UserVoidDebuff,
  EnemyNormalAttack,
  EnemyCritiAttack,
  EnemyParryAttack,
  EnemyAttackDodge,
  EnemyHealHP,
  EnemyReboundHurt,
  EnemyVoidDebuff,
  UserChangeEnergy,
  EnemyChangeEnergy,
  KillEnergy,
  UserHolyAttack,
  EnemyHolyAttack,
  UserAtrifactNormalAttack,
  UserArtifactCritiAttack,
  EnemyAtrifactNormalAttack,
  EnemyArtifactCritiAttack,
  UserAtrifactHP,
  EnemyArtifactHP,
  UserAtrifactChangeEnergy,
  EnemyArtifactChangeEnergy,
  UserSkillAttack,
  EnemySkillAttack,
  UserImmune,
  EnemyImmune
};

enum class EHeadType { None, User, Enemy };

/// Decides what is shown over the heads of fighters: which panel, for which side, and which text for an action.
class HeadInfoMgr final : public Game::Common::Singleton<HeadInfoMgr> {
 public:
  using CharacterEntity = Game::Logic::Entity::CharacterEntity;

  /// Returns the template of its panel; -1 for characters without one.
  static int GetHeadInfoIndex(int entityId);
  static int GetHeadInfoIndex(const CharacterEntity* entity);
  /// The player's side attacks, but for towers, which defend.
  static EHeadType GetHeadType(int entityId);

  /// Announces a text about an action. False when there is nothing to say.
  bool Show(const PBProto::FightAction& fightAction);
  /// Pushes FloatText after so many seconds, 0 for as soon as possible.
  void ShowBattleTextInfo(int entityId, EHeadDynamicInfoType headType, const std::string& text, int shieldValue,
                          float delayTime);
  static EActionStyle GetStyleName(const PBProto::FightAction& fightAction);
  static EHeadDynamicInfoType GetHeadInfoType(int attackerId, EActionStyle style);
  static int GetValue(const PBProto::FightAction& fightAction);
  static int GetShieldValue(const PBProto::FightAction& fightAction);
  /// Whether the sheet keeps quiet about this action.
  static bool IsProhibited(const PBProto::FightAction& fightAction, EHeadDynamicInfoType headType);

 protected:
  void Init() override;

 private:
  /// Writes the texts anew, in another language.
  void OnCleanLanguage();
};
