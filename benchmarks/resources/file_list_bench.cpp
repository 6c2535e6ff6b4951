/*
 * Makes two texts of 50,000 rows, writes one to the disk as the client's list and keeps the other
 * in memory as the server's, then times the search for the files that differ. The first benchmark
 * hands the server's text to AutoLoadManager. The second parses both texts itself, looks the
 * server's rows up in a hash map of the client's and sorts what is needed by falling priority.
 * Both check the count in each round.
 */
#include <benchmark/benchmark.h>

#include <charconv>
#include <cstring>

#include "engine/files/digest.h"
#include "engine/files/file.h"
#include "engine/scene/graveyard.h"
#include "resources/downloads/auto_load_manager.h"
#include "resources/file_system_path.h"
#include "tests/support/world.h"

/// The client's list of 50,000 files is read from the disk and compared with the server's, in which one in twenty has
/// changed. Ours makes an object of each that changed, to which downloads, those who wait for them and scripts hold on.
namespace {

using namespace Game::Common;

constexpr int kFiles = 50'000;

/// The client's list, or the server's.
std::string Rows(bool server) {
  std::string text = "version:1.2.3\n";
  for (int i = 0; i < kFiles; ++i) {
    const std::string name = "assets/characters/hero_" + std::to_string(i) + "/prefab";
    // Another content gives another digest under the same name, for 2,500 rows in all. The
    // server's row 20 ends in ",20,740", the client's in ",0".
    const std::string content = name + (server && i % 20 == 0 ? " changed" : "");
    text += name + "," + engine::LowerHex(engine::Md5(content));
    text += server ? "," + std::to_string(i % 100) + "," + std::to_string(i * 37) + "\n" : ",0\n";
  }
  return text;
}

struct Lists {
  support::TemporaryFolder folder;
  std::string server = Rows(true);
  Lists() { engine::ReplaceFile(folder / "pkglist.txt", Rows(false)); }
};

void Ours(benchmark::State& state) {
  const Lists lists;
  FileSystemPath::InitPath(lists.folder / "", EPkgType::Full);
  const support::LogCapture log;
  for (auto _ : state) {
    AutoLoadManager::GetInstance().TakeList(lists.server);
    if (AutoLoadManager::GetInstance().GetNeedLoadCount() != kFiles / 20) state.SkipWithError("wrong");
    // Cleaning up is part of the measured time, just as Plain frees its map and list in each
    // round.
    AutoLoadManager::DestroyInstance();
    engine::Graveyard::Clear();
  }
}
BENCHMARK(Ours)->Name("file_list_50000_rows/ours");

struct Row {
  std::string md5;
  int priority = 0;
  unsigned size = 0;
};

/// Calls use(name, row) for each row.
template <class Use>
void ForEachRow(std::string_view text, Use use) {
  // Skips the version line. Without any newline, find gives npos, and adding 1 wraps to 0. The
  // rows must look as Rows writes them: ended by a newline, with 32 hex digits after the first
  // comma.
  const char* at = text.data() + text.find('\n') + 1;
  const char* const end = text.data() + text.size();
  while (at < end) {
    const char* const line = static_cast<const char*>(std::memchr(at, '\n', static_cast<std::size_t>(end - at)));
    const char* const comma = static_cast<const char*>(std::memchr(at, ',', static_cast<std::size_t>(line - at)));
    Row row{std::string(comma + 1, 32)};
    // The digest fills comma + 1 to comma + 32 and another comma follows, so the priority begins
    // at comma + 34. A client's row ends after it, which leaves size at 0.
    const char* const next = std::from_chars(comma + 34, line, row.priority).ptr;
    if (next != line) std::from_chars(next + 1, line, row.size);
    use(std::string(at, comma), std::move(row));
    at = line + 1;
  }
}

void Plain(benchmark::State& state) {
  const Lists lists;
  for (auto _ : state) {
    std::unordered_map<std::string, Row> local;
    // The text is a temporary that lives until this call ends, so the view of it stays valid
    // throughout.
    ForEachRow(*engine::ReadFile(lists.folder / "pkglist.txt"),
               [&](std::string name, Row row) { local.emplace(std::move(name), std::move(row)); });
    std::vector<std::pair<std::string, Row>> needed;
    ForEachRow(lists.server, [&](std::string name, Row row) {
      const auto found = local.find(name);
      if (found != local.end() && found->second.md5 == row.md5) return;
      if (found != local.end()) local.erase(found);
      needed.emplace_back(std::move(name), std::move(row));
    });
    std::ranges::sort(needed, std::greater(), [](const auto& file) { return file.second.priority; });
    if (needed.size() != kFiles / 20) state.SkipWithError("wrong");
  }
}
BENCHMARK(Plain)->Name("file_list_50000_rows/from_chars");

}  // namespace
