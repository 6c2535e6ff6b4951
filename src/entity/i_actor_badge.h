#pragma once

#include "engine/scene/component.h"

namespace Game::Logic::Entity {

/// Texts and marks that a showcase hangs on a figure. The figure's view ends it.
class IActorBadge : public engine::Component {
 public:
  /// Destroys it with its object.
  virtual void Dispose() = 0;
};

}  // namespace Game::Logic::Entity
