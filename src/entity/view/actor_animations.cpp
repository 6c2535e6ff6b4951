/*
 * Routes animation requests to a model and its pet, and starts the clips on the engine's players.
 * Requests go through players_ to a control for the model or the pet; StartClip is the step that
 * finally touches the engine's Animation. Pet clips are found through the config row of the model,
 * or recognised by "_pet" in their name. Controls, players and the pet may each be missing, and
 * most calls then do nothing.
 */
#include "engine/graphics/skinned_renderer.h"
#include "entity/actor_instance.h"
#include "entity/view/animation_control.h"
#include "entity/view/effect_control.h"
#include "entity/view/role_pet.h"
#include "script/config/lua_data_manager.h"
#include "script/config/model_sheets.h"

// What a view plays.
namespace Game::Logic::Entity {

// --- Requests -------------------------------------------------------------------------------------------------

void ActorInstance::Player::Play(const AnimationParameter& request) {
  // Remembered even when there is no control to play it.
  now = request;
  if (control) control->PlayAnimation(request);
}
void ActorInstance::Player::Queue(const QueueAnimationParameter& request) {
  if (control) control->QueueAnimation(request);
}

void ActorInstance::PlayAnimation(const AnimationParameter& param, const AnimationParameter& petParam) {
  // Who asked hears of the model's own animation only.
  AnimationParameter pet = petParam;
  // An explicit pet request wins. Otherwise the pet gets a copy of the model's request under the
  // clip name that the config pairs with it.
  if (pet.IsNull() && havePet && !param.IsNull()) {
    pet = param.ClonePetAniParam(GetPetAniName(param.name));
    pet.onEnd = nullptr;
  }
  if (!param.IsNull()) players_[Models].Play(param);
  if (havePet && !pet.IsNull()) players_[Pets].Play(pet);
}

void ActorInstance::QueueAnimation(const QueueAnimationParameter& param) {
  if (param.IsNull()) return;
  // A request marked for the pet leaves the model's queue alone; others go to the model and, when
  // a paired clip exists, to the pet as well.
  if (param.isPet) return players_[Pets].Queue(param);
  QueueAnimationParameter pet = param.ClonePetAniParam(havePet ? GetPetAniName(param.name) : "");
  pet.onEnd = nullptr;
  players_[Models].Queue(param);
  if (!pet.IsNull()) players_[Pets].Queue(pet);
}

// Starts the current animation of the model and of the pet over again. It works on a copy of the
// parameters, so setting restart does not alter the control's own record.
void ActorInstance::PlayAnimationWhenShow() {
  const auto play = [this](const Player& player, const std::string& stand) {
    if (!player.control || !player.control->IsInit()) return;
    AnimationParameter again = player.control->GetCurrentAnimation().param;
    again.restart = true;
    if (again.IsNull() && mAnimation && mAnimation->Find(stand)) {
      again = {.name = stand, .transitionSeconds = 0, .speed = 0, .restart = true};
    }
    if (!again.IsNull()) player.control->PlayAnimation(again);
  };
  play(players_[Models], "stand");
  if (havePet) play(players_[Pets], "stand_pet");
}

void ActorInstance::StopAnimation() {
  for (engine::Animation* const player : {mAnimation.get(), mAnimationPet()}) {
    if (player) player->Stop();
  }
  for (const Player& player : players_) {
    if (player.control) player.control->Hold();
  }
}
// Resuming sets the speed to 1, whatever it was before: a speed of 2 is 1 after a pause.
void ActorInstance::Pause(bool pause) {
  SetAnimationSpeed(pause ? 0 : 1);
}
void ActorInstance::SetAnimationSpeed(float speed) {
  // Kept for clips that start later, because the loop below reaches only states that the players
  // already have.
  animationSpeed_ = speed;
  for (engine::Animation* const player : {mAnimation.get(), mAnimationPet()}) {
    if (!player) continue;
    for (const auto& state : player->states()) state->speed = speed;
  }
}

// The pointer leads into the control and must not outlive it.
CurrentAnimation* ActorInstance::GetCurrentAnimation() const {
  const auto& control = players_[Models].control;
  return control ? &control->GetCurrentAnimation() : nullptr;
}
engine::AnimationClip* ActorInstance::GetCurrentAnimationClip() const {
  const CurrentAnimation* const current = GetCurrentAnimation();
  return current && current->info ? current->info->clip.get() : nullptr;
}

void ActorInstance::LoadAnimation(const std::string& name) {
  const auto& control = players_[Models].control;
  if (control && control->IsInit()) {
    control->LoadAnimation(name);
  } else if (resourceState_ != EResourceState::SUCCEEDED && !name.empty()) {  // else it cannot play any
    // Names asked for before the model is ready are collected here, in order and with duplicates.
    m_PreLoadAnimations.push_back(name);
  }
}
void ActorInstance::LoadAnimation(const std::vector<std::string>& names) {
  for (const std::string& name : names) LoadAnimation(name);
}
void ActorInstance::AsyncLoadAnimation(const std::string& name) {
  // Without a control the request is dropped, not collected as in LoadAnimation.
  if (const auto& control = players_[Models].control) control->AsyncLoadAnimation(name);
}

// The first entry for the owner's clip wins. The result is empty when the name is empty, the model
// has no row or no entry matches.
std::string ActorInstance::GetPetAniName(const std::string& aniName) const {
  const auto row = aniName.empty() ? nullptr : script::FindRow<Config::ConfModel>(templateId_);
  if (!row) return "";
  for (const auto& each : row->pet_action_list()) {
    if (each && each->owner_action() == aniName) return each->pet_action();
  }
  return "";
}
// "stand_pet" qualifies and "stand" does not, and only while there is a pet with a player of its
// own. Otherwise PlayerOf falls back to the model's player.
bool ActorInstance::IsUsePetAnimation(const std::string& clipName) const {
  return havePet && mAnimationPet() && clipName.find("_pet") != std::string::npos;
}

// --- Clips ----------------------------------------------------------------------------------------------------

engine::Animation* ActorInstance::PlayerOf(const std::string& clipName) const {
  return IsUsePetAnimation(clipName) ? mAnimationPet() : mAnimation.get();
}
bool ActorInstance::AddAnimationClip(engine::AnimationClip& clip, const std::string& name) {
  engine::Animation* const player = PlayerOf(name);
  return player && player->Add(clip, name);
}
engine::AnimationClip* ActorInstance::GetAnimationClip(const std::string& clipName) const {
  engine::Animation* const player = PlayerOf(clipName);
  const engine::AnimationState* const state = player ? player->Find(clipName) : nullptr;
  return state ? state->clip.get() : nullptr;
}
bool ActorInstance::RemoveAnimationClip(const std::string& name) {
  return mAnimation && mAnimation->Remove(name);
}
bool ActorInstance::RemoveAnimationClip(const engine::AnimationClip& clip) {
  return mAnimation && mAnimation->Remove(clip);
}

void ActorInstance::PlayAnimation(const CurrentAnimation& animation) {
  // Without a transition the clip starts at once and stops all others.
  StartClip(animation, 0);
}
void ActorInstance::CrossFade(const CurrentAnimation& animation) {
  StartClip(animation, animation.param.transitionSeconds);
}
// Needs animation.info to be set. The state of the player is read before anything is changed,
// since Play and CrossFade would alter the answer.
void ActorInstance::StartClip(const CurrentAnimation& animation, float transitionSeconds) {
  const std::string name = animation.info->clipName;
  const bool isPets = animation.param.isPet && IsUsePetAnimation(name);
  engine::Animation* const player = isPets ? mAnimationPet() : mAnimation.get();
  if (!player) return;
  const bool isSeenAlone = player->IsPlaying(name) && !player->inTransition();
  if (engine::AnimationState* const state = player->Find(name)) {
    // A looping clip that is still part of a fade keeps its time. If "run" is fading out at 0.4
    // seconds and is asked for again, it fades back in from 0.4 instead of jumping to its start. A
    // clip playing alone, or one that does not loop, begins at startTime, with negative values
    // taken as 0.
    const bool comesBack = state->loop() && player->IsPlaying(name) && !isSeenAlone;  // and goes on with its step
    if (!comesBack) state->time = std::max(animation.param.startTime, 0.0f);
    state->speed = animationSpeed_;
  }
  // A clip that is already alone has nothing to fade from, so it is played directly and stops only
  // its own layer.
  if (transitionSeconds > 0 && !isSeenAlone) {
    player->CrossFade(name, transitionSeconds);
  } else {
    player->Play(name, transitionSeconds > 0 ? engine::PlayMode::StopSameLayer : engine::PlayMode::StopAll);
  }
  // Effects follow the model's clips; a pet's clip must not replace them.
  if (!isPets && effectControl_) effectControl_->OnAnimationChanged(animation, simulateTimeScale_);
}

void ActorInstance::FixAnimation(bool state) {
  if (!mAnimation || !IsActive()) return;
  for (FightObjectBehaviour* const model : {behaviour_.get(), petBehaviour()}) {
    if (!model) continue;
    for (const RenderNode& node : model->renderNodeArray) {
      auto* const skin = dynamic_cast<engine::SkinnedRenderer*>(node.nodeRenderer.get());
      if (!skin || !skin->object().active() || !skin->sharedMesh()) continue;
      // Switching on reaches every active skin with a mesh, but switching off only those that are
      // visible; the others keep updating offscreen.
      if (state || skin->visible()) skin->updateWhenOffscreen = state;
    }
  }
}

}  // namespace Game::Logic::Entity
