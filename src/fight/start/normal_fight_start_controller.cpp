/*
 * Hides the fighters as they arrive, then flies the camera on its rig while they appear one after
 * the other, and sends the assist lights after two seconds. Init places the rig, Execute starts
 * the tweens, and the flight is over once both the clip and the field of view have reported to
 * FinishPart. OnMoveComplete then sets ReadyBattle. When the base class has the report,
 * StartBattle ends whatever is still running, shows those left hidden and lets go of the camera.
 */
#include "fight/start/normal_fight_start_controller.h"

#include "common/events/client_event_manager.h"
#include "common/formation_place.h"
#include "common/log/game_debug_log.h"
#include "common/math_utils.h"
#include "common/settings/global_define.h"
#include "common/settings/player_prefses.h"
#include "common/state/game_state_manager.h"
#include "core/enum_names.h"
#include "core/parse.h"
#include "engine/animation/animation.h"
#include "engine/scene/scene.h"
#include "entity/actor_instance.h"
#include "entity/character_effects.h"
#include "entity/character_entity.h"
#include "entity/round_shadow.h"
#include "fight/action_report_manager.h"
#include "net/net_manager.h"
#include "net/proto/common_messages.h"
#include "net/proto/message_ids.h"
#include "render/sound/sound_manager.h"
#include "resources/assets/asset_manager.h"
#include "script/config/formation_sheets.h"
#include "script/config/general_sheets.h"
#include "script/config/lua_data_manager.h"
#include "script/config/scene_sheets.h"
#include "ui/game_ui_manager.h"
#include "world/camera/tp_camera.h"
#include "world/scene/map_manager.h"

using namespace Game;
using namespace Game::Common;
using engine::Ease;
using engine::Tweens;
using Logic::Fight::ActionReportManager;

namespace {

// Bits of finishedParts_: 1 | 2 gives 3, in whichever order the two parts finish.
enum Part { kClip = 1, kFieldOfView = 2, kAll = 3 };

// The setting is kept per role: for role 42 the key is "battle_speed_type_42.0". Without a stored
// value the speed is 1.
int BattleSpeedType() {
  const std::string role = std::to_string(ActionReportManager::GetInstance().roleId);
  return Playerprefes::PlayerPrefses::GetIntValue("battle_speed_type_" + role + ".0", 1);
}

void Reveal(Logic::Entity::CharacterEntity& fighter) {
  if (auto* const actor = fighter.actorInstance()) actor->SetVisible(true);
  fighter.OnBlackShadow(GlobalDefine::BALCK_SHADOW_NAME);
}

}  // namespace

// --- The rig ---------------------------------------------------------------------------------------------------------

FightStartController& NormalFightStartController::Make() {
  return Load(23, "battle_start_camera");
}

FightStartController& NormalFightStartController::Load(int firstRow, const char* otherwise) {
  const int speed = BattleSpeedType();
  // With firstRow 23, speed 1 reads row 23, speed 2 row 24 and speed 3 row 25; other values fall
  // back to row 23.
  const auto row = script::FindRow<Config::ConfCommonParam>(firstRow + (speed == 2 || speed == 3 ? speed - 1 : 0));
  return LoadRig("Camera/" + (row ? row->param1() : std::string(otherwise)));
}

std::optional<engine::Vector3> NormalFightStartController::GetFormationPosition(int formationPos, bool isMonsterSide) {
  const auto scene = MapManager::GetInstance().confScene();
  const auto slot = script::FindRow<Config::ConfBattlePosition>(formationPos, false);
  if (!scene || !slot) return std::nullopt;
  return isMonsterSide ? FormationPlace(PointOf(scene->monster_position()), slot->position(), scene->monster_rotation())
                       : FormationPlace(PointOf(scene->hero_position()), slot->position(), scene->hero_rotation());
}

void NormalFightStartController::Init() {
  FightStartController::Init();
  const auto scene = MapManager::GetInstance().confScene();
  if (!scene || !attachTargetNode_) return;
  const bool isReversed = ActionReportManager::GetInstance().reverseViewport();
  const float yaw = isReversed ? scene->monster_rotation() : scene->hero_rotation();
  // The rig stands on slot 1 of the side the player looks from, or at the origin if the sheet
  // lacks that slot.
  const engine::Vector3 place = GetFormationPosition(1, isReversed).value_or(engine::Vector3());
  transform().SetPosition(place);
  transform().SetRotation(engine::Quaternion::Euler({0, yaw + 90, 0}));
  HangCamera(attachTargetNode_->transform());
  if (anim_) {
    // Applies the first pose of the clip at once; otherwise a reused rig would keep the pose in
    // which its last flight ended until Play.
    anim_->Rewind();
    anim_->Evaluate(0);
  }
  TPCamera::GetInstance().SetFieldOfView(startFOV_, true);
  GameDebugLog::Log("BattleStartCamera InitCamera pos:" + MathUtils::VectorToString(place) +
                    " fov:" + core::NumberText(startFOV_));
}

// --- The opening -----------------------------------------------------------------------------------------------------

bool NormalFightStartController::AddEntity(CharacterEntity* entity) {
  // Whoever comes once the opening is over is refused and stays visible, since nobody would reveal
  // them later.
  if (!entity || state() == State::ReadyBattle || state() == State::Battle) return false;
  hidden_.push_back(entity);
  if (auto* const actor = entity->actorInstance()) actor->SetVisible(false);
  entity->roundShadow().Show(GlobalDefine::BALCK_SHADOW_NAME, false);
  return true;
}

