/*
 * Carries messages between a session and the handlers. Both Send overloads end in Transmit, which
 * frames a message and keeps the numbered ones until OnUpdate has handled a message that
 * acknowledges them. Received bytes pass through Receive, which checks their order and decodes
 * them where a worker is registered, into a queue that OnUpdate empties one message at a time.
 * Clear starts the numbers anew, while InitClientSession changes only the connection, after which
 * SyncPendingMessage can send the kept frames again.
 */
#include "net/net_message_dispatcher.h"

#include <algorithm>

#include "common/log/game_debug_log.h"
#include "core/parse.h"
#include "net/lua_serialization_worker.h"
#include "net/proto/message_ids.h"

namespace Game::Common::Net {
namespace {

constexpr std::size_t kMostUnacknowledged = 64 << 20;  // bytes; days of play

std::string Numbers(int msgId, int clientSeqNum, int serverSeqNum) {
  return " msgId:" + std::to_string(msgId) + " clientSeqNum:" + std::to_string(clientSeqNum) +
         ", serverSeqNum:" + std::to_string(serverSeqNum);
}

std::string Unfit(int msgId, bool missing) {
  return "msgId==>" + std::to_string(msgId) + "      proto is null  ==>  " + core::BoolText(missing);
}

}  // namespace

std::function<std::unique_ptr<ISerilization>()> NetMessageDispatcher::makeScriptHandler = MakeLuaSerializationWorker;

bool NetMessageDispatcher::IgnoreCacheMessage(int msgId) {
  static constexpr int kIgnored[] = {PBProto::ID_GATE_HANDSHAKE, PBProto::ID_HEARTBEAT, PBProto::ID_GET_VERSION,
                                     PBProto::ID_LOGIN, PBProto::ID_RECONNECT};
  return std::find(std::begin(kIgnored), std::end(kIgnored), msgId) != std::end(kIgnored);
}

void NetMessageDispatcher::InitClientSession(std::shared_ptr<NetSession> session) {
  clientSession_ = std::move(session);
  // OnDataReceive uses the format and the reader under this lock. Half a frame of the old
  // connection has to go, or the new one's bytes would be appended to it.
  const std::scoped_lock lock(receiveMutex_);
  format_ = format;
  reader_.Reset();
}

// --- Sending ------------------------------------------------------------------------------------------------

void NetMessageDispatcher::Send(int msgId, const ProtoMessage& message) {
  const std::optional<std::string> body = ProtoBuff::Serialize(message);
  Transmit(msgId, body ? &*body : nullptr);
}

void NetMessageDispatcher::Send(int msgId, const std::optional<std::string>& body) {
  Transmit(msgId, body ? &*body : nullptr);
}

void NetMessageDispatcher::Transmit(int msgId, const std::string* body) {
  const bool numbered = !IgnoreCacheMessage(msgId);
  // The head holds the id in 16 bits: 40000 would become -25536, so it is refused. This and the
  // checks below come before a number is taken, because a refused message must leave no gap.
  if (msgId != static_cast<std::int16_t>(msgId)) {
    throw std::out_of_range("a frame has no room for the message id " + std::to_string(msgId));
  }
  // The size is compared before this frame is added, so the last one accepted may pass the limit.
  // Unnumbered messages such as the heartbeat still go out.
  if (numbered && sentFrames_.bytes().size() > kMostUnacknowledged)
    throw std::runtime_error("the server acknowledges nothing");
  if (!body || msgId == 0) GameDebugLog::LogError(Unfit(msgId, !body));
  if (!body || !clientSession_) {
    engine::Log::Error(Unfit(msgId, !body));  // also where the game's own log is off
    GameDebugLog::LogError(Unfit(msgId, !body));
    throw std::logic_error("message " + std::to_string(msgId) + " cannot be sent");
  }
  FrameHead head;
  head.msgId = static_cast<std::int16_t>(msgId);
  if (numbered) {
    head.serverSeqNum = lastReceivedNumber_;
    head.clientSeqNum = lastSentNumber_ = NextSeqNum(lastSentNumber_);  // the server accepts no gap
  }
  head.sessionId = reader_.sessionId;  // after the number that came with it
  const std::size_t capacity = sendBuffer_.capacity();
  WriteFrame(format_, head, *body, sendBuffer_);
  if (sendBuffer_.size() > capacity) {
    GameDebugLog::LogWarning("capacity is not enough !!! " + std::to_string(sendBuffer_.size()) + "> Length " +
                             std::to_string(capacity));
  }
  // Both containers grow together and in the same order, as the sizes in one are the only borders
  // between the frames in the other. Keeping comes first: the session drops bytes while there is
  // no connection.
  if (numbered) {
    sentMessages_.push_back({head.clientSeqNum, head.serverSeqNum, msgId, sendBuffer_.size()});
    sentFrames_.Append(sendBuffer_);
  }
  clientSession_->Send(sendBuffer_);
}

int NetMessageDispatcher::SyncPendingMessage(int& length) {
  GameDebugLog::Log("SyncPendingMessage cache message count:" + std::to_string(sentMessages_.size()));
  length = 0;
  int last = 0;
  if (!clientSession_) return last;
  std::string_view frames = sentFrames_.bytes();
  // The frames go out as first written, with their old numbers, and stay kept. With sizes 40 and
  // 60, bytes 0 to 39 are sent, then 40 to 99, and length ends as 60.
  for (const MessagePack& pack : sentMessages_) {
    clientSession_->Send(frames.substr(0, pack.size));
    frames.remove_prefix(pack.size);
    GameDebugLog::Log("SyncPendingMessage msgId:" + std::to_string(pack.msgId) + ", clientSeqNum:" +
                      std::to_string(pack.clientSeqNum) + " serverSeqNum:" + std::to_string(pack.serverSeqNum));
    last = pack.msgId;
    length = static_cast<int>(pack.size);
  }
  return last;
}

/// Forgets the frames up to the one with this number. Numbers go round, so it is the place that counts.
void NetMessageDispatcher::UpdateCacheMessage(std::int16_t clientSeqNum) {
  auto& cache = sentMessages_;
  // With 32766, 32767, 1 and 2 kept, an acknowledged 1 is found in third place and three frames
  // go, though 32767 is larger. A number that is not kept, as when it is acknowledged twice,
  // changes nothing.
  const auto found = std::find_if(cache.begin(), cache.end(),
                                  [&](const MessagePack& pack) { return pack.clientSeqNum == clientSeqNum; });
  if (found == cache.end()) return;
  // The count is fixed before the loop because pop_front invalidates the iterator.
  for (auto count = found - cache.begin() + 1; count > 0; --count) {
    sentFrames_.Drop(cache.front().size);
    cache.pop_front();
  }
}

// --- Receiving ----------------------------------------------------------------------------------------------

void NetMessageDispatcher::OnDataReceive(std::string_view data) {
  const std::scoped_lock lock(receiveMutex_);
  reader_.Append(data);
  try {
    while (std::optional<Frame> frame = reader_.Next(format_)) {
      const FrameHead& head = frame->head;
      Receive(arrived_, head.msgId, frame->body, head.clientSeqNum, head.serverSeqNum);
    }
  } catch (...) {
    // The numbered messages among these are already recorded as received, so a repeat would be
    // refused; they must reach the queue before the exception leaves.
    messages_.Enqueue(arrived_);
    reader_.Reset();
    throw;
  }
  messages_.Enqueue(arrived_);
}

void NetMessageDispatcher::OnReceiveMessage(int msgId, std::optional<std::string_view> bytes, std::int16_t clientSeqNum,
                                            std::int16_t serverSeqNum) {
  NetReceiveMessages one;
  Receive(one, msgId, bytes, clientSeqNum, serverSeqNum);
  messages_.Enqueue(one);
}

void NetMessageDispatcher::Receive(NetReceiveMessages& into, int msgId, std::optional<std::string_view> bytes,
                                   std::int16_t clientSeqNum, std::int16_t serverSeqNum) {
  // Numbers below 1 skip the check. After 7 only 8 is taken: a repeated 7 or an early 9 is
  // dropped, along with the acknowledgement it carries, and the last number stays 7.
  if (serverSeqNum >= 1) {
    const std::int16_t last = lastReceivedNumber_;
    if (serverSeqNum != NextSeqNum(last)) {
      return GameDebugLog::LogWarning("server message sequeue number error msgId:" + std::to_string(msgId) +
                                      ", seqNum:" + std::to_string(serverSeqNum) +
                                      ", LastRecvServerSeqNum:" + std::to_string(last));
    }
    lastReceivedNumber_ = serverSeqNum;
  }
  const ISerilization* const worker = FindWorker(msgId);
  const std::string_view body = bytes.value_or("");
  const auto size = static_cast<std::uint32_t>(body.size());
  // Without a worker the bytes are kept and the search is repeated on dispatch, so a handler
  // registered meanwhile still gets the message.
  if (!worker) return into.Push({msgId, clientSeqNum, serverSeqNum, {}, bytes.has_value(), size}, body);
  // The scripts get the formations of a fight from the bytes of its start.
  if (msgId == PBProto::ID_FIGHT_START)
    into.Push({PBProto::ID_FIGHT_FORMATIONS, 0, 0, {}, bytes.has_value(), size}, body);
  // An empty proto with the bytes flag off is how failed decoding reaches Dispatch, which logs it.
  // The formations entry carries zeros, so only the start itself acknowledges sent frames.
  into.Push({msgId, clientSeqNum, serverSeqNum, worker->DeSerialize(body), false, size});
}

void NetMessageDispatcher::OnUpdate() {
  std::string bytes = std::exchange(handled_, {});  // a handler may come back here
  const std::optional<NetReceiveMessage> message = messages_.Dequeue(bytes);
  if (!message) return;
  if ((message->msgId > 0 || message->msgId == PBProto::ID_GATE_HANDSHAKE) &&
      GameDebugLog::IsOn(LogTypeFlag::Warning)) {
    GameDebugLog::LogWarning("Dispatch Message" +
                             Numbers(message->msgId, message->clientSeqNum, message->serverSeqNum));
  }
  // If a handler calls Clear and then sends, the new frame gets number 1. An old message that
  // acknowledges 1 would drop it if this count did not show the change.
  const std::uint32_t clears = clears_;
  try {
    Dispatch(*message, bytes);
  } catch (...) {
    // The message still counts as handled: its acknowledgement below is applied, and later
    // messages keep coming.
    engine::Log::Failure("handling message " + std::to_string(message->msgId));
  }
  handled_.swap(bytes);
  // After a Clear inside the handler the numbers begin anew; this one belongs to the old ones.
  if (message->clientSeqNum >= 1 && clears == clears_) UpdateCacheMessage(message->clientSeqNum);
}

void NetMessageDispatcher::Dispatch(const NetReceiveMessage& message, std::string_view bytes) {
  if (message.proto) return OnReceiveMessage(message.msgId, message.proto);
  if (message.isBytes) return OnReceiveLocalMessage(message.msgId, bytes);
  GameDebugLog::LogError("message error" + Numbers(message.msgId, message.clientSeqNum, message.serverSeqNum));
}

void NetMessageDispatcher::OnReceiveMessage(int msgId, const ProtoMessage& message) {
  // The raw pointer stays valid while handlers run, since Clear keeps the workers and Register
  // adds one only where none exists.
  if (ISerilization* const worker = FindWorker(msgId)) return worker->OnDataArrived(msgId, message);
  if (const auto script = ScriptHandler()) script->OnDataArrived(msgId, message);
}

void NetMessageDispatcher::OnReceiveLocalMessage(int msgId, std::string_view bytes) {
  if (ISerilization* const worker = FindWorker(msgId)) return worker->OnDataArrived(msgId, bytes);
  if (const auto script = ScriptHandler()) script->OnDataArrived(msgId, bytes);
}

// --- Handlers and state -------------------------------------------------------------------------------------

ISerilization* NetMessageDispatcher::FindWorker(int msgId) const {
  // Takes no lock: OnDataReceive already holds it, and on the main thread nobody else can be
  // changing the map.
  const auto found = respond_.find(msgId);
  return found == respond_.end() ? nullptr : found->second.get();
}

ISerilization* NetMessageDispatcher::AddWorker(int msgId, std::unique_ptr<ISerilization> worker) {
  const std::scoped_lock lock(receiveMutex_);
  return (respond_[msgId] = std::move(worker)).get();
}

/// Returns the scripts' handler, made for the first message that needs it. The caller's copy keeps it alive when a
/// handler clears the dispatcher.
std::shared_ptr<ISerilization> NetMessageDispatcher::ScriptHandler() {
  // An empty hook leaves this null, and messages without a worker are then dropped. A replaced
  // hook takes effect once Clear has let the old handler go.
  if (!luaSW && makeScriptHandler) luaSW = makeScriptHandler();
  return luaSW;
}

void NetMessageDispatcher::Reset() {
  const std::scoped_lock lock(receiveMutex_);
  reader_.Reset();
}

void NetMessageDispatcher::Clear() {
  GameDebugLog::Log("NetMessageDispatcher->Clear.");
  {
    // All that the network's thread writes, at once: a frame that is being read must not bring the old numbers back.
    const std::scoped_lock lock(receiveMutex_);
    reader_.sessionId = 0;
    lastReceivedNumber_ = 0;
    messages_.Reset();
  }
  // The main thread alone uses these, so they need no lock, but the two must be emptied together.
  sentMessages_.clear();
  sentFrames_.Clear();
  lastSentNumber_ = 0;
  luaSW = nullptr;
  ++clears_;
}

}  // namespace Game::Common::Net
