/*
 * Lists the row types of properties, graphics qualities, signature levels, texts and arena
 * restrictions.
 */
#include "script/config/property_sheets.h"

#include "script/config/types_of.h"

namespace Game::Config {

std::span<const script::RowType* const> PropertySheets() {
  return TypesOf<ConfProperty, ConfQualityInfo, ConfSignatureLevel, ConfText, ConfWorldArenaForbid>();
}

}  // namespace Game::Config
