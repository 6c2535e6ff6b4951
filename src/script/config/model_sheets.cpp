/*
 * Lists the row types of models, with the nested rows for effects and pets.
 */
#include "script/config/model_sheets.h"

#include "script/config/types_of.h"

namespace Game::Config {

std::span<const script::RowType* const> ModelSheets() {
  return TypesOf<ConfBindEffect, ConfModel, ConfOutfitEffectReplaceNode, ConfPetAniNode>();
}

}  // namespace Game::Config
