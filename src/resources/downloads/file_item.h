#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "common/events/delegates.h"
#include "resources/assets/loader_status.h"
#include "resources/file_system.h"

namespace Game::Common {

/// One file that can be downloaded. Lists and queues share it; its name never changes. Main thread only.
class FileItem : public engine::Object {
 public:
  explicit FileItem(std::string name) : name(std::move(name)) {}

  const std::string name;     // as the packed stores know it
  std::string crc;            // the MD5 of its bytes as 32 lower-case digits, whatever its name says
  std::string version;        // of the list that last described it
  int priority = 99;          // a smaller one is downloaded earlier
  std::uint8_t tryCount = 0;  // downloads that failed for good
  LoaderStatus status = LoaderStatus::None;
  std::uint32_t size = 0;  // bytes, as the server says
  EFileSysType fileType = EFileSysType::ASSETBUNDLE;
  bool alwaysTryLoad = false;  // a failed download is queued again

  /// Counts the failures afresh.
  void Set(std::string_view newCrc, std::string_view newVersion, EFileSysType newType);
  void Set(std::string_view newCrc, std::string_view newVersion, int newPriority, std::uint32_t newSize,
           EFileSysType newType);

  void AddCallback(BoolDelegate callback) { waiters_.push_back(std::move(callback)); }
  /// Removes the last equal one, if there is one.
  void RemoveCallback(const BoolDelegate& callback);
  /// Tells each waiter once whether the file is there.
  void NotifyCallback(bool success);

  /// Called when it has been written.
  void OnLoad();
  /// Called when it could not be downloaded or written.
  void OnError();
  bool IsDone() const { return status == LoaderStatus::Done; }

  /// Writes it as a row of a client's list, with its version.
  std::string ToString() const;

 private:
  std::vector<BoolDelegate> waiters_;
};

}  // namespace Game::Common
