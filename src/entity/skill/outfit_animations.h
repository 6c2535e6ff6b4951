#pragma once

#include <memory>

namespace Game::Config {
class ConfSkillAnimation;
class ConfTriggerAnimation;
}  // namespace Game::Config
namespace Game::Logic::Entity {
class CharacterEntity;
}

/// What a skill shows may depend on the outfit: each returns the row of that id, or the one that the outfit has
/// instead. Null when there is none.
namespace Game::Logic::Skill {

using SkillAnimationRow = std::shared_ptr<const Config::ConfSkillAnimation>;
using TriggerAnimationRow = std::shared_ptr<const Config::ConfTriggerAnimation>;

SkillAnimationRow GetSkillAnimationConfWithOutfit(int id, const Entity::CharacterEntity* character);
TriggerAnimationRow GetTriggerAnimationConfWithOutfit(int id, const Entity::CharacterEntity* character);

// By the outfit's model; 0 and below: no outfit.
SkillAnimationRow GetSkillAnimationConfWithOutfit(int id, int outfitModelId);
TriggerAnimationRow GetTriggerAnimationConfWithOutfit(int id, int outfitModelId);

}  // namespace Game::Logic::Skill
