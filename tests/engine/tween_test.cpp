#include "engine/animation/tween.h"
#include "engine/animation/spline.h"
#include "tests/support/world.h"

namespace engine {
namespace {

using TweenTest = support::World;

TEST_F(TweenTest, RoundsRepeatAsAsked) {
  struct Case {
    Repeat repeat;
    std::vector<float> expected;  // after each half second
  };
  for (const Case& each :
       {Case{Repeat::Restart, {1, 0, 1, 0}}, {Repeat::Yoyo, {1, 2, 1, 0}}, {Repeat::Incremental, {1, 2, 3, 4}}}) {
    Transform& transform = Scene::Create("object").transform();
    Tweens::To(transform, transform.localPosition.x, 2, {.rounds = 0, .repeat = each.repeat});
    for (const float expected : each.expected) {
      Frames(1, 0.5f);
      EXPECT_NEAR(transform.localPosition.x, expected, 1e-5f);
    }
  }
}

TEST_F(TweenTest, SequencesPlayPartsInOrderAndLoop) {
  Transform& transform = Scene::Create("object").transform();
  std::string told;
  Sequence way;
  way.Call([&] { told += "a"; })
      .Add(1, 1, Tweens::Toward<Vector3>(transform.localPosition, {1, 0, 0}))
      .Wait(0.5f)
      .Add(1, 1, Tweens::Toward<Vector3>(transform.localPosition, {1, 2, 0}))
      .Call([&] { told += "b"; });
  const TweenHandle handle = Tweens::Play(transform, way, {.rounds = 2, .whenDone = [&] { told += "!"; }});
  Frames(5, 0.25f);
  EXPECT_EQ(transform.localPosition, (Vector3{1, 0, 0}));
  Frames(3, 0.25f);
  EXPECT_EQ(transform.localPosition, (Vector3{1, 1, 0}));
  Frames(4, 0.25f);  // half a second into the second round
  EXPECT_NEAR(transform.localPosition.x, 0.5f, 1e-5f);
  EXPECT_NEAR(transform.localPosition.y, 0, 1e-5f);
  EXPECT_EQ(told, "aba");
  Frames(20, 0.25f);
  EXPECT_EQ(transform.localPosition, (Vector3{1, 2, 0}));
  EXPECT_EQ(told, "abab!");
  EXPECT_FALSE(Tweens::IsRunning(handle));
}

TEST_F(TweenTest, HandlesKillCompleteAndRewind) {
  Transform& transform = Scene::Create("object").transform();
  int done = 0;
  const auto start = [&] {
    transform.localPosition = {};
    return Tweens::To(transform, transform.localPosition, {4, 0, 0}, {.whenDone = [&] { ++done; }});
  };
  TweenHandle tween = start();
  Frames(1, 0.5f);
  Tweens::Kill(tween);
  Frames(2, 1);
  EXPECT_EQ(transform.localPosition.x, 2);
  EXPECT_EQ(done, 0);
  start();
  Tweens::KillAll(transform, true);
  EXPECT_EQ(transform.localPosition.x, 4);
  EXPECT_EQ(done, 1);
  tween = start();
  Frames(1, 0.5f);
  Tweens::Rewind(tween);
  Frames(2, 1);
  EXPECT_EQ(transform.localPosition.x, 0);
  Tweens::SetPaused(tween, false);
  Tweens::SetWhenDone(tween, nullptr);
  Frames(2, 1);
  EXPECT_EQ(transform.localPosition.x, 4);
  EXPECT_EQ(done, 1);
}

TEST_F(TweenTest, WhoeverComesBackAtOnceComesOnceAFrame) {
  SceneObject& object = Scene::Create("object");
  int calls = 0;
  const std::function<void()> call = [&] {
    if (++calls < 100) Tweens::After(object, 0, call);
  };
  Tweens::After(object, 0, call);
  Frames(3);
  EXPECT_EQ(calls, 3);
}

TEST_F(TweenTest, ShakesAddUpAndLeaveNothingBehind) {
  Transform& transform = Scene::Create("object").transform();
  transform.localPosition = {1, 2, 3};
  float farthest = 0;
  for (int i = 0; i < 2; ++i) Tweens::Run(transform, {}, Tweens::Shake(transform.localPosition, {1, 0, 0}));
  Tweens::Run(transform, {}, Tweens::Punch(transform.localPosition, {0, 1, 0}));
  for (int i = 0; i < 30; ++i) {
    Frames(1, 0.04f);
    farthest = std::max(farthest, Distance(transform.localPosition, {1, 2, 3}));
    EXPECT_EQ(transform.localPosition.z, 3);
  }
  EXPECT_GT(farthest, 0.1f);
  EXPECT_LT(Distance(transform.localPosition, {1, 2, 3}), 1e-5f);
}

TEST_F(TweenTest, PathsAndSplinesKeepAnEvenPace) {
  Transform& transform = Scene::Create("object").transform();
  const std::vector<Vector3> corners{{3, 0, 0}, {3, 1, 0}};
  Tweens::Run(transform, {}, Tweens::Along(transform.localPosition, corners));
  Frames(1, 0.5f);
  EXPECT_LT(Distance(transform.localPosition, {2, 0, 0}), 1e-5f);
  Frames(1, 0.5f);
  EXPECT_EQ(transform.localPosition, corners.back());
  Tweens::Run(transform, {}, Tweens::Jump(transform.localPosition, transform.localPosition, 2));
  Frames(1, 0.5f);
  EXPECT_NEAR(transform.localPosition.y, 3, 1e-5f);

  Spline& spline = Scene::Create("spline").Add<Spline>();
  spline.transform().localPosition = {0, 10, 0};
  EXPECT_EQ(spline.length(), 0);
  spline.AddPoint({{0, 0, 0}, {0.1f, 0, 0}});
  spline.AddPoint({{10, 0, 0}, {5, 0, 0}});  // an uneven curve, yet a straight one
  spline.SetEnabled(false);
  EXPECT_NEAR(spline.length(), 10, 1e-3f);
  EXPECT_LT(Distance(spline.PointAt(0.25f), {2.5f, 10, 0}), 0.01f);
  EXPECT_LT(Distance(spline.TangentAt(0.5f), kRight), 1e-3f);
  spline.points[1].position.x = 20;
  EXPECT_NEAR(spline.length(), 20, 1e-2f);
}

}  // namespace
}  // namespace engine
