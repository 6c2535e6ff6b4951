#pragma once

#include <functional>
#include <memory>
#include <optional>

#include "common/entity_kinds.h"
#include "engine/scene/routine.h"

namespace PBProto {
struct Actor;
struct ArtifactInFight;
struct FightFormation;
struct FightStart_S2C;
struct Team;
}  // namespace PBProto
namespace Game::Logic::Entity {
class CharacterEntity;
}

namespace Game::Common::Net {

/// Leads to the map of a fight and puts both teams there. Weak devices get one fighter a frame. Main thread only.
class FightTeams {
 public:
  using CharacterEntity = Logic::Entity::CharacterEntity;
  using Team = std::optional<PBProto::Team>;

  static engine::Routine StartFight(PBProto::FightStart_S2C message);
  /// Makes the fighters; the present change of maps waits for them. Whoever has not appeared when the player leaves
  /// does not come.
  static engine::Routine CreateTeamActors(std::shared_ptr<const PBProto::FightStart_S2C> message);

  static void AddTeamActors(const PBProto::Team& team, EFightGroup group, bool actorInstanceSys);
  /// Adds a team at once, or with `delayCreate` over several frames.
  static void AddTeamActors(const PBProto::Team& team, EFightGroup group, bool actorInstanceSys, bool delayCreate);
  static engine::Routine DelayAddTeamActors(PBProto::Team team, EFightGroup group, bool actorInstanceSys);
  /// Null for a kind that cannot stand on a map.
  static CharacterEntity* AddActor(const PBProto::Actor& actor, EFightGroup group, bool isLeader,
                                   bool actorInstanceSys);
  static void AddArtifact(const PBProto::ArtifactInFight& artifact, EFightGroup group);

  static PBProto::FightFormation FormationOf(const Team& team, int fightCapacity);

  /// Makes the present change of maps wait until `isDone` answers true.
  static void WaitUntil(std::function<bool()> isDone);

 private:
  static bool IsReady(const PBProto::FightStart_S2C& message);
  static void AnnounceFight(PBProto::FightStart_S2C& message);
};

}  // namespace Game::Common::Net
