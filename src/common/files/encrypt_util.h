#pragma once

#include <string>

namespace Game::Common {

/// Texts in a form that can be stored as a plain text file, and back. The cipher's key, 32 ASCII characters, is the
/// content of "Config/textkey.txt" in the package; it must stay the same as long as what was written is to be read.
/// Throws std::exception on any failure.
class EncryptUtil {
 public:
  static std::string Encrypt(const std::string& str);
  static std::string Decrypt(const std::string& str);

  static std::string CompressString(const std::string& str);
  static std::string DecompressString(const std::string& str);
};

}  // namespace Game::Common
