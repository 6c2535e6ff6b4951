/*
 * Lists the row types of parameters, pools, atlases, ad units, device grades and GM tools,
 * together with their element rows, such as ConfGMParam.
 */
#include "script/config/general_sheets.h"

#include "script/config/types_of.h"

namespace Game::Config {

std::span<const script::RowType* const> GeneralSheets() {
  return TypesOf<ConfAdsPlacement, ConfAdsPlacementParam, ConfAtlasGroup, ConfCPUHardWare, ConfCacheInfo,
                 ConfCommonParam, ConfGMParam, ConfGMTool, ConfGMToolLabel, ConfGPUHardWare, ConfHardWareConfig,
                 ConfQualityInfo, ConfQualityInfos>();
}

}  // namespace Game::Config
