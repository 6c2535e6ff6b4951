/*
 * Covers three helpers of special scenes: the world boss, decorations tied to a kind of unit, and
 * the camera that panels borrow. The boss test uses a small actor manager that hands out recording
 * actors and remembers them. A boss counts as shown once the test calls CreateInstanceActor() on
 * its actor, which lets the time before that be examined as well.
 */
#include "common/events/client_event_manager.h"
#include "tests/entity/fixture.h"
#include "world/scene/scene_attachment.h"
#include "world/scene/scene_cameras.h"
#include "world/scene/world_boss_manager.h"

namespace Game::Logic::Entity {
namespace {

using namespace Common;

struct Actors final : engine::Object, IActorManager {
  engine::Ptr<IActorInstance> CreateActorInstance(int templateId, const std::vector<std::string>& preload, int, bool,
                                                  bool) override {
    auto& actor = engine::Scene::Create("boss").Add<RecordingActor>();
    actor.InitInstance(templateId, true, {}, true, EPriorityLevel::Medium, false, false);
    preloaded = preload;
    made.emplace_back(&actor);
    return &actor;
  }
  void RemoveInstance(IActorInstance& instance, bool) override { instance.rootTrans().object().Destroy(); }

  // These pointers turn false once their actor is destroyed, which is how the tests see that a
  // boss has gone.
  std::vector<engine::Ptr<RecordingActor>> made;
  std::vector<std::string> preloaded;
};

class SpecialScenes : public Map {
 protected:
  SpecialScenes() { IActorManager::current = &actors; }
  Actors actors;
};

TEST_F(SpecialScenes, ShowOneBossAtATime) {
  auto& bosses = WorldBossManager::GetInstance();
  int shown = 0;
  bosses.CreateBoss(7, "roar", true, [&] { ++shown; });
  // The same boss again makes no second actor, and the two requests lead to one callback in all.
  bosses.CreateBoss(7, "roar", true, [&] { ++shown; });
  ASSERT_EQ(actors.made.size(), 1u);
  EXPECT_EQ(actors.preloaded, (std::vector<std::string>{"stand", "roar"}));
  EXPECT_EQ(shown, 0);
  actors.made[0]->CreateInstanceActor();
  EXPECT_EQ(shown, 1);
  EXPECT_EQ(actors.made[0]->played, (std::vector<std::string>{"roar", "then stand"}));

  // Another id replaces the boss. Without the flag it just stands, and it must cope with having no
  // callback.
  bosses.CreateBoss(8, "roar", false, nullptr);
  // The removal is given a frame to take effect before the pointer is examined.
  Frames(1);
  EXPECT_FALSE(actors.made[0]);
  actors.made.at(1)->CreateInstanceActor();
  EXPECT_EQ(actors.made[1]->played, std::vector<std::string>{"stand"});
  bosses.DestroyBoss();
  Frames(1);
  EXPECT_FALSE(actors.made[1]);
}

TEST_F(SpecialScenes, DecorationsKeepTheirUnitCompany) {
  auto& banner = engine::Scene::Create("banner");
  banner.SetActive(false);
  auto& attachment = banner.Add<SceneAttachment>();
  attachment.m_AccompanyType = ECreatureType::Boss;
  attachment.OnCreate();
  // The events carry an id alone, so the entities have to exist first for their type to be found.
  entities().AddEntity(Record(5, ECreatureType::Boss), false, false, false);
  entities().AddEntity(Record(6), false, false, false);
  auto& events = ClientEventManager::GetInstance();
  // Unit 6 is no boss, so neither its coming nor its going may change the banner.
  events.PushEvent(GEAddHeadInfoImm, {6});
  EXPECT_FALSE(banner.activeSelf());
  events.PushEvent(GEAddHeadInfoImm, {5});
  EXPECT_TRUE(banner.activeSelf());
  events.PushEvent(GERemoveHeadInfo, {6});
  EXPECT_TRUE(banner.activeSelf());
  events.PushEvent(GERemoveHeadInfo, {5});
  EXPECT_FALSE(banner.activeSelf());
}

TEST_F(SpecialScenes, LendTheirCameraToPanels) {
  AnniversaryAvatarSceneCamera::CreateInstance();
  auto& common = engine::Scene::Create("common").Add<engine::Camera>();
  auto& special = engine::Scene::Create("special").Add<engine::Camera>();
  CommonSceneCamera::GetInstance().SceneCamera = &common;
  // The special camera is not set yet, so the common one serves; once set, the special one goes
  // first.
  EXPECT_EQ(FindSceneCamera(), &common);
  AnniversaryAvatarSceneCamera::GetInstance().AnniversaryCamera = &special;
  EXPECT_EQ(FindSceneCamera(), &special);
}

}  // namespace
}  // namespace Game::Logic::Entity
