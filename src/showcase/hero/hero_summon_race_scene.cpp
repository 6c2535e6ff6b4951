/*
 * Turns the wheel of races, and stages the camera shot, the change of parts and the heroes beside
 * it. The race in front is not stored: it is worked out from the wheel's angle by FindNearest
 * whenever it is needed. Drag moves the wheel directly, while letting go or tapping starts a tween
 * through TurnTo; events tell the interface about the race. lastRace_ keeps the last race that was
 * not locked, and a wheel let go at a locked one returns to it. Timers end the camera shot and
 * report a finished change of part.
 */
#include "showcase/hero/hero_summon_race_scene.h"

#include "common/events/client_event_manager.h"
#include "common/log/game_debug_log.h"
#include "common/settings/layer_define.h"
#include "engine/ui/touch_camera.h"
#include "engine/ui/tweens.h"
#include "engine/vector_text.h"
#include "entity/view/actor_manager.h"
#include "render/sound/sound_manager.h"
#include "script/config/lua_data_manager.h"
#include "script/config/model_sheets.h"
#include "ui/effects/ui_particle_controller.h"

using namespace Game::Common;
using Game::Logic::Entity::ActorManager;
using Sound::SoundManager;

namespace {

constexpr const char* kTurnSound = "ui_spring_change";
constexpr const char* kShot = "Sce_ui_shilianchou_camera_tx";

void Tell(int event, core::List arguments = {}) {
  ClientEventManager::GetInstance().PushEvent(event, std::move(arguments));
}
void Play(const char* sound) {
  SoundManager::GetInstance().PlaySound(sound);
}
// Rewinds first, so that a clip that is already running starts again from its beginning.
void Play(const engine::Ptr<engine::Animation>& player, std::string_view clip) {
  if (!player) return;
  player->Rewind(clip);
  player->Play(clip);
}

// The start is set before the rewind, so that the tween sets out from the given pose and not from
// the one left by its last run.
template <class Tween>
void Begin(Tween& tween, engine::Vector3 from) {
  tween.from = from;
  tween.Rewind(true);
  tween.PlayForward();
}

}  // namespace

// --- The wheel ------------------------------------------------------------------------------------------------------

float HeroSummonRaceAvatarScene::angle() const {
  return raceRotate ? raceRotate->transform().localEulerAngles().y : 0;
}

// With races at 0, 90, 180 and 270 and the wheel at 350, the entry at 0 first gives distance 350,
// then 10 the other way round, so the result is target 360 and distance 10. On a tie the later
// entry wins: 45 gives the race at 90. An empty list gives the default race at distance 360.
HeroSummonRaceAvatarScene::Nearest HeroSummonRaceAvatarScene::FindNearest() const {
  const float y = angle();
  Nearest nearest;
  for (const NamedAngle& each : raceAngles) {
    const float distance = std::abs(each.angle - y);
    if (distance <= nearest.distance) nearest = {each.race, each.angle, distance};
    const float round = std::abs(360 - y);
    // Only the entry at exactly 0 is also measured against 360. The target stays 360, so that a
    // tween from 350 goes on by 10 degrees instead of back by 350.
    if (each.angle == 0 && round < nearest.distance) nearest = {each.race, 360, round};
  }
  return nearest;
}

// Searches from the back, so the last entry of a race counts if it is listed twice. A race that is
// not listed gives 0.
float HeroSummonRaceAvatarScene::AngleOf(ERaceType race) const {
  const auto found = std::ranges::find(raceAngles.rbegin(), raceAngles.rend(), race, &NamedAngle::race);
  return found == raceAngles.rend() ? 0 : found->angle;
}

// Not a plain getter: it also refreshes lastRace_, which the events and the way back from a locked
// race rely on.
ERaceType HeroSummonRaceAvatarScene::GetRaceType() {
  const ERaceType race = FindNearest().race;
  if (!IsLocked(race)) lastRace_ = race;
  return race;
}

