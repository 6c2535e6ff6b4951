#pragma once

#include "messaging/file_message.h"
#include "messaging/request.h"

namespace com::zemo::mirl {

/// Reads a number of an answer, quickly where it is one.
template <class T>
T ReadNumber(const core::Value& value) {
  const std::optional<T> number = value.Number<T>();
  return number ? *number : Convert<T>(value);
}

/// A message of the history as the service writes it, in this order.
struct HistoryRow {
  static constexpr std::size_t kSize = 8;

  std::int64_t cursorId, fromUid;
  std::uint8_t messageType;
  std::int64_t messageId;
  core::Value& body;  // what follows of the list may be moved from
  core::Value& attrs;
  std::int64_t modifiedTime;
  std::int64_t toId = 0;  // not written: the caller knows

  explicit HistoryRow(core::List& row)
      : cursorId(ReadNumber<std::int64_t>(At(row, 0))),
        fromUid(ReadNumber<std::int64_t>(row[1])),
        messageType(ReadNumber<std::uint8_t>(row[2])),
        messageId(ReadNumber<std::int64_t>(row[3])),
        body(row[5]),
        attrs(row[6]),
        modifiedTime(ReadNumber<std::int64_t>(row[7])) {}

  /// Replaces the codes of senders between peers: 1 is the user who asks, 2 the other.
  void NamePeers(std::int64_t self, std::int64_t peer) {
    if (fromUid != 1 && fromUid != 2) return;
    toId = fromUid == 1 ? peer : self;
    fromUid = fromUid == 1 ? self : peer;
  }

  HistoryMessage ToMessage(const std::shared_ptr<common::ErrorRecorder>& recorder) const;

 private:
  static core::Value& At(core::List& row, std::size_t place) {
    if (row.size() < kSize) throw core::BadValue("a message is incomplete");
    return row[place];
  }
};

/// Gives `take` each row that is to be shown. `target` is the peer, group or room.
template <class Take>
void EachRow(const Reply& reply, MessageCategory where, std::int64_t target, Take&& take) {
  for (core::Value& row : reply.answer.payload["msgs"].list()) {
    if (ReadValue<bool>(row.list().at(4))) continue;
    HistoryRow message(row.list());
    if (where == MessageCategory::P2PMessage) {
      message.NamePeers(reply.uid, target);
    } else {
      message.toId = target;
    }
    take(message);
  }
}

}  // namespace com::zemo::mirl
