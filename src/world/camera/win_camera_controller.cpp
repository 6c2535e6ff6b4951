/*
 * Stages the heroes after a victory. Callers first fill the static hero list and note the damage,
 * then call Play: Prepare checks the scene and the templates, clears the battlefield, sets up
 * hidden actors and hands over to the one kept component through Begin. Its next update starts
 * PlayShow, which hides panels, switches the light, waits, and then reveals the heroes and flies
 * the player's camera along. The end of the ground's fade calls Finish, which gives the camera
 * back and reports. Clear breaks a show off; the light is given back only by ClearLight.
 */
#include "world/camera/win_camera_controller.h"

#include "common/log/game_debug_log.h"
#include "common/settings/global_define.h"
#include "common/settings/layer_define.h"
#include "common/state/game_state_manager.h"
#include "engine/animation/tween.h"
#include "engine/scene/scene.h"
#include "entity/i_actor_manager.h"
#include "entity/i_entity_manager.h"
#include "entity/round_shadow.h"
#include "render/lighting/projector_shadow.h"
#include "render/lighting/render_setting_loader.h"
#include "render/quality/game_quality_base.h"
#include "resources/assets/asset_manager.h"
#include "script/config/hero_sheets.h"
#include "script/config/lua_data_manager.h"
#include "ui/game_ui_manager.h"
#include "world/camera/tp_camera.h"

using engine::Scene;
using engine::SceneObject;
using engine::Transform;
using engine::Vector3;

