/*
 * Checks what moves and sizes the interface: tweens, anchored flights, counting scores, paths and
 * cameras. Time is driven in two ways. Tweens are sampled by hand at a fraction of their length,
 * while flights and scores run through Frames, so their results depend on the steps that went
 * before. Expectations within such a test build on each other and cannot be reordered.
 */
#include "engine/ui/label.h"
#include "engine/ui/text_mesh.h"
#include "tests/support/interpreter.h"
#include "tests/support/widgets.h"
#include "ui/effects/camera_adjustors.h"
#include "ui/effects/path_animation.h"
#include "ui/effects/score_effect.h"
#include "ui/effects/special_tweens.h"
#include "ui/effects/ui_anchor_ani.h"
#include "ui/widgets/ui_label_on_click_event.h"

namespace {

using namespace engine;
using namespace engine::UI;

using Motion = WidgetTest<support::Interpreter>;

TEST_F(Motion, TweensChangeWhatTheyAreFor) {
  eye.fieldOfView = 60;
  // Halfway from 60 to 45 is 52.5; the camera gets the whole number 52.
  TweenCameraView::Begin(eye, 1, 45).Sample(0.5f, false);
  EXPECT_EQ(eye.fieldOfView, 52);

  Panel& clipped = Add<Panel>("clipped");
  clipped.SetBaseClipRegion({5, 6, 200, 300});
  auto& clip = clipped.object().Add<TweenClipValue>();
  clip.type = TweenClipValue::EClipType::Vertical;
  clip.from = 300;
  clip.to = 100;
  // Vertical changes the height alone: from 300 to 100 the middle is 200, and 5, 6 and the width
  // stay.
  clip.Sample(0.5f, false);
  EXPECT_EQ(clipped.baseClipRegion(), (Vector4{5, 6, 200, 200}));

  Label& label = Add<Label>("label");
  TweenUILabelValue::Begin(label.object(), 1, 0, 1000).Sample(0.5f, false);
  EXPECT_EQ(label.text(), "500");

  SceneObject& flown = panel.object().AddChild("flown");
  // A length of 0 puts the object at its target at once and leaves the tween disabled, so the next
  // Begin starts from x = 10.
  EXPECT_FALSE(TweenPath::Begin(flown, 0, {10, 20, 0}).enabled());
  EXPECT_EQ(flown.transform().localPosition, (Vector3{10, 20, 0}));
  TweenPath& path = TweenPath::Begin(flown, 1, {110, 20, 0});
  path.isPath = true;
  // The x curve is at 0.5 in the middle, which gives 10 + 100 * 0.5 = 60; y starts and ends at 20.
  path.xCurve = {{0, 0, 0, 0}, {1, 1, 0, 0}};
  path.yCurve = {{0, 0, 0, 0}, {0.5f, 0, 0, 0}, {1, 0, 0, 0}};
  path.Sample(0.5f, false);
  EXPECT_EQ(flown.transform().localPosition, (Vector3{60, 20, 0}));
}

TEST_F(Motion, AnAnchoredWidgetFliesInAndOut) {
  Widget& area = Add<Widget>("area");
  Widget& widget = Add<Widget>("flies", {}, &area.object());
  widget.anchors.left = {&area, 1, -10};
  widget.anchors.bottom = {&area, 0, 0};
  UIAnchorAni& flight = widget.object().Add<UIAnchorAni>();
  // Switched off before the offset is set and the clone made, so the flight starts in the active
  // copy.
  widget.object().SetActive(false);
  UIAnchorAni::Fields(flight, [](std::string_view name, auto& field) {
    if constexpr (std::is_same_v<std::decay_t<decltype(field)>, Vector3>) {
      if (name == "animationOffect") field = {0, -1, 0};
    }
  });
  SceneObject& copy = Scene::Clone(widget.object(), &area.object());  // as from a template
  copy.SetActive(true);
  // A tiny step catches the start of the flight, about 75 below its place and nearly transparent.
  // The 60 steps after it make 1.02 seconds, enough to finish.
  Frames(1, 0.001f);
  const Transform& at = copy.transform();
  EXPECT_NEAR(at.localPosition.y, -75, 2);
  EXPECT_LT(copy.Get<Widget>()->alpha(), 0.1f);
  Frames(60, 0.017f);
  EXPECT_EQ(at.localPosition, (Vector3{90, 0, 0}));
  EXPECT_EQ(copy.Get<Widget>()->alpha(), 1);
  copy.Get<UIAnchorAni>()->PlayReverse();
  Frames(60, 0.017f);
  EXPECT_EQ(at.localPosition, (Vector3{90, -75, 0}));
  EXPECT_EQ(copy.Get<Widget>()->alpha(), 0);

  widget.anchors.bottom.target = nullptr;  // then its template says how high it is
  widget.transform().localPosition.y = 30;
  SceneObject& other = Scene::Clone(widget.object(), &area.object());
  // Going on and off before the first frame must not change the resting place, or the flight would
  // not end at y = 30.
  for (const bool active : {true, false, true}) other.SetActive(active);  // as in a panel that was loaded beforehand
  Frames(1, 0.001f);
  EXPECT_LT(other.Get<Widget>()->alpha(), 0.1f);
  Frames(60, 0.017f);
  EXPECT_EQ(other.transform().localPosition, (Vector3{90, 30, 0}));
}

TEST_F(Motion, ScriptsCountScoresAndSendThingsAlongPaths) {
  Add<Label>("score").object().Add<ScoreEffect>();
  Add<Label>("share").object().Add<FloatScoreEffect>();
  Add<PathAnimation>("walker");
  Run(R"(
    local panel = Engine.Scene.Find('UI Root').transform:Find('panel')
    function get(name, class) return panel:Find(name).object:GetComponent(class) end
    score, share = get('score', 'ScoreEffect'), get('share', 'FloatScoreEffect')
    score.prefix, score.delayTime = 'x', 0.25
    score:SetTargetValue(1000)
    share:SetTargetValue(2.5)
    get('walker', 'PathAnimation'):DoLocalPath({Engine.Vector3(10, 0, 0), Engine.Vector3(20, 0, 0)}, 1, function()
      arrived = true
    end))");
  const auto text = [&](const char* name) { return panel.transform().Find(name)->object().Get<Label>()->text(); };
  // A sixteenth is exact in binary, so steps add up without error. After 3 of them, 0.1875
  // seconds, the score's delay of 0.25 still holds; after 8, half a second, the share is at half
  // of 2.5.
  constexpr float kSixteenth = 0.0625f;
  Frames(3, kSixteenth);
  EXPECT_EQ(text("score"), "");
  Frames(5, kSixteenth);
  EXPECT_EQ(text("share"), "1.250");
  Frames(3, kSixteenth);
  EXPECT_EQ(text("score"), "x500");
  Frames(10, kSixteenth);
  EXPECT_EQ(text("score") + " " + text("share"), "x1000 2.5");
  EXPECT_EQ(panel.transform().Find("walker")->localPosition, (Vector3{20, 0, 0}));
  Run("assert(arrived)");
  // Colour parts run from 0 to 255, and hex 80 is 128 too: both give 128 / 255 = 0.502.
  Run("get('score', 'Engine.UI.Label'):SetColor(255, 128, 0) get('score', "
      "'Engine.UI.Label'):SetEffectColor('#00ff0080')");
  const Label& label = *panel.transform().Find("score")->object().Get<Label>();
  EXPECT_NEAR(label.color().g, 0.502f, 0.001f);
  EXPECT_NEAR(label.effectColor().a, 0.502f, 0.001f);
}

TEST_F(Motion, CamerasFitTheShapeOfTheScreen) {
  eye.object().Add<UISceneCameraAdjustor>();
  eye.object().Add<UICameraPersAdjustor>();
  // From 1280 to 1560 wide the size stays 0.51. The widest case shrinks it in proportion, 0.51 *
  // 1560 / 1728 = 0.4604, but keeps the angle.
  const struct {
    int width, height;
    float size, degrees;
  } cases[] = {{1024, 768, 0.6f, 26}, {1280, 720, 0.51f, 20}, {1560, 720, 0.51f, 20}, {1728, 720, 0.4604f, 20}};
  for (const auto& each : cases) {
    Screen::SetResolution(each.width, each.height, false);
    eye.object().Get<UISceneCameraAdjustor>()->SetCameraSize();
    eye.object().Get<UICameraPersAdjustor>()->SetCameraSize();
    EXPECT_NEAR(eye.orthographicSize, each.size, 0.001f) << each.width;
    EXPECT_EQ(eye.fieldOfView, each.degrees) << each.width;
  }
}

}  // namespace
