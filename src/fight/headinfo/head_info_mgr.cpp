/*
 * Turns fight actions into the texts that float over their targets, and picks the panel and side
 * of a fighter. Show derives a style from the action, lets the style and the attacker's side
 * choose a ConfHeadInfo row, drops what the sheet prohibits or what has no value to tell, and
 * pushes the rest through Common::FloatText. The side is the attacker's, although the text appears
 * over the target. The methods that classify are static and work from their arguments and the
 * entity manager.
 */
#include "fight/headinfo/head_info_mgr.h"

#include <array>

#include "common/events/notices.h"
#include "entity/character_entity.h"
#include "entity/entity_manager.h"
#include "fight/skill_action_handler_factory.h"
#include "net/proto/enumerations.h"
#include "net/proto/fight_report_messages.h"
#include "script/config/effect_sheets.h"
#include "script/config/lua_data_manager.h"
#include "script/host/call.h"

using namespace Game;
using Common::ECreatureType;
using Common::EFightGroup;
using Logic::Entity::EntityManager;
using PBProto::FightAction;
using enum PBProto::EFightActionType;

namespace {

// A missing parameter counts as 0, so a hurt that carries none becomes a NormalAttack of value 0,
// which Show drops.
int Parameter(const FightAction& action, std::size_t place) {
  return place < action.int_param.size() ? action.int_param[place] : 0;
}

/// 1, unless scripts show the boss's health in a panel of their own.
int IndexOfBoss(const char* function) {
  // A function that scripts do not define, or a call that yields no value, counts as false and
  // leaves 1.
  return script::HasFunction(function) && script::Call<bool>(function).value_or(false) ? -1 : 1;
}

// Place 4 outranks the others: {120, 0, 0, 2, 30} is a HolyAttack although place 3 asks for
// CritiAttack. Place 5 matters only when place 3 is none of 0, 1 and 2, so {120, 0, 0, 3, 0, 2} is
// a SkillAttack.
EActionStyle StyleOfHurt(const FightAction& action) {
  if (Parameter(action, 4) > 0) return EActionStyle::HolyAttack;
  switch (Parameter(action, 3)) {
    case 0:
      return EActionStyle::NormalAttack;
    case 1:
      return EActionStyle::AttackBlock;
    case 2:
      return EActionStyle::CritiAttack;
    default:
      return Parameter(action, 5) == 2 ? EActionStyle::SkillAttack : EActionStyle::NormalAttack;
  }
}

/// The text for each style: of the player's artifact, anybody else of the player's, an enemy's artifact, other enemies.
struct Texts {
  int userArtifact, user, enemyArtifact, enemy;
};
// Indexed by the number of the EActionStyle, so the rows must keep the order of that enum, and a
// new style needs its row here, or GetHeadInfoType would read past the end. A CritiAttack by an
// enemy that is no artifact takes row 1, last column: 9, which is EnemyCritiAttack.
constexpr Texts kTexts[] = {
    {0, 0, 0, 0},      // None
    {21, 2, 23, 9},    // CritiAttack
    {3, 3, 10, 10},    // AttackBlock
    {20, 1, 22, 8},    // NormalAttack
    {6, 6, 13, 13},    // ReboundHurt
    {24, 5, 25, 12},   // HealHP
    {4, 4, 11, 11},    // AttackDodge
    {30, 30, 31, 31},  // Immune
    {26, 15, 27, 16},  // ChangeEnergy
    {17, 17, 17, 17},  // KillEnergy
    {18, 18, 19, 19},  // HolyAttack
    {28, 28, 29, 29},  // SkillAttack
};

// A cure of 250 reads "+250" and a hurt of 250 "-250", while an energy change has just the sign of
// its own value. Dodging and immunity have no number, and their empty text leaves the wording to
// the label or icon of the sheet row.
std::string TextOf(const FightAction& action, EActionStyle style, int value) {
  if (style == EActionStyle::AttackDodge || style == EActionStyle::Immune) return {};
  const std::string number = std::to_string(value);
  switch (action.action_type) {
    case FIGHT_ACTION_CURE:
    case FIGHT_ACTION_RELIVE:
    case FIGHT_ACTION_SUCK_HP:
      return "+" + number;
    case FIGHT_ACTION_HURT:
    case FIGHT_ACTION_BACK_DAMAGE:
      return "-" + number;
    default:
      return number;
  }
}

}  // namespace

void HeadInfoMgr::Init() {
  Common::ForgetTexts.Hear<&HeadInfoMgr::OnCleanLanguage>(this);
}
void HeadInfoMgr::OnCleanLanguage() {
  // The rows carry label texts, so the sheet is dropped when texts are to be forgotten.
  script::LuaDataManager::GetInstance().DisposeEntitySheet<Config::ConfHeadInfo>();
}

int HeadInfoMgr::GetHeadInfoIndex(int entityId) {
  return GetHeadInfoIndex(EntityManager::GetInstance().GetEntity<CharacterEntity>(entityId));
}

// Sides matter here only for heroes and players: attackers get 0, the others share 1 with common
// monsters. Null gives -1, which covers ids that the other overload cannot find.
int HeadInfoMgr::GetHeadInfoIndex(const CharacterEntity* entity) {
  if (!entity) return -1;
  switch (entity->creatureType()) {
    case ECreatureType::Hero:
    case ECreatureType::Player:
      return entity->fightGroup == EFightGroup::ATTACKER ? 0 : 1;
    case ECreatureType::Monster:
    case ECreatureType::BattleTeaching_Assisted:
    case ECreatureType::BattleTeaching_Protect:
      return 1;
    case ECreatureType::Monster_Elite:
    case ECreatureType::Boss:
      return 2;
    case ECreatureType::GuildBoss:
      return IndexOfBoss("GameDataMgr.GuildRaidManager:GetShowBossHeadInfo");
    case ECreatureType::SummerBoss:
      return IndexOfBoss("GameDataMgr.SummerBossMgr:GetShowBossHeadInfo");
    case ECreatureType::TowerDefense:
      return 3;
    default:
      return -1;
  }
}

