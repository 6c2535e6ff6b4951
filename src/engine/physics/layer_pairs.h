#pragma once

#include <array>
#include <cstdint>
#include <stdexcept>

namespace engine {

/// Which layers pass through each other.
class LayerPairs {
 public:
  void Ignore(int a, int b, bool ignore) {
    Set(a, b, ignore);
    Set(b, a, ignore);
    ++version_;
  }
  bool Ignores(int a, int b) const { return ignored_.at(Checked(a)) >> Checked(b) & 1; }
  int version() const { return version_; }  // another one after each change

 private:
  static std::size_t Checked(int layer) {
    if (layer < 0 || layer > 31) throw std::out_of_range("a layer is a number from 0 to 31");
    return static_cast<std::size_t>(layer);
  }
  void Set(int a, int b, bool ignore) {
    const std::uint32_t bit = 1u << Checked(b);
    std::uint32_t& row = ignored_.at(Checked(a));
    row = ignore ? row | bit : row & ~bit;
  }

  std::array<std::uint32_t, 32> ignored_{};
  int version_ = 0;
};

}  // namespace engine
