/*
 * Turns host names and the device's own interfaces into numeric address text. ResolveHost blocks
 * on the system's look-up; HostLookUp wraps it in a packaged task, so its result or its exception
 * travels through answer_ to whoever holds a copy. DeviceAddress asks no name service and walks
 * the interface list instead.
 */
#include "net/host_names.h"

#include <arpa/inet.h>
#include <ifaddrs.h>
#include <netdb.h>
#include <sys/socket.h>
#include <unistd.h>

#include <memory>
#include <stdexcept>
#include <thread>

namespace Game::Common::Net {
namespace {

// When getnameinfo fails, the buffer keeps its initial empty string, and that is returned.
std::string Text(const sockaddr* address, socklen_t size) {
  char text[NI_MAXHOST] = "";
  getnameinfo(address, size, text, sizeof text, nullptr, 0, NI_NUMERICHOST);
  return text;
}

bool SupportsIPv6() {
  const int probe = socket(AF_INET6, SOCK_STREAM, 0);
  if (probe < 0) return false;
  close(probe);
  return true;
}

}  // namespace

std::string ResolveHost(const std::string& host) {
  addrinfo wanted{};
  // Naming one socket type keeps the answer from listing the same address once for each type.
  wanted.ai_socktype = SOCK_STREAM;
  addrinfo* found = nullptr;
  if (const int failure = getaddrinfo(host.c_str(), nullptr, &wanted, &found)) {
    throw std::runtime_error(host + ": " + gai_strerror(failure));
  }
  const std::unique_ptr<addrinfo, decltype(&freeaddrinfo)> answer(found, freeaddrinfo);
  return Text(answer->ai_addr, answer->ai_addrlen);
}

HostLookUp::HostLookUp(const std::string& host) {
  std::packaged_task<std::string()> lookUp([host] { return ResolveHost(host); });
  // The future has to be taken before the task is moved into the thread below.
  answer_ = lookUp.get_future().share();
  in6_addr ignored;
  const bool numeric =
      inet_pton(AF_INET, host.c_str(), &ignored) == 1 || inet_pton(AF_INET6, host.c_str(), &ignored) == 1;
  numeric ? lookUp() : std::thread(std::move(lookUp)).detach();
}

std::optional<std::string> DeviceAddress(ADDRESSFAM family) {
  if (family == ADDRESSFAM::IPv6 && !SupportsIPv6()) return std::nullopt;
  std::string result = "0.0.0.0";
  ifaddrs* found = nullptr;
  if (getifaddrs(&found) != 0) return result;
  const std::unique_ptr<ifaddrs, decltype(&freeifaddrs)> interfaces(found, freeifaddrs);
  const int wanted = family == ADDRESSFAM::IPv6 ? AF_INET6 : AF_INET;
  for (const ifaddrs* at = interfaces.get(); at; at = at->ifa_next) {
    // An interface without an address has a null ifa_addr.
    if (!at->ifa_addr || at->ifa_addr->sa_family != wanted) continue;
    const std::string text = Text(at->ifa_addr, wanted == AF_INET6 ? sizeof(sockaddr_in6) : sizeof(sockaddr_in));
    if (text != "127.0.0.1") result = text;
  }
  return result;
}

}  // namespace Game::Common::Net
