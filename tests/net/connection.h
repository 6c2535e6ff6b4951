#pragma once

#include <future>

#include "common/log/game_debug_log.h"
#include "engine/scene/graveyard.h"
#include "net/lua_serialization_worker.h"
#include "net/net_manager.h"
#include "net/proto/message_ids.h"
#include "tests/support/game_server.h"
#include "tests/support/world.h"

namespace Game::Common::Net {

/// What reaches the scripts, as they get it.
struct Scripts : ISerilization {
  struct Heard {
    int msgId;
    std::string body;
  };
  // Shared by all instances, because the dispatcher makes its own and a test has no hold of it.
  // Each test starts by emptying it.
  static inline std::vector<Heard> heard;

  void OnDataArrived(int msgId, std::string_view bytes) override { heard.push_back({msgId, std::string(bytes)}); }
  void OnDataArrived(int msgId, const ProtoMessage& message) override { heard.push_back({msgId, message.Encode()}); }
  ProtoMessage DeSerialize(std::string_view) const override { return {}; }
};

struct Connection : testing::Test {
  support::LogCapture log;
  support::GameServer server;
  NetManager& net = NetManager::GetInstance();

  // `net` is already there when this body runs, so the handler must be made later than the manager
  // itself.
  Connection() {
    Scripts::heard.clear();
    NetMessageDispatcher::makeScriptHandler = [] { return std::make_unique<Scripts>(); };
  }
  ~Connection() override {
    NetManager::DestroyInstance();
    engine::Graveyard::Clear();
    NetMessageDispatcher::makeScriptHandler = MakeLuaSerializationWorker;
    GameDebugLog::logTypeFlag = 29;
  }

  /// Ticks until the scripts have heard `count` messages.
  bool Hear(std::size_t count) {
    // Gives up after 5000 ticks, at least five seconds. More messages than asked for are a failure
    // too.
    for (int i = 0; i < 5000 && Scripts::heard.size() < count; ++i) {
      net.UpdateFrame(0);
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    return Scripts::heard.size() == count;
  }
  void Connect() {
    // Accept blocks until the client comes, so it needs another thread.
    auto accepted = std::async(std::launch::async, [&] { server.Accept(); });
    net.Connect("127.0.0.1", server.port());
    accepted.get();
    ASSERT_TRUE(Hear(1));
    EXPECT_EQ(Scripts::heard[0].msgId, PBProto::ID_NET_CONNECTED);
    // The notice of the connection is dropped, so that tests count from zero.
    Scripts::heard.clear();
  }
  static std::string Text(int i) { return "message " + std::to_string(i); }
};

}  // namespace Game::Common::Net