// Sets x and z to 0, whereas SetCurrentRace keeps them. Both jump there without a tween, sound or
// event.
void HeroSummonRaceAvatarScene::SetRace(ERaceType raceType) {
  if (raceRotate) raceRotate->transform().SetLocalEulerAngles({0, AngleOf(raceType), 0});
}
void HeroSummonRaceAvatarScene::SetCurrentRace(ERaceType raceType) {
  if (!rotateObject) return;
  Vector3 angles = rotateObject->localEulerAngles();
  angles.y = AngleOf(raceType);
  rotateObject->SetLocalEulerAngles(angles);
}

void HeroSummonRaceAvatarScene::Drag(float way) {
  // While a locked race is nearest, the drag is ignored. The call to GetRaceType also refreshes
  // lastRace_ for the event below.
  if (IsLocked(GetRaceType()) || !rotateObject) return;
  if (raceRotate) raceRotate->SetEnabled(false);  // a finger stops it
  const float y = angle();
  // Slower between two races, so that it seems to fall into each.
  const float t = std::min(FindNearest().distance, 90.0f) / 45, rest = 1 - t;
  // A cubic curve over the distance to the nearest race: the pace is 10 at the race itself, about
  // 6.6 at 22.5 degrees and 10.1 at 45.
  const float pace = 10 * (rest * rest * rest + 0.6f * rest * rest * t + 2.7f * rest * t * t + 1.01f * t * t * t);
  // A way of 10 at pace 10 turns the wheel by 10 / -20 * 10 = -5 degrees about its own y axis.
  rotateObject->localRotation = rotateObject->localRotation * engine::Quaternion::Euler({0, way / -20 * pace, 0});
  Tell(GEUpdateHeroSummonRaceType, {lastRace_});
  for (const NamedAngle& each : raceAngles) {
    // Clicks once when the wheel comes within 40 degrees of another race: at 55 the race at 90
    // clicks, and soundAngle_ keeps it from clicking again while the finger stays around there.
    if (std::abs(y - each.angle) > 40 || soundAngle_ == each.angle) continue;
    soundAngle_ = each.angle;
    Play(kTurnSound);
  }
}

// The target may lie outside 0 to 360, since the tween runs between plain numbers: its sign and
// size decide which way the wheel turns. The tilt in x and z is kept.
void HeroSummonRaceAvatarScene::TurnTo(float target) {
  if (!raceRotate) return;
  const Vector3 from = raceRotate->transform().localEulerAngles();
  raceRotate->to = {from.x, target, from.z};
  Begin(*raceRotate, from);
}

void HeroSummonRaceAvatarScene::AutoRotateToNextRace() {
  if (isSummon_) {
    const Nearest nearest = FindNearest();
    // Called for its effect on lastRace_, which is read just below; the result is not needed.
    GetRaceType();
    float target = nearest.target;
    if (IsLocked(nearest.race)) {
      target = AngleOf(lastRace_);
      // From 10 to a race at 270 the difference is 260, and 260 / 360 rounds to 1, so the target
      // becomes -90: 100 degrees back instead of 260 forward.
      target -= 360 * std::round((target - angle()) / 360);  // the short way
    }
    if (target != angle()) TurnTo(target);
    Play(kTurnSound);
  }
  Tell(GEUpdateHeroSummonRaceType, {lastRace_});
  Tell(GEUpdateHeroSummonRace);
}

// Steps by a quarter turn from the nearest race, not from the present angle, so a wheel in motion
// still ends on a race. This needs the races to lie 90 degrees apart.
void HeroSummonRaceAvatarScene::ForceRotateToNextRace(bool isLeft) {
  if (isSummon_) {
    const float target = FindNearest().target + (isLeft ? 90 : -90);
    ERaceType next{};
    for (const NamedAngle& each : raceAngles) {
      const float difference = std::abs(each.angle - target);
      // The target can leave the circle: from 360 to the left it is 450, which matches the race at
      // 90 with a difference of 360.
      if (difference == 0 || difference == 360) next = each.race;
    }
    TurnTo(target);
    // The wheel still turns to the locked race, but no sound or event follows.
    if (IsLocked(next)) return;
    Tell(GEUpdateHeroSummonRaceType, {next});
    Play(kTurnSound);
  }
  // TurnTo has only started the tween, so this checks the race nearest at this moment, which need
  // not be the next one.
  if (!IsLocked(GetRaceType())) Tell(GEUpdateHeroSummonRace);
}

