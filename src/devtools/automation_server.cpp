/*
 * Answers JSON-RPC requests from loopback TCP clients out of the game's own update loop. OnUpdate
 * polls the io_context, so the accept, read and write handlers run inside that call. Accept makes
 * a Connection, which reads one framed request after another and passes each to Answer, and Answer
 * replies through a Send function that holds the connection only weakly. Commands whose result
 * comes from the game server wait in waiting_ until OnGMReply finds a matching notice. Pending
 * handlers own their connection, while connections_ merely counts the live ones.
 */
#include "devtools/automation_server.h"

#include <boost/asio.hpp>
#include <deque>

#include "devtools/widget_tree.h"
#include "net/net_manager.h"
#include "net/proto/message_ids.h"
#include "net/proto/notice_messages.h"
#include "rpc/json.h"

namespace Game::Utility {

using boost::asio::ip::tcp;
using boost::system::error_code;
using com::zemo::common::Json;

namespace {

// The request limit is compared with the announced length before request_ is resized, so a large
// number in the head allocates nothing.
constexpr std::size_t kLongestRequest = 1 << 20, kMostUnsent = 16 << 20;  // bytes
constexpr std::size_t kMostWaiting = 64, kMostConnections = 16;

// The text is copied into the caller's buffer and that buffer is returned. Two calls in one
// expression therefore need two buffers, as "write" does with path and text.
const std::string& TextAt(const core::List& params, std::size_t index, std::string& text) {
  if (index >= params.size() || !params[index].isText()) throw std::invalid_argument("a text is missing in params");
  return text = params[index].text();
}

}  // namespace

// Keeps Asio out of the header. The acceptor is built on the context, so the context has to be
// declared first.
struct AutomationServer::Network {
  boost::asio::io_context context;
  tcp::acceptor acceptor{context};
};

/// Lives while the other side does, or an answer is on its way.
class AutomationServer::Connection : public std::enable_shared_from_this<Connection> {
 public:
  Connection(tcp::socket socket, AutomationServer& server) : socket_(std::move(socket)), server_(&server) {}

  // The handler runs once all four bytes are there or the read has failed. Its copy of self keeps
  // the connection alive meanwhile; when no handler holds one any more, the connection goes.
  void Read() {
    async_read(socket_, boost::asio::buffer(head_), [self = shared_from_this()](error_code error, std::size_t) {
      std::size_t size = 0;
      // Starts with the highest byte, which comes last: the head 2, 1, 0, 0 gives 1 << 8 | 2 =
      // 258.
      for (int i = 3; i >= 0; --i) size = size << 8 | self->head_[static_cast<std::size_t>(i)];
      if (error || size > kLongestRequest) return self->Close();
      self->request_.resize(size);
      self->ReadRequest();
    });
  }

  // A client that asks but does not read its answers is cut off here, before the queue outgrows
  // kMostUnsent.
  void Send(const std::string& text) {
    if (unsent_ + text.size() > kMostUnsent) return Close();
    std::string frame;
    for (int shift = 0; shift < 32; shift += 8) frame += static_cast<char>(text.size() >> shift);
    unsent_ += text.size();
    answers_.push_back(frame + text);
    // Starts a write only if none is running. Otherwise the handler in Write goes on with the next
    // answer, since two async_write calls on one socket must not overlap.
    if (answers_.size() == 1) Write();
  }

 private:
  void ReadRequest() {
    async_read(socket_, boost::asio::buffer(request_), [self = shared_from_this()](error_code error, std::size_t) {
      if (error || !self->server_) return self->Close();
      // A command may wait long for its notice. The weak pointer lets the connection end before
      // that, and the late answer is dropped.
      self->server_->Answer(self->request_, [to = std::weak_ptr(self)](const std::string& text) {
        if (const auto connection = to.lock()) connection->Send(text);
      });
      // Reads on only after Answer has returned, because the next read overwrites request_. It
      // does not wait for the reply, so replies can come in another order than the requests and
      // are told apart by their id.
      self->Read();
    });
  }
  void Write() {
    async_write(socket_, boost::asio::buffer(answers_.front()),
                [self = shared_from_this()](error_code error, std::size_t) {
                  if (error) return self->Close();
                  // Send counted the text without its four length bytes, so they are left out here
                  // too.
                  self->unsent_ -= self->answers_.front().size() - 4;
                  self->answers_.pop_front();
                  if (!self->answers_.empty()) self->Write();
                });
  }
  // Closing cancels the pending operations; their handlers then get an error and let go of the
  // connection.
  void Close() {
    error_code ignored;
    socket_.close(ignored);
  }

