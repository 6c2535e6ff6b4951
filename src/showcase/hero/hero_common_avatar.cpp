/*
 * Puts heroes on the numbered places of a stage and keeps a slot for each place with its figure,
 * the figure being replaced, the last request, a loading indicator and an effect. The public show
 * methods fill in an Appearance and hand it to Show, which reuses or replaces the figure;
 * OnActorLoaded does the rest once the model has arrived. The last request made before the stage
 * exists waits for OnCreateAvatarScene. Callbacks can change a slot midway, so Show looks the
 * figure up again after adding one.
 */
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

std::string OrStand(const std::string& animation) {
  return animation.empty() ? kStand : animation;
}

// Cuts at commas and skips empty names: "show,,win" gives show and win, and "" gives stand. The
// result has at least one name, which Show needs because it reads animations[0].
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
  // Runs over a copy, so that a change to slots_ during the moves can't upset the loop.
  for (const auto& [pos, slot] : std::map(slots_)) MoveToUIPosition(pos);
}
void HeroCommonAvatar::OnDestroy() {
  OnClickAvatarEvent = nullptr;
  for (auto& [pos, slot] : slots_) Vacate(slot);  // they stay: a script may end this while one is being filled
  SceneAvatar::OnDestroy();
}

void HeroCommonAvatar::OnCreateAvatarScene() {
  // Emptied before the call, so that the request is served once. The call is virtual, so a
  // subclass shows the hero in its own way. Only the id and the first animation were kept; the
  // other arguments are the defaults, such as place 0.
  const auto show = std::exchange(waitingShow_, std::nullopt);
  if (show) ShowAvatarByTemplateId(show->templateId, show->animation);
}

void HeroCommonAvatar::HideAvatar() {
  for (auto& [pos, slot] : slots_) {
    // Sounds go first: their names are found through the figure, which Vacate takes away.
    if (slot.actor) StopSounds(*slot.actor);
    // The shared indicator may still be up for a figure that goes before it is loaded.
    if (slot.actor && !slot.actor->IsModelAndAnmationLoaded()) ShowLoading(false);
    Vacate(slot);
    // The slot is left with null, so ShowLoadingAt clones a new indicator the next time.
    if (const auto loading = std::exchange(slot.loading, nullptr)) loading->Destroy();
  }
}
void HeroCommonAvatar::HideAvatarScene() {
  SceneAvatar::HideAvatarScene();
  HideAvatar();
  // HideAvatar leaves the effects in their slots, so they have to be ended separately.
  ClearEffects();
}

// --- Who stands where -----------------------------------------------------------------------------------------------

bool HeroCommonAvatar::UseHDModel() {
  // The device's quality alone decides; the field useHDModel is not asked.
  return !GameQuality::IsLowQuality();
}
ActorInstance* HeroCommonAvatar::ActorAt(int pos) const {
  const auto found = slots_.find(pos);
  return found == slots_.end() ? nullptr : found->second.actor.get();
}
void HeroCommonAvatar::RemoveActorAt(int pos) {
  const auto found = slots_.find(pos);
  if (found != slots_.end()) Vacate(found->second);
}
// Takes away the figure and the one it was replacing. The request, the callback, the indicator and
// the effect stay in the slot for whoever comes next. Each pointer is emptied before RemoveActor
// runs, so the place already counts as free by then.
void HeroCommonAvatar::Vacate(Slot& slot) {
  RemoveActor(std::exchange(slot.actor, nullptr));
  RemoveActor(std::exchange(slot.leaving, nullptr));
}
ActorInstance* HeroCommonAvatar::GetActorInstance(int templateId, const Names& preloadAnimation, int avatarLayer,
                                                  bool highQuality, bool useHD) {
  return CreateActor(templateId, preloadAnimation, avatarLayer, highQuality, useHD);
}

