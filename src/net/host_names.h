#pragma once

#include <chrono>
#include <future>
#include <optional>
#include <string>

namespace Game::Common::Net {

enum class ADDRESSFAM { IPv4, IPv6 };

/// The first address of a host name. Blocks until the system answers, which can take 10 seconds and more. Throws
/// std::runtime_error when there is none.
std::string ResolveHost(const std::string& host);

/// Resolves a host on a thread of its own. Nobody waits for that thread, since the system's look-up cannot be
/// interrupted. Addresses such as "127.0.0.1" are done at once.
class HostLookUp {
 public:
  explicit HostLookUp(const std::string& host);

  /// Blocks until the answer is there or `patience` is over.
  bool IsDone(std::chrono::milliseconds patience = {}) const {
    return answer_.wait_for(patience) == std::future_status::ready;
  }
  /// Returns the address once IsDone. Throws what ResolveHost throws.
  const std::string& address() const { return answer_.get(); }

 private:
  std::shared_future<std::string> answer_;
};

/// An address of this device: the last one that is not 127.0.0.1, "0.0.0.0" when there is none; empty for IPv6 on a
/// system without it.
std::optional<std::string> DeviceAddress(ADDRESSFAM family);

}  // namespace Game::Common::Net
