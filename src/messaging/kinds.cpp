/*
 * Turns languages into the service's names and back; the two Chinese ones are spelled out, as no
 * enumerator can hold a hyphen.
 */
#include "messaging/kinds.h"

#include "messaging/parse_enum.h"

namespace com::zemo::mirl {

std::string GetTranslatedLanguage(TranslateLanguage language) {
  if (language == TranslateLanguage::zh_cn) return "zh-CN";
  if (language == TranslateLanguage::zh_tw) return "zh-TW";
  if (language == TranslateLanguage::None) return "";
  return core::EnumName(language);
}

TranslateLanguage ParseLanguage(const std::string& name) {
  return ParseEnum<TranslateLanguage>(name);
}

}  // namespace com::zemo::mirl
