#pragma once

#include <string>

#include "engine/delegate.h"
#include "engine/math.h"

namespace Game::Common {
class ParticleInstance;
}
namespace Game::Logic::Entity {
class ActorInstance;
}

/// Marks and other effects on a map, by their rows of ConfEffect.
namespace Game::Logic::Exploration {

struct CommonDefine {
  static constexpr const char* DangerInteractionParticleName = "fx_gezi_003_lod";  // on a monster
  static constexpr const char* SafeInteractionParticleName = "fx_gezi_001_lod";    // on all else that waits
  static constexpr const char* PathParticleName = "fx_gezi_004_lod";               // on each cell of a path
  static constexpr const char* PlayerStandParticleName = "fx_gezi_005_lod";        // below the token
  static constexpr const char* PathEndPointParticleName = "fx_gezi_002_lod";
  static constexpr const char* PathEndPointArrowParticleName = "fx_gezi_target_lod";
  static constexpr const char* ArrowParticleName = "fx_gezi_ripple_lod";  // where scripts point to
};

using Effect = engine::Ptr<Common::ParticleInstance>;

/// Plays an effect; none for a name without a row. It ends by itself when the row says so; the reference reads as
/// missing then.
Effect PlayAt(const std::string& name, engine::Vector3 place,
              engine::Delegate<Common::ParticleInstance&> onEnd = nullptr);
/// Plays an effect on a figure, as the row says.
Effect PlayOn(const std::string& name, Entity::ActorInstance& actor, engine::Vector3 offset = {});
/// Ends an effect, if it still plays.
void End(Effect& effect);

}  // namespace Game::Logic::Exploration
