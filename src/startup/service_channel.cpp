#include "platform/java_proxy.h"
#include "platform/vell_settings.h"
#include "startup/service_manager.h"

/// For which channel the client was built, and where it runs.
namespace Game::Common {

std::string ServiceManager::GetChannelName() const {
  return VellSettings::ChannelName();
}

bool ServiceManager::IsGooglePCEnv() {
  if (isGooglePC_) return *isGooglePC_;
  const engine::JavaObject* const activity = JavaProxy::GetCurrentActivity();
  const auto* const packages = activity ? activity->Call("getPackageManager").object<engine::JavaObject>() : nullptr;
  if (!packages) return false;
  const core::Value answer = packages->Call("hasSystemFeature", {"com.google.android.play.feature.HPE_EXPERIENCE"});
  isGooglePC_ = answer.Exact<bool>().value_or(false);
  return *isGooglePC_;
}

int ServiceManager::GetMarketChannelIDByChannelName() {
  if (IsHuaWeiChannel()) return 3;
  if (IsJPChannel()) return 5;
  if (IsGooglePCEnv()) return 6;
  static constexpr std::pair<std::string_view, int> kIds[] = {{"gamemaster", 101}, {"bdj", 102},     {"bdj03", 103},
                                                              {"bdj04", 104},      {"cn_gdt", 1003}, {"cn_tap", 1002},
                                                              {"cn_byte", 1001},   {"vn", 9},        {"kr", 10}};
  for (const auto& [word, id] : kIds) {
    if (IsChannel(word)) return id;
  }
  return IsCnChannel() ? 1000 : 1;
}

}  // namespace Game::Common
