#pragma once

#include "script/config/sheet_check.h"
#include "script/config/sheet_row.h"

namespace Game::Config {

/// What one may spend on a bridge, and one that holds. A beam is its kind and the cells where it begins and ends:
/// "plank -3 0 -1 0".
class ConfBridgeLevel : public PBIEntitySheet {
 public:
  Column<int, "coins"> coins{this};
  Column<std::vector<std::string>, "bridge"> bridge{this};

  std::vector<script::RowFault> Check() const;
};

}  // namespace Game::Config
