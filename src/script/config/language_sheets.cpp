/*
 * Supplies the row classes for languages, texts, message codes and message positions.
 */
#include "script/config/language_sheets.h"

#include "script/config/types_of.h"

namespace Game::Config {

std::span<const script::RowType* const> LanguageSheets() {
  return TypesOf<ConfLanguage, ConfMessageCode, ConfMessagePos, ConfText>();
}

}  // namespace Game::Config