void NormalFightStartController::Execute() {
  if (isInStory()) return ClientEventManager::GetInstance().PushEvent(GEOperateExecute);
  GameUIManager::GetInstance().ShowAutoPanel("time_countdown_panel", true);  // the fight does not wait for it
  StartMove();
}

void NormalFightStartController::StartMove() {
  // Ends the tweens of an earlier run, which would otherwise go on beside the new ones.
  StopOpening();
  SortFighters();
  FlyCamera();
  ShowFightersOneByOne();
  tips_ = Tweens::After(*this, 2, [this] { ShowAssistTips(); });
}

// Drops fighters that are gone first, because the comparison reads through the pointers. Attackers
// come before defenders, each side by slot: defender 1, attacker 3, attacker 1 become attacker 1,
// attacker 3, defender 1.
void NormalFightStartController::SortFighters() {
  std::erase_if(hidden_, [](const auto& fighter) { return !fighter; });
  std::ranges::stable_sort(hidden_, [](const auto& a, const auto& b) {
    if (a->fightGroup == b->fightGroup) return a->slotId() < b->slotId();
    return a->fightGroup == EFightGroup::ATTACKER && b->fightGroup == EFightGroup::DEFENDER;
  });
}

void NormalFightStartController::FlyCamera() {
  waitsForClip_ = WaitCameraAnimationClip;
  // If the clip is not waited for, its bit is set from the start and the field of view alone
  // completes the flight.
  finishedParts_ = waitsForClip_ ? 0 : kClip;
  if (anim_) anim_->Play();
  const auto widen = [this](float t) {
    TPCamera::GetInstance().SetFieldOfView(startFOV_ + (endFOV_ - startFOV_) * t, true);
  };
  flight_ = Tweens::Run(
      *this, {.seconds = 3, .ease = Ease::InOut(Ease::Sine), .whenDone = [this] { FinishPart(kFieldOfView); }}, widen);
}

void NormalFightStartController::OnUpdate() {
  // The end of the clip is polled here; a rig without an animation counts as finished. The flag is
  // cleared first so that the part is reported once.
  if (waitsForClip_ && (!anim_ || !anim_->isPlaying())) {
    waitsForClip_ = false;
    FinishPart(kClip);
  }
  FightStartController::OnUpdate();
}

void NormalFightStartController::FinishPart(int part) {
  finishedParts_ |= part;
  if (finishedParts_ != kAll) return;
  finishedParts_ = 0;
  OnMoveComplete();
}

// The state test matters when a lesson's answer has already moved the controller on: a late end of
// the flight must not set it back to ReadyBattle.
void NormalFightStartController::OnMoveComplete() {
  const auto& present = GameStateManager::GetInstance().CurrentState();
  const std::string name = present ? present->StateName : std::string();
  GameDebugLog::Log("OnMoveComplete stateName:" + name + ", state:" + core::EnumName(state()));
  if (name == GameStateName::STATE_BATTLE && state() == State::Init) SetState(State::ReadyBattle);
}

void NormalFightStartController::ShowFightersOneByOne() {
  reveal_ = Tweens::Run(*this, {.seconds = 2, .ease = 1}, [this, last = 0.0f](float t) mutable {
    // Shows one fighter for each tenth of the progress, so at most ten in this tween.
    // ShowAssistTips brings out those that remain.
    if (t - last < 0.1f) return;
    last = t;
    ShowNextFighter();
  });
}

void NormalFightStartController::ShowNextFighter() {
  if (hidden_.empty()) return;
  const auto fighter = hidden_.front();
  // Taken out before the test, so a fighter that is gone uses up a turn but does not block the
  // queue.
  hidden_.erase(hidden_.begin());
  if (!fighter) return;
  Reveal(*fighter);
  fighter->effects().Play("Player/fx_nm_chuxianjuese1", 2, {}, 1);
  if (fighter->fightGroup == EFightGroup::ATTACKER) Sound::SoundManager::GetInstance().PlaySound("hero_born");
}

// Everybody still hidden appears first, so that no light flies from or to an invisible fighter.
void NormalFightStartController::ShowAssistTips() {
  while (!hidden_.empty()) ShowNextFighter();
  ShowAssistTip(EFightGroup::ATTACKER);
  ShowAssistTip(EFightGroup::DEFENDER);
}

// --- Its end ---------------------------------------------------------------------------------------------------------

void NormalFightStartController::StartBattle() {
  if (MapManager::GetInstance().sceneType() == ESceneType::SCENE_TYPE_BATTLE_TEST) {
    Net::NetManager::GetInstance().Send(PBProto::ID_LOCAL_FIGHT_START, PBProto::EmptyMsg());
  }
  StopOpening();  // a lesson may have cut it short
  for (const auto& fighter : std::exchange(hidden_, {})) {
    if (fighter) Reveal(*fighter);
  }
  TPCamera::GetInstance().SetCameraView(TPCamera::ECameraView::BattleView);
  ReleaseCamera();
  TPCamera::GetInstance().SetCameraInfo(false);
  TellStarted();
}

// Forgets the hidden fighters without showing them; revealing them is up to StartBattle.
void NormalFightStartController::Clear() {
  FightStartController::Clear();
  StopOpening();
  hidden_.clear();
}

void NormalFightStartController::OnDestroy() {
  GameDebugLog::Log("NormalFightStartController ondestory");
  FightStartController::OnDestroy();
}

void NormalFightStartController::StopOpening() {
  // Each handle is set to 0 before its tween is killed, so stopping twice does no harm. Clearing
  // waitsForClip_ keeps OnUpdate from reporting the clip of a flight that was stopped.
  for (engine::TweenHandle* const tween : {&reveal_, &flight_, &tips_}) Tweens::Kill(std::exchange(*tween, 0));
  waitsForClip_ = false;
}
