/*
 * Measures what configuration sheets cost: reading rows out of Lua for the first time, reading a
 * column of rows already held, and loading the text of a large sheet. Each has a rival: the bare
 * Lua API, a plain struct member and RapidJSON. The benchmarks that need Lua create an
 * Interpreter, which fills the global BenchSheet and takes the shared instance down again at the
 * end. Clean-up between rounds is mostly kept off the clock.
 */
#include <benchmark/benchmark.h>

#define RAPIDJSON_SSE2
#include <rapidjson/document.h>

#include <lua.hpp>

#include "script/config/lua_data_manager.h"
#include "script/config/sheet_row.h"
#include "script/host/lua_instance.h"

namespace {

constexpr int kRows = 10'000;

/// 20 columns: whole numbers, fractions and texts.
class BenchSheet : public Game::Config::PBIEntitySheet {
 public:
  script::Column<int, "a0"> a0{this};
  script::Column<int, "a1"> a1{this};
  script::Column<int, "a2"> a2{this};
  script::Column<int, "a3"> a3{this};
  script::Column<int, "a4"> a4{this};
  script::Column<int, "a5"> a5{this};
  script::Column<int, "a6"> a6{this};
  script::Column<int, "a7"> a7{this};
  script::Column<int, "a8"> a8{this};
  script::Column<int, "a9"> a9{this};
  script::Column<float, "b0"> b0{this};
  script::Column<float, "b1"> b1{this};
  script::Column<float, "b2"> b2{this};
  script::Column<float, "b3"> b3{this};
  script::Column<float, "b4"> b4{this};
  script::Column<std::string, "c0"> c0{this};
  script::Column<std::string, "c1"> c1{this};
  script::Column<std::string, "c2"> c2{this};
  script::Column<std::string, "c3"> c3{this};
  script::Column<std::string, "c4"> c4{this};
};

script::Row<BenchSheet> RowWith(int id) {  // this sheet belongs to no module
  auto& data = script::LuaDataManager::GetInstance();
  // The cast is unchecked. It holds because the manager is asked for rows of exactly this type.
  return std::static_pointer_cast<const BenchSheet>(data.GetEntitySheetById(id, script::kRowType<BenchSheet>, true));
}

struct PlainRow {
  int a0, a1, a2, a3, a4, a5, a6, a7, a8, a9;
  float b0, b1, b2, b3, b4;
  std::string c0, c1, c2, c3, c4;
};

// Reads all 20 columns, so none can be skipped, and returns a sum that keeps the reads alive. Row
// 1 gives 55 from the whole numbers, 17 from 17.5 cut off, and 30 from five texts of six
// characters: 102.
template <class Row>
std::size_t Touch(const Row& row) {
  return static_cast<std::size_t>(row.a0() + row.a1() + row.a2() + row.a3() + row.a4() + row.a5() + row.a6() +
                                  row.a7() + row.a8() + row.a9()) +
         static_cast<std::size_t>(row.b0() + row.b1() + row.b2() + row.b3() + row.b4()) + row.c0().size() +
         row.c1().size() + row.c2().size() + row.c3().size() + row.c4().size();
}

// Wraps the one shared Lua instance, so only one of these may live at a time; a copy would dispose
// of it twice.
struct Interpreter {
  Interpreter() {
    script::LuaInstance::Instance().Init("");
    Run(R"(
      BenchSheet = {}
      for i = 1, 10000 do
        local row = {id = i}
        for c = 0, 9 do row["a" .. c] = i + c end
        for c = 0, 4 do row["b" .. c] = i + c + 0.5; row["c" .. c] = "text " .. c end
        BenchSheet[i] = row
      end)");
  }
  Interpreter(const Interpreter&) = delete;
  ~Interpreter() {
    // The singletons go first, while the Lua state that they may still refer to exists.
    Game::Common::Singletons::DestroyAll();
    script::LuaInstance::Instance().Dispose();
  }
  static lua_State* L() { return script::LuaInstance::Instance().Get()->L(); }
  static void Run(std::string_view chunk) { script::LuaInstance::Instance().Get()->DoString(chunk); }
};

void FirstReads(benchmark::State& state) {
  const Interpreter interpreter;
  auto& data = script::LuaDataManager::GetInstance();
  std::size_t sum = 0;
  for (auto _ : state) {
    for (int id = 1; id <= kRows; ++id) sum += Touch(*RowWith(id));
    state.PauseTiming();
    // Drops the rows that the manager holds, so that the next round fetches them from Lua again;
    // the release is not timed.
    data.Dispose();
    state.ResumeTiming();
  }
  benchmark::DoNotOptimize(sum);
}
BENCHMARK(FirstReads)->Name("sheet_10000_rows_of_20_columns/ours");

/// The same rows into a table of structs, with the interpreter's own interface.
void FirstReadsByHand(benchmark::State& state) {
  const Interpreter interpreter;
  lua_State* const lua = interpreter.L();
  std::size_t sum = 0;
  // This and the next two helpers expect the row's table on top of the stack. They push one field,
  // convert it and pop it, so the calls can follow one another freely.
  const auto whole = [&](const char* name) {
    lua_getfield(lua, -1, name);
    const int value = static_cast<int>(lua_tointeger(lua, -1));
    lua_pop(lua, 1);
    return value;
  };
  const auto fraction = [&](const char* name) {
    lua_getfield(lua, -1, name);
    const float value = static_cast<float>(lua_tonumber(lua, -1));
    lua_pop(lua, 1);
    return value;
  };
  const auto text = [&](const char* name) {
    lua_getfield(lua, -1, name);
    std::size_t size = 0;
    const char* characters = lua_tolstring(lua, -1, &size);
    // The characters belong to Lua and may be collected once the value is popped, so they are
    // copied first.
    std::string value(characters, size);
    lua_pop(lua, 1);
    return value;
  };
  for (auto _ : state) {
    // Held by pointer so that the map can be destroyed while the clock is paused, as the rows are
    // in the benchmark above.
    auto rows = std::make_unique<std::unordered_map<int, PlainRow>>();
    lua_getglobal(lua, "BenchSheet");
    for (int id = 1; id <= kRows; ++id) {
      lua_rawgeti(lua, -1, id);
      const PlainRow& row =
          rows->emplace(id, PlainRow{whole("a0"),    whole("a1"),    whole("a2"),    whole("a3"),    whole("a4"),
                                     whole("a5"),    whole("a6"),    whole("a7"),    whole("a8"),    whole("a9"),
                                     fraction("b0"), fraction("b1"), fraction("b2"), fraction("b3"), fraction("b4"),
                                     text("c0"),     text("c1"),     text("c2"),     text("c3"),     text("c4")})
              .first->second;
      lua_pop(lua, 1);
      // Two fields are enough for the sum, since building the struct has already read all 20.
      sum += static_cast<std::size_t>(row.a0) + row.c4.size();
    }
    lua_pop(lua, 1);
    state.PauseTiming();
    rows.reset();
    state.ResumeTiming();
  }
  benchmark::DoNotOptimize(sum);
}
BENCHMARK(FirstReadsByHand)->Name("sheet_10000_rows_of_20_columns/by_hand");

/// Reads one column of a thousand rows that were read before.
void KeptReads(benchmark::State& state) {
  const Interpreter interpreter;
  auto& data = script::LuaDataManager::GetInstance();
  std::vector<const BenchSheet*> rows;
  // Only bare pointers are kept, so this relies on the manager to hold the rows until Dispose,
  // which therefore comes after the loop.
  for (int id = 1; id <= 1000; ++id) rows.push_back(RowWith(id).get());
  for (auto _ : state) {
    int sum = 0;
    for (const BenchSheet* row : rows) sum += row->a3();
    benchmark::DoNotOptimize(sum);
  }
  data.Dispose();
}
BENCHMARK(KeptReads)->Name("sheet_kept_column/ours")->Iterations(30'000);

/// These rows come from the same memory as ours: how the heap was scattered before must not count.
void PlainReads(benchmark::State& state) {
  std::vector<std::shared_ptr<PlainRow>> owned;
  std::vector<const PlainRow*> rows;
  for (int id = 1; id <= 1000; ++id) {
    // Object and reference counts share one block from the slab allocator. The loop below then
    // goes through bare pointers, just as KeptReads does.
    owned.push_back(std::allocate_shared<PlainRow>(core::SlabAllocator<PlainRow>()));
    owned.back()->a3 = id;
    rows.push_back(owned.back().get());
  }
  for (auto _ : state) {
    int sum = 0;
    for (const PlainRow* row : rows) sum += row->a3;
    benchmark::DoNotOptimize(sum);
  }
}
BENCHMARK(PlainReads)->Name("sheet_kept_column/plain_member")->Iterations(30'000);

/// The text of a sheet of 100,000 rows, as the game's scripts have it or in another notation.
std::string LargeSheet(const char* row, const char* begin, const char* end) {
  std::string text = begin;
  char line[256];
  for (int id = 1; id <= 100'000; ++id) {
    // The format arrives at run time, so the compiler cannot check it: each notation must take a
    // text, five whole numbers, a fraction and two whole numbers, in this order. For id 3 they are
    // a comma, 3, 3, 3, 9, 1, 1.5, 3 and 3. A line longer than 255 characters would be cut off.
    std::snprintf(line, sizeof line, row, id == 1 ? "" : ",", id, id, id % 7, id * 3, id % 2, 0.5 * id, id, id);
    text += line;
  }
  return text + end;
}

void LoadSheet(benchmark::State& state) {
  const std::string text = LargeSheet(
      "%s[%d] = {id = %d, kind = %d, price = %d, rare = %d, weight = %g, name = 'item %d', icon = 'items/%d'}",
      "LargeSheet = {", "}");
  const Interpreter interpreter;
  for (auto _ : state) {
    // The timed part covers both compiling the text and running it to build the table.
    interpreter.Run(text);
    state.PauseTiming();
    // Without dropping the table and collecting it here, the next round would pay for this one's
    // garbage.
    interpreter.Run("LargeSheet = nil; collectgarbage()");
    state.ResumeTiming();
  }
}
BENCHMARK(LoadSheet)->Name("load_sheet_of_100000_rows/ours");

void LoadJson(benchmark::State& state) {
  const std::string text = LargeSheet(
      "%s\"%d\": {\"id\": %d, \"kind\": %d, \"price\": %d, \"rare\": %d, \"weight\": %g, \"name\": \"item %d\", "
      "\"icon\": \"items/%d\"}",
      "{", "}");
  std::string copy;
  for (auto _ : state) {
    // In-place parsing changes the text, so every round copies it again. Unlike the clean-up in
    // LoadSheet, this copy and the document's release are timed.
    copy = text;
    rapidjson::Document document;
    document.ParseInsitu(copy.data());
    benchmark::DoNotOptimize(document);
  }
}
BENCHMARK(LoadJson)->Name("load_sheet_of_100000_rows/rapidjson");

}  // namespace
