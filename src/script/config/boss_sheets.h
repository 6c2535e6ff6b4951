#pragma once

#include "script/config/sheet_row.h"

/// Bosses and guild raids.
namespace Game::Config {

class ConfWorldBossPassiveSkill : public LuaRow {
 public:
  Column<int, "skill_id"> skill_id{this};
};

class ConfWorldBossMonster : public PBIEntitySheet {
 public:
  Column<int, "model_id"> model_id{this};  // a ConfModel id
  Column<int, "fsm"> fsm{this};            // a ConfFSMInfo id
  Column<int, "radius"> radius{this};
  Column<int, "height"> height{this};
  Column<std::vector<std::string>, "birth_effect"> birth_effect{this};  // ids of ConfEffect, shown when it appears
  // take the passive slot
  Column<std::vector<Row<ConfWorldBossPassiveSkill>>, "passive_skill_list"> passive_skill_list{this};
};

class ConfWorldBossEntryNode : public PBIEntitySheet {
 public:
  Column<int, "open_site"> open_site{this};
  Column<int, "cast_hp"> cast_hp{this};
  Column<int, "skill_id"> skill_id{this};
  Column<std::string, "passive_id"> passive_id{this};
  Column<std::string, "params"> Params{this};
  Column<int, "get_star"> get_star{this};
  Column<int, "cd"> cd{this};
};

class ConfWorldBossEntry : public PBIEntitySheet {
 public:
  Column<int, "verify"> verify{this};
  Column<std::vector<Row<ConfWorldBossEntryNode>>, "entry_list"> entry_list{this};
};

class ConfSummerBossPassiveSkill : public LuaRow {
 public:
  Column<int, "skill_id"> skill_id{this};
};

class ConfSummerActivityBoss : public PBIEntitySheet {
 public:
  Column<int, "model_id"> model_id{this};  // a ConfModel id
  Column<int, "fsm"> fsm{this};            // a ConfFSMInfo id
  Column<int, "radius"> radius{this};
  Column<int, "height"> height{this};
  Column<int, "scale"> scale{this};
  // take the passive slot
  Column<std::vector<Row<ConfSummerBossPassiveSkill>>, "passive_skill_list"> passive_skill_list{this};
};

class ConfBossSkillList : public PBIEntitySheet {
 public:
  Column<int, "skill_id"> skill_id{this};
};

class FormationSkillAni : public PBIEntitySheet {
 public:
  Column<int, "skillanimation_id"> skillanimation_id{this};  // a ConfSkillAnimation id
};

/// A boss, of guild raids too.
class ConfBoss : public PBIEntitySheet {
 public:
  Column<int, "id"> id{this};
  Column<float, "height"> height{this};
  Column<float, "radius"> radius{this};
  Column<int, "model_id"> model_id{this};  // a ConfModel id
  Column<float, "scale"> scale{this};
  Column<int, "fsm"> fsm{this};  // a ConfFSMInfo id
  Column<int, "bossattr_id"> bossattr_id{this};
  // take the passive slot, all other skills to the normal one
  Column<std::vector<Row<ConfBossSkillList>>, "passive_skill_list"> passive_skill_list{this};
  Column<std::string, "dead_timeline"> dead_timeline{this};  // asset path; may be empty
  Column<int, "hero_id"> hero_id{this};                      // the ConfHero whose delete_time holds
  // loaded ahead for the formation view
  Column<std::vector<Row<FormationSkillAni>>, "formation_skillanimation"> formation_skillanimation{this};
};

class ConfBossAttrLists : public PBIEntitySheet {
 public:
  Column<int, "attid"> attid{this};
  Column<int, "attr_value"> attr_value{this};
};

/// Attributes of a boss.
class ConfBossAttr : public PBIEntitySheet {
 public:
  Column<int, "id"> id{this};
  Column<int, "bossattr_id"> bossattr_id{this};
  Column<std::vector<Row<ConfBossAttrLists>>, "attr_list"> attr_list{this};
};

/// A boss of guild wars.
class ConfClanwarBoss : public PBIEntitySheet {
 public:
  Column<int, "model_id"> model_id{this};  // a ConfModel id
  Column<int, "fsm"> fsm{this};            // a ConfFSMInfo id
  Column<float, "radius"> radius{this};    // with scale applied, as is height
  Column<float, "height"> height{this};
  Column<float, "scale"> scale{this};
  // take the passive slot
  Column<std::vector<Row<ConfWorldBossPassiveSkill>>, "passive_skill_list"> passive_skill_list{this};
};

/// A difficulty of guild raids.
class ConfGuildRaidDifficulty : public PBIEntitySheet {
 public:
  Column<std::vector<int>, "post_list"> post_list{this};  // first and last ConfGuildRaidPost id
};

/// A place on the map of guild raids.
class ConfGuildRaidPost : public PBIEntitySheet {
 public:
  Column<int, "post_type"> post_type{this};
  Column<std::vector<int>, "position"> position{this};    // column, row
  Column<std::vector<int>, "next_post"> next_post{this};  // ids of the posts reachable from here
  Column<int, "model_id"> model_id{this};                 // model of the monster that stands here; 0: none
};

/// Held by no sheet.
class ConfClanwarBossPassiveSkill : public LuaRow {
 public:
  Column<int, "skill_id"> skill_id{this};
};

}  // namespace Game::Config
