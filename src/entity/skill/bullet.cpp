/*
 * Takes a bullet from its preparation to its end and leaves the flight itself to a BulletEntity.
 * Init fills in speed, look and kind; Start keeps the target and goes straight on to DelayStart,
 * which finds the muzzle, builds and aims the object and hands it to BulletManager together with
 * the ownership of the bullet. When the mover arrives it calls Hit, which either sends a request
 * or deletes the bullet, and deletion comes back here as Finish.
 */
#include "entity/skill/bullet.h"

#include "common/log/game_debug_log.h"
#include "common/settings/layer_define.h"
#include "common/state/present_map.h"
#include "common/utils.h"
#include "entity/actor_instance.h"
#include "entity/attachment.h"
#include "entity/character_entity.h"
#include "entity/entity_manager.h"
#include "entity/skill/bullet_hit_helper.h"
#include "entity/skill/bullet_manager.h"
#include "entity/skill/outfit_animations.h"
#include "fight/battle_msg_handler.h"
#include "local_service/fighters/skill_action.h"
#include "render/effects/particle_manager.h"
#include "render/effects/particle_res_mgr.h"
#include "render/lighting/hux_light.h"
#include "render/quality/game_quality.h"
#include "script/config/effect_sheets.h"
#include "script/config/lua_data_manager.h"
#include "script/config/skill_animation_sheets.h"
#include "script/config/skill_sheets.h"

