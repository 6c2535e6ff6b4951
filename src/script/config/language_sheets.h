#pragma once

#include "script/config/sheet_row.h"

/// Languages and messages.
namespace Game::Config {

/// One language.
class ConfLanguage : public PBIEntitySheet {
 public:
  Column<std::string, "text"> text{this};
  Column<std::string, "path_fonts"> path_fonts{this};  // asset folder of the language's fonts
  Column<std::string, "fonts"> fonts{this};
  Column<std::string, "short_name"> short_name{this};  // language code the client stores as its language setting
  Column<std::string, "font_asset"> font_asset{this};
  Column<int, "localid"> localid{this};
  Column<std::string, "open_timeline_path"> open_timeline_path{this};  // folder of the opening video of the language
  Column<std::string, "open_timeline"> open_timeline{this};
};

/// One further display of a message.
class ConfMessagePos : public LuaRow {
 public:
  Column<int, "channel"> channel{this};      // display channel of this further display
  Column<std::string, "value"> value{this};  // its own text
};

/// One coded message.
class ConfMessageCode : public PBIEntitySheet {
 public:
  Column<std::string, "annotation"> annotation{this};
  Column<std::string, "value"> value{this};  // message text, with placeholder marks for the message parameters
  Column<int, "channel"> channel{this};      // display channel of the main text
  Column<std::string, "audio"> audio{this};  // sound played with the message
  Column<std::string, "fx"> fx{this};        // effect played with the message
  Column<std::string, "fx_ui"> fx_ui{this};
  Column<std::vector<Row<ConfMessagePos>>, "pos"> pos{this};  // further displays of the message
  Column<int, "show_mode"> show_mode{this};                   // display mode passed with the main text
};

}  // namespace Game::Config
