/*
 * Measures one wait for a model's assets and sends a trace event at its start and its end. Begin
 * gathers names and sizes and starts the clock; End reports the same figures with the seconds
 * passed, then resets, so a second End sends nothing.
 */
#include "entity/view/model_download.h"

#include "core/utf8.h"
#include "engine/clock.h"
#include "resources/downloads/down_utils.h"
#include "resources/downloads/download_trace.h"

namespace Game::Logic::Entity {

using Common::DownLoadTraceEvent;
using Common::DownUtils;

void ModelDownload::Begin(const std::vector<std::string>& assetPaths) {
  Forget();
  for (const std::string& path : assetPaths) {
    const std::string name = core::LowerCase(path);
    if (DownUtils::CheckIsInPack(name)) continue;
    // One asset that is not preloaded is enough to start a wait. Preloaded ones outside the pack
    // still add their name and size.
    isUnderWay_ |= !DownUtils::IsPreLoaded(name);
    names_ = names_.empty() ? name : names_ + name + ",";
    bytes_ += DownUtils::CacelNeedLoadSize(name);
  }
  if (!isUnderWay_) return;
  beginTime_ = engine::Clock::realTime();
  Common::Trace(DownLoadTraceEvent::DownLoadTraceDataEventStart,
                core::ToValue(Common::DownLoadTraceDataStart::Of(DownLoadTraceEvent::TypeModel, names_,
                                                                 static_cast<std::uint64_t>(bytes_))));
}

void ModelDownload::End() {
  if (!isUnderWay_) return;
  const float seconds = engine::Clock::realTime() - beginTime_;
  Common::Trace(DownLoadTraceEvent::DownLoadTraceDataEventEnd,
                core::ToValue(Common::DownLoadTraceDataEnd::Of(
                    DownLoadTraceEvent::TypeModel, names_, static_cast<std::uint64_t>(bytes_), seconds, true, false)));
  Forget();
}

}  // namespace Game::Logic::Entity
