#pragma once

#include "script/config/sheet_check.h"
#include "script/config/sheet_row.h"

/// The games of the fair and their levels.
namespace Game::Config {

class FairLevel : public LuaRow {
 public:
  Column<std::string, "name"> name{this};
  Column<std::vector<int>, "points"> points{this};  // that light the first, the second and the third lamp
};

/// A card at the fair. Its levels lie in the game's own sheets and scenes, in the same order.
class ConfFairGame : public PBSEntitySheet {
 public:
  Column<std::string, "name"> name{this};
  Column<std::vector<std::string>, "words"> words{this};  // two lines of what it is about
  Column<std::string, "picture"> picture{this};           // a sprite of UI/Atlas/fair
  Column<int, "scene"> scene{this};                       // a ConfScene id
  Column<std::string, "panel"> panel{this};               // a ConfUIPanel id: its script is the game
  Column<std::vector<Row<FairLevel>>, "levels"> levels{this};

  std::vector<script::RowFault> Check() const;
};

}  // namespace Game::Config
