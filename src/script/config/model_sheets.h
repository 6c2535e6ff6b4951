#pragma once

#include "script/config/sheet_row.h"

/// Models.
namespace Game::Config {

/// Effects that come with an animation.
class ConfBindEffect : public LuaRow {
 public:
  Column<std::string, "name"> name{this};              // the animation's
  Column<std::string, "effect"> effect{this};          // "name;name;...": ids of ConfEffect
  Column<std::string, "effect_ban"> effect_ban{this};  // "name;name;...": bound effects that are hidden meanwhile
};

class ConfOutfitEffectReplaceNode : public PBIEntitySheet {
 public:
  Column<int, "replace_buffperform_id"> replace_buffperform_id{this};       // a ConfBuffPerform id
  Column<std::vector<std::string>, "replace_effect"> replace_effect{this};  // in place of its effects
};

/// What the pet plays while its owner plays something.
class ConfPetAniNode : public PBIEntitySheet {
 public:
  Column<std::string, "owner_action"> owner_action{this};
  Column<std::string, "pet_action"> pet_action{this};
};

/// A character's model. Its asset is model_path/Prefab/model_name, its clips are in model_path/AnimationClip/.
class ConfModel : public PBIEntitySheet {
 public:
  Column<std::string, "model_path"> model_path{this};
  Column<std::string, "model_name"> model_name{this};
  // in place of model_name when high detail is on; may be empty
  Column<std::string, "model_hd_name"> model_hd_name{this};
  Column<float, "ui_scale"> ui_scale{this};               // in panels and formations
  Column<int, "new_audio"> new_audio{this};               // a ConfHeroAudio id; 0: no voice
  Column<std::vector<std::string>, "audio"> audio{this};  // sounds of the old kind of voice
  Column<std::string, "show"> show{this};                 // animation when the model is clicked; may be empty
  Column<std::string, "show_sound"> show_sound{this};     // sound with it; may be empty
  Column<std::string, "stand"> stand{this};
  // the first entry for an animation counts
  Column<std::vector<Row<ConfBindEffect>>, "animationlist"> animationlist{this};
  // the first entry for a ConfBuffPerform counts
  Column<std::vector<Row<ConfOutfitEffectReplaceNode>>, "outfit_replace_list"> outfit_replace_list{this};
  Column<int, "is_pet_model"> is_pet_model{this};  // 1: has a pet; 2: has one when high detail is on
  Column<std::string, "pet_model_path"> pet_model_path{this};
  // the first entry for an animation counts
  Column<std::vector<Row<ConfPetAniNode>>, "pet_action_list"> pet_action_list{this};
  Column<std::string, "pet_model_name"> pet_model_name{this};  // in model_path/Prefab/
};

}  // namespace Game::Config
