/*
 * Brings bullets, marked points, clones, target lines and camera states into the scene as the
 * report asks. Bullets come from an object pool and are then found by id through the bullet
 * manager; points and clones are entity records given to the entity manager. Both ways are bounded
 * by the same limit, so a report cannot fill the scene without end. Most handlers act for the
 * attacker and use the target only as an aim.
 */
#include "common/events/notices.h"
#include "common/log/game_debug_log.h"
#include "common/math_utils.h"
#include "common/settings/layer_define.h"
#include "entity/character_effects.h"
#include "entity/character_entity.h"
#include "entity/character_skills.h"
#include "entity/entity_manager.h"
#include "entity/skill/bullet.h"
#include "entity/skill/bullet_entity.h"
#include "entity/skill/bullet_manager.h"
#include "entity/skill/outfit_animations.h"
#include "fight/skill_action_handler_factory.h"
#include "net/proto/enumerations.h"
#include "net/proto/fight_report_messages.h"
#include "net/proto/scene_messages.h"
#include "render/effects/particle_manager.h"
#include "render/effects/particle_res_mgr.h"
#include "script/config/effect_sheets.h"
#include "script/config/general_sheets.h"
#include "script/config/hero_outfit_sheets.h"
#include "script/config/lua_data_manager.h"
#include "script/config/skill_animation_sheets.h"
#include "script/config/skill_sheets.h"
#include "world/camera/tp_camera.h"

// Bullets, and what else comes into the scene during a fight. Above each handler stands what the report's numbers mean.
// Places are in thousandths.
namespace Game::Logic::Skill {
namespace {

using Common::MathUtils;
using Entity::BulletManager;
using Entity::CharacterEntity;
using Entity::EntityManager;
using script::FindRow;
using enum PBProto::EFightActionType;

/// A report may ask for any number of fighters and bullets; no fight has so many.
constexpr std::size_t kMost = 500;

// Counts the whole entity list, not only what the report has added. Ask before adding an entity.
bool IsMapFull() {
  return EntityManager::GetInstance().entityList().size() >= kMost;
}

// At the limit the bullet is dropped without notice, and the callers still count the entry as
// played. Otherwise the attacker turns first, if the action wants it, so that the bullet is set up
// from the new facing.
void Fire(CharacterEntity& attacker, int targetId, int bulletId, int actionId) {
  if (BulletManager::GetInstance().count() >= kMost) return;
  const auto row = FindRow<Config::ConfAction>(actionId);
  if (row && row->isface_to_target() > 0) attacker.LookAtTarget(targetId, 0);
  // The bullet is taken from a pool, so Init has to give it its id, action and shooter before
  // Start sends it off.
  auto* const bullet = Common::ClassObjPool<Bullet>::Get();
  bullet->Init(bulletId, actionId, attacker);
  bullet->Start(targetId);
}

/// trigger action, bullet
class AddBulletActionHandler final : public BaseSkillActionHandler {
 public:
  bool Handle() override {
    BaseSkillActionHandler::Handle();
    CharacterEntity* const shooter = attacker();
    if (paramCount() < 2 || !shooter) return false;
    const int actionId = GetIntParam(0);
    // An action of 0 or less only means that no attack effects are shown; the bullet is fired all
    // the same. The row is chosen with the shooter's outfit in mind.
    if (actionId > 0) {
      const auto row = Skill::GetTriggerAnimationConfWithOutfit(actionId, shooter);
      if (row) ShowAttackEffects(*row);
    }
    Fire(*shooter, targetId(), GetIntParam(1), actionId);
    return true;
  }
};

/// bullet
class DeleteBulletActionHander final : public BaseSkillActionHandler {
 public:
  bool Handle() override {
    // Only an entry without numbers fails; whether the bullet was still there makes no difference
    // to the result.
    if (paramCount() < 1) return false;
    BulletManager::GetInstance().DeleteBullet(GetIntParam(0));
    return true;
  }
};

/// bullet; or, when that one is gone, trigger action and new bullet
class BulletBounceActionHandler final : public BaseSkillActionHandler {
 public:
  bool Handle() override {
    // The first number has two meanings. With 12, 40, a bullet 12 that is still there bounces and
    // 40 is not read; otherwise bullet 40 is fired with action 12.
    if (auto* const bullet = BulletManager::GetInstance().GetBullet(GetIntParam(0))) {
      bullet->Bounce(targetId());
      return true;
    }
    CharacterEntity* const shooter = attacker();
    if (!shooter) {
      Common::GameDebugLog::LogWarning("attack is null. attackerId:" + std::to_string(attackerId()));
      return false;
    }
    // With a single number there is no new bullet to fire, and the entry still counts as played.
    if (paramCount() > 1) Fire(*shooter, targetId(), GetIntParam(1), GetIntParam(0));
    return true;
  }
};

// The report gives no height, so it is set to 0.
PBProto::PBPosition Place(int x, int z) {
  return {{}, MathUtils::INT2FLOAT(x), 0, MathUtils::INT2FLOAT(z)};
}

/// id, x, z
class AddScenePointHandler final : public BaseSkillActionHandler {
 public:
  // A point is an entity without a hero, so its one id serves as both hero id and entity id. It is
  // refused when the scene is full.
  bool Handle() override {
    if (paramCount() < 3 || IsMapFull()) return false;
    PBProto::PBEntity record;
    record.hero_id = record.entity_id = GetIntParam(0);
    record.entity_type = static_cast<int>(Common::ECreatureType::Point);
    record.position = Place(GetIntParam(1), GetIntParam(2));
    record.scale = 1;
    EntityManager::GetInstance().AddEntity(record, false, true, true);
    return true;
  }
};

/// id
class RemoveScenePointHandler final : public BaseSkillActionHandler {
 public:
  // Removes by the id under which the point was added.
  bool Handle() override {
    if (paramCount() < 1) return false;
    EntityManager::GetInstance().RemoveEntity(GetIntParam(0));
    return true;
  }
};

/// id, x, z, full rage in thousandths, model
class CloneActorActionHandler final : public BaseSkillActionHandler {
 public:
  // Builds a record from the attacker, overrides what the report decides, and adds it as a new
  // entity. A missing attacker or a full scene means not played.
  bool Handle() override {
    const CharacterEntity* const source = attacker();
    if (!source || IsMapFull()) return false;
    PBProto::PBEntity record = RecordOf(*source);
    // The clone needs an id of its own; RecordOf leaves it open, together with place, rage and
    // model.
    record.entity_id = GetIntParam(0);
    record.position = Place(GetIntParam(1), GetIntParam(2));
    // Whole division, so fractions are lost: 1000000 gives 1000, and 2500 gives 2.
    record.max_rage = GetIntParam(3) / 1000;
    const int outfitModel = OutfitModelOf(*source);
    // The outfit's model goes before the one in the report.
    record.custom_model_id = outfitModel > 0 ? outfitModel : GetIntParam(4);

    EntityBase* const entity = EntityManager::GetInstance().AddEntity(record, false, true, false);
    auto* const clone = dynamic_cast<CharacterEntity*>(entity);
    // The manager may hand back nothing or something that is not a character; the entry then still
    // counts as played.
    if (!clone) return true;
    clone->skills().Begin();
    clone->isClone = true;
    clone->isOutfitClone = outfitModel > 0;
    // Pushed last, so that listeners find the clone with its skills begun and both flags set.
    Common::AddHeadInfo.Push(clone->entityId(), clone->fightGroup, nullptr);
    return true;
  }