namespace Game::Logic::Skill {
namespace {

using engine::Random;
using engine::Vector3;
using Entity::ActorInstance;
using Entity::BulletManager;
using Entity::CharacterEntity;
using Entity::EBindNode;
using script::FindRow;

/// Bright, whatever its tone.
engine::Color RandomColor() {
  const float hue = Random::Value() * 6, saturation = Random::Value(), value = Random::Value();
  // Turns hue (0 to 6), saturation and value into one channel and lifts it so that none falls
  // below 0.2. Hue 0 with saturation and value 1 gives red: for shift 5, min(5, -1) is clamped to
  // 0, so the channel is 1; for shifts 3 and 1 the clamp gives 1, so 0.2 is left.
  const auto channel = [&](float shift) {
    const float k = std::fmod(shift + hue, 6.0f);
    return 0.2f + 0.8f * value * (1 - saturation * std::clamp(std::min(k, 4 - k), 0.0f, 1.0f));
  };
  return {channel(5), channel(3), channel(1), 1};
}

void AddRandomLight(engine::SceneObject& object) {
  auto& light = object.Add<HuxLight>();
  light.lightType = engine::Light::Kind::Point;
  light.color = RandomColor();
  light.pointLightRange = Random::Range(2.0f, 20.0f);
}

std::string AnyOf(std::string_view names) {
  const auto list = Common::Utils::Utils::SplitString(names, ',');
  return list ? (*list)[static_cast<std::size_t>(Random::Range(0, static_cast<int>(list->size())))] : "";
}

}  // namespace

bool Bullet::Init(int id, int skillTriggerId, CharacterEntity& character) {
  ActionBase::Init(0, &character);
  isFinished_ = false;
  id_ = id;
  skillTriggerId_ = skillTriggerId;
  // OnRelease does not reset the kind, so both forms of Init must set it; POINT stays when there
  // is no row.
  bulletType_ = ESkillAttackType::POINT;
  if (const auto row = FindRow<Config::ConfAction>(skillTriggerId)) {
    speed_ = row->bullet_speed();
    distance_ = row->range_element1();
    bulletType_ = static_cast<ESkillAttackType>(row->bullet_type());
  }
  const auto animation = GetTriggerAnimationConfWithOutfit(skillTriggerId, &character);
  if (animation) bulletEffect_ = animation->bullet_model();
  return true;
}

bool Bullet::Init(CharacterEntity& character, float speed, const std::string& bulletModel,
                  engine::Delegate<> onFinishCallback) {
  ActionBase::Init(0, &character);
  isFinished_ = false;
  id_ = character.entityId();
  speed_ = speed;
  bulletEffect_ = bulletModel;
  OnFinishCallback = std::move(onFinishCallback);
  // BulletManager gives this kind a mover that heads for the target and never asks for distance_,
  // which can therefore stay 0.
  bulletType_ = ESkillAttackType::BULLET;
  return true;
}

void Bullet::OnRelease() {
  ActionBase::OnRelease();
  id_ = skillTriggerId_ = 0;
  speed_ = distance_ = 0;
  bulletEffect_.clear();
  OnFinishCallback = nullptr;
}

void Bullet::Start(int targetId) {
  targetId_ = targetId;
  DelayStart();
}

void Bullet::DelayStart() {
  ActionBase::DelayStart();
  // Takes ownership before the first way out, so that the early return gives the bullet back to
  // its pool too.
  Common::Pooled<Bullet> self(this);
  const auto* const target = Entity::EntityManager::GetInstance().GetEntity<CharacterEntity>(targetId_);
  const Muzzle muzzle = target && character_ ? FindMuzzle() : Muzzle();
  if (!muzzle.bone) return Finish();  // or the local service would keep it for ever
  engine::SceneObject& object = MakeObject();
  const engine::Quaternion turn = character_->actorInstance()->rootTrans().rotation();
  // The offset turns with the actor's root, not with the bone, and is not scaled.
  object.transform().SetPosition(muzzle.bone->position() + turn * muzzle.offset);
  // Must come before AddBullet, which starts the flight at once: BulletMovePostion takes its whole
  // course from this direction.
  object.transform().SetForward(Aim(*target, *muzzle.bone));
  BulletManager::GetInstance().AddBullet(object, std::move(self), muzzle.curve);
}

Bullet::Muzzle Bullet::FindMuzzle() const {
  Muzzle muzzle;
  ActorInstance* const actor = character_->actorInstance();
  if (!actor) return muzzle;
  if (const auto row = bulletEffect_.empty() ? nullptr : FindRow<Config::ConfEffect>(bulletEffect_, false)) {
    const Entity::Attachment how = Entity::Attachment::Of(*row);
    muzzle.offset = how.offset;
    muzzle.bone =
        how.mode == Entity::EAttachMode::Spawn ? &actor->rootTrans() : actor->GetBoneByNameHash(how.bone, how.isOnPet);
    // Random curves go before the fixed one. An empty name leaves the choice of the mover to the
    // bullet's kind.
    muzzle.curve = row->random_effect_curve().empty() ? row->effect_curve() : AnyOf(row->random_effect_curve());
  }
  // The hit bone serves when there is no effect row or when the row's bone is not found; an offset
  // already read still applies.
  if (!muzzle.bone) muzzle.bone = actor->GetBoneByNameHash(Common::GlobalDefine::Bind_Hit, false);
  if (!muzzle.bone && actor->IsReady()) {
    Common::GameDebugLog::LogError("bullet BindBone not exist." + std::to_string(skillTriggerId_));
  }
  return muzzle;
}

Vector3 Bullet::Aim(const CharacterEntity& target, const engine::Transform& bone) const {
  // With sender and target in one place the difference below would be zero and give no direction.
  if (&target == character_.get()) return character_->direction();
  Vector3 place = target.position;
  if (!target.IsShowInScene()) place.y = bone.position().y;
  return (place - character_->position).Normalized();
}

engine::SceneObject& Bullet::MakeObject() const {
  engine::SceneObject& object = engine::Scene::Create("bullet");
  auto* const effect = Common::ParticleManager::GetInstance().GetParticleInstance(
      bulletEffect_.empty() ? "" : Common::ParticleResMgr::GetEffectLodName(bulletEffect_),
      Common::EParticleType::Player, Common::LayerDefine::FightEffect);
  if (!effect) return object;
  effect->SetDuration(-1);
  effect->transform().SetParent(&object.transform(), false);
  effect->SetScale(character_->scale());
  // The light sits on the object and not on the effect, so it goes with the object while the
  // effect may still fade.
  if (sAddRandomLight && GameQuality::mQualityLevel >= QualityLevelType::Medium) AddRandomLight(object);
  return object;
}

// In a tower defence the bullet ends at once, and only the BULLET kind is queued for the scripts.
// With a battle agent it stays registered, standing still, until the answer comes.
void Bullet::Hit() {
  if (Common::presentMap.IsTowerDefense()) {
    if (bulletType_ == ESkillAttackType::BULLET) BulletHitHelper::EnqueueHitBullet(id_);
  } else if (character_ && character_->IsHaveBattleAgent()) {
    return Common::Net::BattleMsgHandler::SendBulletHitRequest(id_);  // whose answer ends it
  }
  // For a registered bullet this runs Finish and then drops the mover's ownership of it, so no
  // member may be used afterwards.
  BulletManager::GetInstance().DeleteBullet(id_);
}

void Bullet::Finish(StopActionParams param) {
  // Keeps the state from before the base class ends the action, so that a repeated Finish sends no
  // second request.
  const bool wasFinished = isFinished_;
  ActionBase::Finish(param);
  if (!wasFinished && character_ && character_->IsHaveBattleAgent()) {
    Common::Net::BattleMsgHandler::SendBulletFinishRequest(id_);
  }
  // The member is emptied before the call, so a callback that leads back here does not run twice.
  std::exchange(OnFinishCallback, nullptr)();
}

}  // namespace Game::Logic::Skill
