/*
 * Runs projectiles from firing to their end. A plain bullet waits for Hit, which attacks the
 * target and then either picks the next one or finishes; a collision bullet moves in OnUpdate and
 * attacks what it touches. Finish reports the deletion but leaves the object in place, so code
 * that has called an attack must check whether the bullet has ended meanwhile. The lost skill
 * trigger marks that end as well.
 */
#include "local_service/fighters/bullet.h"

#include <algorithm>

#include "engine/random.h"
#include "local_service/fight_time.h"
#include "local_service/fighters/character.h"
#include "local_service/rules/skill_operator.h"
#include "local_service/scene_instance.h"
#include "net/proto/enumerations.h"
#include "script/config/lua_data_manager.h"
#include "script/config/skill_sheets.h"

namespace Game::LocalService {

using enum PBProto::EFightActionType;

void CBullet::Init(int entityId, CCharacter& caster, int target, const CSkillAction& action) {
  id = entityId;
  fight_ = caster.fight;
  character_ = &caster;
  casterId_ = caster.id;
  targetId_ = target;
  skillTrigger_ = &action;
  // Bullets are used again after release, so whatever the rows below may leave unset is reset
  // first.
  isFinished_ = isBounce_ = isReact_ = false;
  bounceNum_ = bounceMaxNum_ = 0;
  bounceRadius_ = bounceAddDamage_ = speed_ = 0;
  hitEntities_.clear();
  attrData_.Clear();
  const auto row = script::FindRow<Config::ConfAction>(action.id);
  if (!row) return;
  speed_ = row->bullet_speed();
  for (const auto& attr : row->attlist()) {
    if (attr) attrData_.SetAttr(attr->att(), attr->num());
  }
  // The attributes read above count for bullets that do not bounce, too.
  if (row->istan() <= 0) return;
  isBounce_ = true;
  bounceRadius_ = row->tan_radius();
  // A bouncing bullet may bounce at least once, even if the sheet gives 0.
  bounceMaxNum_ = std::max(1, row->tan_max());
  isReact_ = row->isreact() > 0;
  bounceAddDamage_ = row->tan_add();
}

void CBullet::Hit() {
  CCharacter* const target = fight_->entities.GetEntity(targetId_);
  if (!target || target->IsDeath()) return Finish();
  AttackTarget(*target);
  if (isFinished_) return;  // the client has given it up meanwhile
  // The limit counts bounces, not hits. With a limit of 2 the bullet hits at counts 0, 1 and 2, so
  // up to three hits land before it finishes.
  if (!isBounce_ || bounceNum_ >= bounceMaxNum_) return Finish();
  // A bullet that may come back keeps no list, so BounceBullet then excludes only the target just
  // hit: it can go from A to B and back to A.
  if (!isReact_) hitEntities_.push_back(target->id);
  BounceBullet(*target);
}

void CBullet::AttackTarget(CCharacter& target) {
  if (!character_ || !skillTrigger_) return;  // the caster has left, with its skills
  // It has a name so that it lasts until the attack is over; a temporary would be gone before the
  // next line.
  const WithSkillAttrs stronger(*character_, attrData_);
  CSkillOperator::AttackTarget(*character_, target, *skillTrigger_);
}

void CBullet::BounceBullet(CCharacter& target) {
  ++bounceNum_;
  if (!skillTrigger_) return Finish();
  auto candidates = fight_->entities.GetEntityInSector(target.position, target.forward, bounceRadius_, 360, true);
  std::erase_if(candidates, [&](const CCharacter* candidate) {
    const bool wasHit = std::count(hitEntities_.begin(), hitEntities_.end(), candidate->id) > 0;
    return candidate == &target || wasHit || !skillTrigger_->IsAttackTargetType(*candidate);
  });
  if (candidates.empty()) return Finish();
  const int chosen = engine::Random::Range(0, static_cast<int>(candidates.size()));
  targetId_ = candidates[static_cast<std::size_t>(chosen)]->id;
  // Added after the first hit, so only targets reached by a bounce meet the extra damage.
  attrData_.AddAttr(static_cast<int>(PBProto::EPropertyType::PROPERTY_DAMAGE_ADD) + FIX_NUM, bounceAddDamage_);
  fight_->actions.AddAction(casterId_, targetId_, FIGHT_ACTION_BULLET_BOUNCE, id);
}

void CBullet::Finish() {
  skillTrigger_ = nullptr;
  targetId_ = 0;
  isFinished_ = true;
  attrData_.Clear();
  hitEntities_.clear();
  // The caster's id is used because the caster itself may have left by now.
  fight_->actions.AddAction(casterId_, 0, FIGHT_ACTION_DELETE_BULLET, id);
}

void CBullet::OnRelease() {
  character_ = nullptr;
  skillTrigger_ = nullptr;
  CEntity::OnRelease();
}

// --- Bullets that fly by themselves -----------------------------------------------------------------------------

void CCollisionBullet::Init(int entityId, CCharacter& caster, int target, const CSkillAction& action) {
  CBullet::Init(entityId, caster, target, action);
  lastHitTimes_.clear();
  hitNum_ = maxHitNum_ = 0;
  endTime_ = 0;
  position = caster.position;
  forward = caster.forward;
  const CCharacter* const aim = fight_->entities.GetEntity(target);
  // A bullet aimed at its own caster has no direction to take from the two positions and keeps the
  // caster's.
  if (aim && aim != &caster) forward = (aim->position - position).Normalized();
  const auto row = script::FindRow<Config::ConfAction>(action.id, false);
  if (!row) return;
  // A range of 10 at speed 5 gives 2 seconds of flight. Without speed the end stays 0, and the
  // bullet finishes on its first update, after one round of hits.
  if (speed_ > 0) endTime_ = Now() + row->range_element1() / speed_;
  maxHitNum_ = row->number();
  radius = row->range_element1() * caster.scale;
  hitInterval_ = row->range_element2();
}

void CCollisionBullet::OnUpdate(float deltaTime) {
  if (IsFinished()) return;
  position += forward * (speed_ * deltaTime);
  const double now = Now();
  for (CCharacter* const touched : fight_->entities.GetEntityInSector(position, forward, radius, 360, false)) {
    // An attack may finish the bullet and so take its trigger away. If no row was found, the limit
    // is 0 and nobody is hit.
    if (!skillTrigger_ || hitNum_ >= maxHitNum_) break;
    if (!skillTrigger_->IsAttackTargetType(*touched)) continue;
    const auto last = lastHitTimes_.find(touched->id);
    // The interval holds for each fighter by itself. At 0.5 seconds, one hit at 10.0 is passed
    // over at 10.3 and hit again from 10.5 on, while others can be hit in between.
    if (last != lastHitTimes_.end() && now - last->second < hitInterval_) continue;
    lastHitTimes_[touched->id] = now;
    ++hitNum_;
    AttackTarget(*touched);
  }
  if (!IsFinished() && (now >= endTime_ || hitNum_ >= maxHitNum_)) Finish();
}

void CCollisionBullet::OnRelease() {
  CBullet::OnRelease();
  lastHitTimes_.clear();
}

}  // namespace Game::LocalService
