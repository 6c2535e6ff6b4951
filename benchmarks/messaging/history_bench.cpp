/*
 * Times two loops over the same packed bytes, which are made before the clock starts. The first
 * unpacks them, wraps the result in an answer, lets a chat request turn it into event arguments
 * and pushes those to a listener that counts them. The second only unpacks, so the difference is
 * the cost of what follows decoding.
 */
#include <benchmark/benchmark.h>

#include "benchmarks/rpc/chat_history.h"
#include "common/events/client_event_manager.h"
#include "messaging/chat/history_event.h"
#include "rpc/msg_packer.h"
#include "rpc/msg_unpacker.h"

/// A page of 100 messages, from its bytes to the event that scripts get, beside what cannot be avoided.
namespace {

using com::zemo::msgpack::MsgUnpacker;
using Game::Common::ClientEventManager;

std::string Bytes() {
  core::Map history = benchmarks::ChatHistory();
  core::List& rows = history["msgs"].list();
  // Inserting a list's own range into itself can invalidate the iterators being read, so the rows
  // are doubled from a copy.
  const core::List half = rows;
  rows.insert(rows.end(), half.begin(), half.end());
  std::string bytes;
  com::zemo::msgpack::MsgPacker::Pack(bytes, history);
  return bytes;
}

void ReadPage(benchmark::State& state) {
  const std::string bytes = Bytes();
  const auto request = Game::Logic::Chat::ForScripts(com::zemo::mirl::GetGroupChat(3, true, 100, 0, 0, 0),
                                                     com::zemo::mirl::MessageCategory::GroupMessage, 3);
  std::size_t heard = 0;
  ClientEventManager::GetInstance().RegisterEvent(
      Game::Common::CEOnGetGroupHistoryMessage,
      [&](const Game::Common::ClientEvent& event) { heard += event.eventParams().size(); });
  for (auto _ : state) {
    com::zemo::proto::Answer answer(1, false, MsgUnpacker::Unpack(bytes));
    core::List arguments;
    request.read({answer, 7, nullptr}, arguments);
    ClientEventManager::GetInstance().PushEvent(Game::Common::CEOnGetGroupHistoryMessage, std::move(arguments));
  }
  if (heard != static_cast<std::size_t>(state.iterations()) * 805) state.SkipWithError("the event is incomplete");
  // The listener refers to the local heard, and the benchmark library may call this function
  // several times, so no listener may outlive a call.
  ClientEventManager::DestroyInstance();
}
void Decode(benchmark::State& state) {
  const std::string bytes = Bytes();
  for (auto _ : state) benchmark::DoNotOptimize(MsgUnpacker::Unpack(bytes));
}
BENCHMARK(ReadPage)->Name("chat_page/ours");
BENCHMARK(Decode)->Name("chat_page/decoding_alone");

}  // namespace
