/*
 * Works out who attacks whom, draws that on the board and reports the numbers to the script. Most
 * entry points store the formation they are given in info_ first, because CalculateAttackedNum and
 * the searches for counterattacks read it from there. FormationTargets picks the targets and needs
 * an avatar scene, so without one nothing is drawn. Marks and lines go through attacks_, the links
 * that stay through links_. ShowFormationAttackTarget only raises a flag; OnUpdate draws once the
 * figures have loaded.
 */
#include "common/log/game_debug_log.h"
#include "script/behaviour/lua_behaviour.h"
#include "showcase/formation/formation_targets.h"
#include "showcase/formation/hero_formation_avatar.h"

// Who attacks whom, as the board shows it and its script hears it.

engine::Transform* HeroFormationAvatar::PlaceOf(int pos, bool isEnemy) const {
  const AvatarScene* const scene = avatarScene();
  return scene ? scene->PlaceOf(pos, isEnemy) : nullptr;
}

// Both maps go from a place, counted from 0, to the number of heroes aiming at it. If the enemies
// on 0 and 1 both aim at the own hero on 2, `attacked` is {2: 2}; places that nobody attacks are
// missing from it. The script is told even when both maps are empty.
void HeroFormationAvatar::CalculateAttackedNum() {
  const AvatarScene* const scene = avatarScene();
  if (!scene) return;
  const FormationTargets targets(*scene);
  const std::map<int, int> attacked = targets.Count(info_.enemyHeroes, info_.selfHeroes, false);
  const std::map<int, int> defending = targets.Count(info_.selfHeroes, info_.enemyHeroes, true);
  if (luaBehaviour_) luaBehaviour_->CallFunction<void>("OnSetAttackedNum", attacked, defending);
}

void HeroFormationAvatar::ShowFormationAttackTarget(const FormationInfo& formationInfo) {
  // With one side empty nobody has a target. info_ and a request that is still waiting then stay
  // as they were.
  if (formationInfo.selfHeroes.empty() || formationInfo.enemyHeroes.empty()) return;
  isWaitingToShowAttacks_ = true;
  info_ = formationInfo;
  CalculateAttackedNum();
  if (luaBehaviour_) luaBehaviour_->CallFunction("ShowAllAttackedNum");
}

void HeroFormationAvatar::DrawAttack(const FormationHero& from, const FormationHero& to, bool isAttacker, bool later) {
  // PlaceOf asks for the enemy side, so the flag is inverted here: an own attacker starts on the
  // own side and its target stands on the other.
  const engine::Transform* const begin = PlaceOf(from.pos, !isAttacker);
  engine::Transform* const end = PlaceOf(to.pos, isAttacker);
  if (!begin || !end) return;
  attacks_.Mark(*end, HeightOf(to), isAttacker);
  if (later) {
    attacks_.DrawLineLater(begin->position(), end->position(), isAttacker);
  } else {
    attacks_.DrawLine(begin->position(), end->position(), isAttacker);
  }
}

void HeroFormationAvatar::ShowHeroAttackTarget(const FormationHero& hero, const FormationHeroes& enemyList,
                                               bool isAttacker) {
  const AvatarScene* const scene = avatarScene();
  const FormationHero* const target =
      scene ? FormationTargets(*scene).FindAttackFormationHero(hero, enemyList, isAttacker) : nullptr;
  if (target) DrawAttack(hero, *target, isAttacker, !isAttacker);
}

void HeroFormationAvatar::ShowPlaceHeroAttackTarget(const FormationInfo& formationInfo, const FormationHero& hero,
                                                    const FormationHeroes& enemyList, bool isAttacker) {
  info_ = formationInfo;
  CalculateAttackedNum();
  attacks_.Clear();
  const AvatarScene* const scene = avatarScene();
  if (!scene) return;
  const FormationTargets targets(*scene);
  const FormationHero* const target = targets.FindAttackFormationHero(hero, enemyList, isAttacker);
  if (luaBehaviour_) luaBehaviour_->CallFunction<void>("OnShowOnlyAttackedNum", hero.pos, target ? target->pos : 0);
  if (target) DrawAttack(hero, *target, isAttacker, false);
  // Looks the other way round: who on the opposite side aims at this hero. For an own hero on 5,
  // with enemies on 1 and 3 aiming at 5, two lines are added through DrawLineLater. Places are
  // compared because `hero` need not be an element of info_.
  for (const FormationHero& other : info_.Heroes(isAttacker)) {
    const FormationHero* const aim = targets.FindAttackFormationHero(other, info_.Heroes(!isAttacker), !isAttacker);
    if (aim && aim->pos == hero.pos) DrawAttack(other, hero, !isAttacker, true);
  }
}

