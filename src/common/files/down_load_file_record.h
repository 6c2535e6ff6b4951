#pragma once

#include <string>
#include <string_view>

#include "common/log/mono_singleton.h"

namespace Game::Common {

/// What downloads and their traces report for testers, line by line, until the debug window writes it to files.
class DownLoadFileRecord : public MonoSingleton<DownLoadFileRecord> {
 public:
  std::string loadUIInfo, allDetailInfo, loadFailInfo;
  std::string loadTraceStartData, loadTraceEndData, loadErrorData, loadTraceDownLoadInfo;
  std::string checkPreLoadingInfo;
  std::string path;  // the folder of the last save

  void WirteDownLoadUIInfo(std::string_view info) { Append(loadUIInfo, info); }
  void WriteAllDownLoadInfo(std::string_view info) { Append(allDetailInfo, info); }
  void WriteLoadFailInfo(std::string_view info) { Append(loadFailInfo, info); }
  void WirteTraceStartData(std::string_view info) { Append(loadTraceStartData, info); }
  void WirteTraceEndData(std::string_view info) { Append(loadTraceEndData, info); }
  void WirteTraceErrorData(std::string_view info) { Append(loadErrorData, info); }
  void WirteTraceDownLoadInfo(std::string_view info) { Append(loadTraceDownLoadInfo, info); }
  void WirteCheckPreLoadingInfo(std::string_view info) { Append(checkPreLoadingInfo, info); }

  /// Adds each text to a file of its own in the data folder, named after the present second. Throws std::system_error.
  void Save();

 private:
  static void Append(std::string& buffer, std::string_view info) { buffer.append(info).append("\r\n"); }
};

}  // namespace Game::Common
