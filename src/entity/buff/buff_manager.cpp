/*
 * Keeps the buffs of one character and counts the states they give it. InsertBuff makes or renews
 * an entry, counts its states if it is new, starts effects and looks, and announces the change;
 * DeleteBuff announces first and then takes all this back. A state begins with the first buff that
 * gives it and ends with the last. Init must come first, as InsertBuff does nothing without a
 * character. Listeners and state changes may end buffs on the way, so entries are tested or looked
 * up again after such calls.
 */
#include "entity/buff/buff_manager.h"

#include <algorithm>

#include "common/events/notices.h"
#include "common/log/game_debug_log.h"
#include "common/settings/global_define.h"
#include "engine/clock.h"
#include "entity/character_entity.h"
#include "entity/character_rage.h"
#include "entity/character_sheep_state.h"
#include "entity/character_skills.h"
#include "entity/entity_manager.h"
#include "entity/fsm/character_state_last_cast.h"
#include "entity/fsm/character_state_manager.h"
#include "net/proto/enumerations.h"
#include "render/quality/game_quality.h"
#include "render/sound/sound_manager.h"
#include "script/config/buff_sheets.h"
#include "script/config/lua_data_manager.h"

// Which buffs there are, and what the character suffers from them. What players see is in buff_look.cpp.
namespace Game::Logic::Buff {
namespace {

using Entity::CharacterEntity;
using Entity::CharacterSheepState;
using script::FindRow;
using enum PBProto::EBuffEffect;
using ID = CharacterEntity::ID;

/// The effects that lead to a state, the strongest first.
constexpr std::pair<PBProto::EBuffEffect, ID> kControlStates[] = {
    {BUFF_EFFECT_AIR_FLOATING, ID::AIR_FLOATING},
    {BUFF_EFFECT_BUBBLE_FLOATING, ID::BUBBLE_FLOATING},
    {BUFF_EFFECT_FROZEN, ID::FROZEN},
    {BUFF_EFFECT_PETRIFY, ID::PETRIFY},
    {BUFF_EFFECT_GIDDY, ID::GIDDY},
    {BUFF_EFFECT_IMMOBILIZE, ID::PAUSE},
};

constexpr std::size_t kMostBuffs = 500;  // on one character, whatever a report says

// Passes on the control effect, the abnormal one and each ban of the row, where 0 stands for none.
// An effect named twice in a row is passed twice, when counting up as well as down, so the counts
// still match.
template <class Call>
void ForEachState(const Config::ConfBuff& row, Call&& call) {
  const auto tell = [&](int effect) {
    if (effect != 0) call(static_cast<PBProto::EBuffEffect>(effect));
  };
  tell(row.iscontrol());
  tell(row.isabnorma());
  std::ranges::for_each(row.ban(), tell);
}

}  // namespace

void BuffManager::Init(CharacterEntity& character) {
  character_ = &character;
  effects_.SetCharacter(&character);
  originalScale_ = character.scale();
}

// --- Buffs come and go ---------------------------------------------------------------------------------------------

void BuffManager::InsertBuff(int attackerId, int buffEntityId, int templateId, float leftTime, int count) {
  if (!character_) return;
  const bool isNew = !buffs_.contains(buffEntityId);
  // The limit holds back new buffs only; one that is there can be renewed even when the list is
  // full.
  if (isNew && buffs_.size() >= kMostBuffs) return;
  if (isNew) {
    auto made = Common::TakePooled<BuffInfo>();
    made->Init(templateId, buffEntityId);
    buffs_.emplace(buffEntityId, std::move(made));
  }
  const engine::Ptr<BuffInfo> buff = GetBuffInfo(buffEntityId);
  // Must come before CountStates, which takes the taunting attacker from the buff and, through
  // ScaleBy, its stacks.
  Renew(*buff, attackerId, leftTime, count);
  if (const auto row = FindRow<ConfBuff>(templateId)) {
    // Only a new buff is counted. DeleteBuff uncounts once, so counting renewals would leave the
    // state on for good.
    if (isNew) CountStates(*buff, *row);
    if (!buff) return;  // the character's new state has ended it
    effects_.Start(*buff, *row, isNew);
    SwitchModel(*buff, *row, true);
  }
  Announce(buffEntityId, isNew ? EBuffOperateType::ADD : EBuffOperateType::REFRESH);
  CountRage(templateId, count);
}

void BuffManager::UpdateBuff(int attackerId, int buffEntityId, float leftTime, int count) {
  BuffInfo* const buff = GetBuffInfo(buffEntityId);
  if (!buff) return;
  Renew(*buff, attackerId, leftTime, count);
  const int templateId = buff->templateId();
  const auto row = FindRow<ConfBuff>(templateId);
  if (!row) return;
  // The stacks are an exponent in ScaleBy, so a new count can change the size although no state
  // begins or ends.
  RefreshScale(*row);
  effects_.Start(*buff, *row, false);
  SwitchModel(*buff, *row, true);
  Announce(buffEntityId, EBuffOperateType::REFRESH);
  CountRage(templateId, count);
}

void BuffManager::Renew(BuffInfo& buff, int attackerId, float leftTime, int count) {
  buff.leftTime = leftTime;
  buff.count = count;
  buff.attackerId = attackerId;
  buff.startTime = engine::Clock::preciseTime();
}

void BuffManager::DeleteBuff(int buffEntityId) {
  if (!buffs_.contains(buffEntityId)) return;
  Announce(buffEntityId, EBuffOperateType::REMOVE);  // listeners still find it
  // Looked up again, because a listener may have deleted the buff during the announcement.
  const auto found = buffs_.find(buffEntityId);
  if (found == buffs_.end()) return;
  // Taken out of the map before UncountStates, so that ScaleBy no longer includes it. The local
  // handle keeps it alive for the steps below.
  const Common::Pooled<BuffInfo> buff = std::move(found->second);
  buffs_.erase(found);
  CountRage(buff->templateId(), 0);
  const auto row = FindRow<ConfBuff>(buff->templateId());
  if (row) UncountStates(*row);
  // Stands before the test of the row, so the effects are given back even when the row is missing.
  effects_.Release(*buff);
  if (!row) return;
  SwitchModel(*buff, *row, false);
  if (row->audio_type() == 1 && !row->audio().empty()) {
    Common::Sound::SoundManager::GetInstance().StopSound(row->audio());
  }
}

void BuffManager::ClearAllBuffs() {
  // The ids are copied because DeleteBuff changes the map. An id that a listener has removed
  // meanwhile is simply passed over.
  std::vector<int> ids;
  for (const auto& [id, buff] : buffs_) ids.push_back(id);
  for (const int id : ids) DeleteBuff(id);
  RestoreScale();
}

void BuffManager::Clear() {
  // The map is emptied before the loop, so code called from here finds no buffs. SwitchModel and
  // RestoreScale need character_, which is why it is reset only after them.
  for (const auto& [id, buff] : std::exchange(buffs_, {})) {
    if (const auto row = FindRow<ConfBuff>(buff->templateId(), false)) SwitchModel(*buff, *row, false);
  }
  states_.clear();
  RestoreScale();
  character_ = nullptr;
  effects_.SetCharacter(nullptr);
  originalScale_ = 0;
  tauntAttackerId_ = 0;
  effects_.Clear();  // last: whoever hears that one ends may ask for more
}

BuffInfo* BuffManager::GetBuffInfo(int buffEntityId) const {
  const auto found = buffs_.find(buffEntityId);
  return found == buffs_.end() ? nullptr : found->second.get();
}
void BuffManager::Foreach(const std::function<void(BuffInfo&)>& callback) const {
  std::vector<engine::Ptr<BuffInfo>> all;  // the callback may end some
  for (const auto& [id, buff] : buffs_) all.emplace_back(buff.get());
  for (const auto& buff : all) {
    if (buff) callback(*buff);
  }
}

void BuffManager::Announce(int buffEntityId, EBuffOperateType type) const {
  // A removal cannot wait: DeleteBuff erases the buff right after this call, and listeners are to
  // find it still. Weak devices get the other notices later.
  const bool canWait = type != EBuffOperateType::REMOVE && GameQuality::IsHardWareLowQuality();
  const int id = character_->entityId();
  canWait ? Common::BuffChanged.PushLater(0, id, buffEntityId, type) : Common::BuffChanged.Push(id, buffEntityId, type);
}

void BuffManager::CountRage(int templateId, int count) const {
  if (character_) character_->rage().CountBuff(templateId, count);
}

// --- What the character suffers ------------------------------------------------------------------------------------

void BuffManager::CountStates(const BuffInfo& buff, const ConfBuff& row) {
  // The attacker's id is copied, as a state that begins here may end the buff while the walk goes
  // on.
  ForEachState(row, [&, attackerId = buff.attackerId](EBuffEffect effect) {
    // BeginState runs only when the count goes from 0 to 1. Interrupting and taunting happen for
    // each new buff, so the latest taunter counts.
    if (++states_[effect] == 1) BeginState(effect, row);
    if (effect == BUFF_EFFECT_INTERRUPT_SKILL) character_->skills().Interrupt();
    if (effect == BUFF_EFFECT_BE_TAUNT) tauntAttackerId_ = attackerId;
  });
  RefreshScale(row);
  // Comes after the whole row is counted, so that the strongest of all present effects is chosen.
  ChangeControlledCharacterState();
}

void BuffManager::BeginState(EBuffEffect effect, const ConfBuff& row) {
  auto& states = character_->characterStateManager();
  const ID current = states.GetCurrentID();
  if (effect == BUFF_EFFECT_AVOID_MOVE && (current == ID::RUN || current == ID::WALK)) {
    states.SetCurrentID(ID::STAND, false);
  } else if (effect == BUFF_EFFECT_LAST_CAST) {
    // The state is made and given the buff's id even during a skill; only the switch to it is left
    // out then.
    static_cast<Entity::FSM::CharacterStateLastCast*>(states.Create(ID::LAST_CAST))->buffId = row.id();
    if (current != ID::CAST_SKILL) states.SetCurrentID(ID::LAST_CAST, false);
  } else if (effect == BUFF_EFFECT_SHEEP && current == ID::DEATH) {
    Common::GameDebugLog::LogError("character was death. add sheep buff:" + std::to_string(character_->entityId()));
  } else if (effect == BUFF_EFFECT_SHEEP) {
    CharacterSheepState::Enter(*character_);
  }
}

void BuffManager::UncountStates(const ConfBuff& row) {
  ForEachState(row, [&](EBuffEffect effect) {
    const auto found = states_.find(effect);
    // With two freezing buffs the first removal takes the count from 2 to 1 and the state holds.
    // At 0 the entry must be erased, since IsInBuffState asks only whether it exists.
    if (found == states_.end() || --found->second > 0) return;
    states_.erase(found);
    if (effect == BUFF_EFFECT_BE_TAUNT) tauntAttackerId_ = 0;
  });
  RefreshScale(row);
}

std::optional<BuffManager::StateID> BuffManager::ControlState() const {
  // The order of the table decides: a character both giddy and frozen gets FROZEN, which stands
  // earlier.
  const auto* const control =
      std::ranges::find_if(kControlStates, [&](auto& each) { return IsInBuffState(each.first); });
  return control == std::end(kControlStates) ? std::nullopt : std::optional(control->second);
}
bool BuffManager::ChangeControlledCharacterState() {
  const auto state = ControlState();
  if (!state || !character_ || character_->currentStateId() == ID::DEATH) return false;
  character_->characterStateManager().SetCurrentID(*state, true);
  return true;
}

bool BuffManager::CanMove() const {
  return !IsInBuffState(BUFF_EFFECT_AVOID_MOVE);
}
bool BuffManager::IsControlled() const {
  // Not the same set as kControlStates: silence counts here without leading to a state, and the
  // two kinds of floating are not asked for.
  return std::ranges::any_of(
      std::initializer_list<EBuffEffect>{BUFF_EFFECT_GIDDY, BUFF_EFFECT_FROZEN, BUFF_EFFECT_PETRIFY, BUFF_EFFECT_SILENT,
                                         BUFF_EFFECT_IMMOBILIZE},
      [&](EBuffEffect effect) { return IsInBuffState(effect); });
}
bool BuffManager::IsAbNormal() const {
  return IsInBuffState(BUFF_EFFECT_POISONING) || IsInBuffState(BUFF_EFFECT_BLOOD) || IsInBuffState(BUFF_EFFECT_BAKE);
}
CharacterEntity* BuffManager::GetTauntAttacker() const {
  if (tauntAttackerId_ == 0) return nullptr;
  return Entity::EntityManager::GetInstance().GetEntity<CharacterEntity>(tauntAttackerId_);
}

// --- Sizes ---------------------------------------------------------------------------------------------------------

void BuffManager::RefreshScale(const ConfBuff& row) {
  using Common::GlobalDefine;
  // Worked out from the original size rather than the present one, so repeated calls do not add
  // up. Once the last such buff is gone, ScaleBy gives 1 and the character is back at its own
  // size.
  if (row.iscontrol() == static_cast<int>(BUFF_EFFECT_EXPAND_MODEL) && originalScale_ > 0 && character_) {
    character_->SetScale(
        std::min(originalScale_ * ScaleBy(BUFF_EFFECT_EXPAND_MODEL, ""), GlobalDefine::MAX_BUFF_MODEL_SCALE));
  } else if (row.iscontrol() == static_cast<int>(BUFF_EFFECT_EXPAND_EFFECT)) {
    const std::string& name = row.iscontrol_param();
    effects_.SetScale(name, std::min(ScaleBy(BUFF_EFFECT_EXPAND_EFFECT, name), GlobalDefine::MAX_BUFF_EFFECT_SCALE));
  }
}

float BuffManager::ScaleBy(EBuffEffect effect, const std::string& effectName) const {
  float scale = 1;
  for (const auto& [id, buff] : buffs_) {
    const auto row = FindRow<ConfBuff>(buff->templateId(), false);
    if (!row || row->iscontrol() != static_cast<int>(effect)) continue;
    // Without a name, rows with a number of 0 or less are skipped, as a single 0 would bring the
    // whole product to 0. With a name, only rows meant for that effect count.
    if (effectName.empty() ? row->iscontrol_num() <= 0 : row->iscontrol_param() != effectName) continue;
    // A number of 1.2 with 3 stacks gives 1.2 * 1.2 * 1.2 = 1.728. A count of 0 or less gives the
    // power 0 and so the factor 1.
    scale *= std::pow(row->iscontrol_num(), static_cast<float>(std::max(buff->count, 0)));
  }
  return scale;
}

void BuffManager::RestoreScale() {
  // An original size of 0 means that none is known, as after Clear, and the character is then left
  // as it is.
  if (character_ && originalScale_ > 0 && character_->scale() != originalScale_) character_->SetScale(originalScale_);
}

}  // namespace Game::Logic::Buff
