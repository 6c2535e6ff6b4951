#include "engine/files/digest.h"

#include <openssl/evp.h>

#include <stdexcept>

namespace engine {
namespace {

std::string Hex(std::string_view bytes, const char* digits) {
  std::string text;
  text.reserve(bytes.size() * 2);
  for (const char byte : bytes) {
    text += digits[byte >> 4 & 15];
    text += digits[byte & 15];
  }
  return text;
}

}  // namespace

std::string Md5(std::string_view bytes) {
  unsigned char digest[EVP_MAX_MD_SIZE];
  unsigned size = 0;
  if (EVP_Digest(bytes.data(), bytes.size(), digest, &size, EVP_md5(), nullptr) != 1) {
    throw std::runtime_error("MD5 is not available");
  }
  return {reinterpret_cast<char*>(digest), size};
}

std::string LowerHex(std::string_view bytes) {
  return Hex(bytes, "0123456789abcdef");
}
std::string UpperHex(std::string_view bytes) {
  return Hex(bytes, "0123456789ABCDEF");
}

}  // namespace engine
