/*
 * Checks the crowd minigame's helpers without a running battle: points of the road, the battle
 * singleton and the pools from which models and doors are taken. The pool tests follow objects
 * through taking, returning and taking again, since reuse is where old state or a wrong owner
 * would show.
 */
#include "common/pools/pool_manager.h"
#include "minigames/crowd/battle_core.h"
#include "minigames/crowd/c_door.h"
#include "minigames/crowd/ccm_pool.h"
#include "minigames/crowd/count_master_battle_agent_handle.h"
#include "minigames/crowd/count_master_handler.h"
#include "minigames/crowd/first/ccm_pool.h"
#include "minigames/crowd/gen_secen_root_node_new.h"
#include "tests/minigames/board.h"

namespace Game::Logic::CountMasterNew {
namespace {

using engine::Vector3;

class Crowd : public support::Board {};

TEST_F(Crowd, APointOfTheRoadMovesToTheMiddleOnce) {
  PointNode point{&engine::Scene::Create("left").transform(), &engine::Scene::Create("right").transform()};
  point.m_leftNode->localPosition = {9, 0, 2};
  point.m_rightNode->localPosition = {9, 0, -2};
  // The second round must change nothing. Taking the middle from the node already moved would give
  // z = (0 - 2) / 2 = -1 instead of 0.
  for (int i = 0; i < 2; ++i) {
    point.SetLeftPos(ESceneNodeDir::Mid);
    EXPECT_EQ(point.m_leftNode->position(), (Vector3{9, 0, 0}));
  }
  // The node finds its way back to z = 2, so its first place has to be remembered.
  point.SetLeftPos(ESceneNodeDir::Left);
  EXPECT_EQ(point.m_leftNode->position(), (Vector3{9, 0, 2}));
}

TEST_F(Crowd, WithoutARunTheAnswersAreNothing) {
  BattleCore& core = BattleCore::GetInstance();
  core.BattleCoreStart(1, 1, 0);
  Frames(3);
  core.MoveActor(0, 0, 5);
  core.Resume();
  EXPECT_TRUE(core.GetHeroList().empty());
  EXPECT_EQ(core.GetMonsterRoot(), nullptr);
  EXPECT_EQ(core.GetMoveDistance() + core.GetHeroListHp(), 0);
  core.Destory();
  // Ending twice has to be harmless, as the second call finds nothing left to end.
  core.Destory();
  EXPECT_EQ(BattleFactory::GetFactor(3), nullptr);
}

TEST_F(Crowd, WhoeverHearsThatADoorGoesMayDestroyOthersAndAskForMore) {
  CCMPool pool;
  pool.Add(engine::Scene::Create("door"), "organ/door");
  engine::SceneObject *const first = pool.GetObject(), *const second = pool.GetObject(),
                             *const third = pool.GetObject();
  // Runs while the pool is hiding second. It removes another object of the same pool and asks for
  // one more, which must not be second, as that is still on its way back.
  second->Add<support::OnHidden>().act = [&] {
    first->DestroyNow();
    EXPECT_NE(pool.GetObject(), second);
  };
  pool.ReBackAllItem();
  // The object first is left out, as it has been destroyed.
  EXPECT_FALSE(second->active() || third->active());
}

TEST_F(Crowd, ModelsComeBackAndServeAgain) {
  CCMPool pool;
  EXPECT_EQ(pool.GetObject(), nullptr);
  pool.Add(engine::Scene::Create("door"), "organ/door");
  engine::SceneObject* const first = pool.GetObject();
  EXPECT_NE(pool.GetObject(), first);
  pool.ReBackAllItem();
  EXPECT_FALSE(first->active());
  // With two objects back in the pool, the one handed out earliest comes first again.
  EXPECT_EQ(pool.GetObject(), first);

  const auto others = CMGameObjectLoader::CreateGameObjectPool();
  EXPECT_EQ(others->GetObject("door"), nullptr);
  // This pool goes by name and accepts an object it did not make; until then the name yields null.
  EXPECT_TRUE(others->ReturnObject("door", first));
  EXPECT_EQ(others->GetObject("door"), first);

  CDoor* door = Common::ClassObjPool<CDoor>::Get();
  door->Init({1, 2, 3}, 4, 5);
  EXPECT_EQ(std::tuple(door->m_Position, door->m_param, door->m_EDoorType), std::tuple(Vector3{1, 2, 3}, 4, 5));
  door->Release();
  // A door taken after a release must not carry the 4 set by Init before.
  door = Common::ClassObjPool<CDoor>::Get();
  EXPECT_EQ(door->m_param, 0) << "of somebody else";
  door->Release();

  const auto old = CountMaster::CCMPool::GetCCMPool();
  old->Add(&engine::Scene::Create("trap"), "organ/trap");
  // Both objects are taken under the same number, so the single return below brings the count from
  // 2 to 0.
  old->GetObject(1);
  old->GetObject(1);
  EXPECT_EQ(old->m_useCount, 2);
  old->ReBackItem(1);
  EXPECT_EQ(old->m_useCount, 0) << "both had that number";
}

}  // namespace
}  // namespace Game::Logic::CountMasterNew
