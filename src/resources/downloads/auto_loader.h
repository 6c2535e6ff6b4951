#pragma once

#include <atomic>
#include <chrono>
#include <memory>
#include <optional>
#include <string>

#include "engine/web/web_request.h"
#include "resources/downloads/file_item.h"
#include "resources/downloads/file_source.h"

namespace Game::Common {

/// One download with its attempts: four at the first address, then three at the alternative one. When the connection or
/// the server fails it waits longer each time, so that a short outage costs no file. What arrives counts only when its
/// MD5 is that of the list. Main thread only.
class AutoLoader {
 public:
  enum class State { Loading, Loaded, Failed };

  static constexpr int MAX_TRY_COUNT = 6;              // failures after which it goes on
  static constexpr int MAX_TRY_COUNT_ALTERNATIVE = 3;  // failures at the first address
  /// An attempt fails when nothing has come for so long.
  static inline std::chrono::milliseconds silence = std::chrono::seconds(30);
  /// Whether the MD5 is compared.
  static inline bool verify = true;

  explicit AutoLoader(std::shared_ptr<FileItem> item);

  /// Call once a frame. The source is that of the item's store, which may change on the way.
  State Update(const FileSource& source);
  const std::shared_ptr<FileItem>& item() const { return item_; }
  /// Bytes that the present attempt has brought, at most as many as the list names.
  std::uint32_t received() const;
  std::string TakeBytes() { return std::move(check_->bytes); }

 private:
  /// Computed on a thread of its own for large files, which take longer than a frame.
  struct Check {
    std::string bytes, md5;
    std::atomic<bool> done = false;
  };

  void LoadRequest(const FileSource& source);
  void StartCheck();
  State TryAgain(const std::string& error, bool wait = false);

  const std::shared_ptr<FileItem> item_;
  int tryCount_ = 0;
  float nextTry_ = 0;                            // real time of the next attempt
  std::string url_;                              // of the last attempt
  std::unique_ptr<engine::WebRequest> request_;  // while an attempt runs
  std::shared_ptr<Check> check_;                 // of what it brought
};

}  // namespace Game::Common
