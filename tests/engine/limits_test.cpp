#include <functional>
#include <limits>

#include "engine/animation/animation.h"
#include "engine/animation/tween.h"
#include "engine/clock.h"
#include "engine/device/screen.h"
#include "engine/graphics/renderer.h"
#include "engine/navigation/navigation.h"
#include "engine/physics/joint.h"
#include "engine/physics/joint_2d.h"
#include "engine/physics/physics.h"
#include "engine/physics/physics_2d.h"
#include "engine/scene/operations.h"
#include "tests/support/world.h"

/// Scripts and content may set any number to anything, and handlers may do what they like.
namespace engine {
namespace {

constexpr float kNan = std::numeric_limits<float>::quiet_NaN(), kInfinity = std::numeric_limits<float>::infinity();
constexpr float kDays = 20 * 86400;

class Limits : public support::World {
 protected:
  ~Limits() override { Clock::timeScale = 1; }
};

TEST_F(Limits, ABodyFallsAgainOnceItsNumbersMakeSense) {
  const std::pair<const char*, std::function<void(Body&)>> faults[] = {
      {"place",
       [](Body& body) {
         body.transform().localPosition = {kInfinity, 0, 0};
       }},
      {"no place",
       [](Body& body) {
         body.transform().localPosition = {0, kNan, 0};
       }},
      {"rotation",
       [](Body& body) {
         body.transform().localRotation = {kInfinity, 0, 0, 1};
       }},
      {"scale",
       [](Body& body) {
         body.transform().localScale = {kInfinity, 1, 1};
       }},
      {"size",
       [](Body& body) {
         body.object().Get<Collider>()->size = {kNan, 1e30f, 1};
       }},
      {"speed",
       [](Body& body) {
         body.velocity = {0, 1e30f, 0};
       }},
      {"spin",
       [](Body& body) {
         body.spin = {kInfinity, 0, 0};
       }},
      {"mass", [](Body& body) { body.mass = kInfinity; }},
      {"force",
       [](Body& body) {
         body.AddForce({kInfinity, 0, 0});
       }},
      {"push",
       [](Body& body) {
         body.AddForce({0, kNan, 0}, ForceMode::Impulse);
       }},
  };
  for (const auto& [what, spoil] : faults) {
    SCOPED_TRACE(what);
    Body& body = Scene::Create("body").Add<Body>();
    Collider& collider = body.object().Add<Collider>();
    Frames(1, 0.02f);
    spoil(body);
    Frames(5, 0.02f);
    body.transform().localPosition = {0, 5, 0};
    body.transform().localRotation = {};
    body.transform().localScale = collider.size = kOne;
    body.velocity = body.spin = {};
    body.mass = 1;
    Frames(20, 0.02f);
    EXPECT_NEAR(body.transform().localPosition.y, 4.2f, 0.1f);
    body.object().DestroyNow();
  }
}

TEST_F(Limits, ThingsMeetOnAnyLayer) {
  for (const int layer : {-1, 40}) {
    SceneObject* things[4];  // two that fill space and two flat ones, each pair too close
    for (int i = 0; i < 4; ++i) {
      things[i] = &Scene::Create("thing");
      things[i]->layer = layer;
      things[i]->transform().localPosition.x = i % 2 ? 0.5f : 0;
      if (i < 2) {
        things[i]->Add<Body>().gravity = false;
        things[i]->Add<Collider>();
      } else {
        things[i]->Add<Body2D>().gravityScale = 0;
        things[i]->Add<Collider2D>();
      }
    }
    Frames(20, 0.02f);
    for (const int i : {0, 2}) {
      EXPECT_GT(Distance(things[i]->transform().localPosition, things[i + 1]->transform().localPosition), 0.6f);
    }
    for (SceneObject* const thing : things) thing->DestroyNow();
  }
}

TEST_F(Limits, AFlatJointHoldsWhatHasNoSize) {
  Body2D& body = Scene::Create("body").Add<Body2D>();
  body.object().Add<Joint2D>();
  body.transform().localScale = {kInfinity, kNan, 1};
  Frames(5, 0.02f);
  EXPECT_NEAR(body.transform().localPosition.y, 0, 0.1f);
}

TEST_F(Limits, WalkersAskForAnyPlaceOnAnyGround) {
  SceneObject& ground = Scene::Create("ground");
  Mesh square;
  square.Change().AddQuad({-0.5f, -0.5f, 1, 1});
  ground.Add<Renderer>().mesh = &square;
  ground.Add<NavSurface>();
  ground.transform().SetEulerAngles({90, 0, 0});
  ground.transform().localScale = {1.5e5f, 1.5e5f, 1};
  NavAgent& walker = Scene::Create("walker").Add<NavAgent>();
  EXPECT_TRUE(walker.SetDestination({10, 0, 10}));
  walker.SetDestination({7e4f, 0, 7e4f});  // in a moment, whatever it finds
}

TEST_F(Limits, FlatBodiesTakeAnyShapeAndMass) {
  struct Case {
    float side, away, mass;
  };
  for (const Case each : {Case{0.1f, 1000, 1}, {0.01f, 10, 1}, {kNan, 0, 1}, {1, kInfinity, 1}, {1, 0, kInfinity}}) {
    SCOPED_TRACE(std::to_string(each.side) + " " + std::to_string(each.away) + " " + std::to_string(each.mass));
    Body2D& body = Scene::Create("body").Add<Body2D>();
    Collider2D& collider = body.object().Add<Collider2D>();
    collider.size = {each.side, each.side};
    collider.offset = {each.away, 0};
    body.mass = each.mass;
    Frames(20, 0.02f);
    EXPECT_LT(body.transform().localPosition.y, -0.5f);
    body.object().DestroyNow();
  }
}

TEST_F(Limits, FlatThingsStandAnywhere) {
  using Shape = Collider2D::Shape;
  for (const Shape shape : {Shape::Box, Shape::Circle, Shape::Capsule, Shape::Polygon, Shape::Edge}) {
    for (const float away : {0.0f, 1e3f, 1e5f, 1e9f}) {
      for (const float size : {0.0f, 0.004f, 0.02f, 3.0f}) {
        SCOPED_TRACE(std::to_string(static_cast<int>(shape)) + " " + std::to_string(away) + " " + std::to_string(size));
        Collider2D& collider = Scene::Create("thing").Add<Collider2D>();
        collider.transform().localPosition = {away, -away, 0};
        collider.transform().SetLocalEulerAngles({0, 0, 30});
        collider.shape = shape;
        collider.size = {size, 2 * size};
        collider.radius = size;
        collider.points = {{-size, 0}, {0, -size}, {size, size / 2}};
        const auto hit = Physics2D::Cast({away, -away}, {}, 0);
        if (size > 1 && away < 1e6f && shape != Shape::Edge) {
          EXPECT_TRUE(hit);
        }
        collider.object().DestroyNow();
        EXPECT_FALSE(Physics2D::Cast({away, -away}, {}, 0));
      }
    }
  }
}

TEST_F(Limits, JointsThatHoldNothingDoNotBreak) {
  for (int i = 0; i < 50; ++i) {
    Body& body = Scene::Create("anchor").Add<Body>();
    body.kinematic = true;
    body.object().Add<Joint>().breakForce = 10;
  }
  Frames(3, 0.02f);
  EXPECT_EQ(Joint::all().size(), 50u);
}

struct Juggler final : Component {
  AnimationClip clips[10];
  int calls = 0;
  void Juggle() {
    auto& animation = *object().Get<Animation>();
    for (AnimationClip& clip : clips) animation.Add(clip, "clip " + std::to_string(++calls));
    animation.Remove("turn");
  }
};

TEST_F(Limits, AClipsEventMayChangeTheClipsThatPlay) {
  Operations::Add<&Juggler::Juggle>();
  AnimationClip turn;
  turn.wrap = Wrap::Loop;
  turn.curves = {{"", "position.x", {{0, 0}, {1, 1}}}};
  turn.events = {{0.1f, "Juggle"}, {0.2f, "Juggle"}};
  SceneObject& figure = Scene::Create("figure");
  const Juggler& juggler = figure.Add<Juggler>();
  figure.Add<Animation>().Add(turn, "turn");
  Frames(3, 0.25f);
  EXPECT_EQ(juggler.calls, 20);
  EXPECT_EQ(figure.Get<Animation>()->states().size(), 20u);
}

TEST_F(Limits, WhatLoopsGoesOnAtAnySpeedAndForDays) {
  AnimationClip turn;
  turn.wrap = Wrap::Loop;
  turn.curves = {{"", "position.x", {{0, 0, 1, 1}, {1, 1, 1, 1}}}};
  turn.events = {{0.5f, "nobody hears this"}};
  SceneObject& figure = Scene::Create("figure");
  Animation& animation = figure.Add<Animation>();
  animation.Add(turn, "turn");
  float shown = 0;
  Tweens::Run(figure, {.seconds = 1, .rounds = 0}, [&](float t) { shown = t; });
  Frames(1, 0.01f);
  AnimationState& state = *animation.Find("turn");
  for (const float speed : {kInfinity, -kInfinity, kNan, 1e12f}) {
    state.speed = speed;
    Frames(2, 0.01f);
  }
  state.speed = 1;
  state.time = kDays;
  Frames(1, kDays);
  const float from = figure.transform().localPosition.x, begun = shown;
  Frames(25, 0.01f);
  const auto moved = [](float before, float now) { return now - before + (now < before ? 1.0f : 0.0f); };
  EXPECT_NEAR(moved(from, figure.transform().localPosition.x), 0.25f, 0.01f);
  EXPECT_NEAR(moved(begun, shown), 0.25f, 0.01f);
}

TEST_F(Limits, TimeGoesForward) {
  for (const float scale : {kNan, -1.0f, kInfinity}) {
    const float before = Clock::time();
    Clock::timeScale = scale;
    Frames(1, 0.1f);
    EXPECT_GE(Clock::time(), before);
    EXPECT_LE(Clock::time(), before + 11);
  }
}

TEST_F(Limits, AScreenHasASizeThatCanBeDrawn) {
  for (const auto& [asked, given] :
       {std::pair(std::pair(5120, 1440), std::pair(4096, 1152)), {{0, -5}, {1, 1}}, {{1920, 1080}, {1920, 1080}}}) {
    Screen::SetResolution(asked.first, asked.second, false);
    EXPECT_EQ(std::pair(Screen::width, Screen::height), given);
  }
}

}  // namespace
}  // namespace engine
