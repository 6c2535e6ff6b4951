/*
 * Collects resource addresses by type in the controller's list, which the manager writes out as
 * JSON, replacing the file of an earlier save.
 */
#include "resources/downloads/small_apk_res_log.h"

#include "common/log/game_debug_log.h"
#include "core/record_value.h"
#include "engine/device/application.h"
#include "engine/files/file.h"
#include "rpc/json.h"

namespace Game::Common {

void SmallApkResLogController::AddSmallApkResLog(const std::string& type, const std::string& url) {
  auto log = std::ranges::find(logList, type, &SmallApkResLog::resType);
  // The first address of a type creates its entry. insert returns the new place, which stays valid
  // even if the vector had to move its contents.
  if (log == logList.end()) log = logList.insert(log, {type, {}});
  log->Add(url);
}

void SmallApkResLogManager::Save() {
  const std::string path = engine::Application::dataPath() + "/SmallApkLogRes.txt";
  core::Map recorded;
  recorded.Insert("logList", core::ToValue(SmallApkResLogController::GetInstance().logList));
  engine::ReplaceFile(path, com::zemo::common::Json::ToString(core::Value(std::move(recorded))));
  GameDebugLog::LogError("SmallApkLog文件地址:" + path);
}

}  // namespace Game::Common
