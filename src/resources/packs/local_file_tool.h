#pragma once

#include <cstdint>
#include <fstream>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "core/record_value.h"
#include "engine/type_name.h"

namespace TAsset {

/// Files of the build tools. Texts are UTF-8. Where nothing else is said, what fails throws std::system_error.
class LocalFileTool {
 public:
  static const std::string& sLocalPath();  // the data folder

  // JSON. Writing reports a failure in the log and returns false; the second one makes the file's folder.
  template <class T>
  static bool WriteTypeToJson(const std::string& path, const T& obj) {
    return WriteJson(path, core::ToValue(obj), "此类无法转换成json：" + std::string(engine::SimpleName<T>()) + ",");
  }
  static bool WriteJson(const std::string& path, const core::Value& jsonData) {
    return WriteJson(path, jsonData, "write json failed");
  }
  static void WriteJsonAutoDirectory(const std::string& path, const core::Value& jsonData);
  static core::Value ReadJson(const std::string& strPath);
  /// Throws core::BadValue for JSON of another kind.
  template <class T>
  static T ReadTypeFromJson(const std::string& strPath) {
    T obj{};
    if (!core::FromValue(ReadJson(strPath), obj)) throw core::BadValue(strPath + " holds something else");
    return obj;
  }

  /// Returns all files below a folder.
  static std::vector<std::string> GetFiles(const std::string& path);
  static std::string ReadBytes(const std::string& Path);
  static std::string ReadBin(const std::string& path) { return ReadBytes(path); }
  static std::optional<std::string> ReadText(const std::string& Path);  // nothing for an empty file
  /// Replaces the file by `length` bytes of the data; 0 means all of it.
  static void CreateFile(const std::string& filePath, std::string_view data, std::size_t offset, std::size_t length);
  static void WriteText(const std::string& path, std::string_view text);
  static void WriteBin(const std::string& path, std::string_view content) { WriteText(path, content); }
  static void WriteTextAutoDirectory(const std::string& path, std::string_view text);
  static void WriteBinAutoDirectory(const std::string& path, std::string_view content) {
    WriteTextAutoDirectory(path, content);
  }
  /// Writes the first bytes of the content into a file from `offset` on; the rest of the file stays.
  static void WriteBin(const std::string& path, std::string_view content, std::size_t offset, std::size_t length);

  /// Hides a text from a casual look, or shows it again.
  static std::string Scramble(std::string content);
  // From texts to bytes and to three octal digits for each byte, and back; scrambled if `encrypt` says so.
  static void ConvertTxtToBytes(const std::string& txtFilePath, const std::string& outBytesFilePath, bool encrypt);
  static std::string ConvertBytesToTxt(std::string content, bool encrypt) {
    return encrypt ? Scramble(std::move(content)) : content;
  }
  static void ConvertTxtToOctBytes(const std::string& txtFilePath, const std::string& outBytesFilePath, bool encrypt);
  /// Throws std::invalid_argument for what are no such digits.
  static std::string ConvertOctBytesToTxtBytes(std::string_view content, bool encrypt);
  static std::string ConvertOctBytesToBytes(std::string_view content, bool encrypt) {
    return ConvertOctBytesToTxtBytes(content, encrypt);
  }
  static std::string ConvertOctBytesToTxt(const std::string& srcBytesFilePath, bool encrypt) {
    return ConvertOctBytesToTxtBytes(ReadBytes(srcBytesFilePath), encrypt);
  }

  /// Makes the folder and opens the file for reading.
  static std::ifstream CreateFileOfPath(const std::string& fileName);
  /// Deletes the ".meta" file beside it as well.
  static void DeleteFileOrFolderWithMeta(bool isFile, const std::string& path);

 private:
  static bool WriteJson(const std::string& path, const core::Value& json, const std::string& failure);
};

/// Work on whole folders of the build tools.
class FolderTools {
 public:
  /// Copies what lies in a folder, over what is there. `extStr` is added to files without an extension if `addExt` says
  /// so. Throws std::invalid_argument, and touches nothing, when one folder lies in the other.
  static void CopyDirectory(const std::string& srcDir, const std::string& destDir, bool ClearDestDir, bool noManifest,
                            bool addExt, const std::string& extStr);
  /// Deletes them on all levels; the pattern may hold "*" and "?".
  static void DeleteFilesInFolder(const std::string& folder, const std::string& extpartten);
};

}  // namespace TAsset
