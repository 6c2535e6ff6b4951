#pragma once

#include <string>

#include "common/log/singleton.h"

namespace Game::Common {

/// Appends lines to files of the developers' test-log folder.
class WriteFile : public Singleton<WriteFile> {
 public:
  /// Writes into "GMTestLog" of the data folder. A name that leaves the folder is refused with a logged error.
  void WriteFileGS(const std::string& fileName, const std::string& info);
  void WriteFileText(const std::string& fileName, const std::string& info);
};

}  // namespace Game::Common
