/*
 * Runs bodies, colliders, joints, a vehicle, a character controller and a rope, in 3D and 2D,
 * through short simulations and compares the outcome with values that follow from their sizes and
 * speeds. A test builds its objects with the fixture's helpers, advances time in equal frames and
 * reads back transforms, velocities, query results or the contacts that a listener wrote down as
 * text. Some tests query right after writing to a component, with no step between, as queries have
 * to see such writes.
 */
#include "engine/physics/physics.h"
#include "engine/physics/character_controller.h"
#include "engine/physics/joint.h"
#include "engine/physics/joint_2d.h"
#include "engine/physics/physics_2d.h"
#include "engine/physics/rope.h"
#include "engine/physics/vehicle.h"
#include "tests/support/world.h"

namespace engine {
namespace {

// The ignored layer pairs belong to static classes and outlive a test, so the destructor lets
// layers 3 and 4 meet again, even after a failed assertion has cut a test short.
class PhysicsTest : public support::World {
 protected:
  ~PhysicsTest() override {
    Physics::IgnoreLayers(3, 4, false);
    Physics2D::IgnoreLayers(3, 4, false);
  }
  // One frame is one physics step here, so 50 steps make one second.
  static void Steps(int count) { Frames(count, 0.02f); }

  // The object has no parent, so its local position is its world position. Sizes are full lengths:
  // a ground 1 high at y = -0.5 has its top at 0.
  static Collider& Add(const char* name, Vector3 place, Vector3 size = kOne) {
    SceneObject& object = Scene::Create(name);
    object.transform().localPosition = place;
    Collider& collider = object.Add<Collider>();
    collider.size = size;
    return collider;
  }
  static Collider2D& AddFlat(const char* name, Vector2 place, Vector2 size = {1, 1}) {
    SceneObject& object = Scene::Create(name);
    object.transform().localPosition = {place.x, place.y, 0};
    Collider2D& collider = object.Add<Collider2D>();
    collider.size = size;
    return collider;
  }
};

// Notes 3D and 2D contacts alike: "+name" for a beginning, "-name" for an end, and a "?" behind it
// for a trigger, so "+left?" is the start of an overlap with the trigger left.
struct Ear final : Component, ContactListener, ContactListener2D, JointListener {
  std::vector<std::string> heard;
  // Runs inside the contact callback, so a test can change the scene while contacts are being
  // delivered.
  std::function<void()> then;

  void OnContact(const Contact& contact) override {
    Hear(static_cast<int>(contact.phase), contact.trigger, contact.other ? contact.other->object().name : "?");
  }
  void OnContact(const Contact2D& contact) override {
    Hear(static_cast<int>(contact.phase), contact.trigger, contact.other ? contact.other->object().name : "?");
  }
  void OnJointBreak(float) override { heard.push_back("snap"); }

