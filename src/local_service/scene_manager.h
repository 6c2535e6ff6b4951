#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "common/entity_kinds.h"
#include "common/log/singleton.h"
#include "engine/math.h"
#include "local_service/hero_data.h"
#include "local_service/scene_instance.h"

namespace PBProto {
struct Monster;
struct PBEntity;
}  // namespace PBProto

namespace Game::Config {
class ConfScene;
}

namespace Game::LocalService {

class CBullet;
class CSkillAction;

/// Owns the present fight and makes those who take part in it.
class CSceneManager : public Common::Singleton<CSceneManager>, public Common::ITickFrame {
 public:
  using EFightGroup = Common::EFightGroup;
  using Vector3 = engine::Vector3;

  CSceneInstance& fight() const { return *fight_; }
  void UpdateFrame(float deltaTime) override { fight_->OnUpdate(deltaTime); }
  void StartFight(float delayTime) { fight_->StartLater(delayTime); }
  void PauseFight() { fight_->Pause(); }
  /// Ends the present fight and begins one in which nobody is yet.
  void OnChangeScene(int sceneId);
  /// The same, unless that was done and nobody has come since.
  void Prepare(int sceneId);

  // Each returns the new fighter, or null when its id is taken.
  CCharacter* CreateCharacter(const PBProto::PBEntity& entity, bool isAutoReborn);
  CCharacter* CreateCharacter(int templateId, int level, int stage, Vector3 position, float angle,
                              EFightGroup fightGroup, bool autoBorn);
  CCharacter* CreateCreature(const HeroData& heroData, EFightGroup fightGroup, Vector3 position, float angle,
                             bool isLeader, bool isAutoReborn);
  CCharacter* CreateMonster(const PBProto::Monster& monster);
  /// A place that carries buffs.
  CCharacter* CreateScenePointCharacter(EFightGroup fightGroup, Vector3 position, float angle, int stage, int level);
  PBProto::PBEntity GetCreateCreature(const HeroData& heroData, EFightGroup fightGroup, Vector3 position, float angle,
                                      bool isLeader);
  CBullet& CreateBullet(CCharacter& attacker, int targetId, const CSkillAction& action);
  int NewBuffId() { return nextBuffId_++; }

  // Whole formations, with their halos and assist targets
  void CreateSelfHeroes(std::vector<HeroData> heroes, bool isAutoReborn);
  void CreateMonsters(std::vector<HeroData> heroes);
  void CreateGuajiHeros(std::vector<HeroData> heroes, bool isAutoReborn);
  void CreateEnemiesByGroupId(int groupId);
  void SetCharacterAssistTarget(const std::vector<HeroData>& heroes);
  void SetHeroHaloBuff(const std::vector<HeroData>& heroes);
  std::vector<int> GetHaloBuffs(const std::vector<HeroData>& heroes);

  /// The crowd runner: a recruit joins at a place, unless there are enough.
  void AddEntity(int configId, float x, float y, float z);
  /// The crowd runner: a door, a trap or a recruit has been passed.
  void DealNoticePassThroughDoor(int configId, Vector3 position, int entityId);

  // Weak devices take their time for the first fight, and for monsters once there was an idle battle.
  bool hasFought = false, hasEnteredIdleBattle = false;
  /// The rows of ConfHalo; read anew when there are none.
  static inline std::optional<std::vector<int>> cacheConfHaloIntKeys;

 private:
  struct Formation;
  /// The configuration of the present scene, or null.
  std::shared_ptr<const Config::ConfScene> Scene() const;
  void CreateFormation(std::vector<HeroData> heroes, const Formation& formation);
  void CreateMember(HeroData& hero, const Formation& formation, bool isLeader);

  int nextEntityId_ = 1000, nextBuffId_ = 1000;  // never used twice
  std::unique_ptr<CSceneInstance> fight_ = std::make_unique<CSceneInstance>();
};

}  // namespace Game::LocalService