void HeroSummonRaceAvatarScene::OnClickEvent() {
  const engine::Camera* const interface = engine::UI::TouchCamera::camera();
  if (!interface) return;
  const engine::Vector2 point = GetCurrentScreenPoint();
  const float x = interface->ScreenToWorld({point.x, point.y, 10}).x;
  // A tap at exactly 0 turns nothing, yet the event below is still sent, with false.
  if (x != 0) ForceRotateToNextRace(x < 0);
  Tell(GEClickRaceChange, {x < 0});
}

void HeroSummonRaceAvatarScene::SetLockEnable(bool bEnable) {
  // Without the lock's animation the flag stays as it was, too, so race 4 cannot become locked.
  if (!lockAnimation) return;
  lockAnimation->object().SetActive(bEnable);
  isLocked_ = bEnable;
}
void HeroSummonRaceAvatarScene::SetLockEffectEnable(bool bEnable) {
  if (lockEffect) lockEffect->SetActive(bEnable);
}
void HeroSummonRaceAvatarScene::PlayLockAnimation(const std::string& animation) {
  Play(lockAnimation, animation);
}

// --- Its two parts, and what the lamp does --------------------------------------------------------------------------

void HeroSummonRaceAvatarScene::ChangePart(bool isSummon) {
  Play(anim, isSummon ? "Sce_ui_shilianchou_race" : "Sce_ui_shilianchou_down");
  Play(cameraAnim, isSummon ? "Sce_ui_shilianchou_camera" : "Sce_ui_shilianchou_camera2");
  Play(isSummon ? "ui_spring_getout" : "ui_spring_getin");
  // From here on the flag decides whether letting go or tapping turns the wheel.
  isSummon_ = isSummon;
  if (const auto& effect = isSummon ? summonEff : exchangeEff) effect->Play();
  const float delay = isSummon ? summonDelayTime : exchangeDelayTime;
  TimerManager::GetInstance().AddTimerTask(
      delay, delay, nullptr, nullptr,
      VoidDelegateWithObj::While(this, [](const core::Value&) { Tell(GEUpdateHeroSummonRaceUI); }));
}
void HeroSummonRaceAvatarScene::SetSummonPart() {
  ChangePart(true);
}
void HeroSummonRaceAvatarScene::SetExchangePart() {
  ChangePart(false);
}

void HeroSummonRaceAvatarScene::PlaySummonCamera() {
  Play(cameraAnim, kShot);
  const ERaceType race = GetRaceType();
  for (const RaceCameraFx& each : cameraFxs) {
    if (!each.eff) continue;
    each.eff->object().SetActive(each.race == race);
    if (each.race == race) each.eff->Play();
  }
  // Drops the timer of an earlier shot, which would otherwise cut the new one short.
  if (cameraTimer_) TimerManager::GetInstance().RemoveTimerTask(cameraTimer_);
  cameraTimer_ = TimerManager::GetInstance().AddTimerTask(
      2, 2, nullptr, nullptr, VoidDelegateWithObj::While(this, [this](const core::Value&) { EndShot(); }));
}

