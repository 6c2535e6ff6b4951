#pragma once

#include <string>

namespace Game::Common {

/// Small edits of path texts.
class PathStringUtil {
 public:
  /// Returns the path with slashes for backslashes.
  static std::string FormatPath(std::string path);
  /// Returns all from the last `split` on; empty when there is none, or only as the first character.
  static std::string GetPathTail(const std::string& filePath, char split);
  /// Puts the new text in place of the extension with its dot, or of the name with its slash, wherever it occurs.
  static std::string ReplacePostfix(const std::string& texPath, const std::string& newPostfix = "");
  static std::string ReplaceFileName(const std::string& texPath, const std::string& newFileName = "");
};

}  // namespace Game::Common
