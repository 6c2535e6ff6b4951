/*
 * Turns a row of animation config into timed actions and drives them as one. Init fills three
 * stores: actions that run at every start, alternatives of which a start picks one, and, when
 * given an action group, triggers. Start makes the pick; Update, Finish and the pause and freeze
 * calls then reach the fixed actions and the picked alternative through ForEach. Triggers are
 * started singly by StartAction, and of the shared calls only Update and Finish reach them.
 */
#include "entity/skill/skill_action.h"

#include "engine/random.h"
#include "entity/character_entity.h"
#include "entity/skill/outfit_animations.h"
#include "entity/skill/skill_animation.h"
#include "entity/skill/skill_camera.h"
#include "entity/skill/skill_effect.h"
#include "entity/skill/skill_senses.h"
#include "script/config/skill_animation_sheets.h"
#include "script/config/skill_sheets.h"

namespace Game::Logic::Skill {
namespace {

/// Delays belong to names by their place; what has none begins at once.
float DelayAt(const std::vector<float>& delays, std::size_t i) {
  return i < delays.size() ? delays[i] : 0;
}
// The names decide how many effects there are: three names with the delays {0.5} start at 0.5, 0
// and 0, and surplus delays are ignored.
void AddEffects(Actions& actions, const std::vector<std::string>& names, const std::vector<float>& delays,
                Entity::CharacterEntity& character) {
  for (std::size_t i = 0; i < names.size(); ++i) {
    AddAction<SkillEffect>(actions, DelayAt(delays, i), names[i], character);
  }
}

}  // namespace

bool SkillAction::Init(int animationId, CharacterEntity& character) {
  OnRelease();
  id_ = animationId;
  const auto row = GetSkillAnimationConfWithOutfit(animationId, &character);
  // A missing row still counts as success: the id is set and the lists stay empty, so later calls
  // have nothing to go through.
  if (!row) return true;
  AddFixed(*row, character);
  AddSequences(*row, character);
  return true;
}
bool SkillAction::Init(const Config::ConfSkillActionGroup& actionGroup, int animationId, CharacterEntity& character) {
  // Has to come first, because it releases all that was built before, triggers included.
  Init(animationId, character);
  for (const int id : actionGroup.single_action()) {
    triggers_.push_back(Common::TakePooled<SkillTrigger>());
    triggers_.back()->Init(id, character);
  }
  return true;
}

void SkillAction::AddFixed(const Config::ConfSkillAnimation& row, CharacterEntity& character) {
  // One action plays both animations, so a row that names only the pet's still gets one, with an
  // empty name for the caster.
  if (!row.skill_action().empty() || !row.pet_action().empty()) {
    AddAction<SkillAnimation>(actions_, 0.0f, row.skill_action(), character, nullptr, row.pet_action());
  }
  AddEffects(actions_, row.effect(), row.delay(), character);
  if (!row.audio().empty()) AddAction<SkillAudio>(actions_, 0.0f, row.audio());
  for (std::size_t i = 0; i < row.shake_id().size(); ++i) {
    AddAction<SkillShake>(actions_, DelayAt(row.camera_shake(), i), row.shake_id()[i]);
  }
  if (!row.camera().empty()) AddAction<SkillCamera>(actions_, row.camera(), character);
  if (row.vibrate_duration() > 0 && row.vibrate_intensity() > 0) {
    AddAction<SkillVibrate>(actions_, row.vibrate_delay(), row.vibrate_duration(), row.vibrate_intensity(),
                            row.vibrate_sharpness());
  }
}

void SkillAction::AddSequences(const Config::ConfSkillAnimation& row, CharacterEntity& character) {
  constexpr int kAnyOne = 1, kAll = 2;
  if (row.seq_type() != kAnyOne && row.seq_type() != kAll) return;
  for (const auto& sequence : row.action_list()) {
    if (!sequence) continue;
    // With kAll each sequence joins the fixed actions; otherwise each gets a list of its own, so
    // three sequences make three alternatives. Growing the vector can move the lists, so the
    // reference must not be kept beyond this round.
    Actions& actions = row.seq_type() == kAll ? actions_ : alternatives_.emplace_back();
    if (!sequence->action_seq().empty()) {
      AddAction<SkillAnimation>(actions, sequence->delay_seq(), sequence->action_seq(), character, nullptr, "");
    }
    AddEffects(actions, sequence->effect_seq(), sequence->effect_delay_seq(), character);
  }
}

/// By index: whoever hears that an animation makes way may remove the caster, and with it all of them.
template <class Call>
void SkillAction::ForEach(Call&& call) {
  // Sizes and chosen_ are read again before each step, so both loops end when a call has led to
  // OnRelease.
  for (std::size_t i = 0; i < actions_.size(); ++i) call(*actions_[i]);
  for (std::size_t i = 0; chosen_ && i < chosen_->size(); ++i) call(*(*chosen_)[i]);
}

void SkillAction::Start(int targetId, float cutTime) {
  // Must run before chosen_ changes: ForEach would otherwise finish the new pick and leave the
  // previous one running.
  Finish();
  const int count = static_cast<int>(alternatives_.size());
  chosen_ = count > 0 ? &alternatives_[static_cast<std::size_t>(engine::Random::Range(0, count))] : nullptr;
  ForEach([&](ActionBase& action) { action.Start(targetId, cutTime); });
}
void SkillAction::StartAction(int trrigerId, int targetId, const SkillBase& skill) {
  if (SkillTrigger* const trigger = GetSkillTrigger(trrigerId)) trigger->Start(targetId, skill);
}
void SkillAction::Update(float deltaTime) {
  ForEach([&](ActionBase& action) { action.Update(deltaTime); });
  for (const auto& trigger : triggers_) {
    if (trigger->isTriggering()) trigger->Update(deltaTime);
  }
}
void SkillAction::Finish(StopActionParams param) {
  ForEach([&](ActionBase& action) { action.Finish(param); });
  for (const auto& trigger : triggers_) trigger->Finish(param);
}
void SkillAction::Pause() {
  ForEach([](ActionBase& action) { action.Pause(); });
}
void SkillAction::Resume() {
  ForEach([](ActionBase& action) { action.Resume(); });
}
void SkillAction::OnFreezeFrame() {
  ForEach([](ActionBase& action) { action.OnFreezeFrame(); });
}
void SkillAction::OnUnfreezeFrame() {
  ForEach([](ActionBase& action) { action.OnUnfreezeFrame(); });
}

SkillTrigger* SkillAction::GetSkillTrigger(int id) const {
  const auto found = std::ranges::find(triggers_, id, [](const auto& trigger) { return trigger->id(); });
  return found == triggers_.end() ? nullptr : found->get();
}
void SkillAction::OnRelease() {
  id_ = 0;
  // Points into alternatives_, so it is reset before that vector is emptied.
  chosen_ = nullptr;
  actions_.clear();
  triggers_.clear();
  alternatives_.clear();
}

}  // namespace Game::Logic::Skill
