#include "resources/store_modules.h"

#include "resources/file_system.h"
#include "resources/version_manager.h"
#include "script/host/module_source.h"

namespace Game::Common {
namespace {

class Modules final : public script::ModuleSource {
 public:
  bool Exists(const std::string& path) override { return FileSystem::IsExists(path, EFileSysType::SCRIPT); }
  std::optional<std::string> Read(const std::string& path) override {
    return FileSystem::GetData(path, FileSystem::FileSysType);
  }
  bool IsCompatible() override { return VersionManager::GetInstance().isCompatible(); }
};

}  // namespace

std::unique_ptr<script::ModuleSource> StoreModules() {
  return std::make_unique<Modules>();
}

}  // namespace Game::Common