namespace Game::Common {
namespace {

constexpr const char* kHiddenPanels[] = {"tip_suspendbattle_panel",     "main_challenge_panel", "data_count_panel",
                                         "battle_hpshow_panel",         "assist_tip_panel",     "prompt_assist_panel",
                                         "commonboss_inbattle_hp_panel"};
constexpr const char* kNight = "skipsite_panel";  // hides the field until the winners are there
constexpr std::uint32_t kPlayers = 1u << LayerDefine::PlayerLayer;

void ShowPanel(const char* name, bool show) {
  GameUIManager::GetInstance().ShowPanel(name, show);
}

}  // namespace

// --- Heroes ----------------------------------------------------------------------------------------------------------

void WinCameraController::InitHeroes(EFightGroup fightGroup) {
  ClearHeroes();
  if (!IEntityManager::current) return;
  for (const IEntityManager::Hero& hero : IEntityManager::current->GetShownHeroes(fightGroup)) {
    const auto row = script::FindRow<Config::ConfHero>(hero.templateId);
    AddHero(hero.heroId, hero.modelId, row ? row->battleresult_radius() : 0);
  }
}

void WinCameraController::AddHero(int heroId, int modelId, float radius) {
  heroes_.push_back({.heroId = heroId, .radius = radius, .modelId = modelId});
}

void WinCameraController::UpdateDps(int heroId, float dps) {
  const auto found = std::ranges::find(heroes_, heroId, &HeroData::heroId);
  if (found != heroes_.end()) found->dps = dps;
}

void WinCameraController::CreateShowHeros(const std::vector<engine::Ptr<Transform>>& positions) {
  // Most damage first, equal ones in the order they were added. From here on an index means the
  // same hero in heroes_, positions and actors_.
  std::ranges::stable_sort(heroes_, std::greater(), &HeroData::dps);
  if (!actors_.empty()) {
    GameDebugLog::LogError("m_ActorInstances.count=" + std::to_string(actors_.size()));
    RemoveActors();
  }
  GameDebugLog::Log("CreateShowHeros length:" + std::to_string(heroes_.size()) +
                    " pos count:" + std::to_string(positions.size()));
  if (!IActorManager::current) return;
  // With 5 heroes and 3 places the two with the least damage are left out.
  for (std::size_t i = 0; i < std::min(heroes_.size(), positions.size()); ++i) {
    const Vector3 place = GetHeroPosistion(i, positions, heroes_[i].radius);
    const engine::Ptr<IActorInstance> actor = IActorManager::current->CreateActorInstance(
        heroes_[i].modelId, {showAnimation}, LayerDefine::PlayerLayer, true, false);
    // A failed actor keeps its slot as null, or the later ones would shift and GetHeroPosistion
    // would measure from the wrong hero.
    actors_.push_back(actor);
    if (!actor) continue;
    actor->rootTrans().SetPosition(place);
    actor->rootTrans().SetRotation(positions[i]->rotation());
    actor->SetVisible(false);
  }
}

// Sets a hero apart from its base hero according to both radii. With radii 1.2 and 0.8, a radius
// range of 1 to 3 and distances of 2 to 4, the share is (2 - 1) / 2 = 0.5, and the hero stands 3
// from the base, in the direction that the two marks give.
Vector3 WinCameraController::GetHeroPosistion(std::size_t index, const std::vector<engine::Ptr<Transform>>& positions,
                                              float radius) {
  const Vector3 own = positions[index]->position();
  if (index == 0) return own;
  const auto* const data = positions[index]->object().Get<PointData>();
  // An empty radius range would divide by zero below; a PointData left at its zeros ends here too.
  if (!data || data->maxRadius == data->minRadius || data->maxDistance == data->minDistance) {
    GameDebugLog::LogError(data ? data->ToString() : positions[index]->object().name + " has no PointData");
    return own;
  }
  // The base must be an earlier place, since actors_ is filled only up to index so far.
  const auto base = static_cast<std::size_t>(data->baseIndex - 1);  // wraps around below 1
  if (base >= index || !actors_[base]) return own;
  const float share = (heroes_[base].radius + radius - data->minRadius) / (data->maxRadius - data->minRadius);
  const Vector3 direction = (own - positions[base]->position()).Normalized();
  // Measured from where the base hero really stands, not from its mark, so a shift is passed on to
  // whoever is placed by it.
  return actors_[base]->rootTrans().position() + direction * engine::Lerp(data->minDistance, data->maxDistance, share);
}

// --- The show --------------------------------------------------------------------------------------------------------

void WinCameraController::Play(Callback onComplete) {
  // isStarted stays false if Prepare throws, so the caller hears back in that case too.
  bool isStarted = false;
  engine::Guard("the show of the winners", [&] { isStarted = Prepare(onComplete); });
  if (!isStarted && onComplete) onComplete();
}

bool WinCameraController::Prepare(const Callback& onComplete) {
  if (heroes_.empty()) GameDebugLog::LogError("heroes.count = 0");
  SceneObject* const pose = Scene::Find("victorypose");
  if (!pose) return false;
  const engine::Ptr camera = AssetManager::GetInstance().Load<SceneObject>(cameraPrefabPath);
  if (!camera || !camera->Get<WinCameraController>()) {
    GameDebugLog::Log("Not found camera_shengli");
    return false;
  }
  // The checks above can still decline with the battlefield untouched. From here on the entities
  // are gone, and missing places throw up to Play.
  if (IEntityManager::current) IEntityManager::current->RemoveAllEntity();
  if (auto* const camera = TPCamera::Find()) camera->Target = nullptr;
  const auto* const places = AssetManager::GetInstance().Load<SceneObject>(winPosPrefabPath);
  if (!places || !places->Get<WinPos>()) throw std::runtime_error(std::string("no places in ") + winPosPrefabPath);
  SceneObject& placed = Scene::Clone(*places, pose);
  placed.transform().localPosition = {};
  placed.transform().localRotation = {};
  if (!instance_) {
    SceneObject& made = Scene::Clone(*camera);
    made.KeepAcrossLoads();
    instance_ = made.Get<WinCameraController>();
  }
  WinPos& winPos = *placed.Get<WinPos>();
  CreateShowHeros(winPos.positions);
  instance_->Begin(winPos, pose->transform(), onComplete);
  return true;
}

void WinCameraController::Begin(WinPos& places, Transform& pose, const Callback& onComplete) {
  // Must come before places_ is set, since EndShow destroys whatever places_ points to. The
  // callback of the earlier show is dropped uncalled.
  EndShow();  // one that is under way
  places_ = &places;
  victoryPose_ = &pose;
  onComplete_ = onComplete;
  // Lets OnUpdate start the routine once. The last Finish disabled the component, so it is enabled
  // again below to get updates.
  isPrepared_ = false;
  SetEnabled(true);
  ShowPanel(kNight, true);  // the field is empty from now on
}

void WinCameraController::OnUpdate() {
  if (isPrepared_ || !places_) return;
  isPrepared_ = true;
  StartRoutine(PlayShow());
}

engine::Routine WinCameraController::PlayShow() {
  // Runs a part of the show and, if it throws, goes straight to Finish, so the camera and the
  // callback are not left hanging.
  const auto step = [this](auto&& work) {
    if (engine::Guard("the show of the winners", work)) return true;
    Finish();
    return false;
  };
  const bool isReady = step([this] {
    for (const char* panel : kHiddenPanels) ShowPanel(panel, false);
    PrepareLight();
  });
  if (!isReady) co_return;
  co_await engine::Seconds(faceInOutTime);
  step([this] {
    ShowPanel(kNight, false);
    ShowHeroes();
    AttachCamera();
    // The fade lasts as long as the flight, and its end is the end of the show.
    FadeGround(StartFlight());
  });
}

void WinCameraController::ShowHeroes() {
  const bool isRound = GameQualityBase::mCurrentQualityInfo.EnablePlayerCircularShadow();
  for (const engine::Ptr<IActorInstance>& actor : actors_) {
    if (!actor) continue;
    ProjectorShadow* const shadow =
        isRound ? Logic::Entity::RoundShadow::AddTo(actor->rootTrans(), GlobalDefine::BALCK_SHADOW_NAME,
                                                    LayerDefine::PlayerLayer)
                : nullptr;
    if (shadow) shadow->SetProjectorShadowEnable(true);
    actor->SetVisible(true);
    actor->PlayAnimation(showAnimation);
  }
}

void WinCameraController::AttachCamera() {
  if (victoryPose_) {
    transform().SetPosition(victoryPose_->position());
    transform().SetRotation(victoryPose_->rotation());
  }
  if (!TPCamera::HasInstance() || !attachTargetNode) return;
  TPCamera& camera = TPCamera::GetInstance();
  camera.SetFieldOfView(60, true);
  Transform& rig = camera.transform();
  // Hung on without keeping its world position and then zeroed, so the rig sits exactly on the
  // node and moves with it.
  rig.SetParent(attachTargetNode.get(), false);
  rig.localPosition = {};
  rig.localRotation = {};
  rig.localScale = engine::kOne;
}

void WinCameraController::DetachCamera() {
  if (!TPCamera::HasInstance() || !instance_ || !instance_->attachTargetNode) return;
  TPCamera& camera = TPCamera::GetInstance();
  // Leaves the rig alone if something else has taken it meanwhile.
  if (camera.transform().parent() != instance_->attachTargetNode.get()) return;
  camera.transform().SetParent(nullptr);
  camera.object().KeepAcrossLoads();
}

/// Returns how many seconds it takes.
float WinCameraController::StartFlight() {
  const engine::AnimationState* const flight = anim ? anim->Find("shengli") : nullptr;
  // Without the clip the fade gets 0 seconds, which leads on to Finish instead of waiting for a
  // flight.
  if (!flight) return 0;
  anim->Play("shengli");
  GameDebugLog::Log("Play win animation shengli");
  return flight->length();
}

// Runs the tween even when there is no ground, because its end calls Finish. Alpha goes from 90 to
// 0 of 255 by default: halfway it is 45 / 255, about 0.18, while the colour stays.
void WinCameraController::FadeGround(float seconds) {
  engine::Material* const ground = places_ && places_->render ? places_->render->material() : nullptr;
  const auto color = ground ? ground->Get<engine::Vector4>("_TintColor") : engine::Vector4();
  const auto fade = [this, ground = engine::Ptr(ground), color](float share) {
    if (!ground || !places_) return;
    const float alpha = engine::Lerp(places_->startAlpha, places_->endAlpha, share) / 255;
    ground->Set("_TintColor", engine::Vector4{color.x, color.y, color.z, alpha});
  };
  engine::Tweens::Run(
      *this, {.seconds = seconds, .ease = engine::Ease::InOut(engine::Ease::Sine), .whenDone = [this] { Finish(); }},
      fade);
}

void WinCameraController::Finish() {
  ClearHeroes();
  DetachCamera();
  const auto& state = GameStateManager::GetInstance().CurrentState();
  // Taken out before the call, so it is called at most once and may itself start a new show.
  const Callback complete = std::exchange(onComplete_, nullptr);
  victoryPose_ = nullptr;
  SetEnabled(false);
  if (complete && state && state->StateName == GameStateName::STATE_BATTLE) complete();
}

void WinCameraController::Clear() {
  RemoveActors();
  if (!instance_) return;
  DetachCamera();  // or it would go, too
  instance_->EndShow();
  if (instance_->enabled()) ShowPanel(kNight, false);  // the show may have just begun
  instance_->object().Destroy();
  instance_ = nullptr;
}

void WinCameraController::OnDestroy() {
  // Another copy of the component must not remove the actors that all share.
  if (instance_.get() != this) return;
  EndShow();
  RemoveActors();
}

void WinCameraController::EndShow() {
  // Routines and tweens stop first, because their later steps would use the places destroyed next.
  StopAllRoutines();
  engine::Tweens::KillAll(*this);
  if (places_) places_->object().Destroy();
  places_ = nullptr;
  onComplete_ = nullptr;
}

void WinCameraController::RemoveActors() {
  while (!actors_.empty()) {
    const engine::Ptr<IActorInstance> actor = actors_.back();
    actors_.pop_back();
    Transform* const shadow = actor ? actor->rootTrans().Find(GlobalDefine::BALCK_SHADOW_NAME) : nullptr;
    if (shadow) shadow->object().DestroyNow();  // the view may serve another one at once
    IActorManager::Remove(actor, true);
  }
}

// --- Light -----------------------------------------------------------------------------------------------------------

void WinCameraController::PrepareLight() {
  // Finds or makes the pair of lights once and keeps it while light_ is set. A single child under
  // the scene's light is cloned; of two, perhaps with the clone of an earlier show, the second is
  // taken.
  if (!light_) {
    SceneObject* lights = Scene::Find("SceneLight");
    if (!lights) lights = RenderSettingLoader::sceneLight();  // a stage over the map has turned it off
    const std::size_t count = lights ? lights->transform().childCount() : 0;
    if (count != 1 && count != 2) {
      return GameDebugLog::LogError("SceneLight !=1 !=2: WinCameraController.PrepareLight");
    }
    SceneObject& first = lights->transform().child(0).object();
    SceneObject& second = count == 2 ? lights->transform().child(1).object() : Scene::Clone(first, lights);
    if (count == 1) second.name = first.name + " player shadow";
    // Only one map of shadows is ever seen; a second would be drawn for nothing, and take its place.
    if (auto* const shadows = second.Get<engine::ShadowMap>()) shadows->SetEnabled(false);
    light_ = first.Get<engine::Light>();
    playerLight_ = second.Get<engine::Light>();
  }
  if (!light_ || !playerLight_) return;
  // The two masks split the layers, so of this pair only the second light falls on players and
  // they are not lit twice.
  light_->cullingMask &= ~kPlayers;
  playerLight_->cullingMask = kPlayers;
  playerLight_->shadowBias = 0.01f;
  playerLight_->object().SetActive(true);
  playerLight_->SetEnabled(true);
}

void WinCameraController::RestoreLight() {
  if (light_) light_->cullingMask |= kPlayers;
  if (playerLight_) playerLight_->SetEnabled(false);
}

// Has to come before Clear, which lets go of the instance; after that this does nothing.
void WinCameraController::ClearLight() {
  if (instance_) instance_->RestoreLight();
}

}  // namespace Game::Common
