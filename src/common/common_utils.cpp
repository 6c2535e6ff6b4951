#include "common/common_utils.h"

#include "core/parse.h"
#include "script/config/general_sheets.h"
#include "script/config/lua_data_manager.h"

namespace Game::Common {

EOccupationType CommonUtils::GetOccupationType(int skillRuleType) {
  const bool ofOccupation = skillRuleType >= 3 && skillRuleType <= 7;
  return static_cast<EOccupationType>(ofOccupation ? skillRuleType - 3 : -1);
}

bool CommonUtils::IsNewSkillFunctionOpen() {
  const auto row = script::FindRow<Config::ConfCommonParam>(100270, false);
  return row && core::TryParseNumber<int>(row->param1()) == 1;
}

}  // namespace Game::Common
