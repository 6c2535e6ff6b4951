/*
 * Checks the scene that announces a summoned hero and the wheel on which a race is chosen. A call
 * to SetSceneBgByRace loads a background, waits for a delay, lights an effect and then answers, so
 * the tests step assets, timers and frames together and count the answers. The wheel is turned to
 * an angle or told to move on; its tween then runs for some frames, and the race at rest is
 * compared with the one that the event reported.
 */
#include "common/events/client_event_manager.h"
#include "common/time/timer_manager.h"
#include "engine/ui/tweens.h"
#include "render/quality/game_quality_base.h"
#include "showcase/hero/hero_summon_race_scene.h"
#include "showcase/hero/hero_summon_scene.h"
#include "tests/showcase/stages.h"
#include "tests/support/interpreter.h"
#include "ui/effects/ui_particle_controller.h"

namespace {

using engine::Vector3;
using Race = Game::Common::ERaceType;

/// Five lights that announce somebody, over backgrounds for two races.
class Summons : public support::Stages {
 protected:
  Summons() {
    Install({{"Prefab/AvatarScene/sce_summon_bg_race_1", "return Object 'woods' {}"},
             {"Prefab/AvatarScene/sce_summon_bg_race_2", "return Object 'caves' {}"}});
    for (int i = 0; i < 5; ++i) {
      scene._showEffectList.emplace_back(&scene.object().AddChild(std::to_string(i)).Add<EffectController>());
    }
    scene.OnCreate();
  }
  ~Summons() override { GameQualityBase::mQualityLevel = QualityLevelType::High; }

  static void Step(float seconds = 0.05f) {
    Game::Common::AssetManager::GetInstance().UpdateFrame(0);
    Game::Common::TimerManager::GetInstance().UpdateFrame(seconds);
    Frames(1, seconds);
  }
  /// Calls, and waits for the answer.
  void Call(int race, int star, bool isOutfit = false) {
    bool answered = false;
    scene.SetSceneBgByRace(
        race, star, [&] { answered = true; }, isOutfit);
    FramesUntil([&] {
      // The answer may come within the call itself, and then no further step is taken. The
      // callback writes to a local variable, so this method must not return before it has been
      // called.
      if (!answered) Step();
      return answered;
    });
  }
  /// The lights that are on.
  std::string Lights() const {
    std::string lights;
    for (const auto& light : scene._showEffectList) {
      if (light->object().activeSelf()) lights += light->object().name;
    }
    return lights;
  }
  std::string Background() const {
    std::string shown;
    for (std::size_t i = 0; i < place.transform().childCount(); ++i) {
      const engine::SceneObject& background = place.transform().child(i).object();
      if (background.activeSelf()) shown += background.name;
    }
    return shown;
  }

