/*
 * Times MessagePack encoding and decoding of the chat answer, with this project's codec beside
 * msgpack-cxx. The peer appears twice: with its object tree, whose nodes live in a zone, and with
 * variants that own their strings and containers. Bytes from our packer feed every decoder and
 * also the peer's encoders, so both sides handle the same content.
 */
#include <benchmark/benchmark.h>

#include <msgpack.hpp>

#include "benchmarks/rpc/chat_history.h"
#include "rpc/msg_packer.h"
#include "rpc/msg_unpacker.h"

namespace {

using com::zemo::msgpack::MsgPacker;
using com::zemo::msgpack::MsgUnpacker;

std::string Packed() {
  std::string packed;
  MsgPacker::Pack(packed, benchmarks::ChatHistory());
  return packed;
}

void EncodeOurs(benchmark::State& state) {
  const core::Map history = benchmarks::ChatHistory();
  for (auto _ : state) {
    // The buffer is new in each round, so its growth is timed here as it is with the peer's
    // sbuffer.
    std::string packed;
    MsgPacker::Pack(packed, history);
    benchmark::DoNotOptimize(packed);
  }
}
void EncodePeer(benchmark::State& state) {
  const std::string packed = Packed();
  // The handle owns the zone behind the object, so it has to outlive the loop.
  const msgpack::object_handle history = msgpack::unpack(packed.data(), packed.size());
  for (auto _ : state) {
    msgpack::sbuffer buffer;
    msgpack::pack(buffer, history.get());
    benchmark::DoNotOptimize(buffer.data());
  }
}
// Its dynamic values that own what they hold, as ours do.
void EncodePeerValues(benchmark::State& state) {
  const std::string packed = Packed();
  // The temporary handle dies after this statement; the variant remains valid because it has
  // copied everything out.
  const auto history = msgpack::unpack(packed.data(), packed.size())->as<msgpack::type::variant>();
  for (auto _ : state) {
    msgpack::sbuffer buffer;
    msgpack::pack(buffer, history);
    benchmark::DoNotOptimize(buffer.data());
  }
}
BENCHMARK(EncodeOurs)->Name("msgpack_encode/ours");
BENCHMARK(EncodePeer)->Name("msgpack_encode/msgpack-cxx");
BENCHMARK(EncodePeerValues)->Name("msgpack_encode/msgpack-cxx-values");

void DecodeOurs(benchmark::State& state) {
  const std::string packed = Packed();
  for (auto _ : state) benchmark::DoNotOptimize(MsgUnpacker::Unpack(packed));
}
void DecodePeer(benchmark::State& state) {
  const std::string packed = Packed();
  for (auto _ : state) benchmark::DoNotOptimize(msgpack::unpack(packed.data(), packed.size()));
}
void DecodePeerValues(benchmark::State& state) {
  const std::string packed = Packed();
  for (auto _ : state) {
    // Two steps are timed: building the object tree, then converting it into variants, with the
    // release of both.
    benchmark::DoNotOptimize(msgpack::unpack(packed.data(), packed.size())->as<msgpack::type::variant>());
  }
}
BENCHMARK(DecodeOurs)->Name("msgpack_decode/ours");
BENCHMARK(DecodePeer)->Name("msgpack_decode/msgpack-cxx");
BENCHMARK(DecodePeerValues)->Name("msgpack_decode/msgpack-cxx-values");

}  // namespace
