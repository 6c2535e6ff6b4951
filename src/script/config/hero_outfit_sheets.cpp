/*
 * Lists the row types of hero voices, outfits, wings and signatures, with ConfHeroAudio's element
 * row.
 */
#include "script/config/hero_outfit_sheets.h"

#include "script/config/types_of.h"

namespace Game::Config {

std::span<const script::RowType* const> HeroOutfitSheets() {
  return TypesOf<ConfHeroAudio, ConfHeroLanguageAudio, ConfHeroOutfit, ConfSignatureLevel, ConfWingsSheet>();
}

}  // namespace Game::Config
