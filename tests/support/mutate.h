#pragma once

#include <algorithm>
#include <chrono>
#include <cstdlib>
#include <memory>
#include <random>
#include <string>
#include <string_view>
#include <vector>

namespace support {

/// Feeds damaged copies of good inputs to `decode`, which must neither crash nor throw anything that it does not
/// catch itself. Runs for FUZZ_SECONDS (2 by default), so that anyone can let it run for hours; FUZZ_SEED repeats a
/// run.
template <class Decode>
std::size_t Mutate(const std::vector<std::string>& good, Decode&& decode) {
  const char* wanted = std::getenv("FUZZ_SECONDS");
  const char* seed = std::getenv("FUZZ_SEED");
  const auto end = std::chrono::steady_clock::now() + std::chrono::duration<double>(wanted ? std::atof(wanted) : 2);
  std::mt19937 random(seed ? static_cast<unsigned>(std::atoll(seed)) : 1);
  const auto below = [&](std::size_t limit) { return limit ? random() % limit : 0; };
  static constexpr std::string_view kEdges[] = {std::string_view("\x00", 1),
                                                "\x7f",
                                                "\x80",
                                                "\xff",
                                                "\xff\xff\xff\xff",
                                                std::string_view("\x00\x00\x00\x80", 4),
                                                "\xff\xff\xff\x7f",
                                                "\xff\xff\xff\xff\xff\xff\xff\xff\xff\x01"};
  std::size_t runs = 0;
  std::string input;
  while (runs % 256 || std::chrono::steady_clock::now() < end) {
    input = good[below(good.size())];
    for (std::size_t changes = 1 + below(4); changes; --changes) {
      const std::size_t at = below(input.size() + 1);
      switch (below(6)) {
        case 0:
          if (at < input.size()) input[at] = static_cast<char>(random());
          break;
        case 1:
          if (at < input.size()) input[at] = static_cast<char>(input[at] ^ 1 << below(8));
          break;
        case 2:
          input.resize(at);
          break;
        case 3:
          input.erase(at, 1 + below(8));
          break;
        case 4:
          input.insert(at, kEdges[below(std::size(kEdges))]);
          break;
        default: {
          const std::string& other = good[below(good.size())];
          const std::size_t from = below(other.size() + 1);
          input.insert(at, other, from, below(64));
        }
      }
    }
    const auto exact = std::make_unique<char[]>(input.size());  // the sanitizer sees a read beyond its end
    std::copy(input.begin(), input.end(), exact.get());
    decode(std::string_view(exact.get(), input.size()));
    ++runs;
  }
  return runs;
}

}  // namespace support
