/*
 * Steps a small world frame by frame to check camera shakes, tilting by gyroscope, following with
 * an offset and delayed calls. Results are read from positions, animator values and a counter. The
 * gyroscope is a set of statics, so its test writes the readings by hand and puts them back at the
 * end.
 */
#include "engine/device/gyroscope.h"
#include "render/effects/camera_gyro_controller.h"
#include "render/effects/follow_camera.h"
#include "render/effects/shaken_camera.h"
#include "render/effects/swoop_extension.h"
#include "tests/support/world.h"
#include "world/camera/tp_camera.h"

namespace {

using engine::Scene;
using engine::Vector3;
using Game::Common::TPCamera;

using CameraEffects = support::World;

TEST_F(CameraEffects, ShakeAndDieDown) {
  TPCamera& rig = TPCamera::Make();
  // The numbers are the frames, out of 80, in which the object is away from the origin. The
  // remaining frames prove that the shake ends exactly where it began.
  const std::pair<engine::SceneObject*, int> kShaken[] = {{&Scene::Create("camera"), 51}, {&rig.object(), 39}};
  kShaken[0].first->Add<ShakenCamera>();
  kShaken[1].first->Add<ShakenCameraSkill>();
  EXPECT_FALSE(rig.enabled());
  for (const auto& [object, frames] : kShaken) {
    int shaken = 0;
    // The skill's shake is also found as a ShakenCamera, so one loop plays both kinds.
    object->Get<ShakenCamera>()->play();
    for (int i = 0; i < 80; ++i) {
      Frames(1);
      shaken += object->transform().position() != Vector3();
    }
    EXPECT_EQ(shaken, frames) << object->name;
    EXPECT_EQ(object->transform().rotation(), engine::Quaternion());
  }
  EXPECT_TRUE(rig.enabled());
}

TEST_F(CameraEffects, TiltWithTheDevice) {
  engine::Gyroscope::supported = true;
  engine::Gyroscope::rotationRate = {0, 2, 0};
  engine::Gyroscope::gravity = {0, -1, 0};
  auto& object = Scene::Create("rig");
  auto& animator = object.Add<engine::Animator>();
  object.Add<CameraGyroController>().animToControl = &animator;
  // A rate of 2 over 0.2 seconds turns by 0.4, which x shows with the opposite sign.
  Frames(2, 0.1f);
  EXPECT_LT(animator.Get("x"), -0.3f);
  EXPECT_NEAR(animator.Get("y"), 0, 1e-5);
  engine::Gyroscope::gravity = {0, 0, 1};
  // Twenty more frames would add 4, so the exact -1 shows that the value is limited.
  Frames(20, 0.1f);
  EXPECT_EQ(animator.Get("x"), -1);
  EXPECT_EQ(animator.Get("y"), 1);
  engine::Gyroscope::supported = engine::Gyroscope::enabled = false;
  engine::Gyroscope::rotationRate = {};
  engine::Gyroscope::gravity = {0, 0, -1};
}

TEST_F(CameraEffects, FollowAndDelay) {
  TPCamera& rig = TPCamera::Make();
  auto& follower = Scene::Create("snow").Add<FollowCamera_TP>();
  follower._offset = {0, 3, 0};
  rig.transform().SetPosition({1, 2, 3});
  Frames(2);
  EXPECT_EQ(follower.transform().position(), (Vector3{1, 5, 3}));

  int called = 0;
  SwoopExtension::Delay([&] { ++called; }, 0);
  // Killed before it is due, so its 10 is missing from the sum: 1 + 100 = 101. Even a delay of 0
  // waits for the next frame.
  engine::Tweens::Kill(SwoopExtension::Delay([&] { called += 10; }, 0.1f));
  SwoopExtension::Delay([&] { called += 100; }, 0.2f);
  EXPECT_EQ(called, 0);
  Frames(1);
  EXPECT_EQ(called, 1);
  Frames(6);
  EXPECT_EQ(called, 101);
}

}  // namespace
