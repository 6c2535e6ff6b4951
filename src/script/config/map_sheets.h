/*
 * Declares the rows that describe a map as a tree. A ConfMap holds one table for each kind of
 * content, that table holds a single list column, and the list holds the entries. The text in a
 * column's type is the key that a sheet writes, so a change to it must be made in the sheets as
 * well; the sheet check refuses a key that no column has.
 */
#pragma once

#include "script/config/sheet_row.h"

/// Maps and what is placed on them.
namespace Game::Config {

class Position : public LuaRow {
 public:
  Column<float, "x"> x{this};
  Column<float, "y"> y{this};
  Column<float, "z"> z{this};
};

/// A creature on the map.
class Creator : public LuaRow {
 public:
  Column<int, "id"> id{this};
  Column<int, "group_id"> group_id{this};
  Column<std::string, "name"> name{this};
  Column<int, "tpl_id"> tpl_id{this};
  // A number, unlike is_need_find and is_show, for which the check takes only true or false.
  Column<int, "auto_born"> auto_born{this};
  Column<float, "angle"> angle{this};
  Column<int, "disappear_time"> disappear_time{this};
  Column<int, "revive_time"> revive_time{this};
  Column<int, "layer"> layer{this};
  Column<bool, "is_need_find"> is_need_find{this};
  // A table of its own with x, y and z, whereas TransferId has these three among its own columns.
  Column<Row<Position>, "born_position"> born_position{this};
  Column<bool, "is_show"> is_show{this};
  Column<std::string, "default_talk"> default_talk{this};
  Column<std::string, "dub_id"> dub_id{this};
};

// The level between a map and its entries; a sheet writes creatures = {creator = {{...}, {...}}}.
class Creatures : public LuaRow {
 public:
  Column<std::vector<Row<Creator>>, "creator"> creator{this};
};

class TransferId : public LuaRow {
 public:
  Column<int, "id"> id{this};
  Column<int, "group_id"> group_id{this};
  Column<std::string, "name"> name{this};
  Column<float, "x"> x{this};
  Column<float, "y"> y{this};
  Column<float, "z"> z{this};
};

class PBTransFerPoint : public LuaRow {
 public:
  Column<std::vector<Row<TransferId>>, "transfer_id"> transfer_id{this};
};

// A corner has no y, so the outline says nothing about height.
class ConfMapPolygonPoint : public LuaRow {
 public:
  Column<float, "x"> x{this};
  Column<float, "z"> z{this};
};

class ConfMapPolygonPoints : public LuaRow {
 public:
  // One letter parts the two levels: MapPolygonPoints in the area holds MapPolygonPoint, the list.
  Column<std::vector<Row<ConfMapPolygonPoint>>, "MapPolygonPoint"> MapPolygonPoint{this};
};

/// Its shape says which of the columns from radius on are filled.
class ConfMapArea : public LuaRow {
 public:
  Column<int, "id"> id{this};
  Column<int, "group_id"> group_id{this};
  Column<int, "fight_group"> fight_group{this};
  Column<int, "AreaMonsterId"> AreaMonsterId{this};
  Column<Row<Position>, "AreaPosition"> AreaPosition{this};
  Column<std::string, "shape"> shape{this};
  // A whole number, while the bounds below may have fractions.
  Column<int, "radius"> radius{this};
  Column<float, "xmin"> xmin{this};
  Column<float, "zmin"> zmin{this};
  Column<float, "xmax"> xmax{this};
  Column<float, "zmax"> zmax{this};
  // The check has no entry of its own for a Vector3, so it asks for a table here.
  Column<engine::Vector3, "center"> center{this};
  Column<Row<ConfMapPolygonPoints>, "MapPolygonPoints"> MapPolygonPoints{this};
};

class ConfMapAreas : public LuaRow {
 public:
  Column<std::vector<Row<ConfMapArea>>, "MapArea"> MapArea{this};
};

class ConfSecureAarea : public LuaRow {
 public:
  Column<int, "id"> id{this};
  Column<int, "group_id"> group_id{this};
  Column<std::string, "owner_camp"> owner_camp{this};
};

class ConfSecureAareas : public LuaRow {
 public:
  // The spelling of the class and of the column differ; sheets use the column's.
  Column<std::vector<Row<ConfSecureAarea>>, "secure_area"> secure_area{this};
};

class ConfFishArea : public LuaRow {
 public:
  Column<int, "id"> id{this};
  Column<engine::Vector3, "direction"> direction{this};
};

class ConfFishAreas : public LuaRow {
 public:
  Column<std::vector<Row<ConfFishArea>>, "fish_area"> fish_area{this};
};

class ConfSoundArea : public LuaRow {
 public:
  Column<int, "id"> id{this};
  Column<std::string, "sound_name"> sound_name{this};
};

class ConfSoundAreas : public LuaRow {
 public:
  Column<std::vector<Row<ConfSoundArea>>, "sound_area"> sound_area{this};
};

/// What is placed on a map.
class ConfMap : public PBIEntitySheet {
 public:
  Column<std::string, "name"> name{this};
  Column<std::string, "scene"> scene{this};
  Column<int, "type"> type{this};
  // From here on each column leads to one of the tables with a single list.
  Column<Row<Creatures>, "creatures"> creatures{this};
  Column<Row<PBTransFerPoint>, "TransFerPoint"> TransFerPoint{this};
  Column<Row<ConfMapAreas>, "MapAreas"> MapAreas{this};
  Column<Row<ConfSecureAareas>, "secure_areas"> secure_areas{this};
  Column<Row<ConfFishAreas>, "fish_areas"> fish_areas{this};
  Column<Row<ConfSoundAreas>, "sound_areas"> sound_areas{this};
};

}  // namespace Game::Config
