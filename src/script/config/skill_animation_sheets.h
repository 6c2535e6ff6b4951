#pragma once

#include "script/config/sheet_row.h"

/// The animations of skills.
namespace Game::Config {

class ConfSkillAnimationSeq : public LuaRow {
 public:
  Column<std::string, "action_seq"> action_seq{this};  // the caster's animation; may be empty
  Column<std::vector<std::string>, "effect_seq"> effect_seq{this};
  Column<std::vector<float>, "effect_delay_seq"> effect_delay_seq{this};  // of each effect_seq; 0 where it ends early
  Column<float, "delay_seq"> delay_seq{this};                             // of the animation
};

class ConfSkillAnimationOutfit : public LuaRow {
 public:
  Column<int, "model_id"> model_id{this};                    // a ConfModel id
  Column<int, "skillanimation_id"> skillanimation_id{this};  // a ConfSkillAnimation id
};

/// How a skill looks and sounds. The columns up to range_effect_2 show the area that it hits.
class ConfSkillAnimation : public PBIEntitySheet {
 public:
  Column<int, "range"> range{this};  // not 0: the area is also shown as a warning
  Column<float, "range_element1"> range_element1{this};
  Column<float, "range_element2"> range_element2{this};
  Column<float, "range_time"> range_time{this};
  Column<float, "duration"> duration{this};  // how long the area is shown
  Column<int, "start_point"> start_point{this};
  Column<std::string, "range_effect_1"> range_effect_1{this};  // for attackers
  Column<std::string, "range_effect_2"> range_effect_2{this};  // for defenders
  Column<int, "seq_type"> seq_type{this};  // of action_list, 1 plays any one, 2 plays all, others play none
  Column<std::vector<Row<ConfSkillAnimationSeq>>, "action_list"> action_list{this};
  Column<std::string, "skill_action"> skill_action{this};  // the caster's animation; may be empty
  Column<std::vector<std::string>, "effect"> effect{this};
  Column<std::string, "audio"> audio{this};
  Column<std::vector<float>, "delay"> delay{this};  // of each effect; 0 where it ends early
  Column<std::string, "camera"> camera{this};       // move of the camera; may be empty
  // the first entry for the caster's model replaces this row
  Column<std::vector<Row<ConfSkillAnimationOutfit>>, "outfit_list"> outfit_list{this};
  Column<float, "vibrate_delay"> vibrate_delay{this};
  Column<float, "vibrate_duration"> vibrate_duration{this};  // of the device; needs an intensity too
  Column<float, "vibrate_intensity"> vibrate_intensity{this};
  Column<float, "vibrate_sharpness"> vibrate_sharpness{this};
  Column<std::vector<int>, "shake_id"> shake_id{this};            // ids of ConfShock
  Column<std::vector<float>, "camera_shake"> camera_shake{this};  // delay of each shake_id; 0 where it ends early
  Column<std::string, "pet_action"> pet_action{this};             // the pet's animation; may be empty
};

class ConfTriggerAnimationOutfit : public LuaRow {
 public:
  Column<int, "model_id"> model_id{this};                        // a ConfModel id
  Column<int, "triggeranimation_id"> triggeranimation_id{this};  // a ConfTriggerAnimation id
};

/// How an action looks and sounds. The id is that of its ConfAction.
class ConfTriggerAnimation : public PBIEntitySheet {
 public:
  Column<std::string, "bullet_model"> bullet_model{this};    // effect that flies
  Column<std::string, "attack_effect"> attack_effect{this};  // on the attacker
  Column<std::string, "attack_sound"> attack_sound{this};
  Column<std::vector<std::string>, "hit_effect"> hit_effect{this};  // on the target
  Column<std::string, "hit_sound"> hit_sound{this};
  Column<std::vector<std::string>, "action_effect"> action_effect{this};  // on the attacker, turned to the target
  Column<std::string, "switch_material"> switch_material{this};           // fade of a target that is hit; may be empty
  // the first entry for the attacker's model replaces this row
  Column<std::vector<Row<ConfTriggerAnimationOutfit>>, "outfit_list"> outfit_list{this};
  Column<float, "floating"> floating{this};  // how high a target is lifted; needs both times too
  Column<float, "floating_uptime"> floating_uptime{this};
  Column<float, "floating_downtime"> floating_downtime{this};
};

/// What is shown while an action freezes the fight.
class ConfActionStopTickAnimation : public PBIEntitySheet {
 public:
  Column<int, "effect_type"> effect_type{this};             // 1: the effect is linked
  Column<std::vector<std::string>, "effect"> effect{this};  // only the first is used
};

}  // namespace Game::Config