void HeroFormationAvatar::MakeAttackTargetByIndex(const FormationInfo& formationInfo, int index, bool isSelf) {
  info_ = formationInfo;
  CalculateAttackedNum();
  const AvatarScene* const scene = avatarScene();
  if (!scene) return;
  const FormationTargets targets(*scene);
  const FormationHeroes& attackers = info_.Heroes(!isSelf);
  const FormationHeroes& defenders = info_.Heroes(isSelf);
  const FormationHero* const hero = GetFormationHero(attackers, index);
  const FormationHero* const target = hero ? targets.FindAttackFormationHero(*hero, defenders, isSelf) : nullptr;
  // No null check is needed for the place: FindAttackFormationHero passes over candidates whose
  // place is missing, and it was asked about the same side.
  if (target) attacks_.Mark(*scene->PlaceOf(target->pos, isSelf), HeightOf(*target), isSelf);
  // One attacker is enough, so the place is marked once however many aim at it.
  const bool isAttacked = std::ranges::any_of(defenders, [&](const FormationHero& other) {
    const FormationHero* const aim = targets.FindAttackFormationHero(other, attackers, !isSelf);
    return aim && aim->pos == index;
  });
  engine::Transform* const place = scene->PlaceOf(index, !isSelf);
  if (hero && isAttacked && place) attacks_.Mark(*place, HeightOf(*hero), !isSelf);
  if (target && luaBehaviour_) luaBehaviour_->CallFunction<void>("OnShowOnlyAttackedNum", index, target->pos);
}

void HeroFormationAvatar::CancelShowAttackTargetEffect() {
  // The flag has to go as well, or OnUpdate would draw the attacks again as soon as the figures
  // are ready.
  attacks_.Clear();
  isWaitingToShowAttacks_ = false;
}

// --- Lines that stay ------------------------------------------------------------------------------------------------

void HeroFormationAvatar::UpdateAttackLinkEffect(int formationPos, bool isSelf, const FormationInfo& formationInfo) {
  ActorInstance* const actor = ActorAt(!isSelf, formationPos);
  const AvatarScene* const scene = avatarScene();
  // Checked before anything is cleared: with no figure on that place, the old links and info_
  // survive.
  if (!actor || !scene) return;
  links_.ClearAttackLinkEffects();
  Game::Common::GameDebugLog::Log("UpdateAttackLinkEffect " + std::to_string(formationPos));
  info_ = formationInfo;
  CalculateAttackedNum();
  links_.Show({*scene, actor->object(), formationPos, isSelf, info_.Heroes(!isSelf), info_.Heroes(isSelf)});
}

void HeroFormationAvatar::ShowAimArrowHeroLinkEffect(const FormationInfo& formationInfo, int heroTemplateId,
                                                     bool isSelf, const std::string& paricleName) {
  const AvatarScene* const scene = avatarScene();
  const FormationHeroes& heroes = formationInfo.Heroes(!isSelf);
  // The hero is found by template, so of two with the same one the first in the list counts. This
  // method reads its argument only and leaves info_ alone.
  const auto hero = std::ranges::find(heroes, heroTemplateId, &FormationHero::templateId);
  if (!scene || hero == heroes.end()) return;
  const FormationHero* const target =
      FormationTargets(*scene).FindAttackFormationHero(*hero, formationInfo.Heroes(isSelf), isSelf);
  if (!target) return;
  links_.ShowArrow(heroTemplateId, paricleName, GetFormationPosTransform(!isSelf, hero->pos),
                   GetFormationPosTransform(isSelf, target->pos));
}
