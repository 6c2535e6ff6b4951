/*
 * Formats numbers and times, then runs timers, count downs, layered bars and resting buttons
 * through simulated seconds. Frames takes a number of frames and the length of each, so 40 frames
 * of 0.1 are four seconds. Timers get their settings in a parameter object and report through
 * callbacks, which the tests count to see that an end is told once. Some widgets are driven from
 * Lua, which finds them by their path under the UI root.
 */
#include "core/format_text.h"
#include "engine/physics/box_collider.h"
#include "engine/ui/button.h"
#include "engine/ui/label.h"
#include "engine/ui/text_mesh.h"
#include "tests/support/interpreter.h"
#include "tests/support/widgets.h"
#include "ui/widgets/button_interval.h"
#include "ui/widgets/ui_label_count_down.h"
#include "ui/widgets/ui_progress_bar_ex.h"
#include "ui/widgets/ui_timer.h"
#include "ui/widgets/ui_timer_float.h"

namespace {

using namespace engine;
using namespace engine::UI;

// What cannot be filled stays as written: an index without a value, an unclosed brace, a name. A
// format that does not suit, such as F2 for a text or a huge digit count, is dropped and the value
// written plainly. Signs do not count as digits, an exact half like 2.25 goes to the even digit,
// and -0.04 loses its minus when it rounds to zero.
TEST(FormatText, UnderstandsWhatSheetsAndScriptsWrite) {
  const struct {
    const char* format;
    core::Value value;
    const char* text;
  } cases[] = {
      {"{0}", 7, "7"},          {"{0:D2}:{0}", 7, "07:7"},   {"{0:D3}", -7, "-007"},
      {"{0:F1}", 2.25, "2.2"},  {"{0:f0}", 500.0f, "500"},   {"{0:N3}", 1234567.5, "1,234,567.500"},
      {"{0:N0}", -999, "-999"}, {"{0:F1}", -0.04, "0.0"},    {"{0}", 2.5f, "2.5"},
      {"{{{0}}}", "x", "{x}"},  {"{1}", 7, "{1}"},           {"{0:D2", 7, "{0:D2"},
      {"{name}", 7, "{name}"},  {"%s %n {0}", 7, "%s %n 7"}, {"{0:D99999999999}", 7, "7"},
      {"{0:F2}", "x", "x"},
  };
  for (const auto& each : cases) EXPECT_EQ(core::FormatText(each.format, {each.value}), each.text) << each.format;
}

// The angle brackets show whether FormatStr was used. HMS leaves out leading units that are zero:
// 3725 is 3600 + 2 * 60 + 5, so 01:02:05, but 45 is just 45 unless a flag forces the longer form.
// 200000 seconds are written as 2 whole days of 86400. ETT_CUSTOM does so too, yet writes 125 as
// bare minutes and seconds.
TEST(Timers, WriteTheTimeByTheirType) {
  const struct {
    ETimerType type;
    std::uint32_t left;
    const char* text;
    bool minutes = false, hours = false;
  } cases[] = {
      {ETimerType::ETT_HMS, 3725, "<01:02:05>"},  {ETimerType::ETT_HMS, 125, "<02:05>"},
      {ETimerType::ETT_HMS, 45, "<45>"},          {ETimerType::ETT_HMS, 0, "<>"},
      {ETimerType::ETT_HMS, 45, "<00:45>", true}, {ETimerType::ETT_HMS_D, 45, "<00:00:45>", false, true},
      {ETimerType::ETT_YMDHMS, 3725, "<3725>"},   {ETimerType::ETT_YMD, 3725, "02:05"},
      {ETimerType::ETT_DHMS_ZH, 200000, "<2>"},   {ETimerType::ETT_CUSTOM, 200000, "<2>"},
      {ETimerType::ETT_CUSTOM, 125, "02:05"},     {static_cast<ETimerType>(16), 125, ""},
  };
  for (const auto& each : cases) {
    TimerParam param;
    param.TimerType = each.type;
    param.FormatStr = "<{0}>";
    param.ForceMMSS = each.minutes;
    param.ForceHHMMSS = each.hours;
    EXPECT_EQ(FormatTimer(each.left, param), each.text) << static_cast<int>(each.type) << " " << each.left;
  }
}

using Timed = WidgetTest<support::Interpreter>;

TEST_F(Timed, ScriptsWriteTheLargeNumbersOfLabels) {
  Run("Util = {FormatNumber = function(text, type) return text:sub(1, -4) .. 'k' .. type end}");
  Label& label = Add<Label>("label");
  label.SetText("12000");
  EXPECT_EQ(label.text(), "12000");
  label.formatNumType = Label::FormatNumType::AllThousands;
  // The label already holds the first text, so SetText must format it again instead of stopping at
  // an equal text.
  for (const auto& [text, written] : {std::pair("12000", "12k2"), {"999", "999"}, {"12000 ways", "12000 ways"}}) {
    label.SetText(text);
    EXPECT_EQ(label.text(), written);
  }
}

// Of the 6 seconds the last 2 are written with tenths, so "4 left" and "1.5 left" both appear, and
// the colour changes for the last 3. The label has its text as soon as StartTimer returns, before
// a frame has passed.
TEST_F(Timed, AScriptCountsDownWithTenthsAtTheEnd) {
  UITimer& timer = Add<UITimer>("timer");
  timer.m_ShowType = ETimerShowType::ETT_ALL;
  timer.m_Label = &timer.object().Add<Label>();
  timer.m_TextMesh = &Add<TextMesh>("mesh");
  timer.m_Sprite = &timer.object().Add<Sprite>();
  Run(R"(
    local param = TimerParam()
    param.TimerType, param.LifeTime, param.FormatStr = ETimerType.ETT_HMS, 6, '{0} left'
    param.BEndEffect, param.EndEffectTime, param.BIsTimeScale = true, 2, true
    param.ShouldChangeColor, param.ChangeColorTime, param.ChangeToColor = true, 3, Engine.Color(1, 0, 0, 1)
    timer = Engine.Scene.Find('UI Root').transform:Find('panel/timer').object:GetComponent('UITimer')
    updates, ends = 0, 0
    timer:StartTimer(param, function() ends = ends + 1 end, function() updates = updates + 1 end))");
  EXPECT_EQ(timer.m_Label->text(), "6 left");
  std::set<std::string> shown;
  // Allows 7 seconds for a timer of 6, so one that never ends fails the checks below instead of
  // hanging.
  for (int i = 0; i < 70 && !timer.IsEnd(); ++i) {
    Frames(1, 0.1f);
    shown.insert(timer.m_Label->text());
  }
  EXPECT_TRUE(shown.contains("4 left") && shown.contains("1.5 left") && shown.contains("0.0 left"));
  EXPECT_EQ(timer.m_TextMesh->text(), timer.m_Label->text());
  EXPECT_EQ(timer.m_Label->color(), (Color{1, 0, 0, 1}));
  EXPECT_TRUE(timer.IsEnd());
  Run("assert(ends == 1 and updates > 10, ends .. ' ' .. updates)");
  Run("timer:StopTimer(false) assert(ends == 1)");
  // The largest 32-bit life time must not overflow into a moment that has already passed.
  Run("local param = TimerParam() param.LifeTime = 4294967295 timer:StartTimer(param) assert(not timer.IsEnd)");
}

// After 12 of 20 seconds about 8 are left. The panel is then closed for 4 seconds, and the timer
// has to catch up by the clock when it opens again, leaving about 4; closed for 5 more, it has run
// out. The two frames after opening give it time to do so.
TEST_F(Timed, ATimerKnowsHowLongItsPanelWasClosed) {
  UITimer& timer = Add<UITimer>("timer");
  timer.m_Label = &timer.object().Add<Label>();
  const auto param = std::make_shared<TimerParam>();
  param->TimerType = ETimerType::ETT_HMS;
  param->LifeTime = 20;
  param->FormatStr = "{0}";
  param->BEndEffect = param->BIsTimeScale = true;
  param->EndEffectTime = 10;
  timer.StartTimer(param, {}, {});
  const auto close = [&](int seconds) {
    panel.object().SetActive(false);
    Frames(seconds * 10, 0.1f);
    panel.object().SetActive(true);
    Frames(2, 0.1f);
  };
  Frames(120, 0.1f);
  EXPECT_GT(std::stof(timer.m_Label->text()), 7);
  close(4);
  EXPECT_LT(std::stof(timer.m_Label->text()), 5.1f);
  close(5);
  EXPECT_TRUE(timer.IsEnd());
}

TEST_F(Timed, SpriteTimersDrain) {
  UITimerFloat& timer = Add<UITimerFloat>("timer");
  timer.m_ShowType = ETimerShowType::ETT_SPRITE;
  timer.m_Sprite = &timer.object().Add<Sprite>();
  auto param = std::make_shared<TimerParamFloat>();
  param->LifeTime = 10;
  int ends = 0;
  timer.StartTimer(param, [&] { ++ends; });
  Frames(40, 0.1f);
  // The tolerance allows for a step of one second, which is 0.1 of the sprite's fill over a life
  // of 10.
  EXPECT_NEAR(timer.GetLeftTime(), 6, 1.01f);
  EXPECT_NEAR(timer.m_Sprite->fillAmount(), 0.6f, 0.101f);
  Frames(70, 0.1f);
  EXPECT_EQ(ends, 1);
  EXPECT_EQ(timer.m_Sprite->fillAmount(), 0);
}

// The value spans all layers: 0.5 of 3 is 1.5, so the second layer is half full with a full one
// below it, and the count says 2. The background needs some frames to follow to 300 * 0.5 = 150. A
// new count after 0 must bring back the sprites that the empty bar had hidden.
TEST_F(Timed, LayeredBarsShowTheLayerThatIsBeingEmptied) {
  UIProgressBarEx& bar = Add<UIProgressBarEx>("bar");
  Sprite& below = AddSprite("plain", Sprite::Type::Simple, 300, 20);
  Sprite& upper = AddSprite("plain", Sprite::Type::Simple, 300, 20);
  bar.foreground = &below;
  bar.mAssistantFG = &upper;
  bar.mAssistantBG = &AddSprite("plain", Sprite::Type::Simple, 300, 20);
  bar.coutLab = &Add<Label>("count");
  bar.str_fgList = {"gold", "silver", "bronze"};
  Frames(1);
  Run(R"(
    local bar = Engine.Scene.Find('UI Root').transform:Find('panel/bar').object:GetComponent('UIProgressBarEx')
    bar.count = 3)");
  EXPECT_EQ(upper.spriteName() + " " + bar.coutLab->text(), "gold 3");
  bar.SetValue(0.5f);
  EXPECT_EQ(upper.spriteName() + " " + below.spriteName() + " " + bar.coutLab->text(), "silver bronze 2");
  EXPECT_EQ(upper.drawRegion(), (Vector4{0, 0, 0.5f, 1}));
  EXPECT_EQ(below.drawRegion(), (Vector4{0, 0, 1, 1}));
  Frames(10);
  EXPECT_EQ(bar.mAssistantBG->width(), 150);
  bar.SetValue(0);
  EXPECT_FALSE(below.object().activeSelf());
  EXPECT_EQ(upper.drawRegion().z, 0);
  bar.SetCount(1);  // the next enemy is a weak one
  EXPECT_TRUE(below.object().activeSelf());
  bar.SetCount(3);
  EXPECT_TRUE(upper.object().activeSelf());
}

// From 3 the label reaches 00 after three seconds and shows it for one more, so the end comes at
// 4. The 00 is heard twice. Steps of 0.0625 are exact in binary, so a hundred of them add up
// without drift, and 0.13 leaves room for two frames.
TEST_F(Timed, ACountDownShowsZeroForAStepBeforeItFinishes) {
  SceneObject& object = Scene::Create("label");
  auto& label = object.Add<Label>();
  using Game::Common::UILabelCountDown;
  auto& countDown = UILabelCountDown::Set(object, 3, "{ss}");
  std::vector<std::string> shown;
  float finished = 0;
  countDown.onCountDown = [&](UILabelCountDown&) { shown.push_back(label.text()); };
  const float start = Clock::realTime();
  countDown.onFinish = [&](UILabelCountDown&) { finished = Clock::realTime() - start; };
  Frames(100, 0.0625f);
  EXPECT_EQ(shown, (std::vector<std::string>{"03", "02", "01", "00", "00"}));
  EXPECT_NEAR(finished, 4, 0.13);
  EXPECT_FALSE(countDown.isRunning());
}

TEST_F(Timed, AButtonRestsAfterAClick) {
  Sprite& area = AddSprite("plain", Sprite::Type::Simple, 100, 50);
  area.object().Add<BoxCollider>();
  int clicks = 0;
  Button& button = area.object().Add<Button>();
  button.onClick.Add([&] { ++clicks; });
  area.object().Add<ButtonInterval>();
  Frames(2);
  Click(area.object());
  Frames(2);
  Click(area.object());
  EXPECT_EQ(clicks, 1);
  Frames(12);
  Click(area.object());
  EXPECT_EQ(clicks, 2);
  Frames(12);
  // When the rest is over, ButtonInterval must not enable a button that its own click handler has
  // disabled.
  button.onClick.Add([&] { button.SetIsEnabled(false); });  // such as one that a player needs only once
  Click(area.object());
  Frames(12);
  EXPECT_FALSE(button.isEnabled());
}

}  // namespace
