#include "core/encrypt_util.h"

#include "core/text.h"
#include "core/utf8.h"
#include "engine/application.h"
#include "engine/base64.h"
#include "engine/cipher.h"
#include "engine/gzip.h"
#include "engine/packaged_file.h"

namespace Game::Common {
namespace {

std::string Key() {
  const std::string text = engine::ReadPackagedFile(engine::Application::packagePath + "/Config/textkey.txt");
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
