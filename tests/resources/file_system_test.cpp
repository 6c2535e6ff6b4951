/*
 * Checks the file stores on real files in a temporary folder: what survives closing and reopening,
 * which store answers first, how damage and misuse are reported, and whether threads can share
 * them. The fixture sets the paths, then opens the download, script and asset bundle stores; tests
 * fill them through Put and may call Open again midway. The last test stands apart and checks how
 * the expansion file's path is derived from the data path.
 */
#include "resources/file_system.h"

#include <fstream>
#include <thread>

#include "engine/files/file.h"
#include "resources/file_system_path.h"
#include "tests/support/world.h"

namespace Game::Common {
namespace {

using enum EFileSysType;

class Stores : public testing::Test {
 protected:
  // InitPath comes first because Open reads the paths it sets.
  Stores() {
    FileSystemPath::InitPath(folder_ / "", EPkgType::Full);
    Open();
  }
  ~Stores() override { FileSystem::CloseAll(); }

  // OLDRES is left closed on purpose of the misuse test, which needs a store that was not opened.
  static void Open() {
    EXPECT_EQ(FileSystem::Init(FileSystemPath::downloadPath, DOWNLOAD), 0);
    EXPECT_EQ(FileSystem::Init(FileSystemPath::scriptPath, SCRIPT), 0);
    EXPECT_EQ(FileSystem::Init(FileSystemPath::assetBundlePath, ASSETBUNDLE), 0);
  }
  // Static, so that the captureless lambda run by the writer threads can call it.
  static void Put(const std::string& name, std::string_view data, EFileSysType type) {
    EXPECT_EQ(FileSystem::PutData(FileSystem::GetHashCode(name), data, type), 0);
  }

