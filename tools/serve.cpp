#include <algorithm>
#include <csignal>
#include <cstdio>
#include <optional>
#include <set>
#include <stdexcept>

#include "assets/archive.h"
#include "assets/manifest.h"
#include "resources/package_builder.h"
#include "tools/game_content.h"
#include "tools/messaging/service.h"

namespace {

// Where the sample game looks for its servers, and for other players.
constexpr std::uint16_t kPort = 8400, kTalkPort = 13321;

/// What a small package carries: scenes, the road on which the game begins, cameras, the shadows under heroes, panels
/// and films with all that they need. Figures, sounds and effects come later.
std::set<std::string> FirstNeeds(const tools::GameContent& content) {
  std::set<std::string> names{"assetbundles"};
  assets::Archive* const list = assets::Archive::Open(content.archives().at("assetbundles"));
  const auto* const manifest = list ? list->Load<assets::Manifest>("assetbundlemanifest") : nullptr;
  if (!manifest) throw std::runtime_error("the package does not say which archives need others");
  constexpr std::string_view kCarried[] = {"scene/", "scenes/", "camera/", "template/", "ui/panel/", "ui/video/"};
  for (const auto& [name, bytes] : content.archives()) {
    if (std::ranges::none_of(kCarried, [&](std::string_view folder) { return name.starts_with(folder); })) continue;
    names.insert(name);
    for (std::string& needed : manifest->AllDependencies(name)) names.insert(std::move(needed));
  }
  return names;
}

}  // namespace

/// Lets players on this machine talk to each other until somebody stops it: serve [PACKAGE_FOLDER
/// [SMALL_PACKAGE_FOLDER]]. It offers the packed game in the first folder for download, as it is now. Into the second
/// folder it first puts a package that lacks what players need later.
int main(int argc, char** argv) {
  if (argc > 3) {
    std::fputs("usage: serve [PACKAGE_FOLDER [SMALL_PACKAGE_FOLDER]]\n", stderr);
    return 2;
  }
  sigset_t stops;
  sigemptyset(&stops);
  sigaddset(&stops, SIGINT);
  sigaddset(&stops, SIGTERM);
  pthread_sigmask(SIG_BLOCK, &stops, nullptr);  // the server's threads inherit it
  try {
    std::optional<tools::GameContent> content;
    std::optional<tools::HttpServer> server;
    if (argc > 1) content.emplace(argv[1]);
    if (argc == 3) {
      const std::set<std::string> carried = FirstNeeds(*content);
      Game::Common::BuildSmallPackage(argv[1], argv[2],
                                      [&](const std::string& name) { return carried.contains(name); });
      std::printf("%s carries %zu of them\n", argv[2], carried.size());
    }
    if (content) {
      server.emplace([&](const auto& request, auto& to) { content->Answer(request, to); }, kPort);
      std::printf("%zu archives at %s\n", content->archives().size(), server->Address("").c_str());
    }
    const tools::messaging::Service service({.port = kTalkPort, .remembers = false});
    std::printf("players talk at %s\n", service.Endpoint().c_str());
    std::fflush(stdout);
    int signal = 0;
    sigwait(&stops, &signal);
  } catch (const std::exception& failure) {
    std::fprintf(stderr, "%s\n", failure.what());
    return 1;
  }
}
