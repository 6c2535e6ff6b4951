#pragma once

#include "script/config/sheet_row.h"

/// Languages, texts and messages.
namespace Game::Config {

class ConfLanguage : public PBIEntitySheet {
 public:
  Column<std::string, "text"> text{this};
  Column<std::string, "path_fonts"> path_fonts{this};  // folder of the fonts
  Column<std::string, "fonts"> fonts{this};            // the font's name; its distance-field variant ends in _SDF
  Column<std::string, "short_name"> short_name{this};  // code that the client stores as its language
  Column<std::string, "font_asset"> font_asset{this};
  Column<int, "localid"> localid{this};
  Column<std::string, "open_timeline_path"> open_timeline_path{this};  // folder of the opening video; may be empty
  Column<std::string, "open_timeline"> open_timeline{this};            // the video in it; may be empty
};

class ConfMessagePos : public LuaRow {
 public:
  Column<int, "channel"> channel{this};      // EMessageCodeChannel
  Column<std::string, "value"> value{this};  // empty: the message's own text
};

/// A message to the player. The id is its code.
class ConfMessageCode : public PBIEntitySheet {
 public:
  Column<std::string, "annotation"> annotation{this};
  Column<std::string, "value"> value{this};  // {0}, {1}, ... stand for the message's arguments
  Column<int, "channel"> channel{this};      // EMessageCodeChannel
  Column<std::string, "audio"> audio{this};  // sound; may be empty
  Column<std::string, "fx"> fx{this};        // effect; may be empty
  Column<std::string, "fx_ui"> fx_ui{this};
  Column<std::vector<Row<ConfMessagePos>>, "pos"> pos{this};  // where else it is shown
  Column<int, "show_mode"> show_mode{this};                   // EMsgShowMode
};

class ConfText : public PBIEntitySheet {
 public:
  Column<std::string, "text"> text{this};
};

}  // namespace Game::Config
