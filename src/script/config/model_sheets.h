#pragma once

#include "script/config/sheet_row.h"

/// Models.
namespace Game::Config {

/// The effects bound to one animation.
class ConfBindEffect : public LuaRow {
 public:
  Column<std::string, "name"> name{this};              // animation name
  Column<std::string, "effect"> effect{this};          // effect names separated by "
  Column<std::string, "effect_ban"> effect_ban{this};  // bound-effect names separated by "
};

/// One buff effect replacement.
class ConfOutfitEffectReplaceNode : public PBIEntitySheet {
 public:
  Column<int, "replace_buffperform_id"> replace_buffperform_id{this};  // confBuffPerform id whose effects are replaced
  Column<std::vector<std::string>, "replace_effect"> replace_effect{this};
};

/// One owner-to-pet animation pair.
class ConfPetAniNode : public PBIEntitySheet {
 public:
  Column<std::string, "owner_action"> owner_action{this};  // animation name of the owner
  Column<std::string, "pet_action"> pet_action{this};      // animation the pet plays with it
};

/// One character model.
class ConfModel : public PBIEntitySheet {
 public:
  Column<std::string, "model_path"> model_path{this};        // asset folder of the model and of its pet model
  Column<std::string, "model_name"> model_name{this};        // asset name of the model
  Column<std::string, "model_hd_name"> model_hd_name{this};  // asset name of the high-detail model
  Column<float, "ui_scale"> ui_scale{this};               // scale of the model when shown in formation and panel views
  Column<int, "new_audio"> new_audio{this};               // confHeroAudio id of the voice lines
  Column<std::vector<std::string>, "audio"> audio{this};  // voice line sound names of the older voice scheme
  Column<std::string, "show"> show{this};                 // animation played when the shown model is clicked
  Column<std::string, "show_sound"> show_sound{this};     // sound played with the show animation
  Column<std::string, "stand"> stand{this};               // stand animation name
  Column<std::vector<Row<ConfBindEffect>>, "animationlist"> animationlist{this};
  Column<std::vector<Row<ConfOutfitEffectReplaceNode>>, "outfit_replace_list"> outfit_replace_list{this};
  Column<int, "is_pet_model"> is_pet_model{this};  // 1 = the model carries a pet
  Column<std::string, "pet_model_path"> pet_model_path{this};
  Column<std::vector<Row<ConfPetAniNode>>, "pet_action_list"> pet_action_list{this};
  Column<std::string, "pet_model_name"> pet_model_name{this};  // asset name of the pet model
};

}  // namespace Game::Config
