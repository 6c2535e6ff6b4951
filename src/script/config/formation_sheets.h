#pragma once

#include "script/config/sheet_row.h"

/// Places in formations.
namespace Game::Config {

/// A slot of a fight's formation. Slots count from 1.
class ConfBattlePosition : public PBIEntitySheet {
 public:
  Column<std::vector<float>, "position"> position{this};  // x, z; turned with the formation
  Column<int, "rotation"> rotation{this};
};

/// A monster's slot in idle battles.
class ConfHangupMonsterPosition : public PBIEntitySheet {
 public:
  Column<std::vector<float>, "position"> position{this};  // x, z; from the point where monsters appear
  Column<int, "rotation"> rotation{this};                 // degrees
};

/// A slot of the formation that heroes walk in. Slots count from 1.
class ConfFormationPosition : public PBIEntitySheet {
 public:
  Column<std::vector<float>, "position"> position{this};  // x, z
};

class ConfWorldBossFormationPosition : public PBIEntitySheet {
 public:
  Column<std::vector<float>, "position"> position{this};
};

/// A passive effect of a place in the formation.
class ConfMagicLeaguePositionPassive : public PBIEntitySheet {
 public:
  Column<int, "type"> type{this};
  Column<std::string, "position_effect"> position_effect{this};  // shown there; asset Prefab/Character/<name>
};

}  // namespace Game::Config
