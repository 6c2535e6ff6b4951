/*
 * Decides what the player's camera shows: whether it is on, how wide it sees, which state it takes
 * in a map, and which animations, shakes and effects go with it. RegisterEvent ties it to the
 * scene and fight events: a finished load resets the fight settings, the preparation runs the
 * opening, and the start sets the follow speed and times the scene's effect. Loads and timers
 * answer later, through callbacks bound to the camera, so these check its members again when they
 * run.
 */
#include "common/events/client_event_manager.h"
#include "common/events/notices.h"
#include "common/log/game_debug_log.h"
#include "common/settings/layer_define.h"
#include "common/state/present_map.h"
#include "common/time/timer_manager.h"
#include "common/utils.h"
#include "core/parse.h"
#include "engine/device/screen.h"
#include "engine/random.h"
#include "entity/attachment.h"
#include "fight/action_report_manager.h"
#include "fight/start/fight_start_controller.h"
#include "render/effects/particle_manager.h"
#include "render/effects/particle_res_mgr.h"
#include "resources/assets/asset_manager.h"
#include "resources/assets/loader_path_manager.h"
#include "script/config/effect_sheets.h"
#include "script/config/lua_data_manager.h"
#include "script/config/scene_sheets.h"
#include "world/camera/camera_stage.h"
#include "world/camera/tp_camera.h"

