#include <filesystem>

#include "common/client_event_manager.h"
#include "common/file_utility.h"
#include "common/frame_delay_action.h"
#include "common/game_state_manager.h"
#include "common/path_string_util.h"
#include "common/time_manager.h"
#include "common/timer_manager.h"
#include "core/data_folder.h"
#include "script/host/binding.h"
#include "script/host/exposures.h"

namespace script {
namespace {

using namespace Game::Common;

void ExposeEvents(lua_State* lua) {
  Class<ClientEvent>(lua, "Game.Common.Events.ClientEvent")
      .Property<&ClientEvent::eventId>("eventId")
      .Property<&ClientEvent::eventParams>("eventParams")
      .Method<&ClientEvent::GetParam>("GetParam")
      .Method<&ClientEvent::SetEvent>("SetEvent")
      .Method<&ClientEvent::Reset>("Reset");
  Class<ClientEventManager>(lua, "Game.Common.Events.ClientEventManager")
      .Singleton()
      .Method<&ClientEventManager::RegisterEvent>("RegisterEvent")
      .Method<&ClientEventManager::UnRegisterEvent>("UnRegisterEvent")
      .Method<WithDefaults<Overload<void(int, bool, float, core::List)>(&ClientEventManager::PushEvent), Empty{}>{},
              WithDefaults<Overload<void(int, core::List)>(&ClientEventManager::PushEvent), Empty{}>{}>("PushEvent")
      .Method<&ClientEventManager::Clear>("Clear");
}

void ExposeTimers(lua_State* lua) {
  Class<TimerTaskInfo>(lua, "Game.Common.Timer.TimerTaskInfo")
      // Scripts keep the handles of timers that have ended.
      .Property<[](engine::Ptr<TimerTaskInfo> info) { return info ? info->timerTaskId : 0; }>("timerTaskId")
      .Method<[](engine::Ptr<TimerTaskInfo> info) { return !info || info->IsClear(); }>("IsClear")
      .Method<[](engine::Ptr<TimerTaskInfo> info) { return TimerTaskInfo::ToString(info.get()); }>("ToString");
  Class<TimerManager>(lua, "Game.Common.Timer.TimerManager")
      .Singleton()
      .Method<WithDefaults<&TimerManager::AddTimerTask, Empty{}>{}>("AddTimerTask")
      .Method<&TimerManager::RemoveTimerTask>("RemoveTimerTask")
      .Method<&TimerManager::Clear>("Clear")
      .Method<&TimerManager::UpdateFrame>("UpdateFrame")
      .Field<&TimerManager::luaTimer>("luaTimer")
      .Field<&TimerManager::luaTimerPaused>("luaTimerPaused");
  Class<FrameDelayAction, engine::Component>(lua, "Game.Utility.FrameDelayAction")
      .Method<&FrameDelayAction::ExecuteDelayAction>("ExecuteDelayAction");
}

void ExposeStates(lua_State* lua) {
  Class<GameState>(lua, "Game.State.GameState")
      .Constructor<std::string>()
      .Property<[](GameState& state) { return state.StateName; }>("StateName")
      .Property<[](GameState& state) { return state.IsLoaded; }>("IsLoaded")
      .Field<&GameState::IsEntered>("IsEntered")
      .Method<&GameState::GetStateID>("GetStateID")
      .Method<&GameState::OnEnter>("OnEnter")
      .Method<&GameState::OnExit>("OnExit")
      .Method<&GameState::StartLoading>("StartLoading")
      .Method<&GameState::EnterState>("EnterState")
      .Method<&GameState::LeaveState>("LeaveState")
      .Method<&GameState::OnUpdate>("OnUpdate")
      .Method<&GameState::OnLateUpdate>("OnLateUpdate")
      .Method<&GameState::TryEnterState>("TryEnterState")
      .Method<&GameState::TryLeaveState>("TryLeaveState");
  Class<GameStateManager>(lua, "Game.State.GameStateManager")
      .Singleton()
      // The state first: it refuses nil, which would be a state without a name.
      .Method<Overload<void(std::shared_ptr<GameState>)>(&GameStateManager::TranslateTo),
              Overload<void(const std::string&)>(&GameStateManager::TranslateTo)>("TranslateTo")
      .Property<&GameStateManager::CurrentState>("CurrentState")
      .Method<&GameStateManager::OnFixedUpdate>("OnFixedUpdate")
      .Method<&GameStateManager::OnLateUpdate>("OnLateUpdate")
      .Method<&GameStateManager::UnRegisterState>("UnRegisterState")
      .Method<&GameStateManager::SetActiveState>("SetActiveState")
      .Method<&GameStateManager::SetActivePreState>("SetActivePreState")
      .Method<&GameStateManager::GetCurrentStateId>("GetCurrentStateId")
      .Method<&GameStateManager::SetGameFlag>("SetGameFlag")
      .Method<&GameStateManager::GetGameFlag>("GetGameFlag")
      .Method<WithDefaults<&GameStateManager::ExitGame, false>{}>("ExitGame")
      .Field<&GameStateManager::gameFlag>("gameFlag");
}

void ExposeTime(lua_State* lua) {
  Class<core::LocalTime>(lua, "Engine.DateTime")
      .Maker<WithDefaults<&core::FromParts, 0, 0, 0>{}>()
      .Property<[](core::LocalTime& time) { return core::PartsOf(time).year; }>("Year")
      .Property<[](core::LocalTime& time) { return core::PartsOf(time).month; }>("Month")
      .Property<[](core::LocalTime& time) { return core::PartsOf(time).day; }>("Day")
      .Property<[](core::LocalTime& time) { return core::PartsOf(time).hour; }>("Hour")
      .Property<[](core::LocalTime& time) { return core::PartsOf(time).minute; }>("Minute")
      .Property<[](core::LocalTime& time) { return core::PartsOf(time).second; }>("Second")
      .Property<[](core::LocalTime& time) { return core::PartsOf(time).dayOfWeek; }>("DayOfWeek")
      .Property<[](core::LocalTime& time) { return core::PartsOf(time).dayOfYear; }>("DayOfYear")
      .Property<[](core::LocalTime& time) { return core::TicksOf(time); }>("Ticks");
  Class<TimeManager>(lua, "Game.Logic.TimeManager")
      .Singleton()
      .Method<&TimeManager::SetServerCurTime>("SetServerCurTime")
      .Method<&TimeManager::GetTimeStamp>("GetTimeStamp")
      .Method<&TimeManager::GetServerCurTime>("GetServerCurTime")
      .Property<&TimeManager::greenwichTime>("greenwichTime")
      .Property<&TimeManager::currenTime>("currenTime")
      .Method<&TimeManager::GetUtcDayOfWeek>("GetUtcDayOfWeek")
      .Method<&TimeManager::GetWeekDay>("GetWeekDay")
      .Method<&TimeManager::GetDay>("GetDay")
      .Method<&TimeManager::GetNowTime>("GetNowTime")
      .Method<&TimeManager::GetTimeDiff>("GetTimeDiff")
      .Method<&TimeManager::GetTimeFormat>("GetTimeFormat")
      .Method<&TimeManager::GetTimeTick>("GetTimeTick")
      .Method<&TimeManager::GetResidueTimeFormat>("GetResidueTimeFormat")
      .Method<&TimeManager::GetResidueTime>("GetResidueTime")
      .Method<&TimeManager::GetSecondsByDateFormat>("GetSecondsByDateFormat")
      .Method<&TimeManager::GetSecondsByDateTime>("GetSecondsByDateTime")
      .Method<&TimeManager::GetLocalTime>("GetLocalTime")
      .Method<&TimeManager::FirstDayOfCurrentMonth>("FirstDayOfCurrentMonth")
      .Method<&TimeManager::LastDayOfCurrentMonth>("LastDayOfCurrentMonth")
      .Method<&TimeManager::FirstDayOfCurrentWeek>("FirstDayOfCurrentWeek")
      .Method<&TimeManager::LastDayOfCurrentWeek>("LastDayOfCurrentWeek")
      .Method<&TimeManager::GetCurYMDhms>("GetCurYMDhms")
      .Method<&TimeManager::GetServerYMDhms>("GetServerYMDhms")
      .Method<&TimeManager::GetEndTimePoint>("GetEndTimePoint");
}

/// The path as the utilities take it. Scripts change files of the data folder only; others throw.
std::string Own(const std::string& path) {
  if (path.empty()) return path;
  return core::InDataFolder(std::filesystem::absolute(PathStringUtil::FormatPath(path)).string());
}

template <auto Change>
constexpr auto kOwn = [](const std::string& path) { Change(Own(path)); };
template <auto Write>
constexpr auto kOwnWrite = [](const std::string& path, std::string_view bytes) { return Write(Own(path), bytes); };

void ExposeFiles(lua_State* lua) {
  using Texts = std::vector<std::string>;
  constexpr auto copy = [](const std::string& from, const std::string& to) {
    FileUtility::CopyDirectory(from, Own(to));
  };
  constexpr auto rename = [](const std::string& path, const Texts& original, const Texts& renamed) {
    FileUtility::RecursivelyChangeExtensions(Own(path), original, renamed);
  };
  Class<FileUtility>(lua, "FileUtility")
      .Constructor<>()
      .Method<&FileUtility::GetFileSize>("GetFileSize")
      .Method<kOwn<&FileUtility::CreateDirectory>>("CreateDirectory")
      .Method<kOwn<&FileUtility::CreateDirWithFileName>>("CreateDirWithFileName")
      .Method<kOwn<&FileUtility::DeleteDirectory>>("DeleteDirectory")
      .Method<kOwn<&FileUtility::DeleteFile>>("DeleteFile")
      .Method<kOwn<&FileUtility::ClearDirectory>>("ClearDirectory")
      .Method<copy>("CopyDirectory")
      .Method<rename>("RecursivelyChangeExtensions")
      .Method<[](const std::string& path) { return FileUtility::GetAllFiles(path); }, &FileUtility::GetAllFiles>(
          "GetAllFiles")
      .Method<kOwnWrite<&FileUtility::SafelyWriteFile>>("SafelyWriteFile")
      .Method<kOwnWrite<&FileUtility::SafelyWriteBytesToFile>>("SafelyWriteBytesToFile")
      .Method<Overload<std::string(const std::string&)>(&FileUtility::GetMD5),
              Overload<std::string(const core::Bytes&, bool)>(&FileUtility::GetMD5)>("GetMD5")
      .Method<&FileUtility::GetFileName>("GetFileName")
      .Method<&FileUtility::GetLowerFileName>("GetLowerFileName")
      .Method<&FileUtility::GetFileNameWithSuffix>("GetFileNameWithSuffix")
      .Method<&FileUtility::GetLowerFileNameWithSuffix>("GetLowerFileNameWithSuffix")
      .Method<&FileUtility::GetDir>("GetDir")
      .Method<&FileUtility::RemoveRedundantSlash>("RemoveRedundantSlash")
      .Method<&FileUtility::RemoveExt>("RemoveExt")
      .Method<&FileUtility::GetExt>("GetExt");
}

}  // namespace

void ExposeCommon(lua_State* lua) {
  ExposeEvents(lua);
  ExposeTimers(lua);
  ExposeStates(lua);
  ExposeTime(lua);
  ExposeFiles(lua);
}

}  // namespace script
