#pragma once

namespace Game::Logic::Skill {

/// What a cast does with the moment in which the fight may stand still: shows it, or leaves that time out.
enum class EFreezeFrameType : int { NONE = 0, NORMAL = 1, CUTOFF = 2 };

}  // namespace Game::Logic::Skill
