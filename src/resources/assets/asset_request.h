#pragma once

#include <string>

#include "common/pools/class_obj_pool.h"
#include "resources/assets/load_callbacks.h"
#include "resources/assets/loader_status.h"

namespace Game::Common {

/// Everybody who waits for the same asset. Main thread only.
class AssetRequest final : public PooledClassObject {
 public:
  std::string assetPath;  // as it was asked for first
  EPriorityLevel priority = EPriorityLevel::Low;
  bool isSync = true;
  engine::Event<const std::string&, engine::Object*> onCompleteEvent;
  engine::Event<float> onProgressEvent;

  /// Asks the archives for it.
  void Request();
  /// Lets those who wait here wait for the other one from now on.
  void MoveTo(AssetRequest& other);
  void OnRelease() override;

 private:
  void OnLoad(const std::string& path, engine::Object* asset);
  void OnProgress(float progress) { onProgressEvent(progress); }
};

}  // namespace Game::Common
