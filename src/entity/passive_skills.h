#pragma once

#include <algorithm>

namespace Game::Logic::Entity {

/// Whether the row of a boss lists the skill as a passive one; not without a row.
template <class Row>
bool IsPassiveOf(const Row& row, int skillId) {
  if (!row) return false;
  return std::ranges::any_of(row->passive_skill_list(),
                             [&](const auto& skill) { return skill && skill->skill_id() == skillId; });
}

}  // namespace Game::Logic::Entity
