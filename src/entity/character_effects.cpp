#include "common/log/game_debug_log.h"
#include "common/math_utils.h"
#include "common/settings/global_define.h"
#include "common/settings/layer_define.h"
#include "engine/device/screen.h"
#include "entity/actor_instance.h"
#include "entity/character_entity.h"
#include "entity/character_materials.h"
#include "entity/entity_manager.h"
#include "render/effects/lightening_script.h"
#include "render/effects/line_wave.h"
#include "render/effects/particle_manager.h"
#include "render/effects/particle_res_mgr.h"
#include "resources/asset_manager.h"
#include "script/config/effect_sheets.h"
#include "script/config/lua_data_manager.h"

// What decorates a character: effects that it carries, and what its model is drawn with.
namespace Game::Logic::Entity {
namespace {

using Common::EParticleType;
using Common::GlobalDefine;
using Common::ParticleInstance;
using Common::ParticleManager;
using Config::ConfEffect;

ParticleInstance* Play(const std::string& effectName, EParticleType type) {
  return ParticleManager::GetInstance().GetParticleInstance(Common::ParticleResMgr::GetEffectLodName(effectName), type,
                                                            Common::LayerDefine::FightEffect);
}

EAttachMode ModeOf(const ConfEffect& row) {
  return static_cast<EAttachMode>(row.attatch_mode());
}
engine::Vector3 OffsetOf(const ConfEffect& row) {
  return Common::MathUtils::StringToVector3(row.offset());
}
bool IsOnPet(const ConfEffect& row) {
  return row.is_on_pet() == 1;
}

/// What was made for 1280 x 720 also fills a wider screen.
engine::Vector3 FullScreenScale() {
  const float wide = static_cast<float>(engine::Screen::width) / 1280;
  const float high = static_cast<float>(engine::Screen::height) / 720;
  const float scale = std::max(wide / std::max(high, 0.001f), 1.0f);
  return {scale, scale, 1};
}

}  // namespace

// --- Effects --------------------------------------------------------------------------------------------------

ParticleInstance* CharacterEntity::AttachFx(const std::string& effectName) {
  const auto row = script::FindRow<ConfEffect>(effectName);
  return row ? AttachFx(effectName, ModeOf(*row), 1) : nullptr;
}
ParticleInstance* CharacterEntity::AttachFx(const std::string& effectName, EAttachMode attachMode, float scale) {
  const auto row = script::FindRow<ConfEffect>(effectName);
  ParticleInstance* const effect = row ? Play(effectName, EParticleType::Other) : nullptr;
  if (!effect) return nullptr;
  effect->SetScale(scale);
  effect->SetDuration(row->remove_time());
  AttachChild(&effect->object(), attachMode, row->stick_bone(), OffsetOf(*row), nullptr, IsOnPet(*row), row.get());
  return effect;
}
ParticleInstance* CharacterEntity::AttachFx(const std::string& effectName, float removeTime, EAttachMode attachMode,
                                            float scale) {
  ParticleInstance* const effect = Play(effectName, EParticleType::Player);
  if (!effect) return nullptr;
  effect->object().layer = Common::LayerDefine::FightEffect;
  effect->SetDuration(removeTime);
  effect->SetScale(scale);
  AttachChild(&effect->object(), attachMode, EBindNode::Base_Root, {}, nullptr, false, nullptr);
  return effect;
}
void CharacterEntity::AttachFxAfterModelLoaded(const std::string& effectName, float removeTime, EAttachMode attachMode,
                                               float scale) {
  if (attachMode != EAttachMode::UserBone) {
    AttachFx(effectName, removeTime, attachMode, scale);
  } else if (actor_) {
    actor_->AddLoadedCallBack([self = engine::Ptr(this), effectName, removeTime, attachMode, scale](ActorInstance&) {
      if (self) self->AttachFx(effectName, removeTime, attachMode, scale);
    });
  }
}

void CharacterEntity::AttachFx(const std::string& effectName, ParticleInstance* particle, int targetId) {
  const auto row = particle ? script::FindRow<ConfEffect>(effectName) : nullptr;
  if (!row) return;
  const EAttachMode mode = ModeOf(*row);
  if (mode == EAttachMode::UIFullScreen) {
    particle->transform().localScale = FullScreenScale();
  } else if (mode != EAttachMode::UserBone) {
    particle->SetScale(row->is_not_scaled() > 0 ? 1 : scale_);
  }
  enum { OnCaster = 1, BetweenBoth = 2, OnTarget = 3 };
  auto* const target = EntityManager::GetInstance().GetEntity<CharacterEntity>(targetId);
  if (row->attach_on_target() == BetweenBoth) {
    if (row->remove_time() > 0) particle->SetDuration(row->remove_time());
    particle->AddLoadedCallBack([self = engine::Ptr(this), row, targetId](ParticleInstance& loaded) {
      if (self) self->AimAtTarget(loaded, *row, targetId);
    });
    return;
  }
  CharacterEntity* const carrier = row->attach_on_target() == OnTarget   ? target
                                   : row->attach_on_target() == OnCaster ? this
                                                                         : nullptr;
  if (!carrier) return;
  carrier->AttachChild(&particle->object(), mode, row->stick_bone(), OffsetOf(*row),
                       target ? target->actorInstance() : nullptr, IsOnPet(*row), row.get());
}

void CharacterEntity::AimAtTarget(ParticleInstance& particle, const ConfEffect& row, int targetId) {
  const auto* const target = EntityManager::GetInstance().GetEntity<CharacterEntity>(targetId);
  ActorInstance* const view = target ? target->actorInstance() : nullptr;
  engine::Transform* const bone =
      view ? view->GetBoneByNameHash(Common::NameHash(row.stick_bone()), IsOnPet(row)) : nullptr;
  if (!bone) return;
  SynModelDirection();
  const Vector3 offset = OffsetOf(row);
  AttachChild(&particle.object(), ModeOf(row), row.stick_bone(), offset, view, IsOnPet(row), &row);
  const auto lines = particle.object().GetAllBelow<LineWave>(true);
  for (LineWave* const line : lines) {
    line->offset = offset;
    line->SetTarget(&bone->object());
  }
  if (!lines.empty()) return;
  for (auto* const flash : particle.object().GetAllBelow<LighteningScript>(true)) flash->target = &bone->object();
}

void CharacterEntity::AttachAttackParticle(const std::string& effectName, ParticleInstance* particle, int targetId) {
  if (!particle) return;
  const bool isSame = changeAttackParticle && changeAttackParticle->effectName() == particle->effectName();
  if (isSame && changeAttackParticle.get() != particle) {
    ParticleManager::GetInstance().AddToCache(changeAttackParticle.get());
  }
  AttachFx(effectName, particle, targetId);
  changeAttackParticle = particle;  // until it ends
}

void CharacterEntity::AttachChild(engine::SceneObject* child, EAttachMode attachMode, const std::string& bindName,
                                  Vector3 offset, ActorInstance* followTarget, bool isPet,
                                  const ConfEffect* effectConf) {
  AttachChild(child, attachMode, Common::NameHash(bindName), offset, followTarget, isPet, effectConf);
}
void CharacterEntity::AttachChild(engine::SceneObject* child, EAttachMode attachMode, EBindNode bindNode,
                                  Vector3 offset, ActorInstance* followTarget, bool isPet,
                                  const ConfEffect* effectConf) {
  const auto place = static_cast<std::size_t>(bindNode);
  if (place >= GlobalDefine::BindNodeHashArray.size()) return;
  AttachChild(child, attachMode, GlobalDefine::BindNodeHashArray[place], offset, followTarget, isPet, effectConf);
}
void CharacterEntity::AttachChild(engine::SceneObject* child, EAttachMode attachMode, int boneHash, Vector3 offset,
                                  ActorInstance* followTarget, bool isPet, const ConfEffect* effectConf) {
  if (!child) {
    return Common::GameDebugLog::LogError("AttachChild child is null. entityId:" + std::to_string(entityId_));
  }
  if (!actor_) return;
  if (attachMode == EAttachMode::HeadUp) offset = offset + headPos + headPosOffset;
  actor_->AttachChild(*child, attachMode, boneHash, offset, followTarget, isPet, effectConf);
}

void CharacterEntity::ClearEffects() {
  if (!actor_ || !ParticleManager::HasInstance()) return;
  const auto effects = actor_->object().GetAllBelow<ParticleInstance>(true);
  const std::vector<engine::Ptr<ParticleInstance>> held(effects.rbegin(), effects.rend());
  for (const auto& each : held) {
    if (each) ParticleManager::GetInstance().AddToCache(each.get());
  }
}

// --- Materials ------------------------------------------------------------------------------------------------

CharacterMaterials* CharacterEntity::materials() {
  FightObjectBehaviour* const model = actor_ ? actor_->fightObjectBehaviour() : nullptr;
  if (!model) return nullptr;
  if (!materials_ || !materials_->BelongsTo(*model)) materials_ = std::make_unique<CharacterMaterials>(*model);
  return materials_.get();
}

void CharacterEntity::SwitchShader(const std::string& shaderPath, int alpha) {
  if (!actor_) return;
  const bool isWaiting = !std::exchange(switchedShader_, shaderPath).empty();
  switchedAlpha_ = alpha;
  if (materials()) {
    SwitchShaderInternal(*actor_);
  } else if (!isWaiting) {
    actor_->AddLoadedCallBack(engine::Bind<&CharacterEntity::SwitchShaderInternal>(this));
  }
}
void CharacterEntity::SwitchShaderInternal(ActorInstance&) {
  const std::string path = std::exchange(switchedShader_, {});
  CharacterMaterials* const own = path.empty() ? nullptr : materials();
  engine::Shader* const shader = own ? Common::AssetManager::GetInstance().LoadShader(path) : nullptr;
  if (shader) own->Switch(*shader, static_cast<float>(switchedAlpha_) / 255);
}
void CharacterEntity::RestoreMaterial() {
  switchedShader_.clear();
  if (materials_) materials_->Restore();
}

void CharacterEntity::ChangeMaterial(const std::string& name, engine::Material* material) {
  if (CharacterMaterials* const own = materials()) own->Change(name, material);
}
void CharacterEntity::RevertMaterial() {
  if (materials_) materials_->Revert();
}
void CharacterEntity::EnterMaterialFade(MaterialFadeData* data, bool restore) {
  CharacterMaterials* const own = data ? materials() : nullptr;
  if (own) own->Fade(*data, restore);
}
void CharacterEntity::ExitMaterialFade() {
  if (materials_) materials_->EndFade();
}

}  // namespace Game::Logic::Entity