/// What the player sees through the camera, and when: maps, fights and effects.
namespace Game::Common {
namespace {

// Waits one frame before hiding, so that a SetActive(true) in the same frame wins: active() is
// asked again after the wait, and so is whether the camera still exists.
engine::Routine HideNextFrame(engine::Ptr<TPCamera> camera) {
  co_await engine::NextFrame();
  if (!camera || camera->active() || !camera->mainCamera) co_return;
  camera->mainCamera->object().SetActive(false);
  GameDebugLog::Log("TPCamera-hide:" + std::to_string(engine::Clock::frame()));
}

/// Whether the present fight is shown from the other side.
bool IsReversed() {
  // Holds only for a replay whose fight belongs to the scene now present; one left over from
  // another scene does not count.
  const auto* const replay = Logic::Fight::ActionReportManager::Find();
  return replay && replay->reverseViewport() && replay->fightSceneId() == presentMap.sceneId;
}

}  // namespace

void TPCamera::SetActive(bool bActive) {
  active_ = bActive;
  if (!bActive) {
    engine::Routines::Start(HideNextFrame(this));
    return;
  }
  SetCameraInfo(true);
  if (mainCamera) mainCamera->object().SetActive(true);
}

void TPCamera::SetEnableCamera(bool enabled) {
  if (mainCamera) mainCamera->SetEnabled(enabled);
}
void TPCamera::SetEnableMaskCamera(bool enabled) {
  if (maskCamera) maskCamera->SetEnabled(enabled);
}

// With a value of 45 and a scale of 1.2 the camera gets 54. Without cameraAdjust it gets plain 45,
// but 45 is noted as the base either way.
void TPCamera::SetFieldOfView(float value, bool cameraAdjust) {
  if (!mainCamera) return;
  mainCamera->fieldOfView = value * (cameraAdjust && cameraAdjust_ ? cameraAdjust_->scale() : 1);
  if (!cameraAdjust_) return;
  cameraAdjust_->InitFieldOfView(value);  // what the next screen widens, once
  // On upright screens the factor of one angle is far too much for a larger one.
  if (cameraAdjust && engine::Screen::height > engine::Screen::width) cameraAdjust_->AdjustCamera();
}

void TPCamera::ResetCameraTransform() {
  if (!mainCamera) return;
  engine::Transform& eye = mainCamera->transform();
  eye.localPosition = {};
  eye.localRotation = {};
  eye.localScale = engine::kOne;
}

void TPCamera::CameraAnimation(const std::string& name) {
  // Runs once the clip is loaded, when the main camera may be gone. The animation player is added
  // with the first clip and reused after that.
  const auto play = [this](const std::string&, engine::Object* asset) {
    auto* const clip = dynamic_cast<engine::AnimationClip*>(asset);
    if (!clip || !mainCamera) return;
    auto* player = mainCamera->object().Get<engine::Animation>();
    if (!player) {
      player = &mainCamera->object().Add<engine::Animation>();
      player->playAutomatically = false;
    }
    player->Add(*clip);
    player->SetDefaultClip(*clip);
    player->Play(clip->name);
  };
  AssetManager::GetInstance().LoadAsync(LoaderPathManager::GetAssetPath(name, EResourceType::Animation),
                                        LoadComplete::While(this, play));
}

// --- Maps and fights -------------------------------------------------------------------------------------------------

void TPCamera::RegisterEvent(bool bRegister) {
  if (!bRegister && !ClientEventManager::HasInstance()) return;
  if (bRegister) {
    SceneLoadFinished.Hear<&TPCamera::OnLoadSceneFinished>(this);
    FightStarted.Hear<&TPCamera::OnFightStarted>(this);
    FightPrepared.Hear<&TPCamera::OnFightPrepare>(this);
  } else {
    SceneLoadFinished.Forget<&TPCamera::OnLoadSceneFinished>(this);
    FightStarted.Forget<&TPCamera::OnFightStarted>(this);
    FightPrepared.Forget<&TPCamera::OnFightPrepare>(this);
  }
}

void TPCamera::LeaveMap(bool show) {
  // The rig leaves its parent first, or it would be destroyed together with it.
  transform().SetParent(nullptr);
  object().KeepAcrossLoads();
  if (show) SetActive(true);
  Target = nullptr;
}

void TPCamera::EnterMap(const std::string& stateName) {
  if (!cameraStateList) {  // a script has ended the rig of the start
    RegisterEvent(true);
    InitCameraState();
  }
  std::string name = stateName;
  // For "Battle" the reversed view is the state "BattleReverse"; if there is none, the error is
  // logged and the plain state is used.
  if (IsReversed()) {
    const std::string reversed = name + "Reverse";
    if (GetCameraState(reversed)) {
      name = reversed;
    } else {
      GameDebugLog::LogError("missing " + reversed);
    }
  }
  SetEnableCamera(true);
  ResetCameraTransform();
  ChangeState(name, false);
  for (const engine::Ptr<engine::Camera>& other : engine::Camera::all()) {
    const bool isEye = other && other != mainCamera && !other->target && other->object().tag == "MainCamera";
    if (isEye) other->SetEnabled(false);  // the map's own, for when there is no player
  }
  // Without a target the follow point stands in just for the call of SetCameraInfo, then Target is
  // empty again as before.
  if (Target) return;
  PlaceFollowPoint();
  Target = follow_;
  SetCameraInfo(true);
  Target = nullptr;
}

// The order counts: a fight map clears the view first, so a journey view left from before does not
// stop the resets below. Outside a fight a journey view keeps its rotation settings.
void TPCamera::OnLoadSceneFinished() {
  isFighting_ = false;
  if (presentMap.isFight) {
    view_ = ECameraView::None;
    if (auto* const opening = FightStartController::current()) opening->Init();
  }
  if (view_ == ECameraView::JourneyView) return;
  m_AutoAdjustRotation = true;
  isHandAdjusting_ = false;
}

void TPCamera::OnFightPrepare() {
  auto* const opening = FightStartController::current();  // none for a fight that was given up meanwhile
  if (presentMap.isFight && opening) opening->Execute();
}

void TPCamera::OnFightStarted() {
  // A journey view stays out of fight mode, and no scene effect is timed for it here.
  if (view_ == ECameraView::JourneyView) return;
  isFighting_ = true;
  m_AutoAdjustDistance = true;
  SmoothFollow = sceneCameraState().focusSpeed;
  isHandAdjusting_ = false;
  StirNowAndThen();
}

void TPCamera::PlaySceneEffect() {
  if (m_SceneEffectAnimation) m_SceneEffectAnimation->Play();
}

// Reads from the scene's row how its effect repeats. Type 1 with "5" plays it every 5 seconds for
// 300 seconds; type 2 with "3,8" plays it after random pauses of 3 to 8 seconds, without end. Any
// other pairing of type and count plays nothing.
void TPCamera::StirNowAndThen() {
  enum { kEvenly = 1, kAtRandom };
  constexpr double kInTotal = 300;  // seconds
  TimerManager& timers = TimerManager::GetInstance();
  // The old timer goes before the row is looked at, so a scene without an effect also stops the
  // last one, and two timers do not run side by side.
  if (sceneEffectTimer_) timers.RemoveTimerTask(sceneEffectTimer_);
  sceneEffectTimer_ = nullptr;
  const auto row = CameraStage::FindScene();
  if (!row || row->sceneeffect_param().empty()) return;
  const auto parts = Utils::Utils::SplitString(row->sceneeffect_param(), ',');
  std::vector<float> pauses;  // seconds
  for (const std::string& part : *parts) {
    const auto pause = core::TryParseNumber<float>(part);
    if (!pause) return;
    pauses.push_back(*pause);
  }
  if (row->sceneeffect_type() == kEvenly && pauses.size() == 1) {
    const auto play = VoidDelegateWithObj::While(this, [this](const core::Value&) { PlaySceneEffect(); });
    sceneEffectTimer_ = timers.AddTimerTask(pauses[0], kInTotal, nullptr, play, nullptr);
  } else if (row->sceneeffect_type() == kAtRandom && pauses.size() == 2) {
    StirLater(pauses[0], pauses[1]);
  }
}

// Plays once after a random pause, then calls itself for the next one. sceneEffectTimer_ is
// renewed each time, so StirNowAndThen can remove it and break the chain. With 0 and 0 each pause
// is 0.05 seconds.
void TPCamera::StirLater(float least, float most) {
  const float seconds = std::max(engine::Random::Range(least, most), 0.05f);  // there is no timer of 0 seconds
  const auto end = VoidDelegateWithObj::While(this, [=, this](const core::Value&) {
    PlaySceneEffect();
    StirLater(least, most);
  });
  sceneEffectTimer_ = TimerManager::GetInstance().AddTimerTask(seconds, seconds, nullptr, nullptr, end);
}

// --- An effect before the camera -------------------------------------------------------------------------------------

void TPCamera::SetPartilce(const std::string& effectName) {
  // The old effect goes even if the new one cannot be shown, so an empty name serves to clear it.
  RemoveParticle();
  if (effectName.empty() || !particleNode_) return;
  const auto row = script::FindRow<Config::ConfEffect>(effectName, false);
  if (!row) return;
  particleInstance_ = ParticleManager::GetInstance().GetParticleInstance(
      ParticleResMgr::GetEffectLodName(effectName), EParticleType::Static, LayerDefine::PlayerLayer, true, 0);
  if (!particleInstance_) return;
  particleInstance_->SetDuration(row->remove_time());
  engine::Transform& place = particleInstance_->transform();
  place.SetParent(&particleNode_->transform(), false);
  place.localPosition = Logic::Entity::Attachment::Of(*row).offset;
  place.localScale = engine::kOne;
  particleInstance_->SetLayer(LayerDefine::PlayerLayer);
}

void TPCamera::Shake(int shockId, bool independentUpdate, float cutTime) {
  CameraShake* const shake = HasInstance() ? GetInstance().GetCameraShake() : nullptr;
  const auto row = shake ? script::FindRow<Config::ConfShock>(shockId, false) : nullptr;
  if (row) shake->PlayShake(*row, independentUpdate, cutTime);
}

void TPCamera::RemoveParticle() {
  // The field is emptied before the effect is given back, so the camera no longer points at
  // something the cache may hand to another user.
  ParticleInstance* const effect = particleInstance_.get();
  particleInstance_ = nullptr;
  if (!effect) return;
  if (ParticleManager::HasInstance()) {
    ParticleManager::GetInstance().AddToCache(effect);
  } else {
    effect->object().Destroy();
  }
}

}  // namespace Game::Common
