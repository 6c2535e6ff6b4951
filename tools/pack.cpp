#include <cstdio>
#include <exception>

#include "resources/package_builder.h"

/// Part of the build: pack GAME_FOLDER PACKAGE_FOLDER
int main(int argc, char** argv) {
  if (argc != 3) {
    std::fputs("usage: pack GAME_FOLDER PACKAGE_FOLDER\n", stderr);
    return 2;
  }
  try {
    Game::Common::BuildPackage(argv[1], argv[2]);
  } catch (const std::exception& failure) {
    std::fprintf(stderr, "%s\n", failure.what());
    return 1;
  }
}
