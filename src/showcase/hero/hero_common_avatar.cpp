#include "showcase/hero/hero_common_avatar.h"

#include "common/log/game_debug_log.h"
#include "common/settings/global_define.h"
#include "common/settings/layer_define.h"
#include "common/settings/player_prefs_ex.h"
#include "engine/ui/touch_camera.h"
#include "entity/view/actor_effect.h"
#include "render/effects/particle_manager.h"
#include "render/quality/game_quality.h"
#include "render/sound/sound_manager.h"
#include "resources/downloads/down_utils.h"
#include "script/config/lua_data_manager.h"
#include "script/config/model_sheets.h"

using namespace Game::Common;
using Game::Config::ConfModel;
using Game::Logic::Entity::ActorInstance;
using Sound::SoundManager;

namespace {

constexpr const char* kStand = "stand";

std::vector<std::string> Split(const std::string& animations) {
  std::vector<std::string> names;
  std::size_t begin = 0;
  for (std::size_t end = 0; end != animations.npos; begin = end + 1) {
    end = animations.find(',', begin);
    const std::string name = animations.substr(begin, end == animations.npos ? end : end - begin);
    if (!name.empty()) names.push_back(name);
  }
  if (names.empty()) names.emplace_back(kStand);
  return names;
}

script::Row<ConfModel> ModelOf(const ActorInstance& actor) {
  return script::FindRow<ConfModel>(actor.templateId());
}

}  // namespace

// --- Its life -------------------------------------------------------------------------------------------------------

void HeroCommonAvatar::OnCreate() {
  useHDModel = useHDModel && !GameQuality::IsLowQuality();
  BindInput();
  SceneAvatar::OnCreate();
}
void HeroCommonAvatar::OnEnable() {
  SceneAvatar::OnEnable();
  for (const auto& [pos, slot] : std::map(slots_)) MoveToUIPosition(pos);
}
void HeroCommonAvatar::OnDestroy() {
  OnClickAvatarEvent = nullptr;
  for (const auto& [pos, slot] : std::exchange(slots_, {})) RemoveActor(slot.actor);
  SceneAvatar::OnDestroy();
}

void HeroCommonAvatar::OnCreateAvatarScene() {
  const auto show = std::exchange(waitingShow_, std::nullopt);
  if (show) ShowAvatarByTemplateId(show->templateId, show->animation);
}

void HeroCommonAvatar::HideAvatar() {
  for (auto& [pos, slot] : slots_) {
    if (slot.actor) StopSounds(*slot.actor);
    if (slot.actor && !slot.actor->IsModelAndAnmationLoaded()) ShowLoading(false);
    RemoveActor(std::exchange(slot.actor, nullptr));
    if (const auto loading = std::exchange(slot.loading, nullptr)) loading->Destroy();
  }
}
void HeroCommonAvatar::HideAvatarScene() {
  SceneAvatar::HideAvatarScene();
  HideAvatar();
  ClearEffects();
}

// --- Who stands where -----------------------------------------------------------------------------------------------

bool HeroCommonAvatar::UseHDModel() {
  return !GameQuality::IsLowQuality();
}
ActorInstance* HeroCommonAvatar::ActorAt(int pos) const {
  const auto found = slots_.find(pos);
  return found == slots_.end() ? nullptr : found->second.actor.get();
}
void HeroCommonAvatar::RemoveActorAt(int pos) {
  const auto found = slots_.find(pos);
  if (found != slots_.end()) RemoveActor(std::exchange(found->second.actor, nullptr));
}
ActorInstance* HeroCommonAvatar::GetActorInstance(int templateId, const Names& preloadAnimation, int avatarLayer,
                                                  bool highQuality, bool useHD) {
  return CreateActor(templateId, preloadAnimation, avatarLayer, highQuality, useHD);
}

ActorInstance* HeroCommonAvatar::PutActor(int pos, ActorInstance* actor) {
  if (actor) actor->object().name = "avatar";
  slots_[pos].actor = actor;
  return actor;
}

