#pragma once

#include <string_view>

#include "platform/vell_settings.h"

namespace Game::Common {

/// For which channel the client was built, and where it runs.
struct Channel {
  static const std::string& Name() { return VellSettings::ChannelName(); }
  static bool Is(std::string_view name) { return Name() == name; }
  static bool IsChina() { return Name().starts_with("cn"); }
  /// Whether this is the publisher's player for computers: nobody holds it in the hand, and there is a mouse.
  static bool IsGooglePC();
};

}  // namespace Game::Common
