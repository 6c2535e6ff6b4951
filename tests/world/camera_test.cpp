/*
 * Drives a TPCamera frame by frame and checks where it stands, how it turns and zooms, and what it
 * tells its listeners. The fixture enters the state Near, aimed at a target object; the tests then
 * change states, views, fingers or the target, let time pass with Frames, and read the result from
 * the camera. Fighters reach it through the static IEntityManager::current, and fight events are
 * heard after RegisterEvent(true). Several tests work on what hangs on the camera instead: shakes,
 * zooms, widget margins, a scene animation and the Lua interface. Statics such as presentMap
 * outlive a test, so they are put back.
 */
#include "common/events/client_event_manager.h"
#include "common/state/present_map.h"
#include "common/time/timer_manager.h"
#include "engine/device/screen.h"
#include "engine/ui/root.h"
#include "engine/ui/widget.h"
#include "entity/i_entity_manager.h"
#include "fight/start/fight_start_controller.h"
#include "script/config/lua_data_manager.h"
#include "tests/support/interpreter.h"
#include "ui/safe_area_adapter_config.h"
#include "world/camera/camera_tween_manager.h"
#include "world/camera/main_scene_camera_move_offset.h"
#include "world/camera/tp_camera.h"

namespace Game::Common {
namespace {

using engine::Scene;
using engine::Vector2;
using engine::Vector3;
using enum TPCamera::ECameraView;

/// Fighters that stand where a test says.
struct Fighters final : engine::Object, IEntityManager {
  // Appends and leaves what the caller has already collected in the list.
  void AddLivingPositions(std::vector<Vector3>& positions) const override {
    positions.insert(positions.end(), places.begin(), places.end());
  }
  std::vector<Hero> GetShownHeroes(EFightGroup) const override { return {}; }
  void RemoveAllEntity() override { places.clear(); }

  // Tests change this between frames, and its spread is what a battle view has to frame. An empty
  // list stands for a fight in which nobody is left.
  std::vector<Vector3> places;
};

class Cameras : public support::Interpreter {
 protected:
  // Members are built in the order of their declaration, so the fighters, the state list and both
  // records exist before the body hands out their addresses. The camera keeps those pointers, and
  // they stay valid as long as the fixture does.
  Cameras() : camera(TPCamera::Make()) {
    IEntityManager::current = &fighters;
    camera.cameraStateList = &states;
    // The order gives the index: Near is 0 and Far is 1, which EnterStates checks.
    states.tpCameraStates = {&near, &far};
    near.distance = 12;
    near.right = far.right = 0;
    near.mouseX = 0, near.mouseY = 30;
    far.distance = 18, far.distanceRange = {8, 24};
    far.mouseX = 90, far.mouseY = 50;
    // Entered without a blend, so that a test begins at Near's values and not on the way to them.
    // The state list must be filled before this, because the name is looked up there.
    camera.ChangeState("Near", false);
    target.transform().SetPosition({3, 0, 8});
    camera.Target = &target.transform();
    camera.SetActive(true);
  }
  // presentMap is global: an isFight or sceneId set by one test would otherwise reach the next.
  ~Cameras() override { presentMap = {}; }

  // The world position of the rendering camera, not of the TPCamera's own transform. Shakes move
  // the former within its parent, so the two can differ.
  Vector3 eye() const { return camera.mainCamera->transform().position(); }
  /// The events that were pushed since the last call.
  int Moved() { return std::exchange(moved, 0); }
  // Has to run before Moved() means anything, since the counter stays at 0 until this handler is
  // registered.
  void CountMoves() {
    ClientEventManager::GetInstance().RegisterEvent(GEOnSceneCameraTransformChanged,
                                                    [this](const ClientEvent&) { ++moved; });
  }

