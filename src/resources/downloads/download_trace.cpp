/*
 * Turns an analytics record into JSON text and hands it to the SDK with its event name.
 */
#include "resources/downloads/download_trace.h"

#include "platform/sdk_manager.h"
#include "rpc/json.h"

namespace Game::Common {

void Trace(const std::string& event, const core::Value& record) {
  SDKManager::Trace(event, com::zemo::common::Json::ToString(record));
}

}  // namespace Game::Common
