/*
 * Maps records to XML and back. A record has a static Xml that pairs its fields with names in the
 * document; being a template, it serves reading and writing alike, so both directions stay in
 * step. Derived records run their base's Xml first, then add their own fields. AnyArea alone needs
 * two separate functions, because reading has to choose a type before there are fields to fill. A
 * map's data hangs below Maps, while PBMapConfig is a separate root that lists maps.
 */
#pragma once

#include <string>
#include <variant>
#include <vector>

#include "core/xml_records.h"

/// What the map editor writes: settings, the list of maps, and what stands on each map.
namespace Game::Common::MapEditor {

// The editor's settings store these numbers as plain integers and are searched by them, so
// renumbering would make entries match other types.
enum class EElementType : int {
  None = 0,
  Creature = 1,
  AreaEllipse = 2,
  AreaRectangle = 3,
  AreaPolygon = 4,
  Group = 5,
  Transfer = 6,
  SecurityArea = 7,
  FishArea = 8,
  SoundArea = 9,
  RevivePoint = 10,
};
enum class EElementOperationType : int { Create = 0, Modify = 1 };

// Has no tag of its own: whoever holds it names it, such as "born_position" for a creature or
// "MapPolygonPoint" for a corner.
struct ElementPosition {
  float x = 0, y = 0, z = 0;

  static void Xml(auto& self, auto&& xml) {
    xml.Attribute("x", self.x);
    xml.Attribute("y", self.y);
    xml.Attribute("z", self.z);
  }
};

/// Base of everything on a map.
struct MapElement {
  int ElementId = 0, group_id = 0, fight_group = 0;
  std::string ElementObjName, ElementNote;
  bool NameFlag = false;

  // The quoted names are the file format and need not match the members: ElementId is "id" there.
  // A member can be renamed freely, but a changed string no longer matches existing files.
  static void Xml(auto& self, auto&& xml) {
    xml.Attribute("id", self.ElementId);
    xml.Attribute("group_id", self.group_id);
    xml.Attribute("fight_group", self.fight_group);
    xml.Attribute("name", self.ElementObjName);
    xml.Attribute("note", self.ElementNote);
    xml.Attribute("name_flag", self.NameFlag);
  }
};

// A new creature starts at level 1 and shown; its other own fields start at zero, false or empty.
// Its place is a child element, the rest are attributes.
struct MapCreature : MapElement {
  int tpl_id = 0, auto_born = 0;
  float angle = 0, disappear_time = 0, revive_time = 0;
  int layer = 0, level = 1;
  bool is_need_find = false, is_show = true;
  std::string default_talk, dub_id;
  ElementPosition born_position;

  static void Xml(auto& self, auto&& xml) {
    MapElement::Xml(self, xml);
    xml.Attribute("tpl_id", self.tpl_id);
    xml.Attribute("auto_born", self.auto_born);
    xml.Attribute("angle", self.angle);
    xml.Attribute("disappear_time", self.disappear_time);
    xml.Attribute("revive_time", self.revive_time);
    xml.Attribute("layer", self.layer);
    xml.Attribute("level", self.level);
    xml.Attribute("is_need_find", self.is_need_find);
    xml.Attribute("is_show", self.is_show);
    xml.Attribute("default_talk", self.default_talk);
    xml.Attribute("dub_id", self.dub_id);
    xml.Element("born_position", self.born_position);
  }
};

// What all shapes share, and also a complete area by itself. AreaShape is mere text here: AnyArea
// picks the type by "xsi:type", not by this field.
struct MapArea : MapElement {
  std::string AreaName, AreaShape;
  int MonsterCreatureId = 0;
  ElementPosition AreaPosition;

  static void Xml(auto& self, auto&& xml) {
    MapElement::Xml(self, xml);
    xml.Attribute("AreaName", self.AreaName);
    xml.Attribute("AreaMonsterId", self.MonsterCreatureId);
    xml.Attribute("shape", self.AreaShape);
    xml.Element("AreaPosition", self.AreaPosition);
  }
};
// Both radii, the single radius and the centre's text are stored side by side; the record does not
// derive one from another.
struct MapAreaEllipse : MapArea {
  float RadiusX = 0, RadiusY = 0, radius = 0;
  std::string AreaCenter;

  static void Xml(auto& self, auto&& xml) {
    MapArea::Xml(self, xml);
    xml.Attribute("RadiusX", self.RadiusX);
    xml.Attribute("RadiusY", self.RadiusY);
    xml.Attribute("center", self.AreaCenter);
    xml.Attribute("radius", self.radius);
  }
};
// The corners' order in the vector is the outline's order, so it must not be sorted.
struct MapAreaPolygon : MapArea {
  std::vector<ElementPosition> MapPolygonPoints;

  static void Xml(auto& self, auto&& xml) {
    MapArea::Xml(self, xml);
    xml.List("MapPolygonPoints", "MapPolygonPoint", self.MapPolygonPoints);
  }
};
struct MapAreaRectangle : MapArea {
  float Length = 0, Width = 0;
  // The names change on the way to the file: an Ymin of 3 is written as "zmin". Length and Width
  // are stored beside these bounds and are not checked against them.
  float Xmin = 0, Ymin = 0, Xmax = 0, Ymax = 0;  // y is the world's z

