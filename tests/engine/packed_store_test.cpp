#include "engine/files/packed_store.h"

#include <signal.h>
#include <sys/mman.h>
#include <sys/resource.h>
#include <sys/stat.h>
#include <sys/wait.h>
#include <unistd.h>

#include <fstream>
#include <map>
#include <random>
#include <thread>

#include "engine/files/file.h"
#include "engine/files/packed_reader.h"
#include "tests/support/world.h"

namespace engine {
namespace {

PackedStore::Files FilesIn(const support::TemporaryFolder& folder) {
  return {folder / "data", folder / "index", folder / "fragment"};
}

/// In memory if possible: for tests that open a store a thousand times, or that kill it at work and not while it waits
/// for a busy disk. What the system has taken outlives a process either way.
std::filesystem::path Memory() {
  const std::filesystem::path memory = "/dev/shm";
  return exists(memory) ? memory : std::filesystem::temp_directory_path();
}

/// What a key holds in its nth version: such bytes say where they come from.
std::string Content(int key, unsigned version) {
  std::mt19937 random(static_cast<unsigned>(key) * 100'000 + version);
  std::string bytes(random() % 5'000, '\0');
  for (char& byte : bytes) byte = static_cast<char>(random());
  return std::to_string(version) + ":" + bytes;
}

TEST(PackedStore, KeepsWhatWasFlushed) {
  const support::TemporaryFolder folder;
  {
    PackedStore store(FilesIn(folder));
    EXPECT_TRUE(store.Keys().empty());
    store.Put(7, "");
    EXPECT_EQ(store.Get(7), "");  // from a file without a byte
    store.Put(-5, "old and longer");
    store.Flush();
    for (int i = 0; i < 2; ++i) {  // the file is shorter then
      store.Put(-5, "new");
      store.Flush();
    }
    store.Put(9, "lost");
    EXPECT_EQ(store.Get(9), "lost");
  }
  PackedStore store(FilesIn(folder));
  EXPECT_EQ(store.Get(-5), "new");
  EXPECT_EQ(store.Get(7), "");
  EXPECT_EQ(store.Get(9), std::nullopt);
  EXPECT_EQ(store.Find(9), std::nullopt);
  EXPECT_EQ(store.Keys(), (std::vector{-5, 7}));
}

TEST(PackedStore, UsesTheSpaceOfReplacedEntriesAgain) {
  const support::TemporaryFolder folder(Memory());
  std::mt19937 random(1);
  for (int start = 0; start < 4; ++start) {
    PackedStore store(FilesIn(folder));
    for (int i = 0; i < 1'000; ++i) {
      store.Put(static_cast<int>(random() % 50), std::string(random() % 10'000, 'x'));
      if (i % 20 == 0) store.Flush();
    }
    store.Flush();
  }
  EXPECT_LT(std::filesystem::file_size(folder / "data"), 1'000'000u);  // 20 million bytes were written
  EXPECT_LT(std::filesystem::file_size(folder / "fragment"), 100'000u);
}

TEST(PackedStore, NeverHandsOutAFlippedByte) {
  const support::TemporaryFolder folder(Memory());
  const support::LogCapture log;
  const std::map<int, std::string> entries{{1, "the first entry"}, {2, "replaced later"}, {-3, "a third one"}};
  {
    PackedStore store(FilesIn(folder));
    store.Put(2, "its old content");
    store.Flush();
    for (const auto& [key, bytes] : entries) store.Put(key, bytes);
    store.Flush();
  }
  for (const std::string name : {"data", "index", "fragment"}) {
    const std::string whole = ReadFile(folder / name).value();
    for (std::size_t i = 0; i < whole.size(); ++i) {
      std::string damaged = whole;
      damaged[i] = static_cast<char>(damaged[i] ^ (1 << i % 8));
      std::ofstream(folder / name, std::ios::binary) << damaged;
      PackedStore store(FilesIn(folder));
      int missing = 0;
      for (const auto& [key, bytes] : entries) {
        const auto found = store.Get(key);
        if (!found) ++missing;
        EXPECT_EQ(found.value_or(bytes), bytes) << name << " " << i;
      }
      EXPECT_LE(missing, name == "data" ? 1 : 0) << name << " " << i;
    }
    std::ofstream(folder / name, std::ios::binary) << whole;
  }
}

TEST(PackedStore, NeedsOnlyOneFileOfItsTable) {
  const support::TemporaryFolder folder;
  const support::LogCapture log;
  {
    PackedStore store(FilesIn(folder));
    for (unsigned version = 0; version < 4; ++version) {
      for (int key = 0; key < 300; ++key) store.Put(key, Content(key, version));
      store.Flush();
    }
  }
  std::mt19937 random(1);
  for (const std::string name : {"index", "fragment"}) {
    const std::string whole = ReadFile(folder / name).value();
    for (int damage = 0; damage < 20; ++damage) {
      std::string damaged = whole;
      if (damage == 0) damaged.clear();
      if (damage % 2 == 1) damaged.resize(random() % whole.size());
      if (damage % 2 == 0 && damage > 0) damaged.replace(random() % (whole.size() - 4096), 4096, 4096, '\0');  // a page
      std::ofstream(folder / name, std::ios::binary) << damaged;
      PackedStore store(FilesIn(folder));
      for (int key = 0; key < 300; ++key) ASSERT_EQ(store.Get(key), Content(key, 3)) << name << " " << damage;
      EXPECT_FALSE(store.damaged());
    }
  }
}

TEST(PackedStore, OpensWithFilesThatWereCutOff) {
  const support::TemporaryFolder folder(Memory());
  const support::LogCapture log;
  {
    PackedStore store(FilesIn(folder));
    for (unsigned version = 0; version < 4; ++version) {
      for (int key = 0; key < 3; ++key) store.Put(key, Content(key, version));
      store.Flush();
    }
  }
  const std::string table = ReadFile(folder / "fragment").value();
  for (std::size_t size = 0; size <= table.size(); ++size) {
    for (const char* name : {"index", "fragment"}) {
      std::ofstream(folder / name, std::ios::binary) << table.substr(0, size);
    }
    PackedStore store(FilesIn(folder));
    for (int key = 0; key < 3; ++key) {
      const std::string found = store.Get(key).value_or("");  // the space of the oldest versions was used again
      if (!found.empty()) {
        EXPECT_EQ(found, Content(key, static_cast<unsigned>(std::stoul(found)))) << size;
      }
    }
  }
  std::filesystem::resize_file(folder / "data", 10);
  PackedStore store(FilesIn(folder));
  EXPECT_TRUE(store.Keys().empty());  // known at once, not when somebody needs them
  EXPECT_EQ(store.Get(2), std::nullopt);
  store.Put(2, "again");
  store.Flush();
  EXPECT_EQ(PackedStore(FilesIn(folder)).Get(2), "again");
}

/// A read finds no bytes behind its memory, as when a failing disk cannot deliver them again.
TEST(PackedStore, OutlivesAFileThatIsCutWhileItIsOpen) {
  const support::TemporaryFolder folder;
  const support::LogCapture log;
  PackedStore store(FilesIn(folder));
  store.Put(1, std::string(100'000, 'x'));
  store.Put(2, "kept");
  EXPECT_TRUE(store.Get(1));
  std::filesystem::resize_file(folder / "data", 0);
  EXPECT_EQ(store.Get(1), std::nullopt);
  EXPECT_EQ(store.Find(1), std::nullopt);  // so that somebody fetches it anew
  EXPECT_TRUE(store.damaged());
  store.Put(1, "again");
  EXPECT_EQ(store.Get(1), "again");
}

TEST(PackedStore, ShowsWhatIsStagedTogetherOrNotAtAll) {
  const support::TemporaryFolder folder;
  {
    PackedStore store(FilesIn(folder));
    store.Put(1, "old");
    store.Stage(1, "new");
    store.Stage(2, "added");
    EXPECT_EQ(store.Get(1), "old");
    store.Flush();
  }
  {
    PackedStore store(FilesIn(folder));
    EXPECT_EQ(store.Keys(), std::vector{1});
    store.Stage(2, "added");
    EXPECT_THROW(store.Publish(2), std::runtime_error);  // the other one went with the earlier opening
    store.Publish(0);
    store.Stage(1, "new");
    store.Stage(2, "added");
    store.Publish(2);
    store.Flush();
  }
  PackedStore store(FilesIn(folder));
  EXPECT_EQ(store.Get(1), "new");
  EXPECT_EQ(store.Get(2), "added");
}

TEST(PackedStore, GivesDiskSpaceBack) {
  const support::TemporaryFolder folder;
  PackedStore store(FilesIn(folder));
  store.Put(1, std::string(5'000'000, 'x'));
  store.Flush();
  store.Put(1, "short");
  store.Flush();
  store.Put(1, "short");
  store.Flush();
  EXPECT_LT(std::filesystem::file_size(folder / "data"), 100u);
  store.Stage(2, std::string(5'000'000, 'x'));
  store.DropStaged();
  EXPECT_LT(std::filesystem::file_size(folder / "data"), 100u);

  store.Put(1, std::string(5'000'000, 'x'));
  store.Flush();
  store.Put(1, "short");  // lies behind the room of the long one
  store.Flush();
  struct stat facts;
  ASSERT_EQ(::stat((folder / "data").c_str(), &facts), 0);
  EXPECT_LT(facts.st_blocks * 512, 100'000);
  EXPECT_EQ(store.Get(1), "short");
}

TEST(PackedStore, ReadersWithoutPauseDoNotHoldUpAWriter) {
  const support::TemporaryFolder folder(Memory());
  PackedStore store(FilesIn(folder));
  store.Put(1, std::string(1 << 20, 'x'));
  std::atomic<bool> over = false;
  std::vector<std::jthread> readers;
  for (int i = 0; i < 4; ++i) {
    readers.emplace_back([&] {
      while (!over) store.Get(1);
    });
  }
  std::atomic<int> written = 0;
  const std::jthread writer([&] {
    while (!over && written < 100) store.Put(2, "small"), ++written;
  });
  EXPECT_TRUE(support::Within(30, [&] { return written == 100; })) << written;
  over = true;
}

TEST(PackedStore, GivesBackTheRoomOfWhatDoesNotFit) {
  const support::TemporaryFolder folder;
  PackedStore store(FilesIn(folder));
  store.Put(1, std::string(5'000, 'x'));
  rlimit before;
  ::getrlimit(RLIMIT_FSIZE, &before);
  const rlimit full{10'000, before.rlim_max};
  const auto handler = ::signal(SIGXFSZ, SIG_IGN);
  ::setrlimit(RLIMIT_FSIZE, &full);
  EXPECT_THROW(store.Put(1, std::string(20'000, 'y')), std::system_error);
  ::setrlimit(RLIMIT_FSIZE, &before);
  ::signal(SIGXFSZ, handler);
  EXPECT_EQ(std::filesystem::file_size(folder / "data"), 5'000u);
  store.Flush();
  EXPECT_EQ(PackedStore(FilesIn(folder)).Get(1), std::string(5'000, 'x'));
}

TEST(PackedStore, IsWrittenByOneOpeningOnly) {
  const support::TemporaryFolder folder;
  {
    PackedStore first(FilesIn(folder));
    first.Put(1, "kept");
    first.Flush();
    PackedStore second(FilesIn(folder));
    EXPECT_EQ(second.Get(1), "kept");
    EXPECT_THROW(second.Put(2, "over the first one's"), std::runtime_error);
  }
  {
    auto first = std::make_optional<PackedStore>(FilesIn(folder));
    PackedStore second(FilesIn(folder));
    first->Put(3, "more");
    first->Flush();
    first.reset();
    second.Put(5, "by the heir");
    second.Flush();
    EXPECT_EQ(second.Get(3), "more");
  }
  PackedStore next(FilesIn(folder));
  next.Put(4, "again");
  EXPECT_EQ(next.Keys(), (std::vector{1, 3, 4, 5}));
}

TEST(PackedStore, AReaderLeavesTheSpaceToTheWriter) {
  const support::TemporaryFolder folder;
  PackedStore writer(FilesIn(folder));
  writer.Put(1, std::string(100'000, 'x'));
  writer.Put(2, "kept");
  writer.Flush();
  PackedStore reader(FilesIn(folder));
  writer.Put(1, "short");
  writer.Flush();
  const std::string added(100'000, 'y');
  writer.Put(3, added);  // lies where the reader still looks for the first one
  writer.Flush();
  EXPECT_EQ(reader.Get(1), std::nullopt);
  reader.Flush();
  EXPECT_TRUE(writer.Get(3) == added);
}

TEST(PackedStore, RecoversFromALostPartOfItsTableOnce) {
  const support::TemporaryFolder folder;
  const support::LogCapture log;
  {
    PackedStore store(FilesIn(folder));
    for (int key = 0; key < 3; ++key) {
      store.Put(key, "bytes");
      store.Flush();
    }
  }
  for (const char* name : {"index", "fragment"}) {
    std::string table = ReadFile(folder / name).value();
    table.replace(table.size() / 3, table.size() / 3, table.size() / 3, 'x');  // the second change
    ReplaceFile(folder / name, table);
  }
  for (int start = 0; start < 3; ++start) EXPECT_EQ(PackedStore(FilesIn(folder)).Keys(), (std::vector{0, 2}));
  EXPECT_EQ(log.Count("a part of the table is lost"), 1);
}

TEST(PackedStore, ADamagedEntryKeepsItsSpaceUntilTheTableForgetsIt) {
  const support::TemporaryFolder folder;
  const std::string added(100'000, 'y');
  {
    PackedStore store(FilesIn(folder));
    store.Put(1, std::string(100'000, 'x'));
    store.Put(2, "kept");
    store.Flush();
  }
  std::fstream(folder / "data", std::ios::in | std::ios::out) << '!';
  std::filesystem::create_directory(folder / "index.temp");  // no new table can be written
  for (int start = 0; start < 2; ++start) {
    PackedStore store(FilesIn(folder));
    EXPECT_EQ(store.Get(1), std::nullopt);
    store.Flush();
    if (start == 0) store.Put(3, added);
    store.Flush();
  }
  EXPECT_TRUE(PackedStore(FilesIn(folder)).Get(3) == added);
}

TEST(PackedReader, NeedsNoRightToWriteAndChangesNothing) {
  const support::TemporaryFolder folder;
  const PackedStore::Files files = FilesIn(folder);
  {
    PackedStore store(files);
    store.Put(PackedStore::Hash("panel"), "a panel");
    store.Put(PackedStore::Hash("damaged"), "an icon");
    store.Flush();
  }
  std::string bytes = ReadFile(files.data).value();
  bytes.back() = '!';
  std::ofstream(files.data, std::ios::binary) << bytes;
  ReplaceFile(files.fragment, "no table");
  namespace fs = std::filesystem;
  for (const std::string& file : {files.data, files.index, files.fragment}) fs::permissions(file, fs::perms(0444));
  fs::permissions(folder.path(), fs::perms(0555));
  const bool isRoot = ::geteuid() == 0;
  ASSERT_TRUE(!isRoot || ::seteuid(65534) == 0);  // nobody may write
  {
    const PackedReader reader(folder.path());
    PackedStore store(files);  // reads as well, as the player's data on a disk that has failed
    EXPECT_EQ(reader.Get("panel"), "a panel");
    EXPECT_EQ(store.Get(PackedStore::Hash("panel")), "a panel");
    EXPECT_EQ(reader.Get("damaged"), std::nullopt);
    EXPECT_EQ(reader.Get("missing"), std::nullopt);
    EXPECT_THROW(store.Put(1, "new"), std::runtime_error);
  }
  ASSERT_TRUE(!isRoot || ::seteuid(0) == 0);
  fs::permissions(folder.path(), fs::perms(0755));
  EXPECT_EQ(ReadFile(files.fragment), "no table");
  fs::remove(files.fragment);
  EXPECT_THROW(PackedReader(folder.path()), std::system_error);
  EXPECT_FALSE(fs::exists(files.fragment));
}

/// A process writes and is killed at any instant, a thousand times over the same store.
TEST(PackedStore, SurvivesBeingKilled) {
  constexpr int kKeys = 40;
  struct Versions {
    std::atomic<unsigned> put[kKeys], flushed[kKeys], flushes;
  };
  void* const shared =
      ::mmap(nullptr, sizeof(Versions), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0);  // starts as zeros
  ASSERT_NE(shared, MAP_FAILED);
  Versions& versions = *static_cast<Versions*>(shared);
  const support::TemporaryFolder folder(Memory());
  const support::LogCapture log;
  std::mt19937 random(1);
  for (int kill = 0; kill < 1'000 && !HasFailure(); ++kill) {
    const pid_t writer = ::fork();
    ASSERT_GE(writer, 0);
    if (writer == 0) {
      PackedStore store(FilesIn(folder));
      for (std::mt19937 choice(static_cast<unsigned>(kill));;) {
        std::map<int, unsigned> batch;
        for (unsigned i = choice() % 8; i < 8; ++i) {
          const int key = static_cast<int>(choice() % kKeys);
          batch[key] = ++versions.put[key];
          store.Put(key, Content(key, batch[key]));
        }
        store.Flush();
        for (const auto& [key, version] : batch) versions.flushed[key] = version;
        ++versions.flushes;
      }
    }
    const bool isBusy = versions.flushes < static_cast<unsigned>(kill);  // the machine: few get as far as to flush
    std::this_thread::sleep_for(std::chrono::microseconds(random() % (isBusy ? 50'000 : 10'000)));
    ::kill(writer, SIGKILL);
    ASSERT_EQ(::waitpid(writer, nullptr, 0), writer);

    PackedStore store(FilesIn(folder));
    for (int key = 0; key < kKeys; ++key) {
      const auto found = store.Get(key);
      const unsigned flushed = versions.flushed[key], put = versions.put[key];
      if (!found) {
        EXPECT_EQ(flushed, 0u) << "key " << key;
        continue;
      }
      const auto version = static_cast<unsigned>(std::stoul(*found));
      EXPECT_TRUE(flushed <= version && version <= put) << flushed << " " << version << " " << put;
      EXPECT_EQ(*found, Content(key, version));
    }
    store.Put(kKeys, std::to_string(kill));
    store.Flush();
    EXPECT_EQ(store.Get(kKeys), std::to_string(kill));
  }
  EXPECT_GT(versions.flushes, 0u);  // how many depends on the disk
  ::munmap(shared, sizeof(Versions));
}

TEST(PackedStore, ServesThreadsAtOnce) {
  const support::TemporaryFolder folder;
  PackedStore store(FilesIn(folder));
  constexpr int kKeys = 20;
  for (int key = 0; key < kKeys; ++key) store.Put(key, Content(key, 0));
  const auto work = [&](int which) {
    std::mt19937 random(static_cast<unsigned>(which));
    for (unsigned i = 1; i < 1'000; ++i) {
      const int key = static_cast<int>(random() % kKeys);
      if (which != 0 && i % 3 == 0) store.Put(key, Content(key, i));
      if (which != 0 && i % 20 == 0) store.Flush();
      const std::string found = store.Get(key).value();
      if (found != Content(key, static_cast<unsigned>(std::stoul(found)))) ADD_FAILURE() << "key " << key;
    }
  };
  std::jthread writer(work, 1), importer(work, 2);
  work(0);
}

}  // namespace
}  // namespace engine
