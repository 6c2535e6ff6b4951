#pragma once

#include <deque>
#include <functional>
#include <memory>
#include <mutex>
#include <string>
#include <vector>

#include "common/log/game_debug_log.h"
#include "common/log/mono_singleton.h"
#include "messaging/request.h"

namespace com::zemo::mirl {
class MirlClient;
}

namespace Game::Logic::Chat {

class MirlClientQuestProcessor;

/// What an error belongs to: it decides which event the scripts get.
enum class ChatTipType { TimeOut, Default, TranslateTimeOut };

/// The scripts' way to the messaging service. It logs the player in and keeps the one client; what comes back, or comes
/// by itself, reaches the scripts as events on the main thread, the CEOn... ones of GameEventID.
///
/// Requests are dropped while the player is not logged in. Every other one has its event, also when it fails.
class ChatManager final : public Common::MonoSingleton<ChatManager> {
 public:
  using Action = std::function<void()>;
  using DoneDelegate = std::function<void(int errorCode)>;
  using MirlMessage = com::zemo::mirl::MirlMessage;
  using TypeList = std::vector<std::uint8_t>;
  using IdList = std::vector<std::int64_t>;
  using Counts = std::optional<std::map<std::int64_t, int>>;
  using Times = std::optional<std::map<std::int64_t, std::int64_t>>;

  enum class EMirlClientStatus { DISCONNECT, LOGGING, ESTABLISH };

  /// How many pages of history are asked for at a time; then a second passes.
  static inline int RequestMsgCountAtTheSameTime = 2;

  /// Logs in at "host:port". Of the language's name, such as "zh_cn", an unknown one is refused; version, attributes
  /// and `reconnect` do not matter.
  void Init(const std::string& dispatch, int pid, std::int64_t uid, const std::string& token,
            const std::string& version, const std::string& lang, const core::Value& attrs, bool reconnect, int timeout);
  /// Logs in again, with the last Init's token when there is none.
  void ReLogin(std::optional<std::string> token);
  void Close();
  /// Null when there is none.
  std::shared_ptr<com::zemo::mirl::MirlClient> GetClient() const { return client_; }
  EMirlClientStatus status() const { return status_; }

  // The device, for notifications. The callback comes from a worker.
  void AddDeviceNew(const std::string& devicetoken, int timeout, const std::optional<std::string>& pushTag,
                    DoneDelegate callback);
  void RemoveDeviceNew(const std::string& devicetoken, int timeout, const std::optional<std::string>& pushTag,
                       DoneDelegate callback);
  void AddDevice(const std::string& devicetoken, int timeout, DoneDelegate callback);
  void RemoveDevice(const std::string& devicetoken, int timeout, DoneDelegate callback);

  // Requests; timeouts are seconds. Arguments without a name are for callers of old.
  void SendMessage(std::int64_t to, std::uint8_t, const std::string& msg, const std::string& attrs, std::int64_t,
                   int timeout);
  void SendGroupMessage(std::int64_t gid, std::uint8_t, const std::string& msg, const std::string& attrs, std::int64_t,
                        int timeout);
  void GetGroupMessage(std::int64_t gid, bool desc, int num, std::int64_t begin, std::int64_t end, std::int64_t lastid,
                       const TypeList&, int timeout);
  void GetP2PMessage(std::int64_t ouid, bool desc, int num, std::int64_t begin, std::int64_t end, std::int64_t lastid,
                     const TypeList&, int timeout);
  void GetUnreadMessage(int timeout);
  void CleanUnreadMessage(int);
  /// What came since the last logout. These two need a client.
  void GetP2pUnreadInfos(const IdList& uidlist, const TypeList&, int timeout);
  void GetGroupUnreadInfos(const IdList& groupidlist, const TypeList&, int timeout);
  void GetSession(int timeout);
  void SetTranslateLanguage(const std::string& targetLanguage, int timeout);
  com::zemo::mirl::TranslateLanguage GetLangType() const { return langType_; }
  /// The callback, if any, takes the place of the event. `tmsgid` comes back with the translation; `type` is "chat" or
  /// "mail", `profanity` "off", "stop" or "censor".
  void Translate(int tmsgid, const std::string& originalMessage, const std::string& originalLanguage,
                 const std::string& targetLanguage, const std::string& type, const std::string& profanity, int timeout,
                 std::function<void(const core::List& translation)> cb);

  /// Runs it on the main thread in the next frame. Any thread.
  void PushToTaskQueue(Action action) { tasks_->Push(std::move(action)); }
  /// Starts waiting requests for history when a second has passed.
  void RunRequestTask(float deltaTime);
  /// Tells the publisher's services, and the scripts what they can do about it. Any thread.
  static void ErrorCode(int errorCode, ChatTipType type);

  // What has happened: for the client's processor, and for scripts.
  void OnLoginOk();
  void OnClose();
  void OnError();
  void OnKickOut();
  void OnKickOutRoom();
  void OnConnecting();
  void OnRecvMessage(const MirlMessage& message);
  void OnRecvGroupMessage(const MirlMessage& message);
  // These only say in the log that the chat has no use for them.
  void OnRecvRoomMessage(const core::Value&);
  void OnRecvBroadcastMessage(const core::Value&);
  void OnRecvFile(const core::Value&);
  void OnRecvGroupFile(const core::Value&);
  void OnRecvRoomFile(const core::Value&);
  void OnRecvBroadcastFile(const core::Value&);

  void OnCreate() override;
  void OnUpdate() override;
  void OnApplicationPause(bool paused) override;
  void OnApplicationQuit() override;
  void OnDestroy() override;

 private:
  static void Raise(int event, core::List arguments = {});
  using MonoSingleton::Init;

  /// Callbacks of the client hold it, too: what they put in after the manager's end is dropped with it.
  class TaskQueue {
   public:
    void Push(Action action);
    /// Empty when there is none.
    Action Pop();

   private:
    std::mutex mutex_;
    std::deque<Action> actions_;
  };

  bool isEstablished() const { return status_ == EMirlClientStatus::ESTABLISH; }
  void MakeClient();
  void LogIn(const std::string& token);
  bool EndClient();
  void WriteLogoutTime() const;
  void RunAllTask();
  void WatchRelogin();
  void Change(EMirlClientStatus status, int event);
  template <class... R, class Handle>
  void Ask(com::zemo::mirl::Request<R...> request, int timeout, Handle handle);
  void GetHistory(com::zemo::mirl::Request<core::List> page, std::int64_t id, int timeout, int event,
                  const char* warning);
  void GetUnreadInfos(com::zemo::mirl::Request<Counts, Times> request, int timeout, int event, const char* name,
                      Common::LogTypeFlag flag);

  std::shared_ptr<com::zemo::mirl::MirlClient> client_;
  int endedClients_ = 0;  // before this one
  std::shared_ptr<MirlClientQuestProcessor> processor_;
  EMirlClientStatus status_ = EMirlClientStatus::DISCONNECT;
  std::string dispatch_;
  int pid_ = 0;
  std::int64_t uid_ = 0;
  com::zemo::mirl::TranslateLanguage langType_ = com::zemo::mirl::TranslateLanguage::en;
  std::string token_;
  int timeout_ = 0;                  // seconds, for logins
  std::int64_t lastLogoutTime_ = 0;  // milliseconds since 1970

  const std::shared_ptr<TaskQueue> tasks_ = std::make_shared<TaskQueue>();
  std::deque<Action> requests_;
  float requestTaskElapsedTime_ = 0;  // seconds since some were started
};

}  // namespace Game::Logic::Chat
