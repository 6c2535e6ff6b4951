#pragma once

#include <string>
#include <vector>

namespace Game::Logic::Entity {

/// Tells the publisher's analytics how long players wait for the download of a model. Each wait that begins ends once.
class ModelDownload {
 public:
  /// Nothing when all is on the device.
  void Begin(const std::vector<std::string>& assetPaths);
  void End();
  /// Forgets who waits.
  void Forget() { *this = {}; }

 private:
  bool isUnderWay_ = false;
  float beginTime_ = 0;  // real time
  float bytes_ = 0;
  std::string names_;
};

}  // namespace Game::Logic::Entity
