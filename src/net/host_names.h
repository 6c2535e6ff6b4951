#pragma once

#include <atomic>
#include <memory>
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

  bool isDone() const { return answer_->done; }
  /// Once it is done. Throws what ResolveHost throws.
  std::string address() const;

 private:
  struct Answer {
    std::atomic<bool> done = false;  // the others are written before
    std::string address, failure;
  };

  std::shared_ptr<Answer> answer_ = std::make_shared<Answer>();
};

/// An address of this device: the last one that is not 127.0.0.1, "0.0.0.0" when there is none; empty for IPv6 on a
/// system without it.
std::optional<std::string> DeviceAddress(ADDRESSFAM family);

}  // namespace Game::Common::Net
