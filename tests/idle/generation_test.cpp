/*
 * Grows land from box-shaped templates and checks where pieces are placed, what stops them, and
 * what is taken back when one does not fit. Land supplies the templates, a root with start points
 * and a SceneGenerator for which it plays the heroes' side; Cave adds branching pieces for whole
 * closed layouts. A start point names the set for its first piece, each connect point names the
 * sets that may follow it, and a copy is placed by its base and then tested against bounds and a
 * pool of standing nodes. Rejected copies go to a node pool shared by the process, and the random
 * seed is shared too, so Land sets it anew.
 */
#include <gmock/gmock.h>

#include <set>

#include "engine/random.h"
#include "idle/generation/collision_util.h"
#include "idle/generation/condition_tree_node.h"
#include "idle/generation/scene_generator.h"
#include "idle/generation/scene_node_pool.h"
#include "idle/generation/scene_node_set.h"
#include "idle/generation/section_def.h"
#include "tests/support/world.h"

namespace Game::Logic::OfflineBattle {
namespace {

using engine::Bounds;
using engine::Vector3;
using GenResult = ConnectPoint::GenResult;
using U = CollisionUtil;

// Boxes that just touch do not intersect, while an overlap of 0.0002 counts. In the same way a box
// may stick out by 0.00005 and still be contained, but not by 0.0002. Without this margin,
// neighbouring pieces that share a face would reject each other by chance.
TEST(CollisionUtil, ForgivesWhatRoundingAdds) {
  const Bounds unit{{}, engine::kOne * 0.5f};
  const auto moved = [&](float x) { return Bounds{{x, 0, 0}, unit.extents}; };
  EXPECT_FALSE(U::StrongIntersect(unit, moved(1)));
  EXPECT_TRUE(U::StrongIntersect(unit, moved(0.9998f)));
  EXPECT_TRUE(U::BoundsContain(unit, moved(0.00005f)));
  EXPECT_FALSE(U::BoundsContain(unit, moved(0.0002f)));
  // The boxes end at 0.5 and begin at 2.5, so the common part would run backwards. Negative
  // extents are how a caller sees that there is none.
  EXPECT_LT(U::IntersectBounds(unit, moved(3)).extents.x, 0);
  EXPECT_EQ(U::RoundToTruncate(1.23456f), 1.2346f);

  engine::SceneObject& object = engine::Scene::Create("turned");
  object.transform().localPosition = {0.99999f, 2.00004f, -3.00006f};
  U::TruncateTransformDigit(object.transform());
  // Each coordinate is rounded to four decimals: 2.00004 becomes 2, and -3.00006 becomes -3.0001.
  EXPECT_EQ(object.transform().localPosition, (Vector3{1, 2, -3.0001f}));
  object.transform().SetEulerAngles({0, 45, 0});
  // Turned by 45 degrees, the unit square needs an upright box as wide as its diagonal, 1.4142,
  // while the height stays 1.
  EXPECT_EQ(U::TransformBounds(unit, object.transform()).size(), (Vector3{1.4142f, 1, 1.4142f}));
  // This test runs without the Land fixture, so it removes its object itself.
  object.DestroyNow();
}

/// Land of boxes: each piece is 4 long, 1 high and 2 deep, and goes on at its ends.
class Land : public support::World, public ISceneGeneratorLogic {
 protected:
  // The members below exist before this body runs, so the set of ends can be filled here. The cap
  // is 1 long and has no ways, so nothing can grow from it and it closes an end.
  Land() {
    engine::Random::Seed(3);
    // Templates hang under an inactive object, so a copy has to be made active and moved to its
    // start point, which ExpectWhole checks.
    templates.SetActive(false);
    Fill(ends, {Piece("cap", {}, 1)});
  }

  SceneNodeSet& MakeSet(const std::vector<SceneNode*>& nodes = {}) {
    auto& set = engine::Scene::Create("set", &templates).Add<SceneNodeSet>();
    Fill(set, nodes);
    return set;
  }
  // Items and weights run in parallel; equal weights give each piece the same chance.
  static void Fill(SceneNodeSet& set, const std::vector<SceneNode*>& nodes) {
    set.items.assign(nodes.begin(), nodes.end());
    set.weights.assign(nodes.size(), 1);
  }

