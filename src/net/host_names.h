#pragma once

#include <optional>
#include <string>

namespace Game::Common::Net {

enum class ADDRESSFAM { IPv4, IPv6 };

/// The first address of a host name. Waits for the answer; throws std::runtime_error when there is none.
std::string ResolveHost(const std::string& host);

/// An address of this device: the last one that is not 127.0.0.1, "0.0.0.0" when there is none; nothing for IPv6 on a
/// system without it.
std::optional<std::string> DeviceAddress(ADDRESSFAM family);

}  // namespace Game::Common::Net
