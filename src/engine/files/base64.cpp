#include "engine/files/base64.h"

#include <openssl/evp.h>

#include <stdexcept>

namespace engine {
namespace {

constexpr std::size_t kPart = 3 << 20;  // OpenSSL counts in int; whole groups of three bytes

unsigned char* Raw(char* bytes) {
  return reinterpret_cast<unsigned char*>(bytes);
}
const unsigned char* Raw(const char* bytes) {
  return reinterpret_cast<const unsigned char*>(bytes);
}

}  // namespace

std::string EncodeBase64(std::string_view bytes) {
  std::string text((bytes.size() + 2) / 3 * 4, '\0');
  for (std::size_t at = 0; at < bytes.size(); at += kPart) {
    const std::string_view piece = bytes.substr(at, kPart);
    EVP_EncodeBlock(Raw(text.data() + at / 3 * 4), Raw(piece.data()), static_cast<int>(piece.size()));
  }
  return text;
}

std::string DecodeBase64(std::string_view text) {
  constexpr std::string_view kAlphabet = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";
  const std::size_t padding = text.ends_with("==") ? 2 : text.ends_with('=') ? 1 : 0;
  if (text.size() % 4 != 0 || text.substr(0, text.size() - padding).find_first_not_of(kAlphabet) != text.npos) {
    throw std::invalid_argument("the text is not Base64");
  }
  std::string bytes(text.size() / 4 * 3, '\0');
  for (std::size_t at = 0; at < text.size(); at += kPart / 3 * 4) {
    const std::string_view piece = text.substr(at, kPart / 3 * 4);
    EVP_DecodeBlock(Raw(bytes.data() + at / 4 * 3), Raw(piece.data()), static_cast<int>(piece.size()));
  }
  bytes.erase(bytes.size() - padding);
  return bytes;
}

}  // namespace engine
