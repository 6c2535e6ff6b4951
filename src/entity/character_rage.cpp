/*
 * Decides whether the active skill may be cast, from rage or from counted buff stacks. The skill's
 * row picks the way, and from then on counts of two buffs matter: one to gather, one that hinders.
 * Setters raise an event on the character only when a value really changes.
 */
#include "entity/character_rage.h"

#include "core/parse.h"
#include "entity/character_entity.h"
#include "script/config/lua_data_manager.h"
#include "script/config/skill_sheets.h"

namespace Game::Logic::Entity {
namespace {

/// Reads two whole numbers, before and after the first comma; what is none stays as it is.
void ReadPair(std::string_view text, CharacterRage::Stacks& stacks) {
  const std::size_t comma = text.find(',');
  if (comma == text.npos) return;
  // A third part is cut off: "1001,3,5" gives buffId 1001 and most 3. Without a comma both stay.
  const std::string_view rest = text.substr(comma + 1);
  stacks.buffId = core::TryParseNumber<int>(text.substr(0, comma)).value_or(stacks.buffId);
  stacks.most = core::TryParseNumber<int>(rest.substr(0, rest.find(','))).value_or(stacks.most);
}

}  // namespace

void CharacterRage::Take(int rage, int mostRage) {
  rage_ = rage;
  mostRage_ = mostRage;
}
void CharacterRage::Set(int rage) {
  if (std::exchange(rage_, rage) != rage) character_.OnRageChangeEvent(rage_, mostRage_);
}
void CharacterRage::SetMost(int mostRage) {
  if (std::exchange(mostRage_, mostRage) != mostRage) character_.OnRageChangeEvent(rage_, mostRage_);
}
bool CharacterRage::IsFull() const {
  // With 3 needed and 0 hindering allowed, 3 gathered are enough until one hindering stack comes.
  return isStacks() ? gathered_.count >= gathered_.most && !IsHindered() : rage_ >= mostRage_;
}

void CharacterRage::TakeSkill(int skillId) {
  const auto skill = script::FindRow<Config::ConfSkill>(skillId, false);
  if (!skill || skill->skill_enable_condition() != 2) return;
  ReadPair(skill->skill_enable_condition_param(), gathered_);
  ReadPair(skill->skill_enable_condition_param2(), hindering_);
}
void CharacterRage::CountBuff(int buffId, int count) {
  if (buffId == gathered_.buffId) {
    SetGathered(count);
  } else if (buffId == hindering_.buffId) {
    SetHindering(count);
  }
}
void CharacterRage::SetCount(Stacks& stacks, int count) {
  if (std::exchange(stacks.count, count) == count) return;
  // A change of the hindering stacks also reports the gathered count, since together they decide.
  character_.OnBuffRageChangeEvent(gathered_.count, gathered_.most, !IsHindered());
}

}  // namespace Game::Logic::Entity
