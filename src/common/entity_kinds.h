#pragma once

/// Kinds of scenes and of what moves in them. The numbers are those of the configuration and of messages.
namespace Game::Common {

enum class ECreatureType : int {
  None = -1,
  Hero = 0,
  NPC = 1,
  Monster = 2,
  Monster_Elite = 3,
  Boss = 4,
  Point = 5,  // a place that carries buffs; has no body
  Artifact = 6,
  WorldBoss = 7,
  BattleTeaching_Assisted = 8,
  BattleTeaching_Protect = 9,
  GvgBoss = 10,
  Door = 11,
  SummerBoss = 12,
  GuildBoss = 13,
  GiantSnake = 14,
  SiteBoss = 15,
  TestHero = 16,
  Player = 20,
  TowerDefense = 100,
};

enum class EFightGroup : int { NONE = 0, ATTACKER = 1, DEFENDER = 2 };

/// Warrior, thief, mage, priest and ranger.
enum class EOccupationType : int { INVALID = -1, ZHANSHI = 0, DAOZEI = 1, FASHI = 2, MUSHI = 3, YOUXIA = 4 };

enum class ERaceType : int {
  RACE_TYPE_0 = 0,
  RACE_TYPE_1 = 1,
  RACE_TYPE_2 = 2,
  RACE_TYPE_3 = 3,
  RACE_TYPE_4 = 4,
  RACE_TYPE_NONE = 99,
};

enum class ESceneType : int {
  SCENE_TYPE_LOGIN = 0,
  SCENE_TYPE_BATTLE_TEST = 1,
  SCENE_TYPE_HANGUP = 2,  // idle battles
  SCENE_TYPE_BATTLE = 3,
  SCEME_TYPE_TEST_SERVER_FIGHT = 4,
  SCENE_TYPE_HANGUP_BOSS = 5,
  SCENE_TYPE_CINEMA = 6,
  SCENE_TYPE_JOURNEY = 7,
  SCENE_TYPE_WORLD_BOSS = 8,
  SCENE_TYPE_WORLD_BOSS_BATTLE = 9,
  SCENE_TYPE_TEACHING_BATTLE = 10,
  SCENE_TYPE_JOURNEY_BATTLE = 11,
  SCENE_TYPE_GVG = 12,
  SCENE_TYPE_GVG_BATTLE = 13,
  SCENE_TYPE_GVG_BOSS_BATTLE = 14,
  SCENE_TYPE_GVG_BOSS_TEST_BATTLE = 16,
  SCENE_TYPE_COUNT_MASTER = 17,  // the crowd runner
  SCENE_TYPE_COLLECTING = 18,
  SCENE_TYPE_COLLECTING_BATTLE = 19,
  SCENE_TYPE_GVG_REPLAY = 20,
  SCENE_TYPE_TOWER_DEFENSE = 21,
  SCENE_TYPE_SUMMER_BOSS = 22,
  SCENE_TYPE_PINBALL = 23,
  SCENE_TYPE_PINBALL_FIGHT = 24,
  SCENE_TYPE_GIANT_SNAKE_BATTLE = 29,
};

}  // namespace Game::Common