// There are three ways through: without a stage the request is put by; a hero who already stands
// there is kept and starts his animations anew; anybody else is made afresh and takes the place.
// `animations` must not be empty.
void HeroCommonAvatar::Show(Appearance wanted) {
  const int pos = wanted.pos;
  if (wanted.rest.empty()) wanted.rest = wanted.animations[0];
  if (wanted.layer == -1) wanted.layer = LayerDefine::AvatarLayer;
  // One name serves all places, so the latest request decides what PlayShown and PlayAnimation go
  // back to.
  defaultAnimationName_ = wanted.rest;
  ActorInstance* actor = ActorAt(pos);
  if (actor) StopSounds(*actor);
  if (!avatarScene()) {
    waitingShow_ = {wanted.templateId, wanted.animations[0]};
    return;
  }
  // Stored before a new figure can load, since OnActorLoaded plays what it finds here, not what
  // was asked for when the figure was made.
  slots_[pos].wanted = wanted;
  if (actor && actor->templateId() == wanted.templateId) {
    PlayAll(*actor, wanted);
    if (!wanted.under) TellLoaded(pos);
  } else {
    if (actor && wanted.takesEffect) RemoveEffect(pos);
    Slot& slot = slots_[pos];
    // A ready figure stays in sight until its successor is loaded. If A is ready and B and then C
    // are asked for before B is ready, A becomes `leaving`, B is removed, and A still stands there
    // until C is loaded.
    if (actor && actor->IsReady()) {
      actor->SetAnimationEventAction(1, {});  // nobody waits for him any more
      slot.leaving = std::exchange(slot.actor, nullptr);
    }
    RemoveActor(std::exchange(slot.actor, nullptr));
    const std::string model = GetAvatarModelPath(wanted.templateId);
    // If the model is not in the pack, the old figure goes at once instead of standing there for
    // the whole fetch.
    if (model.empty() || !DownUtils::CheckIsInPack(model)) Vacate(slot);
    actor = MakeActor(wanted);
    // Must be set before the callback is added: OnActorLoaded ignores a figure that is not the one
    // in the slot.
    slots_[pos].actor = actor;
    if (!actor) return;
    actor->object().name = "avatar";
    actor->AddLoadedCallBack(
        ActorInstance::LoadedCallBack::While(this, [this, pos](ActorInstance& loaded) { OnActorLoaded(loaded, pos); }));
  }
  actor = ActorAt(pos);  // callbacks may have changed it
  if (!actor) return;
  // The stage places the figure first. PutUnder and MoveToUIPosition then shift it and take its
  // depth from where it stands now, so they have to come later.
  ShowAvatarAtFormationPos(*actor, pos, false, wanted.layer);
  if (wanted.under) return PutUnder(pos, *wanted.under);
  MoveToUIPosition(pos);
  ShowLoadingFor(*actor);
  if (wanted.speaks) PlayNextVoice(*actor);
  if (wanted.playsSound) PlayShowSound(*actor);
}

// Names the animations to preload, and adds the one to rest in if it is not the first. A figure
// under a point of the interface comes straight from CreateActor, so an overridden
// GetActorInstance has no say in it.
ActorInstance* HeroCommonAvatar::MakeActor(const Appearance& wanted) {
  Names names = wanted.animations;
  if (wanted.rest != names[0]) names.push_back(wanted.rest);
  if (wanted.under) return CreateActor(wanted.templateId, names, wanted.layer, false, UseHDModel());
  return GetActorInstance(wanted.templateId, names, wanted.layer, true, UseHDModel());
}

void HeroCommonAvatar::OnActorLoaded(ActorInstance& actor, int pos) {
  if (ActorAt(pos) != &actor) return;  // somebody else stands there now
  // The old figure goes only now that the new one is loaded.
  RemoveActor(std::exchange(slots_[pos].leaving, nullptr));
  const Appearance wanted = slots_[pos].wanted;
  PlayAll(actor, wanted);
  actor.SetSpringBonesEnable(true);
  if (wanted.under) return;
  actor.InitBindEffect();
  if (wanted.takesEffect && wanted.layer != LayerDefine::DefaultLayer) actor.object().SetLayerOfAll(wanted.layer);
  const auto& effect = slots_[pos].effect;
  if (effect) effect->object().SetActive(true);
  TellLoaded(pos);
}

