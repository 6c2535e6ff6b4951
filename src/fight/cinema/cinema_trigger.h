#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/delegate.h"

namespace Game::Config {
class ConfBattleCinema;
}
namespace Game::Logic::Entity {
class CharacterEntity;
}

namespace Game::Logic::Fight {

enum class ECinemaTriggerType { TEAM_DEATH = 0, HP_LESS_PRECENT = 1 };

/// Waits for a moment of a fight, and reports it once.
class ConditionBase : public engine::Object {
 public:
  std::function<void()> Triggered;

 protected:
  void Trigger();
};

/// An enemy has lost so much of its health.
class HpLessCondition final : public ConditionBase {
 public:
  HpLessCondition(Entity::CharacterEntity& character, float hpLessPercent);
  ~HpLessCondition() override;

 private:
  void OnHpChanged(int entityId, float hp, float maxHp);

  engine::Ptr<Entity::CharacterEntity> character_;
  float hpLessPercent_;  // 0 to 1
};

/// All enemies are dead that were there at the beginning.
class TeamDeathCondition final : public ConditionBase {
 public:
  TeamDeathCondition();
  ~TeamDeathCondition() override;

 private:
  void OnCharacterDeath(int entityId);

  std::vector<engine::Ptr<Entity::CharacterEntity>> characters_;
  std::vector<int> entityIdList_;  // who lives
};

/// Stops a won fight at its moment, plays its cut-scene, and then lets the fight end.
class CinemaTrigger final : public engine::Object {
 public:
  /// `cfgId`: a row of ConfBattleCinema, which is the group of monsters.
  CinemaTrigger(int cfgId, std::function<void()> onFinish);
  /// Its cut-scene ends with it, also one that has not arrived.
  ~CinemaTrigger() override;

  /// Chooses by the language: "2:10,5:11" are ids of ConfLanguage and ConfTimeline; language 2 stands in for others.
  /// Empty when there is none.
  static std::string GetCinemaPath(const std::string& timeline);

 private:
  std::unique_ptr<ConditionBase> Create(const Config::ConfBattleCinema& conf) const;
  void OnConditionTriggered();
  void OnFinished();
  static void OnCinemaDataLoaded();

  int cfgId_;
  bool isShowing_ = false;  // its cut-scene
  std::function<void()> onFinish_;
  std::unique_ptr<ConditionBase> condition_;
};

}  // namespace Game::Logic::Fight
