#include "engine/files/cipher.h"

#include <openssl/evp.h>

#include <limits>
#include <memory>
#include <stdexcept>

namespace engine {
namespace {

constexpr std::size_t kKey = 32, kBlock = 16;

std::string Run(bool encrypt, std::string_view key, std::string_view bytes) {
  if (key.size() != kKey) throw std::runtime_error("a cipher key must have 32 bytes");
  if (bytes.size() > std::numeric_limits<int>::max() - kBlock) throw std::runtime_error("too long for the cipher");
  const std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)> context(EVP_CIPHER_CTX_new(),
                                                                                &EVP_CIPHER_CTX_free);
  std::string result(bytes.size() + kBlock, '\0');
  const auto raw = [](const char* data) { return reinterpret_cast<const unsigned char*>(data); };
  const auto out = reinterpret_cast<unsigned char*>(result.data());
  int size = 0, last = 0;
  if (!context ||
      EVP_CipherInit_ex(context.get(), EVP_aes_256_ecb(), nullptr, raw(key.data()), nullptr, encrypt) != 1 ||
      EVP_CipherUpdate(context.get(), out, &size, raw(bytes.data()), static_cast<int>(bytes.size())) != 1 ||
      EVP_CipherFinal_ex(context.get(), out + size, &last) != 1) {
    throw std::runtime_error(encrypt ? "encryption failed" : "the bytes were not enciphered with this key");
  }
  result.resize(static_cast<std::size_t>(size + last));
  return result;
}

}  // namespace

std::string EncryptBlocks(std::string_view key, std::string_view bytes) {
  return Run(true, key, bytes);
}

std::string DecryptBlocks(std::string_view key, std::string_view bytes) {
  return Run(false, key, bytes);
}

}  // namespace engine
