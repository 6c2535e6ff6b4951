#pragma once

#include <cstddef>
#include <cstdint>
#include <string>
#include <string_view>

namespace engine {

/// An open file. Failures throw std::system_error, which names the operation and the path. Reads and writes at a
/// position may run on several threads at once.
class Descriptor {
 public:
  /// Flags as open() takes them.
  Descriptor(std::string path, int flags);
  /// Returns the flags for reading and writing, which also create the file; for reading alone where nobody may write to
  /// it, as on a disk that has failed.
  static int AllowedFlags(const std::string& path);
  Descriptor(const Descriptor&) = delete;
  Descriptor& operator=(const Descriptor&) = delete;
  ~Descriptor();

  std::uint64_t Size() const;
  /// Less than `size` bytes only where the file ends.
  std::size_t ReadAt(std::uint64_t position, char* to, std::size_t size) const;
  void WriteAt(std::uint64_t position, std::string_view bytes);
  void SetSize(std::uint64_t size);
  /// Says that what lies there is not needed any more: where the file system can, others may use the room. The size
  /// stays.
  void GiveBack(std::uint64_t position, std::uint64_t size) noexcept;
  /// Blocks until everything written is on the disk.
  void Flush();
  /// Starts flushing without waiting for it.
  void StartFlush() noexcept;
  /// Claims the right to write to the file until it is closed. False when it is open for reading only, or another
  /// opening, here or in another process, has claimed it.
  bool Claim();

  const std::string& path() const { return path_; }
  int number() const { return number_; }

 private:
  [[noreturn]] void Fail(const char* doing) const;

  std::string path_;
  int number_;
};

}  // namespace engine