  Fighters fighters;
  TPCameraListData states;
  // A test that edits one of these records calls ChangeState afterwards, which is when the camera
  // takes up the new values.
  TPCameraState near{"Near"}, far{"Far"};
  TPCamera& camera;
  engine::SceneObject& target = Scene::Create("target");
  int moved = 0;
};

/// Every way in which a fight and a walk move the camera, at each frame rate: it never leaps, turns or zooms faster
/// than a person can follow, and each second it is where it would be at any other rate.
TEST_F(Cameras, NeverJump) {
  // Pairs of a second and what happens then. The times must ascend, because the loop below walks
  // the list once and stops at the first step that still lies ahead.
  const std::pair<float, std::function<void()>> kScript[] = {
      {1, [&] { camera.ChangeState("Far", true); }},
      {1.5f, [&] { camera.SetCameraView(LockFreeView); }},
      {4, [&] { camera.ChangeState("Near", true); }},
      {6,
       [&] {
         // Two fighters 6 units apart, one of them where the target stands, so the middle of the
         // fight lies 3 units beside it.
         fighters.places = {target.transform().position() + Vector3{-6, 0, 0}, target.transform().position()};
         camera.SetCameraView(BattleView);
         camera.SetCameraInfo(false);
         ClientEventManager::GetInstance().PushEvent(GEFightStarted);
       }},
      {8,
       [&] {
         // Placed relative to the first fighter, hence 10 units to the left of the target and 5
         // further along z. This relies on the step at second 6 having filled the list.
         fighters.places.push_back(fighters.places[0] + Vector3{-4, 0, 5});
       }},
      {10, [&] { fighters.places.pop_back(); }},
      {12,
       [&] {
         // The fight has aimed the camera at a point of its own, so the target must be given back
         // before the locked view can follow the heroes again.
         camera.Target = &target.transform();
         camera.SetCameraView(LockView);
       }},
  };
  // Without this the GEFightStarted of second 6 would go unheard. One call serves all three rates.
  camera.RegisterEvent(true);
  std::vector<std::vector<Vector3>> places;
  for (const int rate : {15, 30, 60}) {
    const float seconds = 1 / static_cast<float>(rate);
    // The previous rate leaves the camera at the end of the script. What the script touched is put
    // back here, otherwise the second and third run would start elsewhere and the comparison at
    // the end would mean nothing.
    fighters.places.clear();
    camera.SetIsFighting(false);
    camera.SmoothFollow = 5;
    camera.SetCameraView(LockView);
    camera.StopLerp();
    camera.m_AutoAdjustRotation = true;
    target.transform().SetPosition({3, 0, 8});
    camera.Target = &target.transform();
    camera.ChangeState("Near", false);
    camera.SetCameraInfo(true);
    // Lets the reset settle before speeds are measured, so that the leap back to the start does
    // not count as one.
    Frames(2, seconds);
    places.emplace_back();
    float fastest = 0, quickest = 0;
    auto next = std::begin(kScript);
    for (int frame = 0; frame < 15 * rate; ++frame) {
      const float time = static_cast<float>(frame) * seconds;
      // The small margin makes up for rounding: frame 90 at 15 frames a second should be second 6,
      // but the product may fall just short of it, and the step would then come a frame late at
      // one rate and not at another.
      for (; next != std::end(kScript) && next->first <= time + 1e-4f; ++next) next->second();
      // The target runs at 4 units a second and stands still during the fight, from second 6 to
      // 12.
      if (time < 6 || time >= 12) target.transform().localPosition += Vector3{4, 0, 0} * seconds;  // heroes run
      const Vector3 before = eye();
      const engine::Quaternion turn = camera.transform().rotation();
      Frames(1, seconds);
      // Divided by the frame's length to compare the rates: 0.4 units within a fifteenth of a
      // second are 6 units a second.
      fastest = std::max(fastest, Distance(before, eye()) / seconds);
      quickest = std::max(quickest, engine::Angle(turn, camera.transform().rotation()) / seconds);
      // Taken in the last frame of a second, for instance frames 14 and 29 at 15 a second, which
      // gives 15 places for each rate.
      if (frame % rate == rate - 1) places.back().push_back(eye());
    }
    EXPECT_LT(fastest, 18) << rate;
    EXPECT_LT(quickest, 90) << rate;
    // Guards against passing by standing still: a camera that keeps up with a run of 4 units a
    // second and also moves between views must at some time be faster than that.
    EXPECT_GT(fastest, 4) << rate;
  }
  // The run at 60 frames is the measure. The one at 15 may stray further from it than the one at
  // 30, as its steps are coarser.
  for (std::size_t second = 0; second < places[0].size(); ++second) {
    EXPECT_LT(Distance(places[0][second], places[2][second]), 1.5f) << second;
    EXPECT_LT(Distance(places[1][second], places[2][second]), 0.6f) << second;
  }
}

TEST_F(Cameras, ChangeSmoothlyAlsoWhenTheViewChangesAtOnce) {
  camera.ChangeState("Far", true);
  // Comes in the same frame as the state change and must neither cut its blend short nor finish
  // it.
  camera.SetCameraView(LockFreeView);
  Frames(1, 0.1f);
  // A tenth of a second is a twentieth of a two-second blend: 90 degrees * 0.05 = 4.5, and from 12
  // to 18 units 6 * 0.05 = 0.3.
  EXPECT_NEAR(camera.mouseX, 4.5f, 0.1f);
  EXPECT_NEAR(camera.distance, 12.3f, 0.1f);
}

TEST_F(Cameras, KeepAWholeFightInThePicture) {
  // 11 units apart, with the middle at (-3 + 8) / 2 = 2.5.
  fighters.places = {{-3, 0, 5}, {8, 0, 5}};
  camera.SetCameraView(BattleView);
  ClientEventManager::GetInstance().PushEvent(GEFightStarted);
  EXPECT_FALSE(camera.isFighting()) << "nobody has registered it";
  camera.RegisterEvent(true);
  // Registering twice must do no harm: if the second call undid the first, the next event would be
  // lost.
  camera.RegisterEvent(true);
  ClientEventManager::GetInstance().PushEvent(GEFightStarted);
  ASSERT_TRUE(camera.isFighting());
  // Set by hand, too far out, to see how fast the camera corrects it: 0.3 units in a tenth of a
  // second are 3 units a second.
  camera.distance = 14;
  Frames(1, 0.1f);
  EXPECT_NEAR(camera.distance, 13.7f, 1e-4) << "at most zoomingSpeed";
  Frames(200, 0.1f);
  EXPECT_FLOAT_EQ(camera.distance, 12) << "11 units are the standard";
  EXPECT_NEAR(Distance(camera.Target->position(), {2.5f, 0, 5}), 0, 1e-3);
  for (const Vector3 place : fighters.places) {
    const Vector3 seen = camera.mainCamera->WorldToViewport(place);
    // Viewport coordinates run from 0 to 1 across the picture, and a positive z lies in front of
    // the camera. A point behind it could otherwise pass by its x and y alone.
    EXPECT_TRUE(seen.x > 0 && seen.x < 1 && seen.y > 0 && seen.y < 1 && seen.z > 0) << seen.x << " " << seen.y;
  }
  // A single fighter has no spread, so the distance shrinks to its lower bound and no further.
  fighters.places = {{0, 0, 5}};
  Frames(20, 0.1f);
  EXPECT_FLOAT_EQ(camera.distance, 11) << "the least";
  fighters.places.clear();
  // With nobody left there is no middle to compute, and the camera must keep aiming at the last
  // one.
  const Vector3 middle = camera.Target->position();
  Frames(5, 0.1f);
  EXPECT_EQ(camera.Target->position(), middle);
  // 5.5 is half of the standard 11 units and gives the full ratio, no spread gives 0. These are
  // the two ends seen above as the distances 12 and 11.
  EXPECT_FLOAT_EQ(camera.CalBattleViewRatio(5.5f, 0), 1);
  EXPECT_FLOAT_EQ(camera.CalBattleViewRatio(0, 0), 0);
}

TEST_F(Cameras, EnterStates) {
  far.lerpTime = 0;
  far.useFixedFocusPosition = true;
  far.fixedFocusPosition = {1, 2, 3};
  camera.ChangeState("Far", true);
  // A state with no blend time of its own is still blended when asked to, over 2 seconds.
  EXPECT_EQ(camera.lerpTime, 2);
  EXPECT_EQ(camera.index, 1);
  EXPECT_EQ(camera.Target->position(), (Vector3{1, 2, 3}));
  // The flag is used up in the camera's copy, while the record keeps it. That is why
  // far.useFixedFocusPosition is switched off by hand further down.
  EXPECT_FALSE(camera.currentCameraState().useFixedFocusPosition);
  EXPECT_EQ(camera.currentCameraState().Name, "Far");
  Frames(10, 0.1f);
  // Ten frames are half of the 2 seconds: 90 / 2 = 45 degrees and 12 + 6 / 2 = 15 units. The
  // eleven frames after that pass the end.
  EXPECT_NEAR(camera.mouseX, 45, 0.1);
  EXPECT_NEAR(camera.distance, 15, 0.1);
  Frames(11, 0.1f);
  EXPECT_FALSE(camera.isLerpCamera);
  EXPECT_FLOAT_EQ(camera.mouseX, 90);

  // From 170 to -170 the plain numbers meet at 0 halfway, a turn of 340 degrees. The short way is
  // 20 degrees and has 180 at its middle.
  near.mouseX = 170, far.mouseX = -170;
  near.mouseY = far.mouseY = 0;
  for (const bool shortest : {false, true}) {
    camera.ChangeState("Near", false);
    far.lerpByQuaternion = shortest;
    camera.ChangeState("Far", true);
    Frames(10, 0.1f);
    EXPECT_NEAR(camera.mouseX, shortest ? 180 : 0, 0.1);
  }
  near.mouseX = 0;
  far.lerpByQuaternion = false;

  CameraLevelState level;
  level.cameraStateName = "Far";
  level.relativeAngle = true;
  // The null entry stands before the match, so a search through the list has to step over it.
  states.cameraLevelStateList = {nullptr, &level};
  far.mouseX = 100;
  target.transform().SetEulerAngles({0, 90, 0});
  // The fixed focus above has replaced the target, and the relative angle is to be taken from this
  // object's turn.
  camera.Target = &target.transform();
  far.useFixedFocusPosition = false;
  camera.ChangeState("Far", false);
  // The target's 90 degrees and the state's 100 make 190, which is kept as 190 - 360 = -170.
  EXPECT_NEAR(camera.mouseX, -170, 1e-3);
  EXPECT_NEAR(camera.sceneCameraState().mouseX, -170, 1e-3);
  EXPECT_FLOAT_EQ(far.mouseX, 100) << "the asset's records stay";

  // Makes the record itself the current state, not a copy. Entering it again must leave the
  // distance alone and still apply other values, such as the near plane.
  camera.SetCurrentCameraState(&near);
  camera.distance = 17;
  near.near = 0.5f;
  camera.ChangeState("Near", false);
  EXPECT_FLOAT_EQ(camera.distance, 17) << "it was in that very record";
  EXPECT_FLOAT_EQ(camera.mainCamera->nearPlane, 0.5f);
  camera.ChangeState("Far", false);
  EXPECT_EQ(near.Name, "Near") << "and does not write into it";
  camera.ChangeState("nothing", false);
  // A name that no record has leaves State() at the first record of the list, not at null.
  EXPECT_EQ(camera.State(), &near);
}

TEST_F(Cameras, WidenNarrowScreensOnce) {
  engine::UI::Root::Make();
  // The second pass shows that widening starts from the angle that was asked for: if it started
  // from the widened one, the view would grow with each event.
  for (int i = 0; i < 2; ++i) {
    engine::Screen::SetResolution(1600, 1200, false);
    ClientEventManager::GetInstance().PushEvent(GEOnGameViewChanged);
    // Keeps the width of a 16 by 9 picture on a 4 by 3 screen: tan(22.5°) * (16/9) / (4/3) =
    // 0.552, whose angle is 28.91 degrees, doubled 57.82.
    EXPECT_NEAR(camera.mainCamera->fieldOfView, 57.82f, 0.01);
    camera.SetFieldOfView(45, true);
    EXPECT_NEAR(camera.mainCamera->fieldOfView, 57.82f, 0.01);
  }
  engine::Screen::SetResolution(1920, 1080, false);
  ClientEventManager::GetInstance().PushEvent(GEOnGameViewChanged);
  EXPECT_FLOAT_EQ(camera.mainCamera->fieldOfView, 45);
}

TEST_F(Cameras, ShowTheSameWidthOnUprightScreensWhateverTheAngle) {
  engine::UI::Root::Make();
  engine::Screen::SetResolution(540, 960, false);
  // Of 960 rows 555 are covered, which leaves 405 to a width of 540.
  engine::UI::Root::letterbox = {0, 555};  // what is left is 4 by 3
  ClientEventManager::GetInstance().PushEvent(GEOnGameViewChanged);
  for (const float angle : {30, 45, 60}) {
    const auto halfHeight = [](float degrees) { return std::tan(degrees * engine::kDegreesToRadians / 2); };
    camera.SetFieldOfView(angle, true);
    // Half the width is the tangent of half the angle times the aspect. At 45 degrees the right
    // side is 0.414 * 1.778 = 0.736, and the upright screen has to show just as much.
    EXPECT_NEAR(halfHeight(camera.mainCamera->fieldOfView) * 540 / 960, halfHeight(angle) * 1280 / 720, 0.001);
  }
  // The letterbox is static and would narrow the picture of later tests.
  engine::UI::Root::letterbox = {};
}

TEST_F(Cameras, LeaveWidgetsRoomBesideANotch) {
  const struct {
    float left, right;  // shares of the screen to which the sides are tied
    // A side tied to the left edge moves 40 inwards, one tied to the right edge 40 back, and one
    // tied to the middle stays.
    float movedLeft, movedRight;
  } cases[] = {{0, 1, 40, -40}, {1, 1, -40, -40}, {0.5f, 0.5f, 0, 0}};
  Adapt::SafeAreaAdapterConfig::SetSafeAreaX(40);
  for (const auto& each : cases) {
    auto& widget = Scene::Create("widget").Add<engine::UI::Widget>();
    widget.anchors.left.relative = each.left;
    widget.anchors.right.relative = each.right;
    // No frame passes before the checks, so the shift has to happen while the component is added;
    // the safe area must be set by then.
    widget.object().Add<MainSceneCameraMoveOffset>();
    EXPECT_EQ(widget.anchors.left.absolute, each.movedLeft);
    EXPECT_EQ(widget.anchors.right.absolute, each.movedRight);
  }
  Adapt::SafeAreaAdapterConfig::SetSafeAreaX(0);
}

TEST_F(Cameras, ShakeAboutTheirPlace) {
  CameraShake& shake = *camera.GetCameraShake();
  const auto offset = [&] { return camera.mainCamera->transform().localPosition; };
  for (const int rate : {15, 30, 60}) {
    const float seconds = 1 / static_cast<float>(rate);
    shake.ShakePosition(0.6f, {0, 0.3f, 0}, 6, 0, false, true, 2, false);
    float largest = 0, step = 0;
    // Runs for one second, longer than the 0.6 of the shake, so that the check after the loop sees
    // the camera back in its place.
    for (int i = 0; i < rate; ++i) {
      const float before = offset().y;
      Frames(1, seconds);
      largest = std::max(largest, std::abs(offset().y));
      step = std::max(step, std::abs(offset().y - before));
      EXPECT_EQ(offset().x, 0);
    }
    // Even with nine frames to a shake, as at 15 a second, some must catch it well away from the
    // centre. The strength of 0.3 is the most it may reach.
    EXPECT_GT(largest, 0.08f) << rate;
    EXPECT_LE(largest, 0.3f) << rate;
    EXPECT_LT(step, 0.5f) << rate;
    EXPECT_EQ(offset(), Vector3()) << rate;
  }
  shake.ShakePosition(1, {0, 0.3f, 0}, 7, 0, false, true, 2, false);
  shake.ShakePosition(5, {0.3f, 0, 0}, 10, 0, false, true, 1, false);
  Frames(3);
  EXPECT_EQ(offset().x, 0) << "a weaker one waits for nobody";
  // A stronger shake joins the running one: both z and y are moving afterwards.
  shake.ShakePosition(2, {0, 0, 0.3f}, 13, 0, false, true, 3, false);
  Frames(3);
  EXPECT_NE(offset().z, 0);
  EXPECT_NE(offset().y, 0);
  Frames(20);
  EXPECT_FALSE(shake.isShaking());
  EXPECT_EQ(offset().y, 0);
  // The refused sideways shake was to last 5 seconds. This wait shows that it does not turn up
  // once the others are over.
  Frames(30);
  EXPECT_EQ(offset(), Vector3());
}

TEST_F(Cameras, ZoomAndReturn) {
  // Setting package.loaded makes require take the module as loaded, so the two rows given here are
  // not replaced by the real sheet.
  Run(R"(ConfCameraTween = {keys = {1, 2}, [1] = {id = 1, fieldview = -10, neartime = 0.2, fartime = 0.2},
                            [2] = {id = 2, fieldview = -10, cdelay = 1}}
         package.loaded["GameConfig/Data/ConfCameraTween"] = true)");
  camera.ChangeState("Near", false);
  // The half degree tells an exact return from a rounded one.
  near.fieldOfView = 44.5f;
  camera.ChangeState("Near", false);
  auto& zooms = CameraTweenManager::GetInstance();
  // Refers into the camera's own field, so it must not be read after DestroyNow below.
  const float& view = camera.mainCamera->fieldOfView;
  zooms.PlayCameraTween(1);
  zooms.PlayCameraTween(2);
  Frames(4);
  EXPECT_LT(view, 36) << "although the camera follows its target";
  Frames(8);
  EXPECT_EQ(view, 44.5f);
  EXPECT_FALSE(zooms.IsPlaying(camera.mainCamera.get()));
  zooms.PlayCameraTween(2);
  Frames(2);
  // 44.5 - 10 would be 34.5, and the zoom goes to the whole number 34. The way back ends at 44.5
  // again.
  EXPECT_EQ(view, 34) << "no time is no reason to stay there";
  // Destroyed in the middle of zoom 2, which therefore has no chance to end by itself.
  camera.mainCamera->object().DestroyNow();
  auto& other = Scene::Create("other");
  other.tag = "MainCamera";
  auto& eye = other.Add<engine::Camera>();
  zooms.PlayCameraTween(2);
  Frames(2);
  EXPECT_EQ(eye.fieldOfView, 50) << "the zoom of a camera that is gone holds up nobody";
  Frames(25);
  EXPECT_EQ(eye.fieldOfView, 60);
}

TEST_F(Cameras, FollowFingers) {
  camera.SetRotation({10, 0});
  EXPECT_EQ(camera.mouseX, 0) << "locked";
  camera.SetCameraView(LockFreeView);
  camera.StopLerp();
  camera.SetRotation({2, -5});
  // The smaller sideways part of the drag is dropped, while the -5 raises the angle to 45.
  EXPECT_EQ(camera.mouseX, 0);
  EXPECT_EQ(camera.mouseY, 45);

  camera.ScrollDistance(20);
  EXPECT_EQ(camera.distance, 12) << "the state does not allow it";
  near.enableCameraAdjust = true;
  near.mouseXLimit = {-30, 30};
  camera.ChangeState("Near", false);
  camera.ScrollDistance(-20);
  EXPECT_EQ(camera.distance, 13) << "two fingers go a long way, and bring it nearer when they spread";
  EXPECT_FALSE(camera.m_AutoAdjustDistance);
  Frames(1, 0.1f);
  // The sideways part would pass the limit of 30 degrees and is refused as a whole, not stopped at
  // 30. The vertical part of the same swipe still counts.
  camera.OnSwipeHandler({100, 20});
  EXPECT_FLOAT_EQ(camera.mouseX, 0) << "beyond the limit";
  EXPECT_FLOAT_EQ(camera.mouseY, 20);
  Frames(1, 0.1f);
  camera.OnSwipeHandler({0, 0});
  Frames(1, 0.1f);
  EXPECT_NEAR(Distance(eye(), camera.transform().position()), 0, 1e-5);

  // A camera that follows loosely trails far behind a runner, and the first touch must not make it
  // catch up within one frame.
  for (const float closely : {10.0f, 0.5f}) {  // somebody runs, and then a finger comes
    camera.SmoothFollow = closely;
    Vector3 last, lastView;
    for (int i = 0; i < 60; ++i) {
      // Overwritten in each round, so after the loop they hold the view just before the last
      // frame, the one with the swipe.
      last = eye(), lastView = camera.transform().forward();
      target.transform().SetPosition(target.transform().position() + Vector3{0.05f, 0, 0});
      if (i == 59) camera.OnSwipeHandler({1, 0});
      Frames(1, 0.0167f);
    }
    EXPECT_LT(Distance(eye(), last), 0.1f) << "the picture jumps";
    EXPECT_LT(Angle(camera.transform().forward(), lastView), 0.2f) << "the picture jumps";
  }
  camera.SmoothFollow = 10;
  // Adds one more unit to the 13 from before, hence the 14 expected after a second of steady
  // swiping.
  camera.ScrollDistance(-20);
  for (int i = 0; i < 60; ++i) {
    camera.OnSwipeHandler({1, 0});
    Frames(1, 0.0167f);
  }
  EXPECT_NEAR(Distance(eye(), target.transform().position()), 14, 0.1f) << "one can turn it all the time";

  // Whole turns come off before the limits apply: 725 becomes 5, and 720 becomes 360, which is
  // still within them. What is not finite becomes 0.
  const std::pair<float, float> kAngles[] = {{720, 360}, {725, 5},      {-725, -5}, {90, 90},
                                             {1e10f, 0}, {INFINITY, 0}, {NAN, 0}};
  for (const auto& [angle, clamped] : kAngles) {
    const float found = TPCamera::ClampAngle(angle, -360, 360);
    // Floats of this size lie 1024 apart, more than two turns, so the exact remainder says little
    // and the check asks just for the range.
    if (angle == 1e10f) {
      EXPECT_LE(std::abs(found), 360);
    } else {
      EXPECT_EQ(found, clamped) << angle;
    }
  }
}

TEST_F(Cameras, WaitWhileTheirTargetIsNowhere) {
  Frames(20);
  const Vector3 place = eye();
  // One frame with a NaN is enough to spoil a smoothed position for good, because a sum with NaN
  // stays NaN. The camera has to skip such a frame.
  target.transform().SetPosition({NAN, 0, 0});
  Frames(1);
  target.transform().SetPosition({3, 0, 8});
  Frames(20);
  EXPECT_NEAR(Distance(eye(), place), 0, 0.01);
}

TEST_F(Cameras, TravelOverJourneys) {
  CountMoves();
  camera.SetSwipEdge({-5, 5}, {-5, 5});
  camera.SetCameraView(JourneyView);
  int arrived = 0;
  const engine::Delegate<> arrival([&] { ++arrived; });
  camera.AddOnMoveEnd(arrival);
  // The same delegate again: a single call in a frame, checked below, shows that it is held once.
  camera.AddOnMoveEnd(arrival);
  target.transform().SetPosition({3, 0, 3});
  Frames(1);
  EXPECT_EQ(Moved(), 1);
  EXPECT_EQ(arrived, 0);
  Vector3 last = eye();
  for (int i = 0; i < 100; ++i) {
    Frames(1);
    EXPECT_LT(Distance(last, eye()), 2);
    last = eye();
  }
  EXPECT_GT(arrived, 0);
  arrived = 0;
  // Arrival is told again in a frame where the camera is already there, so a listener must expect
  // repeated calls.
  Frames(1);
  EXPECT_EQ(arrived, 1);

  Moved();
  camera.OnSwipeHandler({-10, 0});
  EXPECT_FALSE(camera.IsHaveTarget());
  // A finger lets go of the target and moves the eye by 0.02 units for one unit of swipe, in the
  // opposite direction.
  EXPECT_NEAR(eye().x - last.x, 0.2f, 0.01);
  for (int i = 0; i < 8; ++i) camera.OnSwipeHandler({-1, 0});
  // Nine swipes have passed without an event and the tenth brings one, so listeners cannot count
  // on hearing of a single swipe.
  EXPECT_EQ(Moved(), 0);
  camera.OnSwipeHandler({-1, 0});
  EXPECT_EQ(Moved(), 1);
  camera.OnSwipeHandler({-1000, -1000});
  for (int i = 0; i < 20; ++i) camera.OnSwipeHandler({-1000, -1000});
  EXPECT_EQ(Moved(), 0) << "the edges take it all";
  camera.OnSwipeEndHandler({});
  camera.ScrollDistance(100);
  EXPECT_EQ(Moved(), 2);
  EXPECT_EQ(camera.distance, 11);
  EXPECT_EQ(camera.mouseY, 0);
}

TEST_F(Cameras, StayWhereTwoFingersFindThemOnAJourney) {
  camera.SetSwipEdge({-5, 5}, {-5, 5});
  camera.SetCameraView(JourneyView);
  for (const float x : {0.0f, 9.0f}) {  // also when somebody stands beyond the edge
    target.transform().SetPosition({x, 0, 3});
    camera.Target = &target.transform();
    // Time enough to come to rest, so that a later movement can stem from ScrollDistance alone.
    // For 9, the resting place is governed by the edge at 5.
    Frames(100);
    const Vector3 last = eye();
    camera.ScrollDistance(0);
    EXPECT_NEAR(Distance(eye(), last), 0, 0.01) << x;
  }
}

TEST_F(Cameras, HideOneFrameLater) {
  const auto shown = [&] { return camera.mainCamera->object().active(); };
  camera.SetActive(false);
  // Shown again before the delayed hiding took place, which must then be dropped, or the camera
  // would vanish some frames later.
  camera.SetActive(true);
  Frames(3);
  EXPECT_TRUE(shown());
  camera.SetActive(false);
  EXPECT_TRUE(shown());
  Frames(2);
  EXPECT_FALSE(shown());
  EXPECT_TRUE(log.Has("TPCamera-hide:"));
}

TEST_F(Cameras, ComeBackWhenAScriptHasEndedThem) {
  Run("TPCamera.DestroyInstance() TPCamera.GetInstance():SetActive(true)");
  Frames(2);
  // Asks for the present camera and leaves the fixture's reference alone, since the script has
  // destroyed the object behind it.
  ASSERT_TRUE(TPCamera::FindCamera());
  EXPECT_TRUE(TPCamera::FindCamera()->object().active());
}

TEST_F(Cameras, LeaveTheOpeningOfFightsToOthers) {
  for (const std::string sheet : {"ConfCommonParam", "ConfUpdatePanel", "ConfUIPanel"}) {
    // Empty tables stand in for the sheets, so the fight's opening can look them up without the
    // game's data.
    modules->texts["GameConfig/Data/" + sheet] = sheet + " = {keys = {}}";
  }
  std::string heard;
  auto& events = ClientEventManager::GetInstance();
  const FightStartController& opening = FightStartController::Create();
  FightStartController::OnCancelCallback();  // it is over
  events.PushEvent(GEStoryFightHangUp);      // and will wait for a story, and say so
  events.RegisterEvent(GEOperateExecute, [&](const ClientEvent&) { heard += "execute"; });
  presentMap.isFight = true;
  camera.RegisterEvent(true);
  events.PushEvent(GELoadSceneFinished);
  if (opening.state() == FightStartController::State::Init) heard += "init ";
  events.PushEvent(GEFightPrepare);
  // The order matters: the controller is in Init after loading, and GEOperateExecute follows with
  // GEFightPrepare.
  EXPECT_EQ(heard, "init execute");
  EXPECT_EQ(camera.cameraView(), None);
  const Vector3 before = eye();
  // A camera in the view None must not follow, however far its target goes.
  target.transform().SetPosition({30, 0, 0});
  Frames(3);
  EXPECT_EQ(eye(), before);
  FightStartController::GuideClear();
}

TEST_F(Cameras, StirTheSceneNowAndThen) {
  engine::AnimationClip clip;
  clip.name = "birds";
  // Short, so that one flight has ended before the next is due and both are counted.
  clip.length = 0.2f;
  auto& birds = Scene::Create("birds").Add<engine::Animation>();
  birds.playAutomatically = false;
  birds.Add(clip);
  camera.m_SceneEffectAnimation = &birds;
  camera.RegisterEvent(true);
  presentMap.sceneId = 7;
  const auto flights = [&](const char* row) {
    Run("ConfScene = {keys = {7}, [7] = {id = 7, " + std::string(row) + "}}");
    // Drops the rows read so far, otherwise the second call would still work with the first call's
    // ConfScene.
    script::LuaDataManager::GetInstance().Dispose();
    ClientEventManager::GetInstance().PushEvent(GEFightStarted);
    int count = 0;
    for (int i = 0; i < 100; ++i) {
      const bool flew = birds.isPlaying();
      TimerManager::GetInstance().UpdateFrame(0.1f);
      Frames(1, 0.1f);
      // Counts the change from rest to playing, so a flight that lasts several frames counts once.
      // 100 steps of 0.1 make 10 seconds.
      count += !flew && birds.isPlaying();
    }
    return count;
  };
  Run(R"(package.loaded["GameConfig/Data/ConfScene"] = true)");
  // Type 1 repeats at a fixed interval: every 2 seconds in 10 gives 5. Type 2 picks an interval
  // between its two numbers, here 1 to 2 seconds, so the count lies between about 5 and 10 and the
  // bounds are loose.
  EXPECT_NEAR(flights(R"(sceneeffect_type = 1, sceneeffect_param = "2")"), 5, 1);
  EXPECT_NEAR(flights(R"(sceneeffect_type = 2, sceneeffect_param = "1,2")"), 6, 2);
  EXPECT_GE(flights(R"(sceneeffect_type = 2, sceneeffect_param = "0,2")"), 3);
  // A text that is no number, or three numbers where two belong, starts no flight at all.
  EXPECT_EQ(flights(R"(sceneeffect_type = 1, sceneeffect_param = "often")"), 0);
  EXPECT_EQ(flights(R"(sceneeffect_type = 2, sceneeffect_param = "0,0,1")"), 0);
  presentMap.sceneId = 0;
}

TEST_F(Cameras, AreLedByScripts) {
  Run(R"(
    local camera = TPCamera.GetInstance()
    camera:ChangeState("Far", false)
    far = camera:GetCameraState("Far")
    camera.currentCameraState.runFollowSpeed = 7
    camera.SmoothFollow = camera.currentCameraState.runFollowSpeed
    camera.CameraView = TPCamera.ECameraView.LockFreeView
    camera:SetFieldOfView(33, true)
    ConfShock = {keys = {1}, [1] = {id = 1, duration = 2, strength_y = 1, count = 5, shake_priority = 3}}
    package.loaded["GameConfig/Data/ConfShock"] = true
    camera:GetCameraShake():PlayShake(ConfShock[1], true, 0.5)
    camera:GetCameraShake():PlayShake()  -- is the weaker one
    camera:SetSwipEdge({x = -1, y = 1}, {x = -2, y = 2})
    camera.Target = nil
    assert(not camera:IsHaveTarget() and camera:GetCameraState("none") == nil and far.maxDistance == 24)
  )");
  EXPECT_EQ(camera.SmoothFollow, 7);
  // The script wrote its 7 into the current state, which is a copy, so the record keeps its own
  // speed.
  EXPECT_EQ(far.runFollowSpeed, 5);
  EXPECT_EQ(camera.cameraView(), LockFreeView);
  EXPECT_EQ(camera.mainCamera->fieldOfView, 33);
  Frames(28);
  EXPECT_TRUE(camera.GetCameraShake()->isShaking());
  Frames(3);
  EXPECT_FALSE(camera.GetCameraShake()->isShaking());
  // Lua tables with x and y arrive as vectors, the second of them as the edge along z.
  EXPECT_EQ(camera.m_SwipeEdgeZ, (Vector2{-2, 2}));
}

}  // namespace
}  // namespace Game::Common
