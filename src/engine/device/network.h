#pragma once

namespace engine {

/// The device's way into the internet.
class Network {
 public:
  enum class Reachability { None, MobileData, LocalNetwork };

  /// What a phone's system would report; a computer stays on its local network.
  static inline Reachability reachability = Reachability::LocalNetwork;
};

}  // namespace engine