  AvatarHeroSummonScene& scene = engine::Scene::Create("summon").Add<AvatarHeroSummonScene>();
  // As a member declared after the scene it is made before the constructor body runs, so it is
  // already there when OnCreate is called.
  engine::SceneObject& place = scene.object().AddChild("sce_summon_bg");
};

TEST_F(Summons, ShineAsRareAsTheHeroIs) {
  const struct {
    int star;
    bool isOutfit;
    const char *fine, *plain;  // on fast devices, and on others
  } cases[] = {
      {5, false, "0", "1"}, {4, false, "1", "2"}, {3, false, "", ""}, {3, true, "4", "4"}, {5, true, "4", "4"}};
  // The lights of the call before must go out each time, since Lights lists all that are on. A
  // hero of 3 stars lights nothing but is still answered, or Call would not return; for an outfit
  // neither stars nor device matter.
  for (const auto& each : cases) {
    for (const bool isFine : {true, false}) {
      GameQualityBase::mQualityLevel = isFine ? QualityLevelType::High : QualityLevelType::Low;
      Call(1, each.star, each.isOutfit);
      EXPECT_EQ(Lights(), isFine ? each.fine : each.plain) << each.star;
    }
  }
}

TEST_F(Summons, ShowTheLastRaceThatWasAskedFor) {
  int answers = 0;
  scene.SetSceneBgByRace(
      1, 5, [&] { answers += 1; }, false);
  scene.SetSceneBgByRace(
      2, 5, [&] { answers += 10; }, false);
  for (int i = 0; i < 10; ++i) Step();
  // The sum tells who was answered: 10 is the second caller alone, while 11 would mean both.
  EXPECT_EQ(answers, 10);
  EXPECT_EQ(Background(), "caves (copy)");
  Call(1, 5);
  EXPECT_EQ(Background(), "woods (copy)");
}

TEST_F(Summons, AnswerNobodyBeforeTheirBackgroundIsThere) {
  scene.delayShowEffectTime = 1;
  int answers = 0;
  for (const int race : {1, 99}) {  // there is no background for the second
    scene.SetSceneBgByRace(
        race, 5, [&] { ++answers; }, false);
    for (int i = 0; i < 10; ++i) Step();
  }
  // The first call has waited only 10 steps of 0.05, half a second of its delay of 1, when the
  // second replaces it. These 30 steps last 1.5 seconds, long enough for either to answer if it
  // still could.
  for (int i = 0; i < 30; ++i) Step();
  EXPECT_EQ(answers, 0);
  EXPECT_EQ(Lights(), "");
}

TEST_F(Summons, EndWithTheStage) {
  scene.delayShowEffectTime = 1;
  int answers = 0;
  const auto call = [&] {
    scene.SetSceneBgByRace(
        1, 5, [&] { ++answers; }, false);
  };
  call();
  for (int i = 0; i < 10; ++i) Step();
  EXPECT_EQ(answers, 0);
  // Half of the delay is over here, and the 30 steps that follow would outlast the rest. The later
  // 25 steps last 1.25 seconds, so the one answer belongs to the new call.
  scene.object().SetActive(false);
  for (int i = 0; i < 30; ++i) Step();
  EXPECT_EQ(answers, 0);
  EXPECT_EQ(Lights(), "");
  scene.object().SetActive(true);
  call();
  for (int i = 0; i < 25; ++i) Step();
  EXPECT_EQ(answers, 1);
}

/// Four races, each a quarter of a turn from the next.
class Wheel : public support::Interpreter {
 protected:
  Wheel() {
    modules->texts["GameConfig/Data/ConfSoundInfo"] = "ConfSoundInfo = {}";
    engine::SceneObject& rim = scene.object().AddChild("rim");
    scene.rotateObject = &rim.transform();
    scene.raceRotate = &rim.Add<engine::UI::TweenRotation>();
    scene.raceRotate->duration = 0.1f;
    scene.lockAnimation = &scene.object().AddChild("lock").Add<engine::Animation>();
    for (int i = 0; i < 4; ++i) scene.raceAngles.push_back({Race(i + 1), 90.0f * static_cast<float>(i)});
    Game::Common::ClientEventManager::GetInstance().RegisterEvent(
        Game::Common::GEUpdateHeroSummonRaceType,
        [this](const Game::Common::ClientEvent& event) { told = event.GetParameter<int>(0); });
  }

  void Turn(float degrees) { scene.rotateObject->SetLocalEulerAngles({0, degrees, 0}); }
  int Rest() {
    Frames(10);
    return static_cast<int>(scene.GetRaceType());
  }
  float Angle() const { return scene.rotateObject->localEulerAngles().y; }

