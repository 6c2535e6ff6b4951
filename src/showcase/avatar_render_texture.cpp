/*
 * Puts heroes of a stage into a texture widget, in one of two ways that the stage's multiRT
 * decides. With one picture, the texture is made when the stage opens, and ShowAvatars fills the
 * places by number. With many, ShowAvatar reserves a slot and takes over its camera and texture;
 * widgets may share a slot and its hero, so he is removed only when no other holds it. What is
 * asked of a hero who is still loading waits in wanted_ until he is there.
 */
#include "showcase/avatar_render_texture.h"

#include "common/log/game_debug_log.h"
#include "common/settings/layer_define.h"
#include "engine/graphics/skinned_renderer.h"
#include "engine/physics/box_collider.h"
#include "engine/ui/event_listener.h"
#include "engine/ui/root.h"
#include "engine/ui/texture_widget.h"
#include "entity/fight_object_behaviour.h"
#include "render/effects/particle_manager.h"
#include "render/lighting/hux_light_manager.h"
#include "render/sound/sound_manager.h"
#include "script/config/lua_data_manager.h"
#include "script/config/model_sheets.h"
#include "showcase/render_texture_avatar_scene.h"

namespace Game::Common {

using Logic::Entity::ActorInstance;

engine::Ptr<RenderTextureAvatarScene> AvatarRenderTexture::stage() const {
  return avatarScene<RenderTextureAvatarScene>();
}
// False without a stage too, so the code for one picture must bear a null stage().
bool AvatarRenderTexture::HasManyPictures() const {
  return stage() && stage()->multiRT;
}

// --- Its life -------------------------------------------------------------------------------------------------------

void AvatarRenderTexture::OnCreate() {
  BindInput();
  // OnCreateAvatarScene gives up without m_Texture, so it is settled before the base class has its
  // turn.
  if (!m_Texture) m_Texture = object().Get<engine::UI::TextureWidget>();
  if (!m_Texture) GameDebugLog::LogError("UITexure is missing.");
  SceneAvatar::OnCreate();
}
void AvatarRenderTexture::OnCreateAvatarScene() {
  // With many pictures the texture belongs to a slot, and ShowAvatar fetches it from there.
  if (!stage() || HasManyPictures() || !m_Texture) return;
  eye_ = stage()->avatarCamera();
  m_Texture->SetMainTexture(&stage()->CreateRenderTexture(m_Texture->width(), m_Texture->height()));
}
void AvatarRenderTexture::OnEnable() {
  // With many pictures and no slot yet there is nothing to show; ShowAvatar opens the stage later.
  if (!HasManyPictures() || slot_ >= 0) ShowAvatarScene();
  ShowWatchedHero();
}
void AvatarRenderTexture::OnDisable() {
  ClearEffects();
  // A single picture is given up whole, heroes included. A slot among many is kept with its hero
  // and only its camera is told, so that OnEnable can bring him back.
  if (!HasManyPictures()) {
    ClearHeroes();
    HideAvatarScene();
  } else if (slot_ >= 0) {
    stage()->ShowCam(slot_, false, *this);
    ShowWatchedHero();
  }
}
/// Shows the hero whom an eye of this stage sees: another stage may lie in the same place.
void AvatarRenderTexture::ShowWatchedHero() {
  if (hero_ && eye_ && HasManyPictures()) hero_->object().SetActive(eye_->enabled());
}
void AvatarRenderTexture::OnDestroy() {
  // Runs while slot_ is still known, so a hero whom another widget shows is spared. The clearing
  // inside HideAvatarScene then finds nobody.
  ClearHeroes();
  if (HasManyPictures()) HideAvatarScene();
  SceneAvatar::OnDestroy();
}

void AvatarRenderTexture::ShowAvatarScene() {
  SceneAvatar::ShowAvatarScene();
  if (stage() && slot_ >= 0) stage()->ShowAvatarPos(slot_, *this);
}
void AvatarRenderTexture::HideAvatarScene() {
  if (!HasManyPictures()) return SceneAvatar::HideAvatarScene();
  if (slot_ < 0) return;
  ClearHeroes();  // while it is known whether others show him
  // slot_ becomes -1 as it is handed over, so a second call returns early and the slot is not
  // given back twice.
  const bool isUnused = stage()->HideAvatarPos(std::exchange(slot_, -1), *this);
  eye_ = nullptr;
  head_ = nullptr;
  headInfo_ = nullptr;
  if (isUnused) SceneAvatar::HideAvatarScene();
}

// --- Heroes ---------------------------------------------------------------------------------------------------------

void AvatarRenderTexture::ClearHeroes() {
  auto* const slot = HasManyPictures() ? stage()->GetCamByIndex(slot_) : nullptr;
  // With a count of 1 the hero is removed; with 2 he lives on, and just this widget's pointer to
  // him is dropped.
  const bool isShared = slot && slot->GetAllRefCount() > 1;
  const Ptr<ActorInstance> hero = std::exchange(hero_, nullptr);
  if (!isShared) RemoveActor(hero);
  RemoveActors(heroes_);
}
void AvatarRenderTexture::ClearEffects() {
  for (const auto& effect : std::exchange(effects_, {})) ParticleManager::End(effect);
}

void AvatarRenderTexture::ShowAvatars(const std::vector<int>& avatars, const std::vector<bool>& attachEffects,
                                      bool isHighQuality, bool isUseHDModel) {
  ClearHeroes();
  ClearEffects();
  const AvatarScene* const scene = avatarScene();
  if (!scene) return;
  // Goes by the stage's places, not by the list: with 5 places and 3 avatars, places 3 and 4 are
  // switched off; with 7 avatars the last 2 are left out.
  for (int pos = 0; pos < std::ssize(scene->avatarPos); ++pos) {
    engine::Transform* const place = scene->PlaceOf(pos);
    const auto at = static_cast<std::size_t>(pos);
    if (place) place->object().SetActive(at < avatars.size());
    if (!place || at >= avatars.size()) continue;
    ActorInstance* const hero = CreateHero(avatars[at], pos, defaultAnimationName_, isHighQuality, isUseHDModel);
    if (!hero) continue;
    hero->SetScale(avtarScale.x);
    heroes_.emplace_back(hero);
    // The list of effects may be shorter than that of the avatars; a missing entry means none.
    if (at < attachEffects.size() && attachEffects[at]) AttachStageEffect(pos);
  }
}

void AvatarRenderTexture::AttachStageEffect(int pos) {
  engine::Transform* const place = stage() ? stage()->PlaceOf(pos) : nullptr;
  ParticleInstance* const effect =
      !place ? nullptr
             : ParticleManager::GetInstance().GetParticleInstance(stage()->attachEffectName, EParticleType::Player,
                                                                  LayerDefine::FightEffect);
  if (!effect) return;
  effect->transform().SetParent(place, false);
  // Reset after the parent is set, so that the effect stands exactly on the place, whatever values
  // it came with.
  effect->transform().localPosition = {};
  effect->transform().localRotation = {};
  effect->transform().localScale = engine::kOne;
  effects_.emplace_back(effect);
}

void AvatarRenderTexture::ShowAvatar(int templateId, const std::string& animation, Action showEndAction,
                                     bool isHighQuality, bool isUseHDModel) {
  // The same hero keeps his slot and model and is only asked for the animation; the two quality
  // flags have no effect then.
  if (hero_ && hero_->templateId() == templateId) return PlayAnimation(animation, std::move(showEndAction));
  ClearHeroes();
  ClearEffects();
  if (!HasManyPictures() || !m_Texture) return;
  // The old slot goes back before a new one is asked for, so this widget never holds two, and on a
  // full stage it may get its own again.
  HideAvatarScene();
  // A hidden widget reserves its slot all the same, and OnEnable shows the stage once the widget
  // is active.
  const bool isSeen = object().active();
  const auto reserved =
      stage()->CreateRenderTexture_Multi(m_Texture->width(), m_Texture->height(), templateId, *this, isSeen);
  slot_ = reserved.slot;
  if (slot_ < 0) return;
  eye_ = stage()->GetCamByIndex(slot_)->cam;
  if (eye_) m_Texture->SetMainTexture(eye_->target);
  if (isSeen) ShowAvatarScene();  // giving up the last slot may have closed the stage
  const auto* const sharing = dynamic_cast<AvatarRenderTexture*>(reserved.first);
  // The first holder's hero is taken over as he is, so that no second one is put into the same
  // place.
  if (sharing && sharing->hero_) {
    hero_ = sharing->hero_;
    ShowWatchedHero();  // the other picture may be hidden, and he with it
  } else {
    // The loaded callback takes the request from here. PlayAnimation may replace it until then, so
    // the last one wins.
    wanted_ = {animation, std::move(showEndAction)};
    hero_ = CreateHero(templateId, slot_, animation, isHighQuality, isUseHDModel);
  }
}

ActorInstance* AvatarRenderTexture::CreateHero(int templateId, int pos, const std::string& animation,
                                               bool isHighQuality, bool isUseHDModel) {
  const AvatarScene* const scene = avatarScene();
  engine::Transform* const place = scene ? scene->PlaceOf(pos) : nullptr;
  if (!place) return nullptr;
  place->object().SetActive(true);
  // The default is loaded in any case, since PlayAnimation queues it behind whatever it plays. The
  // other is added only if it differs, so none is listed twice.
  std::vector<std::string> preload{defaultAnimationName_};
  if (!animation.empty() && animation != defaultAnimationName_) preload.push_back(animation);
  ActorInstance* const hero = CreateActor(templateId, preload, place->object().layer, isHighQuality, isUseHDModel);
  if (!hero) return nullptr;
  hero->transform().SetPosition(place->position());
  hero->transform().localScale = place->localScale;
  hero->transform().localRotation = place->rotation();
  hero->AddLoadedCallBack(ActorInstance::LoadedCallBack::While(this, [this](ActorInstance& loaded) {
    if (noIndirectLight) UseNoIndirectLight(loaded);
    // Heroes of a row, and one who was replaced while loading, are not hero_ and stop here: they
    // get the light setting but no animation.
    if (hero_.get() != &loaded) return;
    // Taken out before it is played, because PlayAnimation may write wanted_ itself.
    const Wanted last = std::exchange(wanted_, {});
    PlayAnimation(last.animation, last.onEnd);
  }));
  return hero;
}

void AvatarRenderTexture::UseNoIndirectLight(ActorInstance& actor) {
  FightObjectBehaviour* const model = actor.fightObjectBehaviour();
  if (!model) return;
  for (const RenderNode& node : model->renderNodeArray) {
    auto* const renderer = dynamic_cast<engine::SkinnedRenderer*>(node.nodeRenderer.get());
    // A node without a skinned renderer counts 0 materials and is passed over.
    const std::size_t count = renderer ? renderer->sharedMaterials().size() : 0;
    for (std::size_t i = 0; i < count; ++i) {
      if (engine::Material* const material = renderer->material(i)) HuxLightManager::UseNoIndirect(*material);
    }
  }
}

void AvatarRenderTexture::PlayAnimation(const std::string& name, Action showEndAction) {
  if (!hero_) return;
  // The action is copied here, not moved, because it is handed on once more below.
  if (!hero_->IsReady()) wanted_ = {name, showEndAction};
  // An empty name, such as an emptied wanted_ holds, plays the default.
  hero_->PlayAnimation({.name = name.empty() ? defaultAnimationName_ : name, .transitionSeconds = 0}, {});
  hero_->QueueAnimation(defaultAnimationName_);
  if (showEndAction) hero_->SetAnimationEventAction(1, std::move(showEndAction));
}

// --- The head alone -------------------------------------------------------------------------------------------------

void AvatarRenderTexture::OnUpdate() {
  if (!headName.empty()) FrameHead();
}
void AvatarRenderTexture::FrameHead() {
  // A head once found ends the search; HideAvatarScene forgets it, so the next hero is searched
  // anew.
  if (hero_ && hero_->IsReady() && !head_) {
    const FightObjectBehaviour* const model = hero_->fightObjectBehaviour();
    head_ = model ? model->GetBoneTransformByName(headName) : nullptr;
    headInfo_ = hero_->GetActorObj()->Get<AvatarHeadIconInfo>();
    if (headInfo_) {
      if (headInfo_->head) head_ = headInfo_->head;
      hero_->transform().SetLocalEulerAngles(headInfo_->angle);
    }
    if (!head_) {
      engine::Log::Error("Cannot find head:" + headName + " in " + hero_->GetActorObj()->name +
                         " please add AvatarHeadIconInfo in prefab");
    }
  }
  if (!head_ || !avatarScene() || !eye_) return;
  // Done at each update, so the eye follows a head that moves with the animation. The offsets add
  // up: a head at x 2, with 0.1 from the widget and 0.05 from the info, puts the eye at 2.15. It
  // keeps its own z.
  Vector3 place = head_->position();
  place.x += camHeadoffset.x + (headInfo_ ? headInfo_->camHeadoffset.x : 0);
  place.y += camHeadoffset.y + (headInfo_ ? headInfo_->camHeadoffset.y : 0);
  place.z = eye_->transform().position().z;
  eye_->transform().SetPosition(place);
  if (headInfo_) eye_->orthographicSize = headInfo_->camSize;
}

// --- Touches --------------------------------------------------------------------------------------------------------

void AvatarRenderTexture::BindInput() {
  auto* const collider = object().Get<engine::BoxCollider>();
  // Without a box collider the picture takes no touches at all.
  if (!collider) return;
  collider->SetEnabled(true);
  auto& listener = engine::UI::EventListener::Get(object());
  listener.onPress.Add(engine::Bind<&AvatarRenderTexture::OnPress>(this));
  listener.onDrag.Add(engine::Bind<&AvatarRenderTexture::OnDrag>(this));
  listener.onClick.Add(engine::Bind<&AvatarRenderTexture::OnClick>(this));
}
void AvatarRenderTexture::OnDrag(SceneObject&, engine::Vector2 way) {
  if (!m_CanRotate || !hero_) return;
  engine::Quaternion& rotation = hero_->transform().localRotation;
  // Written through the reference, so this turns the hero himself. A drag of 10 at a pixel scale
  // of 1.5 adds a y angle of -15 to what he has.
  rotation = rotation * engine::Quaternion::Euler({0, -way.x * engine::UI::Root::pixelScale(), 0});
}
void AvatarRenderTexture::OnClick(SceneObject&) {
  const auto model = hero_ ? script::FindRow<Config::ConfModel>(hero_->templateId()) : nullptr;
  if (!model) return;
  if (!model->show().empty()) PlayAnimation(model->show());
  auto& sounds = Sound::SoundManager::GetInstance();
  // With no voices the loop runs over an empty vector, and the click just plays the animation.
  for (const std::string& voice : sounds.GetHeroVoices(model).value_or(std::vector<std::string>())) {
    if (!voice.empty()) sounds.PlaySound(voice);
  }
}

}  // namespace Game::Common
