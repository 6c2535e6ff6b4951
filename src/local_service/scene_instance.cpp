#include "local_service/scene_instance.h"

#include <algorithm>

#include "common/log/game_debug_log.h"
#include "common/state/quality_levels.h"
#include "common/time/game_coroutine.h"
#include "core/enum_names.h"
#include "core/parse.h"
#include "local_service/entity_manager.h"
#include "local_service/fight_msg_handler.h"
#include "local_service/fight_record_manager.h"
#include "local_service/fight_time.h"
#include "local_service/fighters/character.h"
#include "local_service/surroundings.h"
#include "net/net_manager.h"
#include "net/proto/battle_messages.h"
#include "net/proto/message_ids.h"
#include "script/config/general_sheets.h"
#include "script/config/lua_data_manager.h"
#include "script/config/scene_sheets.h"

namespace Game::LocalService {

using Common::EFightGroup;
using Common::ESceneType;

namespace {

/// Keeps the value, and logs, when the configuration lacks the number.
void LoadSeconds(int row, float& seconds) {
  const auto param = script::FindRow<Config::ConfCommonParam>(row);
  if (!param) return;
  if (const auto number = core::TryParseNumber<float>(param->param1())) {
    seconds = *number;
  } else {
    Common::GameDebugLog::LogError("ConfCommonParam " + std::to_string(row) + " is no number");
  }
}

CCharacter* Living(int entityId) {
  CCharacter* const character = CEntityManager::GetInstance().GetEntity(entityId);
  return character && !character->IsDeath() ? character : nullptr;
}

}  // namespace

void CSceneInstance::Init(int scene) {
  Clear();
  sceneId_ = scene;
  isFinished_ = false;
  LoadSeconds(6, recordInterval_);
  LoadSeconds(15, duration_);
  if (const auto row = script::FindRow<Config::ConfScene>(scene)) {
    isRecordData_ = row->data_count() > 0;
    sceneType_ = static_cast<ESceneType>(row->scene_type());
  }
}

void CSceneInstance::Clear() {
  ++starts_;
  nextRecordTime_ = 0;
  isFinished_ = true;
  selfHeroCount_ = oppositeHeroCount_ = 0;
  startTime_ = 0;
  duration_ = 0;
  entities_.clear();
}

void CSceneInstance::AddEntity(int entityId) {
  entities_.push_back(entityId);
  if (sceneType_ != ESceneType::SCENE_TYPE_BATTLE_TEST) return;
  CCharacter* const character = CEntityManager::GetInstance().GetEntity(entityId);
  if (!character || character->fightGroup == EFightGroup::NONE) return;
  if (character->fightGroup == EFightGroup::DEFENDER) ++oppositeHeroCount_;
  if (character->fightGroup == EFightGroup::ATTACKER) ++selfHeroCount_;
  character->OnDieEvent.Add(engine::Bind<&CSceneInstance::OnCharacterDeath>(this));
}

// --- Start and stop ---------------------------------------------------------------------------------------------

void CSceneInstance::StartFight() {
  const int start = ++starts_;
  nextRecordTime_ = 0;
  StartTimer();
  if (std::exchange(isFirstStart_, false) && QualityLevels::IsHardWareLowQuality()) {
    Common::GameCoroutine::GetInstance().StartRoutine(StartFightSlowly(start));
    return;
  }
  for (std::size_t i = 0; i < entities_.size() && starts_ == start; ++i) StartFighter(entities_[i]);
}

/// A weak device starts one fighter a frame, the first time. It ends when the fight is paused or its scene left.
engine::Routine CSceneInstance::StartFightSlowly(int start) {
  const engine::Ptr self(this);
  for (int last = 0; self && starts_ == start;) {
    const auto next = std::upper_bound(entities_.begin(), entities_.end(), last);  // the dead have left the list
    if (next == entities_.end()) co_return;
    last = *next;
    {
      const FightWork work;
      StartFighter(last);
    }
    co_await engine::NextFrame();
  }
}

void CSceneInstance::StartFighter(int entityId) {
  CCharacter* const character = Living(entityId);
  if (!character) return;
  character->EnterFightMode();
  if (isRecordData_ && character->fightGroup == EFightGroup::ATTACKER) {
    CFightRecordManager::GetInstance().StartRecord(entityId);
  }
}

void CSceneInstance::StopFight() {
  ++starts_;
  for (std::size_t i = 0; i < entities_.size(); ++i) {
    if (CCharacter* const character = Living(entities_[i])) character->CancelFightMode();
  }
}

void CSceneInstance::StartTimer() {
  isFinished_ = false;
  startTime_ = Now();
  endTime_ = startTime_ + duration_;
}

// --- Running and ending -----------------------------------------------------------------------------------------

void CSceneInstance::OnUpdate(float) {
  if (isFinished_) return;
  if (sceneType_ == ESceneType::SCENE_TYPE_BATTLE_TEST && startTime_ > 0 && Now() >= endTime_) {
    FightFinish(EFightResult::LOSE);
  }
  if (entities_.empty() || !isRecordData_ || Now() <= nextRecordTime_) return;
  CFightMsgHandler::FightRecordDataNotify();
  nextRecordTime_ = Now() + recordInterval_;
}

void CSceneInstance::FightFinish(EFightResult result) {
  isFinished_ = true;
  Common::GameDebugLog::Log("result:" + core::EnumName(result));
  Common::Net::NetManager::GetInstance().SendToClient(PBProto::ID_FIGHT_TEST_BATTLE_RESULT,
                                                      PBProto::TestFigthResult_S2C{{}, static_cast<int>(result)});
}

void CSceneInstance::OnCharacterDeath(CCharacter& character, bool isKilled) {
  character.OnDieEvent.Remove(engine::Bind<&CSceneInstance::OnCharacterDeath>(this));
  if (isKilled || isFinished_) return;
  const auto listed = std::find(entities_.begin(), entities_.end(), character.id);
  if (listed == entities_.end()) {
    return Common::GameDebugLog::LogError("character " + std::to_string(character.id) + " is die.");
  }
  entities_.erase(listed);
  --(character.fightGroup == EFightGroup::ATTACKER ? selfHeroCount_ : oppositeHeroCount_);
  if (sceneType_ != ESceneType::SCENE_TYPE_BATTLE_TEST) return;
  if (selfHeroCount_ == 0) {
    FightFinish(oppositeHeroCount_ < 1 ? EFightResult::TIE : EFightResult::LOSE);
  } else if (oppositeHeroCount_ == 0) {
    FightFinish(EFightResult::WIN);
  }
}

void CSceneInstance::KillEnemies() {
  const std::vector<int> listed = entities_;  // deaths shorten the list
  for (const int entityId : listed) {
    CCharacter* const character = Living(entityId);
    if (character && character->fightGroup == EFightGroup::DEFENDER) character->ReduceHp(character->formulaAttr.hp);
  }
}

}  // namespace Game::LocalService
