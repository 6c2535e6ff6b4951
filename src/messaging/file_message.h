#pragma once

#include <memory>

#include "core/value.h"
#include "messaging/records.h"
#include "rpc/error_recorder.h"

/// Messages of the types 40 to 50 are about files. Their body is {"url":..., "size":..., "surl":...}, their attributes
/// are {"mirl": {what the service's clients tell each other}, "custom": the sender's own}.
namespace com::zemo::mirl {

/// Reads a received file message: what is known of the file goes into its fileInfo, and only the sender's attributes
/// stay. What cannot be read is reported and costs no more than itself.
void BuildFileInfo(BaseMessage& message, const std::shared_ptr<common::ErrorRecorder>& recorder);

/// Returns the attributes of a file that is to be sent. The sender's may be an object as JSON, or any text.
std::string BuildFileAttrs(core::Map own, const std::string& userAttrs);

/// Puts a body where it belongs. Throws for nil.
void ReadBody(const core::Value& body, BaseMessage& message);

}  // namespace com::zemo::mirl
