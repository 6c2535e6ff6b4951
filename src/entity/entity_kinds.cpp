#include "entity/entity_kinds.h"

#include "common/settings/layer_define.h"
#include "entity/character_animations.h"
#include "entity/character_rage.h"
#include "entity/passive_skills.h"
#include "entity/round_shadow.h"
#include "net/proto/enumerations.h"
#include "net/proto/scene_messages.h"
#include "render/effects/particle_manager.h"
#include "render/quality/game_quality_base.h"
#include "script/config/boss_sheets.h"
#include "script/config/hero_sheets.h"
#include "script/config/lua_data_manager.h"

namespace Game::Logic::Entity {
namespace {

using Common::LayerDefine;
using PBProto::ESkillSlot;
using script::FindRow;

template <class Sheet>
ESkillSlot SlotOfBoss(int templateId, int skillId) {
  return IsPassiveOf(FindRow<Sheet>(templateId), skillId) ? ESkillSlot::SKILLSLOT_PASSIVE
                                                          : ESkillSlot::SKILLSLOT_NORMAL;
}

}  // namespace

int HeroEntity::GetLayerMask() const {
  return LayerDefine::PlayerLayer;
}
void HeroEntity::ShowActor() {
  CharacterEntity::ShowActor();
  roundShadow().Refresh();
}
void HeroEntity::HideActor() {
  CharacterEntity::HideActor();
  roundShadow().Refresh();
}
void HeroEntity::OnBlackShadow(const std::string& fxName) {
  const GameQualityInfo& quality = GameQualityBase::mCurrentQualityInfo;
  roundShadow().Show(fxName, creatureType_ == ECreatureType::Hero ? quality.EnablePlayerCircularShadow()
                                                                  : quality.EnableCircularShadow());
}

int NPCEntity::GetLayerMask() const {
  return LayerDefine::NpcLayer;
}
void NPCEntity::OnBlackShadow(const std::string& fxName) {
  roundShadow().Show(fxName, IsCanShadow() && GameQualityBase::mCurrentQualityInfo.EnableCircularShadow());
}
void NPCEntity::Clear() {
  Common::ParticleManager::End(std::exchange(m_DefautAttatchEffect, nullptr));
  CharacterEntity::Clear();
}

int MonsterEntity::GetLayerMask() const {
  return LayerDefine::PlayerLayer;
}
int ScenePointEntity::GetLayerMask() const {
  return LayerDefine::PlayerLayer;
}
int ArtifactEntity::GetLayerMask() const {
  return LayerDefine::PlayerLayer;
}
int BossEntity::GetLayerMask() const {
  return LayerDefine::PlayerLayer;
}

bool ArtifactEntity::BuildEntity(const PBProto::PBEntity& pbEntity, bool, bool) {
  isVisible_ = true;
  level = pbEntity.level;
  entityId_ = pbEntity.entity_id;
  templateId_ = pbEntity.template_id;
  fightGroup = static_cast<EFightGroup>(pbEntity.fight_group);
  isLeader = pbEntity.is_leader;
  creatureType_ = static_cast<ECreatureType>(pbEntity.entity_type);
  rage().Take(pbEntity.rage, pbEntity.max_rage);
  SetPosition(PlaceOf(pbEntity));
  return true;
}
ESkillSlot ArtifactEntity::GetSkillSlotFromConf(int) const {
  return ESkillSlot::SKILLSLOT_NORMAL;
}

void BossEntity::TakeBoss(float height, float radius, int modelId, int fsmId, float scale) {
  height_ = height;
  radius_ = radius;
  modelId_ = modelId;
  headPos = {0, height * scale_, 0};
  headPosOffset = {};
  if (scale != 0) SetScale(scale);
  animations().TakeStates(fsmId, true);
}

void GvgBossEntity::InitSheetData(int) {
  const auto row = FindRow<Config::ConfClanwarBoss>(templateId_);
  if (!row) return;
  scale_ = row->scale() == 0 ? 1 : row->scale();  // height and radius hold with it
  TakeBoss(row->height() / scale_, row->radius() / scale_, row->model_id(), row->fsm(), 0);
}
ESkillSlot GvgBossEntity::GetSkillSlotFromConf(int skillId) const {
  return SlotOfBoss<Config::ConfClanwarBoss>(templateId_, skillId);
}

void SummerBossEntity::InitSheetData(int) {
  const auto row = FindRow<Config::ConfSummerActivityBoss>(templateId_);
  if (!row) return;
  TakeBoss(static_cast<float>(row->height()), static_cast<float>(row->radius()), row->model_id(), row->fsm(),
           static_cast<float>(row->scale()));
}
ESkillSlot SummerBossEntity::GetSkillSlotFromConf(int skillId) const {
  return SlotOfBoss<Config::ConfSummerActivityBoss>(templateId_, skillId);
}

void GuildBossEntity::InitSheetData(int) {
  const auto row = FindRow<Config::ConfBoss>(templateId_);
  if (!row) return;
  TakeBoss(row->height(), row->radius(), row->model_id(), row->fsm(), row->scale());
  if (const auto hero = FindRow<Config::ConfHero>(row->hero_id(), false)) SetDeleteTime(hero->delete_time());
}
ESkillSlot GuildBossEntity::GetSkillSlotFromConf(int skillId) const {
  return SlotOfBoss<Config::ConfBoss>(templateId_, skillId);
}

}  // namespace Game::Logic::Entity
