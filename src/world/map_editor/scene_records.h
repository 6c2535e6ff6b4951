/*
 * Maps plain structs to XML: each type hands its members to the given archive under fixed
 * attribute or element names. A scene root holds one scene with its list of infos, while the
 * resource root holds a flat list of resources. The quoted strings are the file format, so
 * renaming a member leaves files alone, but changing a string changes which files match.
 */
#pragma once

#include <string>
#include <vector>

#include "core/xml_records.h"

/// The lists of scenes and of their resources that the map editor writes.
namespace Game::Common::MapEditor {

struct CSceneInfo {
  // All four stay text, even alive_time, so no number is checked or converted here.
  std::string file_name, expand, alive_time, lua_name;

  static void Xml(auto& self, auto&& xml) {
    xml.Attribute("file_name", self.file_name);
    xml.Attribute("expand", self.expand);
    xml.Attribute("alive_time", self.alive_time);
    xml.Attribute("lua_name", self.lua_name);
  }
};
struct CScene {
  int m_Id = 0, m_Type = 0, m_resourceId = 0;
  std::vector<CSceneInfo> scene_info;

  static void Xml(auto& self, auto&& xml) {
    xml.Attribute("id", self.m_Id);
    // The XML name differs from the member's, so search for both when tracing this value.
    xml.Attribute("scene_type", self.m_Type);
    xml.Attribute("resource_id", self.m_resourceId);
    xml.Repeated("scene_info", self.scene_info);
  }
};
/// The root "Root" of a scene.
struct SceneRoot {
  CScene ConfScene;

  static void Xml(auto& self, auto&& xml) { xml.Element("ConfScene", self.ConfScene); }
};

struct CConfSceneResource {
  int id = 0;
  std::string m_Name, scene_name;
  int width = 0, height = 0;

  static void Xml(auto& self, auto&& xml) {
    xml.Attribute("id", self.id);
    xml.Attribute("show_name", self.m_Name);
    xml.Attribute("scene_name", self.scene_name);
    xml.Attribute("width", self.width);
    xml.Attribute("height", self.height);
  }
};
/// The root "Root" of the list of resources.
struct CResRoot {
  std::vector<CConfSceneResource> ConfSceneResource;

  static void Xml(auto& self, auto&& xml) { xml.Repeated("ConfSceneResource", self.ConfSceneResource); }
};

struct Root {
  // Names no attribute or element, so a Root passes no data to the archive.
  static void Xml(auto&, auto&&) {}
};
struct ClientInfo {
  std::string showName, modeId;

  static void Xml(auto& self, auto&& xml) {
    xml.Attribute("showName", self.showName);
    xml.Attribute("modeId", self.modeId);
  }
};
struct ConfModelInfo {
  std::string id, rootPath, modelName;

  static void Xml(auto& self, auto&& xml) {
    xml.Attribute("id", self.id);
    xml.Attribute("rootPath", self.rootPath);
    xml.Attribute("modelName", self.modelName);
  }
};

}  // namespace Game::Common::MapEditor