  // The base lies at the origin and the box reaches from there along x: a length of 4 covers x
  // from 0 to 4, y from 0 to 1 and z from -1 to 1. A way at {4, 0, 0} thus lets the next piece
  // begin exactly where this one ends.
  SceneNode* Piece(const std::string& name, const std::vector<Vector3>& ways, float length = 4) {
    engine::SceneObject& object = engine::Scene::Create(name, &templates);
    auto& node = object.Add<SceneNode>();
    node.limitBounds = {{length / 2, 0.5f, 0}, {length / 2, 0.5f, 1}};
    node.basePoints = {&object.AddChild("base").Add<ConnectPoint>()};
    for (const Vector3 way : ways) {
      auto& point = object.AddChild("way").Add<ConnectPoint>();
      point.transform().localPosition = way;
      // The point refers to the set and not to its present content, so a template may be made
      // first and pieces filled with it afterwards.
      point.optionalSets = {&pieces};
      point.endSet = &ends;
      node.connectPoints.emplace_back(&point);
    }
    return &node;
  }

  StartPoint& Start(SceneNodeSet& first) {
    auto& start = root.AddStartPoint();
    start.initSet = &first;
    // The room is wide but only 5 up and down, enough for pieces 1 high. Tests that need less room
    // narrow it themselves.
    start.growBounds.extents = {200, 5, 200};
    return start;
  }
  // The copy is first aligned with the start point and then moved to the given place, so a test
  // can put pieces where growth would not.
  SceneNode* Copy(SceneNode& tmpl, StartPoint& start, Vector3 place) {
    SceneNode* const node = ConnectPoint::CopySceneNodeGO(tmpl, &start, start.transform(), nullptr);
    node->transform().SetPosition(place);
    return node;
  }

  // Tests move the heroes by assigning to this member; the generator asks for it when it looks for
  // the nearest end.
  Vector3 GetStartPosition() override { return heroes; }
  bool IsCanGeneratorConn() override { return true; }

