#pragma once

/// What entities and fights say of an entity. Scripts and messages use the numbers.
namespace Game::Logic::Entity {

enum class EntityShowState : int { None = 0, ShowMode = 1, ShowTitle = 2, ShowFull = 3, Hide = 4, Unknown = 5 };

/// Why a character died. Killed ones make no show of it; Manual ones lie until somebody revives them.
enum class EDeathReason : int { Fight = 0, Kill = 1, Clean = 2, Manual = 3 };

/// Bits of a character's modes.
enum EEntityModeType : int { ENTITY_MODE_NONE = 0, ENTITY_MODE_FIGHT = 1, ENTITY_MODE_COUNT = 65535 };

}  // namespace Game::Logic::Entity
