#pragma once

#include "script/config/sheet_row.h"

/// General parameters, pools, atlases and tools.
namespace Game::Config {

/// General parameters.
class ConfCommonParam : public PBIEntitySheet {
 public:
  Column<std::string, "info"> info{this};
  Column<std::string, "param1"> param1{this};  // the parameter value as text
  Column<std::string, "param2"> param2{this};
  Column<std::string, "param3"> param3{this};
  Column<std::string, "param4"> param4{this};
  Column<std::string, "param5"> param5{this};
  Column<std::string, "param6"> param6{this};
  Column<std::string, "param7"> param7{this};
  Column<std::string, "param8"> param8{this};
  Column<std::string, "param9"> param9{this};
  Column<std::string, "param10"> param10{this};
  Column<std::string, "param11"> param11{this};
};

/// Sizes of a run-time icon atlas.
class ConfAtlasGroup : public PBSEntitySheet {
 public:
  Column<int, "atlas_width"> atlas_width{this};      // width of the run-time icon atlas texture
  Column<int, "atlas_height"> atlas_height{this};    // height of the run-time icon atlas texture
  Column<int, "sprite_width"> sprite_width{this};    // width of one icon cell in the atlas
  Column<int, "sprite_height"> sprite_height{this};  // height of one icon cell in the atlas
};

/// One pool size pair.
class ConfQualityInfos : public LuaRow {
 public:
  Column<int, "min_count"> min_count{this};  // minimum number of objects the pool keeps
  Column<int, "max_count"> max_count{this};  // maximum number of objects the pool keeps
};

/// Settings of one object pool.
class ConfCacheInfo : public PBIEntitySheet {
 public:
  Column<int, "life_time"> life_time{this};  // lifetime given to the pool of this type
  Column<std::vector<Row<ConfQualityInfos>>, "quality_infos"> quality_infos{this};
};

class ConfAdsPlacementParam : public LuaRow {
 public:
  Column<std::string, "param"> param{this};  // an ad unit id
};

/// Advertising placements.
class ConfAdsPlacement : public PBIEntitySheet {
 public:
  Column<int, "id"> id{this};  // the advertising game id
  Column<std::vector<Row<ConfAdsPlacementParam>>, "android_param_list"> android_param_list{this};
  Column<std::vector<Row<ConfAdsPlacementParam>>, "ios_param_list"> ios_param_list{this};
};

class ConfCPUHardWare : public LuaRow {
 public:
  Column<std::string, "cpu_name"> cpu_name{this};
  Column<int, "level"> level{this};
  Column<std::string, "adjust"> adjust{this};
};

class ConfGPUHardWare : public LuaRow {
 public:
  Column<std::string, "gpu_name"> gpu_name{this};
  Column<int, "quality"> quality{this};
  Column<bool, "change_resolution"> change_resolution{this};
  Column<int, "max_resolution"> max_resolution{this};
  Column<std::string, "adjust"> adjust{this};
};

class ConfHardWareConfig : public PBEntityXml {
 public:
  Column<std::vector<Row<ConfCPUHardWare>>, "CPUHardWare"> CPUHardWare{this};
  Column<std::vector<Row<ConfGPUHardWare>>, "GPUHardWare"> GPUHardWare{this};
};

/// One input field of a tool.
class ConfGMParam : public LuaRow {
 public:
  Column<std::string, "parameter_name"> parameter_name{this};  // label of the input field
  Column<int, "original_value"> original_value{this};          // initial value of the field
  Column<std::string, "source_locat"> source_locat{this};      // name of a sheet offering values for the field
  Column<std::string, "source_name"> source_name{this};        // column of that sheet shown for each offered value
  Column<std::string, "source_name2"> source_name2{this};      // second column shown for each offered value
  Column<int, "source_begin"> source_begin{this};              // first id of the offered rows
  Column<int, "source_end"> source_end{this};                  // last id of the offered rows
};

/// One tool of the developer GM window.
class ConfGMTool : public PBIEntitySheet {
 public:
  Column<std::string, "button_id"> button_id{this};  // caption of the tool button
  Column<int, "label_id"> label_id{this};
  Column<std::string, "command"> command{this};  // GM command text
  Column<std::vector<Row<ConfGMParam>>, "parameter_list"> parameter_list{this};
};

/// One tab of the GM window.
class ConfGMToolLabel : public PBIEntitySheet {
 public:
  Column<std::string, "label"> label{this};      // caption of the tab
  Column<int, "label_order"> label_order{this};  // the tab number that label_id of tools refers to
};

}  // namespace Game::Config