 private:
  using EntityBase = Entity::EntityBase;

  /// Returns the model of the clones of a character in that outfit; 0 when they look as the report says.
  static int OutfitModelOf(const CharacterEntity& source) {
    // A clone made from an outfit passes on its own model, so clones of clones keep the look.
    if (source.isOutfitClone) return source.modelId();
    const auto outfit = source.heroOutfitId() > 0 ? FindRow<Config::ConfHeroOutfit>(source.heroOutfitId()) : nullptr;
    return outfit ? outfit->clone_model_id() : 0;
  }
  static PBProto::PBEntity RecordOf(const CharacterEntity& source) {
    PBProto::PBEntity record;
    record.hero_id = source.heroId();
    record.template_id = source.templateId();
    record.entity_type = static_cast<int>(source.creatureType());
    record.run_speed = source.runSpeed();
    record.fight_group = static_cast<int>(source.fightGroup);
    record.stage = source.stage();
    record.level = source.level;
    record.attack = source.attack;
    record.signature_level = source.signatureLevel();
    record.scale = source.scale();
    // Both come from the source's maximum, so a clone starts at full hit points however hurt its
    // source is.
    record.hp = record.max_hp = source.maxHp;
    record.modes = Entity::ENTITY_MODE_FIGHT;
    return record;
  }
};

/// A line leads from the attacker to its new target.
class ChangeTargetHandler final : public BaseSkillActionHandler {
 public:
  bool Handle() override {
    CharacterEntity* const character = attacker();
    if (!character) return false;
    // Defenders get no line, and the entry counts as played.
    if (character->fightGroup == Common::EFightGroup::DEFENDER) return true;
    auto* const line = Common::ParticleManager::GetInstance().GetParticleInstance(
        Common::ParticleResMgr::GetEffectLodName(s_EffectName), Common::EParticleType::Player,
        Common::LayerDefine::FightEffect);
    if (!line) return true;
    character->effects().PlaceAttack(s_EffectName, line, targetId());
    // The time until the line goes is taken from the effect's row; without a row no duration is
    // set here.
    if (const auto row = FindRow<Config::ConfEffect>(s_EffectName)) line->SetDuration(row->remove_time());
    return true;
  }

 private:
  // Also the key of the row in ConfEffect, so a new name needs a row there to get its duration.
  static constexpr const char* s_EffectName = "fx_nm_red_line_lod";
};

/// a ConfCommonParam, which names the state
class ChangeCameraStateHandler final : public BaseSkillActionHandler {
 public:
  // Always counts as played. An id of 0 or less, a missing row or an empty state name leaves the
  // camera as it is.
  bool Handle() override {
    const int id = GetIntParam(0);
    const auto row = id > 0 ? FindRow<Config::ConfCommonParam>(id) : nullptr;
    if (row && !row->param1().empty()) Common::TPCamera::GetInstance().ChangeState(row->param1(), true);
    return true;
  }
};

}  // namespace

// The table is static, so the span remains valid. Deleting and bouncing are bound separately from
// adding, although they work on the same bullets.
std::span<const HandlerEntry> SceneHandlers() {
  static constexpr HandlerEntry kHandlers[] = {
      Plays<AddBulletActionHandler>(FIGHT_ACTION_ADD_BULLET),
      Plays<DeleteBulletActionHander>(FIGHT_ACTION_DELETE_BULLET),
      Plays<BulletBounceActionHandler>(FIGHT_ACTION_BULLET_BOUNCE),
      Plays<AddScenePointHandler>(FIGHT_ADD_LANDMARK),
      Plays<RemoveScenePointHandler>(FIGHT_CLEAR_LANDMARK),
      Plays<CloneActorActionHandler>(FIGHT_CLONE_ACTOR),
      Plays<ChangeTargetHandler>(FIGHT_CHANGE_LOCK_TARGET),
      Plays<ChangeCameraStateHandler>(FIGHT_ACTION_CHANGE_CAMERA_STATE),
  };
  return kHandlers;
}

}  // namespace Game::Logic::Skill
