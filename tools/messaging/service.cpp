#include "tools/messaging/service.h"

#include "tools/messaging/methods.h"

namespace tools::messaging {

using com::zemo::proto::Answer;
using com::zemo::proto::Quest;

Service::Service(const Settings& settings)
    : settings_(settings),
      reports_{[this](Line& line, const Quest& quest) { Receive(line, quest); },
               [this](const Answer& answer) {
                 if (settings_.remembers) answered_.push_back(answer);
               },
               [this](Line& line) { hub_.LogOut(line); }},
      pinger_(context_),
      holder_(context_, Tcp::v4()),
      acceptor_(context_) {
  holder_.set_option(Tcp::socket::reuse_address(true));
  holder_.bind({boost::asio::ip::address_v4::loopback(), settings.port});
  port_ = holder_.local_endpoint().port();
  Open();
  if (settings.ping.count()) Ping();
  files_.emplace([this](const HttpServer::Request& request, HttpServer::Connection& to) {
    const auto file = With([&](Hub& hub) {
      const auto found = hub.files.find(request.target);
      return found == hub.files.end() ? std::nullopt : std::optional(found->second);
    });
    to.Answer(file ? 200 : 404, file.value_or(""));
  });
  hub_.fileGate = Endpoint();
  hub_.fileServer = files_->Address("");
  thread_ = std::thread([this] {
    const auto work = boost::asio::make_work_guard(context_);
    context_.run();
  });
}

Service::~Service() {
  files_.reset();  // its threads may wait for this one
  context_.stop();
  thread_.join();
}

void Service::Listen(bool listens) {
  With([&](Hub&) {
    acceptor_.close();
    if (listens) Open();
  });
}

void Service::Open() {
  acceptor_ = Tcp::acceptor(context_, holder_.local_endpoint());
  Accept();
}

void Service::Accept() {
  acceptor_.async_accept([this](boost::system::error_code error, Tcp::socket socket) {
    if (error) return;
    ++connects_;
    socket.set_option(Tcp::no_delay(true), error);
    std::make_shared<Line>(std::move(socket), reports_, settings_.patience)->Read();
    Accept();
  });
}

void Service::Ping() {
  pinger_.expires_after(settings_.ping);
  pinger_.async_wait([this](boost::system::error_code error) {
    if (error) return;
    for (const auto& [uid, user] : hub_.users) {
      if (user.line) user.line->Push(Quest("ping"));
    }
    Ping();
  });
}

void Service::Receive(Line& line, const Quest& quest) {
  if (settings_.remembers) asked_.push_back(quest);
  Reply reply;
  if (const auto found = prepared_.find(quest.Method()); found != prepared_.end()) {
    reply = found->second;
    if (--found->second.times == 0) prepared_.erase(found);
  }
  Answer answer(quest);
  if (reply.code) {
    answer.FillErrorInfo(reply.code, reply.text);
  } else if (reply.payload) {
    answer.payload = *reply.payload;
  } else {
    answer = Respond(hub_, line, quest);
  }
  if (quest.IsOneWay()) return;
  std::string frame = answer.Raw();
  if (reply.spoil) reply.spoil(frame);
  const auto send = [line = line.shared_from_this(), frame, hang = reply.hang] {
    line->Write(frame);
    if (hang) line->Hang();
  };
  if (!reply.delay.count()) return send();
  const auto timer = std::make_shared<boost::asio::steady_timer>(context_, reply.delay);
  timer->async_wait([timer, send](boost::system::error_code) { send(); });
}

void Service::Prepare(const std::string& method, Reply reply) {
  With([&](Hub&) { prepared_[method] = std::move(reply); });
}

std::vector<Quest> Service::Asked(const std::string& method) {
  return With([&](Hub&) {
    std::vector<Quest> asked;
    std::copy_if(asked_.begin(), asked_.end(), std::back_inserter(asked),
                 [&](const Quest& quest) { return quest.Method() == method; });
    return asked;
  });
}

std::vector<Answer> Service::Answered() {
  return With([&](Hub&) { return answered_; });
}

int Service::Connects() {
  return With([&](Hub&) { return connects_; });
}

}  // namespace tools::messaging
