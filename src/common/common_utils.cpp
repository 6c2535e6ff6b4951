/*
 * Answers small questions from the configuration sheets, and converts a few values without them.
 * Language lookups go through a cache that FindLanguageId fills and GetKaiChangVideoPath benefits
 * from.
 */
#include "common/common_utils.h"

#include <cstdint>

#include "core/parse.h"
#include "engine/log.h"
#include "script/config/general_sheets.h"
#include "script/config/language_sheets.h"
#include "script/config/lua_data_manager.h"

namespace Game::Common {

// The rightmost character is bit 0, so "110" gives 6.
int CommonUtils::GetMask(std::string_view str) {
  std::uint32_t mask = 0;
  for (std::size_t i = 0; i < str.size(); ++i) {
    if (str[str.size() - 1 - i] == '1') mask |= 1u << i % 32;
  }
  return static_cast<int>(mask);
}

// Rules 3 to 7 map in order to occupations 0 to 4; 8, for example, gives -1.
EOccupationType CommonUtils::GetOccupationType(int skillRuleType) {
  const bool ofOccupation = skillRuleType >= 3 && skillRuleType <= 7;
  return static_cast<EOccupationType>(ofOccupation ? skillRuleType - 3 : -1);
}

bool CommonUtils::IsNewSkillFunctionOpen() {
  const auto row = script::FindRow<Config::ConfCommonParam>(100270, false);
  return row && core::TryParseNumber<int>(row->param1()) == 1;
}

// Only hits are cached, so an unknown code walks the whole sheet on each call. If the sheet fails
// to load, nothing is stored and a later call tries again.
std::optional<int> CommonUtils::FindLanguageId(const std::string& language) {
  if (const auto known = cacheLanguageId.find(language); known != cacheLanguageId.end()) return known->second;
  script::DataHandle sheet;
  engine::Guard("reading the languages", [&] {
    sheet = script::LuaDataManager::GetInstance().LoadLuaData("GameConfig/Data/ConfLanguage", false);
  });
  if (!sheet) return std::nullopt;
  for (const int id : sheet->GetIntKeys()) {
    const auto row = script::FindRow<Config::ConfLanguage>(id, false);
    if (row && row->short_name() == language) return cacheLanguageId[language] = id;
  }
  return std::nullopt;
}

// An unknown language gets the video of language 2, through the fallback in GetLanguageId.
std::string CommonUtils::GetKaiChangVideoPath(const std::string& language) {
  const auto row = script::FindRow<Config::ConfLanguage>(GetLanguageId(language));
  if (!row || row->open_timeline_path().empty() || row->open_timeline().empty()) return {};
  return row->open_timeline_path() + "/" + row->open_timeline();
}

}  // namespace Game::Common
