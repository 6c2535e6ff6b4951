#pragma once

#include "script/config/sheet_row.h"

/// World bosses and bosses of the season.
namespace Game::Config {

/// One passive skill of a boss.
class ConfWorldBossPassiveSkill : public LuaRow {
 public:
  Column<int, "skill_id"> skill_id{this};  // id of the skill
};

/// One world-boss monster.
class ConfWorldBossMonster : public PBIEntitySheet {
 public:
  Column<int, "model_id"> model_id{this};  // model of the boss
  Column<int, "fsm"> fsm{this};            // id of the state machine the boss is built with
  Column<int, "radius"> radius{this};      // body radius of the boss
  Column<int, "height"> height{this};      // height of the boss
  Column<std::vector<std::string>, "birth_effect"> birth_effect{this};
  Column<std::vector<Row<ConfWorldBossPassiveSkill>>, "passive_skill_list"> passive_skill_list{this};
};

/// One formation position of the world-boss fight.
class ConfWorldBossFormationPosition : public PBIEntitySheet {
 public:
  Column<std::vector<float>, "position"> position{this};
};

/// One entry.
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

/// One world-boss entry set.
class ConfWorldBossEntry : public PBIEntitySheet {
 public:
  Column<int, "verify"> verify{this};
  Column<std::vector<Row<ConfWorldBossEntryNode>>, "entry_list"> entry_list{this};
};

/// One passive skill of the seasonal boss.
class ConfSummerBossPassiveSkill : public LuaRow {
 public:
  Column<int, "skill_id"> skill_id{this};  // id of the skill
};

/// The seasonal event boss.
class ConfSummerActivityBoss : public PBIEntitySheet {
 public:
  Column<int, "model_id"> model_id{this};  // model of the boss
  Column<int, "fsm"> fsm{this};            // id of the state machine the boss is built with
  Column<int, "radius"> radius{this};      // body radius of the boss
  Column<int, "height"> height{this};      // height of the boss
  Column<int, "scale"> scale{this};        // scale of the boss
  Column<std::vector<Row<ConfSummerBossPassiveSkill>>, "passive_skill_list"> passive_skill_list{this};
};

}  // namespace Game::Config
