/*
 * Checks work that is put off to a later frame and the handling of presses. Frames are advanced by
 * hand through the test world, so a count of frames decides exactly when an action is due. Several
 * switches used here are static, and the tests set them back before they end.
 */
#include <thread>

#include "common/log/game_debug_log.h"
#include "common/state/input_manager.h"
#include "common/time/frame_delay_action.h"
#include "common/time/game_coroutine.h"
#include "common/time/run_in_main_thread.h"
#include "engine/device/input.h"
#include "tests/support/world.h"

namespace Game::Common {
namespace {

using MainThread = support::World;

TEST_F(MainThread, ActionsOfOtherThreadsRunInOrderOneAFrame) {
  const support::LogCapture log;
  EXPECT_THROW(RunInMainThread::Run(nullptr), std::invalid_argument);
  RunInMainThread::CreateInstance();
  std::vector<int> ran;
  // Joining the thread before the first frame puts all three actions in the queue and rules out a
  // race on ran.
  std::thread([&] {
    for (int i = 0; i < 3; ++i) RunInMainThread::Run([&ran, i] { ran.push_back(i); });
  }).join();
  Frames(1);
  EXPECT_EQ(ran, std::vector{0});
  Frames(2);
  EXPECT_EQ(ran, (std::vector{0, 1, 2}));
  // On the main thread the action runs at once, without waiting for a frame.
  RunInMainThread::Run([&] { ran.push_back(3); });
  EXPECT_EQ(ran.back(), 3);
  RunInMainThread::RunImmediatelyIfMainThread = false;
  RunInMainThread::Run([&] { ran.push_back(4); });
  RunInMainThread::RunImmediatelyIfMainThread = true;
  EXPECT_EQ(ran.back(), 3);
  Frames(1);
  EXPECT_EQ(ran.back(), 4);
}

TEST_F(MainThread, ADelayedActionIsReplacedByTheNextRequest) {
  auto& delay = engine::Scene::Create("object").Add<FrameDelayAction>();
  int runs = 0;
  delay.m_Action = {[&] { ++runs; }, [&] { ++runs; }};
  delay.ExecuteDelayAction(2);
  // The second request replaces the first, so the two actions run once each and runs becomes 2,
  // not 4.
  delay.ExecuteDelayAction(2);
  Frames(1);
  EXPECT_EQ(runs, 0);
  Frames(3);
  EXPECT_EQ(runs, 2);
  // A delay of zero runs the actions within the call.
  delay.ExecuteDelayAction(0);
  EXPECT_EQ(runs, 4);
}

TEST_F(MainThread, WaitingCountsFramesAndCanBeCancelled) {
  int runs = 0;
  const auto count = [&] { ++runs; };
  GameCoroutine::WaitNextFrame(count, 0);
  EXPECT_EQ(runs, 1);
  GameCoroutine::WaitNextFrame(count, 3);
  // Two waits are pending; after one is cancelled, runs rises by one only.
  const auto cancelled = GameCoroutine::WaitNextFrame(count, 3);
  Frames(2);
  EXPECT_EQ(runs, 1);
  GameCoroutine::CancelCoroutine(cancelled);
  Frames(3);
  EXPECT_EQ(runs, 2);
  // Cancelling a wait that has already been cancelled must do no harm.
  GameCoroutine::CancelCoroutine(cancelled);
}

TEST_F(MainThread, APressOverTheInterfaceIsNotForTheWorld) {
  InputManager& input = InputManager::GetInstance();
  engine::Input::touches = {{0, {30, 40}, engine::Input::Touch::Phase::Began}};
  input.ProcessPress(true);
  EXPECT_FALSE(input.pressed);  // nothing looks at the scene
  engine::SceneObject& eye = engine::Scene::Create("eye");
  eye.layer = 5;
  eye.Add<engine::Camera>();
  input.ProcessPress(true);
  EXPECT_TRUE(input.pressed);
  EXPECT_EQ(input.mLastMousePosition, (engine::Vector3{30, 40, 0}));
  EXPECT_TRUE(InputManager::GetCamera(5));
  EXPECT_FALSE(InputManager::GetCamera(6));
  // With the pointer over the interface the release is ignored and pressed keeps its value, until
  // passThroughUI lets it through.
  engine::Input::overUi = [](auto*) { return true; };
  input.ProcessPress(false);
  EXPECT_TRUE(input.pressed);
  input.passThroughUI = true;
  input.ProcessPress(false);
  EXPECT_FALSE(input.pressed);
  engine::Input::overUi = nullptr;
  engine::Input::touches.clear();
}

}  // namespace
}  // namespace Game::Common
