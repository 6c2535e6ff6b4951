#include "common/settings/global_define.h"
#include "engine/graphics/skinned_renderer.h"
#include "entity/actor_instance.h"
#include "entity/view/animation_control.h"
#include "entity/view/effect_control.h"
#include "entity/view/role_pet.h"
#include "script/config/lua_data_manager.h"
#include "script/config/model_sheets.h"

// What a view plays.
namespace Game::Logic::Entity {
namespace {

bool IsInit(const Common::Pooled<AnimationControl>& control) {
  return control && control->IsInit();
}

}  // namespace

// --- Requests -------------------------------------------------------------------------------------------------

void ActorInstance::PlayAnimation(const AnimationParameter& param, const AnimationParameter& petParam) {
  const auto play = [this](const Common::Pooled<AnimationControl>& control, const AnimationParameter& request,
                           AnimationParameter& now, AnimationParameter& later,
                           std::vector<QueueAnimationParameter>& next) {
    now = request;
    if (IsInit(control)) return control->PlayAnimation(request);
    if (request.clearQueue) next.clear();
    std::exchange(later, request).End(modelPathName_, false);  // it has to make way before it began
  };
  // Who asked hears of the model's own animation only.
  AnimationParameter pet = petParam;
  if (pet.IsNull() && havePet && !param.IsNull()) {
    pet = param.ClonePetAniParam(GetPetAniName(param.name));
    pet.onEnd = nullptr;
  }
  if (!param.IsNull()) play(animationControl_, param, nowAniParamter, delayPlayAnimation_, delayQueueAnimations_);
  if (havePet && !pet.IsNull()) {
    play(petControl_, pet, nowAniParamterPet, delayPlayAnimationPet_, delayQueueAnimationsPet_);
  }
}

void ActorInstance::QueueAnimation(const QueueAnimationParameter& param) {
  if (param.IsNull()) return;
  const auto queue = [](const Common::Pooled<AnimationControl>& control, const QueueAnimationParameter& request,
                        std::vector<QueueAnimationParameter>& later) {
    IsInit(control) ? control->QueueAnimation(request) : later.push_back(request);
  };
  if (param.isPet) return queue(petControl_, param, delayQueueAnimationsPet_);
  QueueAnimationParameter pet = param.ClonePetAniParam(havePet ? GetPetAniName(param.name) : "");
  pet.onEnd = nullptr;
  queue(animationControl_, param, delayQueueAnimations_);
  if (!pet.IsNull()) queue(petControl_, pet, delayQueueAnimationsPet_);
}

void ActorInstance::PlayAnimationWhenShow() {
  const auto play = [this](const Common::Pooled<AnimationControl>& control, const std::string& stand) {
    if (!IsInit(control)) return;
    AnimationParameter again = control->GetCurrentAnimation().param;
    again.restart = true;
    if (again.IsNull() && mAnimation && mAnimation->Find(stand)) {
      again = {.name = stand, .transitionSeconds = 0, .speed = 0, .restart = true};
    }
    if (!again.IsNull()) control->PlayAnimation(again);
  };
  play(animationControl_, "stand");
  if (havePet) play(petControl_, "stand_pet");
}

void ActorInstance::StopAnimation() {
  for (engine::Animation* const player : {mAnimation.get(), mAnimationPet()}) {
    if (player) player->Stop();
  }
}
void ActorInstance::Pause(bool pause) {
  SetAnimationSpeed(pause ? 0 : 1);
}
void ActorInstance::SetAnimationSpeed(float speed) {
  animationSpeed_ = speed;
  for (engine::Animation* const player : {mAnimation.get(), mAnimationPet()}) {
    if (!player) continue;
    for (const auto& state : player->states()) state->speed = speed;
  }
}

CurrentAnimation* ActorInstance::GetCurrentAnimation() const {
  return animationControl_ ? &animationControl_->GetCurrentAnimation() : nullptr;
}
engine::AnimationClip* ActorInstance::GetCurrentAnimationClip() const {
  const CurrentAnimation* const current = GetCurrentAnimation();
  return current && current->info ? current->info->clip.get() : nullptr;
}

void ActorInstance::LoadAnimation(const std::string& name) {
  if (IsInit(animationControl_)) {
    animationControl_->LoadAnimation(name);
  } else if (!name.empty()) {
    preLoadAnimations_.push_back(name);
  }
}
void ActorInstance::LoadAnimation(const std::vector<std::string>& names) {
  for (const std::string& name : names) LoadAnimation(name);
}
void ActorInstance::AsyncLoadAnimation(const std::string& name) {
  if (animationControl_) animationControl_->AsyncLoadAnimation(name);
}

std::string ActorInstance::GetPetAniName(const std::string& aniName) const {
  const auto row = aniName.empty() ? nullptr : script::FindRow<Config::ConfModel>(templateId_);
  if (!row) return "";
  for (const auto& each : row->pet_action_list()) {
    if (each && each->owner_action() == aniName) return each->pet_action();
  }
  return "";
}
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
  StartClip(animation, 0);
}
void ActorInstance::CrossFade(const CurrentAnimation& animation) {
  StartClip(animation, animation.param.transitionSeconds);
}
void ActorInstance::StartClip(const CurrentAnimation& animation, float transitionSeconds) {
  const std::string name = animation.info->clipName;
  const bool isPets = animation.param.isPet && IsUsePetAnimation(name);
  engine::Animation* const player = isPets ? mAnimationPet() : mAnimation.get();
  if (!player) return;
  if (engine::AnimationState* const state = player->Find(name)) {
    state->time = std::max(animation.param.startTime, 0.0f);
    state->speed = animationSpeed_;
  }
  if (transitionSeconds > 0 && !player->IsPlaying(name)) {
    player->CrossFade(name, transitionSeconds);
  } else {
    player->Play(name, transitionSeconds > 0 ? engine::PlayMode::StopSameLayer : engine::PlayMode::StopAll);
  }
  if (!isPets && effectControl_) effectControl_->OnAnimationChanged(animation, simulateTimeScale_);
}

void ActorInstance::FixAnimation(bool state) {
  if (!mAnimation || !IsActive()) return;
  for (FightObjectBehaviour* const model : {behaviour_.get(), petBehaviour()}) {
    if (!model) continue;
    for (const RenderNode& node : model->renderNodeArray) {
      auto* const skin = dynamic_cast<engine::SkinnedRenderer*>(node.nodeRenderer.get());
      if (!skin || !skin->object().active() || !skin->sharedMesh()) continue;
      if (state || skin->visible()) skin->updateWhenOffscreen = state;
    }
  }
}

}  // namespace Game::Logic::Entity
