/*
 * Plays effects, a health bar and flying rewards in a started client and checks them by what they
 * leave in the scene: child counts, positions and slider values. The fixture hangs a panel of its
 * own below the UI root, and Add puts each tested component on a new object there. Effects load
 * over several frames, so the tests wait with FramesUntil and count frames only where a time
 * matters.
 */
#include "engine/clock.h"
#include "engine/ui/panel.h"
#include "engine/ui/root.h"
#include "engine/ui/slider.h"
#include "engine/ui/ui_particle_widget.h"
#include "tests/support/client.h"
#include "ui/effects/ui_fluxay_particle_controller.h"
#include "ui/effects/ui_particle_controller.h"
#include "ui/game_ui_manager.h"
#include "ui/ui_panel_base.h"
#include "ui/widgets/claim_reward_animation_panel.h"
#include "ui/widgets/common_hp_bar.h"

namespace {

/// The started game; "stars" is an effect of its package.
struct Effects : support::Client {
  Effects() {
    Start();
    place = &engine::UI::Root::current()->object().AddChild("place");
    place->Add<engine::UI::Panel>();
  }
  template <class T>
  T& Add() {
    return place->AddChild("part").Add<T>();
  }
  // A widget alone is not enough: until the effect has loaded it has no renderers.
  static bool IsShown(const engine::Component& controller) {
    const auto* const widget = controller.object().Get<engine::UI::UIParticleWidget>();
    return widget && !widget->renderers().empty();
  }
  engine::SceneObject* place;
};

TEST_F(Effects, EndByThemselvesOrAreStoppedSilently) {
  auto& glow = Add<UIParticleController>();
  std::vector<bool> ends;
  const auto note = [&](bool seen) { ends.push_back(seen); };
  // This must not report an end either: the check for a single one below would fail.
  glow.Play(false, note);  // it has no name yet
  glow.m_EffectName = "stars";
  glow.m_Duration = 0.5f;
  glow.m_DelayTime = 0.3f;
  // Scaled time stands still, so delay and duration have to pass in unscaled time.
  engine::Clock::timeScale = 0;
  glow.Play(true, note);
  // 4 frames of 0.05 s are 0.2 s, less than the delay of 0.3 s, so nothing may have been created.
  Frames(4);
  EXPECT_EQ(glow.transform().childCount(), 0u);
  FramesUntil([&] { return IsShown(glow); });
  FramesUntil([&] { return !ends.empty(); });
  engine::Clock::timeScale = 1;
  EXPECT_EQ(ends, std::vector<bool>{true});
  Frames(2);  // until it has gone back to its pool
  EXPECT_EQ(glow.transform().childCount(), 0u);

  glow.m_PlayMode = UIParticleController::EPlayMode::PlayAlways;
  glow.m_DelayTime = 0;
  // Hiding the object comes last, because nothing here shows it again.
  for (const auto& stop : std::vector<std::function<void()>>{[&] { glow.Stop(); }, [&] { glow.Dispose(); },
                                                             [&] { glow.object().SetActive(false); }}) {
    glow.Play(false, note);
    FramesUntil([&] { return IsShown(glow); });
    // 2 seconds, four times the duration, which must not end an effect that always plays.
    Frames(40);
    EXPECT_TRUE(IsShown(glow));
    stop();
    Frames(1);
    EXPECT_EQ(glow.transform().childCount(), 0u);
  }
  // Still the one end from above: being stopped is not reported.
  EXPECT_EQ(ends.size(), 1u);
}

TEST_F(Effects, LightsRunAroundARectangle) {
  // Hidden while the fields are set, so that the component starts with all of them when the place
  // is shown.
  place->SetActive(false);
  auto& frame = Add<UIFluxayParticleController>();
  frame.m_EffectName = "stars";
  frame.m_rectWidth = 200;
  frame.m_rectHeight = 100;
  frame.m_rectSpeed = 200;
  EXPECT_EQ(frame.Duration(), 1);
  place->SetActive(true);
  ASSERT_EQ(frame.transform().childCount(), 2u);
  // The second light becomes active later than the first, which is the one followed here.
  FramesUntil([&] { return frame.transform().child(1).object().active(); });
  const engine::Transform& light = frame.transform().child(0);
  std::set<std::pair<int, int>> corners;
  // 5 seconds, five times the duration checked above.
  for (int i = 0; i < 100; ++i) {
    Frames(1);
    const engine::Vector3 at = light.localPosition;
    // The rectangle is centred on the origin, so its edges lie at x = ±100 and y = ±50, and a
    // light has to be on one of them.
    EXPECT_TRUE(std::abs(std::abs(at.x) - 100) < 0.1f || std::abs(std::abs(at.y) - 50) < 0.1f) << at.x << "," << at.y;
    // The signs name the corner: (100, -50) becomes {1, 0}. A set of four means that each was
    // reached.
    if (std::abs(at.x) > 99.9f && std::abs(at.y) > 49.9f) corners.insert({at.x > 0, at.y > 0});
  }
  EXPECT_EQ(corners.size(), 4u);
}

TEST_F(Effects, AHealthBarSharesItsLengthWithTheShield) {
  auto& bar = Add<CommonHpBar>();
  bar.m_Bar = &Add<engine::UI::Slider>();
  bar.m_TweenHpBar = &Add<engine::UI::Slider>();
  bar.m_ShieldBar = &Add<engine::UI::Slider>();
  // Together 1.2, more than the bar holds, so both are divided by that: health ends at 0.8 / 1.2 =
  // 0.6667 and the shield, drawn from the sum, at 1.
  bar.UpdateValue(0.8f, 0.4f);
  EXPECT_NEAR(bar.m_Bar->value(), 0.6667f, 0.001f);
  EXPECT_NEAR(bar.m_ShieldBar->value(), 1, 0.001f);
  EXPECT_NEAR(bar.m_TweenHpBar->value(), 1, 0.001f);
  // 0.5 fits and stays as it is; without a shield all three end at the same place.
  bar.UpdateValue(0.5f, 0);
  for (const auto& slider : {bar.m_Bar, bar.m_TweenHpBar, bar.m_ShieldBar}) EXPECT_EQ(slider->value(), 0.5f);

  // A hidden template. The place now has 5 children: the bar, three sliders and this.
  bar.m_buffPerformUIParticleController = &Add<UIParticleController>();
  bar.m_buffPerformUIParticleController->object().SetActive(false);
  const std::size_t before = place->transform().childCount();
  for (const auto& [name, type] :
       std::vector<std::pair<const char*, EBuffOperateType>>{{"stars", EBuffOperateType::ADD},
                                                             {"stars", EBuffOperateType::ADD},
                                                             {"stars", EBuffOperateType::REMOVE},
                                                             {"other", EBuffOperateType::ADD},
                                                             {"other", EBuffOperateType::REFRESH}}) {
    bar.SetBuffPerformUIEffect(name, type, 3);
  }
  // One more than before: repeating or refreshing an effect leaves no second copy, and the removed
  // one is gone.
  EXPECT_EQ(place->transform().childCount(), before + 1);
  bar.object().DestroyNow();
  Frames(1);
  // The bar goes and takes its remaining copy along: 6 - 2 = 4, which is one less than the 5 at
  // first.
  EXPECT_EQ(place->transform().childCount(), before - 1);
}

TEST_F(Effects, ClaimsFlyToTheLastTargetAndTheRestToTheBag) {
  auto& panels = Game::Common::GameUIManager::GetInstance();
  const auto claim = [](int count, int item) {
    ClaimRewardAnimationPanel::StaticPlayCurrency("menu_panel", item, count, "coin", 0, 0, 0, 0);
  };
  // Has to be ignored, as there is nothing yet to fly over.
  claim(5, 1);  // the panel is not open
  panels.ShowPanel("menu_panel", true);
  FramesUntil([&] { return panels.GetPanel("menu_panel") && panels.GetPanel("menu_panel")->object().active(); });
  claim(35, 7);
  const engine::Transform& menu = panels.GetPanel("menu_panel")->transform();
  FramesUntil([&] { return menu.Find("ClaimRewardAnimationPanel/ItemRoot"); });
  const engine::Transform& layer = *menu.Find("ClaimRewardAnimationPanel");
  EXPECT_GT(layer.object().Get<engine::UI::Panel>()->depth, menu.object().Get<engine::UI::Panel>()->depth);
  const auto flights = [&] { return layer.Find("ItemRoot")->childCount(); };
  // However many are claimed, here 35, only 20 fly.
  EXPECT_EQ(flights(), 20u);
  EXPECT_TRUE(layer.Find("bag")->object().activeSelf());
  // Zero and negative counts add nothing, so only the 2 of the last claim join the 20.
  claim(0, 7);
  claim(-3, 1);
  claim(2, 1);
  EXPECT_EQ(flights(), 22u);
  FramesUntil([&] { return !layer.Find("bag")->object().activeSelf(); });
  EXPECT_EQ(flights(), 0u);
}

}  // namespace
