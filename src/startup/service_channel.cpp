/*
 * Turns the channel's name and environment into the number of a MarketChannel, by taking the first
 * test that holds.
 */
#include "platform/channel.h"
#include "startup/service_manager.h"

/// For which channel the client was built, and where it runs.
namespace Game::Common {

int ServiceManager::GetMarketChannelIDByChannelName() {
  using enum MarketChannel;
  static constexpr std::pair<std::string_view, MarketChannel> kChannels[] = {
      {"gamemaster", GAMEMASTER},      {"bdj", BDJ},         {"bdj03", BDJ03}, {"bdj04", BDJ04}, {"cn_gdt", CN_GDT},
      {"cn_tap", CN_TAPTAP_LARKSPIRE}, {"cn_byte", CN_BYTE}, {"vn", VN},       {"kr", KR}};
  // Order decides: the table comes before the fallback, so "cn_gdt" gives CN_GDT even where
  // IsCnChannel also holds. What nothing matches gives LARKSPIRE.
  const auto find = [this] {
    if (IsHuaWeiChannel()) return HUAWEI;
    if (IsJPChannel()) return JP;
    if (IsGooglePCEnv()) return GOOGLE_PLAY_PC;
    for (const auto& [word, channel] : kChannels) {
      if (Channel::Is(word)) return channel;
    }
    return IsCnChannel() ? CN : LARKSPIRE;
  };
  return static_cast<int>(find());
}

}  // namespace Game::Common
