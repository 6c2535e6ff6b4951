/*
 * Leads the crowd run: resets its state, starts its routine once the scene's resources are loaded,
 * and keeps track of who runs. Init subscribes to notices about the road, entities and organs, and
 * those handlers then change the state. FindPlayer rebuilds the list of runners from the entity
 * manager whenever someone joins, dies or changes model. A runner's index in that list picks its
 * slot around the leader, so InitBaseData must have filled the slots before newcomers can be
 * placed.
 */
#include "minigames/crowd/count_master_battle_core.h"

#include <cmath>
#include <numbers>
#include <numeric>

#include "common/events/notices.h"
#include "common/log/game_debug_log.h"
#include "common/state/present_map.h"
#include "core/parse.h"
#include "engine/scene/graveyard.h"
#include "engine/scene/scene.h"
#include "entity/character_effects.h"
#include "entity/character_entity.h"
#include "entity/entity_manager.h"
#include "entity/fsm/character_state_manager.h"
#include "fight/ai/battle_agent.h"
#include "fight/ai/behaviour_tree_manager.h"
#include "minigames/crowd/cm_trap_or_door.h"
#include "minigames/crowd/count_master_battle_agent_handle.h"
#include "script/config/crowd_runner_sheets.h"
#include "script/config/general_sheets.h"
#include "script/config/lua_data_manager.h"
#include "script/config/scene_sheets.h"
#include "world/camera/tp_camera.h"

