#pragma once

#include "script/config/sheet_check.h"
#include "script/config/sheet_row.h"

namespace Game::Config {

/// A level of the pachinko board. Its baskets are counted from the left, from 1 on, and each has one prize.
class ConfPachinkoLevel : public PBIEntitySheet {
 public:
  Column<int, "nuts"> nuts{this};  // chestnuts to throw
  Column<std::vector<int>, "golden"> golden{this};
  Column<std::vector<int>, "purple"> purple{this};
  Column<std::vector<int>, "blue"> blue{this};

  std::vector<script::RowFault> Check() const;
};

}  // namespace Game::Config
