/*
 * Provides the ground on which the local service's tests stand: LocalFight loads the sample game's
 * scripts and cleans up the shared state, and Duel builds fighters on it whose damage can be
 * worked out by hand. A test adds its rows first, then calls Start() unless Duel has done so, and
 * moves time on with Play().
 */
#pragma once

#include "common/log/singleton.h"
#include "common/state/present_map.h"
#include "common/state/quality_levels.h"
#include "engine/random.h"
#include "local_service/fight_const_param.h"
#include "local_service/scene_manager.h"
#include "script/host/lua_instance.h"
#include "script/host/module_source.h"
#include "tests/support/battle.h"
#include "tests/support/world.h"

namespace Game::LocalService {

using support::Battle;

/// Fights with the sample game's configuration, to which a test adds rows.
class LocalFight : public support::World {
 protected:
  LocalFight() {
    script::ModuleSource::Use(std::make_unique<script::FolderModules>(GAME_FOLDER "/script"));
    script::LuaInstance::Instance().Init("/nowhere/");
    engine::Random::Seed(1);
  }
  ~LocalFight() override {
    // The battle goes while the singletons and the script still exist. What follows is global and
    // would otherwise reach the next test.
    battle = nullptr;
    Common::Singletons::DestroyAll();
    script::LuaInstance::Instance().Dispose();
    Common::presentMap = {};
    QualityLevels::mHardWareLevel = QualityLevelType::High;
  }

  static void Run(std::string_view chunk) { script::LuaInstance::Instance().Get()->DoString(chunk); }
  /// Adds a row before anybody has asked for it: Row("ConfBuff", 50, "keep_time = 3")
  static void Row(const std::string& sheet, int id, const std::string& fields) {
    const std::string number = std::to_string(id);
    Run("require 'GameConfig/Data/" + sheet + "' " + sheet + "[" + number + "] = {id = " + number + ", " + fields +
        "}");
  }

  void Start() { battle = std::make_unique<Battle>(); }
  void Play(float seconds, float frame = 0.05f) {
    // Half a frame of slack keeps rounding in the sum from adding a frame: Play(1) runs 20 frames
    // of 0.05.
    for (float time = 0; time < seconds - frame / 2; time += frame) battle->Frame(frame);
  }

  std::unique_ptr<Battle> battle;
  support::LogCapture log;
};

/// Fighters with plain numbers: 1000 hit points, an attack of 100, nothing else; every blow hits, none is blocked or
/// critical.
class Duel : public LocalFight {
 protected:
  using EPropertyType = PBProto::EPropertyType;

  Duel() {
    Start();
    CSceneManager::GetInstance().OnChangeScene(2);
    // Equal bounds pin a rate, whatever the attributes say; a test that needs real rates must open
    // them again.
    FightConstParam::hitMin = FightConstParam::hitMax = 1;
    FightConstParam::blockMin = FightConstParam::blockMax = 0;
    FightConstParam::critiMin = FightConstParam::critiMax = 0;
    FightConstParam::raceCoeff = {};
    battle->thinks = false;
  }

  static CCharacter& Fighter(Common::EFightGroup group, float x = 0) {
    CCharacter& fighter = *CSceneManager::GetInstance().CreateCharacter(1001, 10, 1, {x, 0, 0}, 0, group, false);
    // Drops what template 1001 gave, so that only the values set below count. The current hp is a
    // field of its own and has to be set besides the attribute.
    fighter.formulaAttr.Clear();
    Set(fighter, EPropertyType::PROPERTY_HP_FIXED, 1000);
    Set(fighter, EPropertyType::PROPERTY_ATTACK_FIXED, 100);
    fighter.formulaAttr.hp = 1000;
    fighter.EnterFightMode();
    return fighter;
  }
  static CCharacter& Attacker(float x = 0) { return Fighter(Common::EFightGroup::ATTACKER, x); }
  static CCharacter& Defender(float x = 1) { return Fighter(Common::EFightGroup::DEFENDER, x); }
  static void Set(CCharacter& fighter, EPropertyType property, float value) {
    fighter.formulaAttr.SetAttr(static_cast<int>(property) + OVERALL_FIX_NUM, value, ATTR_TYPE_BASE);
  }

  /// The kinds of the reported actions since the last call, in order.
  std::vector<int> Told() {
    // One frame lets pending reports out, so calling this also moves the fight on by 0.05 seconds.
    Play(0.05f);
    std::vector<int> kinds;
    for (const auto& action : std::exchange(battle->actions, {})) kinds.push_back(static_cast<int>(action.action_type));
    return kinds;
  }
};

}  // namespace Game::LocalService
