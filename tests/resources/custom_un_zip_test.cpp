/*
 * Writes small zip archives into a temporary folder and checks what importing, extracting and
 * copying make of them, damaged archives, names that lead out of the target and a full disk
 * included. The fixture opens a script store in that folder, which an import needs; Zip writes an
 * archive, Import drives it to its end, and the tests compare the store and the folder with what
 * went in. Copies report into a Told, which is read once they have ended.
 */
#include "resources/updates/custom_un_zip.h"

#include <signal.h>
#include <sys/resource.h>
#include <zip.h>

#include <fstream>
#include <thread>

#include "engine/files/file.h"
#include "engine/files/zip_reader.h"
#include "resources/file_system_path.h"
#include "resources/updates/thread_copy_file.h"
#include "resources/updates/update_trial.h"
#include "tests/support/world.h"

namespace Game::Common {
namespace {

using enum EFileSysType;
using Entries = std::vector<std::pair<std::string, std::string>>;  // a name that ends with a slash is a folder

// Script archives name their entries by the decimal hash of the script's name, so an entry written
// as HashOf("GameStart") is read back with GetData("GameStart").
std::string HashOf(const std::string& name) {
  return std::to_string(FileSystem::GetHashCode(name));
}

class Archives : public support::World {
 protected:
  Archives() {
    engine::Application::SetDataPath(folder_.path());
    FileSystemPath::InitPath(folder_ / "", EPkgType::Full);
    FileSystem::Init(FileSystemPath::scriptPath, SCRIPT);
  }
  ~Archives() override { FileSystem::CloseAll(); }

  // Each call truncates and rewrites the same path, so a new archive replaces the last one. The
  // zip source takes no copy of the bytes, and libzip reads them in zip_close, so the entries must
  // live until then.
  std::string Zip(const Entries& entries) {
    const std::string path = folder_ / "update.zip";
    zip_t* const archive = zip_open(path.c_str(), ZIP_CREATE | ZIP_TRUNCATE, nullptr);
    for (const auto& [name, bytes] : entries) {
      if (name.ends_with('/')) {
        zip_dir_add(archive, name.c_str(), 0);
      } else {
        zip_file_add(archive, name.c_str(), zip_source_buffer(archive, bytes.data(), bytes.size(), 0), 0);
        // Without compression a test can find a text in the archive's bytes and change it. The
        // file just added has the last index: with two entries it is 1.
        zip_set_file_compression(archive, static_cast<zip_uint64_t>(zip_get_num_entries(archive, 0)) - 1, ZIP_CM_STORE,
                                 0);
      }
    }
    EXPECT_EQ(zip_close(archive), 0);
    return path;
  }

  /// Imports as the owner of an import does, and says how it ended.
  static std::string Import(const std::string& path) {
    std::string end;
    CustomUnZip unzip;
    unzip.errorCallback = [&] { end = "error"; };
    unzip.finishCallback = [&](bool updated) { end = updated ? "updated" : "finished"; };
    unzip.ExcuteUnzip(path, "", SCRIPT);
    support::Await([&] {
      if (unzip.isError()) {
        unzip.OnError();
      } else if (unzip.unzipSuccess()) {
        EXPECT_EQ(unzip.progress(), 1);
        unzip.OnFinish(SCRIPT);
      }
      return !end.empty();
    });
    return end;
  }

