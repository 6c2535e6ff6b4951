#pragma once

#include "script/config/sheet_row.h"

/// Parameters, pools, atlases, advertising, devices and tools.
namespace Game::Config {

/// A parameter of the game. Whoever reads one knows its id.
class ConfCommonParam : public PBIEntitySheet {
 public:
  Column<std::string, "info"> info{this};
  Column<std::string, "param1"> param1{this};  // the value, as text; the client reads no other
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

/// Sizes of an icon atlas that is put together at run time.
class ConfAtlasGroup : public PBSEntitySheet {
 public:
  Column<int, "atlas_width"> atlas_width{this};  // of the whole texture
  Column<int, "atlas_height"> atlas_height{this};
  Column<int, "sprite_width"> sprite_width{this};  // of the cell for one icon
  Column<int, "sprite_height"> sprite_height{this};
};

/// How many objects a pool keeps.
class ConfQualityInfos : public LuaRow {
 public:
  Column<int, "min_count"> min_count{this};
  Column<int, "max_count"> max_count{this};
};

/// An object pool. The id is an EPoolType.
class ConfCacheInfo : public PBIEntitySheet {
 public:
  Column<int, "life_time"> life_time{this};  // seconds that an unused object stays
  // [0] for a low quality level or device, [1] for a medium one, else [2]
  Column<std::vector<Row<ConfQualityInfos>>, "quality_infos"> quality_infos{this};
};

class ConfAdsPlacementParam : public LuaRow {
 public:
  Column<std::string, "param"> param{this};  // an ad unit's id
};

/// The ad units of an advertising game.
class ConfAdsPlacement : public PBIEntitySheet {
 public:
  Column<int, "id"> id{this};
  // ad unit 1, then ad unit 2
  Column<std::vector<Row<ConfAdsPlacementParam>>, "android_param_list"> android_param_list{this};
  Column<std::vector<Row<ConfAdsPlacementParam>>, "ios_param_list"> ios_param_list{this};
};

/// The grade of a processor.
class ConfCPUHardWare : public LuaRow {
 public:
  Column<std::string, "cpu_name"> cpu_name{this};
  Column<int, "level"> level{this};
  Column<std::string, "adjust"> adjust{this};
};

/// The grade of a graphics chip.
class ConfGPUHardWare : public LuaRow {
 public:
  Column<std::string, "gpu_name"> gpu_name{this};
  Column<int, "quality"> quality{this};
  Column<bool, "change_resolution"> change_resolution{this};
  Column<int, "max_resolution"> max_resolution{this};
  Column<std::string, "adjust"> adjust{this};
};

/// The grades of devices.
class ConfHardWareConfig : public PBEntityXml {
 public:
  Column<std::vector<Row<ConfCPUHardWare>>, "CPUHardWare"> CPUHardWare{this};
  Column<std::vector<Row<ConfGPUHardWare>>, "GPUHardWare"> GPUHardWare{this};
};

/// An input field of a tool. It may offer the rows of a sheet.
class ConfGMParam : public LuaRow {
 public:
  Column<std::string, "parameter_name"> parameter_name{this};  // the field's caption
  Column<int, "original_value"> original_value{this};
  Column<std::string, "source_locat"> source_locat{this};  // the sheet's name; its first letter may be small
  Column<std::string, "source_name"> source_name{this};    // column that shows an offered row, ...
  Column<std::string, "source_name2"> source_name2{this};  // ... and another
  Column<int, "source_begin"> source_begin{this};          // first id offered
  Column<int, "source_end"> source_end{this};              // last id offered
};

/// A tool in the window of GM commands.
class ConfGMTool : public PBIEntitySheet {
 public:
  Column<std::string, "button_id"> button_id{this};  // the button's caption
  Column<int, "label_id"> label_id{this};            // label_order of its tab
  Column<std::string, "command"> command{this};      // {0}, {1} and {2} stand for the input fields
  Column<std::vector<Row<ConfGMParam>>, "parameter_list"> parameter_list{this};  // at most three are used
};

/// A tab in the window of GM commands.
class ConfGMToolLabel : public PBIEntitySheet {
 public:
  Column<std::string, "label"> label{this};      // the tab's caption
  Column<int, "label_order"> label_order{this};  // the number that tools name their tab by
};

/// Settings of a graphics quality. The id is its level.
class ConfQualityInfo : public PBIEntitySheet {
 public:
  Column<float, "static_object_layer_clip_distance"> static_object_layer_clip_distance{this};
  Column<float, "dynamic_object_layer_clip_distance"> dynamic_object_layer_clip_distance{this};
  Column<float, "static_effect_layer_cull_distance"> static_effect_layer_cull_distance{this};
  Column<float, "player_layer_cull_distance"> player_layer_cull_distance{this};
  Column<float, "monster_layer_cull_distance"> monster_layer_cull_distance{this};
  Column<int, "shadow_quality"> shadow_quality{this};  // QualityLevelType
  Column<int, "shader_lod"> shader_lod{this};          // level of detail
  Column<bool, "screen_bloom"> screen_bloom{this};
  Column<bool, "depth_of_field"> depth_of_field{this};
  Column<bool, "distort_effect"> distort_effect{this};
  Column<int, "anti_aliasing"> anti_aliasing{this};
  Column<float, "screen_scale"> screen_scale{this};
  Column<int, "max_resolution"> max_resolution{this};
  Column<int, "max_ppi"> max_ppi{this};
  Column<int, "load_count_per_tick"> load_count_per_tick{this};  // most loads in a tick
};

}  // namespace Game::Config
