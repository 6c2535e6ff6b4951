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

/// Texts go on as they are.
void Add(core::List& arguments, const mirl::HistoryRow& row, const mirl::Reply& reply) {
  Value text, attrs;
  const bool isPlain = row.body.isText() && (row.attrs.isText() || row.attrs.isNil());
  if (isPlain && !mirl::IsFile(row.messageType)) {
    text = std::move(row.body);
    attrs = std::move(row.attrs);
  } else {
    const mirl::HistoryMessage message = row.ToMessage(reply.recorder);
    text = TextOr(message.stringMessage);
    attrs = TextOr(message.attrs);
  }
  arguments.emplace_back(row.toId);
  arguments.emplace_back(row.fromUid);
  arguments.emplace_back(row.messageType);
  arguments.emplace_back(row.messageId);
  arguments.push_back(std::move(text));
  arguments.push_back(std::move(attrs));
  arguments.emplace_back(row.modifiedTime);
  arguments.emplace_back();
}

}  // namespace

mirl::Request<core::List> ForScripts(mirl::Page page, mirl::MessageCategory where, std::int64_t id) {
  return {std::move(page.quest), [=](const mirl::Reply& reply, core::List& result) {
            int count = 0;
            std::int64_t lastCursorId = 0, beginMsec = 0, endMsec = 0;
            mirl::Answers("num", "lastid", "begin", "end")(reply, count, lastCursorId, beginMsec, endMsec);
            core::List arguments{id, 0, lastCursorId, beginMsec, endMsec};
            arguments.reserve(kHead + kMessage * reply.answer.Want("msgs").list().size());
            mirl::EachRow(reply, where, id, [&](const mirl::HistoryRow& row) { Add(arguments, row, reply); });
            arguments[1] = static_cast<std::int32_t>((arguments.size() - kHead) / kMessage);
            result = std::move(arguments);
          }};
}

}  // namespace Game::Logic::Chat
