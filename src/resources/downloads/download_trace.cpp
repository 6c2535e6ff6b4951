#include "resources/downloads/download_trace.h"

#include "common/state/fps_statics.h"
#include "rpc/json.h"

namespace Game::Common {

void Trace(const std::string& event, const core::Value& record) {
  if (FPSStatics::traceEvent) FPSStatics::traceEvent(event, com::zemo::common::Json::ToString(record));
}

}  // namespace Game::Common
