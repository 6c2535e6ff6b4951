/*
 * Feeds made-up keys, touches and accelerations into the input and checks which movements,
 * commands, swipes and shakes come out, then tests orders that walk a character to a place. Raw
 * input is static state of the engine: a test changes it, runs a frame or polls the keys, and
 * handlers write what they hear into a string. Orders go through the AIController, which calls
 * back once with done or broken, while the AStarController walks and notices arrival when it is
 * updated. Both halves use single instances that outlive a call, so the order of steps within a
 * test matters.
 */
#include "engine/device/gestures.h"
#include "engine/device/virtual_joystick.h"
#include "engine/graphics/camera.h"
#include "engine/navigation/navigation.h"
#include "engine/physics/physics.h"
#include "entity/control/ai_controller.h"
#include "entity/control/custom_manager.h"
#include "entity/control/joystick_input.h"
#include "entity/control/key_input.h"
#include "entity/control/mouse_input.h"
#include "entity/control/person_controller.h"
#include "entity/control/shake_motion_detector.h"
#include "entity/control/user_controller.h"
#include "tests/entity/fixture.h"
#include "world/camera/tp_camera.h"

namespace Game::Logic::Entity {
namespace {

using Common::CustomManager;
using Common::ECustomEvent;
using engine::Input;
using engine::Vector2;

class Hands : public Map {
 protected:
  Hands() { Input::Clear(); }
  // The input outlives the test, and overUi may hold a lambda that refers to local variables of
  // its body.
  ~Hands() override {
    Input::Clear();
    Input::overUi = {};
  }

  /// One frame in which exactly these keys are held.
  static void Hold(std::set<int> keys) {
    Input::pressed.clear();
    for (const int key : keys) {
      if (!Input::held.contains(key)) Input::pressed.insert(key);
    }
    Input::held = std::move(keys);
    CustomManager::GetInstance().PollKeys();
  }
  static void Touch(Vector2 position, Input::Touch::Phase phase) {
    Input::touches = {{.finger = 0, .position = position, .phase = phase}};
    Frames(1, 0.05f);
    // An ended touch is seen for exactly one frame and then taken away, as a finger that has left
    // the screen.
    if (phase == Input::Touch::Phase::Ended) Input::touches.clear();
  }

