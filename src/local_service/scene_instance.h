#pragma once

#include <vector>

#include "common/entity_kinds.h"
#include "engine/object.h"
#include "engine/scene/routine.h"

namespace Game::LocalService {

class CCharacter;

enum class EFightResult { TIE = 0, WIN = 1, LOSE = 2 };

/// The scene of the present fight: who takes part, when records are sent and, in battle tests, who wins.
class CSceneInstance : public engine::Object {
 public:
  void Init(int scene);
  void Clear();
  void AddEntity(int entityId);

  void StartFight();
  void StopFight();
  void OnUpdate(float deltaTime);
  void FightFinish(EFightResult result);
  void KillEnemies();
  void StartTimer();

  int sceneId() const { return sceneId_; }
  Common::ESceneType sceneType() const { return sceneType_; }
  bool IsFinished() const { return isFinished_; }

 private:
  void OnCharacterDeath(CCharacter& character, bool isKilled);
  void StartFighter(int entityId);
  engine::Routine StartFightSlowly(int start);

  int sceneId_ = 0;
  Common::ESceneType sceneType_{};
  std::vector<int> entities_;                      // ids, which rise
  int selfHeroCount_ = 0, oppositeHeroCount_ = 0;  // the living; in battle tests only
  double startTime_ = 0, endTime_ = 0;
  float duration_ = 0;  // seconds that a battle test may take
  bool isFinished_ = true;
  bool isRecordData_ = false;
  float recordInterval_ = 1;  // seconds between two notices of the records
  double nextRecordTime_ = 0;
  bool isFirstStart_ = true;
  int starts_ = 0;  // rises whenever a fight starts or stops
};

}  // namespace Game::LocalService