void HeroCommonAvatar::ShowAvatarByTemplateId(int templateId, const std::string& animation, Action showEndAction,
                                              int layer, int pos, bool playAudio) {
  const Names names = Split(animation);
  const std::string& first = names[0];
  defaultAnimationName_ = first;
  ActorInstance* actor = ActorAt(pos);
  if (actor) StopSounds(*actor);
  if (!avatarScene()) {
    waitingShow_ = {templateId, first};
    return;
  }
  if (layer == -1) layer = LayerDefine::AvatarLayer;
  if (actor && actor->templateId() == templateId) {
    PlayShown(*actor, first, showEndAction);
    TellLoaded(pos);
  } else {
    if (actor) RemoveEffect(pos);
    RemoveActorAt(pos);
    actor = PutActor(pos, CreateActor(templateId, names, layer, true, UseHDModel()));
    if (!actor) return;
    actor->AddLoadedCallBack(
        ActorInstance::LoadedCallBack::While(this, [this, first, showEndAction, layer, pos](ActorInstance& loaded) {
          PlayShown(loaded, first, showEndAction);
          loaded.SetSpringBonesEnable(true);
          loaded.InitBindEffect();
          if (layer != LayerDefine::DefaultLayer) loaded.object().SetLayerOfAll(layer);
          if (ActorAt(pos) != &loaded) return;  // somebody else stands there now
          if (const auto& effect = slots_[pos].effect) effect->object().SetActive(true);
          TellLoaded(pos);
        }));
  }
  actor = ActorAt(pos);  // callbacks may have changed it
  if (!actor) return;
  for (std::size_t i = 1; i < names.size(); ++i) actor->QueueAnimation(names[i]);
  ShowAvatarAtFormationPos(*actor, pos, false, layer);
  MoveToUIPosition(pos);
  ShowLoadingFor(*actor);
  if (playAudio) PlayNextVoice(*actor);
}

void HeroCommonAvatar::ShowAvatarByTemplateIdThenStand(int templateId, const std::string& animation,
                                                       Action showEndAction, int layer, int pos, bool playDubbing,
                                                       bool playShowSound) {
  ShowAvatarAndQueueAnimation(templateId, animation, kStand, std::move(showEndAction), layer, pos, playDubbing,
                              playShowSound);
}

void HeroCommonAvatar::ShowAvatarAndQueueAnimation(int templateId, const std::string& animation,
                                                   const std::string& defaultAnimation, Action showEndAction, int layer,
                                                   int pos, bool playDubbing, bool playShowSound) {
  const std::string name = animation.empty() ? kStand : animation;
  const std::string next = defaultAnimation.empty() ? kStand : defaultAnimation;
  defaultAnimationName_ = next;
  avatarShowSound = playShowSound;
  ActorInstance* actor = ActorAt(pos);
  if (actor) StopSounds(*actor);
  if (!avatarScene()) {
    waitingShow_ = {templateId, name};
    return;
  }
  if (layer == -1) layer = LayerDefine::AvatarLayer;
  const auto play = [this, name, next, showEndAction](ActorInstance& shown) {
    PlayShown(shown, name, showEndAction);
    if (name != next) shown.QueueAnimation(next);
  };
  if (actor && actor->templateId() == templateId) {
    play(*actor);
    TellLoaded(pos);
  } else {
    RemoveActorAt(pos);
    const Names preload = name == next ? Names{name} : Names{name, next};
    actor = PutActor(pos, GetActorInstance(templateId, preload, layer, true, UseHDModel()));
    if (!actor) return;
    actor->AddLoadedCallBack(ActorInstance::LoadedCallBack::While(this, [this, play, pos](ActorInstance& loaded) {
      const Ptr<ActorInstance> shown = &loaded;
      play(loaded);
      if (ActorAt(pos) == &loaded) TellLoaded(pos);
      if (!shown) return;
      loaded.SetSpringBonesEnable(true);
      loaded.InitBindEffect();
    }));
  }
  actor = ActorAt(pos);
  if (!actor) return;
  ShowAvatarAtFormationPos(*actor, pos, false, layer);
  MoveToUIPosition(pos);
  ShowLoadingFor(*actor);
  if (playDubbing) PlayNextVoice(*actor);
  if (playShowSound) PlayShowSound(*actor);
}

