/*
 * Fills the static balance numbers of fights from two configuration sources. A table ties rows of
 * the common sheet to members, and Init walks it, parses each text and stores the number. The race
 * matrix follows, cell by cell, from a Lua table.
 */
#include "local_service/fight_const_param.h"

#include "common/log/game_debug_log.h"
#include "core/parse.h"
#include "engine/log.h"
#include "script/config/general_sheets.h"
#include "script/config/lua_data_manager.h"

namespace Game::LocalService {
namespace {

using P = FightConstParam;

// An entry sets either number or whole. Init takes whole if it is not null, so an entry for an
// integer passes nullptr as its number.
struct NamedConstant {
  int row;  // of ConfCommonParam
  float* number;
  int* whole = nullptr;
};
constexpr NamedConstant kConstants[] = {
    {2, &P::intervalCoeff},
    {11, nullptr, &P::maxRage},
    {12, &P::addRageInterval},
    {13, nullptr, &P::killAddRage},
    {1001, &P::k1},
    {1002, &P::k2},
    {1003, &P::k3},
    {1004, &P::k4},
    {1006, &P::attackTargetUpdateInterval},
    {1007, &P::attackPosUpdateInterval},
    {1008, &P::hitMax},
    {1009, &P::hitMin},
    {1010, &P::critiMax},
    {1011, &P::critiMin},
    {1012, &P::blockMax},
    {1013, &P::blockMin},
    {1014, &P::blockCoeff},
    {1015, &P::gsAttackCoeff},
    {1016, &P::gsHpCoeff},
};

template <class T>
void Load(const std::string& text, int row, T& constant) {
  if (const auto number = core::TryParseNumber<T>(text)) {
    constant = *number;
  } else {
    Common::GameDebugLog::LogError("ConfCommonParam " + std::to_string(row) + " is no number: \"" + text + "\"");
  }
}

}  // namespace

void FightConstParam::Init() {
  for (const NamedConstant& constant : kConstants) {
    const auto row = script::FindRow<Config::ConfCommonParam>(constant.row);
    if (!row) continue;
    constant.whole ? Load(row->param1(), constant.row, *constant.whole)
                   : Load(row->param1(), constant.row, *constant.number);
  }
  // This has to follow the loop, which may just have written row 2 into it.
  intervalCoeff = 0;  // whatever the sheet says: bodies touch

  const auto races = script::LuaDataManager::GetInstance().LoadLuaData("GameConfig/Data/ConfRace");
  for (int attacker = 0; races && attacker < 5; ++attacker) {
    const auto row = races->GetValue<script::LuaDataInfo>(attacker);
    for (int target = 0; row && target < 5; ++target) {
      const std::string column = "race_" + std::to_string(target);
      float& coefficient = raceCoeff[static_cast<std::size_t>(attacker)][static_cast<std::size_t>(target)];
      // The cell holds 0 if the reading below does not get as far as its assignment. A missing
      // attacker row skips this, so its five cells keep their former values.
      coefficient = 0;
      engine::Guard("reading ConfRace", [&] { coefficient = row->GetValue<float>(column.c_str()); });
    }
  }
}

}  // namespace Game::LocalService
