#pragma once

#include "script/config/sheet_row.h"

/// Effects, cameras and what floats over heads.
namespace Game::Config {

/// Placement and timing of one visual effect.
class ConfEffect : public PBSEntitySheet {
 public:
  Column<int, "attatch_mode"> attatch_mode{this};      // placement mode, an EAttachMode value
  Column<std::string, "stick_bone"> stick_bone{this};  // name of the bone the effect attaches to
  Column<std::string, "offset"> offset{this};  // position offset as text: three numbers x, y and z separated by commas
  Column<int, "attach_on_target"> attach_on_target{this};
  Column<float, "remove_time"> remove_time{this};  // lifetime of the spawned effect
  Column<int, "is_cache"> is_cache{this};
  Column<std::string, "effect_path"> effect_path{this};  // asset path used to resolve the effect's level-of-detail name
  Column<std::string, "effect_curve"> effect_curve{this};  // name of the flight curve of a bullet effect
  Column<int, "is_not_scaled"> is_not_scaled{this};        // greater than 0: the effect is not scaled with the entity
  Column<int, "is_on_pet"> is_on_pet{this};                // 1: the bone is looked up on the pet model
  Column<std::string, "random_effect_curve"> random_effect_curve{this};  // comma-separated curve names
  Column<std::string, "speciallayer"> speciallayer{this};  // name of the layer the effect object is put on
};

/// One camera shake.
class ConfShock : public PBIEntitySheet {
 public:
  Column<float, "duration"> duration{this};            // shake duration
  Column<float, "strength_x"> strength_x{this};        // shake strength on x
  Column<float, "strength_y"> strength_y{this};        // shake strength on y
  Column<float, "strength_z"> strength_z{this};        // shake strength on z
  Column<int, "count"> count{this};                    // vibration count of the shake
  Column<int, "shake_priority"> shake_priority{this};  // priority against other shakes
};

/// One field-of-view zoom of the main camera.
class ConfCameraTween : public PBIEntitySheet {
 public:
  Column<int, "fieldview"> fieldview{this};  // change added to the current field of view
  Column<float, "fdelay"> fdelay{this};      // delay before the tween
  Column<float, "neartime"> neartime{this};  // duration of the change to the new field of view
  Column<float, "cdelay"> cdelay{this};      // pause in the middle
  Column<float, "fartime"> fartime{this};    // duration of the change back to the previous field of view
  Column<float, "edelay"> edelay{this};      // delay at the end
};

/// Style of one kind of head-up text.
class ConfHeadInfo : public PBIEntitySheet {
 public:
  Column<std::string, "font"> font{this};
  Column<int, "font_size"> font_size{this};                 // font size of the text
  Column<std::string, "animation"> animation{this};         // name of the floating-text animation clip
  Column<std::string, "icon"> icon{this};                   // sprite name of the icon
  Column<std::vector<int>, "coordinate"> coordinate{this};  // icon position: x, then y
  Column<std::vector<int>, "icon_size"> icon_size{this};    // icon size: width, then height
  Column<std::string, "icon_absorb"> icon_absorb{this};     // sprite shown while the unit has a shield value above 0
  Column<std::string, "color"> color{this};                 // colour code put around the text as a colour tag
  Column<std::string, "label"> label{this};                 // type label shown beside the text
  Column<int, "label_size"> label_size{this};               // font size of the label
  Column<std::string, "label_color"> label_color{this};     // colour code of the label
  Column<std::vector<int>, "prohibit_action"> prohibit_action{this};
};

/// One effect of the artifact skill.
class ConfArtifactffect : public LuaRow {
 public:
  Column<std::string, "effect"> effect{this};  // name of a ConfEffect row
  Column<int, "effect_pos"> effect_pos{this};
};

/// Skill presentation of one artifact.
class ConfArtifact : public PBIEntitySheet {
 public:
  Column<float, "artifact_skill_effect_time"> artifact_skill_effect_time{this};  // duration of the artifact skill
  Column<std::vector<Row<ConfArtifactffect>>, "artifact_skill_effect_list"> artifact_skill_effect_list{this};
  Column<std::string, "name"> name{this};
  Column<int, "if_charge"> if_charge{this};  // greater than 0: the artifact skill is a charged one
};

/// One character state.
class ConfSkillState : public PBIEntitySheet {
 public:
  Column<int, "control_5"> control_5{this};
};

}  // namespace Game::Config
