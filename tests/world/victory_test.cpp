#include "common/settings/global_define.h"
#include "common/settings/layer_define.h"
#include "common/state/game_state_manager.h"
#include "entity/i_actor_manager.h"
#include "entity/i_entity_manager.h"
#include "render/effects/particle_manager.h"
#include "render/lighting/render_setting_loader.h"
#include "render/quality/game_quality_base.h"
#include "tests/support/client.h"
#include "world/camera/tp_camera.h"
#include "world/camera/win_camera_controller.h"

namespace Game::Common {
namespace {

using engine::Scene;
using engine::SceneObject;
using engine::Vector3;

struct Actor final : engine::Component, IActorInstance {
  engine::Transform& rootTrans() override { return transform(); }
  void SetVisible(bool isVisible) override { visible = isVisible; }
  void PlayAnimation(const std::string& name) override { animation = name; }

  int model = 0;
  // Starts as true, so that a test can tell that the show itself hides its actors at first.
  bool visible = true;
  std::string animation;
};

struct Actors final : engine::Object, IActorManager {
  engine::Ptr<IActorInstance> CreateActorInstance(int templateId, const std::vector<std::string>&, int, bool,
                                                  bool) override {
    auto& actor = Scene::Create("winner").Add<Actor>();
    actor.model = templateId;
    made.emplace_back(&actor);
    return &actor;
  }
  void RemoveInstance(IActorInstance& instance, bool) override { instance.rootTrans().object().Destroy(); }

  std::vector<engine::Ptr<Actor>> made;
};

struct Entities final : engine::Object, IEntityManager {
  void AddLivingPositions(std::vector<Vector3>&) const override {}
  std::vector<Hero> GetShownHeroes(EFightGroup group) const override {
    // The ids 1, 2 and 3 go with the models 11, 12 and 13, which keeps the two kinds of number
    // apart in the checks.
    return group == EFightGroup::ATTACKER ? std::vector<Hero>{{1, 11, 0}, {2, 12, 0}, {3, 13, 0}} : std::vector<Hero>();
  }
  void RemoveAllEntity() override { removed = true; }

  bool removed = false;
};

class Victories : public support::Client {
 protected:
  Victories() {
    Start();
    IEntityManager::current = &entities;
    IActorManager::current = &actors;
    auto& sun = Scene::Create("SceneLight").AddChild("sun").Add<engine::Light>();
    sun.object().Add<engine::ShadowMap>();
    light = &sun;
    pose = &Scene::Create("victorypose");
    pose->transform().SetPosition({10, 0, 5});
    TPCamera::GetInstance().SetActive(true);
  }
  void Play() {
    WinCameraController::InitHeroes(EFightGroup::ATTACKER);
    WinCameraController::UpdateDps(1, 10);
    WinCameraController::UpdateDps(2, 30);
    WinCameraController::UpdateDps(3, 20);
    // Damage of 30, 20 and 10 puts the heroes in the order 2, 3, 1, hence models 12, 13, 11. Id 4
    // is not among them, and its 99 must not bring a fourth winner.
    WinCameraController::UpdateDps(4, 99);
    WinCameraController::Play([this] { ++completed; });
  }
  static Vector3 eye() { return TPCamera::GetInstance().mainCamera->transform().position(); }

