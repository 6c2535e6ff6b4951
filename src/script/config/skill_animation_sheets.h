#pragma once

#include "script/config/sheet_row.h"

/// The animations of skills.
namespace Game::Config {

/// One entry of an animation sequence.
class ConfSkillAnimationSeq : public LuaRow {
 public:
  Column<std::string, "action_seq"> action_seq{this};               // name of the caster's animation in this entry
  Column<std::vector<std::string>, "effect_seq"> effect_seq{this};  // effect names of this entry, in order
  Column<std::vector<float>, "effect_delay_seq"> effect_delay_seq{this};
  Column<float, "delay_seq"> delay_seq{this};  // delay of this entry's animation
};

/// One outfit replacement of a skill animation.
class ConfSkillAnimationOutfit : public LuaRow {
 public:
  Column<int, "model_id"> model_id{this};                    // outfit model id this entry applies to
  Column<int, "skillanimation_id"> skillanimation_id{this};  // id of the ConfSkillAnimation row used for that outfit
};

/// One skill animation.
class ConfSkillAnimation : public PBIEntitySheet {
 public:
  Column<int, "range"> range{this};                      // shape of the attack area
  Column<float, "range_element1"> range_element1{this};  // first size parameter of the attack-area indicator
  Column<float, "range_element2"> range_element2{this};  // second size parameter of the attack-area indicator
  Column<float, "range_time"> range_time{this};          // time parameter of the attack-area indicator
  Column<float, "duration"> duration{this};              // how long the attack-area indicator is shown
  Column<int, "start_point"> start_point{this};          // where the attack area is placed
  Column<std::string, "range_effect_1"> range_effect_1{this};
  Column<std::string, "range_effect_2"> range_effect_2{this};
  Column<int, "seq_type"> seq_type{this};  // use of action_list: 1 each entry is one alternative sequence of its own
  Column<std::vector<Row<ConfSkillAnimationSeq>>, "action_list"> action_list{this};
  Column<std::string, "skill_action"> skill_action{this};   // name of the caster's animation
  Column<std::vector<std::string>, "effect"> effect{this};  // effect names played by the skill, in order
  Column<std::string, "audio"> audio{this};                 // sound played when the skill starts
  Column<std::vector<float>, "delay"> delay{this};          // delay of each effect, by the same index as effect
  Column<std::string, "camera"> camera{this};               // camera move played with the skill
  Column<std::vector<Row<ConfSkillAnimationOutfit>>, "outfit_list"> outfit_list{this};
  Column<float, "vibrate_delay"> vibrate_delay{this};          // delay of the device vibration
  Column<float, "vibrate_duration"> vibrate_duration{this};    // length of the device vibration
  Column<float, "vibrate_intensity"> vibrate_intensity{this};  // strength of the device vibration
  Column<float, "vibrate_sharpness"> vibrate_sharpness{this};  // sharpness of the device vibration
  Column<std::vector<int>, "shake_id"> shake_id{this};         // ids of the camera shakes played, in order
  Column<std::vector<float>, "camera_shake"> camera_shake{this};
  Column<std::string, "pet_action"> pet_action{this};  // name of the animation played by the caster's pet
};

/// One outfit replacement of a trigger animation.
class ConfTriggerAnimationOutfit : public LuaRow {
 public:
  Column<int, "model_id"> model_id{this};  // outfit model id this entry applies to
  Column<int, "triggeranimation_id"> triggeranimation_id{this};
};

/// The presentation of one triggered action.
class ConfTriggerAnimation : public PBIEntitySheet {
 public:
  Column<std::string, "bullet_model"> bullet_model{this};    // effect name of the bullet
  Column<std::string, "attack_effect"> attack_effect{this};  // effect played on the attacker when the action triggers
  Column<std::string, "attack_sound"> attack_sound{this};    // sound played when the action triggers
  Column<std::vector<std::string>, "hit_effect"> hit_effect{this};
  Column<std::string, "hit_sound"> hit_sound{this};  // sound played on a hit
  Column<std::vector<std::string>, "action_effect"> action_effect{this};
  Column<std::string, "switch_material"> switch_material{this};  // name of the material fade applied to a target hit
  Column<std::vector<Row<ConfTriggerAnimationOutfit>>, "outfit_list"> outfit_list{this};
  Column<float, "floating"> floating{this};                    // height a target hit is lifted to
  Column<float, "floating_uptime"> floating_uptime{this};      // time the lift takes to rise
  Column<float, "floating_downtime"> floating_downtime{this};  // time the lift takes to fall back
};

/// The presentation of an action's freeze frame.
class ConfActionStopTickAnimation : public PBIEntitySheet {
 public:
  Column<int, "effect_type"> effect_type{this};             // 1: a linked effect is shown with the freeze frame
  Column<std::vector<std::string>, "effect"> effect{this};  // effect names
};

}  // namespace Game::Config
