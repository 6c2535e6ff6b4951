/*
 * Binds the minigame to Lua, so that scripts can open the board, drop and shoot balls and read the
 * results. A script calls AwakeByLua on the avatar, fetches either manager through it and then
 * works with that manager's methods and lists. The names in the strings and the member names are
 * what scripts use, so renaming one here breaks them.
 */
#include "common/time/timer_task.h"
#include "engine/animation/animation.h"
#include "minigames/pachinko/fake_pachinko_manager.h"
#include "minigames/pachinko/pachinko_avatar.h"
#include "minigames/pachinko/pachinko_ball.h"
#include "minigames/pachinko/pachinko_manager.h"
#include "script/host/binding.h"

namespace script {

void ExposePachinko(lua_State* lua) {
  using namespace Game::Logic::Pachinko;
  using engine::Component;
  using B = PachinkoBall;
  Class<B, Component>(lua, "Game.Logic.Pachinko.PachinkoBall")
      .Fields<&B::isGhost, &B::rd, &B::DataStr, &B::CollisionIndex, &B::IsTouchBottom>()
      .Methods<&B::AddForce, &B::ResetBall, &B::IsSleeping>();
  using F = FakePachinkoBall;
  // With B as its base, a script can call ResetBall on this ball as well; the call is virtual, so
  // it also clears isArriveTop.
  Class<F, B>(lua, "Game.Logic.Pachinko.FakePachinkoBall").Fields<&F::isArriveTop>();
  using M = PachinkoManager;
  // The template goes by another name because "template" is a keyword in C++. DestroyBalls is what
  // a script reaches as OnDestroy.
  Class<M, Component>(lua, "Game.Logic.Pachinko.PachinkoManager")
      .Field<&M::templateBall>("template")
      .Fields<&M::LAUNCHER_COUNT, &M::obstaclesParent, &M::launcherGroup, &M::holeGroup_Golden, &M::holeGroup_Purple,
              &M::holeGroup_Blue, &M::erroDic, &M::rewardPosDic>()
      .Methods<&M::ResetHolePos, &M::RecordRewardPos, &M::PreCreateBall, &M::CreateBall, &M::Shoot,
               &M::HasActivitedBall>()
      .Method<&M::DestroyBalls>("OnDestroy");
  using T = FakePachinkoManager;
  Class<T, Component>(lua, "Game.Logic.Pachinko.FakePachinkoManager")
      .Field<&T::templateBall>("template")
      .Fields<&T::spring, &T::anim, &T::parentTS, &T::wall5, &T::fakeBallDownVelocity, &T::strengthGroup,
              &T::animationClip, &T::springbackTime, &T::greneraBallTimes, &T::_fakeBallNum, &T::isGreneraBall,
              &T::intervalTime, &T::activitedBallList, &T::noActivitedBallList, &T::ballIsSleepState, &T::ttI>()
      .Methods<&T::GreneraBall, &T::ShootFakeBall, &T::PlaySpringAnimation, &T::StepGreneraBall,
               &T::CheckAllBallIsArrivedToTop, &T::CreateFakeBall, &T::GetAllFakeBallIsSleeping,
               &T::GetAllFakeBallIsArriveToTop, &T::DestroyObj, &T::OnDestroy>();
  using A = PachinkoAvatar;
  // AwakeByLua has to come from the script, since OnCreate does nothing here. Both getters give
  // null while there is no scene.
  Class<A, SceneAvatar>(lua, "Game.Logic.Pachinko.PachinkoAvatar")
      .Methods<&A::AwakeByLua, &A::GetFackPachinkoManager, &A::GetPachinkoManager, &A::GeneraBall>();
}

}  // namespace script
