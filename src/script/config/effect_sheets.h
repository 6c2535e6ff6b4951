#pragma once

#include "script/config/sheet_row.h"

/// Effects, cameras and what floats over heads.
namespace Game::Config {

/// Where a visual effect appears and how long it lives.
class ConfEffect : public PBSEntitySheet {
 public:
  Column<int, "attatch_mode"> attatch_mode{this};          // EAttachMode
  Column<std::string, "stick_bone"> stick_bone{this};      // name of the bone it is attached to
  Column<std::string, "offset"> offset{this};              // "x,y,z"; anything else: none
  Column<int, "attach_on_target"> attach_on_target{this};  // EAttachOnTarget
  Column<float, "remove_time"> remove_time{this};          // seconds; 0 or less: no limit
  Column<int, "is_cache"> is_cache{this};
  // its folder of assets, where variants by level of detail are looked for; may be empty
  Column<std::string, "effect_path"> effect_path{this};
  Column<std::string, "effect_curve"> effect_curve{this};  // flight of a bullet
  Column<int, "is_not_scaled"> is_not_scaled{this};        // above 0: keeps its size when its carrier is scaled
  Column<int, "is_on_pet"> is_on_pet{this};                // 1: stick_bone is the pet's
  // "name,name,...": one of them replaces effect_curve
  Column<std::string, "random_effect_curve"> random_effect_curve{this};
  Column<std::string, "speciallayer"> speciallayer{this};  // empty: the layer its user chose
};

/// A shake of the camera.
class ConfShock : public PBIEntitySheet {
 public:
  Column<float, "duration"> duration{this};  // seconds
  Column<float, "strength_x"> strength_x{this};
  Column<float, "strength_y"> strength_y{this};
  Column<float, "strength_z"> strength_z{this};
  Column<int, "count"> count{this};
  Column<int, "shake_priority"> shake_priority{this};
};

/// The camera zooms, rests and returns. Times are in seconds.
class ConfCameraTween : public PBIEntitySheet {
 public:
  Column<int, "fieldview"> fieldview{this};  // degrees added to the field of view; 0: no zoom
  Column<float, "fdelay"> fdelay{this};      // before it starts
  Column<float, "neartime"> neartime{this};  // way there
  Column<float, "cdelay"> cdelay{this};      // rest
  Column<float, "fartime"> fartime{this};    // way back
  Column<float, "edelay"> edelay{this};      // after it
};

/// How a text over a fighter's head looks. The id is an EHeadDynamicInfoType.
class ConfHeadInfo : public PBIEntitySheet {
 public:
  Column<std::string, "font"> font{this};
  Column<int, "font_size"> font_size{this};                 // 0: the default
  Column<std::string, "animation"> animation{this};         // clip that moves the text
  Column<std::string, "icon"> icon{this};                   // sprite; may be empty
  Column<std::vector<int>, "coordinate"> coordinate{this};  // of the icon: x, y
  Column<std::vector<int>, "icon_size"> icon_size{this};    // width, height
  Column<std::string, "icon_absorb"> icon_absorb{this};     // sprite while a shield is left
  Column<std::string, "color"> color{this};                 // code of a colour tag
  Column<std::string, "label"> label{this};                 // small text beside it; may be empty
  Column<int, "label_size"> label_size{this};               // 0: the default
  Column<std::string, "label_color"> label_color{this};
  Column<std::vector<int>, "prohibit_action"> prohibit_action{this};  // ids of fight actions that do not show it
};

class ConfArtifactffect : public LuaRow {
 public:
  Column<std::string, "effect"> effect{this};  // a ConfEffect id
  // 1 on every target, 2 on the artifact, 3 in the middle of the scene, 4 where the camera looks
  Column<int, "effect_pos"> effect_pos{this};
};

/// An artifact's skill.
class ConfArtifact : public PBIEntitySheet {
 public:
  Column<float, "artifact_skill_effect_time"> artifact_skill_effect_time{this};  // duration of the skill
  Column<std::vector<Row<ConfArtifactffect>>, "artifact_skill_effect_list"> artifact_skill_effect_list{this};
  Column<std::string, "name"> name{this};
  Column<int, "if_charge"> if_charge{this};  // above 0: the skill is charged
};

/// What may happen to a character in a state. The id is a CharacterState::ID.
class ConfSkillState : public PBIEntitySheet {
 public:
  Column<int, "control_5"> control_5{this};  // 1 or more: a hit lifts it into the air
};

}  // namespace Game::Config
