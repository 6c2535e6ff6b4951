#pragma once

#include "script/config/sheet_check.h"
#include "script/config/sheet_row.h"

namespace Game::Config {

/// A level of the pinball table, as a person draws it.
class ConfPinballLayout : public PBIEntitySheet {
 public:
  Column<std::string, "monsters"> monsters{this};  // a letter for each template of the table, in its order
  Column<int, "balls"> balls{this};
  Column<std::vector<std::string>, "rows"> rows{this};  // from the top; a letter for each cell, a dot for an empty one

  std::vector<script::RowFault> Check() const;
};

}  // namespace Game::Config
