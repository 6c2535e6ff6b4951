#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

struct zip;

namespace engine {

/// A zip archive, entry by entry in its own order. What cannot be read throws std::runtime_error, and so does an entry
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

  /// The whole entry; refuses more than kLargest bytes.
  std::string Read(int index) const;
  /// Piece by piece; for entries of any size.
  void Read(int index, const std::function<void(std::string_view)>& take) const;

  static constexpr std::uint64_t kLargest = 1 << 30;

 private:
  struct Closer {
    void operator()(zip* archive) const;
  };

  [[noreturn]] void Fail(const std::string& reason) const;

  std::string path_;
  std::unique_ptr<zip, Closer> archive_;
};

}  // namespace engine