EHeadType HeadInfoMgr::GetHeadType(int entityId) {
  const auto* const entity = EntityManager::GetInstance().GetEntity<CharacterEntity>(entityId);
  // An attacker that cannot be found counts as the player's, so its action still gets a text from
  // the user columns.
  if (!entity) return EHeadType::User;
  const bool isAttacker = entity->fightGroup == EFightGroup::ATTACKER;
  const bool isTower = entity->creatureType() == ECreatureType::TowerDefense;
  // True when exactly one of the two holds: an attacker that is no tower, or a tower that does not
  // attack. A defending hero and an attacking tower are both enemies.
  return isAttacker != isTower ? EHeadType::User : EHeadType::Enemy;
}

bool HeadInfoMgr::Show(const FightAction& fightAction) {
  const EActionStyle style = GetStyleName(fightAction);
  const EHeadDynamicInfoType type = GetHeadInfoType(fightAction.attacker_id, style);
  if (type == EHeadDynamicInfoType::None || IsProhibited(fightAction, type)) return false;
  const int value = GetValue(fightAction);
  const bool isWord = style == EActionStyle::AttackDodge || style == EActionStyle::Immune;
  // GetValue gives 0 for dodging and immunity, so these words are let through here. ChangeEnergy
  // passes with 0 or a negative value too, but KillEnergy needs at least 1 like the rest.
  if (value < 1 && !isWord && style != EActionStyle::ChangeEnergy) return false;
  ShowBattleTextInfo(fightAction.target_id, type, TextOf(fightAction, style, value), GetShieldValue(fightAction), 0);
  return true;
}

void HeadInfoMgr::ShowBattleTextInfo(int entityId, EHeadDynamicInfoType headType, const std::string& text,
                                     int shieldValue, float delayTime) {
  Common::FloatText.PushLater(delayTime, entityId, static_cast<int>(headType), text, shieldValue);
}

EActionStyle HeadInfoMgr::GetStyleName(const FightAction& fightAction) {
  switch (fightAction.action_type) {
    case FIGHT_ACTION_HURT:
      return StyleOfHurt(fightAction);
    case FIGHT_ACTION_CURE:
    case FIGHT_ACTION_RELIVE:
    case FIGHT_ACTION_SUCK_HP:
      return EActionStyle::HealHP;
    case FIGHT_ACTION_DODGE:
      return EActionStyle::AttackDodge;
    case FIGHT_ACTION_BACK_DAMAGE:
      return EActionStyle::ReboundHurt;
    case FIGHT_CHANGE_ENERGY:
      // Place 0 tells the kind of change and place 1 the amount: {2, 50} is a KillEnergy of 50,
      // {1, 50} a ChangeEnergy of 50.
      return Parameter(fightAction, 0) == 2 ? EActionStyle::KillEnergy : EActionStyle::ChangeEnergy;
    case FIGHT_IMMUNE:
      return EActionStyle::Immune;
    default:
      return EActionStyle::None;
  }
}

EHeadDynamicInfoType HeadInfoMgr::GetHeadInfoType(int attackerId, EActionStyle style) {
  // EActionStyle::None leads to the row of zeros and thus to EHeadDynamicInfoType::None, at which
  // Show stops.
  const Texts& texts = kTexts[static_cast<std::size_t>(style)];
  const bool isArtifact = EntityManager::GetInstance().IsArtifact(attackerId);
  const bool isUser = GetHeadType(attackerId) == EHeadType::User;
  const int type =
      isUser ? (isArtifact ? texts.userArtifact : texts.user) : (isArtifact ? texts.enemyArtifact : texts.enemy);
  return static_cast<EHeadDynamicInfoType>(type);
}

// The amount has no fixed place: a revival keeps it in place 2, an energy change in place 1, the
// others in place 0.
int HeadInfoMgr::GetValue(const FightAction& fightAction) {
  switch (fightAction.action_type) {
    case FIGHT_ACTION_HURT:
    case FIGHT_ACTION_CURE:
    case FIGHT_ACTION_SUCK_HP:
    case FIGHT_ACTION_BACK_DAMAGE:
      return Parameter(fightAction, 0);
    case FIGHT_ACTION_RELIVE:
      return Parameter(fightAction, 2);
    case FIGHT_CHANGE_ENERGY:
      return Parameter(fightAction, 1);
    default:
      return 0;
  }
}
int HeadInfoMgr::GetShieldValue(const FightAction& fightAction) {
  // The same place makes StyleOfHurt choose HolyAttack, so a shield value above 0 comes together
  // with that style.
  return fightAction.action_type == FIGHT_ACTION_HURT ? Parameter(fightAction, 4) : 0;
}

bool HeadInfoMgr::IsProhibited(const FightAction& fightAction, EHeadDynamicInfoType headType) {
  const auto row = script::FindRow<Config::ConfHeadInfo>(static_cast<int>(headType), false);
  // Without a row or a list nothing is prohibited, and the action id need not be worked out.
  if (!row || row->prohibit_action().empty()) return false;
  const int actionId = Logic::Skill::SkillActionHandlerFactory::GetActionId(fightAction);
  return actionId >= 0 && std::ranges::find(row->prohibit_action(), actionId) != row->prohibit_action().end();
}
