/*
 * Keeps the flying bullets by id and chooses how each one moves. AddBullet ends an earlier bullet
 * of the same id, adds a mover to the object, gives it the bullet and starts it; a curve, if
 * named, is loaded separately and may arrive later. DeleteBullet is the way out that tells the
 * bullet, and Clear the silent one. The map does not own the movers, so an entry may have become
 * null.
 */
#include "entity/skill/bullet_manager.h"

#include "common/time/game_coroutine.h"
#include "entity/character_entity.h"
#include "entity/skill/bullet_entity.h"
#include "local_service/fighters/skill_action.h"
#include "render/effects/effect_curve.h"
#include "render/quality/game_quality.h"
#include "resources/assets/load_promptly.h"

namespace Game::Logic::Entity {

using enum EBulletOrbitType;

void BulletManager::AddBullet(engine::SceneObject& object, Common::Pooled<Skill::Bullet> bullet,
                              const std::string& effectCurve) {
  // Id and orbit are read while the bullet is still here; Init below takes it away.
  const int id = bullet->id();
  DeleteBullet(id);
  const EBulletOrbitType orbit = GetBulletOrbitType(bullet->bulletType(), *bullet->character());
  BulletEntity& mover = AddBulletOrbitType(object, orbit, effectCurve);
  mover.Init(std::move(bullet));
  mover.StartMove();
  // StartMove may have finished at once, for example without a target, and such a mover must not
  // be registered.
  if (!mover.isFinish()) bullets_[id] = &mover;
}

EBulletOrbitType BulletManager::GetBulletOrbitType(LocalService::ESkillAttackType attackType,
                                                   const CharacterEntity& character) {
  using enum LocalService::ESkillAttackType;
  if (attackType == PING_PONG_BULLET || attackType == PING_PONG_BULLET_RETURN) return ORBIT_TYPE_PING_PONG;
  // Without a battle agent a collision bullet flies straight on; with one it follows the target
  // like the rest.
  return attackType == COLLISION_BULLET && !character.IsHaveBattleAgent() ? ORBIT_TYPE_NORMAL : ORBIT_TYPE_TRACK;
}

BulletEntity& BulletManager::AddBulletOrbitType(engine::SceneObject& go, EBulletOrbitType orbitType,
                                                const std::string& effectCurveName) {
  // A curve name outranks the orbit type, so even a ping-pong bullet with a curve flies to its
  // target and does not return.
  if (!effectCurveName.empty()) {
    auto& mover = go.Add<BulletMoveCustomTrack>();
    // The mover may be gone when this runs, so it is held by a checked pointer; the name is copied
    // because the reference may not last.
    const auto load = [mover = engine::Ptr(&mover), effectCurveName] {
      if (mover) LoadEffectCureve(*mover, effectCurveName);
    };
    Common::GameCoroutine::WaitNextFrame(load, GameQuality::IsHardWareLowQuality() ? 1 : 0);
    return mover;
  }
  if (orbitType == ORBIT_TYPE_PING_PONG) return go.Add<BulletMovePingPong>();
  if (orbitType == ORBIT_TYPE_TRACK) return go.Add<BulletMoveTarget>();
  return go.Add<BulletMovePostion>();
}

void BulletManager::LoadEffectCureve(BulletMoveCustomTrack& mover, const std::string& effectCurveName) {
  const auto take = [mover = engine::Ptr(&mover)](const std::string&, engine::Object* asset) {
    const auto* const curve = dynamic_cast<EffectCurve*>(asset);
    // A missing or wrong asset leaves the curves empty, and the bullet stays on the straight way.
    if (!mover || !curve) return;
    mover->SetCurve(curve->m_HoriztontalCurve, curve->m_VerticalCurve, curve->m_ForwardCurve,
                    curve->m_RealTimeTracking);
  };
  Common::LoadPromptly("Effect/Curve/" + effectCurveName, take);
}

void BulletManager::DeleteBullet(int id) {
  const auto found = bullets_.find(id);
  if (found == bullets_.end()) return;
  const engine::Ptr<BulletEntity> bullet = found->second;
  // Erased before Finish, whose callback may come back to this manager; it then no longer finds
  // the entry.
  bullets_.erase(found);
  if (bullet && !bullet->isFinish()) bullet->Finish();
}

BulletEntity* BulletManager::GetBullet(int id) const {
  const auto found = bullets_.find(id);
  return found == bullets_.end() ? nullptr : found->second.get();
}

void BulletManager::Clear() {
  // The map is emptied first, so the loop runs over a list that no call back into the manager can
  // change.
  for (const auto& [id, bullet] : std::exchange(bullets_, {})) {
    if (bullet) bullet->Clear();
  }
}

}  // namespace Game::Logic::Entity
