/*
 * Moves frames over one socket without blocking. Read and Received take turns and pass finished
 * quests and answers to the reports; Write collects bytes that Flush sends, one batch at a time.
 * Each pending operation holds a shared pointer to the line, which keeps it alive until the
 * operation's handler has run.
 */
#include "tools/messaging/line.h"

namespace tools::messaging {

void Line::Read() {
  const std::size_t wanted = receiver_.requireLength - receiver_.offset;
  socket_.async_read_some(
      boost::asio::buffer(receiver_.buffer + receiver_.offset, wanted),
      [self = shared_from_this()](const Error& error, std::size_t count) { self->Received(error, count); });
}

void Line::Received(const Error& error, std::size_t count) {
  if (error) {
    unanswered_.clear();
    return reports_.ended(*this);
  }
  receiver_.offset += count;
  std::optional<Quest> quest;
  std::optional<Answer> answer;
  try {
    receiver_.Done(quest, answer);
  } catch (const std::exception&) {
    Break();  // whoever speaks like that is no client
  }
  if (answer) {
    unanswered_.erase(answer->SeqNum());
    reports_.answered(*answer);
  }
  // A hanging line drops new quests but reads on, to notice when the client goes.
  if (quest && !hanging_) reports_.asked(*this, *quest);
  Read();
}

void Line::Push(Quest quest) {
  const std::string frame = quest.Raw();
  Write(frame);
  if (quest.IsTwoWay()) Repeat(quest.SeqNum(), frame);
}

void Line::Repeat(std::uint32_t number, const std::string& frame) {
  auto& timer = unanswered_.try_emplace(number, socket_.get_executor()).first->second;
  timer.expires_after(patience_);
  timer.async_wait([self = shared_from_this(), number, frame](const Error& error) {
    // Erasing an entry cancels its timer, but a handler already queued still comes without an
    // error; the lookup stops that one.
    if (error || !self->unanswered_.contains(number)) return;
    self->Write(frame);
    self->Repeat(number, frame);
  });
}

void Line::Write(std::string_view bytes) {
  if (waiting_.size() > kMostWaiting) return Break();
  waiting_ += bytes;
  Flush();
}

void Line::Flush() {
  // The running write still uses this buffer; its handler clears it and calls Flush again for
  // whatever has gathered.
  if (!writing_.empty()) return;
  if (waiting_.empty()) {
    Error ignored;
    // Reached only with both buffers empty, so everything written goes out before the end.
    if (hanging_) socket_.shutdown(Socket::shutdown_send, ignored);
    return;
  }
  writing_.swap(waiting_);
  boost::asio::async_write(socket_, boost::asio::buffer(writing_),
                           [self = shared_from_this()](const Error& error, std::size_t) {
                             self->writing_.clear();
                             if (!error) self->Flush();
                           });
}

void Line::Hang() {
  hanging_ = true;
  unanswered_.clear();
  reports_.ended(*this);
  Flush();
}

void Line::Break() {
  Error ignored;
  // Lingering for zero seconds makes the close reset the connection and drop unsent bytes.
  socket_.set_option(boost::asio::socket_base::linger(true, 0), ignored);
  socket_.close(ignored);
}

}  // namespace tools::messaging