void HeroSummonRaceAvatarScene::StopSummonCamera() {
  // Does nothing if another clip is playing; the timer then still ends the shot.
  if (cameraAnim && cameraAnim->IsPlaying(kShot)) EndShot();
}
/// The clip may have ended before, or another one may have taken its place.
void HeroSummonRaceAvatarScene::EndShot() {
  // Reached from the timer as well as from StopSummonCamera. Clearing the handle keeps the second
  // way from finding a timer that is done.
  if (cameraTimer_) TimerManager::GetInstance().RemoveTimerTask(std::exchange(cameraTimer_, nullptr));
  if (cameraAnim) cameraAnim->Stop(kShot);
  const ERaceType race = GetRaceType();
  for (const RaceCameraFx& each : cameraEndFxs) {
    if (!each.eff || each.race != race || !object().active()) continue;  // it would dazzle whoever comes back
    each.eff->object().SetActive(true);
    each.eff->Play();
  }
  for (const RaceCameraFx& each : cameraFxs) {
    if (each.eff && each.race == race) each.eff->Stop();
  }
  if (summonRaceCameraTweenRotation) {
    Vector3 angles = summonRaceCameraTweenRotation->transform().localEulerAngles();
    // Folds angles into -180 to below 180, so 350 becomes -10 and 180 becomes -180. Otherwise a
    // tween towards a goal near 0 would swing almost a full turn.
    for (float* const angle : {&angles.x, &angles.y, &angles.z}) {
      if (*angle >= 180) *angle -= 360;
    }
    GameDebugLog::Log(engine::VectorText(angles) + " " + summonRaceCameraTweenRotation->object().name);
    Begin(*summonRaceCameraTweenRotation, angles);
  }
  if (summonRaceCameraTweenPosition) {
    Begin(*summonRaceCameraTweenPosition, summonRaceCameraTweenPosition->transform().localPosition);
  }
}

void HeroSummonRaceAvatarScene::SetExchangeObjectVisible(bool bVisible) {
  if (exchangeObject) exchangeObject->SetActive(bVisible);
}
void HeroSummonRaceAvatarScene::SetQuestionVisible(bool bVisible) {
  if (questionObject) questionObject->SetActive(bVisible);
}

// --- Whom one exchanges ---------------------------------------------------------------------------------------------

void HeroSummonRaceAvatarScene::ShowAvatarByTemplateId(int templateId, bool bLeftHero, const std::string& animation) {
  Ptr<ActorInstance>& hero = bLeftHero ? leftHero_ : rightHero_;
  // Holds its own copy of the name, as it may run once the model is loaded, after the caller's
  // string is gone.
  const auto play = [animation](ActorInstance& shown) {
    shown.PlayAnimation({.name = animation, .restart = true, .clearQueue = false}, {});
  };
  // The same hero is kept and only plays the animation again; another id replaces the one in this
  // place.
  if (hero && hero->templateId() == templateId) {
    play(*hero);
  } else {
    RemoveHero(hero);
    const auto made = ActorManager::GetInstance().CreateActorInstance(templateId, {animation}, LayerDefine::AvatarLayer,
                                                                      false, false);
    hero = dynamic_cast<ActorInstance*>(made.get());
    if (!hero) return;
    hero->object().name = "avatar";
    hero->AddLoadedCallBack(play);
  }
  const Ptr<SceneObject>& place = bLeftHero ? leftHeroObj : rightHeroObj;
  if (!hero || !place) return;
  Transform& shown = hero->transform();
  shown.SetParent(&place->transform(), false);
  shown.localPosition = {};
  shown.SetLocalEulerAngles({90, 0, 0});
  shown.localScale = engine::kOne;
}

void HeroSummonRaceAvatarScene::RemoveHero(Ptr<ActorInstance>& hero) {
  // Empties the place before the removal, so that the member never points to a hero being removed.
  Game::Common::IActorManager::Remove(std::exchange(hero, nullptr));
}
void HeroSummonRaceAvatarScene::HideAvatar() {
  for (Ptr<ActorInstance>* const hero : {&leftHero_, &rightHero_}) {
    // This also runs from OnDestroy, when the sound manager may be gone already. The voices are
    // looked up by the hero's template id, so they must be stopped before the hero is removed.
    const auto model = *hero && SoundManager::HasInstance()
                           ? script::FindRow<Game::Config::ConfModel>((*hero)->templateId())
                           : nullptr;
    const auto voices = model ? SoundManager::GetInstance().GetHeroVoices(model) : std::nullopt;
    for (const std::string& voice : voices.value_or(std::vector<std::string>())) {
      SoundManager::GetInstance().StopSound(voice);
    }
    RemoveHero(*hero);
  }
}
