/*
 * Registers events, timers, game states, time and files with Lua, so that scripts can drive the
 * host's managers. ExposeCommon is the way in; it passes one Lua state through five functions,
 * which describe their classes in chained calls. Members bound without a name in quotes have only
 * their C++ name to go by, so renaming one changes what scripts must call. Where one name has
 * several forms, the order in which they are listed matters. The wrappers for files send a
 * script's path through ToRead or Own before the utility gets it.
 */
#include <filesystem>

#include "common/events/client_event_manager.h"
#include "common/files/file_utility.h"
#include "common/files/path_string_util.h"
#include "common/log/game_debug_log.h"
#include "common/state/game_state_manager.h"
#include "common/time/frame_delay_action.h"
#include "common/time/time_manager.h"
#include "common/time/timer_manager.h"
#include "core/data_folder.h"
#include "script/host/binding.h"

namespace script {
namespace {

using namespace Game::Common;

void ExposeEvents(lua_State* lua) {
  Class<ClientEvent>(lua, "Game.Common.Events.ClientEvent")
      .Constructor<>()
      .Properties<&ClientEvent::eventId, &ClientEvent::eventParams>()
      .Methods<&ClientEvent::GetParam, &ClientEvent::SetEvent, &ClientEvent::Reset>();
  // Default arguments are no part of a C++ function type, so a pointer to PushEvent loses them and
  // WithDefaults has to state the empty list again. It covers the last argument only: PushEvent(7)
  // can fit just the short form, while PushEvent(7, false, 2) fits the long one and is told after
  // two seconds.
  Class<ClientEventManager>(lua, "Game.Common.Events.ClientEventManager")
      .Singleton()
      .Methods<&ClientEventManager::RegisterEvent, &ClientEventManager::UnRegisterEvent>()
      .Method<WithDefaults<Overload<void(int, bool, float, core::List)>(&ClientEventManager::PushEvent), Empty{}>{},
              WithDefaults<Overload<void(int, core::List)>(&ClientEventManager::PushEvent), Empty{}>{}>("PushEvent")
      .Methods<&ClientEventManager::Clear>();
}

void ExposeTimers(lua_State* lua) {
  // These take the handle itself and not a reference to the task, because the task may be gone by
  // the time a script asks. An ended timer then reads as id 0 and as clear, and ToString is handed
  // a null pointer.
  Class<TimerTaskInfo>(lua, "Game.Common.Timer.TimerTaskInfo")
      // Scripts keep the handles of timers that have ended.
      .Property<[](engine::Ptr<TimerTaskInfo> info) { return info ? info->timerTaskId : 0; }>("timerTaskId")
      .Method<[](engine::Ptr<TimerTaskInfo> info) { return !info || info->IsClear(); }>("IsClear")
      .Method<[](engine::Ptr<TimerTaskInfo> info) { return TimerTaskInfo::ToString(info.get()); }>("ToString");
  Class<TimerManager>(lua, "Game.Common.Timer.TimerManager")
      .Singleton()
      .Method<WithDefaults<&TimerManager::AddTimerTask, Empty{}>{}>("AddTimerTask")
      .Methods<&TimerManager::RemoveTimerTask, &TimerManager::Clear, &TimerManager::UpdateFrame>()
      .Fields<&TimerManager::luaTimer, &TimerManager::luaTimerPaused>();
  Class<FrameDelayAction, engine::Component>(lua, "Game.Utility.FrameDelayAction")
      .Methods<&FrameDelayAction::ExecuteDelayAction>();
}

void ExposeStates(lua_State* lua) {
  // StateName and IsLoaded go through lambdas that return by value, so a script gets a copy and
  // the state's own member stays out of its reach. IsEntered is bound as the member itself.
  Class<GameState>(lua, "Game.State.GameState")
      .Constructor<std::string>()
      .Property<[](GameState& state) { return state.StateName; }>("StateName")
      .Property<[](GameState& state) { return state.IsLoaded; }>("IsLoaded")
      .Fields<&GameState::IsEntered>()
      .Methods<&GameState::GetStateID, &GameState::OnEnter, &GameState::OnExit, &GameState::StartLoading,
               &GameState::EnterState, &GameState::LeaveState, &GameState::OnUpdate, &GameState::OnLateUpdate,
               &GameState::TryEnterState, &GameState::TryLeaveState>();
  Class<GameStateManager>(lua, "Game.State.GameStateManager")
      .Singleton()
      // The state first: it refuses nil, which would be a state without a name.
      .Method<Overload<void(std::shared_ptr<GameState>)>(&GameStateManager::TranslateTo),
              Overload<void(const std::string&)>(&GameStateManager::TranslateTo)>("TranslateTo")
      .Properties<&GameStateManager::CurrentState>()
      .Methods<&GameStateManager::OnFixedUpdate, &GameStateManager::OnLateUpdate, &GameStateManager::UnRegisterState,
               &GameStateManager::SetActiveState, &GameStateManager::SetActivePreState,
               &GameStateManager::GetCurrentStateId, &GameStateManager::SetGameFlag, &GameStateManager::GetGameFlag>()
      .Method<WithDefaults<&GameStateManager::ExitGame, false>{}>("ExitGame")
      .Fields<&GameStateManager::gameFlag>();
}

void ExposeTime(lua_State* lua) {
  // A script may leave out the last three arguments of FromParts, which then count as 0. Each
  // property splits the time anew with PartsOf, so reading year, month and day costs three
  // conversions; Ticks does without the split.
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
      .Methods<&TimeManager::SetServerCurTime, &TimeManager::GetTimeStamp, &TimeManager::GetServerCurTime>()
      .Properties<&TimeManager::greenwichTime, &TimeManager::currenTime>()
      .Methods<&TimeManager::GetUtcDayOfWeek, &TimeManager::GetWeekDay, &TimeManager::GetDay, &TimeManager::GetNowTime,
               &TimeManager::GetTimeDiff, &TimeManager::GetTimeFormat, &TimeManager::GetTimeTick,
               &TimeManager::GetResidueTimeFormat, &TimeManager::GetResidueTime, &TimeManager::GetSecondsByDateFormat,
               &TimeManager::GetSecondsByDateTime, &TimeManager::GetLocalTime, &TimeManager::FirstDayOfCurrentMonth,
               &TimeManager::LastDayOfCurrentMonth, &TimeManager::FirstDayOfCurrentWeek,
               &TimeManager::LastDayOfCurrentWeek, &TimeManager::GetCurYMDhms, &TimeManager::GetServerYMDhms,
               &TimeManager::GetEndTimePoint>();
}

/// The path as the utilities take it. Scripts change files of the data folder only, and read them there and in the
/// package; others throw. What is read may have a relative path, which starts from the data folder.
std::string Own(const std::string& path) {
  // The order matters: the path is formatted, then made absolute, and only the result is held
  // against the data folder. A relative path starts from the working directory here, unlike in
  // ToRead, so "a.txt" passes only if that directory lies within the data folder. An empty path is
  // handed on as it is.
  return path.empty() ? path : core::InDataFolder(std::filesystem::absolute(PathStringUtil::FormatPath(path)).string());
}
// There is no step that makes the path absolute, because a relative one has to arrive as such to
// be looked up from the data folder. Calling std::filesystem::absolute first would tie it to the
// working directory.
std::string ToRead(const std::string& path) {
  return path.empty() ? path : core::InDataFolderOrPackage(PathStringUtil::FormatPath(path));
}

// Makes one lambda for each utility function. Own runs before Change is entered, so a path that is
// refused changes nothing and the exception goes on to the caller. What Change returns is dropped.
template <auto Change>
constexpr auto kOwn = [](const std::string& path) { Change(Own(path)); };
// As kOwn, but for reading: the wider check of ToRead applies, and the result is passed back.
template <auto Read>
constexpr auto kRead = [](const std::string& path) { return Read(ToRead(path)); };
// Writing differs from the other wrappers: a refused path gives the script false and a line in the
// log instead of an exception.
template <auto Write>
constexpr auto kOwnWrite = [](const std::string& path, std::string_view bytes) {
  // Both the check and the writing are inside, so a std::invalid_argument from either ends here.
  // Exceptions of other types still pass through.
  try {
    return Write(Own(path), bytes);
  } catch (const std::invalid_argument& refusal) {
    GameDebugLog::LogError(std::string("Failed to write file ") + refusal.what());
    return false;
  }
};

void ExposeFiles(lua_State* lua) {
  using Texts = std::vector<std::string>;
  // The lambdas are constexpr and capture nothing because Method takes them as template arguments.
  // Both paths are checked before copying begins, so a refused target leaves nothing half copied.
  // The source may lie in the package, the target may not.
  constexpr auto copy = [](const std::string& from, const std::string& to) {
    FileUtility::CopyDirectory(ToRead(from), Own(to));
  };
  constexpr auto list = [](const std::string& path, const std::string& pattern) {
    return FileUtility::GetAllFiles(ToRead(path), pattern);
  };
  // Uses Own although it also has to look through the directory, since the files are renamed where
  // they are.
  constexpr auto rename = [](const std::string& path, const Texts& original, const Texts& renamed) {
    FileUtility::RecursivelyChangeExtensions(Own(path), original, renamed);
  };
  // GetMD5 has two forms, and only the one that takes a path goes through ToRead; the other works
  // on bytes the script already holds. The last group is bound directly, so its arguments arrive
  // as the script wrote them. A new function that opens or changes files needs one of the
  // wrappers.
  Class<FileUtility>(lua, "FileUtility")
      .Constructor<>()
      .Method<kRead<&FileUtility::GetFileSize>>("GetFileSize")
      .Method<kOwn<&FileUtility::CreateDirectory>>("CreateDirectory")
      .Method<kOwn<&FileUtility::CreateDirWithFileName>>("CreateDirWithFileName")
      .Method<kOwn<&FileUtility::DeleteDirectory>>("DeleteDirectory")
      .Method<kOwn<&FileUtility::DeleteFile>>("DeleteFile")
      .Method<kOwn<&FileUtility::ClearDirectory>>("ClearDirectory")
      .Method<copy>("CopyDirectory")
      .Method<rename>("RecursivelyChangeExtensions")
      .Method<[](const std::string& path) { return FileUtility::GetAllFiles(ToRead(path)); }, list>("GetAllFiles")
      .Method<kOwnWrite<&FileUtility::SafelyWriteFile>>("SafelyWriteFile")
      .Method<kOwnWrite<&FileUtility::SafelyWriteBytesToFile>>("SafelyWriteBytesToFile")
      .Method<kRead<Overload<std::string(const std::string&)>(&FileUtility::GetMD5)>,
              Overload<std::string(const core::Bytes&, bool)>(&FileUtility::GetMD5)>("GetMD5")
      .Methods<&FileUtility::GetFileName, &FileUtility::GetLowerFileName, &FileUtility::GetFileNameWithSuffix,
               &FileUtility::GetLowerFileNameWithSuffix, &FileUtility::GetDir, &FileUtility::RemoveRedundantSlash,
               &FileUtility::RemoveExt, &FileUtility::GetExt>();
}

}  // namespace

// The five functions have internal linkage, so this is the only one that code elsewhere can call.
// A further group of classes needs a line here to reach scripts.
void ExposeCommon(lua_State* lua) {
  ExposeEvents(lua);
  ExposeTimers(lua);
  ExposeStates(lua);
  ExposeTime(lua);
  ExposeFiles(lua);
}

}  // namespace script