  Entities entities;
  Actors actors;
  engine::Light* light;
  SceneObject* pose;
  int completed = 0;
};

TEST_F(Victories, HaveTheirLightAlsoWhileAStageHasTurnedItOff) {
  RenderSettingLoader::SaveDefault();
  RenderSettingLoader::SetSceneLightActive(false);
  Play();
  Frames(3);
  // The shift binds tighter than the mask, so this tests the single bit of the player layer. The
  // scene's light must not fall on that layer during the show.
  EXPECT_EQ(light->cullingMask & 1u << LayerDefine::PlayerLayer, 0u);
}

TEST_F(Victories, HaveRoundShadowsWhereNoOthersAreDrawn) {
  auto& quality = GameQualityBase::mCurrentQualityInfo.ShadowQuality;
  for (const auto level : {QualityLevelType::Low, QualityLevelType::High}) {
    // The quality is shared by the whole program, so the old value is put back after each turn.
    const auto before = std::exchange(quality, level);
    actors.made.clear();
    Play();
    Frames(30);
    EXPECT_EQ(actors.made[0]->transform().Find(GlobalDefine::BALCK_SHADOW_NAME) != nullptr,
              level == QualityLevelType::Low);
    quality = before;
  }
}

TEST_F(Victories, ShowTheBestInFront) {
  // The completion callback depends on this state; outside a battle the show ends without it.
  GameStateManager::GetInstance().TranslateTo("StateBattle");
  // The same show runs with frames of 1/15, 1/30 and 1/60 second, so anything that counts frames
  // instead of time stands out.
  for (const int rate : {15, 30, 60}) {
    const float seconds = 1 / static_cast<float>(rate);
    actors.made.clear();
    completed = 0;
    Play();
    EXPECT_TRUE(entities.removed);
    ASSERT_EQ(actors.made.size(), 3u);
    EXPECT_EQ(actors.made[0]->model, 12);
    EXPECT_EQ(actors.made[1]->model, 13);
    EXPECT_EQ(actors.made[2]->model, 11);
    EXPECT_EQ(actors.made[0]->transform().position(), pose->transform().position());
    EXPECT_FALSE(actors.made[0]->visible);
    // The actors appear after a short while, and the wait for them is limited to one second.
    for (int i = 0; i < rate && !actors.made[0]->visible; ++i) Frames(1, seconds);
    EXPECT_TRUE(actors.made[2]->visible);
    EXPECT_EQ(actors.made[2]->animation, "stand");
    EXPECT_EQ(light->cullingMask & 1u << LayerDefine::PlayerLayer, 0u);
    const auto shadows = Scene::Find("SceneLight")->GetAllBelow<engine::ShadowMap>(false);
    EXPECT_EQ(std::ranges::count_if(shadows, &engine::ShadowMap::activeAndEnabled), 1);
    Frames(1, seconds);
    float fastest = 0;
    for (int i = 0; i < 3 * rate; ++i) {
      const Vector3 before = eye();
      Frames(1, seconds);
      // Divided by the frame's length, this is a speed that can be compared between rates. A jump
      // of 1 within a frame of 1/60 second counts as 60, far above the limit of 5.
      fastest = std::max(fastest, Distance(before, eye()) / seconds);
    }
    EXPECT_GT(fastest, 0.5f) << rate;
    EXPECT_LT(fastest, 5) << rate;
    // Three seconds of movement are over and the show still runs; it has to complete within the
    // further second below.
    EXPECT_EQ(completed, 0);
    for (const auto& actor : actors.made) {
      // A point 1 above the actor's feet is used. It is in the picture when x and y lie between 0
      // and 1, and in front of the camera when z is positive.
      const Vector3 seen =
          TPCamera::GetInstance().mainCamera->WorldToViewport(actor->transform().position() + Vector3{0, 1, 0});
      EXPECT_TRUE(seen.x > 0 && seen.x < 1 && seen.y > 0 && seen.y < 1 && seen.z > 0) << seen.x << " " << seen.y;
    }
    const Vector3 last = eye();
    Frames(rate, seconds);
    EXPECT_EQ(completed, 1);
    EXPECT_LT(Distance(last, eye()), 0.5f) << "it stays where the show has ended";
    WinCameraController::ClearLight();
    EXPECT_NE(light->cullingMask & 1u << LayerDefine::PlayerLayer, 0u);
    WinCameraController::Clear();
    Frames(2);
    EXPECT_FALSE(actors.made[0]);
    EXPECT_EQ(pose->transform().childCount(), 0u);
  }
}

TEST_F(Victories, EndWithTheirMap) {
  GameStateManager::GetInstance().TranslateTo("StateBattle");
  Play();
  Frames(20);
  const engine::Ptr<TPCamera> camera = &TPCamera::GetInstance();
  // During the show the camera hangs below another object, so Clear() has to release it before
  // that object goes.
  ASSERT_TRUE(camera->transform().parent());
  WinCameraController::Clear();
  // Eight seconds would outlast the show, so a callback that Clear() had failed to cancel would
  // have come by now.
  Frames(40, 0.2f);
  EXPECT_TRUE(camera) << "the player's camera does not go with the show";
  EXPECT_EQ(completed, 0);

  const auto isDark = [] { return GameUIManager::GetInstance().IsPanelVisible("skipsite_panel"); };
  Play();
  Frames(3);
  EXPECT_TRUE(isDark());
  WinCameraController::Clear();
  EXPECT_FALSE(isDark()) << "or the next map would never be seen";

  Play();
  // Here the show runs to its end first. The panel shown afterwards belongs to somebody else, and
  // Clear() must leave it alone.
  Frames(40, 0.2f);
  GameUIManager::GetInstance().ShowPanel("skipsite_panel", true);
  WinCameraController::Clear();
  EXPECT_TRUE(isDark()) << "a script may hide the way to the next map";
}

TEST_F(Victories, CallBackWhereNothingCanBeShown) {
  // The place is looked up by name, so renaming it leaves the show without one. The callback must
  // then come at once, or whoever waits for it would be stuck.
  pose->name = "nothing";
  Play();
  EXPECT_EQ(completed, 1);
  EXPECT_FALSE(entities.removed);
  pose->name = "victorypose";
  Play();
  // Ten seconds are more than the show takes. The state is not that of a battle here, so the count
  // stays at 1.
  Frames(100, 0.1f);
  EXPECT_EQ(completed, 1) << "the player has left the battle";
}

TEST_F(Victories, LeaveEffectsBeforeTheCamera) {
  Run("require 'GameConfig/Data/ConfEffect' ConfEffect.fire_ball.offset = '0,1,0'");
  TPCamera& camera = TPCamera::GetInstance();
  const auto live = [] { return ParticleManager::GetInstance().GetParticleList(EParticleType::Static).size(); };
  camera.SetPartilce("trail");
  camera.SetPartilce("fire_ball");
  // A new effect takes the place of the one before it, so one is live and not two.
  EXPECT_EQ(live(), 1u);
  Frames(2);  // until the first one is back in its pool
  const engine::Transform* const node = camera.transform().Find("ParticleNode");
  ASSERT_EQ(node->childCount(), 1u);
  EXPECT_EQ(node->child(0).localPosition, engine::kUp);
  // A name without an effect still removes the old one.
  camera.SetPartilce("nothing");
  EXPECT_EQ(live(), 0u);
  camera.SetPartilce("trail");
  Frames(5);
  // Earlier lines are dropped, so that the check at the end judges what destroying the camera logs
  // while an effect hangs on it.
  log.lines.clear();
  TPCamera::DestroyInstance();
  Frames(2);
  EXPECT_EQ(live(), 0u);
  for (const auto& line : log.lines) EXPECT_EQ(line.kind, engine::LogKind::Log) << line.text;
}

TEST_F(Victories, KeepLargeHeroesApart) {
  // The places' own distances are in the template.
  WinCameraController::AddHero(1, 1, 0.1f);
  WinCameraController::AddHero(2, 2, 0.1f);
  WinCameraController::Play(nullptr);
  ASSERT_EQ(actors.made.size(), 2u);
  const auto gap = [&](std::size_t i) {
    return Distance(actors.made[i]->transform().position(), actors.made[i + 1]->transform().position());
  };
  // Two sizes of 0.1 fit easily into the template's distance, which stays at 1.2.
  EXPECT_NEAR(gap(0), 1.2f, 1e-3);
  WinCameraController::Clear();
  WinCameraController::ClearHeroes();
  WinCameraController::AddHero(1, 1, 0.9f);
  WinCameraController::AddHero(2, 2, 0.9f);
  WinCameraController::Play(nullptr);
  // The list of actors was not emptied, so the second pair is at 2 and 3. Two sizes of 0.9 take
  // 1.8, more than 1.2, and the places move apart to 2.
  EXPECT_NEAR(gap(2), 2, 1e-3);
}

}  // namespace
}  // namespace Game::Common