  std::string heard;
};

TEST_F(Hands, SeveralMovementKeysAreOneMovement) {
  auto& hands = CustomManager::GetInstance();
  Common::KeyInput keys;
  keys.OnInit();
  hands.InitDefaultCustom();
  keys.OnMoveDirectionStartEvent = [&] { heard += "start "; };
  keys.OnMoveDirectionEvent = [&](Vector3 way) {
    heard += std::to_string(int(way.x)) + "," + std::to_string(int(way.z)) + " ";
    keys.ResetDir();
  };
  keys.OnMoveDirectionEndEvent = [&] { heard += "end "; };
  for (const std::set<int>& held : std::vector<std::set<int>>{{'w'}, {'w', 'a'}, {'w', 'a'}, {'a'}, {}}) Hold(held);
  // Neither the second key nor the release of the first starts or ends anything. There is one
  // start, and the end comes only when no key is left.
  EXPECT_EQ(heard, "start 0,1 0,1 -1,0 -1,0 end ");
}

TEST_F(Hands, ACommandNeedsExactlyItsModifiers) {
  auto& hands = CustomManager::GetInstance();
  // Asks for q without modifiers. Since this comes before the defaults it has no effect, or the
  // first frame below would already log.
  hands.SetCustomKey(ECustomEvent::LogShow, 0, 0, 0, 'q');  // nothing is bound yet
  hands.SetCustomEvent(ECustomEvent::LogShow, [&](ECustomEvent) { heard += "log "; });
  hands.SetCustomEvent(ECustomEvent::Undefine, [&](ECustomEvent) { heard += "never "; });
  hands.InitDefaultCustom();
  // Only the third frame fits. Before it either shift or q is missing, the fourth merely keeps the
  // keys held, and the last has one modifier too many.
  for (const std::set<int>& held : std::vector<std::set<int>>{{'q'},
                                                              {Input::kLeftShift},
                                                              {Input::kLeftShift, 'q'},
                                                              {Input::kLeftShift, 'q'},
                                                              {},
                                                              {Input::kLeftShift, Input::kLeftControl, 'q'}}) {
    Hold(held);
  }
  EXPECT_EQ(heard, "log ");
}

TEST_F(Hands, FingersClickSwipeAndPinchTheSceneButNotThroughTheInterface) {
  using Phase = Input::Touch::Phase;
  auto& fingers = *CustomManager::GetInstance().joystickInput;
  fingers.OnClickHandler.Add([&](Vector2 at) { heard += "click" + std::to_string(int(at.x)) + " "; });
  fingers.OnSwipeHandler.Add([&](Vector2 step) { heard += "swipe" + std::to_string(int(step.x)) + " "; });
  bool overUi = false;
  Input::overUi = [&](auto*) { return overUi; };

  const auto drag = [&](float way) {
    Touch({1500, 500}, Phase::Began);
    // Only the beginning of a touch asks for the interface. The third drag starts above it and
    // stays ignored although the finger is over the scene when it moves.
    overUi = false;
    if (way != 0) Touch({1500 + way, 500}, Phase::Moved);
    Touch({1500 + way, 500}, Phase::Ended);
  };
  drag(0);
  drag(60);
  overUi = true;
  drag(60);
  // The 60 pixels arrive as 40. The drag without a move is a click, the one with a move is not.
  EXPECT_EQ(heard, "click1500 swipe40 ") << "a swipe is as long as on a screen of 1280 x 720";

  // Leaves the pinch as the only gesture with a handler besides the click, which must stay silent
  // here.
  fingers.OnSwipeHandler.Clear();
  heard.clear();
  fingers.OnPinchHandler.Add([&](float step) { heard += "pinch" + std::to_string(int(step)) + " "; });
  const auto pinch = [&] {
    for (const float way : {0, 30, 60, 90}) {  // one of them where a joystick would be
      const Phase phase = way == 0 ? Phase::Began : Phase::Moved;
      // Both fingers move 30 outwards in each step, so the gap grows by 60, which again arrives as
      // 40.
      Input::touches = {{.finger = 0, .position = {300 - way, 300}, .phase = phase},
                        {.finger = 1, .position = {1500 + way, 300}, .phase = phase}};
      Frames(1, 0.05f);
    }
    Input::touches.clear();
    Frames(1, 0.05f);
  };
  pinch();
  EXPECT_EQ(heard, "pinch40 pinch40 pinch40 ");
  heard.clear();
  // Also called without a touch, hence the check for null.
  Input::overUi = [](const Input::Touch* touch) { return touch && touch->finger == 1; };
  pinch();
  EXPECT_EQ(heard, "") << "one of them pulls a list";
  Input::overUi = [&](auto*) { return overUi; };

  heard.clear();
  fingers.OnMoveStartHandler = [&] { heard += "start "; };
  fingers.OnMoveHandler = [&](Vector3 way) { heard += std::to_string(int(way.z * 10)) + " "; };
  fingers.OnMoveEndHandler = [&] { heard += "end "; };
  Touch({300, 300}, Phase::Began);
  Touch({300, 350}, Phase::Moved);
  Touch({300, 350}, Phase::Ended);
  Touch({300, 300}, Phase::Began);
  Touch({300, 350}, Phase::Moved);
  // Switched off while the stick is still held. The movement is dropped without an "end", and the
  // next move of the finger is not heard.
  CustomManager::GetInstance().SetActiveState(CustomManager::EInputState::Disable);
  EXPECT_FALSE(fingers.isMoving());  // or nobody could zoom any more
  Touch({300, 350}, Phase::Moved);
  EXPECT_EQ(heard, "start 5 end start 5 ");
}

TEST_F(Hands, AFingerTurnsTheCameraAsFarInFramesOfAnyLength) {
  // Called only to make sure that the manager exists; the result is not needed.
  CustomManager::GetInstance();
  auto& camera = Common::TPCamera::GetInstance();
  camera.SetCameraView(Common::TPCamera::ECameraView::FreeView);
  camera.m_EnableAdjustCamera = true;
  for (const int pace : {15, 60, 144}) {  // frames a second
    for (const float speed : {1.0f, 3.0f}) {
      // Neither the speed of the game nor the frame rate may change how far the same drag turns
      // the camera.
      engine::Clock::timeScale = speed;
      camera.mouseX = 0;
      // A third of a second at each pace: 5, 20 or 48 steps, which cover the same 300 pixels.
      const int steps = pace / 3;
      for (int i = 0; i <= steps; ++i) {
        const float way = 300 * static_cast<float>(i) / static_cast<float>(steps);
        Input::touches = {
            {.position = {500 + way, 500}, .phase = i ? Input::Touch::Phase::Moved : Input::Touch::Phase::Began}};
        Frames(1, 1 / static_cast<float>(pace));
      }
      // Lifts the finger where it already is, so this adds no turn and the next round begins with
      // a new touch.
      Touch({800, 500}, Input::Touch::Phase::Ended);
      EXPECT_NEAR(camera.mouseX, 16.7f, 0.7f) << pace << " frames a second, speed " << speed;
    }
  }
  // The time scale is shared, so later tests would otherwise run three times as fast.
  engine::Clock::timeScale = 1;
}

TEST_F(Hands, AJoystickPointsWhereTheCameraSeesIt) {
  auto& camera = Common::TPCamera::GetInstance();
  auto& user = engine::Scene::Create("user").Add<UserController>();
  Vector3 way;
  user.moveHandler = [&](Vector3 direction) { way = direction; };
  camera.transform().SetRotation(engine::Quaternion::Euler({30, 90, 0}));
  user.On_JoystickMove({0, 0, 0.5f});
  // Forward on the stick becomes right in the world because of the yaw of 90. The pitch of 30
  // leaves no trace, and half a push still gives a direction of length 1.
  EXPECT_NEAR((way - engine::kRight).Length(), 0, 1e-4f);
  user.On_JoystickMove({});
  EXPECT_EQ(way, Vector3());
}

TEST_F(Hands, AShakeIsReportedOnceInHalfASecond) {
  auto& detector = ShakeMotionDetector::Instance();
  EXPECT_EQ(&detector, &ShakeMotionDetector::Instance());
  Input::acceleration = {};
  int shakes = 0;
  detector.NotifyShake.Add([&] { ++shakes; });
  // Adds to the last value, so the strength is the change from one frame to the next.
  const auto shake = [&](float strength) {
    Input::acceleration.x += strength;
    Frames(1, 0.1f);
  };
  shake(0.3f);
  EXPECT_EQ(shakes, 0);
  // Four strong changes within 0.4 seconds count as one shake.
  for (int i = 0; i < 4; ++i) shake(1);
  EXPECT_EQ(shakes, 1);
  // Still within the half second, so this stays silent, while TriggerShakeEvent reports regardless
  // of it.
  detector.ForceTriggerShakeEvent();
  EXPECT_EQ(shakes, 1);
  detector.TriggerShakeEvent();
  EXPECT_EQ(shakes, 2);
  detector.Clear();
  // Waits 0.8 seconds, so that the silence comes from the cleared listeners and not from the pause
  // between shakes.
  Frames(8, 0.1f);
  shake(1);
  EXPECT_EQ(shakes, 2);
  Input::acceleration = {0, 0, -1};
}

/// A character that walks on a large floor.
class Orders : public Map {
 protected:
  // The comma makes the floor before the character is added to it. The walker is then told whom to
  // lead.
  Orders() : hero((MakeLand(), Add(Record(1)))) { AStarController::GetInstance().SetCharacter(&hero); }

