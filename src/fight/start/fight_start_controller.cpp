/*
 * Picks the controller that suits the present map's type, keeps it in last_ and leads it from the
 * opening to the replay. While the state is Init a variant shows its opening; ReadyBattle then
 * waits, update by update, for the action report, and Battle is set just before StartBattle. A
 * lost connection branches off to Reconnect and comes back to ReadyBattle or gives the fight up.
 * The story flags are static, so they outlive a controller that is replaced.
 */
#include "fight/start/fight_start_controller.h"

#include "common/events/client_event_manager.h"
#include "common/events/notices.h"
#include "common/log/game_debug_log.h"
#include "common/pools/class_obj_pool.h"
#include "common/state/present_map.h"
#include "core/make_function.h"
#include "engine/scene/scene.h"
#include "entity/character_effects.h"
#include "entity/character_entity.h"
#include "entity/entity_manager.h"
#include "entity/skill/bullet.h"
#include "fight/action_report_manager.h"
#include "fight/start/challenge_fight_start_controller.h"
#include "fight/start/giant_snake_fight_start_controller.h"
#include "fight/start/world_boss_fight_start_controller.h"
#include "idle/offline_battle_logic.h"
#include "resources/assets/asset_manager.h"
#include "script/host/call_list.h"
#include "ui/game_ui_manager.h"
#include "world/camera/tp_camera.h"

using namespace Game::Common;
using Game::Logic::Entity::EntityManager;
using Game::Logic::Fight::ActionReportManager;

// --- The controller of the present map -------------------------------------------------------------------------------

namespace {

using Make = FightStartController& (*)();

// Map types without a row here get NormalFightStartController, so a new kind of map needs an entry
// only if it opens in its own way.
constexpr std::pair<ESceneType, Make> kVariants[] = {
    {ESceneType::SCENE_TYPE_GIANT_SNAKE_BATTLE, GiantSnakeFightStartController::Make},
    {ESceneType::SCENE_TYPE_WORLD_BOSS_BATTLE, WorldBossFightStartController::Make},
    {ESceneType::SCENE_TYPE_HANGUP_BOSS, ChallengeFightStartController::Make},
};

Make PresentVariant() {
  const auto* const found = std::ranges::find(kVariants, presentMap.type, &std::pair<ESceneType, Make>::first);
  return found == std::end(kVariants) ? NormalFightStartController::Make : found->second;
}

}  // namespace

FightStartController& FightStartController::Create() {
  StoryStarted.Hear<&FightStartController::OnStoryFightHangUp>();
  StoryEnded.Hear<&FightStartController::OnStoryFightPutUp>();
  PlayCinema.Hear<&FightStartController::OnPlayCinema>();
  if (last_) {
    ReleaseCamera();  // or it would go, too
    last_->object().Destroy();
  }
  const Make variant = PresentVariant();
  last_ = &variant();
  // Keeps the maker, not the map type: GetInstance compares it with what the present map asks for.
  // Going from a world boss map to a snake map gives two different makers and so a new rig, while
  // two ordinary maps in a row share one.
  last_->variant_ = variant;
  last_->bCreated = true;
  return *last_;
}

FightStartController& FightStartController::GetInstance() {
  return last_ && !last_->object().doomed() && PresentVariant() == last_->variant_ ? *last_ : Create();
}

void FightStartController::OnDestroy() {
  Clear();
}

bool FightStartController::AddEntity(CharacterEntity*) {
  return true;
}

// With None, current() returns null, OnUpdate has nothing to do and a late answer to OnReconnected
// is ignored.
void FightStartController::Clear() {
  state_ = State::None;
}

// --- From the opening to the fight -----------------------------------------------------------------------------------

void FightStartController::OnUpdate() {
  // Two separate tests rather than an else: OnStateInit may move on to ReadyBattle, and the report
  // is then looked for in the same update.
  if (state_ == State::Init) OnStateInit();
  if (state_ == State::ReadyBattle) WaitForReport();
}

void FightStartController::WaitForReport() {
  const bool isTest = presentMap.type == ESceneType::SCENE_TYPE_BATTLE_TEST;
  if (!isTest && !ActionReportManager::GetInstance().isReceiveActionReport()) return AskForReconnect();
  GameUIManager::GetInstance().ShowPanel("offline_panel", false);
  // Must come before StartBattle. The base version ends in None through Clear; setting Battle
  // afterwards would overwrite that and keep current() from returning null.
  state_ = State::Battle;
  StartBattle();
}

// Runs on each update while the report is missing, hence the test for a visible panel. The answer
// merely sets Reconnect, in which OnUpdate stands still until OnReconnected is called.
void FightStartController::AskForReconnect() {
  auto& panels = GameUIManager::GetInstance();
  if (panels.IsPanelVisible("offline_panel")) return;
  // The panel may be answered after this controller has been replaced or cleared, so the pointer
  // and the state are tested first; a fight that was given up must not wake again.
  const auto reconnect = core::MakeFunction([self = engine::Ptr<FightStartController>(this)] {
    if (self && self->state_ != State::None) self->state_ = State::Reconnect;
  });
  panels.ShowPanel("offline_panel", true, {}, {}, {reconnect, core::Value(), 2});
}

