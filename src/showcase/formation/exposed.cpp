/*
 * Binds the formation board and the records it works with to Lua. ExposeFormationBoard opens the
 * class and adds the general methods, then hands the same binding to ExposeAttacks for those about
 * targets and lines.
 */
#include "script/host/binding.h"
#include "showcase/formation/hero_formation_avatar.h"
#include "showcase/hero_sub_script.h"

namespace script {
namespace {

using F = HeroFormationAvatar;

// The two lambdas accept a last flag that the C++ methods do not have and drop it, so script calls
// with and without it both work; false fills it in when it is missing.
void ExposeAttacks(Class<F, SceneAvatar>& board) {
  // Whether it is the first one makes no difference.
  constexpr auto showHero = [](F& self, const FormationHero& hero, const FormationHeroes& others, bool isAttacker,
                               bool /*first*/) { self.ShowHeroAttackTarget(hero, others, isAttacker); };
  constexpr auto showPlaced = [](F& self, const FormationInfo& info, const FormationHero& hero,
                                 const FormationHeroes& others, bool isAttacker,
                                 bool /*first*/) { self.ShowPlaceHeroAttackTarget(info, hero, others, isAttacker); };
  board.Method<WithDefaults<showHero, false>{}>("ShowHeroAttackTarget")
      .Method<WithDefaults<showPlaced, false>{}>("ShowPlaceHeroAttackTarget")
      .Methods<&F::CalculateAttackedNum, &F::ShowFormationAttackTarget, &F::MakeAttackTargetByIndex,
               &F::ClearAllAttackTargetObjects, &F::CancelShowAttackTargetEffect, &F::ClearAttackTargetEffects,
               &F::UpdateAttackLinkEffect, &F::DisapearAttackLinkEffect, &F::ShowAimArrowHeroLinkEffect,
               &F::ClearAimArrowHeroLinkEffects>();
}

}  // namespace

void ExposeFormationBoard(lua_State* lua) {
  Class<F, SceneAvatar> board(lua, "HeroFormationAvatar");
  Class<FormationHero>(lua, "HeroFormationAvatar.FormationHero").Fields();
  Class<FormationBuff>(lua, "HeroFormationAvatar.FormationBuff").Fields();
  Class<FormationHighBright>(lua, "HeroFormationAvatar.FormationHighBright").Fields();
  Class<FormationInfo>(lua, "HeroFormationAvatar.FormationInfo").Fields().Methods<&FormationInfo::Clear>();
  // Two overloads share the script name ShowBossAvator, so each is picked by its signature and has
  // its own defaults: with the numeric one, a call with just 5 becomes 5, 0, 1.0, -1.
  // GetAttackTargetPos is a second name for GetHeadPos and gives the same result.
  board.Fields<&F::unitColliderRadius, &F::bEnemyDragable, &F::bEnemyClickable, &F::bSelfDragable, &F::bSelfClickable>()
      .Method<WithDefaults<Overload<void(const FormationHero&, int)>(&F::ShowBossAvator), -1>{},
              WithDefaults<Overload<void(int, int, float, int)>(&F::ShowBossAvator), 0, 1.0f, -1>{}>("ShowBossAvator")
      .Method<&F::GetHeadPos>("GetAttackTargetPos")
      .Methods<&F::AwakeByLua, &F::HideAvatarScene, &F::ShowCloudEffect, &F::HideCloudEffect, &F::ShowAvatars,
               &F::ClearAvatar, &F::ResetAllActorPosition, &F::SetSubScript, &F::GetFormationPosTransform,
               &F::GetHeroTransformByPos, &F::GetActorUIPos, &F::GetHeadPos, &F::GetFormationUIPosition, &F::MoveAvatar,
               &F::TempMovecharacter, &F::OnGenerateDragObj, &F::OnDestroyDragObj>();
  // Passed by reference, so the attack methods join the class opened above instead of forming one
  // of their own.
  ExposeAttacks(board);
}

}  // namespace script
