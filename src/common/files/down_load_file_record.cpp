/*
 * Writes the collected download reports out, one text file per buffer, with a folder and a time
 * prefix that are taken once per save. The buffers are only read, so a later save writes their
 * earlier lines again.
 */
#include "common/files/down_load_file_record.h"

#include <filesystem>

#include "core/date_time.h"
#include "engine/device/application.h"
#include "engine/files/file.h"

namespace Game::Common {

void DownLoadFileRecord::Save() {
  constexpr std::pair<std::string DownLoadFileRecord::*, const char*> kFiles[] = {
      {&DownLoadFileRecord::loadUIInfo, "ui_downLoad.txt"},
      {&DownLoadFileRecord::allDetailInfo, "all_downLoad.txt"},
      {&DownLoadFileRecord::loadFailInfo, "loadfail.txt"},
      {&DownLoadFileRecord::loadTraceStartData, "traceStart.txt"},
      {&DownLoadFileRecord::loadTraceEndData, "traceEnd.txt"},
      {&DownLoadFileRecord::loadErrorData, "traceError.txt"},
      {&DownLoadFileRecord::loadTraceDownLoadInfo, "DownloadPriority.txt"},
      {&DownLoadFileRecord::checkPreLoadingInfo, "CheckPreLoading.txt"},
  };
  path = engine::Application::dataPath();
  const std::string prefix = path + "//" + core::FormatTime(core::LocalNow(), "%Y%m%d 00%H%M%S");
  for (const auto& [buffer, name] : kFiles) {
    std::error_code missing;
    // A failed size query counts as length 0, for a new file; a second save within the same second
    // gets the length of the first one's text.
    const std::uintmax_t size = std::filesystem::file_size(prefix + name, missing);
    engine::FileWriter(prefix + name, missing ? 0 : size).Write(this->*buffer + "\n");
  }
}

}  // namespace Game::Common
