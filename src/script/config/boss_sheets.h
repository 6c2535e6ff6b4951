#pragma once

#include "script/config/sheet_row.h"
#include "script/config/world_boss_sheets.h"

/// Bosses, raids and positions.
namespace Game::Config {

/// Base PBIEntitySheet.
class ConfBossSkillList : public PBIEntitySheet {
 public:
  Column<int, "skill_id"> skill_id{this};
};

/// Base PBIEntitySheet.
class FormationSkillAni : public PBIEntitySheet {
 public:
  Column<int, "skillanimation_id"> skillanimation_id{this};  // skill animation
};

/// One boss.
class ConfBoss : public PBIEntitySheet {
 public:
  Column<int, "id"> id{this};              // the boss template id
  Column<float, "height"> height{this};    // model height
  Column<float, "radius"> radius{this};    // body radius
  Column<int, "model_id"> model_id{this};  // model
  Column<float, "scale"> scale{this};      // entity scale
  Column<int, "fsm"> fsm{this};            // state-animation table
  Column<int, "bossattr_id"> bossattr_id{this};
  Column<std::vector<Row<ConfBossSkillList>>, "passive_skill_list"> passive_skill_list{this};
  Column<std::string, "dead_timeline"> dead_timeline{this};  // asset path of the timeline played at the boss's death
  Column<int, "hero_id"> hero_id{this};                      // confHero row whose delete_time the boss uses
  Column<std::vector<Row<FormationSkillAni>>, "formation_skillanimation"> formation_skillanimation{this};
};

/// Base PBIEntitySheet.
class ConfBossAttrLists : public PBIEntitySheet {
 public:
  Column<int, "attid"> attid{this};
  Column<int, "attr_value"> attr_value{this};
};

/// Attribute list of a boss.
class ConfBossAttr : public PBIEntitySheet {
 public:
  Column<int, "id"> id{this};
  Column<int, "bossattr_id"> bossattr_id{this};
  Column<std::vector<Row<ConfBossAttrLists>>, "attr_list"> attr_list{this};
};

/// One guild-war boss.
class ConfClanwarBoss : public PBIEntitySheet {
 public:
  Column<int, "model_id"> model_id{this};  // model
  Column<int, "fsm"> fsm{this};            // state-animation table
  Column<float, "radius"> radius{this};    // body radius
  Column<float, "height"> height{this};    // model height
  Column<float, "scale"> scale{this};      // entity scale
  Column<std::vector<Row<ConfWorldBossPassiveSkill>>, "passive_skill_list"> passive_skill_list{this};
};

/// One guild-raid difficulty.
class ConfGuildRaidDifficulty : public PBIEntitySheet {
 public:
  Column<std::vector<int>, "post_list"> post_list{this};
};

/// One post of the guild-raid map.
class ConfGuildRaidPost : public PBIEntitySheet {
 public:
  Column<int, "post_type"> post_type{this};
  Column<std::vector<int>, "position"> position{this};    // grid cell of the post: column, then row
  Column<std::vector<int>, "next_post"> next_post{this};  // ids of the posts reachable from this one
  Column<int, "model_id"> model_id{this};  // greater than 0: a monster avatar with this id stands on the post
};

/// One formation slot of a fight.
class ConfBattlePosition : public PBIEntitySheet {
 public:
  Column<std::vector<float>, "position"> position{this};  // slot offset on the ground plane: x, then z
  Column<int, "rotation"> rotation{this};
};

/// One monster slot of an idle-battle spawn point.
class ConfHangupMonsterPosition : public PBIEntitySheet {
 public:
  Column<std::vector<float>, "position"> position{this};  // spawn offset in the spawning node's space: x, then z
  Column<int, "rotation"> rotation{this};                 // facing angle in degrees
};

/// One slot of the walking formation of the idle battle and of cinemas.
class ConfFormationPosition : public PBIEntitySheet {
 public:
  Column<std::vector<float>, "position"> position{this};  // slot offset on the ground plane: x, then z
};

class ConfClanwarBossPassiveSkill : public LuaRow {
 public:
  Column<int, "skill_id"> skill_id{this};
};

}  // namespace Game::Config
