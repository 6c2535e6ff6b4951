#pragma once

#include <vector>

#include "common/entity_kinds.h"
#include "engine/math.h"
#include "engine/object.h"

namespace Game::Common {

/// What cameras ask of all entities.
class IEntityManager {
 public:
  struct Hero {
    int heroId = 0, modelId = 0, templateId = 0;
  };

  virtual ~IEntityManager() = default;
  /// Appends where in the world each entity stands that is alive and shown.
  virtual void AddLivingPositions(std::vector<engine::Vector3>& positions) const = 0;
  /// The characters of that group that are shown, in the manager's order.
  virtual std::vector<Hero> GetShownHeroes(EFightGroup group) const = 0;
  virtual void RemoveAllEntity() = 0;

  /// Whoever manages the entities; null while nobody does.
  static inline engine::Ptr<IEntityManager> current;
};

}  // namespace Game::Common
