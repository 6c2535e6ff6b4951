#pragma once

#include "rpc/error_recorder.h"

/// Writes the failures of requests and messaging to the game's log, without addresses in players' logs. Any thread.
class ErrorRecorder final : public com::zemo::common::ErrorRecorder {
 public:
  void RecordError(const std::exception& exception) override;
  void RecordError(std::string_view message) override;
  void RecordError(std::string_view message, const std::exception& exception) override;

  /// Returns the line with "(address)" for each "host:port".
  static std::string WithoutAddresses(std::string_view line);
};
