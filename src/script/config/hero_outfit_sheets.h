#pragma once

#include "script/config/sheet_row.h"

/// Voices, outfits and wings of heroes.
namespace Game::Config {

/// The voice lines in one language.
class ConfHeroLanguageAudio : public LuaRow {
 public:
  Column<std::vector<std::string>, "audio"> audio{this};  // voice line sound names, played in turn
};

/// The voice lines of one model.
class ConfHeroAudio : public PBIEntitySheet {
 public:
  Column<std::vector<Row<ConfHeroLanguageAudio>>, "audio_list"> audio_list{this};
};

/// One hero outfit.
class ConfHeroOutfit : public PBIEntitySheet {
 public:
  Column<int, "ID"> ID{this};
  Column<int, "outfit_type"> outfit_type{this};
  Column<int, "hero_root_id"> hero_root_id{this};
  Column<int, "model_id"> model_id{this};              // confModel id the outfit puts on the hero
  Column<int, "fsm_id"> fsm_id{this};                  // confFSMInfo id of the outfit's state machine
  Column<int, "clone_model_id"> clone_model_id{this};  // confModel id of the clones the outfit hero summons
};

/// One wing setting.
class ConfWingsSheet : public PBIEntitySheet {
 public:
  Column<int, "creatureid"> creatureid{this};
  Column<int, "open_eff"> open_eff{this};
  Column<int, "open_audio"> open_audio{this};
  Column<int, "close_eff"> close_eff{this};
  Column<int, "close_audio"> close_audio{this};
  Column<int, "show_min_time"> show_min_time{this};
  Column<int, "show_max_time"> show_max_time{this};
  Column<int, "hide_min_time"> hide_min_time{this};
  Column<int, "hide_max_time"> hide_max_time{this};
  Column<int, "preload_animation"> preload_animation{this};
  Column<int, "avatarid"> avatarid{this};
  Column<bool, "is_effect_wing"> is_effect_wing{this};
  Column<bool, "is_haveopen"> is_haveopen{this};
  Column<bool, "is_havehide"> is_havehide{this};
  Column<bool, "is_havestand"> is_havestand{this};
  Column<std::vector<int>, "scene_effs"> scene_effs{this};
  Column<std::vector<int>, "ui_effs"> ui_effs{this};
};

/// One position passive.
class ConfMagicLeaguePositionPassive : public PBIEntitySheet {
 public:
  Column<int, "type"> type{this};
  Column<std::string, "position_effect"> position_effect{this};
};

}  // namespace Game::Config
