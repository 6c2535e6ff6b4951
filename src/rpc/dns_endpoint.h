#pragma once

#include <string>

namespace com::zemo {

/// A host name or address, and a port. Resolved each time somebody connects to it.
struct DnsEndpoint {
  std::string host;
  int port = 0;

  std::string Text() const { return host + ":" + std::to_string(port); }
};

}  // namespace com::zemo
