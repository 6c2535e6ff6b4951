#pragma once

#include <string>
#include <vector>

#include "core/xml_records.h"
#include "world/map_editor/map_records.h"

namespace Game::Common::MapEditor {

enum class EMapEditorErrorCode : int {
  None = 0,
  MapNameEmpty = -1,
  MapIdAlready = -10,
  MapIdEmpty = -11,
  MapIdNegative = -12,
  ElementIdAlready = -100,
};

/// Says how the editor shows a class of elements, and as what it writes them.
struct MapEditorElementAttribute {
  std::string Label, XmlType;
  EElementType ElementType = EElementType::None;
};

struct ElementModelPath {
  int ElementType = 0;
  std::string ModelPath, ElementParam;

  static void Xml(auto& self, auto&& xml) {
    xml.Attribute("ElementType", self.ElementType);
    xml.Attribute("ElementModelPath", self.ModelPath);
    xml.Attribute("ElementParam", self.ElementParam);
  }
};
struct ErrorCodeMessage {
  int ErrorCode = 0;
  std::string Message;

  static void Xml(auto& self, auto&& xml) {
    xml.Attribute("ErrorCode", self.ErrorCode);
    xml.Attribute("Message", self.Message);
  }
};
struct ElementName {
  int ElementType = 0;
  std::string Name;

  static void Xml(auto& self, auto&& xml) {
    xml.Attribute("ElementType", self.ElementType);
    xml.Attribute("Name", self.Name);
  }
};
struct TemplatePath {
  std::string Name, Path;

  static void Xml(auto& self, auto&& xml) {
    xml.Attribute("Name", self.Name);
    xml.Attribute("Path", self.Path);
  }
};
struct ModelTplConfig {
  std::string Name;

  static void Xml(auto& self, auto&& xml) { xml.Attribute("Name", self.Name); }
};

/// The root of the editor's settings. Questions without an answer give an empty text; of two entries for one code or
/// type the later one counts.
struct MapEditorSettings {
  std::string InputPath, OutputPath;
  std::vector<ElementModelPath> ElementModelPaths;
  std::vector<ErrorCodeMessage> Messages;
  std::vector<ElementName> ElementNames;
  std::vector<TemplatePath> TemplatePaths;
  ModelTplConfig ModelTplCfg;

  const std::string& getInputPath() const { return InputPath; }
  const std::string& getOutputPath() const { return OutputPath; }
  std::string getMessageByErrorCode(EMapEditorErrorCode errorCode) const;
  std::string getElementNameByElementType(EElementType elementType) const;
  /// The first of that type; with `param`, the first that has this one.
  std::string getElementModelPath(EElementType elementType, const std::string& param) const;

  static void Xml(auto& self, auto&& xml) {
    xml.Element("InputPath", self.InputPath);
    xml.Element("OutputPath", self.OutputPath);
    xml.List("ModelPaths", "ModelPath", self.ElementModelPaths);
    xml.List("ErrorMessages", "ErrorMessage", self.Messages);
    xml.List("ElementNames", "ElementName", self.ElementNames);
    xml.List("TemplatePaths", "TemplatePath", self.TemplatePaths);
    xml.Element("ModelTplConfig", self.ModelTplCfg);
  }
};

}  // namespace Game::Common::MapEditor
