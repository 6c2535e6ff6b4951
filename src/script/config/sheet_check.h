#pragma once

#include <functional>
#include <string>
#include <vector>

namespace script {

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
