#pragma once

#include <string>
#include <string_view>

namespace engine {

/// AES with a key of 32 bytes, block by block (ECB) with PKCS #7 padding. Equal blocks stay equal and changes go
/// unnoticed: it keeps a stored text from being read in passing, not more. Secrets belong into ProtectedStorage.
/// Both throw std::runtime_error: for another length of the key, for bytes that were not made so, or with another key.
std::string EncryptBlocks(std::string_view key, std::string_view bytes);
std::string DecryptBlocks(std::string_view key, std::string_view bytes);

}  // namespace engine
