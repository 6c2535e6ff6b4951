#pragma once

#include "engine/scene/transform.h"

namespace Game::Common::Utils {

/// The two roots of the scene that outlive every scene load; made when first asked for.
class RootUtility {
 public:
  /// Parks the objects of the pools, far outside any view.
  static engine::Transform& poolRootTran();
  /// Holds the component singletons.
  static engine::Transform& managerRoot();
};

}  // namespace Game::Common::Utils
