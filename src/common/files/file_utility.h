#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "core/bytes.h"

namespace Game::Common {

/// Work on the device's files and on the texts of paths. Backslashes count as slashes, results have slashes only.
/// Symbolic links are skipped; they are deleted with their folder, never followed. Any thread.
class FileUtility {
 public:
  /// Returns 0, and logs a line, for a file that cannot be read.
  static std::int64_t GetFileSize(const std::string& fileName);
  /// Returns the 32 upper-case hexadecimal digits of the MD5 digest; empty when there is no such file.
  static std::string GetMD5(const std::string& filePath);
  static std::string GetMD5(const core::Bytes& buffer, bool isPlaceholder = true);  // the flag means nothing

  // What fails is logged and gives false; the old file is still there then. Missing folders are made.
  static bool SafelyWriteFile(const std::string& path, std::string_view writeStr);
  static bool SafelyWriteBytesToFile(const std::string& path, std::string_view bytes);

  // The following throw std::filesystem::filesystem_error when something cannot be done.
  static void CreateDirectory(const std::string& path);
  /// Makes the folder of a file. Throws std::invalid_argument when the name has none.
  static void CreateDirWithFileName(const std::string& fileName);
  static void DeleteDirectory(const std::string& path);
  static void DeleteFile(const std::string& path);
  /// Empties the folder, or makes it.
  static void ClearDirectory(const std::string& dir);
  /// Copies all but ".meta" files and ".git" folders. Throws std::invalid_argument when the target lies in the source.
  static void CopyDirectory(const std::string& srcdir, const std::string& destdir);
  /// Returns the files whose name fits, of all levels; "*.*" fits every name.
  static std::vector<std::string> GetAllFiles(const std::string& path, const std::string& searchPatten = "*.*");
  /// Gives files with the i-th old extension the i-th new one, on all levels. A file that is in the way throws.
  static void RecursivelyChangeExtensions(const std::string& path, const std::vector<std::string>& originalExtensions,
                                          const std::vector<std::string>& newExtensions);

  static std::string GetFileName(const std::string& name);            // "b" of "a/b.tar.gz"
  static std::string GetFileNameWithSuffix(const std::string& name);  // "b.tar.gz"
  static std::string GetLowerFileName(const std::string& name);
  static std::string GetLowerFileNameWithSuffix(const std::string& name);
  static std::string GetDir(const std::string& name);  // with its slash; a bare name gets one
  static std::string GetExt(const std::string& name);  // in lower case, behind the last dot anywhere
  static std::string RemoveExt(const std::string& name);
  static std::string RemoveRedundantSlash(const std::string& path);
};

}  // namespace Game::Common
