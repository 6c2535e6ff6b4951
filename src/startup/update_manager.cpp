#include "startup/update_manager.h"

#include "common/log/game_debug_log.h"
#include "core/parse.h"
#include "engine/device/application.h"
#include "engine/files/file.h"
#include "resources/assets/res_loader.h"

namespace Game::Common {
namespace {

/// A version that cannot be read must not keep the client from starting.
Version Read(const std::optional<std::string>& text, const char* name) {
  try {
    return text ? Version::Parse(*text) : Version();
  } catch (const std::exception& failure) {
    GameDebugLog::LogError(std::string(name) + " is unreadable, 1.0.0 is taken: " + failure.what());
    return {};
  }
}

std::string InPackage(const char* path) {
  return engine::Application::packagePath + "/" + path;
}

}  // namespace

Version UpdateManager::GetLocalVersion() const {
  return Read(engine::ReadFile(GetVersionFilePath()), "version.txt");
}
Version UpdateManager::GetLocalResVersion() const {
  return Read(engine::ReadFile(GetCompatibleResVersionFilePath()), "resversion.txt");
}
Version UpdateManager::GetPackageVersion() const {
  return Read(ResLoader::SyncReadBytesByPath(InPackage("Config/version.txt")), "Config/version.txt");
}

void UpdateManager::SaveVersionToSD(const Version& version) const {
  engine::ReplaceFile(GetVersionFilePath(), version.ToString() + "\n");
  GameDebugLog::Log("version:" + version.ToString());
}
void UpdateManager::SaveCompatibleResVersionToSD(const Version& version) const {
  engine::ReplaceFile(GetCompatibleResVersionFilePath(), version.ToString() + "\n");
  GameDebugLog::Log("resversion:" + version.ToString());
}

std::string UpdateManager::GetVersionFilePath() const {
  return engine::Application::dataPath() + "/version.txt";
}
std::string UpdateManager::GetCompatibleResVersionFilePath() const {
  return engine::Application::dataPath() + "/resversion.txt";
}

int UpdateManager::GetPkgType() {
  if (pkgType_ != 0) return pkgType_;
  if (const auto text = ResLoader::SyncReadBytesByPath(InPackage("Config/pkgtype.txt"))) {
    pkgType_ = core::ParseNumber<int>(*text);
  }
  return pkgType_;
}

}  // namespace Game::Common