void HeroCommonAvatar::ShowAvatarOnUIPosition(int templateId, int pos, Vector3 position, int /*layer*/,
                                              const std::string& animation, Action showEndAction) {
  const std::string name = animation.empty() ? kStand : animation;
  defaultAnimationName_ = name;
  ActorInstance* actor = ActorAt(pos);
  if (actor) StopSounds(*actor);
  const AvatarScene* const scene = avatarScene();
  if (!scene) {
    waitingShow_ = {templateId, name};
    return;
  }
  if (actor && actor->templateId() == templateId) {
    PlayShown(*actor, name, showEndAction);
  } else {
    RemoveActorAt(pos);
    actor = PutActor(pos, CreateActor(templateId, {name}, LayerDefine::AvatarLayer, false, UseHDModel()));
    if (!actor) return;
    actor->AddLoadedCallBack(
        ActorInstance::LoadedCallBack::While(this, [this, name, showEndAction](ActorInstance& loaded) {
          PlayShown(loaded, name, showEndAction);
          loaded.SetSpringBonesEnable(true);
        }));
  }
  ShowAvatarAtFormationPos(*actor, pos);
  ShowLoadingAt(pos, position);
  if (!scene->avatarCamera()) return;
  const float depth = scene->avatarCamera()->WorldToViewport(actor->transform().position()).z;
  actor->transform().SetPosition(scene->FromInterface(position, depth));
}

void HeroCommonAvatar::TellLoaded(int pos) {
  const Action onLoaded = std::exchange(slots_[pos].onLoaded, nullptr);
  onLoaded();
}

// --- What they do ---------------------------------------------------------------------------------------------------

void HeroCommonAvatar::PlayShown(ActorInstance& actor, const std::string& name, const Action& showEndAction) const {
  actor.PlayAnimation({.name = name, .restart = true, .clearQueue = false}, {});
  if (showEndAction) {
    actor.SetAnimationEventAction(1, showEndAction);
  } else if (name != defaultAnimationName_) {
    actor.QueueAnimation(defaultAnimationName_);
  }
}
void HeroCommonAvatar::PlayAnimation(const std::string& animation, int pos) {
  ActorInstance* const actor = ActorAt(pos);
  if (!actor) return;
  actor->PlayAnimation(animation);
  actor->QueueAnimation(defaultAnimationName_);
}

void HeroCommonAvatar::PlayNextVoice(const ActorInstance& actor) {
  const auto model = ModelOf(actor);
  const auto voices = model ? SoundManager::GetInstance().GetHeroVoices(model) : std::nullopt;
  if (!voices || voices->empty()) return;
  if (nextVoice_ >= voices->size()) nextVoice_ = 0;
  const std::string& voice = (*voices)[nextVoice_];
  if (voice.empty()) return;
  engine::Log::Info("PlayAudio==>" + voice + "Language ===>  " + PlayerPrefsEx::language() +
                    "   audio[playIndex] ==>> " + voice);
  SoundManager::GetInstance().PlaySound(voice);
  ++nextVoice_;
}
void HeroCommonAvatar::PlayShowSound(const ActorInstance& actor) {
  const auto model = ModelOf(actor);
  if (!model || model->show_sound().empty()) return;
  avatarSoundName = model->show_sound();
  SoundManager::GetInstance().PlaySound(avatarSoundName);
}
void HeroCommonAvatar::StopSounds(const ActorInstance& actor) {
  const auto model = SoundManager::HasInstance() ? ModelOf(actor) : nullptr;
  if (!model) return;
  auto& sounds = SoundManager::GetInstance();
  for (const std::string& voice : sounds.GetHeroVoices(model).value_or(Names())) sounds.StopSound(voice);
  if (!model->show_sound().empty()) sounds.StopSound(model->show_sound());
}
void HeroCommonAvatar::StopAvatarSound() {
  if (avatarShowSound) SoundManager::GetInstance().StopSound(avatarSoundName);
}

