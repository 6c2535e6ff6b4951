#pragma once

#include <functional>
#include <initializer_list>
#include <optional>
#include <set>
#include <tuple>
#include <utility>

#include "messaging/answer_values.h"
#include "messaging/records.h"
#include "rpc/answer.h"
#include "rpc/error_recorder.h"

namespace com::zemo::mirl {

struct FileToSend;

/// An answer, and to whom.
struct Reply {
  proto::Answer& answer;  // may be moved from
  std::int64_t uid;
  std::shared_ptr<common::ErrorRecorder> recorder;  // for what cannot be read of an otherwise good answer
};

/// Reads one field after the other into the results: Answers("uids", Maybe{"onlines"}).
template <class... Keys>
auto Answers(Keys... keys) {
  return [=](const Reply& reply, auto&... results) { (ReadField(reply.answer, keys, results), ...); };
}

/// What an operation asks of the messaging service, and what becomes of the answer. MirlClient sends it, and sees to
/// it that whoever asked is told once:
///
///   Request<MaybeIds> GetFriends() { return {Ask("getfriends"), Answers("uids")}; }
///
///   client.Send(GetFriends(), [](const MaybeIds& friends, int errorCode) { ... });
///   const auto [errorCode, friends] = client.Wait(GetFriends());
///
/// With a failure come the results for that case. `read` fills them one by one, so that those before a field that
/// cannot be read arrive as well.
template <class... R>
struct Request {
  using Results = std::tuple<R...>;

  proto::Quest quest;
  std::function<void(const Reply& reply, R&... results)> read = nullptr;
  Results answered = {};          // with an answer that tells of a failure
  Results unsent = {};            // when nothing was sent
  Results waited = answered;      // the same for those who wait
  Results waitedUnsent = unsent;  //
  bool wholeForWaiters = false;   // who waits gets all results or none
  int refusal = 0;                // for arguments that are not worth sending: the code that tells so ...
  std::string complaint = {};     // ... and a line about it
  std::shared_ptr<const FileToSend> file = nullptr;  // that the quest asks a token for, see files.h
};

/// How results reach a callback.
template <class... R>
struct Delivery {
  using Callback = std::function<void(R... results, int errorCode)>;
  static void Call(const Callback& done, std::tuple<R...>& results, int errorCode) {
    std::apply([&](R&... each) { done(std::move(each)..., errorCode); }, results);
  }
};
/// A page of history comes in parts.
template <>
struct Delivery<std::optional<HistoryMessageResult>> {
  using Callback =
      std::function<void(int count, std::int64_t lastCursorId, std::int64_t beginMsec, std::int64_t endMsec,
                         std::optional<std::vector<HistoryMessage>> messages, int errorCode)>;
  static void Call(const Callback& done, std::tuple<std::optional<HistoryMessageResult>>& results, int errorCode) {
    auto& page = std::get<0>(results);
    if (!page) return done(0, 0, 0, 0, std::nullopt, errorCode);
    done(page->count, page->lastCursorId, page->beginMsec, page->endMsec, std::move(page->messages), errorCode);
  }
};

/// Makes a quest with those fields that have a value. One without a value is left out; for nil give core::Value().
inline proto::Quest Ask(std::string method,
                        std::initializer_list<std::pair<const char*, std::optional<core::Value>>> fields = {}) {
  proto::Quest quest(std::move(method));
  for (const auto& [key, value] : fields) {
    if (value) quest.Param(key, *value);
  }
  return quest;
}

using Ids = std::set<std::int64_t>;
using Types = std::set<std::uint8_t>;  // of messages
using MaybeIds = std::optional<Ids>;
using MaybeTypes = std::optional<Types>;
using MaybeText = std::optional<std::string>;

/// Writes a set as it travels.
template <class T>
core::Value ListOf(const std::set<T>& set) {
  return core::List(set.begin(), set.end());
}
/// Returns nil when there is none.
template <class T>
core::Value ListOrNil(const std::optional<std::set<T>>& set) {
  return set ? ListOf(*set) : core::Value();
}
inline core::Value TextOrNil(const MaybeText& text) {
  return text ? core::Value(*text) : core::Value();
}
/// Leaves a field out when there is none.
template <class T>
std::optional<core::Value> IfAny(const std::optional<std::set<T>>& set) {
  return set ? std::optional(ListOf(*set)) : std::nullopt;
}
inline std::optional<core::Value> IfAny(const MaybeText& text) {
  return text ? std::optional<core::Value>(*text) : std::nullopt;
}
/// Leaves a field out for an empty text as well.
inline std::optional<core::Value> UnlessEmpty(const MaybeText& text) {
  return text && !text->empty() ? std::optional<core::Value>(*text) : std::nullopt;
}

}  // namespace com::zemo::mirl
