/*
 * Tests components that are set on scene objects: points where monsters appear, links that agents
 * cross, fillers of decoration, stretch markers, relays of physics contacts, and the walkable
 * ground. A test builds its objects, lets frames pass where components or physics must act, and
 * then reads the result from the components, the transforms or the entity manager. The two tests
 * with monsters first call Start() and change to scene 4, because the monsters they count are
 * entities of the local service.
 */
#include "common/events/client_event_manager.h"
#include "engine/graphics/primitive.h"
#include "engine/graphics/renderer.h"
#include "engine/navigation/navigation.h"
#include "engine/physics/physics.h"
#include "idle/generation/gen_monster_node.h"
#include "idle/generation/nav_link_custom.h"
#include "idle/generation/scene_markers.h"
#include "idle/generation/scene_node_set.h"
#include "idle/generation/small_parts.h"
#include "tests/local_service/fixture.h"
#include "world/navigation/contact_relays.h"
#include "world/navigation/i_navigator.h"

namespace Game::Logic::OfflineBattle {
namespace {

using engine::Scene;
using engine::SceneObject;
using engine::Vector3;

/// With the sample game's configuration.
class LandParts : public LocalService::LocalFight {
 protected:
  /// Walkable, around the origin.
  static void MakeGround(float width, float depth) {
    // The slab is 0.2 thick and centred at -0.1, so its top lies at y = 0. The renderer is given
    // only a pointer, which is why the mesh is static; a second call would reshape the first
    // ground as well.
    auto& ground = Scene::Create("ground");
    static engine::Mesh mesh;
    mesh.shapes = {engine::Primitive()};
    mesh.shapes[0].size = {width, 0.2f, depth};
    mesh.shapes[0].place = {0, -0.1f, 0};
    mesh.OnLoad();
    ground.Add<engine::Renderer>().mesh = &mesh;
    ground.Add<engine::NavSurface>().Build();
  }
};

TEST_F(LandParts, MonstersComeWhereTheHeroesAre) {
  Start();
  LocalService::CSceneManager::GetInstance().OnChangeScene(4);
  SceneObject& piece = Scene::Create("piece");
  const auto addPoint = [&](const char* name, Vector3 place) {
    auto& holder = piece.AddChild("holder");
    // The holder carries the place while the child carries the name and the turn, so a point found
    // by its name has to be read in world space.
    holder.transform().localPosition = place;
    auto& point = holder.AddChild(name);
    point.transform().SetLocalEulerAngles({0, 90, 0});
    return &point;
  };
  addPoint("PointMonsterCreate", {50, 0, 0});
  SceneObject* const near = addPoint("PointCreateMonster", {10, 0, 0});
  auto& node = piece.Add<GenMonsterNode>();
  // Heroes at x = 8 are 2 away from the near point and 42 from the other, so the near one must win
  // although it was added second.
  node.GenerateMonsters({8, 0, 0}, 2001);
  EXPECT_EQ(node.createPoints().at(0).get(), near);  // the first name comes first
  EXPECT_EQ(node.currentCreatePoint.get(), near);

  const auto monsters = LocalService::CEntityManager::GetInstance().GetAllEntityByGroup(Common::EFightGroup::DEFENDER);
  ASSERT_EQ(monsters.size(), static_cast<std::size_t>(node.GetMonsterCount()));
  ASSERT_EQ(monsters.size(), 4u);
  // Ahead is where the point looks: to +x. The side is towards -z.
  EXPECT_LT(engine::Distance(monsters[0]->position, {10.4f, 0, -0.9f}), 0.01f);
  EXPECT_EQ(monsters[0]->level, 20);

  node.GenerateMonsters({49, 0, 0}, 9);  // an unknown site changes nothing but is logged
  EXPECT_EQ(LocalService::CEntityManager::GetInstance().GetAllEntityByGroup(Common::EFightGroup::DEFENDER).size(), 4u);
}

TEST_F(LandParts, ABadRowCostsOneMonsterAndAnEmptySiteTheWave) {
  // Of the three entries in group 50, the bare 5 is no table and formation 77 has a position of a
  // single number, so just the last can give a monster. Site 5001 adds none, which leaves one
  // defender for both sites together.
  Row("ConfSite", 5000, "idle_monster_group = {50}");
  Row("ConfSite", 5001, "idle_monster_group = {}");
  Row("ConfMonsterGroup", 50,
      "monster_list = {5, {hero_id = 2001, formation_id = 77}, {hero_id = 2001, formation_id = 1}}");
  Row("ConfHangupMonsterPosition", 77, "position = {1}");
  Start();
  LocalService::CSceneManager::GetInstance().OnChangeScene(4);
  for (const int site : {5000, 5001}) {
    SceneObject& piece = Scene::Create("piece");
    piece.AddChild("PointCreateMonster");
    piece.Add<GenMonsterNode>().GenerateMonsters({}, site);
  }
  EXPECT_EQ(LocalService::CEntityManager::GetInstance().GetAllEntityByGroup(Common::EFightGroup::DEFENDER).size(), 1u);
  EXPECT_TRUE(log.Has("the idle site 5001 has no groups of monsters"));
}

TEST_F(LandParts, LinksLeadAcross) {
  SceneObject& bridge = Scene::Create("bridge");
  auto& box = bridge.Add<engine::Collider>();
  box.size = {2, 1, 4};
  bridge.Add<engine::Body>();
  bridge.Add<NavLinkCustom>();
  SceneObject& hero = Scene::Create("hero");
  auto& agent = hero.Add<NavAgentCustom>();
  // Nine units aside, so that the first frame can prepare the bridge without the hero touching it.
  hero.transform().SetPosition({9, 0, 0});
  Frames(1);
  EXPECT_TRUE(box.trigger);
  for (const float way : {1.0f, -1.0f}) {
    // Cleared by hand, or the second pass could succeed on the flag of the first. The box ends at
    // z = 2 and -2: the hero steps in at 1.9, is sent to 2.5, half a unit past the far end, and
    // counts as out at 2.1. With way = -1 all of this is mirrored.
    agent.bEnterLink = false;
    hero.transform().SetPosition({0, 0, -1.9f * way});
    hero.transform().SetForward({0, 0, way});
    Frames(1);
    ASSERT_TRUE(agent.bEnterLink);
    EXPECT_LT(engine::Distance(agent.vExit, {0, 0, 2.5f * way}), 0.05f);
    hero.transform().SetPosition({0, 0, 2.1f * way});
    Frames(1);
    EXPECT_TRUE(agent.bExitLink);
    EXPECT_FALSE(agent.linkIn);
  }
  bridge.SetActive(false);
  // The origin is the middle of the box, so it is the inactive bridge alone that keeps the link
  // empty.
  hero.transform().SetPosition({});
  Frames(1);
  EXPECT_FALSE(agent.linkIn);
}

TEST_F(LandParts, DecorationsFillAreas) {
  SceneObject& bush = Scene::Create("bush");
  SceneObject& area = Scene::Create("area");
  area.transform().SetPosition({100, 0, 0});
  auto& set = area.Add<GameObjectSet>();
  set.items = {&bush};
  set.weights = {1};
  auto& fill = area.Add<AreaFill>();
  fill.initSet = &set;
  fill.origin = {1, 0, 0};
  fill.gap = {2, 1, 3};
  // A broken count is rounded up: 2 * 1 * 3 gives six children. They are laid out along z first,
  // so child 2 is at x = 100 + 1, z = 2 * 3, and child 3 starts the next row at x = 100 + 1 + 2.
  fill.num = {2, 1, 2.5f};
  Frames(1);
  ASSERT_EQ(area.transform().childCount(), 6u);
  EXPECT_EQ(area.transform().child(2).position(), (Vector3{101, 0, 6}));
  EXPECT_EQ(area.transform().child(3).position(), (Vector3{103, 0, 0}));

  auto& turned = bush.Add<RandomYRotateScale>();
  // Equal bounds take the chance out of the random turn and scale.
  turned.angleYMin = turned.angleYMax = 40;
  turned.scaleMin = turned.scaleMax = 2;
  auto& hidden = bush.Add<DelayHide>();
  Frames(1, 0.5f);
  EXPECT_EQ(bush.transform().localScale, engine::kOne * 2);
  EXPECT_NEAR(bush.transform().localEulerAngles().y, 40, 0.01f);
  // The count starts afresh here: the half second already played does not shorten the delay, which
  // outlasts three steps of 0.5 and is over with the fourth.
  hidden.FromNow();
  Frames(3, 0.5f);
  EXPECT_TRUE(bush.active());
  Frames(1, 0.5f);
  EXPECT_FALSE(bush.active());
}

TEST_F(LandParts, MarkersTellWhereTheyAre) {
  SceneObject& stretch = Scene::Create("stretch");
  // Inactive until the handler is registered, so that the two activations in the loop are the ones
  // to be counted.
  stretch.SetActive(false);
  auto& root = stretch.Add<GenSecenRootNode>();
  PointNode& points = root.GetListNode().emplace_back();
  points.m_leftNode = &stretch.AddChild("left").transform();
  points.m_rightNode = &stretch.AddChild("right").transform();
  points.m_leftNode->SetPosition({0, 0, 4});
  points.m_rightNode->SetPosition({0, 0, -2});
  int told = 0;
  Common::ClientEventManager::GetInstance().RegisterEvent(
      Common::GESceneNoticeGenEntity, [&](const Common::ClientEvent& event) {
        // A notice counts only when all three parameters match, so a wrong one shows as a total
        // below 2.
        told += event.GetParameter<int>(0) == 5 && event.GetParameter<int>(1) == 1 &&
                event.GetParameter<GenSecenRootNode*>(2) == &root;
      });
  for (int i = 0; i < 2; ++i) {
    stretch.SetActive(true);
    stretch.SetActive(false);
  }
  EXPECT_EQ(told, 2);
  EXPECT_TRUE(root.m_isUse);

  EXPECT_EQ(points.GetPos(ESceneNodeDir::Mid), (Vector3{0, 0, 1}));
  // Chooses which place stands for the left one and moves no transform: asking for Left gives the
  // middle, z = (4 - 2) / 2 = 1, until the choice is set back and 4 returns.
  points.SetLeftPos(ESceneNodeDir::Mid);
  EXPECT_EQ(points.GetPosList(ESceneNodeDir::Left), (std::vector<float>{0, 0, 1}));
  points.SetLeftPos(ESceneNodeDir::Left);
  EXPECT_EQ(points.GetPos(ESceneNodeDir::Left), (Vector3{0, 0, 4}));
}

TEST_F(LandParts, RelaysPassOnWhatTheirTagsAllow) {
  using namespace Common::SPhysics;
  const auto drop = [](const std::string& tag, float x) -> SceneObject& {
    SceneObject& ball = Scene::Create("ball");
    ball.tag = tag;
    // The plate's top is at y = 0.5, so the ball has only a short way to fall.
    ball.transform().SetPosition({x, 0.9f, 0});
    ball.Add<engine::Collider>().shape = engine::Collider::Shape::Ball;
    ball.Add<engine::Body>();
    return ball;
  };
  SceneObject& plate = Scene::Create("plate");
  plate.Add<engine::Collider>().size = {20, 1, 20};
  auto& relay = plate.Add<Base3DCollision>();
  std::string heard;
  // Both callbacks write to one string, so it also shows their order: the tag from the plain one,
  // then the mark from the one that is told its own object.
  relay._OnCollisionEnter = [&](engine::Contact contact) { heard += contact.other->object().tag; };
  relay._OnCollisionWithSelfEnter = [&](engine::Contact, SceneObject* self) { heard += self == &plate ? "! " : "? "; };
  relay.SetAvaliableTag("wheel");
  // Allowing a tag twice must not pass the contact on twice.
  relay.SetAvaliableTag("wheel");
  drop("wheel", -3);
  drop("stone", 3);
  Frames(20);
  EXPECT_EQ(heard, "wheel! ");
  // With no tags left, everything passes, hence the leaf is heard.
  relay.ClearAllAvaliableTags();
  drop("leaf", 0);
  Frames(20);
  EXPECT_EQ(heard, "wheel! leaf! ");

  SceneObject& door = Scene::Create("door");
  door.transform().SetPosition({6, 3, 0});
  door.Add<engine::Collider>().trigger = true;
  auto& trigger = door.Add<Base3DCollider>();
  int entered = 0, left = 0;
  trigger._OnTriggerWithSelfEnter = [&](engine::Collider*, SceneObject*) { ++entered; };
  trigger._OnTriggerExit = [&](engine::Collider*) { ++left; };
  // Moved up before any frame runs, so that the ball falls through the door at y = 3 and on to the
  // plate, giving one entry and one exit.
  drop("ball", 6).transform().SetPosition({6, 5, 0});
  Frames(40);
  EXPECT_EQ(entered, 1);
  EXPECT_EQ(left, 1);
}

TEST_F(LandParts, TheGroundSaysWhereOneCanStand) {
  MakeGround(10, 10);
  Common::Navigation::KilnNavMesh ground;
  std::vector<float> hit;
  EXPECT_TRUE(ground.SamplePosition({1, 0.5f, 1}, hit, 2, -1));
  EXPECT_NEAR(hit.at(1), 0, 0.2f);
  // The ground ends at x = 5. One unit beyond it the answer is false, yet hit still receives a
  // place on the ground's side; from x = 60 it is overwritten with three zeros instead of keeping
  // the old place.
  EXPECT_FALSE(ground.SamplePosition({6, 0, 0}, hit, 2, -1));
  EXPECT_GT(hit.at(0), 3);
  EXPECT_FALSE(ground.SamplePosition({60, 0, 0}, hit, 2, -1));
  EXPECT_EQ(hit, std::vector<float>(3));
  EXPECT_FALSE(ground.IsWalkable(77, {}));  // nobody
}

}  // namespace
}  // namespace Game::Logic::OfflineBattle
