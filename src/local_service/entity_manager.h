#pragma once

#include <cstdint>
#include <vector>

#include "common/entity_kinds.h"
#include "engine/math.h"
#include "local_service/pooled.h"

namespace Game::LocalService {

class CCharacter;

/// The fighters: announces them to the client, updates them, and removes the dead. Where they are is up to their
/// figures, at which each update looks first. Fighters that appear during the update join the others at its end.
class CEntityManager {
 public:
  using EFightGroup = Common::EFightGroup;
  using Characters = std::vector<CCharacter*>;

  CEntityManager();
  ~CEntityManager();
  /// Those of the present fight.
  static CEntityManager& GetInstance();

  /// Returns the fighter, or null when its id is taken.
  CCharacter* AddEntity(Pooled<CCharacter> character);
  void RemoveEntity(CCharacter& character);
  void OnCharacterDieEvent(CCharacter& character, bool isKilled);
  void KillAll(bool addAction);
  /// Ends all fighters: the client has left.
  void Clear();
  void UpdateFrame(float deltaTime);
  /// Announces who has come.
  void SyncEntityToClient();

  // New fighters are found by id and group at once, but not by the other queries. Areas hold who is in fight mode.
  CCharacter* GetEntity(int entityId) const;
  Characters GetAllEntity() const;  // the living
  Characters GetAllEntityByGroup(EFightGroup group) const;
  Characters GetEntityInRect(engine::Vector3 startPos, engine::Vector3 forward, float width, float height,
                             bool isAddRadius, bool includeDeath = false) const;
  Characters GetEntityInSector(engine::Vector3 startPos, engine::Vector3 forward, float radius, float angle,
                               bool isAddRadius, bool includeDeath = false) const;
  void SyncCharacterPosition(int entityId, engine::Vector3 position, float angle);

  // The crowd runner: the heroes' hit points are one pool that doors and traps change.
  struct HeroTotal {
    int herohp = 0;
    std::vector<int> heroes;  // their ids, in order
    int monhp = 0, monCount = 0;
  };
  HeroTotal GetHeroTotalHp() const;
  /// Operations: 1 adds, 2 subtracts, 3 multiplies, 4 divides.
  static int DealOperaDoor(int num, int type, int param);
  /// Shares the hit points out; those who get none die. Returns the first hero, or -1 when nothing is left.
  int SynchronizeHeroData(int hp, const std::vector<int>& heroes);
  void DealPassDoor(int type, int param);
  void DealPassTrap(int key, int hurt, int entityId);
  void SycHp();
  void DealHpReduceHero();
  void AddWithDic(const CCharacter& character);
  float GetPassDoorAddEntityHP() const;  // the average; -1 without heroes
  /// Tells the client the present values of all attackers.
  void DealDoorSyCharacter();

  std::size_t count() const { return entities_.size() + added_.size(); }  // with the dead who still lie there

 private:
  template <class InArea>
  Characters Find(bool isAddRadius, bool includeDeath, InArea&& inArea) const;
  void RemoveDead();
  void FollowFigures() const;
  void ShareOut(const HeroTotal& total, std::int64_t hp);
  static void SyncEntityDataChangeToClient(int herohp, int heroid, int monshp, int change);

  bool isUpdating_ = false;
  std::vector<Pooled<CCharacter>> entities_;
  std::vector<Pooled<CCharacter>> added_;         // since the update began
  std::vector<engine::Ptr<CCharacter>> removed_;  // dead, to go when their time comes
  std::vector<engine::Ptr<CCharacter>> waiting_;  // to be announced
};

}  // namespace Game::LocalService
