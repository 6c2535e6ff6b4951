#pragma once

#include "script/config/sheet_row.h"

/// Panels and their groups.
namespace Game::Config {

/// One group of panels.
class ConfUIGroup : public PBIEntitySheet {
 public:
  Column<int, "groupdepth"> groupdepth{this};  // display depth of the group's panels whose own paneldepth is 0
  Column<std::vector<int>, "exclusion"> exclusion{this};
};

/// One interface panel.
class ConfUIPanel : public PBSEntitySheet {
 public:
  Column<int, "groupid"> groupid{this};        // id of the panel's ConfUIGroup row
  Column<int, "paneldepth"> paneldepth{this};  // display depth of the panel
  Column<int, "mask_type"> mask_type{this};
  Column<int, "stack"> stack{this};
  Column<std::vector<std::string>, "associate"> associate{this};  // names of panels shown together with this panel
  Column<bool, "autoremove"> autoremove{this};
  Column<int, "deletetime"> deletetime{this};
  Column<std::string, "stack_exclusion"> stack_exclusion{this};
  Column<bool, "is_adapt"> is_adapt{this};
  Column<bool, "lowhardonenable"> lowhardonenable{this};
  Column<int, "cannotcanceldownload"> cannotcanceldownload{this};
};

/// The interface of one kind of scene.
class ConfUIMap : public PBIEntitySheet {
 public:
  Column<std::vector<std::string>, "accompany"> accompany{this};
};

/// Read only by scripts.
class ConfUpdatePanel : public PBIEntitySheet {
 public:
  Column<int, "id"> id{this};
  Column<int, "type"> type{this};
  Column<std::string, "param"> param{this};
  Column<int, "version"> version{this};
};

/// The target of one guide step.
class ConfUIPanelNode : public PBIEntitySheet {
 public:
  Column<std::string, "panel_name"> panel_name{this};  // name of the panel that holds the node a guide step points at
  Column<std::string, "node_path"> node_path{this};    // path of that node inside the panel
  Column<std::string, "node_name"> node_name{this};    // name of that node
};

}  // namespace Game::Config
