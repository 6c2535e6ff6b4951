/*
 * Runs one fight from its start to its result. StartLater sets a time, and the update that reaches
 * it calls StartFight, which puts the listed fighters into fight mode; later updates watch the
 * time limit and send record notices. The list holds ids, not pointers, and each use looks the
 * fighter up again. StartFight and StopFight both raise starts_, by which a start still under way
 * notices that it is out of date. In battle tests the deaths of fighters lower two counts, and an
 * empty side leads to FightFinish.
 */
#include "local_service/scene_instance.h"

#include <algorithm>

#include "common/log/game_debug_log.h"
#include "common/state/quality_levels.h"
#include "common/time/game_coroutine.h"
#include "core/enum_names.h"
#include "core/parse.h"
#include "local_service/fight_msg_handler.h"
#include "local_service/fight_time.h"
#include "local_service/fighters/character.h"
#include "local_service/game_event_sys.h"
#include "local_service/scene_manager.h"
#include "net/net_manager.h"
#include "net/proto/battle_messages.h"
#include "net/proto/common_messages.h"
#include "net/proto/message_ids.h"
#include "net/proto/scene_messages.h"
#include "script/config/general_sheets.h"
#include "script/config/lua_data_manager.h"
#include "script/config/scene_sheets.h"

namespace Game::LocalService {

using Common::EFightGroup;
using Common::ESceneType;
using Common::Net::NetManager;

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

}  // namespace

CSceneInstance::CSceneInstance() = default;
CSceneInstance::~CSceneInstance() = default;

// Clears isFinished_, which the default constructor leaves set, so that a client without a scene
// gets no time limit and no record notices.
CSceneInstance::CSceneInstance(int sceneId) : sceneId_(sceneId), isFinished_(false) {
  LoadSeconds(6, recordInterval_);
  LoadSeconds(15, duration_);
  if (const auto row = script::FindRow<Config::ConfScene>(sceneId)) {
    isRecordData_ = row->data_count() > 0;
    sceneType_ = static_cast<ESceneType>(row->scene_type());
  }
}

// Ids have to be added in rising order, because StartFightSlowly searches the list as a sorted
// one.
void CSceneInstance::AddEntity(int entityId) {
  fighters_.push_back(entityId);
  // Only battle tests go further: elsewhere no deaths are listened to, and StartFight clears out
  // ids that no longer have an entity.
  if (sceneType_ != ESceneType::SCENE_TYPE_BATTLE_TEST) return;
  CCharacter* const character = entities.GetEntity(entityId);
  if (!character || character->fightGroup == EFightGroup::NONE) return;
  if (character->fightGroup == EFightGroup::DEFENDER) ++oppositeHeroCount_;
  if (character->fightGroup == EFightGroup::ATTACKER) ++selfHeroCount_;
  character->OnDieEvent.Add(engine::Bind<&CSceneInstance::OnCharacterDeath>(this));
}

CCharacter* CSceneInstance::Living(int entityId) const {
  CCharacter* const character = entities.GetEntity(entityId);
  return character && !character->IsDeath() ? character : nullptr;
}

// --- Start and stop ---------------------------------------------------------------------------------------------

void CSceneInstance::StartLater(float delay) {
  // A second call replaces the time of the first. Without a scene no time is set, so nothing will
  // start.
  if (sceneId_ != 0) startsAt_ = Now() + delay;
  fightStatus = EFightStatus::NONE;
}

void CSceneInstance::StartFight() {
  // Remembers which start this is. Should the fight stop or start again meanwhile, starts_ differs
  // and the loops below give up.
  const int start = ++starts_;
  std::erase_if(fighters_, [this](int id) { return !entities.GetEntity(id); });  // an idle battle goes on for days
  nextRecordTime_ = 0;
  StartTimer();
  // The flag belongs to the scene manager and is set by the first fight on any device, so the slow
  // start can happen only once.
  const bool isFirst = !std::exchange(CSceneManager::GetInstance().hasFought, true);
  if (isFirst && QualityLevels::IsHardWareLowQuality()) {
    Common::GameCoroutine::GetInstance().StartRoutine(StartFightSlowly(start));
    return;
  }
  // Goes by index and reads the size anew each round, so that a list that changes while a fighter
  // starts does no harm.
  for (std::size_t i = 0; i < fighters_.size() && starts_ == start; ++i) StartFighter(fighters_[i]);
}

