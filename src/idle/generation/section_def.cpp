/*
 * Settles how many pieces a chain gets and which set each one comes from. Reset chooses the set to
 * begin with, RandLen fits the length to curSetIndex, and NextSet then moves that index round in a
 * circle, so RandLen has to be asked before NextSet.
 */
#include "idle/generation/section_def.h"

#include "engine/random.h"
#include "idle/generation/scene_node_set.h"

namespace Game::Logic::OfflineBattle {

void SectionDef::Reset() {
  if (!beginSetControled) return;
  curSetIndex = beginSetRandom ? engine::Random::Range(0, static_cast<int>(optionalSets.size())) : beginSetIndex;
}

int SectionDef::RandLen() const {
  const int length = engine::Random::Range(sectionLenMin, sectionLenMax + 1);
  const int count = static_cast<int>(optionalSets.size());
  if (!endSetControled || count == 0) return length;
  // Three sets, a start at 1, length 4 and end set 2: the last piece would use set 1, so 1 is
  // missing and the length becomes 5. If the maximum is 4, it becomes 4 + 1 - 3 = 2 instead.
  const int missing = endSetIndex - (length + curSetIndex - 1) % count;
  const int longer = length + missing + (missing < 0 ? count : 0);
  if (longer <= sectionLenMax) return longer;
  const int shorter = length + missing - (missing > 0 ? count : 0);
  return shorter >= sectionLenMin ? shorter : length;
}

SceneNodeSet* SectionDef::NextSet() {
  const int count = static_cast<int>(optionalSets.size());
  if (count == 0) return nullptr;
  // The remainder keeps the sign: -1 with 3 sets gives -1, and adding 3 makes it 2.
  const int index = (curSetIndex % count + count) % count;  // content may say anything
  curSetIndex = (index + 1) % count;
  return optionalSets[static_cast<std::size_t>(index)].get();
}

}  // namespace Game::Logic::OfflineBattle
