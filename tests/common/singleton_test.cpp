/*
 * Checks the life of two kinds of singleton: plain objects, which are destroyed at once, and scene
 * components, whose object goes only with the frame. Both test types count their Init calls and
 * ask for their own instance inside Init, which works only if the instance is known before Init
 * runs. The counts are static, so the tests that use them set them back first.
 */
#include "common/log/singleton.h"
#include "common/log/mono_singleton.h"

#include "common/objects/root_utility.h"
#include "tests/support/world.h"

namespace Game::Common {
namespace {

using Managers = support::World;

struct Plain : Singleton<Plain> {
  static inline int made = 0, ended = 0;
  bool knewItself = false;
  void Init() override {
    ++made;
    knewItself = &GetInstance() == this;
  }
  void UnInit() override { ++ended; }
};

TEST_F(Managers, APlainOneIsMadeOnceUntilItIsDestroyed) {
  Plain::made = Plain::ended = 0;
  EXPECT_FALSE(Plain::HasInstance());
  // With no instance this does nothing: ended is still 1 after the real destruction below.
  Plain::DestroyInstance();
  const engine::Ptr<Plain> first(&Plain::GetInstance());
  EXPECT_TRUE(first->knewItself);
  Plain::CreateInstance();
  EXPECT_EQ(Plain::made, 1);
  Plain::DestroyInstance();
  EXPECT_FALSE(first);
  EXPECT_FALSE(Plain::HasInstance());
  EXPECT_EQ(Plain::ended, 1);
  Plain::GetInstance();
  EXPECT_EQ(Plain::made, 2);
  Singletons::DestroyAll();
  EXPECT_FALSE(Plain::HasInstance());
}

struct Mono : MonoSingleton<Mono> {
  static inline int made = 0;
  Mono* found = nullptr;
  void Init() override {
    ++made;
    found = &GetInstance();
  }
};

TEST_F(Managers, AComponentThatAsksForItselfInItsInitFindsItself) {
  Mono::made = 0;
  Mono& mono = Mono::GetInstance();
  EXPECT_EQ(mono.found, &mono);
  EXPECT_EQ(Mono::made, 1);
  EXPECT_EQ(mono.object().name, "Mono");
  EXPECT_EQ(mono.transform().parent(), &Utils::RootUtility::managerRoot());
}

TEST_F(Managers, ASecondComponentSurvivesLoadsButTheFirstStaysTheInstance) {
  Mono::made = 0;
  Mono& placed = engine::Scene::Create("by hand").Add<Mono>();
  EXPECT_EQ(&Mono::GetInstance(), &placed);
  engine::SceneObject& second = engine::Scene::Create("second");
  // Init runs for the second component too, yet GetInstance keeps to the first.
  second.Add<Mono>();
  EXPECT_EQ(Mono::made, 2);
  EXPECT_EQ(&Mono::GetInstance(), &placed);
  engine::Scene::Unload();
  EXPECT_EQ(engine::Scene::roots().size(), 2u);
  second.DestroyNow();
  EXPECT_TRUE(Mono::HasInstance());
  // The instance is forgotten at once, though its object lives until the frame ends. The old one's
  // end must not clear the new instance made in between.
  Mono::DestroyInstance();
  EXPECT_FALSE(Mono::HasInstance());
  EXPECT_EQ(Mono::GetInstance().object().name, "Mono");  // while the old one is still there
  Frames(1);
  EXPECT_TRUE(Mono::HasInstance());
}

TEST_F(Managers, ARootThatWasDestroyedIsMadeAgain) {
  const engine::Ptr<engine::Transform> root(&Utils::RootUtility::managerRoot());
  EXPECT_EQ(&Utils::RootUtility::managerRoot(), root.get());
  // The root is remembered between calls, so its destruction has to be noticed, or a stale
  // reference would be returned.
  root->object().DestroyNow();
  EXPECT_EQ(Utils::RootUtility::managerRoot().object().name, "ManagerRoot");
  EXPECT_EQ(Utils::RootUtility::poolRootTran().position().x, -100000);
}

}  // namespace
}  // namespace Game::Common
