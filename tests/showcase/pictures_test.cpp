/*
 * Checks three scenes: one that lends numbered picture slots to users, a map that a finger drags
 * and that travels from place to place, and a guild's map that fills itself with numbered sites.
 * Each fixture creates its scene as a member, before the constructor body sets up the fields and
 * children; the first two then call OnCreate, which has to come after those fields. The tests call
 * the scene directly and read back slots, camera positions or nodes.
 */
#include "engine/animation/spline.h"
#include "engine/device/input.h"
#include "engine/device/screen.h"
#include "engine/graphics/texture.h"
#include "engine/ui/lumo_ex_tools.h"
#include "render/effects/curve_wrapper.h"
#include "showcase/map_scene.h"
#include "showcase/raid/guild_raid_scene.h"
#include "showcase/render_texture_avatar_scene.h"
#include "tests/support/world.h"

namespace {

using engine::Vector3;
using Game::Common::RenderTextureAvatarScene;

/// A stage whose heroes each have a picture.
class Pictures : public support::World {
 protected:
  using User = RenderTextureAvatarScene::User;

  Pictures() {
    engine::SceneObject& place = scene.object().AddChild("avatar pos 0");
    place.AddChild("eye").Add<engine::Camera>();
    place.SetActive(false);
    scene.avatarPos = {&place.transform()};
    scene.avatarPosTmpl = &place.transform();
    scene.avatarLight = &scene.object().AddChild("light").transform();
    scene.multiRT = true;
    scene.maxAvatarNum = 3;
    scene.OnCreate();
  }
  static User& MakeUser() { return engine::Scene::Create("user").Add<RecordedUser>(); }
  int Show(int hero, User& user, int size = 64) {
    const int slot = scene.CreateRenderTexture_Multi(size, size, hero, user, true).slot;
    scene.ShowAvatarPos(slot, user);
    return slot;
  }
  engine::Texture* Picture(int slot) const { return scene.GetCamByIndex(slot)->cam->target.get(); }

  struct RecordedUser final : engine::Component {};
  RenderTextureAvatarScene& scene = engine::Scene::Create("stage").Add<RenderTextureAvatarScene>();
};

TEST_F(Pictures, AreSharedByWhoShowsTheSameHeroInTheSameSize) {
  User &a = MakeUser(), &b = MakeUser(), &c = MakeUser(), &d = MakeUser(), &e = MakeUser();
  EXPECT_EQ(Show(7, a), 0);
  EXPECT_EQ(Show(7, b), 0);
  EXPECT_EQ(scene.GetCamByIndex(0)->GetAllRefCount(), 2);
  EXPECT_EQ(scene.CreateRenderTexture_Multi(64, 64, 7, b, true).first, &a);
  EXPECT_EQ(Show(7, c, 32), 1);
  EXPECT_EQ(Show(8, d), 2);
  EXPECT_EQ(Show(9, e), -1);  // all are taken
  EXPECT_EQ(scene.avatarPos.size(), 3u);
  // The answer is false as long as a place is still shown: b still looks at slot 0 here, and after
  // b has left, slots 1 and 2 remain. The camera goes off with the last user of its own slot,
  // whatever the others do.
  EXPECT_FALSE(scene.HideAvatarPos(0, a));
  EXPECT_TRUE(scene.GetCamByIndex(0)->cam->enabled());
  EXPECT_FALSE(scene.HideAvatarPos(0, b));
  EXPECT_FALSE(scene.GetCamByIndex(0)->cam->enabled());
  EXPECT_EQ(Show(9, e), 0);
  for (const int slot : {-1, 3, 99}) EXPECT_FALSE(scene.GetCamByIndex(slot));
}

TEST_F(Pictures, GoWithWhoeverShowedThem) {
  User &a = MakeUser(), &b = MakeUser();
  Show(7, a), Show(8, b);
  EXPECT_TRUE(scene.avatarLight->object().activeSelf());
  a.object().DestroyNow();
  EXPECT_EQ(scene.GetCamByIndex(0)->GetAllRefCount(), 0);
  // Slot 0 has no users left, yet it has not been hidden, so the answer is still false. Once it is
  // hidden too, the same call gives true and the light goes off.
  EXPECT_FALSE(scene.HideAvatarPos(1, b));
  scene.HideAvatarPos(0, b);
  EXPECT_TRUE(scene.HideAvatarPos(1, b));
  EXPECT_FALSE(scene.avatarLight->object().activeSelf());
}

TEST_F(Pictures, NeedAPlaceThatStays) {
  struct Fleeting final : engine::Component {
    void OnEnable() override { object().DestroyNow(); }
  };
  // The fixture left this place inactive, so OnEnable waits until the slot is being made and then
  // destroys the place in the middle of it. No slot may be handed out for it.
  scene.avatarPos[0]->object().Add<Fleeting>();
  EXPECT_EQ(Show(7, MakeUser()), -1);
}

/// A map that a finger pulls.
class Journeys : public support::World {
 protected:
  Journeys() {
    engine::Application::SetDataPath(folder_.path());
    scene.object().AddChild("eye").Add<engine::Camera>();
    scene.m_DragObj = &scene.object().AddChild("land");
    scene.m_MoveMax = 10;
    engine::SceneObject& places = scene.object().AddChild("places");
    scene.m_NodeObjectContainer = &places.Add<engine::UI::NodeObjectContainer>();
    for (int i = 1; i < 4; ++i) {
      engine::SceneObject& place = places.AddChild(std::to_string(i));
      place.transform().localPosition = {4 * static_cast<float>(i), 0, 0};
      engine::SceneObject& way = place.AddChild("way");
      auto& spline = way.Add<engine::Spline>();
      spline.AddPoint({{}, {1, 0, 0}});
      spline.AddPoint({{4, 0, 0}, {1, 0, 0}});
      way.Add<CurveWrapper>();
    }
    scene.OnCreate();
    scene.isDraggable = true;
  }
  ~Journeys() override { engine::Input::touches.clear(); }