// The run from its preparation to its end, and who takes part. Running, fights, the road and what stands on it have
// files of their own.
namespace Game::Logic::CountMasterNew {

using Common::EFightGroup;
using Common::GameDebugLog;
using Entity::EntityManager;
using ID = Entity::FSM::CharacterStateID;

void SetTree(Entity::CharacterEntity& hero, const char* tree) {
  if (auto* const agent = hero.battleAgent()) agent->SetCurrentTree(tree);
}

void CountMasterBattleCore::Init(int configId, int) {
  points_.clear();
  // Must come before Clear, which gives the generator away.
  if (sceneGenerator_) sceneGenerator_->ResetBegin();
  configID_ = configId;
  ReBackItem();
  Clear();
  LandChanged.Hear<&CountMasterBattleCore::OnLandChanged>(this);
  BeginRun.Hear<&CountMasterBattleCore::OnBegin>(this);
  Common::AddHeadInfo.Hear<&CountMasterBattleCore::OnEntityAdded>(this);
  Common::EntityChanged.Hear<&CountMasterBattleCore::OnModelChange>(this);
  OrganChanged.Hear<&CountMasterBattleCore::OnOrganChanged>(this);
}

// Returns to the state before a run. The points, organs and slots are left alone; Init and
// Shutdown empty the points themselves.
void CountMasterBattleCore::Clear() {
  run_ = nullptr;
  playerHeroes_.clear();
  engine::Graveyard::Bury(std::move(sceneGenerator_));  // it may be the one that asks for this
  runPoint_ = nullptr;
  isPanelThere_ = false;
  isWaitBegin_ = true;
  createStep_ = createPointStep_ = passPointIndex_ = genPlayerCount_ = 0;
  sceneStatus_ = EBattleState::UNREADY;
}

void CountMasterBattleCore::Shutdown() {
  // The generator has to clear its scene while it is still held, as Clear below lets go of it.
  if (sceneGenerator_) sceneGenerator_->ClearScene();
  for (auto& [path, pool] : pools_) {
    for (const CCMPoolItem& organ : pool.items()) {
      if (organ.m_Obj) organ.m_Obj->Destroy();  // the next run may be on the same map
    }
  }
  // The skill lists are static and would outlive this object.
  CountMaster::CountMasterBattleAgentHandle::Destory();
  Clear();
  ++stretch_;
  points_.clear();
  organs_.clear();
}

void CountMasterBattleCore::OnLoadSceneResFinished(int sceneId) {
  const auto scene = script::FindRow<Config::ConfScene>(sceneId);
  const bool isRun = scene && scene->scene_type() == static_cast<int>(Common::ESceneType::SCENE_TYPE_COUNT_MASTER);
  // The notice counts only if it names a run and the very scene that the room is in.
  if (!isRun || !room() || room()->scene_id() != sceneId) return;
  // A repeated notice does not start a second routine; Clear drops the old one, so the next run
  // can start afresh.
  if (!run_) run_ = std::make_shared<engine::Routine>(Run());
}

// --- Who runs ------------------------------------------------------------------------------------------------------

void CountMasterBattleCore::InitBaseData() {
  constexpr int kHalfWidth = 7037;  // the parameter that says how far runners go to the sides
  const auto parameter = script::FindRow<Config::ConfCommonParam>(kHalfWidth);
  const std::optional<float> read = parameter ? core::TryParseNumber<float>(parameter->param1()) : std::nullopt;
  if (!read) GameDebugLog::LogError("[CountMasterBattleCore][Init] parser 7037 error ");
  // If the parameter is missing or is no number, the error is logged and a half width of 1 is
  // used.
  const float width = read.value_or(1.0f);
  const auto scene = script::FindRow<Config::ConfScene>(Common::presentMap.sceneId);
  // Slots are worked out once and survive Clear, so later calls end here.
  if (!slots_.empty() || !scene || scene->hero_position().size() < 3) return;
  const double turn = scene->hero_rotation() * std::numbers::pi / 180;
  const auto sine = static_cast<float>(std::sin(turn)), cosine = static_cast<float>(std::cos(turn));
  const float middle = scene->hero_position()[2];
  for (int id = 1; id <= BattleDefine::m_genMaxCount; ++id) {
    const auto place = script::FindRow<Config::ConfPlayerPosition>(id);
    // Stopping at the first gap keeps the slots contiguous: the row with id 1 is slot 0, id 2 is
    // slot 1.
    if (!place || place->position().size() < 2) break;
    const float x = place->position()[0], z = place->position()[1];
    // Turns the row's place by the hero's rotation on the ground. At 90 degrees, x = 1 and z = 0
    // become an offset of 0 and 1.
    const Vector3 offset{x * cosine - z * sine, 0, z * cosine + x * sine};
    // The side limits move with the offset, so the formation keeps its shape at the edge. With
    // offset z 1, half width 3 and middle 10, this runner stays between 8 and 14.
    slots_.push_back({offset, offset.z - width + middle, offset.z + width + middle});
  }
}

void CountMasterBattleCore::FindPlayer() {
  playerHeroes_.clear();
  for (CharacterEntity* const hero : EntityManager::GetInstance().characters()) {
    if (hero->fightGroup != EFightGroup::DEFENDER && hero->IsShowInScene() && !hero->IsDead()) {
      playerHeroes_.emplace_back(hero);
    }
  }
}

// Counts a runner that was asked for but has not appeared yet. Those present and those awaited
// share one limit: if it were 30, with 28 present and 2 awaited, another request would not be
// counted.
void CountMasterBattleCore::SetGenPlayerStatus() {
  if (static_cast<int>(playerHeroes_.size()) + genPlayerCount_ >= BattleDefine::m_genMaxCount) return;
  ++genPlayerCount_;
}

void CountMasterBattleCore::OnLandChanged(ESceneNodeType node, ECreateType what, engine::Object* place) {
  if (node == ESceneNodeType::Born && what == ECreateType::Init) return SetGenPlayerStatus();
  if (node != ESceneNodeType::NodeRoot || what != ECreateType::Add) return;
  // The notice carries a plain engine object, so anything that is not a road piece is ignored
  // here.
  auto* const piece = dynamic_cast<GenSecenRootNodeNew*>(place);
  if (!piece) return;
  // Each point is stored as its piece and its index there, one entry for every node in the piece's
  // list.
  for (std::size_t i = 0; i < piece->GetListNode().size(); ++i) points_.push_back({piece, i});
}

void CountMasterBattleCore::OnEntityAdded(int id, EFightGroup group) {
  if (group == EFightGroup::DEFENDER) --genMonsterCount_;
  if (group != EFightGroup::ATTACKER) return;
  genPlayerCount_ = std::max(genPlayerCount_ - 1, 0);  // doors bring some that nobody has asked for
  // The list must include the newcomer before SetPlayerPos derives its slot from the list's size.
  FindPlayer();
  // The first runner appears without the effect.
  if (playerHeroes_.size() > 1) {
    if (auto* const hero = EntityManager::GetInstance().GetEntity<CharacterEntity>(id)) {
      hero->effects().Play("fx_nm_chuxianjuese1");
    }
  }
  SetPlayerPos(id);
  if (sceneStatus_ == EBattleState::BATTLE && fightStatus_ == EFightStatus::FIGHTING) BeginFight();  // for all of them
}

/// Whoever joins during the run runs along.
void CountMasterBattleCore::SetPlayerPos(int entityId) {
  auto* const hero = EntityManager::GetInstance().GetEntity<CharacterEntity>(entityId);
  if (isWaitBegin_ || !runPoint_ || !hero || playerHeroes_.empty()) return;
  // The newcomer is already counted, so the third runner gets slot 2. Past the last slot it is
  // left where it is.
  const std::size_t slot = playerHeroes_.size() - 1;
  if (slot >= slots_.size()) return;
  SetTree(*hero, "RunNextStage");
  hero->SetPosition(leader()->position + slots_[slot].offset);
  // In a battle the newcomer stands at its slot; otherwise it runs on with the rest.
  if (sceneStatus_ == EBattleState::BATTLE) {
    hero->characterStateManager().SetCurrentID(ID::STAND, true);
  } else {
    RunOn(*hero, slot);
  }
}

void CountMasterBattleCore::OnEntityDeath(int entityId) {
  const auto* const dead = EntityManager::GetInstance().GetEntity<CharacterEntity>(entityId);
  if (!dead || dead->fightGroup != EFightGroup::ATTACKER) return;
  // Has to be asked before FindPlayer, which drops the dead and may thereby change the leader.
  const bool wasLeader = dead == leader();
  FindPlayer();
  // Targets are set anew only on the way to a battle.
  if (wasLeader && sceneStatus_ == EBattleState::RUN_TO_BATTLE) SetPlayerTargetPos();
}

void CountMasterBattleCore::OnModelChange(int id, int hero, int level) {
  const auto row = script::FindRow<Config::ConfHeroAttribute>(hero, false);
  if (!row) return;
  int model = hero;
  for (const auto& entry : row->model_list()) {
    // The last entry whose threshold is reached wins, so the list is expected in rising order.
    // With thresholds 10 and 20, level 15 takes the first entry's model; level 5 keeps the hero's
    // own id.
    if (entry && level >= entry->transform()) model = entry->model_id();
  }
  for (const auto& each : playerHeroes_) {
    if (each && each->entityId() == id) each->ResetChangeModel(model);
  }
  FindPlayer();
}

void CountMasterBattleCore::OnDisableUpdate() {
  TreeAI::BehaviourTreeManager::GetInstance().Pause();
}

// --- Answers -------------------------------------------------------------------------------------------------------

engine::Transform* CountMasterBattleCore::leaderView() const {
  return leader() ? leader()->tran() : nullptr;
}
engine::SceneObject* CountMasterBattleCore::GetMonsterRoot() const {
  return runPoint_ ? &runPoint_->object() : nullptr;
}
// Progress along the road is measured on x. Without a leader the camera's target stands in, and
// without that the answer is 0.
float CountMasterBattleCore::GetMoveDistance() const {
  return leader() ? leader()->position.x : cameraTarget_ ? cameraTarget_->position().x : 0;
}
float CountMasterBattleCore::GetHeroListHp() const {
  // Runners whose entity has gone since the last FindPlayer add nothing.
  return std::accumulate(playerHeroes_.begin(), playerHeroes_.end(), 0.0f,
                         [](float sum, const auto& hero) { return sum + (hero ? static_cast<float>(hero->hp) : 0); });
}
engine::Vector3 CountMasterBattleCore::GetStartPosition() {
  // The position of the visible object is preferred to that of the entity, and the origin is the
  // last resort.
  return leaderView() ? leaderView()->position() : leader() ? leader()->position : Vector3();
}
// Lets those who are far behind catch up: each unit beyond the limit adds half a unit of speed.
// With a limit of 4, distance 10 and speed 6 this gives 6 + 6 * 0.5 = 9. At the limit itself
// nothing is added, so the speed does not jump.
float CountMasterBattleCore::GetRunSpeed(float distance, float playerSpeed) {
  const float ahead = distance - BattleDefine::m_speedUpDistance;
  return ahead < 0 ? playerSpeed : playerSpeed + ahead * 0.5f;
}

}  // namespace Game::Logic::CountMasterNew
