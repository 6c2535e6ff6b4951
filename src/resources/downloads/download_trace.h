#pragma once

#include <string>

#include "core/record_value.h"

namespace Game::Common {

/// The names of the analytics events about downloads, and the kinds of what is downloaded.
struct DownLoadTraceEvent {
  static inline std::string DownLoadTraceDataEventStart = "download_res_start";
  static inline std::string DownLoadTraceDataEventEnd = "download_res_end";
  static inline std::string TypeUI = "ui", TypeScene = "scene", TypeModel = "model";
};
struct AssetNameTraceDataEvent {
  static inline std::string LoadFileListTraceDataEvent = "loadFileList";
  static inline std::string LoadResAlterNativeEvent = "loadRes_alternative";
};

/// The player begins to wait for a download.
struct DownLoadTraceDataStart {
  std::string resType, resName;
  float size = 0;  // kilobytes still to come

  static DownLoadTraceDataStart Of(std::string resType, std::string resName, std::uint64_t bytes) {
    return {std::move(resType), std::move(resName), static_cast<float>(bytes) / 1024};
  }
  static void Fields(auto& self, auto&& field) {
    field("resType", self.resType);
    field("resName", self.resName);
    field("size", self.size);
  }
};

/// The wait is over, or was given up.
struct DownLoadTraceDataEnd {
  std::string resType, resName;
  float size = 0;      // kilobytes that came
  float costTime = 0;  // seconds
  float speed = 0;     // kilobytes a second
  int state = 0;       // 1 when it finished
  int tryCount = 1;
  int cancelDownLoad = 0;  // 1 when the player cancelled

  static DownLoadTraceDataEnd Of(std::string resType, std::string resName, std::uint64_t bytes, float costTime,
                                 bool finished, bool cancelled) {
    const float size = static_cast<float>(bytes) / 1024;
    return {std::move(resType), std::move(resName), size, costTime, costTime > 0 ? size / costTime : 0, finished, 1,
            cancelled};
  }
  static void Fields(auto& self, auto&& field) {
    field("resType", self.resType);
    field("resName", self.resName);
    field("size", self.size);
    field("costTime", self.costTime);
    field("speed", self.speed);
    field("state", self.state);
    field("tryCount", self.tryCount);
    field("cancelDownLoad", self.cancelDownLoad);
  }
};

/// The address that files come from.
struct AssetNameTraceData {
  std::string assetName;

  static void Fields(auto& self, auto&& field) { field("assetName", self.assetName); }
};

/// Hands a record to the publisher's analytics, if they listen: Trace(event, core::ToValue(record)).
void Trace(const std::string& event, const core::Value& record);

}  // namespace Game::Common
