#pragma once

#include <functional>
#include <string>
#include <vector>

#include "script/config/lua_row.h"

namespace script {

/// Something in a row that has the right type and still makes no sense.
struct RowFault {
  std::string column, what;
};
using RowCheck = std::vector<RowFault> (*)(const LuaRow& row);
void AddRowCheck(const RowType& type, RowCheck check);
/// Lets the build ask the class of a sheet's rows, by its `std::vector<RowFault> Check() const`. A described.cpp says
/// so.
template <class T>
void CheckRows() {
  AddRowCheck(kRowType<T>, [](const LuaRow& row) { return static_cast<const T&>(row).Check(); });
}

/// The assets whose paths begin like that, in lower case.
using FindAssets = std::function<std::vector<std::string>(const std::string& path)>;

/// Reads every sheet in GameConfig/Data/ below the folder of a game's scripts, and says what is wrong there, a line
/// each:
///
///   GameConfig/Data/ConfAction.lua:12: [7]: expected a column of ConfAction, found "damage_akt1"; did you mean
///   "damage_act1"?
///
/// Columns and their types come from the classes of the rows. Ids must be those of a row in their sheet, effects and
/// models must be there as assets, and figures must have the animations that their heroes play.
std::string CheckSheets(const std::string& scriptFolder, const FindAssets& findAssets);

}  // namespace script
