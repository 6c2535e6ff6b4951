#pragma once

#include <optional>

#include "minigames/crowd/first/cm_trap_or_door.h"
#include "minigames/crowd/s_door_data.h"

namespace Game::Logic::Entity {
class CharacterEntity;
}

namespace Game::Logic::CountMasterNew {

/// Stands across half of the road. Works once. For scripts that run the game themselves it is one of theirs.
class CMTrapOrDoor final : public CountMaster::CMTrapOrDoor {
 public:
  int m_pointIndex = 0;  // for scripts
  bool m_isUse = false;  // it does nothing any more

  void SetData(const SDoorData& data) {
    data_ = data;
    m_isUse = false;
  }
  const std::optional<SDoorData>& GetData() const { return data_; }
  /// Whether the hero runs into it, which uses it up. Also notes which checkpoint the hero has reached.
  bool IsTriggerDoor(const Entity::CharacterEntity* hero, int& passIndex);
  void SimulationTriggerEnter(int entityId);
  /// Hears that its neighbour of that checkpoint was used.
  void HindenItemEff(int checkpoint);

  static void Fields(auto& self, auto&& field) {
    Organ::Fields(self, field);
    field("m_pointIndex", self.m_pointIndex);
  }

 private:
  void UseUp();

  std::optional<SDoorData> data_;
};

}  // namespace Game::Logic::CountMasterNew
