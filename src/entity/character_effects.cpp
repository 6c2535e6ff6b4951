/*
 * Starts particle effects for a character and hangs them on its view or on that of a target. The
 * Play overloads begin a new effect, while Place takes one that runs already and reads from its
 * ConfEffect row who carries it. An effect between two characters waits until its particle has
 * loaded; AimAt then looks up the target and hands its bone to the lines or flashes. These paths
 * meet in Attach, which does nothing without a view. attack_ remembers the last attack effect for
 * PlaceAttack.
 */
#include "entity/character_effects.h"

#include "common/log/game_debug_log.h"
#include "common/settings/layer_define.h"
#include "engine/device/screen.h"
#include "entity/actor_instance.h"
#include "entity/attachment.h"
#include "entity/character_entity.h"
#include "entity/entity_manager.h"
#include "render/effects/lightening_script.h"
#include "render/effects/line_wave.h"
#include "render/effects/particle_manager.h"
#include "render/effects/particle_res_mgr.h"
#include "script/config/effect_sheets.h"
#include "script/config/lua_data_manager.h"

namespace Game::Logic::Entity {
namespace {

using Common::EParticleType;
using Common::ParticleInstance;
using Common::ParticleManager;
using Config::ConfEffect;

ParticleInstance* Begin(const std::string& name, EParticleType type) {
  return ParticleManager::GetInstance().GetParticleInstance(Common::ParticleResMgr::GetEffectLodName(name), type,
                                                            Common::LayerDefine::FightEffect);
}

/// What was made for 1280 x 720 also fills a wider screen.
engine::Vector3 FullScreenScale() {
  const float wide = static_cast<float>(engine::Screen::width) / 1280;
  const float high = static_cast<float>(engine::Screen::height) / 720;
  // At 2560 x 1080 this gives 2 / 1.5 = 1.33; at 1024 x 768 the 0.8 / 1.07 = 0.75 is raised to 1.
  // The 0.001 keeps a height of 0 from dividing.
  const float scale = std::max(wide / std::max(high, 0.001f), 1.0f);
  return {scale, scale, 1};
}

}  // namespace

CharacterEffects::CharacterEffects(CharacterEntity& character) : character_(character) {}
CharacterEffects::~CharacterEffects() = default;

// --- New ones -------------------------------------------------------------------------------------------------

ParticleInstance* CharacterEffects::Play(const std::string& name) {
  const auto row = script::FindRow<ConfEffect>(name);
  return row ? Play(name, Attachment::Of(*row).mode, 1) : nullptr;
}
ParticleInstance* CharacterEffects::Play(const std::string& name, EAttachMode mode, float scale) {
  const auto row = script::FindRow<ConfEffect>(name);
  ParticleInstance* const effect = row ? Begin(name, EParticleType::Other) : nullptr;
  if (!effect) return nullptr;
  effect->SetScale(scale);
  effect->SetDuration(row->remove_time());
  Attachment how = Attachment::Of(*row);
  // The caller's mode replaces that of the row, while the rest of the attachment still comes from
  // the row.
  how.mode = mode;
  Attach(&effect->object(), how);
  return effect;
}
ParticleInstance* CharacterEffects::Play(const std::string& name, float seconds, EAttachMode mode, float scale) {
  ParticleInstance* const effect = Begin(name, EParticleType::Player);
  if (!effect) return nullptr;
  effect->object().layer = Common::LayerDefine::FightEffect;
  effect->SetDuration(seconds);
  effect->SetScale(scale);
  Attach(&effect->object(), {.mode = mode});
  return effect;
}
void CharacterEffects::PlayOnModel(const std::string& name, float seconds, EAttachMode mode, float scale) {
  if (mode != EAttachMode::UserBone) {
    Play(name, seconds, mode, scale);
  } else if (ActorInstance* const actor = character_.actorInstance()) {
    // The lambda holds a bare this, which is why the character is handed to While along with it.
    // Without a view nothing plays.
    actor->AddLoadedCallBack(ActorInstance::LoadedCallBack::While(
        &character_, [this, name, seconds, mode, scale](ActorInstance&) { Play(name, seconds, mode, scale); }));
  }
}

// --- Those that play already ----------------------------------------------------------------------------------

void CharacterEffects::Place(const std::string& name, ParticleInstance* particle, int targetId) {
  const auto row = particle ? script::FindRow<ConfEffect>(name) : nullptr;
  if (!row) return;
  Attachment how = Attachment::Of(*row);
  if (how.mode == EAttachMode::UIFullScreen) {
    particle->transform().localScale = FullScreenScale();
  } else if (how.mode != EAttachMode::UserBone) {
    // For a character of scale 1.5 the effect gets 1.5 too, or 1 if the row says that it is not
    // scaled. On a user bone its scale is left alone here.
    particle->SetScale(row->is_not_scaled() > 0 ? 1 : character_.scale());
  }
  if (row->attach_on_target() == ATTACH_SELF_TARGET) {
    if (row->remove_time() > 0) particle->SetDuration(row->remove_time());
    // The target goes in as an id and is looked up again after loading, since it may be gone by
    // then; the engine::Ptr covers the same case for this character.
    particle->AddLoadedCallBack([self = engine::Ptr(&character_), row, targetId](ParticleInstance& loaded) {
      if (self) self->effects().AimAt(targetId, loaded, *row);
    });
    return;
  }
  auto* const target = EntityManager::GetInstance().GetEntity<CharacterEntity>(targetId);
  how.followed = target ? target->actorInstance() : nullptr;
  if (row->attach_on_target() == ATTACH_SELF) Attach(&particle->object(), how);
  // Without a target, an effect meant for it is not attached, while one on this character is, with
  // nothing to follow.
  if (row->attach_on_target() == ATTACH_TARGET && target) target->effects().Attach(&particle->object(), how);
}

void CharacterEffects::AimAt(int targetId, ParticleInstance& particle, const ConfEffect& row) {
  Attachment how = Attachment::Of(row);
  const auto* const target = EntityManager::GetInstance().GetEntity<CharacterEntity>(targetId);
  how.followed = target ? target->actorInstance() : nullptr;
  engine::Transform* const bone = how.followed ? how.followed->GetBoneByNameHash(how.bone, how.isOnPet) : nullptr;
  if (!bone) return;
  character_.SynModelDirection();
  Attach(&particle.object(), how);
  const auto lines = particle.object().GetAllBelow<LineWave>(true);
  for (LineWave* const line : lines) {
    line->offset = how.offset;
    line->SetTarget(&bone->object());
  }
  // Flashes get the bone only when the effect has no lines.
  if (!lines.empty()) return;
  for (auto* const flash : particle.object().GetAllBelow<LighteningScript>(true)) flash->target = &bone->object();
}

void CharacterEffects::PlaceAttack(const std::string& name, ParticleInstance* particle, int targetId) {
  if (!particle) return;
  const bool isSame = attack_ && attack_->effectName() == particle->effectName();
  // An instance that comes a second time must not go to the cache, since it is placed anew just
  // below. An earlier effect with another name is left to play on.
  if (isSame && attack_.get() != particle) ParticleManager::GetInstance().AddToCache(attack_.get());
  Place(name, particle, targetId);
  attack_ = particle;  // until it ends
}

void CharacterEffects::Attach(engine::SceneObject* child, Attachment how) {
  if (!child) {
    const std::string id = std::to_string(character_.entityId());
    return Common::GameDebugLog::LogError("AttachChild child is null. entityId:" + id);
  }
  ActorInstance* const actor = character_.actorInstance();
  if (!actor) return;
  // The attachment is a copy, so adding the place of the head leaves the caller's value as it was.
  if (how.mode == EAttachMode::HeadUp) how.offset = how.offset + character_.headPos + character_.headPosOffset;
  actor->AttachChild(*child, how);
}

void CharacterEffects::Clear() {
  attack_ = nullptr;
  const ActorInstance* const actor = character_.actorInstance();
  if (!actor || !ParticleManager::HasInstance()) return;
  const auto effects = actor->object().GetAllBelow<ParticleInstance>(true);
  // Copied into engine::Ptr first, as ending one effect may change what hangs below the view while
  // the loop runs.
  const std::vector<engine::Ptr<ParticleInstance>> held(effects.rbegin(), effects.rend());
  for (const auto& each : held) ParticleManager::End(each);
}

}  // namespace Game::Logic::Entity
