/*
 * Lists the row types of effects, camera moves, head texts and skill states, with
 * ConfArtifactffect, ConfArtifact's element row.
 */
#include "script/config/effect_sheets.h"

#include "script/config/types_of.h"

namespace Game::Config {

std::span<const script::RowType* const> EffectSheets() {
  return TypesOf<ConfArtifact, ConfArtifactffect, ConfCameraTween, ConfEffect, ConfHeadInfo, ConfShock,
                 ConfSkillState>();
}

}  // namespace Game::Config
