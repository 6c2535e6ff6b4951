#pragma once

#include "script/config/sheet_row.h"

/// Panels and their groups.
namespace Game::Config {

class ConfUIGroup : public PBIEntitySheet {
 public:
  Column<int, "groupdepth"> groupdepth{this};  // depth of its panels that have none
  // groups that close when one of its panels opens; -1: all; a 1 is skipped
  Column<std::vector<int>, "exclusion"> exclusion{this};
};

/// A panel. The id is its name.
class ConfUIPanel : public PBSEntitySheet {
 public:
  Column<int, "groupid"> groupid{this};        // a ConfUIGroup id
  Column<int, "paneldepth"> paneldepth{this};  // 0: the group's
  Column<int, "mask_type"> mask_type{this};    // of the mask behind it; 0: none
  Column<int, "stack"> stack{this};  // above 0: goes on the stack of panels with its arguments, and closes from the top
  Column<std::vector<std::string>, "associate"> associate{this};  // names of panels that open with it
  Column<bool, "autoremove"> autoremove{this};                    // is destroyed when it was hidden for deletetime
  Column<int, "deletetime"> deletetime{this};                     // seconds
  // name of a panel that leaves the top of the stack when this one opens; may be empty
  Column<std::string, "stack_exclusion"> stack_exclusion{this};
  Column<bool, "is_adapt"> is_adapt{this};
  Column<bool, "lowhardonenable"> lowhardonenable{this};  // what follows its opening waits a frame on weak devices
  // not 0: the player cannot leave the download of its assets
  Column<int, "cannotcanceldownload"> cannotcanceldownload{this};
};

/// The panels of a kind of scene.
class ConfUIMap : public PBIEntitySheet {
 public:
  Column<std::vector<std::string>, "accompany"> accompany{this};  // names of panels
};

/// What needs a newer package.
class ConfUpdatePanel : public PBIEntitySheet {
 public:
  Column<int, "id"> id{this};
  Column<int, "type"> type{this};  // 1: the panel named in param; 2: the button with this row's id
  Column<std::string, "param"> param{this};
  Column<int, "version"> version{this};  // the lowest that has it
};

/// What a step of the guide points at.
class ConfUIPanelNode : public PBIEntitySheet {
 public:
  Column<std::string, "panel_name"> panel_name{this};
  Column<std::string, "node_path"> node_path{this};  // inside the panel
  Column<std::string, "node_name"> node_name{this};
};

/// What players of the peak arena may not do.
class ConfWorldArenaForbid : public PBIEntitySheet {
 public:
  Column<int, "ID"> ID{this};
  Column<std::string, "type"> type{this};  // "3": the button named in param
  Column<std::string, "param"> param{this};
};

}  // namespace Game::Config