void FightStartController::OnReconnected(bool isSuccess) {
  if (state_ != State::Reconnect) return;
  // Success leads back to ReadyBattle, not to Battle: the next update checks for the report again
  // and asks once more if it is still missing.
  state_ = isSuccess ? State::ReadyBattle : State::Failed;
  if (!isSuccess) GiveUpFight();
}

void FightStartController::GiveUpFight() {
  using Game::Logic::OfflineBattle::OfflineBattleLogic;
  if (auto* const idleBattle = OfflineBattleLogic::Find()) idleBattle->Clear();
  ActionReportManager::GetInstance().Clear(true);
  EntityManager::GetInstance().Clear();
  if (last_) last_->Clear();
}

void FightStartController::OnSureCallback() {
  GameUIManager::GetInstance().ShowPanel("tip_guide_prompt_panel", false);
  GiveUpFight();
  script::CallIfPresent("GameUtil.EnterGuaJi", {});
}
void FightStartController::OnCancelCallback() {
  GameUIManager::GetInstance().ShowPanel("tip_guide_prompt_panel", false);
  // Skips the rest of the opening and goes straight to waiting for the report. Nothing happens if
  // no fight is being opened by then.
  if (auto* const opening = current()) opening->state_ = State::ReadyBattle;
}

// --- The camera ------------------------------------------------------------------------------------------------------

FightStartController& FightStartController::LoadRig(const std::string& path) {
  auto* const rigTemplate = AssetManager::GetInstance().Load<engine::SceneObject>(path);
  // A template that is missing or carries no controller is replaced by a bare object with a
  // NormalFightStartController. Its Init finds no node for the camera and leaves the camera where
  // it is.
  auto* const made = rigTemplate ? engine::Scene::Clone(*rigTemplate).Get<FightStartController>() : nullptr;
  if (!made) GameDebugLog::LogError("No camera for the opening of fights: " + path);
  FightStartController& rig = made ? *made : engine::Scene::Create(path).Add<NormalFightStartController>();
  rig.object().name = path;
  rig.object().KeepAcrossLoads();
  return rig;
}

// Resetting the local values puts the camera exactly on the node, so whatever moves the node moves
// the view.
void FightStartController::HangCamera(engine::Transform& node) {
  engine::Transform& camera = TPCamera::GetInstance().transform();
  camera.SetParent(&node, false);
  camera.localPosition = {};
  camera.localRotation = {};
  camera.localScale = engine::kOne;
}

// Climbs the camera's parents to see whether it hangs below this rig, at whatever depth. A camera
// that hangs elsewhere, or none at all, is left alone.
void FightStartController::ReleaseCamera() {
  if (!last_ || !TPCamera::HasInstance()) return;
  TPCamera& camera = TPCamera::GetInstance();
  const engine::Transform* above = camera.transform().parent();
  while (above && above != &last_->transform()) above = above->parent();
  if (!above) return;
  camera.transform().SetParent(nullptr);
  camera.object().KeepAcrossLoads();
}

void FightStartController::TellStarted() {
  GameUIManager::GetInstance().ShowPanel("offline_panel", false);
  FightStarted.Push();
}

// --- Stories ---------------------------------------------------------------------------------------------------------

void FightStartController::GuideClear() {
  story_ = {};
}
void FightStartController::OnStoryFightHangUp() {
  // The members not named here fall back to false, so a new story forgets the cut-scene of the
  // last one.
  story_ = {.isStop = true, .isRunning = true};
}
void FightStartController::OnStoryFightPutUp() {
  story_.isRunning = false;
}
// haveCinema stays true once set. After true and then false, haveCinema is true and playCinema
// false, which is how a variant recognises a cut-scene that is over. Calls outside a story are
// ignored.
void FightStartController::OnPlayCinema(bool plays) {
  if (!story_.isRunning) return;
  story_.playCinema = plays;
  story_.haveCinema |= story_.playCinema;
}

// --- Assist tips -----------------------------------------------------------------------------------------------------

bool FightStartController::ShowAssistTip(EFightGroup fightGroup) {
  bool isShown = false;
  for (CharacterEntity* const character : EntityManager::GetInstance().GetEntityList(fightGroup)) {
    if (character->assistId() <= 0) continue;
    ShowAssistTip(*character, character->assistId());
    isShown = true;
  }
  return isShown;
}

void FightStartController::ShowAssistTip(CharacterEntity& character, int targetId) {
  using Game::Logic::Skill::Bullet;
  const engine::Ptr<CharacterEntity> target = EntityManager::GetInstance().GetEntity<CharacterEntity>(targetId);
  if (!target) return;
  character.effects().Play("Player/fx_nm_yuanh_zs1_lod", 2, {}, 1);
  Bullet* const light = ClassObjPool<Bullet>::Get();
  // The flash on the target waits for the bullet's callback. The target is captured as a pointer
  // that is tested again, since it may be gone before the light arrives.
  light->Init(character, 10, "fx_nm_yuanh_zd_lod", [target] {
    if (target) target->effects().Play("Player/fx_nm_yuanh_df_lod", 2, {}, 1);
  });
  light->Start(targetId);
  ClientEventManager::GetInstance().PushEvent(GEShowAssistTip, {character.entityId(), target->templateId()});
}
