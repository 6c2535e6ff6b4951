/*
 * Plays effect components in a simulated world and checks what they leave behind: particle counts,
 * animation times, mesh vertices, line points and materials. Most expectations are simple sums of
 * rates, seconds and frames, so a changed default or frame length shifts them. Several objects are
 * switched off while they are set up, because their components read the fields once they become
 * active. Weak pointers and searches by name tell whether an object still exists after it should
 * have destroyed itself.
 */
#include "engine/graphics/texture_place.h"
#include "engine/physics/physics.h"
#include "render/effects/effect_controller.h"
#include "render/effects/fan_range.h"
#include "render/effects/laser_effect_controller.h"
#include "render/effects/lightening_script.h"
#include "render/effects/line_wave_collider.h"
#include "render/effects/material_fade.h"
#include "render/effects/segmented_effect.h"
#include "render/effects/sprite_sheet.h"
#include "render/effects/tail.h"
#include "tests/support/world.h"

namespace {

using engine::Scene;
using engine::SceneObject;
using engine::Vector3;

using EffectParts = support::World;

TEST_F(EffectParts, PlayFromWhereTheyWereCut) {
  SceneObject& object = Scene::Create("effect");
  auto& smoke = object.Add<engine::ParticleSystem>();
  auto& system = object.AddChild("balls").Add<engine::ParticleSystem>();
  system.rate = 20;
  system.startLifetime = 10;
  auto& controller = object.Add<EffectController>();
  controller.particleSystemArray = {&system, &smoke};
  // Starting half a second into the effect gives 20 per second times 0.5, about 10 particles. The
  // lifetime of 10 seconds keeps any of them from dying during the test.
  controller.Play(false, true, 0, 0.5f);
  EXPECT_NEAR(static_cast<double>(system.particles().size()), 10, 1);

  // With the game's time stopped no new particles appear, however many frames pass.
  engine::Clock::timeScale = 0;
  Frames(1, 0.1f);
  const std::size_t before = system.particles().size();
  Frames(10, 0.1f);
  EXPECT_EQ(system.particles().size(), before);
  // The controller now advances the particles itself at half speed: ten frames of 0.1 seconds
  // count as 0.5 seconds, which adds about 10 again.
  controller.SimulateTimeScale(0.5f);
  Frames(10, 0.1f);
  EXPECT_NEAR(static_cast<double>(system.particles().size() - before), 10, 1);

  controller.SetScale(2);
  controller.SetScale(3);
  EXPECT_FLOAT_EQ(system.startSize, 0.6f);
  controller.Stop();
  EXPECT_TRUE(system.particles().empty() && !controller.enabled());
}

TEST_F(EffectParts, PlayAgainAfterAPause) {
  engine::AnimationClip clip;
  clip.name = "turn";
  clip.length = 10;
  SceneObject& object = Scene::Create("effect");
  auto& animation = object.Add<engine::Animation>();
  // With automatic playing off, the controller alone decides when the clip runs.
  animation.playAutomatically = false;
  animation.Add(clip);
  auto& controller = object.Add<EffectController>();
  controller.animationArray = {&animation};
  controller.Play();
  controller.Pause();
  controller.Stop();
  controller.Play();
  // One second of frames must move the clip to about 1. If the pause outlived Stop and Play, its
  // time would stay behind.
  Frames(10, 0.1f);
  EXPECT_NEAR(animation.states()[0]->time, 1, 0.15);
}

TEST_F(EffectParts, BeginAnewWhenPlayedAgain) {
  SceneObject& object = Scene::Create("effect");
  auto& flash = object.AddChild("flash").Add<engine::ParticleSystem>();
  // A single burst and no steady rate: one particle per beginning, so the count tells how often
  // the system began.
  flash.rate = 0;
  flash.burst = 1;
  flash.duration = 0.2f;
  flash.loop = false;
  auto& controller = object.Add<EffectController>();
  for (int i = 0; i < 2; ++i) {
    controller.Play();
    // After 0.3 seconds the burst's duration of 0.2 is over. The second round must therefore start
    // the system again and also clear the old particle, or the count would be 0 or 2.
    Frames(3, 0.1f);
    EXPECT_EQ(flash.particles().size(), 1) << i;
  }
  controller.Pause();
  Frames(10, 0.1f);
  EXPECT_EQ(flash.particles().size(), 1) << "it stands still";
  controller.Resume();
  Frames(9, 0.1f);
  EXPECT_TRUE(flash.particles().empty()) << "a pause is no new beginning";
}

TEST_F(EffectParts, DestroyThemselvesInTime) {
  SceneObject& object = Scene::Create("effect");
  object.Add<EffectController>().endurence = 1;
  // The pointer turns empty when the object is destroyed, so it may be tested afterwards, unlike
  // the reference. The 1.5 seconds of frames outlast the endurance of 1.
  const engine::Ptr<SceneObject> effect = &object;
  Frames(15, 0.1f);
  EXPECT_FALSE(effect);
}

TEST_F(EffectParts, ATailFollowsASwing) {
  SceneObject& sword = Scene::Create("sword");
  auto& tail = sword.Add<Tail>();
  tail.Emit = true;
  tail.LastTime = 1;
  // One sample is taken per frame, with the sword at x = 0 to 4.
  for (int i = 0; i < 5; ++i) {
    sword.transform().localPosition = {static_cast<float>(i), 0, 0};
    Frames(1);
  }
  const SceneObject* const trail = Scene::Find("Trail");
  ASSERT_TRUE(trail);
  const auto& geometry = trail->Get<engine::Renderer>()->mesh->geometry();
  EXPECT_EQ(geometry.vertices.size(),
            2 * (5 * 4 + 1u));  // four pieces from one sample to the next, the first two alike
  // The last two vertices are the two edges of the tail at the newest sample, x = 4, one unit
  // apart.
  EXPECT_EQ(geometry.vertices.back().point, (Vector3{4, 0, -1}));
  EXPECT_EQ(geometry.vertices[geometry.vertices.size() - 2].point, (Vector3{4, 0, 0}));
  // Long enough for the last sample to outlive LastTime. The tail then removes its trail and also
  // the object it sits on.
  Frames(40);
  EXPECT_FALSE(Scene::Find("Trail") || Scene::Find("sword"));
}

TEST_F(EffectParts, ALaserEndsAtWhatItHits) {
  SceneObject& wall = Scene::Create("wall");
  wall.transform().localPosition = {0, 0, 6.5f};
  wall.Add<engine::Collider>();
  SceneObject& object = Scene::Create("laser");
  auto& line = object.AddChild("line").Add<engine::LineRenderer>();
  const engine::Shader shader("plain", "");
  engine::Material material(const_cast<engine::Shader*>(&shader));
  line.SetSharedMaterial(&material);
  // The controller must not start before its lines, length and head effect are set.
  object.SetActive(false);
  auto& laser = object.Add<LaserEffectController>();
  laser.lineRendererArray = {&line};
  laser.length = 10;
  laser.lifeTime = 0.5f;
  laser.checkObstacle = true;
  laser.segmentCount = 3;
  SceneObject& sparks = Scene::Create("sparks");
  sparks.SetActive(false);
  laser.headEffectAsset = &sparks;
  object.SetActive(true);
  Frames(2);
  ASSERT_EQ(line.points.size(), 3u);
  // The wall's centre is at 6.5 and its near side at 6, where the last of the three points has to
  // lie instead of at the full length of 10.
  EXPECT_NEAR(line.points[2].z, 6, 1e-3);
  EXPECT_EQ(engine::TexturePlace::Of(*line.drawnMaterial(0)).scale.x, 2) << "as if nothing were in its way";
  Frames(10);
  EXPECT_FALSE(line.object().active());
  laser.stopOnDelay = true;
  // The life of 0.5 and the delay of 0.4 make 0.9 seconds, which end after the first 14 frames and
  // before the 20th.
  laser.endDelayTime = 0.4f;
  laser.Replay();
  Frames(14);
  EXPECT_TRUE(line.object().active()) << "it goes on for a while";
  Frames(6);
  EXPECT_FALSE(line.object().active());
  laser.Replay();
  EXPECT_TRUE(line.object().active());
  // What shines at its end goes with it.
  const engine::Ptr<SceneObject> head = Scene::Find("sparks (copy)");
  ASSERT_TRUE(head);
  object.SetActive(false);
  EXPECT_FALSE(head->active());
  object.Destroy();
  Frames(2);
  EXPECT_FALSE(head);
}

TEST_F(EffectParts, DamagedContentNeitherHangsNorEndsTheGame) {
  SceneObject& object = Scene::Create("effect");
  object.SetActive(false);
  // Sizes like this would take endless loops or huge allocations if they were used as they stand.
  object.Add<LineWaveCollider>().size = 1'000'000'000;
  object.Add<LighteningScript>().points = 1'000'000'000;
  SceneObject& beam = Scene::Create("beam");
  beam.SetActive(false);
  // The beam is its own head effect. Copying it would create another laser that copies itself in
  // turn, so no copy may appear.
  beam.Add<LaserEffectController>().headEffectAsset = &beam;
  object.SetActive(true);
  beam.SetActive(true);
  Frames(2);
  EXPECT_FALSE(Scene::Find("beam (copy)"));
}

TEST_F(EffectParts, AChainLastsAsLongAsTheSkill) {
  auto& chain = Scene::Create("chain").Add<SegmentedEffect>();
  std::vector<SceneObject*> links;
  for (const float seconds : {0.2f, 9.0f, 0.3f}) {
    links.push_back(&chain.object().AddChild("link"));
    // The last value marks the link that may be stretched or shortened, here the one of 9 seconds.
    chain.effects.push_back({links.back(), seconds, seconds == 9});
  }
  // The chain gets one second in all. The first and last links keep their 0.2 and 0.3, which
  // leaves 0.5 for the middle one, about 10 frames against 6 for the last.
  chain.ResetToStart(1);
  std::string shown;
  for (int i = 0; i < 21; ++i) {
    Frames(1);
    for (std::size_t link = 0; link < links.size(); ++link) {
      // One letter per visible link and frame, so the text shows both the order and how long each
      // was seen.
      if (links[link]->activeSelf()) shown += static_cast<char>('a' + link);
    }
  }
  EXPECT_EQ(shown.substr(0, 3), "aaa");
  EXPECT_NEAR(static_cast<double>(std::ranges::count(shown, 'b')), 10, 1);
  EXPECT_NEAR(static_cast<double>(std::ranges::count(shown, 'c')), 6, 1);
  EXPECT_FALSE(chain.enabled());
}

TEST_F(EffectParts, AFanOpensAsWideAsItIsTold) {
  SceneObject& object = Scene::Create("fan");
  auto& fan = object.Add<FanRange>();
  fan.meshTarget = &object.Add<engine::Renderer>();
  fan.radius = {0, 2}, fan.vOfUVs = {0, 1};
  fan.angles = {0, 0, 90, 0, 0}, fan.uOfUVs = {0, 0.1f, 0.5f, 0.9f, 1}, fan.tangentOffsets = {0, 0, 0, 0, 0};
  fan.segments = {1, 4, 4, 1};
  fan.SetAngleAndCreate(60);
  // The 60 degrees are laid around the middle of 90, from 60 to 120. The outer strips had no
  // width, so their angles fall together with the edges.
  EXPECT_EQ(fan.angles, (std::vector<float>{60, 60, 90, 120, 120}));
  EXPECT_EQ(fan.GetAngle(), 60);
  // The segments add up to 10, in one ring, with 6 vertices for each piece.
  EXPECT_EQ(fan.meshTarget->mesh->geometry().vertices.size(), 60u);
  // The edge at 60 degrees reaches x = 2 * cos 60 = 1, and the middle at 90 degrees reaches z = 2.
  EXPECT_NEAR(fan.meshTarget->mesh->bounds().max().x, 1, 1e-4);
  EXPECT_NEAR(fan.meshTarget->mesh->bounds().max().z, 2, 1e-4);
}

TEST_F(EffectParts, AFadeGivesMaterialsBack) {
  engine::Material own, dissolve;
  auto& renderer = Scene::Create("figure").Add<engine::Renderer>();
  renderer.SetSharedMaterials({&own});
  MaterialFadeData data;
  data.matFade = &dissolve;
  // The fading material takes the place of the renderer's own, so the count stays at one instead
  // of growing to two.
  data.removeSrcMat = true;
  auto& fade = renderer.object().Add<AddMaterialFade>();
  fade.StartFade(&renderer, &data);
  ASSERT_EQ(renderer.sharedMaterials().size(), 1u);
  // Looks up the material anew at each call, since the fade exchanges what the renderer holds.
  const auto value = [&] { return renderer.sharedMaterial()->Get<engine::Vector4>("_DissolveValue").x; };
  EXPECT_EQ(value(), 1);
  Frames(3, 0.2f);
  EXPECT_EQ(value(), 0);
  Frames(3, 0.2f);
  ASSERT_EQ(renderer.sharedMaterials().size(), 1u);
  // The very same material must come back, not a copy that looks like it.
  EXPECT_EQ(renderer.sharedMaterial(), &own);
}

TEST_F(EffectParts, ASheetShowsItsFramesBackwards) {
  engine::Material picture;
  SceneObject& object = Scene::Create("sheet");
  object.Add<engine::Renderer>().SetSharedMaterials({&picture});
  auto& sheet = object.Add<SpriteSheet>();
  std::string shown;
  for (int i = 0; i < 5; ++i) {
    // Slightly more than 0.1 seconds, so that rounding cannot make a frame fall short of the next
    // picture.
    Frames(1, 0.1001f);
    shown += std::to_string(sheet.index());
  }
  // Four pictures are counted down from 3 to 0, and the fifth step wraps to 3 again.
  EXPECT_EQ(shown, "32103");
}

}  // namespace
