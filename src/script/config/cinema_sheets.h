#pragma once

#include "script/config/sheet_row.h"

/// Cut-scenes and dialogs.
namespace Game::Config {

/// One cinema that a fight may start.
class ConfBattleCinema : public PBIEntitySheet {
 public:
  Column<std::string, "path"> path{this};                  // asset path of the cinema
  Column<int, "trigger_type"> trigger_type{this};          // trigger: 0 TEAM_DEATH, 1 HP_LESS_PRECENT
  Column<int, "monster_template"> monster_template{this};  // template id of the defending monster whose HP is watched
  Column<float, "param"> param{this};                      // HP percentage threshold
  Column<std::string, "timeline_language"> timeline_language{this};
};

/// One text line.
class ConfCinemaLines : public PBIEntitySheet {
 public:
  Column<std::string, "text"> text{this};
};

/// One spoken line of a dialog.
class ConfDialogItem : public LuaRow {
 public:
  Column<int, "speaker"> speaker{this};
  Column<std::string, "name"> name{this};
  Column<std::string, "content"> content{this};
  Column<std::string, "audio"> audio{this};
  Column<std::string, "half_icon"> half_icon{this};
};

/// One dialog of a cut-scene.
class ConfDialog : public LuaRow {
 public:
  Column<int, "id"> id{this};
  Column<std::vector<Row<ConfDialogItem>>, "items"> items{this};
};

/// One title card of a cut-scene.
class ConfTitleItem : public LuaRow {
 public:
  Column<int, "id"> id{this};
  Column<std::string, "titleName"> titleName{this};
  Column<std::string, "title"> title{this};
  Column<std::string, "titleContent1"> titleContent1{this};
  Column<std::string, "titleContent2"> titleContent2{this};
  Column<std::string, "titleContent3"> titleContent3{this};
  Column<std::string, "titleContent4"> titleContent4{this};
};

/// One aside of a cut-scene.
class ConfAsideItem : public LuaRow {
 public:
  Column<int, "id"> id{this};
  Column<std::string, "content"> content{this};
  Column<std::string, "audio"> audio{this};
};

/// One cut-scene.
class ConfCutscene : public PBIEntitySheet {
 public:
  Column<int, "trigger_count"> trigger_count{this};
  Column<int, "trigger_quality"> trigger_quality{this};
  Column<std::string, "music"> music{this};
  Column<bool, "trigger_event"> trigger_event{this};
  Column<float, "delay"> delay{this};
  Column<int, "start_entity_show"> start_entity_show{this};
  Column<int, "end_entity_show"> end_entity_show{this};
  Column<std::string, "res_name"> res_name{this};
  Column<std::vector<Row<ConfDialog>>, "dialogs"> dialogs{this};
  Column<std::vector<Row<ConfTitleItem>>, "titles"> titles{this};
  Column<std::vector<Row<ConfAsideItem>>, "asides"> asides{this};
  Column<bool, "can_skip"> can_skip{this};
  Column<bool, "enable_camera"> enable_camera{this};
  Column<int, "next_cutscene_id"> next_cutscene_id{this};
  Column<bool, "show_skip"> show_skip{this};
};

}  // namespace Game::Config
