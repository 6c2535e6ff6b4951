#include <benchmark/benchmark.h>
#include <lmdb.h>
#include <sqlite3.h>

#include <cmath>
#include <filesystem>
#include <random>

#include "engine/files/packed_store.h"
#include "tests/support/world.h"

/// 10,000 entries of 1 KB to 1 MB are written, with everything on the disk after each hundred, or read at random and
/// looked at: ours in memory of their own, since a disk that fails while somebody reads shall cost one entry and not
/// the game; those of the others in place, as their documentation recommends. All stores make the same promise: what
/// was flushed survives a power cut.
namespace {

constexpr int kOperations = 10'000, kBatch = 100, kNames = 2'000;

std::string Name(unsigned i) {
  return "assets/archive_" + std::to_string(i);
}

/// Each power of two is as likely as the next.
std::string_view Bytes(std::mt19937& random) {
  static const std::string all = [] {
    std::mt19937_64 random(1);
    std::string bytes(2 << 20, '\0');
    for (std::size_t i = 0; i < bytes.size(); i += 8) reinterpret_cast<std::uint64_t&>(bytes[i]) = random();
    return bytes;
  }();
  const auto size = static_cast<std::size_t>(std::exp2(std::uniform_real_distribution<>(10, 20)(random)));
  return std::string_view(all).substr(random() % (1 << 20), size);
}

void Check(bool good) {
  if (!good) throw std::runtime_error("a store failed");
}

class Ours {
 public:
  explicit Ours(const support::TemporaryFolder& folder)
      : store_({folder / "data", folder / "index", folder / "fragment"}) {}
  void Put(const std::string& name, std::string_view bytes) { store_.Put(engine::PackedStore::Hash(name), bytes); }
  void Flush() { store_.Flush(); }
  template <class Look>
  void Get(const std::string& name, Look&& look) {
    engine::ReadMemory memory;
    look(store_.Get(engine::PackedStore::Hash(name), memory).value());
  }

 private:
  engine::PackedStore store_;
};

class Lmdb {
 public:
  explicit Lmdb(const support::TemporaryFolder& folder) {
    Check(mdb_env_create(&environment_) == 0 && mdb_env_set_mapsize(environment_, std::size_t{16} << 30) == 0);
    Check(mdb_env_open(environment_, folder.path().c_str(), 0, 0644) == 0);
    Begin();
    Check(mdb_dbi_open(writing_, nullptr, 0, &table_) == 0);
    Flush();
    Check(mdb_txn_begin(environment_, nullptr, MDB_RDONLY, &reading_) == 0);
    mdb_txn_reset(reading_);
  }
  ~Lmdb() {
    mdb_txn_abort(reading_);
    mdb_env_close(environment_);
  }
  void Put(const std::string& name, std::string_view bytes) {
    if (!writing_) Begin();
    MDB_val key = Val(name), value = Val(bytes);
    Check(mdb_put(writing_, table_, &key, &value, 0) == 0);
  }
  void Flush() { Check(mdb_txn_commit(std::exchange(writing_, nullptr)) == 0); }
  template <class Look>
  void Get(const std::string& name, Look&& look) {
    MDB_val key = Val(name), value;
    Check(mdb_txn_renew(reading_) == 0 && mdb_get(reading_, table_, &key, &value) == 0);
    look({static_cast<const char*>(value.mv_data), value.mv_size});
    mdb_txn_reset(reading_);
  }

 private:
  void Begin() { Check(mdb_txn_begin(environment_, nullptr, 0, &writing_) == 0); }
  static MDB_val Val(std::string_view text) { return {text.size(), const_cast<char*>(text.data())}; }

