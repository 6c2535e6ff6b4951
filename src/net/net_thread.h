#pragma once

#include <boost/asio/executor_work_guard.hpp>
#include <boost/asio/io_context.hpp>
#include <thread>

#include "engine/log.h"

namespace Game::Common::Net {

/// The thread on which all sockets of the game server are served. Starts with the first one; joined when the program
/// ends.
class NetThread {
 public:
  static boost::asio::io_context& Context() {
    static NetThread instance;
    return instance.context_;
  }

 private:
  void Run() {
    while (!context_.stopped()) {
      try {
        context_.run();
      } catch (...) {
        engine::Log::Failure("serving the game server's sockets");
      }
    }
  }

  NetThread() : work_(context_.get_executor()), thread_([this] { Run(); }) {}
  ~NetThread() {
    context_.stop();
    thread_.join();
  }

  boost::asio::io_context context_;
  boost::asio::executor_work_guard<boost::asio::io_context::executor_type> work_;
  std::thread thread_;
};

}  // namespace Game::Common::Net
