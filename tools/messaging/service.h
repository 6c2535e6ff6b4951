#pragma once

#include <future>
#include <optional>
#include <thread>

#include "tools/http_server.h"
#include "tools/messaging/hub.h"
#include "tools/messaging/line.h"
#include "tools/messaging/reply.h"

namespace tools::messaging {

struct Settings {
  std::uint16_t port = 0;                     // 0 takes a free one
  std::chrono::milliseconds ping{20'000};     // between two pings to each client; 0 for none
  std::chrono::milliseconds patience{2'000};  // with a client that owes an answer, until it is asked again
  bool remembers = true;                      // what clients send: tests ask for it, players would fill the memory
};

/// A messaging service for tests and for players on one machine: it gives real clients what they ask for, and forgets
/// everything when it ends. What clients leave to a service it decides in the plainest way:
/// - Any token lets a user in, unless the user has one. A second login kicks the first one out. Projects do not matter.
/// - Anybody may change who is in a group. Members of groups and rooms stay members while they are away, and only they
///   speak and listen there.
/// - Messages are unread until their reader marks all as read, whether they were pushed or not. Who counts from a time
///   on gets all since then.
/// - Deleted messages stay in the history, with their flag set, and count nowhere else.
/// - A page of history that is asked for by a message begins with it. No message types mean all types.
/// - A token is good for one file. Files fit into one quest, see com::zemo::Config::maxPayloadSize.
/// - Translations are the text behind the language's name, speech is "..." to the service, and no check finds anything.
/// - All times are milliseconds since 1970. Maps by id have texts as keys.
class Service {
 public:
  explicit Service(const Settings& settings = {});
  Service(const Service&) = delete;
  ~Service();

  int port() const { return port_; }
  std::string Endpoint() const { return "127.0.0.1:" + std::to_string(port_); }

  /// Runs the action on the service's thread, and returns what it returns: the way to speak as the service or as
  /// somebody without a client, and to look at what is there.
  /// `service.With([](Hub& hub) { hub.users[7].line->Hang(); });`
  template <class Action>
  auto With(Action action) {
    using Result = std::invoke_result_t<Action, Hub&>;
    return boost::asio::dispatch(context_, std::packaged_task<Result()>([&] { return action(hub_); })).get();
  }

  /// Takes the place of what was prepared for the method before.
  void Prepare(const std::string& method, Reply reply);
  /// While it does not listen, connects are refused. Connections stay.
  void Listen(bool listens);

  // So far, as long as it remembers:
  /// What clients have asked with this method.
  std::vector<com::zemo::proto::Quest> Asked(const std::string& method);
  /// What they have answered to pushes.
  std::vector<com::zemo::proto::Answer> Answered();
  /// How often they have connected.
  int Connects();

 private:
  using Tcp = boost::asio::ip::tcp;

  void Open();
  void Accept();
  void Ping();
  void Receive(Line& line, const com::zemo::proto::Quest& quest);

  const Settings settings_;
  const Line::Reports reports_;
  boost::asio::io_context context_;
  Hub hub_;
  std::map<std::string, Reply> prepared_;
  std::vector<com::zemo::proto::Quest> asked_;
  std::vector<com::zemo::proto::Answer> answered_;
  int connects_ = 0;
  boost::asio::steady_timer pinger_;
  Tcp::socket holder_;  // keeps the port while nobody listens
  Tcp::acceptor acceptor_;
  int port_ = 0;
  std::thread thread_;
  std::optional<HttpServer> files_;
};

}  // namespace tools::messaging
