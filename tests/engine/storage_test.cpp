/*
 * Checks how data outlives the program: settings kept by kind, files replaced as a whole, paths
 * confined to a folder, secrets and the device id. The tests that write do so in a temporary
 * folder of their own, then read the files back, damage them or put obstacles in their place.
 * SettingsStore, ProtectedStorage and Device are reached through static calls, so a test has to
 * call Open or SetDataPath before anything else. Opening the same settings path again stands for
 * the next run of the program.
 */
#include <sys/stat.h>

#include <fstream>

#include "engine/device/device.h"
#include "engine/files/file.h"
#include "engine/files/protected_storage.h"
#include "engine/files/settings_store.h"
#include "tests/support/world.h"

namespace engine {
namespace {

TEST(SettingsStore, KeepsEachKindAcrossRuns) {
  const support::TemporaryFolder folder;
  SettingsStore::Open(folder / "settings");
  // The text holds what the line format itself uses: "=", line ends and "%". If "%" were not
  // escaped as well, "100%25" could come back as "100%".
  const std::string text = "=%\r\n100%25 \xe4\xb8\xad";
  SettingsStore::SetInt("LEVEL=1\n", -7);
  SettingsStore::SetFloat("volume", 0.1f);
  SettingsStore::SetText("name", text);
  SettingsStore::SetInt("gone", 1);
  SettingsStore::Delete("gone");
  SettingsStore::Save();
  SettingsStore::Open(folder / "settings");
  EXPECT_EQ(SettingsStore::GetInt("LEVEL=1\n"), -7);
  // Exact equality is meant. 0.1f has no finite binary form, so enough digits must be written to
  // give the same float again.
  EXPECT_EQ(SettingsStore::GetFloat("volume"), 0.1f);
  EXPECT_EQ(SettingsStore::GetText("name"), text);
  EXPECT_FALSE(SettingsStore::Has("gone"));
  // "name" holds a text, so asking for an integer gives the default passed in, not a conversion.
  EXPECT_EQ(SettingsStore::GetInt("name", 5), 5);
}

TEST(SettingsStore, IsSavedWithTheFrameOfAChangeButNotInEachFrame) {
  const support::TemporaryFolder folder;
  SettingsStore::Open(folder / "settings");
  // A line is the kind, the name and the value, as in "icoins=5". value_or covers the time before
  // the file exists.
  const auto isSaved = [&](const char* line) {
    return ReadFile(folder / "settings").value_or("").find(line) != std::string::npos;
  };
  SettingsStore::SetInt("coins", 5);
  Loop::Frame(0.01f);
  ASSERT_TRUE(support::Within(10, [&] { return isSaved("icoins=5"); }));
  // These 14 frames last 0.14 seconds together, too soon after the first save for another. Opening
  // the file again therefore drops 19 from memory and finds 5.
  for (int coins = 6; coins < 20; ++coins) {
    SettingsStore::SetInt("coins", coins);
    Loop::Frame(0.01f);
  }
  SettingsStore::Open(folder / "settings");  // waits for whatever is being written
  EXPECT_EQ(SettingsStore::GetInt("coins"), 5);
  SettingsStore::SetInt("coins", 20);
  // Each try lets a whole second of program time pass, so the pause between saves runs out. The
  // comma operator makes isSaved the result.
  EXPECT_TRUE(support::Within(10, [&] { return Loop::Frame(1), isSaved("icoins=20"); }));
}

TEST(SettingsStore, FallsBackToTheSaveBeforeADamagedOne) {
  const support::LogCapture log;
  const support::TemporaryFolder folder;
  const std::string file = folder / "settings";
  SettingsStore::Open(file);
  // Two saves are needed: the second moves coins=1 to ".before" and leaves coins=2 in the file.
  for (const int coins : {1, 2}) {
    SettingsStore::SetInt("coins", coins);
    SettingsStore::SetText("heroes", "Brannor\nSirelle");
    SettingsStore::Save();
  }
  // Both are kept in memory because each Save in expectCoins writes over the files.
  const std::string whole = ReadFile(file).value(), before = ReadFile(file + ".before").value();
  const auto expectCoins = [&](int coins, const std::string& damaged) {
    ReplaceFile(file + ".before", before);
    ReplaceFile(file, damaged);
    for (int start = 0; start < 2; ++start) {  // what the first one found stays, too
      SettingsStore::Open(file);
      EXPECT_EQ(SettingsStore::GetInt("coins"), coins) << damaged;
      EXPECT_EQ(SettingsStore::GetText("heroes"), "Brannor\nSirelle") << damaged;
      SettingsStore::SetInt("starts", start);
      SettingsStore::Save();
    }
  };
  expectCoins(2, whole);
  for (std::size_t i = 0; i < whole.size(); ++i) {
    std::string damaged = whole;
    // Flips one bit per byte, going through bits 0 to 6: for i = 9 it is 9 % 7 = 2, so the mask is
    // 4. No position in the file may go unnoticed.
    damaged[i] = static_cast<char>(damaged[i] ^ (1 << i % 7));
    expectCoins(1, damaged);
    // Cuts the file to its first i bytes, from empty up to one byte short.
    expectCoins(1, whole.substr(0, i));
  }
  ReplaceFile(file + ".next", whole);  // the program has ended just before this became the file
  std::filesystem::remove(file);
  // The copies left by the loop hold coins=1, so 2 can come only from ".next", which has to win
  // over ".before".
  SettingsStore::Open(file);
  EXPECT_EQ(SettingsStore::GetInt("coins"), 2);
}

TEST(SettingsStore, TakesWhatItCanReadWithoutACopy) {
  const support::LogCapture log;
  const support::TemporaryFolder folder;
  std::ofstream(folder / "settings") << "ia=1\nx\nib=12z\ntc=%4\nid=2";
  SettingsStore::Open(folder / "settings");
  EXPECT_EQ(SettingsStore::GetInt("a") + SettingsStore::GetInt("d"), 3);
  EXPECT_FALSE(SettingsStore::Has("b"));
  EXPECT_FALSE(SettingsStore::Has("c"));
  EXPECT_TRUE(log.Has("the file is damaged"));
  ReplaceFile(folder / "settings", std::string(500, 0));  // as a power cut may leave it
  SettingsStore::Open(folder / "settings");
  EXPECT_TRUE(log.Has("nothing can be read"));
  std::filesystem::remove(folder / "settings");
  std::filesystem::create_directory(folder / "settings");  // something that this user cannot read
  EXPECT_THROW(SettingsStore::Open(folder / "settings"), std::exception) << "the next save would replace it";
}

TEST(ReplaceFile, LeavesTheOldFileWhenItFails) {
  const support::TemporaryFolder folder;
  ReplaceFile(folder / "file", "old");
  std::filesystem::create_directory(folder / "file.temp");  // the temporary file cannot be made
  EXPECT_THROW(ReplaceFile(folder / "file", "new"), std::system_error);
  EXPECT_EQ(ReadFile(folder / "file"), "old");
  EXPECT_EQ(ReadFile(folder / "missing"), std::nullopt);
  std::filesystem::create_directory(folder / "folder");
  // A file cannot take the place of a folder, so this fails after the temporary file was made,
  // which must then be removed.
  EXPECT_THROW(ReplaceFile(folder / "folder", "new"), std::system_error);
  EXPECT_FALSE(std::filesystem::exists(folder / "folder.temp"));
  std::filesystem::remove(folder / "file.temp");
  // The exception from the callback has to reach the caller, with "old" still in place and not
  // "half".
  EXPECT_THROW(ReplaceFile(folder / "file", [](FileWriter& file) { file.Write("half"), throw std::bad_alloc(); }),
               std::bad_alloc);
  EXPECT_THROW(CopyFile(folder / "missing", folder / "file"), std::system_error);
  // Source and target are the same file, so it must not be emptied before it has been read.
  CopyFile(folder / "file", folder / "file", 2);
  EXPECT_EQ(ReadFile(folder / "file"), "old");
}

TEST(FlushFolderOf, TakesFoldersThatCannotBeFlushed) {
  // Folders in /proc do not support fsync. That is tolerated, while a folder that does not exist
  // is an error.
  EXPECT_NO_THROW(FlushFolderOf("/proc/version"));
  EXPECT_THROW(FlushFolderOf("/missing/file"), std::system_error);
}

TEST(FileWriter, GoesOnWhereItIsToldTo) {
  const support::TemporaryFolder folder;
  ReplaceFile(folder / "file", "0123456789");
  // The second argument is the offset to go on from, and what lay behind it is cut off: four old
  // bytes and two new ones remain.
  FileWriter(folder / "file", 4).Write("ab");
  EXPECT_EQ(ReadFile(folder / "file"), "0123ab");
  EXPECT_THROW(FileWriter(folder / "file", 7), std::system_error);  // no hole is left
  EXPECT_EQ(ReadFile(folder / "file"), "0123ab");
  FileWriter(folder / "new").Flush();
  EXPECT_EQ(ReadFile(folder / "new"), "");
}

TEST(PathInFolder, RefusesEveryWayOut) {
  const support::TemporaryFolder folder;
  std::filesystem::create_directories(folder / "data/in");
  std::filesystem::create_directory_symlink(folder.path(), folder / "data/out");
  // Relative paths start in "data". "..file" is a plain name and "../data" comes back in, so both
  // pass. "data2" merely shares the first letters, and "out" is a link that leads outside, so both
  // are refused.
  const std::pair<std::string, std::optional<std::string>> cases[] = {
      {"new/file", folder / "data/new/file"},
      {"in/../..file", folder / "data/..file"},
      {folder / "data/in/file", folder / "data/in/file"},
      {"../data", folder / "data"},
      {"..", std::nullopt},
      {"in/../../file", std::nullopt},
      {"/etc/hostname", std::nullopt},
      {folder / "data2", std::nullopt},
      {"out/file", std::nullopt},
  };
  for (const auto& [path, whole] : cases) EXPECT_EQ(PathInFolder(folder / "data", path), whole) << path;
  EXPECT_EQ(PathInFolder(folder / "data", std::string(300, 'x')), std::nullopt);  // no file has such a name
}

TEST(ProtectedStorage, HidesItsSecretsAndNoticesDamage) {
  const support::TemporaryFolder folder;
  Application::SetDataPath(folder.path());
  ProtectedStorage::Set("USER_PASS", "correct horse");
  // This name must not act as a path, and an empty secret must stay distinct from a missing one,
  // which gives nullopt.
  ProtectedStorage::Set("../other", "");
  EXPECT_EQ(ProtectedStorage::Get("USER_PASS"), "correct horse");
  EXPECT_EQ(ProtectedStorage::Get("../other"), "");
  EXPECT_EQ(ProtectedStorage::Get("none"), std::nullopt);
  for (const auto& entry : std::filesystem::recursive_directory_iterator(folder.path())) {
    if (!entry.is_regular_file()) continue;
    std::string bytes = *ReadFile(entry.path().string());
    EXPECT_EQ(bytes.find("horse"), bytes.npos) << entry.path();
    if (entry.path().extension() != ".secret") continue;
    // One changed bit at the end must make Get give nothing instead of an altered secret.
    bytes.back() = static_cast<char>(bytes.back() ^ 1);
    ReplaceFile(entry.path().string(), bytes);
  }
  EXPECT_EQ(ProtectedStorage::Get("USER_PASS"), std::nullopt);
  ProtectedStorage::Delete("USER_PASS");
  // Deleting what is already gone must do no harm.
  ProtectedStorage::Delete("USER_PASS");
}

TEST(Device, KeepsItsIdWithItsData) {
  const support::TemporaryFolder folder;
  Application::SetDataPath(folder.path());
  const std::string id = Device::uniqueId();
  EXPECT_EQ(id.size(), 32u);
  EXPECT_EQ(Device::uniqueId(), id);
  EXPECT_GT(Device::systemMemory(), 100);
}

}  // namespace
}  // namespace engine
