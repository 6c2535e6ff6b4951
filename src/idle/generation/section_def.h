#pragma once

#include <vector>

#include "engine/scene/component.h"

namespace Game::Logic::OfflineBattle {

class SceneNodeSet;

/// How a chain of pieces is laid: how many, and which sets take turns.
class SectionDef final : public engine::Component {
 public:
  enum class SetIterateMode { Loop };

  int sectionLenMin = 2, sectionLenMax = 5;
  std::vector<engine::Ptr<SceneNodeSet>> optionalSets;
  SetIterateMode mode = SetIterateMode::Loop;
  bool beginSetControled = true;  // else a chain goes on where the last one ended
  int beginSetIndex = 0;
  bool beginSetRandom = false;
  bool endSetControled = false;  // the length fits the set of the last piece
  int endSetIndex = 0;
  int curSetIndex = 0;  // whose turn it is

  /// Called before each chain.
  void Reset();
  int RandLen() const;
  /// Null without sets.
  SceneNodeSet* NextSet();

  static void Fields(auto& self, auto&& field) {
    field("sectionLenMin", self.sectionLenMin);
    field("sectionLenMax", self.sectionLenMax);
    field("optionalSets", self.optionalSets);
    field("mode", self.mode);
    field("beginSetControled", self.beginSetControled);
    field("beginSetIndex", self.beginSetIndex);
    field("beginSetRandom", self.beginSetRandom);
    field("endSetControled", self.endSetControled);
    field("endSetIndex", self.endSetIndex);
    field("curSetIndex", self.curSetIndex);
  }
};

}  // namespace Game::Logic::OfflineBattle