  Vector3 heroes;
  support::LogCapture log;
  // The order of these members matters: MakeSet hangs its sets under templates, and the root hangs
  // under scene, so both parents must be declared first.
  engine::SceneObject& templates = engine::Scene::Create("templates");
  SceneNodeSet &pieces = MakeSet(), &ends = MakeSet();
  engine::SceneObject& scene = engine::Scene::Create("SceneRoot");
  SceneGenRoot& root = engine::Scene::Create("land", &scene).Add<SceneGenRoot>();
  SceneGenerator generator{*this};
};

// The base of this template is off the origin and turned by 90 degrees. To bring it onto a point
// turned by 30, the copy itself must be turned by -60 and shifted to match, so the test measures
// the base and not the copy.
TEST_F(Land, APieceStandsWithItsBaseOnThePoint) {
  SceneNode& tmpl = *Piece("bend", {{4, 0, 0}});
  tmpl.basePoints[0]->transform().localPosition = {1, 0, 0.5f};
  tmpl.basePoints[0]->transform().SetLocalEulerAngles({0, 90, 0});
  StartPoint& start = Start(pieces);
  start.transform().SetPosition({10, 0, 3});
  start.transform().SetEulerAngles({0, 30, 0});
  const SceneNode* const copy = ConnectPoint::CopySceneNodeGO(tmpl, &start, start.transform(), nullptr);
  EXPECT_EQ(copy->transform().parent(), &start.transform());
  EXPECT_LT(engine::Distance(copy->activeBaseCP->transform().position(), {10, 0, 3}), 0.0005f);
  EXPECT_LT(Angle(copy->activeBaseCP->transform().rotation(), start.transform().rotation()), 0.01f);
  EXPECT_EQ(copy->object().name, "bend");
}

TEST_F(Land, TellsWhatIsInTheWay) {
  SceneNode& tmpl = *Piece("piece", {{4, 0, 0}});
  StartPoint& start = Start(pieces);
  SceneNode* const far = Copy(tmpl, start, {8, 0, 0});
  SceneNode* const grandparent = Copy(tmpl, start, {0, 0, 0});
  SceneNode* const piece = Copy(tmpl, start, {4, 0, 0});
  // The same piece is moved along x for each check. The default bounds are far too wide to matter,
  // so the pool alone decides unless a test passes its own.
  const auto check = [&](float x, const NodeList& pool, Bounds bounds = {{}, {100, 100, 100}}) {
    piece->transform().SetPosition({x, 0, 0});
    return ConnectPoint::CheckColidWithPool(*piece, bounds, pool, nullptr, grandparent);
  };
  // The piece covers 4 to 8, and the others 0 to 4 and 8 to 12; shared faces do not collide.
  EXPECT_EQ(check(4, {far, grandparent}), GenResult::OK);  // between both
  // At 3 it covers 3 to 7 and cuts into the grandparent, which gets a result of its own. At 5 it
  // reaches 9 and cuts into the far piece.
  EXPECT_EQ(check(3, {far, grandparent}), GenResult::CollideParent);
  EXPECT_EQ(check(5, {far, grandparent}), GenResult::Collide);
  // Now the far piece covers 6 to 10, so a piece at 3 hits both. The last node in the pool that is
  // hit decides the result.
  far->transform().SetPosition({6, 0, 0});
  EXPECT_EQ(check(3, {far, grandparent}), GenResult::CollideParent);  // the newest counts
  EXPECT_EQ(check(3, {grandparent, far}), GenResult::Collide);
  // The bounds cover 5 to 7 and the piece 4 to 8. It hits the far piece as well, yet the bounds
  // are what is reported.
  EXPECT_EQ(check(4, {far}, {{6, 0, 0}, {1, 9, 9}}), GenResult::CollideBound);
}

TEST_F(Land, ARejectedPieceLeavesEverythingAsItWas) {
  Fill(pieces, {Piece("piece", {{4, 0, 0}})});
  StartPoint& start = Start(pieces);
  SceneNode* const first = Copy(*pieces.items[0], start, {});
  ConnectPoint& point = *first->connectPoints[0];
  engine::Ptr<SceneNode> former;
  NodeList pool{first};
  // The accepted piece becomes the child of the point. That connection must survive the next
  // attempt, which fails.
  ASSERT_EQ(point.GenOneSceneNodeAndCheckColid(former, {{}, {99, 99, 99}}, pool, nullptr, false, false), GenResult::OK);

  engine::Ptr<SceneNode> piece;
  // The next piece would cover 4 to 8, but the bounds end at 1. Out parameter, child and pool must
  // then look as if nothing had been tried.
  EXPECT_EQ(point.GenOneSceneNodeAndCheckColid(piece, {{}, {1, 1, 1}}, pool, nullptr, true, false),
            GenResult::CollideBound);
  EXPECT_FALSE(piece);
  EXPECT_EQ(point.childNode, former);
  EXPECT_EQ(pool.size(), 1u);

  // The rejected copy waits in the node pool under its template, ready to be used again.
  SceneNode* const returned = SceneNode::nodePool().Pop(*pieces.items[0]);
  ASSERT_TRUE(returned);
  SceneNode::nodePool().Push(*returned);
  // Pushing a node twice must store it once; otherwise two later pops would hand out the same
  // object for two places.
  SceneNode::nodePool().Push(*returned);
  EXPECT_EQ(SceneNode::nodePool().Pop(*pieces.items[0]), returned);
  EXPECT_FALSE(SceneNode::nodePool().Pop(*pieces.items[0]));
}

/// A crossing and three corridors, for a whole cave with closed ends.
class Cave : public Land {
 protected:
  // The crossing has an end in front and one on either side, at the middle of its length. The side
  // points are turned by -90 and 90 degrees so that what grows from them leads outwards.
  Cave() {
    SceneNode* const crossing = Piece("crossing", {{4, 0, 0}, {2, 0, 1}, {2, 0, -1}});
    crossing->connectPoints[1]->transform().SetLocalEulerAngles({0, -90, 0});
    crossing->connectPoints[2]->transform().SetLocalEulerAngles({0, 90, 0});
    Fill(pieces, {crossing, Piece("corridor", {{4, 0, 0}}), Piece("hall", {{6, 0, 0}}, 6)});
    start.maxNode = 40;
  }
  // A fingerprint of the cave: names and places in the order of growth, so two caves match only if
  // they also grew in the same order.
  std::string Describe() const {
    std::string text;
    for (const auto& node : start.nodeList) {
      const Vector3 at = node->transform().position();
      text += node->object().name + " " + std::to_string(at.x) + " " + std::to_string(at.z) + "\n";
    }
    return text;
  }
  // Checks that no node is listed twice, that each is active and hangs under the start point, and
  // that no two boxes overlap. Comparing with the earlier nodes alone covers each pair once.
  void ExpectWhole() const {
    std::set<const SceneNode*> seen;
    for (std::size_t i = 0; i < start.nodeList.size(); ++i) {
      const SceneNode& node = *start.nodeList[i];
      EXPECT_TRUE(seen.insert(&node).second) << "twice in the list";
      EXPECT_TRUE(node.object().active());
      EXPECT_EQ(node.transform().parent(), &start.transform());
      for (std::size_t j = 0; j < i; ++j) {
        // Members of a group, such as the caps of one piece, are not tested against each other.
        if (start.nodeList[j]->parentCP && node.parentCP &&
            start.nodeList[j]->parentCP->GetSceneNode() == node.parentCP->GetSceneNode())
          continue;
        EXPECT_FALSE(U::StrongIntersect(start.nodeList[j]->TransformedLimitBounds(), node.TransformedLimitBounds()));
      }
    }
  }
  StartPoint& start = Start(pieces);
};

TEST_F(Cave, TheSameSeedGrowsTheSameLand) {
  std::set<std::string> caves;
  // Six caves from three seeds must leave three descriptions: repeating a seed adds none, and
  // different seeds do not coincide.
  for (const int seed : {1, 2, 3, 1, 2, 3}) {
    root.Clear();
    engine::Random::Seed(static_cast<std::uint64_t>(seed));
    EXPECT_TRUE(root.GenToBounds_EndFirst(nullptr).empty());
    // Growth does not stop short of maxNode, and the caps that close the open ends may take the
    // count beyond it.
    EXPECT_GE(start.nodeList.size(), 40u);
    EXPECT_TRUE(start.unconnectedPointList.empty()) << "an end is open";
    ExpectWhole();
    caves.insert(Describe());
  }
  EXPECT_EQ(caves.size(), 3u);
}

TEST_F(Cave, GrowsAgainUntilItHasWhatItNeeds) {
  auto& condition = engine::Scene::Create("condition").Add<ConditionTreeNode>();
  condition.relationType = ConditionTreeNode::RelationType::GE;
  condition.relLeftSet = &ends;
  condition.relRightFloat = 1000;  // never
  start.stopCondition = &condition;
  root.GenToBounds_EndFirst(nullptr);
  // Each failed attempt logs one line, so the count shows that growth was tried failMax times and
  // then given up.
  EXPECT_EQ(log.Count("Stop Condition FAIL : Num in set="), start.failMax);
  EXPECT_GE(start.nodeList.size(), 40u);  // the last attempt stays
  ExpectWhole();

  // With a single cap as the goal, the first attempt already satisfies the condition, hence one
  // line of success.
  condition.relRightFloat = 1;
  root.Clear();
  root.GenToBounds_EndFirst(nullptr);
  EXPECT_EQ(log.Count("Stop Condition OK."), 1);
}

TEST_F(Land, GivesUpAnEndWhoseCapsAlwaysHitTheGrandparent) {
  // Each cap would stand in the piece on which the new one hangs.
  SceneNode* const back = Piece("back", {{-0.7f, 0, 0}}, 1);
  // A piece of this kind covers 1 unit and leads back by 0.7. The parent stands at 4 to 5 and the
  // new piece at 5 to 6, so its way lies at 4.3 and a cap would cover 4.3 to 5.3, inside the
  // parent. Seen from the cap, that parent is the grandparent.
  Fill(pieces, {back});
  SceneNodeSet& first = MakeSet({Piece("piece", {{4, 0, 0}})});
  StartPoint& start = Start(first);
  SceneNode* const grandparent = Copy(*first.items[0], start, {});
  NodeList pool{grandparent};
  engine::Ptr<SceneNode> parent;
  ASSERT_EQ(grandparent->connectPoints[0]->GenOneSceneNodeAndCheckColid(parent, {{}, {99, 99, 99}}, pool, nullptr, true,
                                                                        true),
            GenResult::OK);
  auto& point = parent->object().AddChild("way").Add<ConnectPoint>();
  point.transform().localPosition = {1, 0, 0};
  point.optionalSets = {&pieces};
  std::vector<ConnectEndPoint> open{{&point, nullptr}};
  GenResult last;
  ConnectPoint::GenToBounds_EndFirst({{}, {99, 99, 99}}, pool, open, 50, true, last);
  // No other choice of piece or cap would help, so the end is dropped from the open list instead
  // of being tried for ever. The piece laid for the attempt is gone too, which leaves the two that
  // stood before.
  EXPECT_EQ(last, GenResult::CollideParent);
  EXPECT_TRUE(open.empty());
  EXPECT_EQ(pool.size(), 2u);
}

TEST_F(Land, ChainsAreLaidWholeOrNotAtAll) {
  auto& section = engine::Scene::Create("section").Add<SectionDef>();
  SceneNodeSet &a = MakeSet(), &b = MakeSet(), &c = MakeSet();
  Fill(a, {Piece("a", {{4, 0, 0}})});
  Fill(b, {Piece("b", {{4, 0, 0}})});
  Fill(c, {Piece("c", {{4, 0, 0}})});
  section.optionalSets = {&a, &b, &c};
  section.sectionLenMin = 2;
  section.sectionLenMax = 5;
  section.endSetControled = true;
  section.endSetIndex = 2;
  // The chain has to end with the set at index 2, and between 2 and 5 a length of 3 does that.
  for (int i = 0; i < 20; ++i) EXPECT_EQ(section.RandLen(), 3);

  StartPoint& start = Start(a);
  SceneNode* const first = Copy(*a.items[0], start, {});
  ConnectPoint& point = *first->connectPoints[0];
  point.section = &section;
  // The room begins at 0 and is given by its length. Pool and open list are new on each call,
  // while point and its child carry over.
  const auto grow = [&](float room, bool ensureEnd) {
    NodeList pool{first};
    std::vector<ConnectEndPoint> open{{&point, nullptr}};
    GenResult last;
    ConnectPoint::GenToBounds_EndFirst({{room / 2, 0, 0}, {room / 2, 9, 9}}, pool, open, 4, ensureEnd, last);
    std::string names;
    for (const auto& node : pool) names += node->object().name + " ";
    return names;
  };
  // The first piece and a chain of three need 4 + 12 = 16. With 15 the last piece does not fit, so
  // the two before it are taken back as well.
  EXPECT_EQ(grow(15, false), "a ");
  EXPECT_FALSE(point.IsConnected());
  EXPECT_EQ(grow(16, false), "a a b c ");
  SceneNode::nodePool().Push(*point.childNode);
  // Closing the end asks for one more unit, the length of the cap.
  EXPECT_EQ(grow(17, true), "a a b c cap ");
  SceneNode::nodePool().Push(*point.childNode);
  section.endSetControled = false;
  // A chain of length 0 lays nothing, so the cap follows the first piece directly.
  section.sectionLenMin = section.sectionLenMax = 0;
  EXPECT_EQ(grow(17, true), "a cap ");
  // Now the length may be 0 or 1.
  section.sectionLenMax = 1;
  for (int i = 0; i < 5; ++i) EXPECT_EQ(grow(17, true), "a a cap ") << "after a chain of no pieces comes another";
}

TEST_F(Land, ConditionsJoinComparisons) {
  using T = ConditionTreeNode;
  const auto compare = [&](float left, T::RelationType type, float right) {
    auto& node = engine::Scene::Create("condition").Add<T>();
    node.relTypeLeft = T::RelationOperandType::Float;
    node.relLeftFloat = left;
    node.relationType = type;
    node.relRightFloat = right;
    return &node;
  };
  const auto join = [&](T* left, T::LogicType type, T* right) {
    auto& node = engine::Scene::Create("condition").Add<T>();
    node.conditionLeft = left;
    node.logicType = type;
    node.conditionRight = right;
    return &node;
  };
  T* const yes = compare(3, T::RelationType::EQ, 3);
  // A difference of 0.001 still counts as unequal.
  T* const no = compare(3, T::RelationType::EQ, 3.001f);
  T* const later = compare(1, T::RelationType::GT, 2.5f);
  std::string fault;
  EXPECT_TRUE(yes->IsTrue({}, fault));
  // The fault names the left side: And stops there and does not evaluate the right one, whose text
  // would have replaced it.
  EXPECT_FALSE(join(no, T::LogicType::And, later)->IsTrue({}, fault));
  EXPECT_EQ(fault, "Float=3 == 3.001");
  EXPECT_TRUE(join(later, T::LogicType::Or, yes)->IsTrue({}, fault));
  // The whole is true, yet the text of the failed left side remains. So the result tells whether
  // the condition holds, and the fault does not.
  EXPECT_EQ(fault, "Float=1 > 2.5");
  // Not looks at its right side; negating the left one would give true here.
  EXPECT_FALSE(join(no, T::LogicType::Not, yes)->IsTrue({}, fault));
  // An absent side makes And fail, whereas an unknown logic type passes without looking at its
  // sides.
  EXPECT_FALSE(join(yes, T::LogicType::And, nullptr)->IsTrue({}, fault));
  EXPECT_TRUE(join(nullptr, static_cast<T::LogicType>(7), nullptr)->IsTrue({}, fault));
}

TEST_F(Land, TheRoadLeadsAheadAndForgetsWhatLiesBehind) {
  SceneNode* const turn = Piece("turn", {{-1, 0, 3}});  // leads back
  Fill(pieces, {Piece("piece", {{4, 0, 0}}), turn});
  SceneNodeSet& first = MakeSet({pieces.items[0].get()});
  StartPoint& start = Start(first);
  ASSERT_TRUE(generator.InitSceneGenRoot());
  generator.BeginProcess();
  for (int i = 0; i < 30; ++i) {
    // The heroes always stand on the newest piece, so each round should add one in front of them
    // and drop old ones behind.
    heroes = start.nodeList.back()->transform().position();
    generator.ShowConn();
    generator.UpdateNearestGrowBoundCenter();
    generator.GenNext(false);
  }
  ASSERT_EQ(start.nodeList.size(), 8u);
  // Pieces stand at 0, 4 and so on up to 31 * 4 = 124, which makes 32 laid in a row, of which the
  // last eight are kept.
  EXPECT_EQ(start.nodeList.back()->transform().position(), (Vector3{31 * 4, 0, 0}));
  for (const auto& node : start.nodeList) EXPECT_EQ(node->object().name, "piece");
  EXPECT_EQ(SceneGenerator::GetPath(&start.nodeList[0]->transform()), "SceneRoot/land/Start Point 0/piece/");

  // Moving the start point carries its pieces along, so the last one now stands at 3514, beyond
  // what the generator allows.
  start.transform().SetPosition({3390, 0, 0});
  generator.ShowConn();
  EXPECT_TRUE(generator.IsOutOfMaxExtent());
  generator.ResetBegin();
  EXPECT_TRUE(start.nodeList.empty());
  generator.ClearScene();
  EXPECT_FALSE(generator.sceneGenRoot());
}

TEST_F(Land, ARoadThatCannotGoOnEnds) {
  Fill(pieces, {Piece("piece", {{4, 0, 0}})});
  StartPoint& start = Start(pieces);
  generator.InitSceneGenRoot();
  generator.BeginProcess();
  const std::size_t before = start.nodeList.size();
  start.growBounds.extents = {5, 5, 5};  // too narrow
  generator.ShowConn();
  generator.GenNext(false);
  EXPECT_EQ(start.nodeList.size(), before);
  EXPECT_EQ(log.Count("no land grows at "), 1);

  start.growBounds.extents = {99, 99, 99};
  ConnectPoint& end = *start.unconnectedPointList.at(0);
  const auto tryTurned = [&](float sine) {
    // The root keeps the direction at length 1. Pieces grow along the right axis of the point, so
    // this end leads almost straight to the side and a trace towards negative x.
    end.transform().SetForward({std::sqrt(1 - sine * sine), 0, -sine});  // its right axis has x = -sine
    const std::size_t count = start.nodeList.size();
    generator.ShowConn();
    generator.GenNext(false);
    return start.nodeList.size() - count;
  };
  // Even 0.0011 towards negative x is refused, so the road cannot slowly turn back on itself.
  EXPECT_EQ(tryTurned(0.0011f), 0u);
  EXPECT_TRUE(log.Has("GenOne_NoXMinus failed:dir to X-  cpNearest=SceneRoot/land/"));
}

TEST_F(Land, PiecesBringLandOfTheirOwn) {
  SceneNode* const village = Piece("village", {{4, 0, 0}});
  // The nested start point is part of the template, so each copied village brings one, which the
  // root takes up among its actual start points.
  auto& nested = village->object().AddChild("houses").Add<StartPoint>();
  SceneNodeSet& houses = MakeSet({Piece("house", {})});
  nested.initSet = &houses;
  nested.layer = 1;
  nested.growBounds.extents = {9, 9, 9};
  Fill(pieces, {village});
  Start(pieces);
  root.GenToBounds_EndFirst(nullptr);
  std::set<std::string> names;
  for (const auto& start : root.actualStartPoints) {
    for (const auto& node : start->nodeList) names.insert(node->object().name);
  }
  EXPECT_TRUE(names.contains("house"));
  // Clearing the outer start point also removes those that came with its pieces; it alone stays
  // listed.
  root.ClearSP(root.initStartPoints[0].get());
  EXPECT_EQ(root.actualStartPoints.size(), 1u);
}

TEST_F(Land, MayBeClearedByWhoeverHearsThatItGoes) {
  auto& start = engine::Scene::Create("start").Add<StartPoint>();
  for (const char* const name : {"first", "second"}) {
    // Each child clears the start point again while it is being cleared. Clear must bear such
    // nested calls and still end without children.
    engine::Scene::Create(name, &start.object()).Add<support::OnHidden>().act = [&] { start.Clear(); };
  }
  start.Clear();
  EXPECT_EQ(start.transform().childCount(), 0u);
}

TEST_F(Land, WeightsDecide) {
  SceneNodeSet& set = MakeSet({Piece("a", {}), Piece("b", {}), Piece("c", {})});
  // Three weights of 1 divide 0 to 3 into equal parts, so 1.5 falls into the second. A value
  // beyond the sum gives the last index.
  EXPECT_EQ(set.GetWeightedIndex(0), 0u);
  EXPECT_EQ(set.GetWeightedIndex(1.5f), 1u);
  EXPECT_EQ(set.GetWeightedIndex(99), 2u);
  // An index out of range removes nothing, so two of the three items are left after both calls.
  set.DelNode(7);
  set.DelNode(0);
  EXPECT_EQ(set.items.size(), 2u);
}

}  // namespace
}  // namespace Game::Logic::OfflineBattle
