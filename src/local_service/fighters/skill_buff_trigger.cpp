/*
 * Puts the buffs named in a config row on the attacker or the target of a hit. Init parses the
 * buff ids, Trigger picks the receiver and decides once for the whole list, and AddBuff applies
 * one buff and raises an event that depends on the result.
 */
#include "local_service/fighters/skill_buff_trigger.h"

#include "common/log/game_debug_log.h"
#include "core/parse.h"
#include "engine/random.h"
#include "local_service/fighters/character.h"
#include "local_service/game_event_sys.h"
#include "local_service/rules/skill_operator.h"
#include "net/proto/enumerations.h"
#include "script/config/lua_data_manager.h"
#include "script/config/skill_sheets.h"

namespace Game::LocalService {

using Common::EOccupationType;
using enum PBProto::EBuffEffect;

void CSkillBuffTrigger::Init(const Config::ConfSkillBuffTrigger& row, CSkillBase& skill) {
  targetType = static_cast<ESkillBuffTriggerTargetType>(row.buff_target());
  specialType = static_cast<ESkillBuffTriggerSpecialType>(row.special());
  triggerRate = row.buff_pro();
  skillInfo = &skill;
  buffIds.clear();
  std::string_view ids = row.buffid();
  while (!ids.empty()) {
    // Ids are split at semicolons: "101;102" gives 101, then 102. With no semicolon left, find
    // returns npos and substr takes the rest.
    const std::string_view id = ids.substr(0, ids.find(';'));
    // Drops the id and its semicolon. The last id has none, so the length is capped: for "102" it
    // is 3, not 4, as remove_prefix must not go past the end.
    ids.remove_prefix(std::min(id.size() + 1, ids.size()));
    if (const auto number = core::TryParseNumber<int>(id)) {
      buffIds.push_back(*number);
    } else {
      Common::GameDebugLog::LogError("a buff trigger names no buff: \"" + std::string(id) + "\"");
    }
  }
}

void CSkillBuffTrigger::Trigger(CCharacter& attacker, CCharacter& target) const {
  // Any target type other than TARGET means the attacker.
  CCharacter& receiver = targetType == ESkillBuffTriggerTargetType::TARGET ? target : attacker;
  // Read before the first buff is added, so the buffs of this trigger can't change the answer
  // halfway.
  const bool isSpecial = IsSpecial(receiver);
  // One roll for all the buffs: at a rate of 0.3, a roll of 0.2 adds them and 0.5 adds none.
  // Special receivers skip the roll.
  if (!isSpecial && triggerRate < engine::Random::Value()) return;
  for (const int buffId : buffIds) AddBuff(attacker, receiver, buffId, isSpecial);
}

bool CSkillBuffTrigger::IsSpecial(const CCharacter& receiver) const {
  using enum ESkillBuffTriggerSpecialType;
  // Looks at whoever gets the buff, which is the attacker for a SELF trigger. Unknown values fall
  // through to false.
  switch (specialType) {
    case NONE:
      return false;
    case ZHANSHI:
      return receiver.occupation == EOccupationType::ZHANSHI;
    case DAOZEI:
      return receiver.occupation == EOccupationType::DAOZEI;
    case FASHI:
      return receiver.occupation == EOccupationType::FASHI;
    case YOUXIA:
      return receiver.occupation == EOccupationType::YOUXIA;
    case MUSHI:
      return receiver.occupation == EOccupationType::MUSHI;
    case POISONING:
      return receiver.IsInBuffState(BUFF_EFFECT_POISONING);
    case BLOOD:
      return receiver.IsInBuffState(BUFF_EFFECT_BLOOD);
    case BAKE:
      return receiver.IsInBuffState(BUFF_EFFECT_BAKE);
    case GIDDY:
      return receiver.IsInBuffState(BUFF_EFFECT_GIDDY);
    case FROZEN:
      return receiver.IsInBuffState(BUFF_EFFECT_FROZEN);
    case PETRIFY:
      return receiver.IsInBuffState(BUFF_EFFECT_PETRIFY);
    case SILENT:
      return receiver.IsInBuffState(BUFF_EFFECT_SILENT);
  }
  return false;
}

void CSkillBuffTrigger::AddBuff(CCharacter& attacker, CCharacter& receiver, int buffId, bool isSpecial) const {
  const auto tell = [&](EDamageType type) {
    // Reads the slot from skillInfo, so Trigger must not run after OnRelease.
    CSkillOperator::OnTriggerEvent(CGameEventDef::Event_ActorHurt, &attacker, &receiver, skillInfo->slot, type);
  };
  const EAddBuffResult result = receiver.buffMgr.AddBuff(attacker, buffId, isSpecial);
  // A buff that was fended off is reported as well, and then the next line leaves.
  if (result == EAddBuffResult::DEFENCE) tell(EDamageType::DOT);
  if (result != EAddBuffResult::SUCCESS) return;
  const auto row = script::FindRow<Config::ConfBuff>(buffId);
  // A buff with both marks is reported twice, control first. Without a config row, a buff that was
  // added raises no event here.
  if (row && row->iscontrol() != 0) tell(EDamageType::CONTROLL);
  if (row && row->isabnorma() != 0) tell(EDamageType::DOT);
}

void CSkillBuffTrigger::OnRelease() {
  buffIds.clear();
  skillInfo = nullptr;
}

}  // namespace Game::LocalService
