#pragma once

#include <string>

#include "engine/math.h"
#include "render/effects/particle_type.h"

namespace Game::Common {
class ParticleInstance;
}

namespace Game::Logic::Entity {

class ActorInstance;

/// Shows an effect on a figure, as its row of ConfEffect says; `offset` comes on top. Returns null when there is no
/// such effect.
Common::ParticleInstance* AttachActorEffect(ActorInstance& actor, const std::string& name, Common::EParticleType type,
                                            int layer, engine::Vector3 offset = {});

}  // namespace Game::Logic::Entity