  MDB_env* environment_ = nullptr;
  MDB_dbi table_ = 0;
  MDB_txn *writing_ = nullptr, *reading_ = nullptr;
};

class Sqlite {
 public:
  explicit Sqlite(const support::TemporaryFolder& folder) {
    Check(sqlite3_open((folder / "file").c_str(), &database_) == SQLITE_OK);
    Run("PRAGMA journal_mode = WAL");
    Run("PRAGMA synchronous = FULL");
    Run("CREATE TABLE entries (name TEXT PRIMARY KEY, bytes BLOB)");
    put_ = Prepare("REPLACE INTO entries VALUES (?, ?)");
    get_ = Prepare("SELECT bytes FROM entries WHERE name = ?");
  }
  ~Sqlite() {
    sqlite3_finalize(put_);
    sqlite3_finalize(get_);
    sqlite3_close(database_);
  }
  void Put(const std::string& name, std::string_view bytes) {
    if (sqlite3_get_autocommit(database_)) Run("BEGIN");
    BindName(put_, name);
    sqlite3_bind_blob(put_, 2, bytes.data(), static_cast<int>(bytes.size()), SQLITE_STATIC);
    Check(sqlite3_step(put_) == SQLITE_DONE);
    sqlite3_reset(put_);
  }
  void Flush() { Run("COMMIT"); }
  template <class Look>
  void Get(const std::string& name, Look&& look) {
    BindName(get_, name);
    Check(sqlite3_step(get_) == SQLITE_ROW);
    look({static_cast<const char*>(sqlite3_column_blob(get_, 0)),
          static_cast<std::size_t>(sqlite3_column_bytes(get_, 0))});
    sqlite3_reset(get_);
  }

 private:
  void Run(const char* text) { Check(sqlite3_exec(database_, text, nullptr, nullptr, nullptr) == SQLITE_OK); }
  sqlite3_stmt* Prepare(const char* text) {
    sqlite3_stmt* statement = nullptr;
    Check(sqlite3_prepare_v2(database_, text, -1, &statement, nullptr) == SQLITE_OK);
    return statement;
  }
  static void BindName(sqlite3_stmt* statement, const std::string& name) {
    sqlite3_bind_text(statement, 1, name.data(), static_cast<int>(name.size()), SQLITE_STATIC);
  }

  sqlite3* database_ = nullptr;
  sqlite3_stmt *put_ = nullptr, *get_ = nullptr;
};

template <class Store>
void Fill(Store& store, int operations, std::mt19937& random) {
  for (int i = 1; i <= operations; ++i) {
    store.Put(Name(i <= kNames ? static_cast<unsigned>(i - 1) : random() % kNames), Bytes(random));
    if (i % kBatch == 0) store.Flush();
  }
}

template <class Store>
void Write(benchmark::State& state) {
  std::mt19937 random(1);
  for (auto _ : state) {
    state.PauseTiming();
    {
      const support::TemporaryFolder folder;
      Store store(folder);
      state.ResumeTiming();
      Fill(store, kOperations, random);
      state.PauseTiming();
    }
    state.ResumeTiming();
  }
}

template <class Store>
struct Filled {
  Filled() { Fill(store, kNames, random); }

  const support::TemporaryFolder folder;
  Store store{folder};
  std::mt19937 random{1};
};

template <class Store>
void Read(benchmark::State& state) {
  static Filled<Store> filled;
  auto& [folder, store, random] = filled;
  const auto look = [](std::string_view bytes) {
    int sum = 0;
    for (std::size_t i = 0; i < bytes.size(); i += 64) sum += bytes[i];  // every line of memory
    benchmark::DoNotOptimize(sum);
  };
  for (unsigned i = 0; i < kNames; ++i) store.Get(Name(i), look);  // all are in memory from here on
  for (auto _ : state) {
    for (int i = 0; i < kOperations; ++i) store.Get(Name(random() % kNames), look);
  }
}

BENCHMARK(Read<Ours>)->Name("store_10000_reads/ours")->UseRealTime();
BENCHMARK(Read<Lmdb>)->Name("store_10000_reads/lmdb")->UseRealTime();
BENCHMARK(Read<Sqlite>)->Name("store_10000_reads/sqlite")->UseRealTime();
BENCHMARK(Write<Ours>)->Name("store_10000_writes/ours")->UseRealTime()->Iterations(1);
BENCHMARK(Write<Lmdb>)->Name("store_10000_writes/lmdb")->UseRealTime()->Iterations(1);

}  // namespace
