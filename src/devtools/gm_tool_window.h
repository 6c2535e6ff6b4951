#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/rect.h"

namespace Game::Utility {

/// Writes commands for testers who do not know them: tools in classes, each with up to three parameters, as the sheets
/// ConfGMToolLabel and ConfGMTool say. A parameter may be picked from the rows of another sheet.
class GMToolWindow {
 public:
  struct IntStr {
    int id;
    std::string str;
  };

  /// Draws the tools, and returns the command that one was pressed for, if any.
  std::optional<std::string> Draw(engine::Rect at);

  /// Lists the ids of a sheet from `idBegin` to `idEnd`, each with the words in one or two of its columns; 0 is no
  /// limit.
  static std::vector<IntStr> TableName2OptionList(std::string tableName, const std::string& columnName,
                                                  const std::string& columnName2, int idBegin, int idEnd);
  /// Takes the 7 for the command from "7 Gold", which was picked.
  static std::string GetIDFromParam(const std::string& str) { return str.substr(0, str.find(' ')); }

 private:
  struct Class {
    std::string label;
    int id;
  };
  struct Parameter {
    std::string name, value;
    std::string sheet, column, column2;  // to pick from; none: empty
    int first, last;                     // of the ids there
  };
  struct Tool {
    std::string caption, command;
    int classId;
    std::vector<Parameter> parameters;
  };

  void Load();
  void DrawParameter(Parameter& parameter, engine::Rect at);
  static std::string CommandOf(const Tool& tool);

  bool isLoaded_ = false;
  std::vector<Class> classes_;
  std::vector<Tool> tools_;
  int classId_ = 0;
  Parameter* open_ = nullptr;  // whose list is shown
  std::vector<IntStr> options_;
  float classScroll_ = 0, toolScroll_ = 0;
};

}  // namespace Game::Utility