  support::TemporaryFolder folder_;
  support::LogCapture log_;
};

TEST_F(Archives, AreImportedIntoAStore) {
  // The old list has 30 characters and the new one 13, so writing over it without truncation would
  // leave a tail behind.
  const std::string old = folder_ / "compatiblescriptlist.txt";
  std::ofstream(old) << "a longer list than the new one";
  EXPECT_EQ(Import(Zip({{"folder/", ""},
                        {HashOf("GameStart"), "print()"},
                        {HashOf("State/StateLogin"), ""},
                        {"filelist.txt", "version:9.9.9"},
                        {"compatiblelist.txt", "version:1.0.1"},
                        {"compatiblescriptlist.txt", "version:1.0.2"}})),
            "updated");
  FileSystem::Init(FileSystemPath::scriptPath, SCRIPT);
  EXPECT_EQ(FileSystem::GetData("GameStart", SCRIPT), "print()");
  EXPECT_EQ(FileSystem::GetData("State/StateLogin", SCRIPT), "");
  EXPECT_EQ(FileSystem::GetFileList(SCRIPT).size(), 2u);
  EXPECT_EQ(engine::ReadFile(folder_ / "compatiblelist.txt"), "version:1.0.1");
  EXPECT_EQ(engine::ReadFile(old), "version:1.0.2");
  EXPECT_FALSE(std::filesystem::exists(folder_ / "filelist.txt"));

  // This script alone ends as "finished", whereas an archive with GameStart alone ends as
  // "updated" in a test below.
  EXPECT_EQ(Import(Zip({{HashOf("Update/UpdatePanel"), "panel"}})), "finished");
}

TEST_F(Archives, ThatCannotBeTakenWholeAreErrors) {
  EXPECT_EQ(Import(folder_ / "missing.zip"), "error");
  EXPECT_EQ(Import(Zip({{HashOf("GameStart"), "whole"}, {".DS_Store", "a stray file"}})), "error");
  // One changed letter makes the second entry disagree with the CRC kept in the archive. The first
  // entry is whole, yet it must not reach the store either.
  const std::string path = Zip({{HashOf("GameStart"), "whole"}, {HashOf("State"), "print('the bytes')"}});
  std::string bytes = *engine::ReadFile(path);
  bytes[bytes.find("the bytes")] = 'T';
  engine::ReplaceFile(path, bytes);
  EXPECT_EQ(Import(path), "error");
  EXPECT_EQ(FileSystem::GetData("GameStart", SCRIPT), std::nullopt);
  FileSystem::CloseAll();
  EXPECT_EQ(Import(Zip({{HashOf("GameStart"), "nowhere to go"}})), "error");
}

TEST_F(Archives, ThatDoNotFitOnTheDiskChangeNothing) {
  EXPECT_EQ(Import(Zip({{HashOf("GameStart"), "old"}})), "updated");
  const std::string path = Zip({{HashOf("GameStart"), "new"}, {HashOf("Large"), std::string(100'000, 'x')}});
  rlimit before;
  ::getrlimit(RLIMIT_FSIZE, &before);
  // Lowering the soft limit alone allows raising it again afterwards. Writing a file past 50,000
  // bytes then fails, as the entry of 100,000 must, but the kernel also sends SIGXFSZ, which would
  // end the process if it were not ignored. The limit holds for the whole process, so it is put
  // back before anything is checked.
  const rlimit full{50'000, before.rlim_max};
  const auto handler = ::signal(SIGXFSZ, SIG_IGN);
  ::setrlimit(RLIMIT_FSIZE, &full);
  const std::string end = Import(path);
  ::setrlimit(RLIMIT_FSIZE, &before);
  ::signal(SIGXFSZ, handler);
  EXPECT_EQ(end, "error");
  EXPECT_EQ(FileSystem::GetData("GameStart", SCRIPT), "old");
  FileSystem::Init(FileSystemPath::scriptPath, SCRIPT);
  EXPECT_EQ(FileSystem::GetData("GameStart", SCRIPT), "old");
  EXPECT_EQ(Import(path), "updated");  // with room again
  EXPECT_EQ(FileSystem::GetData("GameStart", SCRIPT), "new");
}

TEST_F(Archives, AreExtractedIntoTheirFolderOnly) {
  // Seen from "to", both of the first names lead to "outside" in the parent folder. A backslash
  // counts as a separator, while "..d" merely begins with dots and is an ordinary name. Writing
  // "..d" must not disturb the entry "..d.temp" that came before it.
  CustomUnZip::SynchroUnzip(Zip({{"../outside", "no"},
                                 {"a/../../outside", "no"},
                                 {"empty/", ""},
                                 {"a\\b/c.txt", "inside"},
                                 {"..d.temp", "own"},
                                 {"..d", "fine"}}),
                            folder_ / "to");
  EXPECT_FALSE(std::filesystem::exists(folder_ / "outside"));
  EXPECT_TRUE(std::filesystem::is_directory(folder_ / "to/empty"));
  EXPECT_EQ(engine::ReadFile(folder_ / "to/a/b/c.txt"), "inside");
  EXPECT_EQ(engine::ReadFile(folder_ / "to/..d"), "fine");
  EXPECT_EQ(engine::ReadFile(folder_ / "to/..d.temp"), "own");

  const std::string path = Zip({{"..d", "newer"}});
  std::string bytes = *engine::ReadFile(path);
  bytes[bytes.find("newer")] = 'N';
  engine::ReplaceFile(path, bytes);
  EXPECT_ANY_THROW(CustomUnZip::SynchroUnzip(path, folder_ / "to"));
  EXPECT_EQ(engine::ReadFile(folder_ / "to/..d"), "fine");
}

/// What a copy told, on whatever thread.
struct Told {
  std::atomic<int> pieces = 0;
  std::atomic<float> share = 0;
  // Not atomic: it is written before ended is set and read after ended was seen, which puts the
  // two in order.
  std::string error;
  std::atomic<bool> ended = false;

  auto Progress() {
    return [this](float value) {
      share = value;
      ++pieces;
    };
  }
  auto End() {
    return [this] { ended = true; };
  }
  auto Error() {
    return [this](const std::string& reason) {
      error = reason;
      ended = true;
    };
  }
};

TEST_F(Archives, AndFilesAreCopiedPieceByPiece) {
  const std::string large(9 << 20, 'x');
  std::ofstream(folder_ / "large") << large;
  std::ofstream(folder_ / "empty") << "";
  const std::string zip = Zip({{"Config/version.txt", "1.2.3"}});
  ThreadCopyFile copy;
  // Runs one copy to its end and returns what is at the target, which is removed first so that an
  // earlier case cannot pass for a result. Finding an empty error succeeds in any text, so the
  // check after it tells whether there was an error at all.
  const auto run = [&](auto start, int pieces, const std::string& error) {
    Told told;
    std::filesystem::remove(folder_ / "to");
    start(folder_ / "to", told);
    FramesUntil([&] { return told.ended.load(); });
    EXPECT_EQ(told.pieces, pieces);
    EXPECT_NE(told.error.find(error), told.error.npos) << told.error;
    EXPECT_EQ(told.error.empty(), error.empty()) << told.error;
    EXPECT_EQ(copy.Progress(), -1);
    return engine::ReadFile(folder_ / "to");
  };
  const auto copyFile = [&](const std::string& from) {
    return [&, from](const std::string& to, Told& told) {
      copy.CopyFile(folder_ / from, to, told.Progress(), told.End(), told.Error());
    };
  };
  const auto copyEntry = [&](const std::string& name) {
    return [&, name](const std::string& to, Told& told) {
      copy.AsyncCopyFileFromZip(zip, name, to, told.Progress(), told.End(), told.Error());
    };
  };
  // The 9 MiB file is reported in three pieces here and in two by the standalone copy below; an
  // empty file ends without a piece.
  EXPECT_EQ(run(copyFile("large"), 3, ""), large);
  EXPECT_EQ(run(copyFile("empty"), 0, ""), "");
  EXPECT_EQ(run(copyFile("missing"), 0, "missing not exist."), std::nullopt);
  EXPECT_EQ(run(copyFile(""), 0, "directory"), std::nullopt);
  EXPECT_EQ(run(copyEntry("Config/version.txt"), 1, ""), "1.2.3");
  EXPECT_EQ(run(copyEntry("Config/missing.txt"), 0, ""), std::nullopt);
  const auto standalone = [&](const std::string& to, Told& told) {
    const engine::Ptr<engine::Object> owner = &log_;  // such references belong to the main thread
    copy.CopyFileOnStandalone(
        folder_ / "large", to, [owner, tell = told.Progress()](float share) { tell(owner ? share : 0); },
        [owner, end = told.End()] { end(); }, told.Error());
  };
  EXPECT_EQ(run(standalone, 2, ""), large);
  copy.SyncCopyFileFromZip(zip, "Config/version.txt", folder_ / "version");
  EXPECT_EQ(engine::ReadFile(folder_ / "version"), "1.2.3");
}

TEST_F(Archives, AreRefusedForAnHourAfterTheyFailed) {
  engine::ReplaceFile(folder_ / "update_failed", "md5");
  // Zero hours is within the hour, minus two is past it, and plus two is a failure dated in the
  // future, which must not refuse the update until the clock has caught up.
  for (const auto& [hours, isRefused] : {std::pair(0, true), {-2, false}, {2, false}}) {  // clocks may be put back
    const auto then = std::filesystem::file_time_type::clock::now() + std::chrono::hours(hours);
    std::filesystem::last_write_time(folder_ / "update_failed", then);
    EXPECT_EQ(UpdateTrial::HasFailed("md5"), isRefused) << hours;
  }
}

}  // namespace
}  // namespace Game::Common
