/*
 * Checks that texts survive encryption and compression, and that damaged input or an unusable key
 * makes the calls throw. The fixture points the global package path at a temporary folder and
 * writes the key file there, where the code under test reads it. Later steps replace or remove
 * that file between calls to change the key.
 */
#include <fstream>

#include "common/files/encrypt_util.h"
#include "engine/device/application.h"
#include "engine/files/base64.h"
#include "engine/files/cipher.h"
#include "engine/files/gzip.h"
#include "tests/support/world.h"

namespace Game::Common {
namespace {

class EncryptUtils : public testing::Test {
 protected:
  // The folder is declared before the saved path, so it already exists when its own path is
  // exchanged in here.
  EncryptUtils() : before(std::exchange(engine::Application::packagePath, folder.path())) {
    std::filesystem::create_directory(folder / "Config");
    SetKey("0123456789abcdef0123456789ABCDEF\n");
  }
  ~EncryptUtils() override { engine::Application::packagePath = before; }
  void SetKey(const std::string& key) { std::ofstream(folder / "Config/textkey.txt") << key; }

  support::TemporaryFolder folder;
  std::string before;
};

TEST_F(EncryptUtils, TextsComeBackAsTheyWere) {
  std::string large;
  for (int i = 0; i < 1'000'000; ++i) large += std::to_string(i * 7);
  // The explicit length 5 keeps the zero byte and the x behind it; without it the string would end
  // after its first character.
  for (const std::string& text : {std::string(), std::string(16, 'a'), std::string("\xe4\xb8\xad\0x", 5), large}) {
    EXPECT_TRUE(EncryptUtil::Decrypt(EncryptUtil::Encrypt(text)) == text);
    EXPECT_TRUE(EncryptUtil::DecompressString(EncryptUtil::CompressString(text)) == text);
  }
  EXPECT_LT(EncryptUtil::CompressString(large).size(), large.size());
  // As any other program that speaks the same cipher writes it.
  EXPECT_EQ(EncryptUtil::Encrypt("server list"), "X9fd4sFZW+CPO/OONGLVww==");
}

TEST_F(EncryptUtils, WhatWasNotWrittenSoIsRefused) {
  const std::string good = EncryptUtil::Encrypt("text"), packed = EncryptUtil::CompressString("text");
  for (const std::string& bad : {std::string("text"), std::string("dGV4dA=="), std::string("dGV4dA"), good + "\n",
                                 "=" + good.substr(1), std::string("\xff\xff\xff\xff"), std::string()}) {
    EXPECT_ANY_THROW(EncryptUtil::Decrypt(bad)) << bad;
    EXPECT_ANY_THROW(EncryptUtil::DecompressString(bad)) << bad;
  }
  // Without its last byte the gzip trailer is incomplete, which must be refused although the
  // packed text itself is whole.
  const std::string stream = engine::DecodeBase64(packed);
  EXPECT_ANY_THROW(engine::Gunzip(stream.substr(0, stream.size() - 1)));
  // The file is rewritten between two calls, so a key remembered from the first read would make
  // this expectation fail.
  SetKey("another key of thirty-two bytes!");
  EXPECT_ANY_THROW(EncryptUtil::Decrypt(good));
  SetKey("short");
  EXPECT_ANY_THROW(EncryptUtil::Encrypt("text"));
  std::filesystem::remove(folder / "Config/textkey.txt");
  EXPECT_ANY_THROW(EncryptUtil::Encrypt("text"));
}

}  // namespace
}  // namespace Game::Common
