/*
 * Sets up a small fight for the tests: a fighting scene, land to stand on, and an attacker and a
 * defender whose skills have begun. A test can play single actions with Play, or hand over a
 * report with Begin and let it run with Go. Events named in Listen are gathered in heard.
 */
#pragma once

#include "common/state/frame_sync_mgr.h"
#include "common/state/game_state_manager.h"
#include "entity/character_skills.h"
#include "fight/action_report_manager.h"
#include "fight/freeze_frame_manager.h"
#include "fight/skill_action_handler_factory.h"
#include "tests/entity/fixture.h"
#include "tests/fight/report.h"
#include "world/scene/map_manager.h"

namespace Game::Logic::Fight {

using support::Act, support::Frame, support::Report;
using namespace std::string_literals;
using enum PBProto::EFightActionType;

/// Number 1 attacks number 7 in the arena.
class Arena : public Entity::Map {
 protected:
  Arena() {
    // The scene row must be written before LoadSceneById asks for it.
    Row("ConfScene", 2, "scene_type = 3, is_fighting = 1");  // without a scene that could not be loaded here
    Common::MapManager::GetInstance().LoadSceneById(2, nullptr);
    // The result is dropped; the call makes sure that the manager exists before the fighters come.
    replay();
    MakeLand();
    Add(Record(1)).skills().Begin();
    Add(Record(7, Common::ECreatureType::Monster, Common::EFightGroup::DEFENDER)).skills().Begin();
  }

  static ActionReportManager& replay() { return ActionReportManager::GetInstance(); }
  static void Push(int event, core::List args = {}) {
    Common::ClientEventManager::GetInstance().PushEvent(event, std::move(args));
  }
  static void Begin(PBProto::FightReport_S2C report) {
    // The report is handed over first, so that it is there when the start of the fight is
    // announced.
    replay().ReceiveActionReport(std::move(report), true);
    Push(Common::GEFightStarted);
  }
  /// Frames as the client has them.
  static void Go(float seconds, float frame = 0.05f) {
    // Half a frame is taken off the end so that rounding in the sum cannot add a step: 0.1 s in
    // frames of 0.05 stops at 0.075 and gives two steps.
    for (float time = 0; time < seconds - frame / 2; time += frame) {
      Live(frame, frame);
      Common::FrameSyncMgr::GetInstance().UpdateFrame(engine::Clock::delta());
      // Asks first, because GetInstance would create the manager merely to update it.
      if (FreezeFrameManager::HasInstance()) FreezeFrameManager::GetInstance().UpdateFrame(engine::Clock::delta());
      replay().UpdateFrame(engine::Clock::delta());
    }
  }
  /// Plays one action; false when it could not be.
  static bool Play(PBProto::EFightActionType type, std::vector<int> numbers, int target = 7, int attacker = 1) {
    const PBProto::FightAction action = Act(type, std::move(numbers), target, attacker);
    // The type must have a handler, as the pointer is used at once. The handler goes back with
    // Release, so its answer is kept before that.
    Skill::BaseSkillActionHandler* const handler = Skill::SkillActionHandlerFactory::Create(type);
    handler->Init(action);
    const bool played = handler->Handle();
    handler->Release();
    return played;
  }

  /// Action 91 sends slow ones.
  static void AddBullets() {
    // The rows form a chain: action 91 has its picture in ConfTriggerAnimation 91, which names the
    // effect 'shot' added here.
    Run("require 'GameConfig/Data/ConfEffect' ConfEffect.shot = {id = 'shot', attatch_mode = 0}");
    Row("ConfTriggerAnimation", 91, "bullet_model = 'shot'");
    Row("ConfAction", 91, "bullet_type = 1, bullet_speed = 0.1");
  }

  // Keeps the ids of the events in the order of their arrival, but the arguments of the latest one
  // alone.
  struct Heard : engine::Object {
    void Add(const Common::ClientEvent& event) {
      ids.push_back(event.eventId());
      last = event.eventParams();
    }
    int Count(int id) const { return static_cast<int>(std::ranges::count(ids, id)); }
    std::vector<int> ids;
    core::List last;
  };
  void Listen(std::initializer_list<int> events) {
    for (const int event : events) {
      Common::ClientEventManager::GetInstance().RegisterEvent(event, engine::Bind<&Heard::Add>(&heard));
    }
  }
  Heard heard;
};

}  // namespace Game::Logic::Fight