/// A weak device starts one fighter a frame, the first time. It ends when the fight is paused or its scene left.
engine::Routine CSceneInstance::StartFightSlowly(int start) {
  const engine::Ptr self(this);
  for (int last = 0; self && starts_ == start;) {
    // Goes on from the last id, not from a position. With ids 3, 5 and 8 and last = 5, the next is
    // 8 even if 5 was erased during the wait; by position 8 would be skipped.
    const auto next = std::upper_bound(fighters_.begin(), fighters_.end(), last);  // the dead have left the list
    if (next == fighters_.end()) co_return;
    last = *next;
    {
      // The inner block ends this object before the wait, so that it is not held from one frame to
      // the next.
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
  if (isRecordData_ && character->fightGroup == EFightGroup::ATTACKER) records.StartRecord(entityId);
}

void CSceneInstance::StopFight() {
  // Raised first, which also ends a slow start that is still waiting for its next frame.
  ++starts_;
  for (std::size_t i = 0; i < fighters_.size(); ++i) {
    if (CCharacter* const character = Living(fighters_[i])) character->CancelFightMode();
  }
}

void CSceneInstance::Pause() {
  fightStatus = EFightStatus::PAUSED;
  // Drops a start that was planned but not reached; otherwise the next update could start a paused
  // fight.
  startsAt_.reset();
  if (sceneId_ == 0) return;
  StopFight();
  CGameEventSys::GetInstance().PushEvent(CGameEventDef::Event_FightPause);
  NetManager::GetInstance().SendToClient(PBProto::ID_FIGHT_PAUSE, PBProto::EmptyMsg());
}

void CSceneInstance::End() {
  Retire();
  Pause();
  // Comes last, because Pause still looks the fighters up to take them out of fight mode.
  entities.Clear();
}

void CSceneInstance::StartTimer() {
  isFinished_ = false;
  startTime_ = Now();
  // Without a configured number duration_ is 0, and a battle test then reaches its limit at once.
  endTime_ = startTime_ + duration_;
}

// --- Running and ending -----------------------------------------------------------------------------------------

void CSceneInstance::OnUpdate(float) {
  if (startsAt_ && Now() >= *startsAt_) {
    // Reset before StartFight, so that a new time set during the start is not wiped out.
    startsAt_.reset();
    StartFight();
    CGameEventSys::GetInstance().PushEvent(CGameEventDef::Event_FightStart);
    NetManager::GetInstance().SendToClient(PBProto::ID_LOCAL_FIGHT_START, PBProto::EmptyMsg());
  }
  if (isFinished_) return;
  // A battle test that has not started has endTime_ 0, which has long passed; the test of
  // startTime_ keeps it from being lost before it begins.
  if (sceneType_ == ESceneType::SCENE_TYPE_BATTLE_TEST && startTime_ > 0 && Now() >= endTime_) {
    FightFinish(EFightResult::LOSE);
  }
  if (fighters_.empty() || !isRecordData_ || Now() <= nextRecordTime_) return;
  // Counts from now and not from the time that was due, so a long pause brings one notice and not
  // a burst. StartFight sets the time to 0, which makes the first one due at once.
  nextRecordTime_ = Now() + recordInterval_;
  CFightMsgHandler::FightRecordDataNotify();
}

void CSceneInstance::FightFinish(EFightResult result) {
  isFinished_ = true;
  Common::GameDebugLog::Log("result:" + core::EnumName(result));
  NetManager::GetInstance().SendToClient(PBProto::ID_FIGHT_TEST_BATTLE_RESULT,
                                         PBProto::TestFigthResult_S2C{{}, static_cast<int>(result)});
}

void CSceneInstance::OnCharacterDeath(CCharacter& character, bool isKilled) {
  // Taken off at the first death, so that one fighter is not counted twice.
  character.OnDieEvent.Remove(engine::Bind<&CSceneInstance::OnCharacterDeath>(this));
  if (isKilled || isFinished_) return;
  const auto listed = std::find(fighters_.begin(), fighters_.end(), character.id);
  if (listed == fighters_.end()) {
    return Common::GameDebugLog::LogError("character " + std::to_string(character.id) + " is die.");
  }
  fighters_.erase(listed);
  --(character.fightGroup == EFightGroup::ATTACKER ? selfHeroCount_ : oppositeHeroCount_);
  if (sceneType_ != ESceneType::SCENE_TYPE_BATTLE_TEST) return;
  // The attackers are looked at first. If none is left, 2 living opponents mean LOSE, and 0 mean
  // TIE.
  if (selfHeroCount_ == 0) {
    FightFinish(oppositeHeroCount_ < 1 ? EFightResult::TIE : EFightResult::LOSE);
  } else if (oppositeHeroCount_ == 0) {
    FightFinish(EFightResult::WIN);
  }
}

void CSceneInstance::KillEnemies() {
  const std::vector<int> listed = fighters_;  // deaths shorten the list
  for (const int entityId : listed) {
    CCharacter* const character = Living(entityId);
    // Takes exactly the hit points left and goes straight to the character, past the links and
    // shields that CSkillOperator::ReduceHp takes into account.
    if (character && character->fightGroup == EFightGroup::DEFENDER) character->ReduceHp(character->formulaAttr.hp);
  }
}

}  // namespace Game::LocalService
