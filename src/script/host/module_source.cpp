/*
 * Finds a module's text by its name, in a folder of loose files until Use puts another source in
 * place.
 */
#include "script/host/module_source.h"

#include "engine/files/file.h"
#include "resources/file_system.h"
#include "resources/updates/version_manager.h"

namespace script {

std::unique_ptr<ModuleSource> ModuleSource::current_ =
    std::make_unique<FolderModules>(std::string(GAME_FOLDER) + "/script");

using Game::Common::EFileSysType;
using Game::Common::FileSystem;
using Game::Common::VersionManager;

std::string ModuleSource::Preferred(const std::string& path) {
  const std::string variant = "Compatible/" + path;
  // The list is asked only in compatible mode; a listed "State/StateLogin" then becomes
  // "Compatible/State/StateLogin".
  return IsCompatible() && IsListedCompatible(variant) ? variant : path;
}

bool StoreModules::Exists(const std::string& path) {
  return FileSystem::IsExists(path, EFileSysType::SCRIPT);
}
std::optional<std::string> StoreModules::Read(const std::string& path) {
  return FileSystem::GetData(path, FileSystem::FileSysType);
}
bool StoreModules::IsCompatible() {
  // Without a version manager the answer is false, and GetInstance is not called.
  return VersionManager::HasInstance() && VersionManager::GetInstance().isCompatible();
}

std::optional<std::string> FolderModules::Read(const std::string& path) {
  const auto file = engine::PathInFolder(folder_, path + ".lua");
  // A name that PathInFolder gives no file for reads as nothing, so Exists denies it too.
  return file ? engine::ReadFile(*file) : std::nullopt;
}

}  // namespace script
