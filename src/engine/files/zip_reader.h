#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

struct zip;

namespace engine {

/// A zip archive, entry by entry in its own order. Throws std::runtime_error for what cannot be read, also for an entry
/// whose bytes do not have the announced checksum or size.
class ZipReader {
 public:
  struct Entry {
    std::string name;        // with forward slashes
    std::uint64_t size = 0;  // as announced
    bool isFolder = false;
  };

  explicit ZipReader(const std::string& path);

  int count() const;
  Entry At(int index) const;
  /// The first entry of that name.
  std::optional<int> Find(const std::string& name) const;

  /// Returns the size of all entries together. Throws when they, or one of them, are larger than any archive of ours: a
  /// small file can announce more than the disk holds. For archives that are unpacked whole.
  std::uint64_t CheckSizes() const;

  /// The whole entry; refuses more than kLargest bytes.
  std::string Read(int index) const;
  /// Reads piece by piece, entries of any size.
  void Read(int index, const std::function<void(std::string_view)>& take) const;

  static constexpr std::uint64_t kLargest = 256 << 20, kLargestSum = std::uint64_t{4} << 30;

 private:
  struct Closer {
    void operator()(zip* archive) const;
  };

  [[noreturn]] void Fail(const std::string& reason) const;

  std::string path_;
  std::unique_ptr<zip, Closer> archive_;
};

}  // namespace engine
