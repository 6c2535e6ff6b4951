#pragma once

#include <string_view>

#include "platform/vell_settings.h"

namespace Game::Common {

/// As the servers number them.
enum class MarketChannel : int {
  LARKSPIRE = 1,  // the publisher's own
  HUAWEI = 3,
  JP = 5,
  GOOGLE_PLAY_PC = 6,
  MICROCLIENTPC = 7,
  VN = 9,
  KR = 10,
  GAMEMASTER = 101,
  BDJ = 102,
  BDJ03 = 103,
  BDJ04 = 104,
  CN = 1000,
  CN_BYTE = 1001,
  CN_TAPTAP_LARKSPIRE = 1002,
  CN_GDT = 1003,
  WECHATMINI = 1101,
};
enum class OSPlatform : int { ANDROID = 1, IOS = 2, MICROCLIENT = 3, WECHATMINI = 5 };

/// For which channel the client was built, and where it runs.
struct Channel {
  static const std::string& Name() { return VellSettings::ChannelName(); }
  static bool Is(std::string_view name) { return Name() == name; }
  static bool IsChina() { return Name().starts_with("cn"); }
  /// Whether this is the publisher's player for computers: nobody holds it in the hand, and there is a mouse.
  static bool IsGooglePC();
};

}  // namespace Game::Common