  AIController::Intent Order(int mapId, EMoveToWorkType work) {
    auto order = std::make_shared<CMoveAIIntent>();
    order->m_MapId = mapId;
    order->m_Pos = {9, 0, 0};
    order->m_MoveType = work;
    return order;
  }
  bool Go(const AIController::Intent& order) {
    return AIController::GetInstance().DoAction(
        order, [this] { heard += "done "; }, [this] { heard += "broken "; });
  }

  CharacterEntity& hero;
  std::string heard;
};

TEST_F(Orders, EndWhereTheWorkCanBegin) {
  auto& walk = AStarController::GetInstance();
  ASSERT_TRUE(Go(Order(0, EMoveToWorkType::EMTWT_Talk)));
  EXPECT_EQ(hero.currentStateId(), ID::RUN);
  // The height of 7 does not count. On the ground 2.4 are left, which is too far to talk; at 6.8
  // it is 2.2 and the order is done.
  hero.SetPosition({6.6f, 7, 0});
  walk.UpdateAI();
  EXPECT_EQ(heard, "");
  hero.SetPosition({6.8f, 7, 0});
  walk.UpdateAI();
  EXPECT_EQ(heard, "done ");
  EXPECT_FALSE(walk.IsRunning());
}

TEST_F(Orders, AreBrokenOffByOthersAndSurviveAPause) {
  auto& orders = AIController::GetInstance();
  EXPECT_FALSE(Go(nullptr));
  ASSERT_TRUE(Go(Order(0, EMoveToWorkType::EMTWT_None)));
  // A new order breaks the running one, whose callback is heard before this call returns.
  ASSERT_TRUE(Go(Order(0, EMoveToWorkType::EMTWT_None)));
  EXPECT_EQ(heard, "broken ");
  orders.PauseAIIntent();
  EXPECT_FALSE(AStarController::GetInstance().IsRunning());
  // The end of loading must not set a paused order going again; only ResumeAIIntent does.
  Common::ClientEventManager::GetInstance().PushEvent(Common::GELoadSceneEnd);
  EXPECT_FALSE(AStarController::GetInstance().IsRunning());
  orders.ResumeAIIntent();
  EXPECT_TRUE(orders.IsAIIntentRunning());
  orders.StopAIIntent();
  EXPECT_EQ(heard, "broken broken ");
  // An order that is refused calls neither of its callbacks, so the string stays as it was.
  EXPECT_FALSE(Go(Order(77, EMoveToWorkType::EMTWT_None)));
  EXPECT_EQ(heard, "broken broken ");
}

TEST_F(Orders, MayBeGivenInAnswerToABrokenOne) {
  auto& orders = AIController::GetInstance();
  // Passes itself on as the callback for a break, so it needs a name and has to live as long as an
  // order may call it.
  const std::function<void()> again = [&] {
    heard += "broken ";
    orders.DoAction(
        Order(0, EMoveToWorkType::EMTWT_Talk), [&] { heard += "done "; }, again);
  };
  again();
  // Breaking the first order calls again, which places a new one before this one can start. This
  // one therefore gives way and returns false without being heard.
  EXPECT_FALSE(Go(Order(0, EMoveToWorkType::EMTWT_None)));  // the answer counts
  EXPECT_EQ(heard, "broken broken ");
  hero.SetPosition({9, 0, 0});
  AStarController::GetInstance().UpdateAI();
  EXPECT_EQ(heard, "broken broken done ");
}

TEST_F(Orders, BreakWhenTheirCharacterHasGone) {
  ASSERT_TRUE(Go(Order(0, EMoveToWorkType::EMTWT_None)));
  // From here on hero refers to a removed character and must not be used. The walker finds out at
  // its next update and breaks the order.
  entities().RemoveEntity(1);
  Live(0.05f);
  AStarController::GetInstance().UpdateAI();
  EXPECT_EQ(heard, "broken ");
  EXPECT_FALSE(AIController::GetInstance().IsAIIntentRunning());
}

}  // namespace
}  // namespace Game::Logic::Entity
