#pragma once

#include <functional>
#include <string>

#include "engine/object.h"

namespace Game::Common {

/// Work that a change of maps waits for, such as making the fighters. Whoever registers it with the MapManager sets
/// `isDone` when it is over.
struct MapAsyncOperation : engine::Object {
  bool isDone = false;
  float progress = 0;              // from 0 to 1
  std::function<void()> onStart;   // once, in the first frame of waiting
  std::function<void()> onUpdate;  // every frame of waiting
};

/// An asset that is to be there when the map appears.
struct MapPreloadAsyncOperation final : MapAsyncOperation {
  std::string assetPath;
};

}  // namespace Game::Common