  support::TemporaryFolder folder_;
  support::LogCapture log_;
};

// The second Put under the same name replaces the first, so the list holds two entries, not three.
// An empty entry reads back as "", which differs from the nullopt of a missing one. Opening again
// without closing must lose nothing.
TEST_F(Stores, LieInTheirFoldersAndKeepWhatTheyHold) {
  Put("State/StateLogin", "old", SCRIPT);
  Put("State/StateLogin", "new", SCRIPT);
  Put("empty", "", SCRIPT);
  EXPECT_EQ(FileSystem::Flush(SCRIPT), 0);
  Open();  // while they are open
  FileSystem::CloseAll();
  EXPECT_FALSE(FileSystem::IsExists("empty", SCRIPT));
  Open();
  EXPECT_EQ(FileSystem::GetData("State/StateLogin", SCRIPT), "new");
  EXPECT_EQ(FileSystem::GetData("empty", SCRIPT), "");
  EXPECT_EQ(FileSystem::GetData("missing", SCRIPT), std::nullopt);
  EXPECT_EQ(FileSystem::GetFileList(SCRIPT).size(), 2u);
  EXPECT_EQ(FileSystem::GetFileList(DOWNLOAD), std::vector<std::string>());
  for (const char* file : {"script/data", "script/index", "script/fragment", "oldres"}) {
    EXPECT_TRUE(std::filesystem::exists(folder_ / file)) << file;
  }
  FileSystem::CloseAll();
  // The path decides what is deleted: the type passed here is UPDATE, yet the script folder is
  // emptied.
  FileSystem::DeleteFile(FileSystemPath::scriptPath, UPDATE);
  EXPECT_TRUE(std::filesystem::is_empty(FileSystemPath::scriptPath));
}

// The loop runs from the store asked last to the one asked first, so each new copy hides the one
// before: DOWNLOAD, then ASSETBUNDLE, then SCRIPT.
TEST_F(Stores, AreAskedInOrder) {
  EXPECT_EQ(FileSystem::GetFileSysType("ui/panel"), INVALID);
  for (const EFileSysType type : {DOWNLOAD, ASSETBUNDLE, SCRIPT}) {
    Put("ui/panel", "bytes", type);
    EXPECT_EQ(FileSystem::GetFileSysType("ui/panel"), type);
  }
  EXPECT_TRUE(FileSystem::IsExists("ui/panel"));
}

TEST_F(Stores, FindInTheBackgroundWhatElseIsDamaged) {
  for (const char* name : {"first", "second", "third"}) Put(name, name, DOWNLOAD);
  FileSystem::CloseAll();
  std::string bytes = engine::ReadFile(folder_ / "download/data").value();
  // Overwrites one byte in place, turning "first" into "!irst"; lengths and offsets stay the same,
  // so the index still fits the data.
  for (const char* name : {"first", "third"}) bytes[bytes.find(name)] = '!';
  engine::ReplaceFile(folder_ / "download/data", bytes);
  Open();
  // Opening does not notice this damage; both entries are still listed until the background check
  // drops them.
  EXPECT_TRUE(FileSystem::IsExists("first", DOWNLOAD) && FileSystem::IsExists("third", DOWNLOAD));
  FileSystem::CheckDataLater(DOWNLOAD);
  EXPECT_TRUE(support::Within(
      10, [] { return !FileSystem::IsExists("first", DOWNLOAD) && !FileSystem::IsExists("third", DOWNLOAD); }));
  EXPECT_TRUE(FileSystem::IsExists("second", DOWNLOAD));
}

TEST_F(Stores, SayWhatTheyCannotDo) {
  // Absent data is refused with 1, unlike the empty string that the first test stores
  // successfully.
  EXPECT_EQ(FileSystem::PutData(1, {}, SCRIPT), 1);
  EXPECT_TRUE(log_.Has("FileSystem data is null type=1"));
  EXPECT_TRUE(FileSystem::GetFileList(SCRIPT).empty());
  EXPECT_NE(FileSystem::PutData(1, "bytes", OLDRES), 0);
  EXPECT_TRUE(log_.Has("FileSystem is not open type=4"));
  EXPECT_NE(FileSystem::Flush(OLDRES), 0);
  EXPECT_NE(FileSystem::PutData(1, "bytes", INVALID), 0);
  // The temporary stream closes at the end of the statement, leaving an ordinary file where Init
  // would need a folder.
  std::ofstream(folder_ / "file") << "no folder";
  EXPECT_NE(FileSystem::Init(folder_ / "file/", OLDRES), 0);
  EXPECT_TRUE(log_.Has("Init FileSys failed. rootPath:" + (folder_ / "file/") + ", type:OLDRES"));
}

TEST_F(Stores, ServeThreadsWhileTheyAreOpenedAgain) {
  const auto write = [](const std::string& name) {
    for (int i = 0; i < 300; ++i) {
      Put(name, name + std::string(static_cast<std::size_t>(i) * 10, 'x'), DOWNLOAD);
      EXPECT_EQ(i % 20 == 0 ? FileSystem::Flush(DOWNLOAD) : 0, 0);
    }
  };
  {
    // Both writers use the same store while the loop below reopens it 20 times. The jthreads join
    // at the end of this block, so the final check sees finished writes.
    const std::jthread writer(write, "downloaded"), importer(write, "imported");
    for (int i = 0; i < 2'000; ++i) {
      if (i % 100 == 0) Open();
      for (const char* name : {"downloaded", "imported"}) {
        const auto data = FileSystem::GetData(name, DOWNLOAD);
        // A name may have no data before its first Put, but whatever is found must belong to that
        // name.
        if (data && !data->starts_with(name)) ADD_FAILURE() << *data;
      }
    }
  }
  // The last round has i = 299: the 8 letters of "imported" plus 299 * 10 fillers.
  EXPECT_EQ(FileSystem::GetData("imported", DOWNLOAD)->size(), 8u + 2'990);
}

// For a data path of /t/data/<identifier>/files, the expansion file is expected under
// /t/obb/<identifier>/. The expected root is made canonical because the temporary folder may be
// reached through a link.
TEST(FileSystemPath, ExpansionFileLiesNextToTheData) {
  const support::TemporaryFolder folder;
  const support::LogCapture log;
  const std::string identifier = engine::Application::identifier;
  engine::Application::SetDataPath(folder / "data/" + identifier + "/files");
  FileSystemPath::InitObbPath();
  const std::string code = FileSystemPath::GetVersionCode();
  const std::string root = std::filesystem::canonical(folder.path()).string();
  EXPECT_EQ(FileSystemPath::obbPath, root + "/obb/" + identifier + "/main." + code + "." + identifier + ".obb");
}

}  // namespace
}  // namespace Game::Common
