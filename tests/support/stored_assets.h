/*
 * Gives a test real stores on disk: the constructor opens four of them in a temporary folder, and
 * Install builds archives from texts and puts them in. ListOf describes the same archives from the
 * bytes that Install left in built, so it has to be called after Install. Paths, stores and
 * managers are static, so only one of these may live at a time.
 */
#pragma once

#include <fstream>
#include <map>
#include <set>
#include <string>
#include <vector>

#include "assets/archive_builder.h"
#include "common/log/singleton.h"
#include "engine/files/digest.h"
#include "resources/downloads/auto_load_manager.h"
#include "resources/file_system.h"
#include "resources/file_system_path.h"
#include "tests/support/world.h"

namespace support {

/// The stores of a client, in a folder of their own, with the archives that a test's texts become. Managers end with
/// them.
class StoredAssets {
 public:
  StoredAssets() {
    using namespace Game::Common;
    // Comes first, since the Init calls below read the static paths.
    FileSystemPath::InitPath(folder / "data/", EPkgType::Full);
    FileSystem::Init(FileSystemPath::scriptPath, EFileSysType::SCRIPT);
    FileSystem::Init(FileSystemPath::assetBundlePath, EFileSysType::ASSETBUNDLE);
    FileSystem::Init(FileSystemPath::downloadPath, EFileSysType::DOWNLOAD);
    FileSystem::Init(FileSystemPath::oldResPath, EFileSysType::OLDRES);
  }
  // Managers go before the stores they may still use; the folder is a member and is deleted only
  // after this body.
  ~StoredAssets() {
    Game::Common::AutoLoadManager::DestroyInstance();
    Game::Common::Singletons::DestroyAll();
    Game::Common::FileSystem::CloseAll();
  }

  /// Builds them and stores all but those that are missing.
  void Install(const std::map<std::string, std::string>& texts, const std::set<std::string>& missing = {}) {
    for (const auto& [name, text] : texts) {
      const std::filesystem::path file = folder / "assets/" + name + ".lua";
      std::filesystem::create_directories(file.parent_path());
      // The unnamed stream closes with this statement, so the file is complete when the archives
      // are built.
      std::ofstream(file) << text;
    }
    built = assets::BuildArchives(folder / "assets");
    // Stored even when archives are missing, so a client still knows where everything belongs.
    Store("asset_dependency", built.places, Game::Common::EFileSysType::SCRIPT);
    for (const auto& [name, bytes] : built.bytes) {
      if (!missing.contains(name)) Store(name, bytes, Game::Common::EFileSysType::ASSETBUNDLE);
    }
  }
  static void Store(const std::string& name, std::string_view bytes, Game::Common::EFileSysType type) {
    using Game::Common::FileSystem;
    ASSERT_EQ(FileSystem::PutData(FileSystem::GetHashCode(name), bytes, type), 0);
  }

  /// The server's list of these archives.
  std::string ListOf(const std::vector<std::string>& names) const {
    std::string list = "version:1.0.0\n";
    for (const std::string& name : names) {
      // Throws for a name that Install has not built.
      const std::string& bytes = built.bytes.at(name);
      list += name + "," + engine::LowerHex(engine::Md5(bytes)) + ",1," + std::to_string(bytes.size()) + "\n";
    }
    return list;
  }

  TemporaryFolder folder;
  assets::BuiltArchives built;
};

}  // namespace support
