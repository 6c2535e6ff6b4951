#pragma once

#include <gmock/gmock.h>

#include "messaging/mirl_client.h"
#include "messaging/mirl_control_center.h"
#include "messaging/mirl_quest_processor.h"
#include "messaging/operations.h"
#include "rpc/client_engine.h"
#include "rpc/json.h"
#include "tests/rpc/server.h"
#include "tests/support/world.h"
#include "tools/messaging/service.h"

namespace support {

using com::zemo::ClientEngine;
using com::zemo::common::Json;
using com::zemo::mirl::MirlClient;
using com::zemo::mirl::MirlConfig;
using com::zemo::mirl::MirlControlCenter;
using com::zemo::mirl::MirlQuestProcessor;
using tools::messaging::Hub;
using tools::messaging::Service;

/// Tests with real clients of a messaging service. All threads have ended when the fixture goes.
class Messaging : public World {
 protected:
  Messaging() {
    ClientEngine::Init();
    MirlConfig config;
    config.defaultErrorRecorder = recorder;
    config.regressiveStrategy.maxIntervalSeconds = 0;
    MirlControlCenter::Init(config);
  }
  ~Messaging() override { End(); }

  /// As the client does when it quits.
  static void End() {
    MirlControlCenter::Close();
    ClientEngine::Close();
    Frames(1);
  }

  std::shared_ptr<MirlClient> NewClient(std::int64_t uid, std::shared_ptr<MirlQuestProcessor> processor = nullptr,
                                        bool autoRelogin = false) const {
    return MirlClient::Create(service.Endpoint(), 1, uid, std::move(processor), autoRelogin);
  }
  std::shared_ptr<MirlClient> LogIn(std::int64_t uid, std::shared_ptr<MirlQuestProcessor> processor = nullptr,
                                    bool autoRelogin = false) const {
    auto client = NewClient(uid, std::move(processor), autoRelogin);
    bool ok = false;
    EXPECT_EQ(client->Login(ok, {"token"}), 0);
    EXPECT_TRUE(ok);
    return client;
  }

  const std::shared_ptr<Recorder> recorder = std::make_shared<Recorder>();
  Service service{{.ping = {}, .patience = std::chrono::hours(1)}};
};

}  // namespace support
