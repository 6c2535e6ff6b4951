#pragma once

#include <functional>
#include <map>
#include <string>
#include <vector>

#include "engine/clock.h"
#include "engine/scene/graveyard.h"
#include "local_service/entity_manager.h"
#include "local_service/fighters/character.h"
#include "local_service/fighters/skill_info.h"
#include "local_service/service_framework.h"
#include "net/net_manager.h"
#include "net/proto/battle_messages.h"
#include "net/proto/enumerations.h"
#include "net/proto/fight_report_messages.h"
#include "net/proto/message_ids.h"
#include "net/proto/scene_messages.h"

namespace support {

/// The client's side of a fight without a server: it walks the fighters to their enemies, asks for their skills, lets
/// bullets fly and keeps every message that it hears. Needs an interpreter with the configuration.
class Battle : public engine::Object {
 public:
  using Character = Game::LocalService::CCharacter;

  Battle() {
    using namespace PBProto;
    net().enableLocalService = true;
    Game::LocalService::ServiceFramework::GetInstance().InitData();
    Hear<FightReport_S2C>(ID_FIGHT_REPORT);
    Hear<AddEntity_S2C>(ID_ADD_ENTITY);
    Hear<DeleteEntity_S2C>(ID_DELETE_ENTITY);
    Hear<ChangeScene_S2C>(ID_CHANGE_SCENE);
    Hear<SceneLoadFinish_S2C>(ID_SCENE_LOAD_FINISHED);
    Hear<EntityRageChange_S2C>(ID_ENTITY_UPDATE_RAGE);
    Hear<EntityModeChange_S2C>(ID_ENTITY_UPDATE_MODE);
    Hear<UseSkill_S2C>(ID_FIGHT_USESKILL);
    Hear<SkillInfoList_S2C>(ID_FIGHT_SKILL_LIST);
    Hear<WaitCastPassiveSkill_S2C>(ID_FIGHT_WAIT_CASE_PASSIVE_SKILL);
    Hear<SkillCDInfo_S2C>(ID_FIGHT_SKILLCD);
    Hear<FightRecordDataNotify_S2C>(ID_FIGHT_RECORD_DATA);
    Hear<EmptyMsg>(ID_LOCAL_FIGHT_START);
    Hear<EmptyMsg>(ID_FIGHT_PAUSE);
    Hear<TestFigthResult_S2C>(ID_FIGHT_TEST_BATTLE_RESULT);
    Hear<AddEntity_S2C>(ID_SYNCHRONIZE_HERO);
  }

  /// Members of a formation, in its slots.
  static std::vector<PBProto::FormationHero> Team(const std::vector<int>& templates, int level, int stage = 1) {
    std::vector<PBProto::FormationHero> team;
    for (const int id : templates) {
      PBProto::FormationHero& hero = team.emplace_back();
      hero.hero_id = 100 + static_cast<int>(team.size());
      hero.template_id = id;
      hero.level = level;
      hero.stage = stage;
    }
    return team;
  }

  /// A battle test: it goes on until one side is left or its time is over.
  void Start(const std::vector<PBProto::FormationHero>& attackers, const std::vector<PBProto::FormationHero>& defenders,
             int scene = 3) {
    const PBProto::ChangeScene_C2S request{{}, scene, attackers, defenders};
    Send(PBProto::ID_FIGHT_START_TEST_BATTLE, request);
    Send(PBProto::ID_CHANGE_SCENE, request);
    Send(PBProto::ID_LOCAL_FIGHT_START, PBProto::EmptyMsg());
  }

  template <class T>
  static void Send(int msgId, const T& message) {
    net().Send(msgId, message);
  }

  /// One frame. The fighters decide five times a second.
  void Frame(float seconds) {
    engine::Clock::Advance(seconds);
    Game::LocalService::ServiceFramework::GetInstance().OnUpdate(seconds);
    const double now = engine::Clock::preciseTime();
    if (thinks && now >= nextThought_) {
      nextThought_ = now + 0.199;
      Think();
    }
    std::vector<int> arrived;
    std::erase_if(bullets_, [&](const auto& bullet) {
      if (bullet.second <= now) arrived.push_back(bullet.first);
      return bullet.second <= now;
    });
    for (const int bullet : arrived) Send(PBProto::ID_FIGHT_BULLET_HIT, PBProto::BulletHit_C2S{{}, bullet});
    engine::Graveyard::Clear();
  }
  bool over() const { return count(PBProto::ID_FIGHT_TEST_BATTLE_RESULT) > 0; }
  int count(int msgId) const {
    const auto found = counts_.find(msgId);
    return found == counts_.end() ? 0 : found->second;
  }
  /// The latest message of that id.
  template <class T>
  T last(int msgId) const {
    return PBProto::Decode<T>(last_.at(msgId));
  }

