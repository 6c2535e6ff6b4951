#include <csignal>
#include <cstdio>

#include "core/parse.h"
#include "tools/messaging/service.h"

/// Lets players on this machine talk to each other until somebody stops it: messaging_service [PORT]
int main(int argc, char** argv) {
  sigset_t stops;
  sigemptyset(&stops);
  sigaddset(&stops, SIGINT);
  sigaddset(&stops, SIGTERM);
  pthread_sigmask(SIG_BLOCK, &stops, nullptr);  // the service's threads inherit it
  try {
    // Clients know the service by its port and complain about others.
    const tools::messaging::Service service({.port = core::ParseNumber<std::uint16_t>(argc > 1 ? argv[1] : "13321")});
    std::printf("players log in at %s with any token\n", service.Endpoint().c_str());
    std::fflush(stdout);
    int signal = 0;
    sigwait(&stops, &signal);
  } catch (const std::exception& failure) {
    std::fprintf(stderr, "%s\n", failure.what());
    return 1;
  }
}