  HeroSummonRaceAvatarScene& scene = engine::Scene::Create("wheel").Add<HeroSummonRaceAvatarScene>();
  int told = 0;
};

TEST_F(Wheel, ComesToRestAtTheNearestRace) {
  // The races stand at 0, 90, 180 and 270 degrees. 350 is nearest to race 1 across the full turn;
  // 300 is 30 from race 4, but 320 is 50 from it and only 40 from race 1.
  const std::pair<float, int> kAngles[] = {{10, 1}, {350, 1}, {80, 2}, {181, 3}, {300, 4}, {320, 1}};
  for (const auto& [degrees, race] : kAngles) {
    Turn(degrees);
    scene.AutoRotateToNextRace();
    EXPECT_EQ(Rest(), race) << degrees;
    // The remainder brings the difference to the nearest multiple of a full turn, so that 359.95
    // counts as -0.05 for race 1.
    EXPECT_NEAR(std::remainder(Angle() - 90 * static_cast<float>(race - 1), 360.0f), 0, 0.1f) << degrees;
    EXPECT_EQ(told, race);
  }
}

TEST_F(Wheel, StopsUnderAFinger) {
  Turn(60);
  scene.AutoRotateToNextRace();
  scene.Drag(20);
  const float held = Angle();
  Frames(3);
  EXPECT_EQ(Angle(), held);
}

TEST_F(Wheel, TurnsByOneForATap) {
  scene.SetRace(Race(1));
  const std::pair<bool, int> kTaps[] = {{true, 2}, {true, 3}, {true, 4}, {true, 1}, {false, 4}, {false, 3}};
  for (const auto& [isLeft, race] : kTaps) {
    scene.ForceRotateToNextRace(isLeft);
    EXPECT_EQ(Rest(), race);
    EXPECT_EQ(told, race);
  }
}

TEST_F(Wheel, GoesBackFromTheRaceThatIsLocked) {
  scene.SetLockEnable(true);
  EXPECT_EQ(Rest(), 1);
  scene.ForceRotateToNextRace(false);
  EXPECT_EQ(Rest(), 4);
  scene.AutoRotateToNextRace();
  // Race 4 stands at 270, so the way to race 1 is a quarter turn on to 360. A target of 0 would
  // turn the wheel back past races 3 and 2.
  EXPECT_EQ(scene.raceRotate->to.y, 360) << "past no other race";
  EXPECT_EQ(Rest(), 1);
  EXPECT_EQ(told, 1) << "which was in front before";
  Turn(170);
  scene.AutoRotateToNextRace();
  EXPECT_EQ(Rest(), 3);
  // 265 is nearest to race 4, which is locked, so the wheel returns to race 3, where it last came
  // to rest. Without the lock the same angle leads to race 4.
  Turn(265);
  scene.AutoRotateToNextRace();
  EXPECT_EQ(Rest(), 3);
  EXPECT_EQ(told, 3);
  scene.SetLockEnable(false);
  Turn(265);
  scene.AutoRotateToNextRace();
  EXPECT_EQ(Rest(), 4);
}

TEST_F(Wheel, IsSeenAgainAfterAShotOfAnyLength) {
  modules->texts["GameConfig/Data/ConfEffect"] = "ConfEffect = {}";
  scene.cameraAnim = &scene.object().AddChild("rig").Add<engine::Animation>();
  scene.summonRaceCameraTweenPosition = &scene.object().AddChild("eye").Add<engine::UI::TweenPosition>();
  scene.summonRaceCameraTweenPosition->SetEnabled(false);
  engine::SceneObject& light = scene.object().AddChild("light");
  scene.cameraEndFxs = {{Race::RACE_TYPE_1, &light.Add<UIParticleController>()}};
  engine::AnimationClip shot;
  shot.name = "Sce_ui_shilianchou_camera_tx";
  scene.cameraAnim->Add(shot);
  for (const float length : {1, 3}) {
    shot.length = length;
    light.SetActive(false);
    scene.PlaySummonCamera();
    // Each step lasts 0.05 seconds. The last check that the light is off, at i = 38, comes after
    // 1.9 seconds, and the light must be on after all 45 steps, or 2.25 seconds. Both rounds
    // expect this same span.
    for (int i = 0; i < 45; ++i) {
      EXPECT_FALSE(i < 39 && light.activeSelf()) << length;
      Game::Common::TimerManager::GetInstance().UpdateFrame(0.05f);
      Frames(1);
    }
    EXPECT_TRUE(light.activeSelf() && scene.summonRaceCameraTweenPosition->enabled()) << length;
    scene.summonRaceCameraTweenPosition->SetEnabled(false);
  }
}

}  // namespace