// Carries the interface point into the stage at the depth the figure already has, so that it moves
// across the view but neither nearer nor farther. The slot must hold a figure, because
// ShowLoadingAt reads its id unchecked.
void HeroCommonAvatar::PutUnder(int pos, Vector3 point) {
  ShowLoadingAt(pos, point);
  const AvatarScene* const scene = avatarScene();
  ActorInstance* const actor = ActorAt(pos);
  if (!actor || !scene || !scene->avatarCamera()) return;
  engine::Transform& place = actor->transform();
  place.SetPosition(scene->FromInterface(point, scene->avatarCamera()->WorldToViewport(place.position()).z));
}

void HeroCommonAvatar::ShowAvatarByTemplateId(int templateId, const std::string& animation, Action showEndAction,
                                              int layer, int pos, bool playAudio) {
  // Of the show methods here, only this one splits names at commas and asks for the place's effect
  // to go with the old hero. `rest` stays empty, so Show fills in the first name.
  Show({.templateId = templateId,
        .animations = Split(animation),
        .onEnd = std::move(showEndAction),
        .layer = layer,
        .pos = pos,
        .speaks = playAudio,
        .takesEffect = true});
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
  // Outlives this call: OnClickEvent and StopAvatarSound go by it later.
  avatarShowSound = playShowSound;
  Show({.templateId = templateId,
        .animations = {OrStand(animation)},
        .rest = OrStand(defaultAnimation),
        .onEnd = std::move(showEndAction),
        .layer = layer,
        .pos = pos,
        .speaks = playDubbing,
        .playsSound = playShowSound});
}
// The layer given is not used. The request keeps -1, which Show turns into the stage's layer, and
// it asks for neither voice nor sound.
void HeroCommonAvatar::ShowAvatarOnUIPosition(int templateId, int pos, Vector3 position, int /*layer*/,
                                              const std::string& animation, Action showEndAction) {
  Show({.templateId = templateId,
        .animations = {OrStand(animation)},
        .onEnd = std::move(showEndAction),
        .pos = pos,
        .under = position});
}

void HeroCommonAvatar::TellLoaded(int pos) {
  // Taken out before the call, so that it runs once and the handler can set another for the next
  // hero.
  const Action onLoaded = std::exchange(slots_[pos].onLoaded, nullptr);
  onLoaded();
}

// --- What they do ---------------------------------------------------------------------------------------------------

void HeroCommonAvatar::PlayShown(ActorInstance& actor, const std::string& name, const Action& showEndAction) const {
  actor.PlayAnimation({.name = name, .restart = true, .clearQueue = false}, {});
  // With an action set, no default is queued here. Without one, "show" is followed by a default of
  // "stand", while a name that is itself the default gets nothing behind it.
  if (showEndAction) {
    actor.SetAnimationEventAction(1, showEndAction);
  } else if (name != defaultAnimationName_) {
    actor.QueueAnimation(defaultAnimationName_);
  }
}
// Only the first animation starts at once and the others line up: for "show,win", show starts and
// win is queued.
void HeroCommonAvatar::PlayAll(ActorInstance& actor, const Appearance& wanted) const {
  PlayShown(actor, wanted.animations[0], wanted.onEnd);
  for (std::size_t i = 1; i < wanted.animations.size(); ++i) actor.QueueAnimation(wanted.animations[i]);
  // This is the request's own choice, which can differ from defaultAnimationName_ when another
  // place has been asked for since.
  if (wanted.rest != wanted.animations[0]) actor.QueueAnimation(wanted.rest);
}
void HeroCommonAvatar::PlayAnimation(const std::string& animation, int pos) {
  ActorInstance* const actor = ActorAt(pos);
  if (!actor) return;
  if (!actor->IsReady() && !animation.empty()) {  // he begins with it
    // OnActorLoaded plays from the stored request, so without this change the figure would begin
    // with the earlier animation. An empty name leaves the request as it was.
    slots_[pos].wanted.animations = {animation};
    slots_[pos].wanted.rest = defaultAnimationName_;
  }
  actor->PlayAnimation(animation);
  actor->QueueAnimation(defaultAnimationName_);
}

