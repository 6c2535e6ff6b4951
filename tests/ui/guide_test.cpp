/*
 * Asks for a part of a moving screen to be lifted to a mask panel, and checks that it waits until
 * the screen is at rest, keeps its place in the world and can go back. The test drives the loop by
 * hand in frames of 0.05 s, so ChangeParent makes a request and a later frame carries it out. At
 * the end the mask and then the screen are destroyed while the part is lifted.
 */
#include "engine/ui/panel.h"
#include "engine/ui/root.h"
#include "engine/ui/tweens.h"
#include "tests/support/world.h"
#include "ui/widgets/guide_target.h"
#include "ui/widgets/ui_custom_material.h"

namespace Game::Common {
namespace {

using engine::UI::Panel;

TEST(Guide, LiftsAPartWhenNothingMovesAndPutsItBack) {
  support::LogCapture log;
  auto& root = engine::UI::Root::Make().object();
  auto& screen = root.AddChild("screen").Add<Panel>();
  auto& mask = root.AddChild("mask").Add<Panel>();
  screen.depth = 10;
  mask.depth = 100;
  screen.object().AddChild("first");
  engine::SceneObject& node = screen.object().AddChild("node");
  engine::SceneObject& pointer = mask.object().AddChild("pointer");
  auto& inner = node.AddChild("inner").Add<Panel>();
  inner.targetPanel = &screen;
  inner.depth = 13;
  auto& model = node.AddChild("model").Add<UICustomMaterial>();
  node.transform().localPosition = {50, 20, 0};
  const engine::Vector3 place = node.transform().position();
  engine::UI::TweenAlpha::Begin(screen.object(), 0, 1);  // has ended
  engine::UI::TweenScale::Begin(screen.object(), 0.2f, engine::kOne);
  auto& target = node.Add<GuideTarget>();

  target.ChangeParent(&mask.transform(), &mask);
  target.AddChangePositionObjs({&pointer});
  engine::Loop::Frame(0.05f);
  EXPECT_EQ(node.transform().parent(), &screen.transform());  // the screen still moves
  EXPECT_FALSE(pointer.active());
  // With the frame above this makes 0.45 s, well past the 0.2 s of the scale tween.
  for (int i = 0; i < 8; ++i) engine::Loop::Frame(0.05f);
  EXPECT_EQ(node.transform().parent(), &mask.transform());
  // The inner panel keeps its distance to the panel it belongs to: 13 - 10 = 3, so 100 + 3.
  EXPECT_EQ(inner.depth, 103);
  EXPECT_TRUE(mask.customDepth.IsCustomWidget(model));
  EXPECT_TRUE(pointer.active());
  EXPECT_LT((pointer.transform().position() - place).Length(), 0.001f);

  // The screen changes its depth while the part is away. The return has to reckon with the new
  // one, 20 + 3 = 23, and not put back the old 13.
  screen.depth = 20;
  target.RecoveryParent();
  EXPECT_EQ(node.transform().parent(), &screen.transform());
  EXPECT_EQ(node.transform().siblingIndex(), 1u);
  EXPECT_EQ(inner.depth, 23);

  // It survives the mask, and not its screen.
  const auto lift = [&](Panel& above) {
    target.ChangeParent(&above.transform(), &above);
    engine::Loop::Frame(0.05f);
    EXPECT_EQ(node.transform().parent(), &above.transform());
  };
  lift(mask);
  mask.object().DestroyNow();
  EXPECT_EQ(node.transform().parent(), &screen.transform());
  EXPECT_TRUE(node.active());
  auto& other = root.AddChild("mask").Add<Panel>();
  lift(other);
  screen.object().DestroyNow();
  engine::Loop::Frame(0.05f);
  EXPECT_EQ(other.transform().childCount(), 0u);
  engine::Scene::Clear();
}

}  // namespace
}  // namespace Game::Common
