#pragma once

#include <optional>
#include <vector>

#include "common/entity_kinds.h"
#include "engine/object.h"
#include "engine/scene/routine.h"
#include "local_service/entity_manager.h"
#include "local_service/fight_action_manager.h"
#include "local_service/fight_record_manager.h"
#include "local_service/fighters/bullet_manager.h"

namespace PBProto {
struct Monster;
}

namespace Game::LocalService {

enum class EFightStatus { NONE = 0, FIGHTING = 1, PAUSED = 2, FINISHED = 3 };
enum class EFightResult { TIE = 0, WIN = 1, LOSE = 2 };

/// One fight, from the moment when the client enters its scene until it enters the next. Whatever belongs to this fight
/// alone lives here and dies with it, the last member first. Fighters know theirs.
class CSceneInstance final : public engine::Object {
 public:
  /// Of a client that has not entered a scene yet.
  CSceneInstance();
  explicit CSceneInstance(int sceneId);
  ~CSceneInstance() override;

  CFightActionManager actions;
  CFightRecordManager records;
  CEntityManager entities;
  CBulletManager bullets;
  std::vector<PBProto::Monster> comingMonsters;  // one by one, for a weak device
  engine::RoutineHandle monsterRoutine = 0;      // lets them come
  EFightStatus fightStatus = EFightStatus::NONE;

  int sceneId() const { return sceneId_; }  // 0: none yet
  Common::ESceneType sceneType() const { return sceneType_; }
  bool IsCountMaster() const { return sceneType_ == Common::ESceneType::SCENE_TYPE_COUNT_MASTER; }
  bool IsFinished() const { return isFinished_; }

  /// Lists somebody who takes part.
  void AddEntity(int entityId);
  /// It starts with the first update after so many seconds.
  void StartLater(float delay);
  void StartFight();
  void StopFight();
  void Pause();
  /// Tells the client that it is over and who goes. The client may be in another one already.
  void End();
  /// Starts it when it is time, says when records are due and, in battle tests, who has won.
  void OnUpdate(float deltaTime);
  void FightFinish(EFightResult result);
  void KillEnemies();
  void StartTimer();

 private:
  CCharacter* Living(int entityId) const;
  void OnCharacterDeath(CCharacter& character, bool isKilled);
  void StartFighter(int entityId);
  engine::Routine StartFightSlowly(int start);

  int sceneId_ = 0;
  Common::ESceneType sceneType_{};
  std::vector<int> fighters_;                      // ids, which rise
  int selfHeroCount_ = 0, oppositeHeroCount_ = 0;  // the living; in battle tests only
  std::optional<double> startsAt_;                 // when it is to start
  double startTime_ = 0, endTime_ = 0;
  float duration_ = 0;  // seconds that a battle test may take
  bool isFinished_ = true;
  bool isRecordData_ = false;
  float recordInterval_ = 1;  // seconds between two notices of the records
  double nextRecordTime_ = 0;
  int starts_ = 0;  // rises whenever a fight starts or stops
};

}  // namespace Game::LocalService
