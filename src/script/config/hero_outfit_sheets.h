#pragma once

#include "script/config/sheet_row.h"

/// Voices, outfits, wings and signatures of heroes.
namespace Game::Config {

class ConfHeroLanguageAudio : public LuaRow {
 public:
  Column<std::vector<std::string>, "audio"> audio{this};  // names of sounds, played in turn
};

/// The voice of a model.
class ConfHeroAudio : public PBIEntitySheet {
 public:
  // [n - 1] is in the language of ConfLanguage n
  Column<std::vector<Row<ConfHeroLanguageAudio>>, "audio_list"> audio_list{this};
};

/// What a hero wears.
class ConfHeroOutfit : public PBIEntitySheet {
 public:
  Column<int, "ID"> ID{this};
  Column<int, "outfit_type"> outfit_type{this};
  Column<int, "hero_root_id"> hero_root_id{this};
  Column<int, "model_id"> model_id{this};              // a ConfModel id; 0: the hero's own
  Column<int, "fsm_id"> fsm_id{this};                  // a ConfFSMInfo id; 0: the hero's own
  Column<int, "clone_model_id"> clone_model_id{this};  // a ConfModel id for the hero's clones; 0: their own
};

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

/// The effect that a character's signature shows. The id is the signature's level.
class ConfSignatureLevel : public PBIEntitySheet {
 public:
  Column<int, "display_level_rgb"> display_level_rgb{this};  // for races 0 to 2
  Column<int, "display_level_bw"> display_level_bw{this};    // for races 3 and 4
};

}  // namespace Game::Config
