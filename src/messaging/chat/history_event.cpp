/*
 * Reads a reply with chat history straight into one flat list of script values. ForScripts keeps
 * the page's quest and gives it a new reader, which grows the list for each row and has Write fill
 * the new places in order.
 */
#include "messaging/chat/history_event.h"

#include "messaging/history_rows.h"

namespace Game::Logic::Chat {

namespace mirl = com::zemo::mirl;
using core::Value;

namespace {

// Write fills seven of the eight places and the last stays nil. The reserve, the resize and the
// final count all rest on these two numbers.
constexpr std::size_t kHead = 5, kMessage = 8;  // values of the page, and of each message
constexpr std::size_t kReserved = 1024;  // messages that room is made for at once: millions may come that are none

Value TextOr(const std::optional<std::string>& text) {
  return text ? Value(*text) : Value();
}

/// Writes a message into places that hold nil. Texts go on as they are.
void Write(Value* places, const mirl::HistoryRow& row, const mirl::Reply& reply) {
  // Builds a value without destroying the one before it, which is why the places must hold nil:
  // anything that owns memory would leak.
  const auto write = [&places](auto&& value) { std::construct_at(places++, std::forward<decltype(value)>(value)); };
  write(row.toId);
  write(row.fromUid);
  write(row.messageType);
  write(row.messageId);
  const bool isPlain = row.body.isText() && (row.attrs.isText() || row.attrs.isNil());
  if (isPlain && !mirl::IsFile(row.messageType)) {
    write(std::move(row.body));
    write(std::move(row.attrs));
  } else {
    const mirl::HistoryMessage message = row.ToMessage(reply.recorder);
    write(TextOr(message.stringMessage));
    write(TextOr(message.attrs));
  }
  write(row.modifiedTime);
}

}  // namespace

mirl::Request<core::List> ForScripts(mirl::Page page, mirl::MessageCategory where, std::int64_t id) {
  return {std::move(page.quest), [=](const mirl::Reply& reply, core::List& result) {
            int count = 0;
            std::int64_t lastCursorId = 0, beginMsec = 0, endMsec = 0;
            mirl::Answers("num", "lastid", "begin", "end")(reply, count, lastCursorId, beginMsec, endMsec);
            // The 0 keeps the place of the number of messages, which is known after the rows are
            // read.
            core::List arguments{id, 0, lastCursorId, beginMsec, endMsec};
            arguments.reserve(kHead + kMessage * std::min(reply.answer.Want("msgs").list().size(), kReserved));
            mirl::EachRow(reply, where, id, [&](const mirl::HistoryRow& row) {
              // Growing may move the list, so the pointer for Write is taken anew after each
              // resize.
              arguments.resize(arguments.size() + kMessage);
              Write(&arguments[arguments.size() - kMessage], row, reply);
            });
            // Counted from what was written, not from the reply's own number: 29 values give (29 -
            // 5) / 8 = 3 messages.
            arguments[1] = static_cast<std::int32_t>((arguments.size() - kHead) / kMessage);
            result = std::move(arguments);
          }};
}

}  // namespace Game::Logic::Chat
