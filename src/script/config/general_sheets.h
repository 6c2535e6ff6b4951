#pragma once

#include "script/config/sheet_row.h"

/// General parameters, pools and atlases.
namespace Game::Config {

/// Parameters by fixed ids that their readers name.
class ConfCommonParam : public PBIEntitySheet {
 public:
  Column<std::string, "info"> info{this};
  Column<std::string, "param1"> param1{this};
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

class ConfQualityInfos : public LuaRow {
 public:
  Column<int, "min_count"> min_count{this};
  Column<int, "max_count"> max_count{this};
};

/// The sizes of an object pool; the id is the pool's type.
class ConfCacheInfo : public PBIEntitySheet {
 public:
  Column<int, "life_time"> life_time{this};  // seconds that a parked object may stay
  Column<std::vector<Row<ConfQualityInfos>>, "quality_infos"> quality_infos{this};  // for low, medium and high quality
};

/// The sizes of an atlas of icons that is made at run time, in pixels; the id is the group's name.
class ConfAtlasGroup : public PBSEntitySheet {
 public:
  Column<int, "atlas_width"> atlas_width{this};
  Column<int, "atlas_height"> atlas_height{this};
  Column<int, "sprite_width"> sprite_width{this};
  Column<int, "sprite_height"> sprite_height{this};
};

}  // namespace Game::Config
