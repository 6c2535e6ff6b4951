/*
 * Chains byte transforms with Base64, so that results stay plain text, and undoes them in reverse
 * order: what was encrypted and then encoded is decoded and then decrypted. The key is read from
 * the package on each call; compression needs none.
 */
#include "common/files/encrypt_util.h"

#include "core/parse.h"
#include "core/utf8.h"
#include "engine/device/application.h"
#include "engine/files/base64.h"
#include "engine/files/cipher.h"
#include "engine/files/gzip.h"
#include "engine/files/packaged_file.h"

namespace Game::Common {
namespace {

std::string Key() {
  const std::string text = engine::ReadPackagedFile(engine::Application::packagePath + "/Config/textkey.txt");
  // Without the trim, a line break at the end of the key file would become part of the key.
  return std::string(core::Trim(text));
}

}  // namespace

std::string EncryptUtil::Encrypt(const std::string& str) {
  return engine::EncodeBase64(engine::EncryptBlocks(Key(), str));
}

std::string EncryptUtil::Decrypt(const std::string& str) {
  return core::RepairUtf8(engine::DecryptBlocks(Key(), engine::DecodeBase64(str)));
}

std::string EncryptUtil::CompressString(const std::string& str) {
  return engine::EncodeBase64(engine::Gzip(str));
}

std::string EncryptUtil::DecompressString(const std::string& str) {
  return core::RepairUtf8(engine::Gunzip(engine::DecodeBase64(str)));
}

}  // namespace Game::Common
