#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/scene/routine.h"

namespace PBProto {
struct FightAction;
struct FightReport_S2C;
struct Team;
}  // namespace PBProto

namespace Game::Logic::Fight {

/// Loads ahead the effects that a report is going to show, a few in each frame. Only weak devices need that.
class EffectPreloader {
 public:
  ~EffectPreloader() { Stop(); }

  static bool IsNeeded();
  /// Notes the outfits of both teams, which may have effects of their own.
  void SetTeams(const PBProto::Team& attacker, const PBProto::Team& defender);
  /// Loads the effects of this report, instead of those of the last one.
  void Load(const PBProto::FightReport_S2C& report);
  void Stop();
  void Clear();

 private:
  using Names = std::vector<std::string>;
  using Effects = std::map<int, Names>;  // by who shows them

  void Collect(const PBProto::FightAction& action);
  void CollectBuff(const PBProto::FightAction& action);
  void CollectSkill(const PBProto::FightAction& action);
  void CollectTrigger(const PBProto::FightAction& action);
  void Add(int entityId, const std::string& name);
  void Add(int entityId, const Names& names) {
    for (const std::string& name : names) Add(entityId, name);
  }
  int OutfitModel(int entityId) const;  // -1: its own
  static engine::Routine PreLoadEffect(Effects effects);

  Effects effects_;
  std::map<int, int> outfitModels_;
  engine::RoutineHandle routine_ = 0;
};

}  // namespace Game::Logic::Fight
