/*
 * Runs a turn of pinball as a ring of states. OnUpdate calls the step of the present state each
 * frame, and a step that returns true moves on to the next; after Finished it starts over at Init.
 * Scripts take part through events and must answer twice, with SetInitOK before a turn begins and
 * with bFireValidated before the ball flies, unless randomLayout is set. The aiming steps share
 * dragStartPoint and leave bulletDir and bulletInitSpeed for the shot.
 */
#include "minigames/pinball/pinball_manager.h"

#include "common/events/client_event_manager.h"
#include "common/log/game_debug_log.h"
#include "common/settings/player_prefs_ex.h"
#include "common/settings/player_prefses.h"
#include "engine/audio/audio.h"
#include "engine/clock.h"
#include "engine/graphics/camera.h"
#include "engine/physics/physics.h"
#include "engine/ui/tweens.h"
#include "minigames/pinball/pinball_table_loader.h"
#include "minigames/show.h"
#include "world/camera/camera_adjust.h"

// The turns. The table is in pinball_table.cpp, what hits do in pinball_hits.cpp, views in pinball_view.cpp.
namespace Game::Logic {

using engine::Vector3;

namespace {

void Push(int event) {
  Common::ClientEventManager::GetInstance().PushEvent(event);
}

bool Contains(const engine::Bounds& bounds, Vector3 point) {
  // The borders count as inside. Depth is compared too, so bounds for the drag have to reach z =
  // 0, where WaitingAim puts its point.
  const Vector3 low = bounds.min(), high = bounds.max();
  return point.x >= low.x && point.x <= high.x && point.y >= low.y && point.y <= high.y && point.z >= low.z &&
         point.z <= high.z;
}

}  // namespace

void PinballManager::OnCreate() {
  instance = this;
  if (tweenPosTmpl) {
    for (const auto& thing : objEnemyTmplList) {
      if (thing && thing->tweenPosUpDown) thing->tweenPosUpDown->animationCurve = tweenPosTmpl->animationCurve;
    }
  }
  m_CameraAdjust = object().GetBelow<Common::CameraAdjust>(true);
  if (!m_CameraAdjust && cam) m_CameraAdjust = cam->object().Get<Common::CameraAdjust>();
  using Playerprefes::PlayerPrefses;
  enableAudio = PlayerPrefses::GetBoolValue(PlayerPrefses::SOUND_ON, true);
}

void PinballManager::OnStart() {
  for (const auto& sound : {audioFire, audioColid, audioBlock}) {
    // Only ever lowers a sound: with a setting of 0.5, a source at 0.8 drops to 0.5 and one at 0.3
    // stays.
    if (sound) sound->volume = std::min(sound->volume, PlayerPrefsEx::soundVolume());
  }
  if (!randomLayout) PinballTableLoader::Load(*this);
  // Stands in when no losses are set. A row is an object type, a column a ball type; the negative
  // row 14 speeds balls up.
  if (speedLossRatio.empty()) {
    speedLossRatio.assign(15, {0, 0, 0, 0});
    speedLossRatio[0] = {0.05f, 0.1f, 0.03f, 0.05f};
    speedLossRatio[PinballObject::kGrass] = {0.1f, 0.1f, 0.05f, 0.1f};
    speedLossRatio[14] = {-0.1f, -0.1f, -0.1f, -0.1f};
  }
  // Comes after the table above is filled, since it takes its number of rows from it.
  if (speedLossRatioDestroy.empty()) speedLossRatioDestroy.assign(speedLossRatio.size(), 0.1f);
}

void PinballManager::OnUpdate() {
  // Indexed by the number of the state, so the order here has to be that of State.
  static constexpr Step kSteps[] = {
      &PinballManager::Init,     &PinballManager::PreparingEnemy, &PinballManager::WaitingAim,
      &PinballManager::Aiming,   &PinballManager::FireValidating, &PinballManager::Running,
      &PinballManager::Finished,
  };
  stateElapseTime = engine::Clock::time() - stateBeginTime;
  if ((this->*kSteps[static_cast<int>(state)])()) EnterNextState();
}

/// The state may have been set to another one by whoever was told.
void PinballManager::EnterNextState() {
  const bool isOver = state == State::Finished;
  state = isOver ? State::Init : static_cast<State>(static_cast<int>(state) + 1);
  // Makes the next turn wait for a new SetInitOK.
  if (isOver) bInitOK = false;
  stateBeginTime = engine::Clock::time();
}

void PinballManager::SetInitOK(bool bCanAim) {
  // Doesn't hold up the turn: without it the table is still set up, but WaitingAim answers each
  // press on the drag area with an event instead of an aim.
  bCanAim_ = bCanAim;
  bInitOK = true;
}

void PinballManager::SetState(int newState) {
  if (newState < 0 || newState > static_cast<int>(State::Finished)) {
    return Common::GameDebugLog::LogError("pinball has no state " + std::to_string(newState));
  }
  state = static_cast<State>(newState);
  if (state == State::Init) bInitOK = false;
}

// Repeats every frame until SetInitOK is called, so the table stays cleared while it waits.
bool PinballManager::Init() {
  if (randomLayout) SetInitOK(true);
  HideAim();  // whoever aims may begin anew with another finger
  ClearBullet();
  ClearEnemy();
  return bInitOK;
}

bool PinballManager::PreparingEnemy() {
  // Nothing waits for an answer to the event: ApplyEnemyLayout follows in the same call.
  randomLayout ? RandomLayout() : Push(Common::GEOnPinballPrepareLayout);
  ApplyBullet();
  ApplyEnemyLayout();
  return true;
}

bool PinballManager::WaitingAim() {
  if (!GetMouseDownOrTouchBegin(0)) return false;
  const Vector3 point = MouseToWorld(GetMouseOrTouchPosition(0));
  dragStartPoint = {point.x, point.y, 0};
  if (!dragBounds || !Contains(dragBounds->bounds(), dragStartPoint)) return false;
  if (!bCanAim_) Push(Common::GEOnPinballAimBlocked);
  return bCanAim_;
}

float PinballManager::Pull(float distance) const {
  // With Drag_Min 1 and Drag_Max 3, a drag of 2 gives 0.5 and one of 5 gives 1. The two must
  // differ, or this divides by zero.
  return engine::Clamp01((std::min(distance, Drag_Max) - Drag_Min) / (Drag_Max - Drag_Min));
}

bool PinballManager::Aiming() {
  const Vector3 point = MouseToWorld(GetMouseOrTouchPosition(0));
  const Vector3 way{point.x - dragStartPoint.x, point.y - dragStartPoint.y, 0};
  const float distance = way.Length();
  const bool isReleased = GetMouseUpOrTouchEnd(0);
  const bool isCanceled = IsTouchCanceled(0);
  // A drag that is too short is how a player takes the shot back: letting go here returns to
  // WaitingAim. The step still returns false, because true would make EnterNextState count on from
  // the state just set, right back into Aiming.
  if (distance < Drag_Min || !bulletNow || isCanceled) {
    ShowCancelZone();
    if (!isReleased && !isCanceled) return false;
    Show(cancelHint, false);
    state = State::WaitingAim;
    return false;
  }
  // The ball flies against the drag, as from a slingshot: pulling down shoots up.
  const Vector3 direction = -way.Normalized();
  const float pull = Pull(distance);
  if (!isReleased) {
    ShowAim(direction, pull);
    return false;
  }
  bulletDir = direction;
  // Half a pull between speeds 0 and 10 launches at 5.
  bulletInitSpeed = bulletNow->Velocity_Min + pull * (bulletNow->Velocity_Max - bulletNow->Velocity_Min);
  HideAim();
  // Cleared before the event, so that a listener may answer at once without its answer being
  // wiped.
  bFireValidated = false;
  Push(Common::GEOnPinballFireValidating);
  return true;
}

void PinballManager::HideAim() {
  Show(cancelHint, false);
  for (const auto& line : std::vector(aimLineList)) {
    if (line) line->object().SetActive(false);
  }
}

void PinballManager::ShowCancelZone() {
  HideAim();
  // The start point has z = 0, so adding the hint's own z keeps its depth.
  if (cancelHint) cancelHint->SetPosition(dragStartPoint + Vector3{0, 0, cancelHint->position().z});
  Show(cancelHint, true);
  Show(cancelHintRot, false);
  Show(cancelHintHi, true);
  Show(cancelHintLow, false);
}

void PinballManager::ShowAim(Vector3 direction, float pull) {
  if (cancelHint) cancelHint->SetPosition(dragStartPoint + Vector3{0, 0, cancelHint->position().z});
  // The angle counts from the x axis: a shot straight up gives 90 degrees.
  const float turn = std::atan2(direction.y, direction.x) * engine::kRadiansToDegrees;
  if (cancelHintRot) cancelHintRot->SetRotation(engine::Quaternion::AngleAxis(turn, engine::kForward));
  Show(cancelHint, true);
  Show(cancelHintRot, true);
  Show(cancelHintHi, false);
  Show(cancelHintLow, true);

  const float length = engine::Lerp(AimLine_Min, AimLine_Max, pull);
  const bool isSplit = bulletNow->typeID == PinballBullet::kSplit;
  const float turns[] = {0, degreeShrapnel, -degreeShrapnel};
  // Other balls show one line; a split ball shows up to three, the side ones at half length. They
  // use the angles of FireBullet and so show where the parts will go. The limit of 3 also keeps i
  // within turns.
  for (std::size_t i = 0; i < aimLineList.size() && i < (isSplit ? 3 : 1) && bulletOrigin; ++i) {
    const engine::Ptr<AimLine> line = aimLineList[i];
    if (!line) continue;
    line->object().SetActive(true);
    line->SetPosRotLength(aimLineMaxSeg, bulletOrigin->position(),
                          engine::Quaternion::AngleAxis(turns[i], engine::kForward) * direction,
                          i == 0 ? length : length * 0.5f, bulletNow->radius(), bulletNow->atk);
  }
}

bool PinballManager::FireValidating() {
  // A random table has no script to ask, so the shot is approved at once. Otherwise this step
  // waits, frame by frame, until the flag is set.
  if (randomLayout) bFireValidated = true;
  if (!bFireValidated) return false;
  if (bulletNow) bulletNow->FireBullet(bulletDir, bulletInitSpeed);
  if (enableAudio && audioFire) audioFire->Play();
  return true;
}

bool PinballManager::Running() {
  maxSpeedNow = GetMaxSpeed();
  // Judged by the main ball alone. Without one the speed is 0, which ends the run for any limit
  // above 0.
  if (maxSpeedNow >= stopSpeedLimit) return false;
  Common::GameDebugLog::Log("running time == " + std::to_string(stateElapseTime));
  return true;
}

bool PinballManager::Finished() {
  // Leaves a second after the run before scripts hear of the end.
  if (!(stateElapseTime > 1)) return false;
  Push(Common::GEOnPinballFinish);
  return true;
}

// --- Balls -------------------------------------------------------------------------------------------------------

float PinballManager::GetMaxSpeed() const {
  return bulletNow ? std::max(bulletNow->speed(), 0.0f) : 0;
}

void PinballManager::SetBullet(int index) {
  if (index < 0 || static_cast<std::size_t>(index) >= bulletList.size()) {
    return Common::GameDebugLog::LogError("there is no ball " + std::to_string(index));
  }
  bulletIndex = index;
  ApplyBullet();
}

void PinballManager::ApplyBullet() {
  const std::size_t index = static_cast<std::size_t>(bulletIndex);
  // An index outside the list gives no ball: the old one is hidden and nothing takes its place.
  const engine::Ptr<PinballBullet> next = index < bulletList.size() ? bulletList[index] : nullptr;
  // Compared before bulletNow changes, so that the switch effect plays for another ball but not
  // when a new turn sets up the same one.
  const bool isOther = next != bulletNow;
  ClearBullet();
  bulletNow = next;
  if (!bulletNow || !bulletOrigin) return;
  bulletNow->ResetBullet();
  bulletNow->object().SetActive(true);
  bulletNow->transform().SetPosition(bulletOrigin->position());
  if (bulletNow->rigid) bulletNow->rigid->velocity = {};
  CheckWillDieOnHit();
  if (isOther) SpawnVFX(psBulleteSwitch, bulletOrigin->position(), effectRoot, engine::kOne);
}

void PinballManager::ClearBullet() {
  // Only hides the ball; bulletNow stays, and ApplyBullet needs it to tell a switch.
  if (bulletNow) bulletNow->object().SetActive(false);
}

}  // namespace Game::Logic