// --- While they are fetched -----------------------------------------------------------------------------------------

void HeroCommonAvatar::ShowLoading(bool show) {
  if (loadingUI) loadingUI->SetActive(show);
}
std::string HeroCommonAvatar::GetAvatarModelPath(int templateId) const {
  const auto model = script::FindRow<ConfModel>(templateId, false);
  if (!model) return "";
  const bool isHd = UseHDModel() && !model->model_hd_name().empty();
  return model->model_path() + GlobalDefine::PREFAB + (isHd ? model->model_hd_name() : model->model_name());
}
void HeroCommonAvatar::ShowLoadingFor(ActorInstance& actor) {
  const bool isThere = !ShowTest && DownUtils::CheckIsInPack(GetAvatarModelPath(actor.templateId()));
  if (isThere) return ShowLoading(false);
  CreateLoadingUI();
  ShowLoading(true);
  if (ShowTest) return;
  actor.AddLoadedCallBack(ActorInstance::LoadedCallBack::While(this, [this](ActorInstance&) { ShowLoading(false); }));
}
void HeroCommonAvatar::ShowLoadingAt(int pos, Vector3 position) {
  Slot& slot = slots_[pos];
  const bool isThere = !ShowTest && DownUtils::CheckIsInPack(GetAvatarModelPath(slot.actor->templateId()));
  if (!isThere && !slot.loading && loadingTemplate) {
    slot.loading = &engine::Scene::Clone(*loadingTemplate, &object());
    slot.loading->transform().localScale = avtarScale;
  }
  if (!slot.loading) return;
  slot.loading->transform().SetPosition(position + Vector3{loadingX, loadingY, 0});
  slot.loading->SetActive(!isThere);
  if (isThere || ShowTest) return;
  slot.actor->AddLoadedCallBack([loading = slot.loading](ActorInstance&) {
    if (loading) loading->SetActive(false);
  });
}

// --- Effects --------------------------------------------------------------------------------------------------------

void HeroCommonAvatar::AttachEffect(int pos, const std::string& effectName, Vector3 effectOffset, float scale) {
  RemoveEffect(pos);
  ActorInstance* const actor = ActorAt(pos);
  if (!actor || effectName.empty()) return;
  ParticleInstance* const effect =
      AttachActorEffect(*actor, effectName, EParticleType::Player, actor->object().layer, effectOffset);
  if (!effect) return;
  effect->transform().SetRotation(actor->transform().rotation());
  if (scale != 1) effect->SetScale(scale);
  effect->object().SetActive(actor->IsModelAndAnmationLoaded());
  slots_[pos].effect = effect;
}
void HeroCommonAvatar::RemoveEffect(int pos) {
  const auto found = slots_.find(pos);
  if (found != slots_.end()) ParticleManager::End(std::exchange(found->second.effect, nullptr));
}
void HeroCommonAvatar::ClearEffects() {
  for (const auto& [pos, slot] : std::map(slots_)) RemoveEffect(pos);
}
void HeroCommonAvatar::AttachSignatureEffect(int pos, int signatureEffLevel) {
  if (ActorInstance* const actor = ActorAt(pos)) actor->BindSignatureEffect(signatureEffLevel);
}
void HeroCommonAvatar::ClearSignatureEffect(int pos) {
  if (ActorInstance* const actor = ActorAt(pos)) actor->ClearSignatureEffect();
}
void HeroCommonAvatar::DisableWarFog() {
  const ActorInstance* const actor = ActorAt(0);
  if (!actor) return;
  for (engine::Renderer* const renderer : actor->object().GetAllBelow<engine::Renderer>(true)) {
    if (engine::Material* const material = renderer->material()) material->Enable("_FOG_MASK_OFF");
  }
}