  static void Point(float x) {
    engine::Input::touches = {{0, {x, 0}, engine::Input::Touch::Phase::Moved}};
    engine::Input::mousePosition = {x, 0, 0};
  }
  /// Where the eye is after a finger went so far to the left, in pixels of a screen of 1280 x 720.
  float Pull(float way) {
    Point(500);
    scene.onPressDown(*scene.m_DragObj, {});
    // The way is scaled to the real width, so the expected positions hold for screens of another
    // width too.
    Point(500 - way * static_cast<float>(engine::Screen::width) / 1280);
    scene.onMove(*scene.m_DragObj, {});
    scene.onPressUp(*scene.m_DragObj, {});
    return Eye();
  }
  float Eye() const { return scene.avatarCamera()->transform().position().x; }

  MapScene& scene = engine::Scene::Create("map").Add<MapScene>();

 private:
  const support::TemporaryFolder folder_;
};

TEST_F(Journeys, AreSeenFromOneEndToTheOther) {
  // Pulls add up, and 40 pixels move the eye by 1: 40 gives 1, then -20 gives 0.5. The next two
  // would pass the ends, so they stop at 0 and at m_MoveMax, which is 10; -40 then leads back to
  // 9.
  const std::pair<float, float> kPulls[] = {{40, 1}, {-20, 0.5f}, {-400, 0}, {4000, 10}, {-40, 9}};
  for (const auto& [way, eye] : kPulls) EXPECT_FLOAT_EQ(Pull(way), eye) << way;
  scene.isDraggable = false;
  EXPECT_EQ(Pull(100), 9);
}

TEST_F(Journeys, GoOnToTheNextPlace) {
  int arrived = 0;
  scene.MoveToNextMap(99, [&] { ++arrived; });
  Frames(60);
  EXPECT_EQ(arrived, 0);
  // Adds 10 rather than 1, so the final count of 1 also proves that the later call dropped this
  // answer.
  scene.MoveToNextMap(1, [&] { arrived += 10; });
  Frames(1);
  EXPECT_LT(Eye(), 3) << "it jumps to where the way begins";
  Frames(9);
  EXPECT_GT(Eye(), 4);
  EXPECT_LT(Eye(), 8);
  EXPECT_LT(Pull(-400), 8);  // nobody pulls it meanwhile
  EXPECT_GT(Eye(), 4);
  scene.MoveToNextMap(1, [&] { ++arrived; });
  Frames(60);
  EXPECT_EQ(arrived, 1);
  EXPECT_NEAR(Eye(), 8, 0.1);

  scene.MoveToNextMap(1, nullptr);
  Point(500);
  scene.onPressDown(*scene.m_DragObj, {});
  Point(900);
  // The finger has gone 400 pixels to the right, which is worth 10 units back to 0. The first
  // round moves it during the journey, the second after the arrival but within the same press, and
  // neither may shift the eye.
  for (const int frames : {60, 0}) {
    scene.onMove(*scene.m_DragObj, {});
    Frames(frames);
  }
  EXPECT_NEAR(Eye(), 8, 0.1) << "it jumps to where the finger would have pulled it";
}

/// A guild's map, whose posts have no scripts.
class Raids : public support::World {
 protected:
  Raids() {
    scene.siteNodePanel = &scene.object().AddChild("posts").transform();
    scene.siteNodeTemplate = &scene.object().AddChild("post");
    scene.siteNodeTemplate->Add<GuildRaidNodeNew>();
  }

  AvatarGuildRaidSceneNew& scene = engine::Scene::Create("raid").Add<AvatarGuildRaidSceneNew>();
};

TEST_F(Raids, ShowAnySitesThatScriptsAskFor) {
  constexpr int kLeast = std::numeric_limits<int>::min(), kMost = std::numeric_limits<int>::max();
  // The ranges reach the ends of int: a count up to kMost must stop before it overflows, and kMost
  // - kLeast does not fit an int. The two widest ranges have their first site but not their last,
  // so they are cut short. After 7 to 7, the range 7 to 3 finds no site 7, so each call replaces
  // the earlier sites.
  const struct {
    int first, last;
    bool hasFirst, hasLast;
  } cases[] = {{3, 7, true, true},      {7, 7, true, true},
               {7, 3, false, false},    {kMost - 2, kMost, true, true},
               {1, kMost, true, false}, {kLeast, kMost, true, false}};
  for (const auto& each : cases) {
    scene.ShowRaid(each.first, each.last);
    EXPECT_EQ(scene.GetRaideNode(each.first) != nullptr, each.hasFirst) << each.first;
    EXPECT_EQ(scene.GetRaideNode(each.last) != nullptr, each.hasLast) << each.last;
  }
}

}  // namespace
