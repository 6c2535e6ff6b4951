/*
 * Keeps one client of the messaging service for the current player and turns what it reports into
 * events for scripts. Init and ReLogin close the client before, make a new one and log in. Reports
 * from the client are put into a locked queue, which OnUpdate empties on the main thread, where
 * the events are raised. endedClients_ counts the clients that were ended, so that a login that
 * succeeds too late is recognised. Requests for history wait in a second queue, of which a few are
 * started each second.
 */
#include "messaging/chat/chat_manager.h"

#include <chrono>

#include "common/events/client_event_manager.h"
#include "common/log/game_debug_log.h"
#include "common/settings/player_prefses.h"
#include "common/time/run_in_main_thread.h"
#include "common/time/time_manager.h"
#include "core/parse.h"
#include "core/record_value.h"
#include "messaging/chat/chat_data.h"
#include "messaging/chat/error_recorder.h"
#include "messaging/chat/mirl_client_quest_processor.h"
#include "messaging/error_code.h"
#include "messaging/make_shared.h"
#include "messaging/mirl_client.h"
#include "messaging/mirl_control_center.h"
#include "platform/sdk_manager.h"
#include "rpc/client_engine.h"
#include "rpc/json.h"

namespace Game::Logic::Chat {

using com::zemo::mirl::MirlClient;
using com::zemo::mirl::TextOrNil;
using Common::ClientEventManager;
using Common::GameDebugLog;
using Playerprefes::PlayerPrefses;

namespace {

// Each player has an own entry, so several accounts on one device do not share a logout time.
std::string LogoutKey(std::int64_t uid) {
  return "chat_logout_" + std::to_string(uid);
}

}  // namespace

void ChatManager::Raise(int event, core::List arguments) {
  ClientEventManager::GetInstance().PushEvent(event, std::move(arguments));
}

void ChatManager::OnCreate() {
  // One recorder serves both layers, the engine and the messaging on top of it.
  const auto recorder = std::make_shared<::ErrorRecorder>();
  com::zemo::Config engine;
  engine.errorRecorder = recorder;
  com::zemo::ClientEngine::Init(engine);
  com::zemo::mirl::MirlConfig messaging;
  messaging.defaultErrorRecorder = recorder;
  com::zemo::mirl::MirlControlCenter::Init(messaging);
}

// --- Login ----------------------------------------------------------------------------------------------------

void ChatManager::Init(const std::string& dispatch, int pid, std::int64_t uid, const std::string& token,
                       const std::string&, const std::string& lang, const core::Value&, bool, int timeout) {
  // Must come before uid_ changes, because it stores the logout time under the player who was
  // logged in until now.
  Close();
  dispatch_ = dispatch;
  pid_ = pid;
  uid_ = uid;
  token_.clear();  // the one before belongs to somebody else
  MakeClient();
  langType_ = com::zemo::mirl::ParseLanguage(lang);  // who names an unknown one has a client that is not logged in
  token_ = token;
  timeout_ = timeout;
  // LogIn reads langType_ and timeout_, so both have to be set by now.
  LogIn(token);
  const std::string logout = PlayerPrefses::GetStringValue(LogoutKey(uid), "");
  // A stored text that is no number counts as 0.
  lastLogoutTime_ = core::TryParseNumber<std::int64_t>(logout).value_or(0);
}

void ChatManager::ReLogin(std::optional<std::string> token) {
  // The client is replaced when the queue runs, and so not in the middle of one of its own
  // callbacks. A token given here is used once and not kept: the next call without one goes back
  // to the token from Init.
  PushToTaskQueue([this, token = std::move(token)] {
    GameDebugLog::Log("Mirl ReLogin");
    Close();
    MakeClient();
    LogIn(token.value_or(token_));
  });
}

void ChatManager::MakeClient() {
  // The processor holds the queue and not the manager, so what it pushes late still has a place to
  // go.
  processor_ = com::zemo::mirl::MakeShared<MirlClientQuestProcessor>(
      [tasks = tasks_](Action action) { tasks->Push(std::move(action)); });
  client_ = MirlClient::Create(dispatch_, pid_, uid_, processor_, true);
}
void ChatManager::LogIn(const std::string& token) {
  // The number of ended clients is noted now and compared when the answer is handled. If it was 3
  // at the login and Close has made it 4, the success belongs to a client that is gone. The
  // callback itself touches only its copies; the manager is used just within the task, which only
  // the manager runs.
  const auto ended = [this, tasks = tasks_, client = endedClients_](std::int64_t, std::int64_t, bool successful,
                                                                    int errorCode) {
    tasks->Push([=, this] {
      if (successful && client != endedClients_) return;  // closed since
      if (successful) return OnLoginOk();
      GameDebugLog::LogError("Mirl LoginError errorCode=" + std::to_string(errorCode));
      // A failure with code 0 is logged but not passed on, as there is nothing to tell by it.
      if (errorCode) ErrorCode(errorCode, ChatTipType::Default);
    });
  };
  client_->Login(ended, {.token = token, .lang = GetTranslatedLanguage(langType_)}, timeout_);
  // An answer that comes during Login is only queued, so this cannot overwrite the status it
  // brings.
  status_ = EMirlClientStatus::LOGGING;
}

void ChatManager::Close() {
  EndClient();
  WriteLogoutTime();
}

/// False when there is none.
bool ChatManager::EndClient() {
  status_ = EMirlClientStatus::DISCONNECT;
  requests_.clear();
  processor_ = nullptr;
  // From here on, a success of this client that is still in the queue counts as outdated.
  ++endedClients_;
  // The member is emptied before Close is called, so whatever runs during it finds no client.
  const std::shared_ptr<MirlClient> client = std::exchange(client_, nullptr);
  if (client) client->Close(true);
  return client != nullptr;
}

void ChatManager::WriteLogoutTime() const {
  PlayerPrefses::SetStringValue(LogoutKey(uid_), std::to_string(Common::TimeManager::GetTimeStamp()));
}

// --- Frames ---------------------------------------------------------------------------------------------------

void ChatManager::TaskQueue::Push(Action action) {
  const std::scoped_lock lock(mutex_);
  actions_.push_back(std::move(action));
}
ChatManager::Action ChatManager::TaskQueue::Pop() {
  const std::scoped_lock lock(mutex_);
  if (actions_.empty()) return nullptr;
  // The action is moved out and runs after the lock is released, so it may push others itself. An
  // empty Action stands for an empty queue and ends the round in RunAllTask.
  Action action = std::move(actions_.front());
  actions_.pop_front();
  return action;
}

/// Runs what waits; a flood takes several frames. After one that fails, the others wait for the next frame.
void ChatManager::RunAllTask() {
  constexpr auto kShare = std::chrono::milliseconds(4);  // of a frame
  const auto end = std::chrono::steady_clock::now() + kShare;
  // The time is looked at after each action, so at least one runs in every frame, and a long one
  // is not interrupted. What an action pushes can still run in the same round.
  while (const Action action = tasks_->Pop()) {
    if (!engine::Guard("running a task of the chat", action) || std::chrono::steady_clock::now() > end) return;
  }
}

void ChatManager::RunRequestTask(float deltaTime) {
  // The time is added after the check. With frames of 0.5 seconds, two calls reach 1 and the third
  // starts requests; five waiting ones then need three rounds, of 2, 2 and 1. The clock also runs
  // while nothing waits.
  if (requestTaskElapsedTime_ >= 1) {
    requestTaskElapsedTime_ = 0;
    for (int i = 0; i < RequestMsgCountAtTheSameTime && !requests_.empty(); ++i) {
      // Taken out of the queue before it runs, because an action may end the client, which clears
      // requests_.
      const Action action = std::move(requests_.front());
      requests_.pop_front();
      if (action) action();
    }
  }
  requestTaskElapsedTime_ += deltaTime;
}

void ChatManager::OnUpdate() {
  RunAllTask();
  const float delta = engine::Clock::delta();
  RunRequestTask(delta);
  // Comes after the tasks, which may have replaced or removed the processor. IsTime is the switch
  // that other methods set: while it is true the processor's time goes on, otherwise it is stopped
  // in each frame.
  if (processor_) processor_->IsTime ? processor_->UpdateTime(delta) : processor_->StopTime();
}

void ChatManager::OnApplicationPause(bool paused) {
  // Coming back without a connection raises the same event, with the same 1, as a request that
  // timed out.
  if (!paused && status_ == EMirlClientStatus::DISCONNECT) Raise(Common::CEOnGetTimeOutMessage, {1});
}

void ChatManager::OnApplicationQuit() {
  if (EndClient()) GameDebugLog::LogError("ChatManagerDestroy");
  GameDebugLog::Log("Test App exited.");
}

void ChatManager::OnDestroy() {
  MonoSingleton::OnDestroy();
  // Nothing more is done when Close or OnApplicationQuit has already ended the client.
  if (!EndClient()) return;
  WriteLogoutTime();
  GameDebugLog::LogError("ChatManagerDestroy");
}

// --- Errors ---------------------------------------------------------------------------------------------------

void ChatManager::ErrorCode(int errorCode, ChatTipType type) {
  Common::RunInMainThread::Run([=] {
    // Looked up when the task runs, since the manager may have ended after the error was reported.
    const ChatManager* const manager = Find();
    if (!manager) return;
    ChatData data;
    data.SetData(manager->pid_, manager->uid_, errorCode);
    // Each code is traced; only an invalid token and a timeout also have consequences below.
    Common::SDKManager::Trace(Common::TraceEventConst::Chat, com::zemo::common::Json::ToString(core::ToMap(data)));
    if (errorCode == com::zemo::mirl::ErrorCode::MIRL_EC_INVALID_AUTH_TOEKN) {
      GameDebugLog::LogError("get new  token");
      if (manager->processor_) manager->processor_->IsTime = true;
      Raise(Common::CEOnGetNewTokenMessage);
    } else if (errorCode == com::zemo::ErrorCode::ZEMO_EC_CORE_TIMEOUT) {
      GameDebugLog::LogError("Mirl Time out");
      // The type decides what a timeout leads to: 1 for a request, 2 for a translation. The
      // default one goes on to the reconnect event, but only while there is a processor.
      if (type == ChatTipType::TimeOut) return Raise(Common::CEOnGetTimeOutMessage, {1});
      if (type == ChatTipType::TranslateTimeOut) return Raise(Common::CEOnGetTimeOutMessage, {2});
      if (!manager->processor_) return;
      manager->processor_->IsTime = true;
      Raise(Common::CEOnReConnectMessage, {false, 2});
    }
  });
}

/// While an automatic login has begun and not succeeded.
void ChatManager::WatchRelogin() {
  if (processor_ && !processor_->IsTime && !processor_->Successful) processor_->IsTime = true;
}

// --- What has happened ----------------------------------------------------------------------------------------

void ChatManager::Change(EMirlClientStatus status, int event) {
  // The status changes in the queue together with its event, so scripts that hear the event
  // already find the new status. The client's number is noted at the call, as in LogIn, and an
  // ESTABLISH from a client closed since is dropped.
  PushToTaskQueue([=, this, client = endedClients_] {
    const bool isOk = status == EMirlClientStatus::ESTABLISH;
    if (isOk && client != endedClients_) return;  // closed since
    status_ = status;
    if (isOk && processor_) processor_->StopTime();
    Raise(event);
  });
}
void ChatManager::OnLoginOk() {
  Change(EMirlClientStatus::ESTABLISH, Common::CEOnLoginOk);
}
void ChatManager::OnClose() {
  // This, OnError and OnKickOut lead to the same status and differ only in the event.
  Change(EMirlClientStatus::DISCONNECT, Common::CEOnLoginClose);
}
void ChatManager::OnError() {
  Change(EMirlClientStatus::DISCONNECT, Common::CEOnLoginError);
}
void ChatManager::OnKickOut() {
  Change(EMirlClientStatus::DISCONNECT, Common::CEOnKickout);
}
void ChatManager::OnKickOutRoom() {
  GameDebugLog::LogError("Mirl OnKickOutRoom not implement");
}
void ChatManager::OnConnecting() {
  WatchRelogin();
}

namespace {

constexpr std::int32_t kPushedType = 51;  // what scripts know pushed chat by

core::Value TextOf(const ChatManager::MirlMessage& message) {
  // A message without such text gives an empty value, so the arguments after it keep their places.
  return message.translatedInfo ? core::Value(message.translatedInfo->sourceText) : core::Value();
}

}  // namespace

void ChatManager::OnRecvMessage(const MirlMessage& message) {
  GameDebugLog::Log("OnRecvMessage " + std::to_string(message.fromUid));
  // The list is built before it is queued, since `message` is a reference that may be gone when
  // the task runs.
  PushToTaskQueue([arguments = core::List{message.fromUid, kPushedType, message.messageId, TextOf(message),
                                          TextOrNil(message.attrs), message.modifiedTime}] {
    Raise(Common::CEOnRecvP2pMessage, arguments);
  });
}
void ChatManager::OnRecvGroupMessage(const MirlMessage& message) {
  // Has toId in second place, so each later argument stands one further than in the event for a
  // single player.
  PushToTaskQueue([arguments = core::List{message.fromUid, message.toId, kPushedType, message.messageId,
                                          TextOf(message), TextOrNil(message.attrs), message.modifiedTime}] {
    Raise(Common::CEOnRecvGroupMessage, arguments);
  });
}

void ChatManager::OnRecvRoomMessage(const core::Value&) {
  GameDebugLog::LogError("Mirl OnRecvRoomMessage not implement");
}
void ChatManager::OnRecvBroadcastMessage(const core::Value&) {
  GameDebugLog::LogError("Mirl BroadcastMessage not implement");
}
void ChatManager::OnRecvFile(const core::Value&) {
  GameDebugLog::LogError("Mirl OnRecvFile recv file not implement");
}
void ChatManager::OnRecvGroupFile(const core::Value&) {
  GameDebugLog::LogError("Mirl OnRecvGroupFile recv file not implement");
}
void ChatManager::OnRecvRoomFile(const core::Value&) {
  GameDebugLog::LogError("Mirl OnRecvRoomFile recv file not implement");
}
void ChatManager::OnRecvBroadcastFile(const core::Value&) {
  GameDebugLog::LogError("Mirl OnRecvBroadcastFile recv file not implement");
}

}  // namespace Game::Logic::Chat
