#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "engine/object.h"
#include "net/serialization_worker.h"

namespace Game::Common::Net {

/// Writes a received body to a file, when the script that took it says where.
class BytesFileWriter : public engine::Object {
 public:
  static inline bool Enabled = false;   // bodies hold tokens: only scripts switch it on
  std::optional<std::string> filePath;  // below the data folder

  /// A failure is logged.
  void Write(std::string_view bytes) const;
};

/// Hands every message that host code does not handle to the script function "NetManager"."Handle"(id, address,
/// length), with a BytesFileWriter behind them while that is enabled. The address is valid during the call.
std::unique_ptr<ISerilization> MakeLuaSerializationWorker();

}  // namespace Game::Common::Net