  static void Xml(auto& self, auto&& xml) {
    MapArea::Xml(self, xml);
    xml.Attribute("Length", self.Length);
    xml.Attribute("Width", self.Width);
    xml.Attribute("xmin", self.Xmin);
    xml.Attribute("zmin", self.Ymin);
    xml.Attribute("xmax", self.Xmax);
    xml.Attribute("zmax", self.Ymax);
  }
};
/// An area of any shape; the document names the shape's class. One that nobody knows is a plain area.
struct AnyArea {
  std::variant<MapArea, MapAreaEllipse, MapAreaPolygon, MapAreaRectangle> area;

  // The order must be that of the variant's alternatives, since its index picks the name: a
  // polygon has index 2 and is written as "MapAreaPolygon". A new shape needs a place at the same
  // position in both, and a branch in the reading function.
  static constexpr const char* kTypes[] = {"MapArea", "MapAreaEllipse", "MapAreaPolygon", "MapAreaRectangle"};

  static void Xml(AnyArea& self, const core::XmlRecordReader& xml);
  static void Xml(const AnyArea& self, core::XmlRecordWriter& xml);
};

// Lies on the ground plane: there is an x and a z, but no height.
struct TransferCoord : MapElement {
  float x = 0, z = 0, angle = 0;

  static void Xml(auto& self, auto&& xml) {
    MapElement::Xml(self, xml);
    xml.Attribute("x", self.x);
    xml.Attribute("z", self.z);
    xml.Attribute("angle", self.angle);
  }
};
struct SecurityAera : MapElement {
  std::string owner_camp;

  static void Xml(auto& self, auto&& xml) {
    MapElement::Xml(self, xml);
    xml.Attribute("owner_camp", self.owner_camp);
  }
};
struct FishAera : MapElement {
  float angle = 0;
  std::string mDirection;

  static void Xml(auto& self, auto&& xml) {
    MapElement::Xml(self, xml);
    xml.Attribute("angle", self.angle);
    xml.Attribute("direction", self.mDirection);
  }
};
struct SoundArea : MapElement {
  std::string mSoundName;

  static void Xml(auto& self, auto&& xml) {
    MapElement::Xml(self, xml);
    xml.Attribute("sound_name", self.mSoundName);
  }
};
struct PositionItem {
  int id = 0;

  static void Xml(auto& self, auto&& xml) { xml.Attribute("id", self.id); }
};
// Repeated takes only the item's name, where List takes the name of an enclosing element too.
struct RevivePositions : MapElement {
  std::vector<PositionItem> position;

  static void Xml(auto& self, auto&& xml) {
    MapElement::Xml(self, xml);
    xml.Repeated("position", self.position);
  }
};

// The map's id is text, while the ids of its elements are integers. Elements are kept in one list
// for each kind, so their order across kinds is not recorded.
struct MapXml {
  std::string MapId, MapName, MapScene;
  int MapType = 0;
  std::vector<MapCreature> Creatures;
  std::vector<AnyArea> Areas;
  std::vector<TransferCoord> Transfers;
  std::vector<SecurityAera> Security;
  std::vector<FishAera> FishAreaLs;
  std::vector<SoundArea> SoundAreaLs;
  std::vector<RevivePositions> RevivePosLs;

  static void Xml(auto& self, auto&& xml) {
    xml.Attribute("id", self.MapId);
    xml.Attribute("name", self.MapName);
    xml.Attribute("scene", self.MapScene);
    xml.Attribute("type", self.MapType);
    // Item names do not follow from the list's name: "creatures" holds "creator" items.
    xml.List("creatures", "creator", self.Creatures);
    // Areas of all shapes carry the same item name and are told apart by their type attribute.
    xml.List("MapAreas", "MapArea", self.Areas);
    xml.List("TransFerPoint", "transfer_id", self.Transfers);
    xml.List("secure_areas", "secure_area", self.Security);
    xml.List("fish_areas", "fish_area", self.FishAreaLs);
    xml.List("sound_areas", "sound_area", self.SoundAreaLs);
    // One record here is a "camp", which in turn holds its "position" entries.
    xml.List("revive_position", "camp", self.RevivePosLs);
  }
};
/// The root "ConfMaps" of a map's file.
struct Maps {
  // A single map, not a list, despite the type's name.
  MapXml ConfMap;

  static void Xml(auto& self, auto&& xml) { xml.Element("ConfMap", self.ConfMap); }
};

struct MapInfo {
  std::string Id, Name, ScenceName;
  int MapType = 0;

  static void Xml(auto& self, auto&& xml) {
    xml.Attribute("id", self.Id);
    xml.Attribute("name", self.Name);
    // The list spells this attribute "scence", while MapXml uses "scene". Each string belongs to
    // its own document, so they are not interchangeable.
    xml.Attribute("scence", self.ScenceName);
    xml.Attribute("type", self.MapType);
  }
};
/// The root of the list of maps.
struct PBMapConfig {
  std::vector<MapInfo> map;

  static void Xml(auto& self, auto&& xml) { xml.Repeated("map", self.map); }
};

}  // namespace Game::Common::MapEditor
