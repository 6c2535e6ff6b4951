#include "common/events/client_event_manager.h"
#include "engine/clock.h"
#include "entity/character_entity.h"
#include "entity/entity_manager.h"
#include "entity/fsm/character_state_manager.h"
#include "fight/ai/behaviour_tree_manager.h"
#include "local_service/entity_manager.h"
#include "local_service/fighters/character.h"
#include "minigames/crowd/cm_trap_or_door.h"
#include "minigames/crowd/count_master_battle_core.h"
#include "net/net_manager.h"
#include "net/proto/common_messages.h"
#include "net/proto/message_ids.h"
#include "world/camera/tp_camera.h"

// A fight at a stop, from the first blow until everybody is in line again.
namespace Game::Logic::CountMasterNew {

using Common::ClientEventManager;
using Common::EFightGroup;
using TreeAI::BehaviourTreeManager;
using ID = Entity::FSM::CharacterStateID;

namespace {

constexpr float kTurnSeconds = 0.2f;

}  // namespace

/// Whether somebody is still to come. Who was promised may never do: then nobody waits.
bool CountMasterBattleCore::AreHeroesOnTheWay() const {
  if (!Common::Net::NetManager::GetInstance().enableLocalService) return true;
  const auto& known = Entity::EntityManager::GetInstance();
  for (const auto* const fighter :
       LocalService::CEntityManager::GetInstance().GetAllEntityByGroup(EFightGroup::ATTACKER)) {
    if (!known.ExistEntity(fighter->id)) return true;
  }
  return false;
}

void CountMasterBattleCore::StepFight() {
  if (genPlayerStatus_ != EGenStatus::FINISHED && !AreHeroesOnTheWay()) {
    genPlayerStatus_ = EGenStatus::FINISHED;
    genPlayerCount_ = 0;
  }
  if (genMonsterStatus_ != EGenStatus::FINISHED || genPlayerStatus_ != EGenStatus::FINISHED) {
    fightStatus_ = EFightStatus::NONE;
    return;
  }
  switch (fightStatus_) {
    case EFightStatus::NONE:
      return BattleInit();
    case EFightStatus::BFFOREFIGHTING:
      return BeforeBattle();
    case EFightStatus::FIGHTING:
      return JudgeBattleEnd();
    case EFightStatus::AFTERFINISH:
      return JudgeBattleEndState();
    case EFightStatus::AFTERBATTLE:
      return ResetMoveFormation();
    default:
      break;
  }
}

void CountMasterBattleCore::BattleInit() {
  const engine::Ptr<CountMasterBattleCore> self = this;
  ReBackItem();
  ClientEventManager::GetInstance().PushEvent(Common::GENoticeBattleBeginState, {true});
  if (!self || sceneStatus_ != EBattleState::BATTLE) return;
  GenNextStage();
  if (sceneGenerator_) sceneGenerator_->BuildNavMesh();  // whoever fights looks for a way to the others
  GenStage(GenStatue::beforBattle);
  if (sceneStatus_ != EBattleState::BATTLE) return;
  for (std::size_t i = 1; i < playerHeroes_.size(); ++i) {
    if (playerHeroes_[i]) playerHeroes_[i]->characterStateManager().SetCurrentID(ID::SIMPLE_STAND, true);
  }
  fightStatus_ = EFightStatus::BFFOREFIGHTING;
}

void CountMasterBattleCore::BeforeBattle() {
  fightStatus_ = EFightStatus::FIGHTING;
  strength_ = 0;
  for (const auto& hero : playerHeroes_) {
    if (hero) SetTree(*hero, "Battle");
  }
  BehaviourTreeManager::GetInstance().SetUpdateFlag(true);
  Common::Net::NetManager::GetInstance().Send(PBProto::ID_LOCAL_FIGHT_START, PBProto::EmptyMsg());
}

/// Where nobody finds a way to the others, the one who leads stands before a monster after a while.
void CountMasterBattleCore::BringTogether(std::int64_t strength, const CharacterEntity& monster) {
  constexpr float kPatience = 8;  // seconds without a blow
  const float now = engine::Clock::time();
  if (std::exchange(strength_, strength) != strength) strengthSince_ = now;
  if (!leader() || now - strengthSince_ < kPatience) return;
  strengthSince_ = now;
  leader()->SetPosition(monster.position - engine::kRight * (leader()->radius() + monster.radius()));
}

void CountMasterBattleCore::JudgeBattleEnd() {
  std::int64_t heroes = 0, monsters = 0;
  int firstHero = 0;
  bool hasHero = false;
  const CharacterEntity* monster = nullptr;
  for (const CharacterEntity* const each : Entity::EntityManager::GetInstance().characters()) {
    if (!each->IsShowInScene() || each->IsDead()) continue;
    if (each->fightGroup == EFightGroup::ATTACKER) {
      heroes += each->hp;
      if (!std::exchange(hasHero, true)) firstHero = each->entityId();
    } else if (each->fightGroup == EFightGroup::DEFENDER) {
      monsters += each->hp;
      monster = each;
    }
  }
  if (!hasHero || !monster) {
    fightStatus_ = EFightStatus::AFTERFINISH;
  } else {
    BringTogether(heroes + monsters, *monster);
  }
  ClientEventManager::GetInstance().PushEvent(Common::GENoticeSceneEntityLevelUp, {heroes, firstHero, monsters, 0});
}

void CountMasterBattleCore::JudgeBattleEndState() {
  FindPlayer();
  BehaviourTreeManager::GetInstance().SetUpdateFlag(false);
  Common::TPCamera::FollowRunner(cameraTarget_.get());
  const engine::Ptr<CountMasterBattleCore> self = this;
  ClientEventManager::GetInstance().PushEvent(Common::GENoticeBattleEndState);
  if (!self || sceneStatus_ != EBattleState::BATTLE) return;
  if (leader() && passPointIndex_ < checkpointCount()) {
    fightStatus_ = EFightStatus::AFTERBATTLE;
  } else {
    EndRun();
  }
}

/// The others run back to their places behind the one who leads.
void CountMasterBattleCore::ResetMoveFormation() {
  if (!leader()) return EndRun();
  if (playerHeroes_.size() == 1) {
    sceneStatus_ = EBattleState::AFTER_BATTLE;
    return;
  }
  SetTree(*leader(), "RunNextStage");
  leader()->characterStateManager().SetCurrentID(ID::SIMPLE_STAND, false);
  leader()->SetDirection(engine::kRight, kTurnSeconds, false);
  for (std::size_t i = 1; i < playerHeroes_.size() && i < slots_.size(); ++i) {
    if (!playerHeroes_[i]) continue;
    CharacterEntity& hero = *playerHeroes_[i];
    SetTree(hero, "RunNextStage");
    hero.characterStateManager().SetCurrentID(ID::RUN, false);
    if (auto* const state = hero.characterStateManager().GetCurrentState()) {
      state->AutoMove(leader()->position + slots_[i].offset, false, false, -1, true);
    }
  }
  fightStatus_ = EFightStatus::AFTERBATTLERUN;
  resetHeroCount_ = playerHeroes_.size();
}

void CountMasterBattleCore::StandInLine(CharacterEntity& hero, std::size_t slot) {
  hero.characterStateManager().SetCurrentID(ID::SIMPLE_STAND, false);
  hero.SetPosition(leader()->position + slots_[slot].offset);
  hero.SetDirection(engine::kRight, kTurnSeconds, false);
}

void CountMasterBattleCore::JudeAfterBattleEndRun() {
  if (playerHeroes_.size() != resetHeroCount_ || !leader()) {
    fightStatus_ = EFightStatus::AFTERBATTLE;
    return;
  }
  bool isSomebodyRunning = false;
  for (std::size_t i = 0; i < playerHeroes_.size() && i < slots_.size(); ++i) {
    if (!playerHeroes_[i] || playerHeroes_[i]->IsDead()) continue;
    const ID state = playerHeroes_[i]->currentStateId();
    if (state == ID::RUN) {
      isSomebodyRunning = true;
    } else if (state != ID::SIMPLE_STAND) {
      StandInLine(*playerHeroes_[i], i);
    }
  }
  if (!isSomebodyRunning) sceneStatus_ = EBattleState::AFTER_BATTLE;
}

}  // namespace Game::Logic::CountMasterNew
