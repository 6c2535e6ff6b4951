#include "messaging/chat/history_event.h"

#include "messaging/history_rows.h"

namespace Game::Logic::Chat {

namespace mirl = com::zemo::mirl;
using core::Value;

namespace {

constexpr std::size_t kHead = 5, kMessage = 8;  // values of the page, and of each message

Value TextOr(const std::optional<std::string>& text) {
  return text ? Value(*text) : Value();
}

/// Writes a message into places that hold nil. Texts go on as they are.
void Write(Value* places, const mirl::HistoryRow& row, const mirl::Reply& reply) {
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
            core::List arguments{id, 0, lastCursorId, beginMsec, endMsec};
            arguments.resize(kHead + kMessage * reply.answer.Want("msgs").list().size());
            std::int32_t shown = 0;
            mirl::EachRow(reply, where, id, [&](const mirl::HistoryRow& row) {
              Write(&arguments[kHead + kMessage * static_cast<std::size_t>(shown++)], row, reply);
            });
            arguments[1] = shown;
            arguments.resize(kHead + kMessage * static_cast<std::size_t>(shown));
            result = std::move(arguments);
          }};
}

}  // namespace Game::Logic::Chat
