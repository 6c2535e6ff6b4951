#pragma once

#include <string>
#include <string_view>

namespace engine {

/// AES with a key of 32 bytes, block by block (ECB) with PKCS #7 padding. Equal blocks stay equal and changes go
/// unnoticed: it only hides text from a casual look. Put secrets in ProtectedStorage.
/// Both throw std::runtime_error for a key of another length, and for bytes that were not encrypted with this key.
std::string EncryptBlocks(std::string_view key, std::string_view bytes);
std::string DecryptBlocks(std::string_view key, std::string_view bytes);

}  // namespace engine