  std::string heard;                          // all messages: id and body
  std::vector<PBProto::FightAction> actions;  // of all reports
  bool keeps = true;                          // else only counts
  bool thinks = true;                         // else the fighters only do what the test asks for
  std::function<void(int msgId)> onMessage;   // inside the call that brings it

 private:
  static Game::Common::Net::NetManager& net() { return Game::Common::Net::NetManager::GetInstance(); }

  template <class T>
  void Hear(int msgId) {
    net().Register<T>(msgId, engine::Delegate<int, const T*>::While(this, [this](int id, const T* message) {
                        ++counts_[id];
                        if constexpr (std::is_same_v<T, PBProto::FightReport_S2C>) Watch(*message);
                        if (keeps) {
                          last_[id] = PBProto::Encode(*message);
                          heard += std::to_string(id) + ":" + last_[id];
                        }
                        if (onMessage) onMessage(id);
                      }));
  }

  void Watch(const PBProto::FightReport_S2C& report) {
    for (const PBProto::FightAction& action : report.frame.at(0).action) {
      if (action.action_type == PBProto::EFightActionType::FIGHT_ACTION_ADD_BULLET) {
        bullets_.emplace_back(action.int_param.at(1), engine::Clock::preciseTime() + 0.3);
      }
      if (keeps) actions.push_back(action);
    }
  }

  void Think() {
    auto fighters = Game::LocalService::CEntityManager::GetInstance().GetAllEntity();
    std::erase_if(fighters,
                  [](const Character* fighter) { return fighter->creatureType == Game::Common::ECreatureType::Point; });
    for (Character* const fighter : fighters) {
      if (fighter->IsDeath() || !fighter->IsInFightMode()) continue;
      const Game::LocalService::CSkillInfo* const skill = Choose(*fighter);
      if (!skill) continue;
      const bool helps = skill->attackTargetType != PBProto::ESkillTargetType::SKILL_TARGET_ENEMY;
      const Character* target = helps ? fighter : nullptr;
      for (const Character* const other : fighters) {
        if (helps || other->IsDeath() || !fighter->IsEnemy(*other)) continue;
        if (!target || Distance(*fighter, *other) < Distance(*fighter, *target)) target = other;
      }
      if (!target) continue;
      if (!helps && Distance(*fighter, *target) > skill->distance + fighter->radius + target->radius) {
        Walk(*fighter, *target);
      } else {
        Send(PBProto::ID_FIGHT_USESKILL, PBProto::UseSkill_C2S{{}, skill->id, fighter->id, target->id, {}});
      }
    }
  }

  /// The best skill that is ready, unless one is being cast.
  static const Game::LocalService::CSkillInfo* Choose(const Character& fighter) {
    const Game::LocalService::CSkillInfo* chosen = nullptr;
    for (const auto slot : {PBProto::ESkillSlot::SKILLSLOT_NORMAL, PBProto::ESkillSlot::SKILLSLOT_ACTIVE}) {
      const auto* const skill = dynamic_cast<const Game::LocalService::CSkillInfo*>(fighter.skillMgr.GetSkill(slot));
      if (!skill) continue;
      if (skill->isCasting) return nullptr;
      if (fighter.IsCanUseSkill(skill->id)) chosen = skill;
    }
    return chosen;
  }

  static float Distance(const Character& a, const Character& b) { return engine::Distance(a.position, b.position); }

  static void Walk(const Character& fighter, const Character& target) {
    const engine::Vector3 way = (target.position - fighter.position).Normalized();
    const engine::Vector3 place = fighter.position + way * 0.6f;
    PBProto::EntityMove_C2S move;
    move.entity_id = fighter.id;
    move.angle = std::atan2(way.z, way.x) * engine::kRadiansToDegrees;
    move.position = PBProto::PBPosition{{}, place.x, place.y, place.z};
    Send(PBProto::ID_ENTITY_MOVE_REQUEST, move);
  }

  std::map<int, int> counts_;
  std::map<int, std::string> last_;
  std::vector<std::pair<int, double>> bullets_;  // their ids, and when they arrive
  double nextThought_ = 0;
};

}  // namespace support
