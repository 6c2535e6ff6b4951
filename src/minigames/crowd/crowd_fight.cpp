#include <algorithm>

#include "common/events/client_event_manager.h"
#include "engine/clock.h"
#include "entity/character_entity.h"
#include "entity/entity_manager.h"
#include "entity/fsm/character_state_manager.h"
#include "fight/ai/behaviour_tree_manager.h"
#include "local_service/entity_manager.h"
#include "local_service/fighters/character.h"
#include "minigames/crowd/count_master_battle_core.h"
#include "net/net_manager.h"
#include "net/proto/common_messages.h"
#include "net/proto/message_ids.h"
#include "world/camera/tp_camera.h"

// A fight at a stop, from the first blow until everybody is in line again.
namespace Game::Logic::CountMasterNew {

using Common::EFightGroup;
using TreeAI::BehaviourTreeManager;
using ID = Entity::FSM::CharacterStateID;

namespace {

constexpr float kTurnSeconds = 0.2f;

/// Both sides, without the dead.
struct Sides {
  std::int64_t heroes = 0, monsters = 0;                              // hit points
  const Entity::CharacterEntity *hero = nullptr, *monster = nullptr;  // the first of them

  Sides() {
    for (const auto* const each : Entity::EntityManager::GetInstance().characters()) {
      if (!each->IsShowInScene() || each->IsDead()) continue;
      if (each->fightGroup == EFightGroup::ATTACKER) Add(*each, heroes, hero);
      if (each->fightGroup == EFightGroup::DEFENDER) Add(*each, monsters, monster);
    }
  }

 private:
  static void Add(const Entity::CharacterEntity& one, std::int64_t& strength, const Entity::CharacterEntity*& first) {
    strength += one.hp;
    if (!first) first = &one;
  }
};

/// Whether a hero is still to come.
bool AreHeroesOnTheWay() {
  if (!Common::Net::NetManager::GetInstance().enableLocalService) return true;
  const auto& known = Entity::EntityManager::GetInstance();
  return std::ranges::any_of(LocalService::CEntityManager::GetInstance().GetAllEntityByGroup(EFightGroup::ATTACKER),
                             [&](const auto* fighter) { return !known.ExistEntity(fighter->id); });
}

}  // namespace

/// Who was promised may never come: then nobody waits.
bool CountMasterBattleCore::IsEverybodyThere() {
  if (genPlayerCount_ > 0 && !AreHeroesOnTheWay()) genPlayerCount_ = 0;
  return genMonsterCount_ < 1 && genPlayerCount_ < 1;
}

engine::Routine CountMasterBattleCore::Fight() {
  constexpr float kPatience = 8;  // seconds without a blow
  for (std::size_t i = 1; i < playerHeroes_.size(); ++i) {
    if (playerHeroes_[i]) playerHeroes_[i]->characterStateManager().SetCurrentID(ID::SIMPLE_STAND, true);
  }
  co_await NextTick();
  BeginFight();
  std::int64_t strength = 0;  // of all together since the last blow, ...
  float lastBlow = 0;         // ... and when that was, in seconds
  for (bool isOver = false; !isOver;) {
    co_await NextTick();
    const Sides sides;
    isOver = !sides.hero || !sides.monster;
    if (strength != sides.heroes + sides.monsters) {
      strength = sides.heroes + sides.monsters;
      lastBlow = engine::Clock::time();
    } else if (!isOver && engine::Clock::time() - lastBlow >= kPatience) {
      lastBlow = engine::Clock::time();
      BringTogether(*sides.monster);
    }
    const int first = sides.hero ? sides.hero->entityId() : 0;
    co_await Tell(Common::GENoticeSceneEntityLevelUp, sides.heroes, first, sides.monsters, 0);
  }
  FindPlayer();
  BehaviourTreeManager::GetInstance().SetUpdateFlag(false);
  Common::TPCamera::FollowRunner(cameraTarget_.get());
}

void CountMasterBattleCore::BeginFight() {
  fightStatus_ = EFightStatus::FIGHTING;
  for (const auto& hero : playerHeroes_) {
    if (hero) SetTree(*hero, "Battle");
  }
  BehaviourTreeManager::GetInstance().SetUpdateFlag(true);
  Common::Net::NetManager::GetInstance().Send(PBProto::ID_LOCAL_FIGHT_START, PBProto::EmptyMsg());
}

/// Where nobody finds a way to the others, the one who leads stands before a monster after a while.
void CountMasterBattleCore::BringTogether(const CharacterEntity& monster) {
  if (leader()) leader()->SetPosition(monster.position - engine::kRight * (leader()->radius() + monster.radius()));
}

// --- Into line -------------------------------------------------------------------------------------------------------

/// When somebody comes or goes meanwhile, they begin anew.
engine::Routine CountMasterBattleCore::LineUp() {
  fightStatus_ = EFightStatus::AFTERBATTLERUN;
  for (std::size_t count = 0; leader() && playerHeroes_.size() > 1; co_await NextTick()) {
    if (std::exchange(count, playerHeroes_.size()) != playerHeroes_.size()) {
      RunIntoLine();
    } else if (IsInLine()) {
      co_return;
    }
  }
}

/// The others run back to their places behind the one who leads.
void CountMasterBattleCore::RunIntoLine() {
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
}

/// Whoever has stopped elsewhere is put in his place.
bool CountMasterBattleCore::IsInLine() {
  bool isSomebodyRunning = false;
  for (std::size_t i = 0; i < playerHeroes_.size() && i < slots_.size(); ++i) {
    if (!playerHeroes_[i] || playerHeroes_[i]->IsDead()) continue;
    CharacterEntity& hero = *playerHeroes_[i];
    const ID state = hero.currentStateId();
    isSomebodyRunning |= state == ID::RUN;
    if (state == ID::RUN || state == ID::SIMPLE_STAND) continue;
    hero.characterStateManager().SetCurrentID(ID::SIMPLE_STAND, false);
    hero.SetPosition(leader()->position + slots_[i].offset);
    hero.SetDirection(engine::kRight, kTurnSeconds, false);
  }
  return !isSomebodyRunning;
}

}  // namespace Game::Logic::CountMasterNew
