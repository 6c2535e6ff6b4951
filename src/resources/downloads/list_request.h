#pragma once

#include <functional>
#include <string_view>

#include "common/events/delegates.h"
#include "engine/scene/routine.h"
#include "resources/downloads/file_source.h"

namespace Game::Common {

enum class FileListType : int { SmallPkg = 0, Compatible = 1 };

/// Fetches a list of files from the servers, from the alternative address after some failures. When none comes the
/// player is asked what to do. Main thread only.
class ListRequest {
 public:
  static constexpr int MAX_TRY_COUNT = 3;  // failures in a row at the first address

  ListRequest(FileListType type, const FileSource& source) : type_(type), source_(source) {}
  ListRequest(const ListRequest&) = delete;
  ~ListRequest() { Stop(); }

  /// Hands the text to `take`, and calls back in a later frame. Takes the place of an earlier request.
  void Begin(std::function<void(std::string_view)> take, VoidDelegate callback);
  void Stop();

 private:
  engine::Routine Fetch(std::function<void(std::string_view)> take, VoidDelegate callback);

  const FileListType type_;
  const FileSource& source_;
  int failures_ = 0;  // since the last success
  engine::RoutineHandle routine_ = 0;
};

}  // namespace Game::Common