  tcp::socket socket_;
  engine::Ptr<AutomationServer> server_;
  // Asio reads into head_ and request_ after the starting call has returned, so both must be
  // members and not locals.
  std::array<std::uint8_t, 4> head_;
  std::string request_;
  std::deque<std::string> answers_;  // the first is being written
  std::size_t unsent_ = 0;           // bytes
};

// Defined here, where Network is complete, as the unique_ptr needs that to delete it.
AutomationServer::AutomationServer() = default;
AutomationServer::~AutomationServer() = default;

void AutomationServer::Init() {
  UITestSDKManager::GetInstance().InitUITestSDK();
  Common::Net::NetManager::GetInstance().Register<PBProto::GMCommand_S2C>(
      PBProto::ID_GM_COMMAND, engine::Bind<&AutomationServer::OnGMReply>(this));
  network_ = std::make_unique<Network>();
  engine::Guard("listening for test tools", [this] {
    const auto here = boost::asio::ip::address_v4::loopback();  // nobody else may play
    network_->acceptor.open(tcp::v4());
    network_->acceptor.set_option(tcp::acceptor::reuse_address(true));
    // Only the first attempt reports its error here. Port 0 then lets the system choose, and a
    // failure of that second bind throws.
    error_code taken;
    network_->acceptor.bind({here, wantedPort}, taken);
    if (taken) network_->acceptor.bind({here, 0});
    network_->acceptor.listen();
    engine::Log::Info("Test tools can play at port " + std::to_string(port()) + ".");
    Accept();
  });
}

// Needs network_, so it may be called only after Init. An acceptor that is not open gives an error
// and thus 0.
std::uint16_t AutomationServer::port() const {
  error_code error;
  const tcp::endpoint here = network_->acceptor.local_endpoint(error);
  return error ? 0 : here.port();
}

void AutomationServer::Accept() {
  network_->acceptor.async_accept([this](error_code error, tcp::socket socket) {
    if (error) return;
    // Drops ended connections first, so that the limit counts only those still alive.
    std::erase_if(connections_, [](const auto& each) { return each.expired(); });
    if (connections_.size() < kMostConnections) {  // others are closed at once
      const auto connection = std::make_shared<Connection>(std::move(socket), *this);
      connections_.push_back(connection);
      connection->Read();
    }
    // Each accept takes one client, so the handler has to ask again.
    Accept();
  });
}

void AutomationServer::OnUpdate() {
  // Runs the handlers that are ready and returns without waiting for more, so an idle socket does
  // not hold up the frame.
  if (network_) network_->context.poll();
}

void AutomationServer::Answer(const std::string& request, const Send& send) {
  // Stands outside the try so that the error reply can carry it. It stays nil if the request fails
  // before its id was read.
  core::Value id;
  try {
    const core::Map call = Json::ParseObject(request);
    if (const core::Value* const number = call.Find("id")) id = *number;
    const core::Value* const method = call.Find("method");
    const core::Value* const given = call.Find("params");
    const core::List params = given && !given->isNil() ? given->list() : core::List();
    std::string name = method && method->isText() ? std::string(method->text()) : "", path, text;
    CallBack callBack(send, request, name, "");
    if (name == "list") {
      callBack.call(WidgetTree::Describe());
    } else if (name == "read") {
      callBack.call(WidgetTree::WordsOf(TextAt(params, 0, path)));
    } else if (name == "write") {
      WidgetTree::Write(TextAt(params, 0, path), TextAt(params, 1, text));
      callBack.call(true);
    } else if (name == "click") {
      // Captures a copy, as the answer may be due after this method has returned.
      WidgetTree::Click(TextAt(params, 0, path), [callBack] { callBack.call(true); });
    } else if (name == "gm") {
      const auto& manager = UITestSDKManager::GetInstance();
      const std::string& function = TextAt(params, 0, text);
      // TextAt has thrown if there is no first element, so begin() + 1 is valid. ["additem", 7, 5]
      // calls "additem" with [7, 5]. A true result is answered with null at once; otherwise the
      // reply waits for the notice.
      if (manager.GM(function, core::List(params.begin() + 1, params.end()))) return callBack.call(nullptr);
      Wait(CallBack(send, request, name, manager.GetCallBackID(name)));
    } else {
      throw std::invalid_argument("there is no method \"" + name + "\"");
    }
  } catch (const std::exception& failure) {
    // Broken JSON, a missing text and an unknown method all end here with the same code; only the
    // message differs.
    const core::Map error{{"code", -32600}, {"message", failure.what()}};
    send(Json::ToString(core::Map{{"jsonrpc", "2.0"}, {"id", id}, {"error", error}}));
  }
}

void AutomationServer::Wait(CallBack callBack) {
  if (waiting_.size() == kMostWaiting) waiting_.pop_front();  // nobody will answer that one any more
  waiting_.push_back(std::move(callBack));
}

void AutomationServer::OnGMReply(int, const PBProto::GMCommand_S2C* message) {
  if (!message) return;
  const auto& manager = UITestSDKManager::GetInstance();
  // Goes through the whole list, so one notice answers every entry that it matches. erase()
  // already returns the next entry, hence the step forward only in the other branch.
  for (auto each = waiting_.begin(); each != waiting_.end();) {
    if (manager.IsCallBackIDMatched(each->method, each->id, *message)) {
      each->call(core::Map{{"err_code", message->err_code}, {"err_msg", message->err_msg}});
      each = waiting_.erase(each);
    } else {
      ++each;
    }
  }
}

}  // namespace Game::Utility
