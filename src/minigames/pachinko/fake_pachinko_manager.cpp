/*
 * Runs the tube as a cycle over two lists: activitedBallList holds the balls in play,
 * noActivitedBallList those kept for reuse. GreneraBall empties the tube and sets a count, and
 * each update drops at most one ball until the count is used up. ShootFakeBall works once the
 * timer has set ballIsSleepState, and the update then collects the balls that report isArriveTop.
 * Readiness is thus a matter of time, not of whether the bodies are at rest.
 */
#include "minigames/pachinko/fake_pachinko_manager.h"

#include "common/time/timer_manager.h"
#include "engine/animation/animation.h"
#include "engine/animation/tween.h"
#include "engine/clock.h"
#include "engine/random.h"
#include "engine/scene/scene.h"
#include "minigames/pachinko/pachinko_ball.h"

namespace Game::Logic::Pachinko {

using Common::TimerManager;

void FakePachinkoManager::OnCreate() {
  if (spring) anim = spring->Get<engine::Animation>();
}

void FakePachinkoManager::OnUpdate() {
  StepGreneraBall();
  CheckAllBallIsArrivedToTop();
}

void FakePachinkoManager::CancelTimer() {
  if (auto* const timers = TimerManager::Find()) timers->RemoveTimerTask(std::exchange(ttI, nullptr));
}

void FakePachinkoManager::GreneraBall(int count) {
  // Ten balls at 0.25 seconds apart take a little over 2.5 seconds to drop, so they get 3; a
  // single ball gets 1.
  const double seconds = count == 10 ? 3 : 1;
  // The old timer must go first, or it would declare the new balls ready too early.
  CancelTimer();
  engine::Tweens::KillAll(*this);  // a throw that is still to come
  ballIsSleepState = false;
  ttI = TimerManager::GetInstance().AddTimerTask(
      static_cast<float>(seconds), seconds, nullptr, nullptr,
      Common::VoidDelegateWithObj::While(this, [this](const core::Value&) { ballIsSleepState = true; }));
  if (wall5) wall5->localPosition = {7, 3, 0};
  for (const auto& ball : std::exchange(activitedBallList, {})) {
    if (!ball) continue;
    ball->object().SetActive(false);
    ball->ResetBall();  // or it would go on upwards when it drops again
    noActivitedBallList.push_back(ball);
  }
  isGreneraBall = true;
  _fakeBallNum = count;
}

void FakePachinkoManager::StepGreneraBall() {
  if (!isGreneraBall) return;
  intervalTime += engine::Clock::delta();
  // The comparison is strict and the surplus is discarded: at 0.1 seconds a frame, a ball drops on
  // every third frame, at 0.3.
  if (intervalTime > greneraBallTimes && _fakeBallNum > 0) {
    intervalTime = 0;
    --_fakeBallNum;
    if (FakePachinkoBall* const ball = CreateFakeBall()) activitedBallList.emplace_back(ball);
  }
  if (_fakeBallNum <= 0) isGreneraBall = false;
}

FakePachinkoBall* FakePachinkoManager::CreateFakeBall() {
  FakePachinkoBall* ball = nullptr;
  // Entries whose ball is gone are thrown away until a usable one turns up; only then is the
  // template cloned.
  while (!ball && !noActivitedBallList.empty()) {
    ball = noActivitedBallList.back().get();
    noActivitedBallList.pop_back();
  }
  if (!ball) {
    if (!templateBall) return nullptr;
    engine::SceneObject& copy = engine::Scene::Clone(*templateBall, parentTS ? &parentTS->object() : nullptr);
    ball = &copy.GetOrAdd<FakePachinkoBall>();
  }
  // StepGreneraBall has already lowered the count, so 0 means the last ball, which drops at
  // exactly 2. The others are scattered.
  const float aside = _fakeBallNum == 0 ? 2 : engine::Random::Range(1.65f, 2.4f);
  ball->transform().localPosition = {aside, 14, 0};
  ball->object().SetActive(true);
  ball->AddForce({0, -fakeBallDownVelocity}, static_cast<int>(engine::ForceMode::Force));
  return ball;
}

void FakePachinkoManager::CheckAllBallIsArrivedToTop() {
  // Scripts on the balls may shorten the list.
  for (std::size_t i = activitedBallList.size(); i-- > 0; i = std::min(i, activitedBallList.size())) {
    // A copy, because the entry is erased below while the ball is still needed. Erasing comes
    // before SetActive, so that scripts run by it cannot make the index stale. If they cut five
    // entries to two, i falls to 2 and the loop goes on at 1.
    const engine::Ptr<FakePachinkoBall> ball = activitedBallList[i];
    if (ball && !ball->isArriveTop) continue;
    activitedBallList.erase(activitedBallList.begin() + static_cast<std::ptrdiff_t>(i));
    if (!ball) continue;
    ball->object().SetActive(false);
    // This also clears isArriveTop; otherwise the ball would be collected again right after its
    // next drop.
    ball->ResetBall();
    noActivitedBallList.push_back(ball);
  }
}

bool FakePachinkoManager::HasClip(int strength) const {
  return anim && strength >= 0 && static_cast<std::size_t>(strength) < animationClip.size();
}

void FakePachinkoManager::PlaySpringAnimation(int strength) {
  if (HasClip(strength)) anim->Play(animationClip[static_cast<std::size_t>(strength)]);
}

void FakePachinkoManager::ShootFakeBall(int strength) {
  // A negative strength wraps to a huge index here, but HasClip turns it down before the index is
  // used.
  const std::size_t index = static_cast<std::size_t>(strength);
  if (!HasClip(strength) || index >= strengthGroup.size() || !ballIsSleepState || activitedBallList.empty()) return;
  if (wall5) wall5->localPosition = {7, 0.77f, 0};
  PlaySpringAnimation(strength);
  const auto* const state = anim->Find(animationClip[index]);
  // A clip of 1 second throws after 0.45 seconds; one that is not found throws with no delay.
  const float seconds = (state ? state->length() : 0) * springbackTime;
  engine::Tweens::After(*this, seconds, [this, force = strengthGroup[index]] {
    // The list is read when the throw happens, so balls dropped since the shot are thrown too,
    // while the force is fixed at the shot.
    for (const auto& ball : activitedBallList) {
      if (ball) ball->AddForce({0, force}, static_cast<int>(engine::ForceMode::Impulse));
    }
  });
}

void FakePachinkoManager::DestroyObj() {
  for (auto* const balls : {&activitedBallList, &noActivitedBallList}) {
    // Each list is emptied before its balls are destroyed, so a second call, as from OnDisable and
    // then OnDestroy, finds nothing left.
    for (const auto& ball : std::exchange(*balls, {})) {
      if (ball) ball->object().Destroy();
    }
  }
}
void FakePachinkoManager::OnDestroy() {
  CancelTimer();
  DestroyObj();
}

}  // namespace Game::Logic::Pachinko
