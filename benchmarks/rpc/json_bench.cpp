/*
 * Times parsing and writing of one chat answer as JSON, with this project's codec beside nlohmann
 * and RapidJSON. Our writer makes the text that all three parsers read. The write benchmarks build
 * their trees before the loop, so only the writing is timed. The macro must stand before the
 * RapidJSON headers, which read it when they are included.
 */
#define RAPIDJSON_SSE2  // every processor with 64 bits has it
#include <benchmark/benchmark.h>
#include <rapidjson/document.h>
#include <rapidjson/stringbuffer.h>
#include <rapidjson/writer.h>

#include <nlohmann/json.hpp>

#include "benchmarks/rpc/chat_history.h"
#include "rpc/json.h"

namespace {

using com::zemo::common::Json;

std::string Text() {
  return Json::ToString(benchmarks::ChatHistory());
}

void ParseOurs(benchmark::State& state) {
  const std::string text = Text();
  for (auto _ : state) benchmark::DoNotOptimize(Json::Parse(text));
}
void ParseNlohmann(benchmark::State& state) {
  const std::string text = Text();
  for (auto _ : state) benchmark::DoNotOptimize(nlohmann::json::parse(text));
}
/// The way that its documentation calls the fastest: in place, with memory that is used again.
void ParseRapid(benchmark::State& state) {
  const std::string text = Text();
  std::string copy;
  std::vector<char> pool(1 << 20);
  for (auto _ : state) {
    // Parsing in place overwrites its input, so each round needs a fresh copy, and that copy is
    // part of the measured time.
    copy = text;
    // A new allocator starts again at the front of the same pool; only what exceeds the 1 MiB
    // comes from the heap.
    rapidjson::MemoryPoolAllocator<> allocator(pool.data(), pool.size());
    rapidjson::Document document(&allocator);
    document.ParseInsitu(copy.data());
    benchmark::DoNotOptimize(document);
  }
}
BENCHMARK(ParseOurs)->Name("json_parse/ours");
BENCHMARK(ParseNlohmann)->Name("json_parse/nlohmann");
BENCHMARK(ParseRapid)->Name("json_parse/rapidjson");

// All three write plain ASCII.
void WriteOurs(benchmark::State& state) {
  const core::Value history = benchmarks::ChatHistory();
  for (auto _ : state) benchmark::DoNotOptimize(Json::ToString(history));
}
void WriteNlohmann(benchmark::State& state) {
  const auto history = nlohmann::json::parse(Text());
  // -1 means no line breaks or indentation, and true escapes whatever is not ASCII.
  for (auto _ : state) benchmark::DoNotOptimize(history.dump(-1, ' ', true));
}
void WriteRapid(benchmark::State& state) {
  rapidjson::Document history;
  history.Parse(Text().c_str());
  for (auto _ : state) {
    rapidjson::StringBuffer buffer;
    rapidjson::Writer<rapidjson::StringBuffer, rapidjson::UTF8<>, rapidjson::ASCII<>> writer(buffer);
    history.Accept(writer);
    benchmark::DoNotOptimize(buffer.GetString());
  }
}
BENCHMARK(WriteOurs)->Name("json_write/ours");
BENCHMARK(WriteNlohmann)->Name("json_write/nlohmann");
BENCHMARK(WriteRapid)->Name("json_write/rapidjson");

}  // namespace
