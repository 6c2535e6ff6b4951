#include <csignal>
#include <cstdio>
#include <exception>

#include "resources/package_builder.h"
#include "tools/game_content.h"

namespace {

constexpr std::uint16_t kPort = 8400;

/// Leaves out every second archive, but not the list that says which archive needs which.
bool IsCarried(const std::string& archive) {
  static int count = 0;
  return archive == "assetbundles" || ++count % 2 == 0;
}

}  // namespace

/// Offers a packed game for download until somebody stops it: serve PACKAGE_FOLDER [SMALL_PACKAGE_FOLDER]. Into the
/// second folder it first puts a package that lacks half of the archives.
int main(int argc, char** argv) {
  if (argc != 2 && argc != 3) {
    std::fputs("usage: serve PACKAGE_FOLDER [SMALL_PACKAGE_FOLDER]\n", stderr);
    return 2;
  }
  sigset_t stops;
  sigemptyset(&stops);
  sigaddset(&stops, SIGINT);
  sigaddset(&stops, SIGTERM);
  pthread_sigmask(SIG_BLOCK, &stops, nullptr);  // the server's threads inherit it
  try {
    const tools::GameContent content(argv[1]);
    if (argc == 3) Game::Common::BuildSmallPackage(argv[1], argv[2], IsCarried);
    const tools::HttpServer server([&](const auto& request, auto& to) { content.Answer(request, to); }, kPort);
    std::printf("%zu archives at %s\n", content.archives().size(), server.Address("").c_str());
    std::fflush(stdout);
    int signal = 0;
    sigwait(&stops, &signal);
  } catch (const std::exception& failure) {
    std::fprintf(stderr, "%s\n", failure.what());
    return 1;
  }
}
