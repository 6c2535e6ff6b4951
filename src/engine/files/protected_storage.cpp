/*
 * Stores each secret in a file of its own, encrypted with one key that they share. Set draws a
 * nonce, encrypts, and writes nonce, tag and hidden bytes in that order; Get takes them apart by
 * the same sizes and returns the secret when the tag fits. Both go through Run, which fetches the
 * key from its file each time.
 */
#include "engine/files/protected_storage.h"

#include <openssl/evp.h>
#include <openssl/rand.h>
#include <sys/stat.h>

#include <cstdio>
#include <filesystem>
#include <memory>
#include <stdexcept>

#include "engine/device/application.h"
#include "engine/files/digest.h"
#include "engine/files/file.h"

namespace engine {
namespace {

// In bytes: a secret of 8 is stored as 12 + 16 + 8 = 36.
constexpr std::size_t kKeySize = 32, kNonce = 12, kTag = 16;

std::string RandomBytes(std::size_t size) {
  std::string bytes(size, '\0');
  if (RAND_bytes(reinterpret_cast<unsigned char*>(bytes.data()), static_cast<int>(size)) != 1) {
    throw std::runtime_error("no random numbers for encryption");
  }
  return bytes;
}

std::string Folder() {
  const std::string folder = Application::dataPath() + "/protected";
  if (std::filesystem::create_directories(folder)) ::chmod(folder.c_str(), 0700);
  return folder;
}

/// Returns the key, made on first use. A phone keeps it in its key store; here it is a file that only this user may
/// read.
std::string Key() {
  const std::string path = Folder() + "/key";
  // A file of another length counts as no key: a new one replaces it, and secrets encrypted with
  // the old one can no longer be opened.
  if (auto key = ReadFile(path); key && key->size() == kKeySize) return *key;
  const std::string key = RandomBytes(kKeySize);
  ReplaceFile(path, key);
  ::chmod(path.c_str(), 0600);
  return key;
}

/// Names may hold anything, so a file is called by the hexadecimal form of the name.
std::string PathOf(std::string_view name) {
  return Folder() + "/" + LowerHex(name) + ".secret";
}

using Context = std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)>;

const unsigned char* Raw(std::string_view bytes) {
  return reinterpret_cast<const unsigned char*>(bytes.data());
}
unsigned char* Raw(std::string& bytes) {
  return reinterpret_cast<unsigned char*>(bytes.data());
}

/// AES-256 in Galois counter mode; the name is authenticated with the secret, so entries cannot be swapped.
bool Run(bool encrypt, std::string_view name, std::string_view nonce, std::string_view in, std::string& out,
         std::string& tag) {
  const Context context(EVP_CIPHER_CTX_new(), EVP_CIPHER_CTX_free);
  out.assign(in.size(), '\0');
  int size = 0;
  // The steps must keep this order: key and nonce, the expected tag when decrypting, the name
  // without any output, the data, the end. The final step compares the tag, so `out` may hold
  // unproven bytes when this returns false. Twelve bytes are GCM's default nonce length, hence no
  // call to set it.
  return EVP_CipherInit_ex(context.get(), EVP_aes_256_gcm(), nullptr, Raw(Key()), Raw(nonce), encrypt) == 1 &&
         (encrypt || EVP_CIPHER_CTX_ctrl(context.get(), EVP_CTRL_GCM_SET_TAG, kTag, tag.data()) == 1) &&
         EVP_CipherUpdate(context.get(), nullptr, &size, Raw(name), static_cast<int>(name.size())) == 1 &&
         EVP_CipherUpdate(context.get(), Raw(out), &size, Raw(in), static_cast<int>(in.size())) == 1 &&
         EVP_CipherFinal_ex(context.get(), Raw(out) + size, &size) == 1 &&
         (!encrypt || EVP_CIPHER_CTX_ctrl(context.get(), EVP_CTRL_GCM_GET_TAG, kTag, tag.data()) == 1);
}

}  // namespace

std::optional<std::string> ProtectedStorage::Get(std::string_view name) {
  const auto stored = ReadFile(PathOf(name));
  // Below 28 bytes, the substr calls would run past the end and throw.
  if (!stored || stored->size() < kNonce + kTag) return std::nullopt;
  const std::string_view all = *stored;
  std::string tag(all.substr(kNonce, kTag)), secret;
  if (!Run(false, name, all.substr(0, kNonce), all.substr(kNonce + kTag), secret, tag)) return std::nullopt;
  return secret;
}

void ProtectedStorage::Set(std::string_view name, std::string_view secret) {
  // Fresh for each call, since GCM loses its protection when a nonce comes twice under one key.
  const std::string nonce = RandomBytes(kNonce);
  // Run writes the tag through a bare pointer, so its room must be there before.
  std::string tag(kTag, '\0'), hidden;
  if (!Run(true, name, nonce, secret, hidden, tag)) throw std::runtime_error("encryption failed");
  ReplaceFile(PathOf(name), nonce + tag + hidden);
}

void ProtectedStorage::Delete(std::string_view name) {
  std::filesystem::remove(PathOf(name));
}

}  // namespace engine
