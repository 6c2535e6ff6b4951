#pragma once

#include <memory>
#include <string>

#include "common/pools/class_obj_pool.h"
#include "resources/assets/load_callbacks.h"
#include "resources/assets/loader_status.h"

namespace assets {
struct Pending;
}

namespace Game::Common {

/// Where a loader finds its file: an archive in the packed stores, an asset that the package carries, or an archive on
/// the web.
enum class ELoaderType : int { NONE = 0, AB = 1, RES = 2, WEB = 3 };

/// Loads one file for everybody who waits for it. Main thread only.
class Loader final : public PooledClassObject {
 public:
  void Init(ELoaderType type, const std::string& assetPath, bool isSync);
  void Add(LoadComplete callback) { completeHandler_.Add(std::move(callback)); }
  void LoadAsync();
  /// Whether there is something to hand over, or nothing will come.
  bool isDone() const;
  /// Calls those who wait.
  void Deliver();

  const std::string& assetPath() const { return assetPath_; }
  LoaderStatus status() const { return status_; }
  bool isSync() const { return isSync_; }

  /// Unloads an archive that nobody has taken.
  void OnRelease() override;
  int GetPoolMaxCount() const override { return 256; }

 private:
  std::string assetPath_;
  std::shared_ptr<assets::Pending> operation_;
  engine::Event<const std::string&, engine::Object*> completeHandler_;
  ELoaderType type_ = ELoaderType::NONE;
  LoaderStatus status_ = LoaderStatus::None;
  bool isSync_ = true;
};

}  // namespace Game::Common
