#include "platform/vell_settings.h"

#include <utility>

#include "engine/device/application.h"
#include "engine/files/file.h"
#include "engine/log.h"
#include "rpc/json.h"

namespace Game::Common {
namespace {

/// The defaults when the package has no such file, or when it holds something else.
VellSettings Load() {
  VellSettings settings;
  const auto text =
      engine::ReadFile(engine::Application::packagePath + "/Config/" + VellSettings::ASSET_NAME + ".json");
  if (!text) return settings;
  const bool read = engine::Guard("reading the application's settings", [&] {
    if (!core::FromValue(com::zemo::common::Json::Parse(*text), settings)) throw core::BadValue("they are no settings");
  });
  return read ? settings : VellSettings();
}

}  // namespace

VellSettings& VellSettings::Instance() {
  static VellSettings instance;
  static bool isRead = false;
  if (!std::exchange(isRead, true)) instance = Load();  // whoever hears that this fails asks for them, too
  return instance;
}

std::string VellSdkUtil::LkGameId() {
  const std::string& configured = larkspire::LkSettings::LkGameId;
  return configured == "gameid" ? kGameId : configured;
}

}  // namespace Game::Common