 private:
  void Hear(int phase, bool trigger, const std::string& name) {
    if (phase == 1) return;  // it stays
    heard.push_back((phase == 0 ? "+" : "-") + name + (trigger ? "?" : ""));
    if (then) then();
  }
};

// The legs are centred 0.5 below the table and 1 high, so their feet are 1 below it and it comes
// to rest at y = 1.
TEST_F(PhysicsTest, ABodyMovesAllCollidersBelowIt) {
  Add("ground", {0, -0.5f, 0}, {20, 1, 20});
  SceneObject& table = Scene::Create("table");
  table.transform().localPosition = {0, 3, 0};
  Body& body = table.Add<Body>();
  for (const float side : {-1.0f, 1.0f}) {
    SceneObject& leg = table.AddChild("leg");
    leg.transform().localPosition = {side, -0.5f, 0};
    leg.Add<Collider>().size = {0.2f, 1, 2};
  }
  Ear& ear = table.Add<Ear>();
  Steps(120);
  EXPECT_NEAR(table.transform().localPosition.y, 1, 0.05f);
  EXPECT_LT(Angle(table.transform().localRotation, {}), 2);
  EXPECT_EQ(ear.heard, (std::vector<std::string>{"+ground", "+ground"}));  // with each leg
  // The leg has no body of its own, so the hit names the leg's collider but the table's body.
  const auto hit = Physics::Cast({1, 5, 0}, -kUp);
  ASSERT_TRUE(hit);
  EXPECT_EQ(hit->collider->object().name, "leg");
  EXPECT_EQ(hit->collider->body(), &body);
  EXPECT_NEAR(hit->collider->bounds().extents.z, 1, 0.1f);
}

// A new layer must not look like a parting and a new touch, so the list stays as it was. A switch
// to trigger does change the kind of contact: the old one ends before the new one begins.
TEST_F(PhysicsTest, ContactsOutliveTheShapesThatTheLibraryKnows) {
  Collider& ground = Add("ground", {0, -0.5f, 0}, {20, 1, 20});
  SceneObject& crate = Add("crate", {0, 0.5f, 0}).object();
  crate.Add<Body>();
  const Ear& ear = crate.Add<Ear>();
  Steps(10);
  ground.object().layer = 3;  // which takes a new one
  Steps(1);
  EXPECT_EQ(ear.heard, std::vector<std::string>{"+ground"});
  ground.trigger = true;
  Steps(1);
  EXPECT_EQ(ear.heard, (std::vector<std::string>{"+ground", "-ground", "+ground?"}));
}

TEST_F(PhysicsTest, ForcesActAsTheirKindSays) {
  // Mass 2 tells the kinds apart, so it is set before the push. Without colliders the bodies can
  // share the origin undisturbed.
  const auto push = [](ForceMode mode) {
    Body& body = Scene::Create("body").Add<Body>();
    body.gravity = false;
    body.mass = 2;
    body.AddForce({4, 0, 0}, mode);
    return &body;
  };
  const Body *force = push(ForceMode::Force), *impulse = push(ForceMode::Impulse);
  const Body *change = push(ForceMode::VelocityChange), *acceleration = push(ForceMode::Acceleration);
  Body& carried = *push(ForceMode::VelocityChange);
  carried.MovePosition({0, 1, 0});
  Steps(2);
  // Two steps have run, but the force acts in one only: 4 / 2 * 0.02 = 0.04. The impulse gives 4 /
  // 2 = 2, the velocity change 4 whatever the mass, the acceleration 4 * 0.02 = 0.08.
  EXPECT_NEAR(force->velocity.x, 0.04f, 1e-4f);
  EXPECT_NEAR(impulse->velocity.x, 2, 1e-4f);
  EXPECT_NEAR(change->velocity.x, 4, 1e-4f);
  EXPECT_NEAR(acceleration->velocity.x, 0.08f, 1e-4f);
  EXPECT_NEAR(carried.transform().localPosition.y, 1, 1e-3f);
  EXPECT_NEAR(carried.velocity.x, 4, 1e-3f);
}

TEST_F(PhysicsTest, LayersCanIgnoreEachOther) {
  Add("ground", {0, 0, 0}, {20, 1, 20}).object().layer = 3;
  Collider& ball = Add("ball", {0, 1, 0});
  ball.object().layer = 4;
  ball.object().Add<Body>();
  Physics::IgnoreLayers(3, 4);
  Steps(50);
  EXPECT_LT(ball.transform().localPosition.y, -2);
  EXPECT_FALSE(Physics::Cast({0, 5, 0}, -kUp, 100, 1u << 4 | 1u << 5) && Physics::Cast({0, 5, 0}, -kUp, 100, 1u << 5));
  EXPECT_THROW(Physics::IgnoreLayers(32, 0), std::out_of_range);
}

TEST_F(PhysicsTest, SweepsAndOverlapsSeeShapes) {
  Collider& ball = Add("ball", {5, 0, 0});
  ball.shape = Collider::Shape::Ball;
  Add("box", {10, 0, 0});
  // The sweep ends where the surfaces meet, not the centres: 5 - 0.5 - 0.5 = 4 for the ball and 10
  // - 0.5 - 0.5 = 9 for the box.
  const auto hits = Physics::SweepBall({}, 0.5f, kRight);
  ASSERT_EQ(hits.size(), 2u);
  EXPECT_NEAR(hits[0].distance, 4, 0.02f);
  EXPECT_NEAR(hits[1].distance, 9, 0.02f);
  EXPECT_EQ(Physics::SweepBox({0, 0.9f, 0}, kOne, {}, kRight).size(), 2u);
  EXPECT_EQ(Physics::OverlapBall({5, 0.9f, 0}, 0.5f).size(), 1u);
  // The nearest edge is 0.4 off the ball's centre in both y and z, so it is 0.57 away, beyond the
  // radius of 0.5. A cube in the ball's place would be hit.
  EXPECT_TRUE(Physics::OverlapBox({5, 0.9f, 0.9f}, kOne, {}).empty());  // the ball's corner is round
  EXPECT_FALSE(ball.Cast({10, 5, 0}, -kUp));
  EXPECT_TRUE(ball.Cast({5, 5, 0}, -kUp));
  ball.SetEnabled(false);
  EXPECT_EQ(Physics::CastAll({}, kRight).size(), 1u);
}

TEST_F(PhysicsTest, CastsFindWhatIsBackWhereTheLastOneSawIt) {
  Collider& ball = Add("ball", {5, 0, 0});
  ball.object().Add<Body>().gravity = false;
  EXPECT_TRUE(Physics::Cast({5, 5, 0}, -kUp));
  ball.transform().localPosition.x = 9;
  Steps(1);
  // The last step told the library x = 9. A check against what the first cast saw, also 5, would
  // miss this write and leave the shape at 9.
  ball.transform().localPosition.x = 5;
  EXPECT_TRUE(Physics::Cast({5, 5, 0}, -kUp));
  EXPECT_FALSE(Physics::Cast({9, 5, 0}, -kUp));
}

TEST_F(PhysicsTest, JointsHoldUntilTheyBreak) {
  Collider& post = Add("post", {0, 5, 0});
  Collider& arm = Add("arm", {1.5f, 5, 0}, {2, 0.2f, 0.2f});
  arm.object().Add<Body>();
  HingeJoint& hinge = arm.object().Add<HingeJoint>();
  // The arm's left end, at 1.5 - 1 = 0.5 in the world. No body is connected, so the arm is held to
  // that fixed point.
  hinge.anchor = {-1, 0, 0};
  post.SetEnabled(false);
  Steps(200);
  EXPECT_NEAR(Distance(arm.transform().localPosition, {0.5f, 5, 0}), 1, 0.05f);  // it swings about its end
  EXPECT_NEAR(arm.transform().localPosition.z, 0, 0.01f);
  EXPECT_GT(hinge.currentForce().Length(), 1);
  Ear& ear = arm.object().Add<Ear>();
  hinge.breakForce = 0.1f;
  Steps(100);
  EXPECT_EQ(ear.heard, std::vector<std::string>{"snap"});
  EXPECT_FALSE(arm.object().Get<HingeJoint>());
  EXPECT_LT(arm.transform().localPosition.y, 0);
}

TEST_F(PhysicsTest, JointsHoldOnToWhatIsActiveAgain) {
  Body& load = Add("load", {0, 0, 0}).object().Add<Body>();
  Body& carrier = Add("carrier", {3, 0, 0}).object().Add<Body>();
  load.object().Add<FixedJoint>().connected = &carrier;
  Body2D& flatLoad = AddFlat("load", {0, 0}).object().Add<Body2D>();
  Body2D& flatCarrier = AddFlat("carrier", {3, 0}).object().Add<Body2D>();
  Joint2D& joint = flatLoad.object().Add<Joint2D>();
  joint.settings.kind = Joint2D::Kind::Fixed;
  joint.connected = &flatCarrier;
  // The inactive round has to come first: the load must keep its height while its carrier is away
  // and fall with it once the carrier is back. Having fallen, it would stay below -1.
  for (const bool active : {false, true}) {
    carrier.object().SetActive(active);
    flatCarrier.object().SetActive(active);
    Steps(25);
    EXPECT_EQ(load.transform().localPosition.y < -1, active);
    EXPECT_EQ(flatLoad.transform().localPosition.y < -1, active);
  }
}

TEST_F(PhysicsTest, JointsHoldWhatGrowsWhereItWas) {
  Collider& plank = Add("plank", {0, 5, 0}, {2, 0.2f, 1});
  plank.object().Add<Body>();
  plank.object().Add<FixedJoint>().anchor = {-1, 0, 0};
  Steps(50);
  const float hanging = plank.transform().position().y;
  for (int i = 0; i < 100; ++i) {
    // The scale creeps from 1 to 1.245, drops back at i = 50 and climbs again, ending at 1 + 0.005
    // * 49. The shape changes while the joint holds, and the height must not drift.
    plank.transform().localScale.x = 1 + 0.005f * static_cast<float>(i % 50);
    Steps(1);
  }
  EXPECT_NEAR(plank.transform().position().y, hanging, 0.02f);
  EXPECT_NEAR(plank.bounds().extents.x, 1.245f, 0.02f);
}

TEST_F(PhysicsTest, AVehicleKeepsToItsSpringsAndLetsGoOfThemWithItsBody) {
  Add("ground", {0, -0.5f, 0}, {200, 1, 200});
  Collider& hull = Add("cart", {0, 0.5f, 0}, {1, 0.3f, 2});
  // Lifts the hull's underside to 0.4 - 0.15 = 0.25 above the cart's origin, so that the wheels
  // carry the cart and not the hull.
  hull.center.y = 0.4f;
  Body& body = hull.object().Add<Body>();
  Vehicle& cart = hull.object().Add<Vehicle>();
  for (const float x : {-0.6f, 0.6f}) {
    for (const float z : {-0.8f, 0.8f}) cart.wheels.push_back({{x, 0.3f, z}, 0.3f, z > 0, true, nullptr});
  }
  Steps(100);
  EXPECT_EQ(cart.wheelsOnGround(), 4);
  EXPECT_NEAR(cart.transform().position().y, 0, 0.1f);
  cart.accelInput = 1;
  Steps(50);
  // After one second at full input the speed equals the acceleration in number.
  EXPECT_NEAR(cart.velMag(), cart.acceleration, 1);
  EXPECT_GT(cart.transform().position().z, 1);
  // A kinematic body lets go of its wheels. Dynamic again, and with a hull of a new size, the cart
  // has to find the ground with all four.
  body.kinematic = true;
  Steps(1);
  EXPECT_EQ(cart.wheelsOnGround(), 0);
  body.kinematic = false;
  hull.size.x = 1.2f;
  Steps(60);
  EXPECT_EQ(cart.wheelsOnGround(), 4);
  hull.object().DestroyNow();
  Steps(2);
}

TEST_F(PhysicsTest, ACharacterWalksUpStepsButNotThroughWalls) {
  Add("ground", {0, -0.5f, 0}, {40, 1, 40});
  Add("step", {3, 0, 0}, {2, 0.4f, 4});
  Add("wall", {6, 1, 0}, {1, 4, 4});
  SceneObject& person = Scene::Create("person");
  person.transform().localPosition = {0, 1.2f, 0};
  CharacterController& controller = person.Add<CharacterController>();
  // Move acts at once, without physics steps. The fall of 1 from y = 1.2 is cut short at 1, so the
  // feet are 1 below the object's position.
  EXPECT_TRUE(controller.Move({0, -1, 0}) & CharacterController::kBelow);
  EXPECT_TRUE(controller.isGrounded());
  EXPECT_NEAR(person.transform().localPosition.y, 1, 0.05f);
  int touched = 0;
  float highest = 0;
  for (int i = 0; i < 100; ++i) {
    // The downward part keeps the character on the ground. Without the wall, 100 moves of 0.1
    // would take it to x = 10.
    touched |= controller.Move({0.1f, -0.1f, 0});
    highest = std::max(highest, person.transform().localPosition.y);
  }
  // The step's top is 0.2 above the ground, hence 1 + 0.2. The wall's face is at 5.5, and the
  // character's radius of about 0.5 stops it at 5.
  EXPECT_NEAR(highest, 1.2f, 0.1f);
  EXPECT_NEAR(person.transform().localPosition.x, 5, 0.05f);
  EXPECT_TRUE(touched & CharacterController::kSides);
}

TEST_F(PhysicsTest, FlatBodiesFallOnShapesOfEveryKind) {
  using Shape = Collider2D::Shape;
  struct Case {
    Shape shape;
    float top;  // where a ball of radius 0.5 comes to rest
  };
  float x = 0;
  std::vector<std::pair<Collider2D*, float>> balls;
  for (const Case& each : {Case{Shape::Box, 0.5f},
                           {Shape::Circle, 1},
                           {Shape::Capsule, 0.5f},
                           {Shape::Polygon, 0.2f},
                           {Shape::Edge, 0.3f}}) {
    Collider2D& ground = AddFlat("ground", {x, 0}, {4, 1});
    ground.shape = each.shape;
    ground.radius = 1;
    // A bowl: not convex. For the line, its first two corners are enough.
    if (each.shape == Shape::Polygon) {
      // The floor is at 0.2 between rims at 2. Filled up to its convex hull, the bowl would stop
      // the ball at 2.5 instead of 0.7.
      ground.points = {{-2, -1}, {2, -1}, {2, 2}, {1, 2}, {1, 0.2f}, {-1, 0.2f}, {-1, 2}, {-2, 2}};
    }
    if (each.shape == Shape::Edge) ground.points = {{-2, 0.3f}, {2, 0.3f}};
    Collider2D& ball = AddFlat("ball", {x, 3});
    ball.shape = Shape::Circle;
    ball.object().Add<Body2D>();
    balls.emplace_back(&ball, each.top + 0.5f);
    x += 10;
  }
  Steps(150);
  for (const auto& [ball, height] : balls) {
    EXPECT_NEAR(ball->transform().localPosition.y, height, 0.03f) << ball->transform().localPosition.x;
  }
  EXPECT_TRUE(balls[0].first->body()->asleep());
  // Writing the position is enough to wake the body, with no step between.
  balls[0].first->transform().localPosition.y = 3;
  EXPECT_FALSE(balls[0].first->body()->asleep());
}

TEST_F(PhysicsTest, FlatBodiesAreWhereAndAsLargeAsGameCodeSays) {
  SceneObject& cart = Scene::Create("cart");
  Collider2D& ball = AddFlat("ball", {});
  ball.shape = Collider2D::Shape::Circle;
  ball.transform().SetParent(&cart.transform());
  Body2D& body = ball.object().Add<Body2D>();
  body.gravityScale = 0;
  const auto place = [&] { return ball.transform().position(); };
  for (int i = 0; i < 2; ++i) {  // to where it was when the library was last told
    ball.transform().localPosition = {};
    body.velocity = {5, 0};
    Steps(10);
    EXPECT_NEAR(place().x, 1, 0.01f);
  }
  // Moving the parent carries the ball along without stopping it: x goes on from 1 to 2 while y
  // becomes 7.
  cart.transform().localPosition = {0, 7, 0};
  Steps(10);
  EXPECT_NEAR(place().x, 2, 0.01f);
  EXPECT_NEAR(place().y, 7, 0.01f);
  cart.transform().localScale = kOne * 4;
  // The radius is now 0.5 * 4 = 2, so the ball's top is at 9 and the ray from 17 runs 8. The scale
  // also shifts the ball sideways, so x is read afresh.
  EXPECT_NEAR(Physics2D::Cast({place().x, 17}, {0, -1})->distance, 8, 0.01f);
}

TEST_F(PhysicsTest, OnlyKinematicFlatBodiesGoWithTheOneAboveThem) {
  Body2D& wheel = AddFlat("wheel", {}).object().Add<Body2D>();
  wheel.gravityScale = 0;
  wheel.spin = 90;
  for (const bool isKinematic : {false, true}) {
    Collider2D& rider = AddFlat("rider", {5, 0});
    rider.offset = {3, 0};
    rider.transform().SetParent(&wheel.transform());
    Body2D& body = rider.object().Add<Body2D>();
    body.gravityScale = 0;
    body.kinematic = isKinematic;
    const auto angle = [](const Body2D& of) { return of.transform().rotation().EulerAngles().z; };
    const float from = angle(wheel);
    Steps(50);
    // In one second the wheel turns by 90 degrees; a kinematic rider turns with it, a dynamic one
    // keeps its angle. The remainder folds the difference into -180 to 180, so that 359 and 0
    // count as close.
    EXPECT_NEAR(std::remainder(angle(body) - (isKinematic ? angle(wheel) - from : 0), 360), 0, 2);
    const Vector3 middle = rider.transform().ToWorld({3, 0, 0});
    EXPECT_EQ(Physics2D::CastAll({middle.x, middle.y}, {}, 0).size(), 1u);
    rider.object().DestroyNow();
  }
}

TEST_F(PhysicsTest, FlatContactsOfOneStepAllArriveAndTriggersSwitch) {
  Collider2D& left = AddFlat("left", {-0.5f, 0});
  AddFlat("right", {0.5f, 0});
  Collider2D& ball = AddFlat("ball", {0, 1.1f}, {1.5f, 1});
  ball.object().Add<Body2D>().freezeRotation = true;
  Ear& ear = ball.object().Add<Ear>();
  // Switches the ball off at the first contact. The one with the other box comes from the same
  // step and has to arrive all the same, hence two entries.
  ear.then = [&] { ball.object().SetActive(false); };
  Steps(30);
  EXPECT_EQ(ear.heard.size(), 2u);
  ear.then = nullptr;
  ear.heard.clear();
  ball.object().SetActive(true);
  Steps(30);
  ear.heard.clear();
  left.trigger = true;
  Steps(1);
  EXPECT_EQ(ear.heard, (std::vector<std::string>{"-left", "+left?"}));
}

TEST_F(PhysicsTest, WhoHitsSeveralPartsOfAFlatShapeHearsItOnce) {
  Collider2D& ball = AddFlat("ball", {0.5f, 0.95f});
  ball.shape = Collider2D::Shape::Circle;
  ball.object().Add<Body2D>().gravityScale = 0;
  const Ear& ear = ball.object().Add<Ear>();
  Steps(1);
  // The ball's underside is at 0.45 and the log's top at 0.5, so they overlap at once. Touching
  // both the straight part and the round end must count as one contact.
  AddFlat("log", {}, {2, 1}).shape = Collider2D::Shape::Capsule;  // its round end begins below the ball
  Steps(1);
  EXPECT_EQ(ear.heard, std::vector<std::string>{"+log"});
}

TEST_F(PhysicsTest, FlatQueriesFindWhatIsThere) {
  Collider2D& box = AddFlat("box", {5, 0});
  Collider2D& ball = AddFlat("ball", {10, 0});
  ball.shape = Collider2D::Shape::Circle;
  ball.object().layer = 7;
  EXPECT_EQ(Physics2D::CastAll({}, {1, 0}).size(), 2u);
  EXPECT_EQ(Physics2D::Cast({}, {1, 0}, 100, 1u << 7)->collider.get(), &ball);
  EXPECT_EQ(Physics2D::Cast({5, 0.4f}, {}, 0)->collider.get(), &box);  // a point
  EXPECT_FALSE(Physics2D::Cast({5, 0.6f}, {}, 0));
  const auto hits = Physics2D::SweepCircle({}, 0.5f, {1, 0});
  ASSERT_EQ(hits.size(), 2u);
  EXPECT_NEAR(hits[0].distance, 4, 0.02f);
  EXPECT_NEAR(hits[1].center.x, 9, 0.02f);
  EXPECT_NEAR(hits[0].normal.x, -1, 0.01f);
}

TEST_F(PhysicsTest, FlatQueriesSeeWhatHasBeenWrittenSinceTheLastOne) {
  const Quaternion upright = Quaternion::AngleAxis(90, kForward);
  // Each write takes the box off the point (5.8, 20). The box covers x from 4 to 6; at half its
  // width, upright or as a circle it ends at 5.5.
  const std::function<void(Collider2D&, Transform&)> writes[] = {
      [](Collider2D&, Transform& place) { place.localPosition.x = 9; },
      [](Collider2D&, Transform& place) { place.localScale.x = 0.5f; },
      [&](Collider2D&, Transform& place) { place.localRotation = upright; },
      [](Collider2D&, Transform& place) { place.parent()->localPosition.y = 3; },
      [&](Collider2D&, Transform& place) { place.parent()->localRotation = upright; },
      [](Collider2D&, Transform& place) { place.SetParent(nullptr, false); },
      [](Collider2D& box, Transform&) { box.shape = Collider2D::Shape::Circle; },
      [](Collider2D& box, Transform&) { box.offset.y = 2; },
      [](Collider2D& box, Transform&) { box.size.x = 1; },
  };
  // Even rounds have no body, odd ones a kinematic one: i = 5 is the third write with a body.
  for (std::size_t i = 0; i < 2 * std::size(writes); ++i) {
    SCOPED_TRACE(i);
    SceneObject& shelf = Scene::Create("shelf");
    Collider2D& box = AddFlat("box", {5, 0}, {2, 1});
    if (i % 2) box.object().Add<Body2D>().kinematic = true;
    box.transform().SetParent(&shelf.transform());
    shelf.transform().localPosition = {0, 20, 0};
    const auto isThere = [] { return Physics2D::Cast({5.8f, 20}, {}, 0).has_value(); };
    // This query makes the library take in the box as it is; without it the next one would have
    // nothing outdated to notice.
    EXPECT_TRUE(isThere());
    writes[i / 2](box, box.transform());
    EXPECT_FALSE(isThere());
    box.object().DestroyNow();
  }
}

TEST_F(PhysicsTest, FlatJointsAndLayersFollowTheirSettings) {
  Collider2D& plank = AddFlat("plank", {1, 0}, {2, 0.2f});
  Body2D& body = plank.object().Add<Body2D>();
  Joint2D& hinge = plank.object().Add<Joint2D>();
  hinge.settings.anchor = {-1, 0};
  Steps(100);
  EXPECT_NEAR((Vector2{plank.transform().localPosition.x, plank.transform().localPosition.y}).Length(), 1, 0.02f);
  hinge.SetEnabled(false);
  AddFlat("ground", {0, -10}, {50, 1}).object().layer = 3;
  plank.object().layer = 4;
  Steps(150);
  // The ground reaches from -9.5 down to -10.5, so the plank lies above -10 while the layers meet
  // and drops below -10.5 once they don't.
  EXPECT_GT(plank.transform().localPosition.y, -10);
  Physics2D::IgnoreLayers(3, 4);
  Steps(50);
  EXPECT_LT(plank.transform().localPosition.y, -10.5f);
  body.simulated = false;
  const float height = plank.transform().localPosition.y;
  Steps(10);
  EXPECT_EQ(plank.transform().localPosition.y, height);
}

TEST_F(PhysicsTest, ARopeHangsTouchesAndTears) {
  Collider& ball = Add("ball", {0, -2, 0}, kOne * 2);
  ball.shape = Collider::Shape::Ball;
  Transform &left = Scene::Create("left").transform(), &right = Scene::Create("right").transform();
  Rope& rope = Scene::Create("rope").Add<Rope>();
  rope.Build({{-3, 0, 0}, {3, 0, 0}});
  EXPECT_NEAR(rope.restLength(), 6, 1e-3f);
  rope.Attach(0, &left);
  rope.Attach(rope.lastWeight(), &right);
  // Hanging in a V, a length of 8 over a span of 6 would sag by sqrt(4 * 4 - 3 * 3) = 2.6: enough
  // to reach the ball's top at -1, but not the ground's at -5.5.
  rope.SetLength(8);
  const Collider& ground = Add("ground", {0, -6, 0}, {20, 1, 20});
  int touches = 0, fallen = 0;
  // Touches of the ground are counted apart, since the hanging rope can't reach it: one would mean
  // that reeled-in weights had dropped.
  rope.touched.Add(Delegate<const std::vector<Rope::Touch>&>::While(&rope, [&](const std::vector<Rope::Touch>& all) {
    for (const Rope::Touch& touch : all) ++(touch.collider.get() == &ground ? fallen : touches);
  }));
  Steps(150);
  const int half = static_cast<int>(rope.elements().size()) / 2;
  const int middle = rope.elements()[static_cast<std::size_t>(half)].first;
  EXPECT_GT(touches, 0);
  EXPECT_GT(rope.WeightPosition(middle).y, -1.05f);  // it lies on the ball
  EXPECT_LT(Distance(rope.WeightPosition(0), {-3, 0, 0}), 1e-4f);
  rope.SetLength(7);
  Steps(100);
  EXPECT_NEAR(rope.restLength(), 7, 1e-3f);
  EXPECT_EQ(fallen, 0) << "what was reeled in is gone";
  left.localPosition = {0, 1, 0};
  rope.Tear(half);
  Steps(100);
  EXPECT_LT(Distance(rope.WeightPosition(0), {-3, 1, 0}), 1e-4f);
  EXPECT_LT(rope.WeightPosition(middle).y, -1);
}

TEST_F(PhysicsTest, ARopeIsDrawnFromOutside) {
  SceneObject& object = Scene::Create("rope");
  object.Add<Rope>().Build({{0, 0, 0}, {1, 0, 0}, {1, 2, 0}});
  const Renderer& renderer = object.Add<RopeRenderer>();
  Frames(1, 0);
  const Geometry& shape = renderer.mesh->geometry();
  ASSERT_FALSE(shape.parts[0].empty());
  for (std::size_t i = 0; i < shape.parts[0].size(); i += 3) {
    const Vertex &a = shape.vertices[shape.parts[0][i]], &b = shape.vertices[shape.parts[0][i + 1]];
    const Vertex& c = shape.vertices[shape.parts[0][i + 2]];
    // The winding of a triangle decides which way it faces. The cross product of its edges has to
    // agree with the normal, otherwise the rope would show its inside.
    EXPECT_GT(Dot(Cross(b.point - a.point, c.point - a.point), a.normal), 0);
  }
}

}  // namespace
}  // namespace engine
