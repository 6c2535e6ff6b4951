#include "platform/channel.h"
#include "startup/service_manager.h"

/// For which channel the client was built, and where it runs.
namespace Game::Common {

int ServiceManager::GetMarketChannelIDByChannelName() {
  if (IsHuaWeiChannel()) return 3;
  if (IsJPChannel()) return 5;
  if (IsGooglePCEnv()) return 6;
  static constexpr std::pair<std::string_view, int> kIds[] = {{"gamemaster", 101}, {"bdj", 102},     {"bdj03", 103},
                                                              {"bdj04", 104},      {"cn_gdt", 1003}, {"cn_tap", 1002},
                                                              {"cn_byte", 1001},   {"vn", 9},        {"kr", 10}};
  for (const auto& [word, id] : kIds) {
    if (Channel::Is(word)) return id;
  }
  return IsCnChannel() ? 1000 : 1;
}

}  // namespace Game::Common
