/*
 * Exercises the helpers that work on a running scene: object and component pools, searches in the
 * object tree, tweens, vibration and screenshots, along with plain helpers for angles, texts, JSON
 * and arrays. Time passes only through Frames, and objects may be destroyed a frame after the call
 * that gave them up. Weak pointers, which turn false once their object is gone, therefore serve as
 * the evidence. Static hooks are put back at the end of the test that changed them.
 */
#include "common/common_utils.h"
#include "common/files/json_helper.h"
#include "common/math_utils.h"
#include "common/objects/array_extension.h"
#include "common/objects/extensions.h"
#include "common/objects/object_common.h"
#include "common/objects/target_became.h"
#include "common/pools/component_pool.h"
#include "common/pools/pool_manager.h"
#include "common/screen_shot_util.h"
#include "common/time/tween_util.h"
#include "common/utils.h"
#include "engine/files/file.h"
#include "engine/graphics/camera.h"
#include "net/proto/fight_report_messages.h"
#include "platform/vibrator.h"
#include "tests/support/world.h"

namespace Game::Common {
namespace {

using engine::SceneObject;
using engine::Vector3;
using Utils::JsonHelper;
using Utils::Utils;
using SceneUtilities = support::World;

TEST_F(SceneUtilities, PooledObjectsComeBackInOrderAndExpire) {
  Pool::GameObjectPool pool(Pool::EPoolType::Hero);
  std::vector<engine::Ptr<SceneObject>> objects;
  for (int i = 0; i < 12; ++i) {
    objects.emplace_back(&engine::Scene::Create(std::to_string(i)));
    objects.back()->transform().localPosition = {1, 2, 3};
    // The pool has room for eleven under one id; the twelfth is refused and is gone a frame later.
    EXPECT_EQ(pool.ReturnObject("ulm", objects.back().get()), i < 11);
  }
  Frames(1);
  EXPECT_FALSE(objects[11]);
  EXPECT_FALSE(pool.ReturnObject("ulm", objects[0].get()));  // it is there already
  // The object returned first is handed out first, with its position reset and still inactive.
  EXPECT_EQ(pool.GetObject("ulm"), objects[0].get());
  EXPECT_EQ(objects[0]->transform().localPosition, Vector3());
  EXPECT_FALSE(objects[0]->activeSelf());
  EXPECT_FALSE(pool.GetObject("brannor"));
  pool.minCount = 2;
  pool.OnUpdate(engine::Clock::realTime() + 19);
  Frames(1);
  EXPECT_TRUE(objects[1]);
  // Ten objects, 1 to 10, are waiting. At 19 seconds none has expired; at 21 they go from the
  // oldest on until minCount is left, so 9 and 10 survive.
  pool.OnUpdate(engine::Clock::realTime() + 21);
  Frames(1);
  EXPECT_FALSE(objects[8]);
  EXPECT_EQ(pool.GetObject("ulm"), objects[9].get());
  pool.ClearAll();
  for (int i = 0; i < 11; ++i) {
    SceneObject& lost = engine::Scene::Create("lost");
    EXPECT_TRUE(pool.ReturnObject("ulm", &lost));
    lost.DestroyNow();  // with its scene
  }
  // Eleven entries were filled with objects that have since been destroyed. If those still
  // counted, this return would be refused.
  EXPECT_TRUE(pool.ReturnObject("ulm", objects[9].get()));  // those take no room

  support::LogCapture log;
  EXPECT_FALSE(pool.ReturnObject("", objects[9].get()));
  EXPECT_TRUE(log.Has("id is empty."));
  pool.ClearAll();
}

TEST_F(SceneUtilities, ATargetIsSeenAlsoWhenItsModelComesLater) {
  const TargetBecame& target = engine::Scene::Create("target").Add<TargetBecame>();
  // These frames pass before there is a renderer, so the target has to look for one again later.
  Frames(2);
  auto& model = target.object().Add<engine::Renderer>();
  Frames(1);
  model.willDraw(engine::Scene::Create("eye").Add<engine::Camera>());
  EXPECT_TRUE(target.isVisible);
  // Nothing draws the model in these frames, and that alone makes the target invisible again.
  Frames(3);
  EXPECT_FALSE(target.isVisible);
}

struct Spark final : PooledComponent {};

TEST_F(SceneUtilities, ComponentsAreReusedAFrameLater) {
  ComponentPool<Spark> pool;
  Spark* const first = pool.TakeComponent();
  ASSERT_TRUE(first && first->enabled());
  EXPECT_EQ(first->transform().position(), engine::Vector3());
  first->object().Add<TargetBecame>();
  first->object().AddChild("child");
  pool.AddToCache(first);
  // Handing in the same component twice must not put it into the pool twice.
  pool.AddToCache(first);
  EXPECT_NE(pool.TakeComponent(), first);
  // An update within the same frame does not release the component yet; it takes one in a later
  // frame.
  MonoPoolManager::GetInstance().UpdateFrame(0);
  EXPECT_NE(pool.TakeComponent(), first);
  Frames(1);
  MonoPoolManager::GetInstance().UpdateFrame(0);
  EXPECT_EQ(first->transform().parent(), &pool.rootTran());
  EXPECT_EQ(pool.TakeComponent(), first);
  // The added component and the child are stripped off before reuse, leaving nothing but the
  // Spark.
  EXPECT_EQ(first->object().components().size(), 1u);
  EXPECT_EQ(first->transform().childCount(), 0u);
  std::vector<engine::Ptr<Spark>> many;
  for (int i = 0; i < 11; ++i) many.emplace_back(pool.TakeComponent());
  // Ten returned components are kept and the eleventh is destroyed.
  for (const auto& each : many) pool.AddToCache(each.get());
  Frames(1);
  EXPECT_TRUE(many[9]);
  EXPECT_FALSE(many[10]);
}

TEST_F(SceneUtilities, ChildrenAreFoundNearestFirst) {
  SceneObject& root = engine::Scene::Create("root");
  SceneObject& a = root.AddChild("a");
  SceneObject& deep = a.AddChild("b");
  EXPECT_EQ(ObjectCommon::GetChild(&root, "b"), &deep);
  SceneObject& direct = root.AddChild("b");
  // The search goes level by level, so the new direct child wins over the deeper one of the same
  // name.
  EXPECT_EQ(ObjectCommon::GetChild(&root, "b"), &direct);
  EXPECT_EQ(ObjectCommon::GetChild(&root, "a/b"), &deep);
  EXPECT_FALSE(ObjectCommon::GetChild(&root, "b/a") || ObjectCommon::GetChild(nullptr, "a"));
  EXPECT_EQ(ObjectCommon::GetChild(&root, "root", true), &root);
  EXPECT_EQ(ObjectCommon::GetParentGameObject(&deep, "root"), &root);
  ObjectCommon::SetObjectAndChildrenLayer(&root, 3);
  deep.layer = 5;
  // Only objects on layer 3 move to layer 4. The deeper child was put on 5 and stays there, so 5 *
  // 10 + 4 gives 54.
  ObjectCommon::SetObjectAndChildrenLayerEx(&root, 3, 4);
  EXPECT_EQ(deep.layer * 10 + direct.layer, 54);
  const engine::Ptr<SceneObject> gone = &deep;
  ObjectCommon::DestoryChildren(root);
  EXPECT_FALSE(gone);
  EXPECT_EQ(root.transform().childCount(), 0u);
}

TEST_F(SceneUtilities, AnglesAndAreasAreJudgedAsListed) {
  // One full turn is added or taken away at most: -400 + 360 is -40, and 800 - 360 is 440, still
  // above 360.
  EXPECT_EQ(Utils::RestrictAngle(-400), -40);
  EXPECT_EQ(Utils::RestrictAngle(800), 440);
  EXPECT_EQ(Utils::RestrictInnerAngle(190), -170);
  EXPECT_EQ(Utils::RestrictAngleBetween(0, 170, -30, 30), 30);
  EXPECT_EQ(Utils::RestrictAngleBetween(0, -170, -30, 30), -30);
  // Layer numbers wrap at 32: 35 selects bit 3 just as 3 does, and that bit has the value 8.
  EXPECT_TRUE(Utils::InLayerMask(3, 8) && Utils::InLayerMask(35, 8));
  const Utils::Positions places{{1, {0, 0, 5}}, {2, {0, 0, 2}}, {3, {5, 0, 0}}, {4, {0, 0, -3}}, {5, {1, 0, 3}}};
  EXPECT_EQ(Utils::GetEntitiesInRange(places, {}, {}, 4), (Utils::Ids{2, 4, 5}));
  // Id 5 is about 3.16 away and 18.4 degrees off the forward direction, so it fits within 20
  // degrees. Id 2 is only 2 away and falls below the minimum of 3.
  EXPECT_EQ(Utils::GetEntitiesInSector(places, {}, engine::kForward, 10, 20, 3), (Utils::Ids{5, 1}));
  EXPECT_EQ(Utils::GetEntitiesFrontLine_Rect(places, {}, engine::kForward, 4, 3, 0, 0), (Utils::Ids{2, 5}));
}

TEST_F(SceneUtilities, TextsAreMeasuredAndCut) {
  EXPECT_EQ(Utils::FormatText(123'456'789), "1.2亿");
  EXPECT_EQ(Utils::FormatText(1'234'567), "123.5万");
  // Shortening begins at one million, so this number is written out although it is far above 万,
  // ten thousand.
  EXPECT_EQ(Utils::FormatText(999'999), "999999");
  EXPECT_EQ(Utils::FormatInternationalText("$12_name"), "name");
  // Without digits between the dollar sign and the underscore there is no prefix to cut off.
  EXPECT_EQ(Utils::FormatInternationalText("$_name"), "$_name");
  EXPECT_EQ(Utils::ToDBC("Ａ　b"), "A b");
  EXPECT_EQ(Utils::Trim(" \u3000\u00A0a \u3000b\u00A0 \u3000"), "a \u3000b");
  EXPECT_EQ(Utils::GetStrLength("aé中"), 5);
  EXPECT_EQ(Utils::StringBytesLengthByUTF8("aé中"), 4);
  EXPECT_EQ(Utils::StringLength("a😀"), 3);
  // Positions count UTF-16 units. The emoji takes two of them, so start 1 and length 2 cut out
  // exactly that character.
  EXPECT_EQ(Utils::Substring("a😀中", 1, 2), "😀");
  EXPECT_THROW(Utils::Substring("ab", 1, 2), std::out_of_range);
  EXPECT_TRUE(Utils::IsLegalText("") && !Utils::IsLegalText("a_b") && Utils::IsAccountValid("a_1"));
  EXPECT_EQ(Utils::SplitString("a,,b", ','), (std::vector<std::string>{"a", "", "b"}));
  EXPECT_EQ(Utils::StringToColor("ff0000"), (engine::Color{1, 0, 0, 1}));
  EXPECT_THROW(Utils::StringToColor("red"), std::invalid_argument);
}

struct FontKind {
  int type = 0;
  std::string name;

  friend bool operator==(const FontKind&, const FontKind&) = default;
  // One list of fields serves both directions, as self may be constant when writing and changeable
  // when reading.
  static void Fields(auto& self, auto&& field) {
    field("type", self.type);
    field("name", self.name);
  }
};

TEST_F(SceneUtilities, ListsTravelAsJson) {
  // The quotes, comma and braces inside the name would break a reader that splits the text without
  // regard to strings.
  const std::vector<FontKind> kinds{{1, "a \"b\", {c}"}, {2, ""}};
  const std::string plain = JsonHelper::ToJson(kinds), indented = JsonHelper::ToJson(kinds, true);
  EXPECT_TRUE(plain.starts_with("{\"Items\":[{\"type\":1,"));
  // Twelve lines have eleven breaks: two to open the object and its list, four for each of the two
  // items and two to close.
  EXPECT_EQ(std::ranges::count(indented, '\n'), 11);
  EXPECT_EQ(JsonHelper::FromJson<FontKind>(plain), kinds);
  EXPECT_EQ(JsonHelper::FromJson<FontKind>(indented), kinds);
  EXPECT_TRUE(JsonHelper::FromJson<FontKind>("{}").empty());
}

TEST_F(SceneUtilities, NumbersAndVectorsComeFromTexts) {
  // The character at index i decides bit i, so "1x1" sets bits 0 and 2, which is 1 + 4.
  EXPECT_EQ(CommonUtils::GetMask("1x1"), 5);
  EXPECT_EQ(CommonUtils::GetMask(std::string(33, '1')), -1);
  std::vector<int> unique{1};
  CommonUtils::CopyFrom(unique, {2, 1, 2});
  EXPECT_EQ(unique, (std::vector<int>{1, 2}));
  // The value is multiplied by 1000, and -1234.5 becomes -1234.
  EXPECT_EQ(MathUtils::FLOAT2INT(-1.2345f), -1234);
  // Too few parts give the zero vector, whereas a part that is no number throws.
  EXPECT_EQ(MathUtils::StringToVector3("1,2"), Vector3());
  EXPECT_EQ(MathUtils::StringToVector3("1,2,3"), (Vector3{1, 2, 3}));
  EXPECT_THROW(MathUtils::StringToVector3("1,x,3"), std::invalid_argument);
  // Here an unreadable part becomes 0 and a missing one takes the default, so y is 0 and z is 7.
  EXPECT_EQ(MathUtils::GetVector3ByString("1:x", {5, 6, 7}), (Vector3{1, 0, 7}));
  EXPECT_TRUE(MathUtils::GetBooleanByString("2", false) && MathUtils::GetBooleanByString("true", true));
  EXPECT_EQ(MathUtils::GetIntArr("1:x:3"), (std::vector<int>{1, 0, 3}));
  EXPECT_EQ(MathUtils::VectorToString({1, 2.5f, 3}, "F2"), "x:1.00,y:2.50,z:3.00");
  EXPECT_EQ(MathUtils::VectorToString({1234, 2.5f, 3}, "N1"), "x:1,234.0,y:2.5,z:3.0");
  // Relative to the centre the point is (1, 0, 0); a quarter turn about the up axis makes it (0,
  // 0, -1), and adding the centre gives (1, 0, -1). The tolerance allows for rounding.
  EXPECT_LT(Distance(MathUtils::RotateAround({2, 0, 0}, {1, 0, 0}, 90, engine::kUp), {1, 0, -1}), 1e-5f);
}

TEST_F(SceneUtilities, SidesAreExchangedTwice) {
  PBProto::FightReport_S2C report;
  report.is_win = true;
  report.attacker_kill_count = 4;
  const PBProto::FightReport_S2C before = report;
  Utils::ReverseAttackerAndDefender(report);
  EXPECT_FALSE(report.is_win);
  EXPECT_EQ(report.defender_kill_count, 4);
  // Exchanging the sides a second time must bring back the first state.
  Utils::ReverseAttackerAndDefender(report);
  EXPECT_EQ(report.attacker_kill_count, before.attacker_kill_count);
}

TEST_F(SceneUtilities, ScriptTweensLoopUntilTheyAreKilled) {
  engine::Transform& transform = engine::Scene::Create("object").transform();
  const engine::TweenHandle loop = TweenUtil::MoveToAndLoop(transform, {2, 0, 0}, 1, 0, 1);
  // Halfway, out-quad gives 1 - 0.5 * 0.5 = 0.75 of the way, which is 1.5. The target is reached
  // after one second and held for another, then the object jumps back to its start.
  for (const float expected : {1.5f, 2.0f, 2.0f, 0.0f, 1.5f}) {  // out-quad, then the pause
    Frames(1, 0.5f);
    EXPECT_NEAR(transform.localPosition.x, expected, 1e-4f);
  }
  TweenUtil::SetEase(loop, engine::Ease::Out(engine::Ease::Back));
  for (int i = 0; i < 8; ++i) {
    Frames(1, 0.5f);
    // An out-back ease would carry x past 2 at the halfway step, to about 2.17, so this bound
    // shows that the running loop keeps its own movement.
    EXPECT_LE(transform.localPosition.x, 2);
  }
  TweenUtil::KillSequence(loop);
  const float place = transform.localPosition.x;
  Frames(3, 0.5f);
  EXPECT_EQ(transform.localPosition.x, place);
}

TEST_F(SceneUtilities, VibrationsAreLimited) {
  using Game::Utility::Vibrator;
  std::vector<std::pair<long, int>> felt;
  Vibrator::AndroidVibrator = {26,
                               [&](long milliseconds, int amplitude) {
                                 felt.emplace_back(milliseconds, amplitude);
                                 // Reports failure for 300 milliseconds, which makes the caller
                                 // fall back on the call without an amplitude.
                                 return milliseconds != 300;
                               },
                               [&](long milliseconds) { felt.emplace_back(milliseconds, 0); }};
  support::LogCapture log;
  Vibrator::Vibrate(12, 0.5f, 0);
  EXPECT_TRUE(log.Has("[Vibrate] Too Long 12, Reset To 10"));
  Vibrator::Vibrate(0.2f, 0, 0);
  Vibrator::AndroidVibrate(300, 9);  // fails
  Vibrator::AndroidVibrator.apiLevel = 25;
  Vibrator::Vibrate(0.2f, 1, 0);
  // Twelve seconds are cut to 10000 ms, and half strength becomes 127 of 255. Strength 0 is raised
  // to 1. The failed call is repeated without an amplitude, and below API level 26 that simpler
  // call is used from the start.
  EXPECT_EQ(felt, (std::vector<std::pair<long, int>>{{10000, 127}, {200, 1}, {300, 9}, {300, 0}, {200, 0}}));
  Vibrator::AndroidVibrator = {};
}

TEST_F(SceneUtilities, AScreenshotIsAPictureInTheGallery) {
  using Game::Utility::ScreenShotUtil;
  const support::TemporaryFolder folder;
  engine::Application::SetDataPath(folder.path());
  engine::Camera& camera = engine::Scene::Create("camera").Add<engine::Camera>();
  camera.clear = engine::Camera::Clear::Color;
  // The background is fully transparent, so the saved alpha of 255 must come from the screenshot
  // code.
  camera.background = {0, 1, 0, 0};
  auto& util = engine::Scene::Create("util").Add<ScreenShotUtil>();
  std::string told;
  const auto take = [&] {
    util.TakeScreenShotAndSaveImage([&] { told += "begin "; }, [&] { told += "end "; },
                                    [&](int answer) { told += std::to_string(answer); });
    // The callbacks come over several frames, so told is complete only after these.
    Frames(3);
  };
  support::LogCapture log;
  take();
  EXPECT_EQ(std::exchange(told, {}), "begin end 1");
  // A picture may not be available where the test runs; then the log is checked instead of the
  // saved file.
  if (const auto picture = ScreenShotUtil::TakeScreenShotImage()) {
    const auto saved = engine::Texture::FromPng(engine::ReadFile(folder / "gallery/MyGame/MyImage.png").value_or(""));
    ASSERT_TRUE(saved);
    EXPECT_EQ(saved->width(), picture->width());
    EXPECT_EQ(saved->pixels()[1], 255);
    EXPECT_EQ(saved->pixels()[3], 255) << "one can look through it";
  } else {
    EXPECT_TRUE(log.Has("False"));
  }
  ScreenShotUtil::permission = ScreenShotUtil::Permission::Denied;
  take();
  // Without permission neither begin nor end is called, just the answer 0.
  EXPECT_EQ(told, "0");
  ScreenShotUtil::permission = ScreenShotUtil::Permission::Granted;
}

TEST(Arrays, AreChangedInRangesThatTheyHave) {
  using A = ArrayExtension;
  std::vector<int> numbers{5, 3, 8, 3, 1};
  EXPECT_EQ(A::IndexOf(numbers, 3), 1);
  EXPECT_EQ(A::IndexOf(numbers, 3, 2), 3);
  // Starting at index 2 with a count of 1 looks at the 8 alone.
  EXPECT_EQ(A::IndexOf(numbers, 3, 2, 1), -1);
  EXPECT_EQ(A::LastIndexOf(numbers, 3), 3);
  EXPECT_EQ(A::LastIndexOf(numbers, 3, 2), 1);
  // Going back two places from index 2 covers 2 and 1, so the 5 at index 0 is out of reach.
  EXPECT_EQ(A::LastIndexOf(numbers, 5, 2, 2), -1);
  std::vector<std::string> names{"five", "three", "eight", "drei", "one"};
  A::Sort(numbers, names);
  EXPECT_EQ(numbers, (std::vector<int>{1, 3, 3, 5, 8}));
  // Names move along with their numbers, and equal numbers keep their order: "three" stays before
  // "drei".
  EXPECT_EQ(names, (std::vector<std::string>{"one", "three", "drei", "five", "eight"}));
  EXPECT_EQ(A::BinarySearch(numbers, 5), 3);
  // A missing value gives the complement of the index where it would have to be inserted, here 3.
  EXPECT_EQ(A::BinarySearch(numbers, 4), ~3);
  // Start 1 and length 4 sort the tail downwards to 1, 8, 5, 3, 3; reversing the first two then
  // gives 8, 1, 5, 3, 3.
  A::Sort(numbers, 1, 4, std::greater<>());
  A::Reverse(numbers, 0, 2);
  EXPECT_EQ(numbers, (std::vector<int>{8, 1, 5, 3, 3}));
  // Source and target overlap, so the values must be moved as if by way of a separate copy.
  A::Copy(numbers, 0, numbers, 1, 4);
  EXPECT_EQ(numbers, (std::vector<int>{8, 8, 1, 5, 3}));
  A::Clear(numbers, 3, 2);
  EXPECT_EQ(numbers, (std::vector<int>{8, 8, 1, 0, 0}));
  EXPECT_THROW(A::Clear(numbers, 4, 2), std::out_of_range);
  EXPECT_THROW(A::ConstrainedCopy(numbers, 0, numbers, 3, 3), std::out_of_range);

  std::vector<std::uint8_t> bytes(8);
  // Offsets are in bytes: 4 is the start of the second int. Its 8 comes first, lowest byte in
  // front, followed by three bytes of the 1 behind it.
  A::BlockCopy(numbers, 4, bytes, 1, 7);
  EXPECT_EQ(bytes, (std::vector<std::uint8_t>{0, 8, 0, 0, 0, 1, 0, 0}));
  A::SetByte(numbers, 1, 1);
  // Setting the second byte to 1 adds 256 to the 8.
  EXPECT_EQ(numbers[0], 264);
  EXPECT_THROW(A::GetByte(numbers, A::ByteLength(numbers)), std::out_of_range);
}

}  // namespace
}  // namespace Game::Common