// nextVoice_ is shared by all heroes and goes up with each line played. Three lines give 0, 1, 2,
// and then 3 wraps to 0. The same check catches an index that is too high for a hero with fewer
// lines than the one before.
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
  // Noted so that StopAvatarSound can find it without a figure.
  avatarSoundName = model->show_sound();
  SoundManager::GetInstance().PlaySound(avatarSoundName);
}
void HeroCommonAvatar::StopSounds(const ActorInstance& actor) {
  // Asks whether there is a manager before using it, so that stopping sounds does nothing when
  // there is none.
  const auto model = SoundManager::HasInstance() ? ModelOf(actor) : nullptr;
  if (!model) return;
  auto& sounds = SoundManager::GetInstance();
  // The name of the line last started is not kept, so each of the hero's lines is stopped.
  for (const std::string& voice : sounds.GetHeroVoices(model).value_or(Names())) sounds.StopSound(voice);
  if (!model->show_sound().empty()) sounds.StopSound(model->show_sound());
}
// Goes by the name last noted, not by the hero who stands there now.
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
  // HD needs both a device above low quality and a row with an HD name. If either is lacking, the
  // path ends in model_name().
  const bool isHd = UseHDModel() && !model->model_hd_name().empty();
  return model->model_path() + GlobalDefine::PREFAB + (isHd ? model->model_hd_name() : model->model_name());
}
void HeroCommonAvatar::ShowLoadingFor(ActorInstance& actor) {
  // ShowTest makes every model count as absent, so the indicator comes up, and no callback is
  // added to take it down.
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
  // Cloned when first needed and then used again. If the model is in the pack, no clone is made,
  // but an indicator left from before is still hidden below.
  if (!isThere && !slot.loading && loadingTemplate) {
    slot.loading = &engine::Scene::Clone(*loadingTemplate, &object());
    slot.loading->transform().localScale = avtarScale;
  }
  if (!slot.loading) return;
  slot.loading->transform().SetPosition(position + Vector3{loadingX, loadingY, 0});
  slot.loading->SetActive(!isThere);
  if (isThere || ShowTest) return;
  // Holds the indicator and not the slot. HideAvatar may have destroyed it before the model
  // arrives, hence the check.
  slot.actor->AddLoadedCallBack([loading = slot.loading](ActorInstance&) {
    if (loading) loading->SetActive(false);
  });
}

// --- Effects --------------------------------------------------------------------------------------------------------

void HeroCommonAvatar::AttachEffect(int pos, const std::string& effectName, Vector3 effectOffset,
                                    std::optional<float> scale) {
  // Comes before the checks, so that an empty name or an empty place still ends the old effect.
  RemoveEffect(pos);
  ActorInstance* const actor = ActorAt(pos);
  if (!actor || effectName.empty()) return;
  ParticleInstance* const effect =
      AttachActorEffect(*actor, effectName, EParticleType::Player, actor->object().layer, effectOffset);
  if (!effect) return;
  effect->transform().SetRotation(actor->transform().rotation());
  if (scale) effect->SetScale(*scale);
  // Stays hidden while the figure is loading; OnActorLoaded finds it in the slot and turns it on.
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
// Visits the renderers that the main hero has at the moment of the call. Those that come with a
// model still loading are not reached, so call it once he is loaded.
void HeroCommonAvatar::DisableWarFog() {
  const ActorInstance* const actor = ActorAt(0);
  if (!actor) return;
  for (engine::Renderer* const renderer : actor->object().GetAllBelow<engine::Renderer>(true)) {
    if (engine::Material* const material = renderer->material()) material->Enable("_FOG_MASK_OFF");
  }
}
