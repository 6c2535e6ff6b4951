#include "script/host/module_source.h"

#include "engine/application.h"
#include "engine/file.h"

namespace script {

std::unique_ptr<ModuleSource> ModuleSource::current_ =
    std::make_unique<FolderModules>(std::string(GAME_FOLDER) + "/script");

std::optional<std::string> FolderModules::Read(const std::string& path) {
  if (!engine::StaysInFolder(path)) return std::nullopt;
  return engine::ReadFile(folder_ + "/" + path + ".lua");
}

}  // namespace script
