#pragma once

#include "script/config/sheet_row.h"

/// Cinemas, cut-scenes and dialogs.
namespace Game::Config {

/// A cinema that a fight may start. The id is that of the ConfMonsterGroup.
class ConfBattleCinema : public PBIEntitySheet {
 public:
  Column<std::string, "path"> path{this};  // asset path, when timeline_language has none
  // 0: all defenders are dead; 1: monster_template has few hit points left
  Column<int, "trigger_type"> trigger_type{this};
  Column<int, "monster_template"> monster_template{this};  // template id of a defender
  Column<float, "param"> param{this};                      // share of its hit points, 0 to 1
  // "language:timeline,...": ids of ConfLanguage and ConfTimeline
  Column<std::string, "timeline_language"> timeline_language{this};
};

class ConfCinemaLines : public PBIEntitySheet {
 public:
  Column<std::string, "text"> text{this};
};

/// A line that somebody speaks.
class ConfDialogItem : public LuaRow {
 public:
  Column<int, "speaker"> speaker{this};
  Column<std::string, "name"> name{this};
  Column<std::string, "content"> content{this};
  Column<std::string, "audio"> audio{this};
  Column<std::string, "half_icon"> half_icon{this};
};

class ConfDialog : public LuaRow {
 public:
  Column<int, "id"> id{this};
  Column<std::vector<Row<ConfDialogItem>>, "items"> items{this};
};

/// A title card.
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

class ConfAsideItem : public LuaRow {
 public:
  Column<int, "id"> id{this};
  Column<std::string, "content"> content{this};
  Column<std::string, "audio"> audio{this};
};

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

class ConfTimeline : public PBIEntitySheet {
 public:
  Column<std::string, "path"> path{this};  // asset path
};

}  // namespace Game::Config
