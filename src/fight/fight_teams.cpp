/*
 * Takes the message that starts a fight as far as two teams standing on its map. StartFight checks
 * and announces the fight and then loads the scene, whose callback starts CreateTeamActors; this
 * holds up the change of maps until the fighters are there. The routines sleep between frames, and
 * the player may leave or another fight may begin meanwhile, so they ask again after waiting
 * whether their map or fight is still the present one. Fighters and artifacts are both turned into
 * entity records, the form in which the entity manager takes them.
 */
#include "fight/fight_teams.h"

#include "common/events/client_event_manager.h"
#include "common/log/game_debug_log.h"
#include "common/settings/global_define.h"
#include "common/time/game_coroutine.h"
#include "common/utils.h"
#include "entity/character_entity.h"
#include "entity/character_skills.h"
#include "entity/entity_manager.h"
#include "fight/action_report_manager.h"
#include "fight/start/fight_start_controller.h"
#include "net/net_manager.h"
#include "net/proto/battle_messages.h"
#include "net/proto/enumerations.h"
#include "net/proto/fight_report_messages.h"
#include "net/proto/fight_start_messages.h"
#include "net/proto/message_ids.h"
#include "net/proto/scene_messages.h"
#include "render/quality/game_quality.h"
#include "script/config/general_sheets.h"
#include "script/config/lua_data_manager.h"
#include "world/camera/win_camera_controller.h"
#include "world/scene/map_manager.h"

namespace Game::Common::Net {
namespace {

using namespace PBProto;
using Logic::Fight::ActionReportManager;

ActionReportManager& replay() {
  return ActionReportManager::GetInstance();
}

// Positions arrive as whole numbers on the ground plane and are scaled by INT2FLOAT; the height is
// 0.
PBPosition Place(int x, int z) {
  return {{}, static_cast<float>(x) * GlobalDefine::INT2FLOAT, 0, static_cast<float>(z) * GlobalDefine::INT2FLOAT};
}

void TakeCapability(PBEntity& record, const Capability& capability) {
  // Hit points and rage lose what the division leaves over. Speed is scaled from the raw value
  // instead, so it keeps its fraction.
  const std::int64_t whole = capability.value / GlobalDefine::FLOAT2INT;
  switch (static_cast<EPropertyType>(capability.type)) {
    case EPropertyType::PROPERTY_HP_FIXED:
      record.max_hp = whole;
      break;
    case EPropertyType::PROPERTY_SPEED:
      record.run_speed = static_cast<float>(capability.value) * GlobalDefine::INT2FLOAT;
      break;
    case EPropertyType::PROPERTY_RAGE:
      record.rage = static_cast<int>(whole);
      break;
    case EPropertyType::PROPERTY_HP_CURRENT:
      record.hp = whole;
      break;
    default:
      break;
  }
}

int MaxRage() {
  // This is the id of a row and not an amount of rage. The limit is the first parameter of that
  // row, or 0 if there is no such row.
  constexpr int kMaxRage = 11;
  const auto row = script::FindRow<Config::ConfCommonParam>(kMaxRage);
  return row ? Utils::Utils::ToInt(row->param1()) : 0;
}

/// The present change of maps waits while it lives.
class Work {
 public:
  // The operation is registered here and marked as done in the destructor, so every way out of a
  // routine that owns a Work lets the change of maps go on, early returns included.
  Work() { MapManager::GetInstance().RegisterPostAsyOperation(wait_); }
  // A copy would share the operation and mark it as done as soon as the first of the two went.
  Work(const Work&) = delete;
  ~Work() { wait_->isDone = true; }

 private:
  const std::shared_ptr<MapAsyncOperation> wait_ = std::make_shared<MapAsyncOperation>();
};

/// The player's stay on the present map. It is over as soon as another one is asked for.
class Stay {
 public:
  bool isOver() const { return MapManager::GetInstance().present() != map_; }

 private:
  // Holding the pointer also keeps the old map's address from being used for a new map, which
  // isOver would then take for the same one.
  const std::shared_ptr<const void> map_ = MapManager::GetInstance().present();
};

}  // namespace

// --- The start -----------------------------------------------------------------------------------

bool FightTeams::IsReady(const FightStart_S2C& message) {
  if (message.sceneId == 0) return false;
  GameDebugLog::Log("OnFightStart sceneId:" + std::to_string(message.sceneId) + " fightId:" + message.id);
  const std::string& current = replay().fightReportId();
  // A fight that is still known is logged but does not stop the new one; AnnounceFight clears it.
  if (!current.empty()) {
    GameDebugLog::LogError("已在战斗 FightStart_S2C " + current + "," + std::to_string(message.sceneId));
  }
  const std::pair<const char*, const Team&> teams[] = {{"attacker", message.attacker_team},
                                                       {"defender", message.defender_team}};
  // Both teams must be present and have at least one fighter, because the steps after this one
  // dereference them without a further test.
  for (const auto& [side, team] : teams) {
    if (team && !team->actor.empty()) continue;
    GameDebugLog::LogError("msg." + std::string(side) + "_team.actor.Count = 0");
    return false;
  }
  return true;
}

void FightTeams::AnnounceFight(FightStart_S2C& message) {
  // Must be worked out before the sides are exchanged, since it compares the player with the
  // defender of the message as it came. The view is reversed only if the kind of fight allows it
  // and the player is the one who defends.
  const bool isReversed =
      replay().IsReverseViewportEnabled(message.fight_type) && replay().roleId == message.defender_player_id;
  if (isReversed) Utils::Utils::ReverseAttackerAndDefender(message);
  FightStartController::GuideClear();
  replay().GuideClear();
  // Must come before the setters, because it empties the id, the kind, the scene and the reversed
  // view that they fill.
  replay().Clear(true);
  replay().SetFightReportId(message.id);
  replay().SetFightType(message.fight_type);
  replay().SetFightSceneId(message.sceneId);
  replay().SetReverseViewport(isReversed);
  replay().OnReceiveFightTeamInfo(*message.attacker_team, *message.defender_team);
}

// Takes the message by value, since the routine can outlive the call that started it.
engine::Routine FightTeams::StartFight(FightStart_S2C message) {
  if (!IsReady(message)) co_return;
  AnnounceFight(message);
  if (MapManager::GetInstance().IsHangUpScene()) {
    NetManager::GetInstance().Send(ID_CHANGE_SCENE, ChangeScene_C2S{{}, message.sceneId, {}, {}});
    // A weak device gets a frame of rest between the request and the loading of the scene.
    if (GameQuality::IsHardWareLowQuality()) co_await engine::NextFrame();
    if (replay().fightReportId() != message.id) co_return;  // the player has gone elsewhere meanwhile
  }
  // Read before the message is moved away in the next step.
  const int sceneId = message.sceneId;
  // This routine ends before the map has loaded, so the callback and the routine that it starts
  // own the message together.
  const auto shared = std::make_shared<const FightStart_S2C>(std::move(message));
  const auto putThere = [shared](int) { GameCoroutine::GetInstance().StartRoutine(CreateTeamActors(shared)); };
  MapManager::GetInstance().LoadSceneByIdCoroutine(sceneId, putThere, false);
}

// --- The teams -----------------------------------------------------------------------------------

engine::Routine FightTeams::CreateTeamActors(std::shared_ptr<const FightStart_S2C> message) {
  const Stay stay;
  const Work work;
  while (!stay.isOver() && !MapManager::GetInstance().IsResourceLoadFinished()) co_await engine::NextFrame();
  // The id is compared as well as the map, because another fight may have been announced while the
  // player stayed on the same map.
  if (stay.isOver() || replay().fightReportId() != message->id) co_return;

  const PBProto::Team &attackers = *message->attacker_team, &defenders = *message->defender_team;
  if (GameQuality::IsHardWareLowQuality()) {
    const bool sys = MapManager::GetInstance().sceneType() != ESceneType::SCENE_TYPE_HANGUP_BOSS;
    // The second team waits for the first, so that the two do not add fighters in the same frame.
    // The Work of this routine lives through both, and the change of maps waits for both.
    co_await DelayAddTeamActors(attackers, EFightGroup::ATTACKER, sys);
    if (stay.isOver()) co_return;
    co_await DelayAddTeamActors(defenders, EFightGroup::DEFENDER, sys);
    if (stay.isOver()) co_return;
    ClientEventManager::GetInstance().PushEvent(GEFightCreateCharacterComplete);
  } else {
    AddTeamActors(attackers, EFightGroup::ATTACKER, true);
    AddTeamActors(defenders, EFightGroup::DEFENDER, true);
  }
  // A defender id of -1 also puts the player on the attackers' side, whoever attack_player_id
  // names.
  const bool attacks = replay().roleId == message->attack_player_id || message->defender_player_id == -1;
  WinCameraController::InitHeroes(attacks ? EFightGroup::ATTACKER : EFightGroup::DEFENDER);
}

void FightTeams::AddTeamActors(const PBProto::Team& team, EFightGroup group, bool actorInstanceSys) {
  // The leader is the first fighter, found by comparing addresses. The loop variable must
  // therefore remain a reference; with a copy, no fighter would be the leader.
  for (const Actor& actor : team.actor) AddActor(actor, group, &actor == &team.actor.front(), actorInstanceSys);
  if (team.artifact && team.artifact->artifact_id > 0) AddArtifact(*team.artifact, group);
}
void FightTeams::AddTeamActors(const PBProto::Team& team, EFightGroup group, bool actorInstanceSys, bool delayCreate) {
  if (!delayCreate) return AddTeamActors(team, group, actorInstanceSys);
  GameCoroutine::GetInstance().StartRoutine(DelayAddTeamActors(team, group, actorInstanceSys));
}
// Works on its own copy of the team, because the caller may be long finished when the last fighter
// appears.
engine::Routine FightTeams::DelayAddTeamActors(PBProto::Team team, EFightGroup group, bool actorInstanceSys) {
  const Stay stay;
  const bool hasArtifact = team.artifact && team.artifact->artifact_id > 0;
  // The loop below adds the artifact together with the last fighter. A team without fighters never
  // enters it, so its artifact is added here.
  if (team.actor.empty() && hasArtifact) AddArtifact(*team.artifact, group);
  co_await engine::NextFrame();
  // Three fighters with an artifact take four waits: one before the loop and one after each
  // fighter, the artifact coming in the same step as the third. If the player leaves after the
  // second, the third fighter and the artifact are not added.
  for (std::size_t i = 0; i < team.actor.size() && !stay.isOver(); ++i) {
    AddActor(team.actor[i], group, i == 0, actorInstanceSys);
    if (i + 1 == team.actor.size() && hasArtifact) AddArtifact(*team.artifact, group);
    co_await engine::NextFrame();
  }
}

FightTeams::CharacterEntity* FightTeams::AddActor(const Actor& actor, EFightGroup group, bool isLeader,
                                                  bool actorInstanceSys) {
  PBEntity record;
  record.entity_id = actor.actor_id;
  record.hero_id = actor.hero_id;
  record.template_id = actor.hero_tid;
  record.fight_group = static_cast<int>(group);
  record.is_leader = isLeader;
  record.level = actor.now_level;
  record.stage = actor.now_stage;
  // A scale of 0 in the message counts as not given and becomes 1, or the fighter would have no
  // size.
  record.scale = actor.scale == 0 ? 1 : actor.scale;
  record.position = Place(actor.posx, actor.posz);
  record.angle = static_cast<float>(actor.rotation);
  record.slot_id = actor.slot_id;
  record.assist_id = actor.assist_id;
  record.max_rage = MaxRage();
  record.entity_type = actor.monster_type;
  record.signature_level = actor.signature_level;
  record.outfit_id = actor.outfit_id;
  for (const Capability& capability : actor.capability) TakeCapability(record, capability);

  // The cast gives null both when no entity was made and when the entity is of a kind that is not
  // a character.
  auto* const character = dynamic_cast<CharacterEntity*>(
      Logic::Entity::EntityManager::GetInstance().AddEntity(record, false, actorInstanceSys, true));
  if (!character) return nullptr;
  character->skills().Begin();
  // Only weak devices add the skills of a fighter here, while those of an artifact are added on
  // every device.
  if (GameQuality::IsHardWareLowQuality()) character->skills().AddAll(actor.skill_id);
  return character;
}

void FightTeams::AddArtifact(const ArtifactInFight& artifact, EFightGroup group) {
  PBEntity record;
  // An artifact has no hero of its own, so its actor id serves as both ids; the artifact id
  // selects the template.
  record.entity_id = record.hero_id = artifact.actor_id;
  record.template_id = artifact.artifact_id;
  record.fight_group = static_cast<int>(group);
  record.scale = 1;
  record.position = Place(artifact.posx, artifact.posz);
  // The limit comes from the artifact itself and not from the common row that fighters use.
  record.max_rage = artifact.max_energy;
  record.entity_type = static_cast<int>(ECreatureType::Artifact);
  record.level = artifact.level;
  auto* const character =
      dynamic_cast<CharacterEntity*>(Logic::Entity::EntityManager::GetInstance().AddEntity(record, false, true, true));
  if (character) character->skills().AddAll(artifact.skill_id);
}

FightFormation FightTeams::FormationOf(const Team& team, int fightCapacity) {
  FightFormation formation;
  formation.gs = fightCapacity;
  // Without a team, the formation holds only the fight capacity.
  if (!team) return formation;
  if (team->artifact) formation.artifact_id = team->artifact->actor_id;
  for (const Actor& actor : team->actor) {
    FormationHero& hero = formation.heroes.emplace_back();
    hero.hero_id = actor.hero_id;
    hero.template_id = actor.hero_tid;
    hero.stage = actor.now_stage;
    hero.level = actor.now_level;
    hero.real_stage = actor.real_stage;
    hero.real_level = actor.real_level;
    hero.capability = actor.capability;
  }
  return formation;
}

void FightTeams::WaitUntil(std::function<bool()> isDone) {
  auto wait = std::make_shared<MapAsyncOperation>();
  // The operation owns this callback, so the callback refers back to it weakly. A shared pointer
  // would make the two keep each other alive for good.
  wait->onUpdate = [isDone = std::move(isDone), weak = std::weak_ptr(wait)] {
    const auto wait = weak.lock();
    // Once the answer has been true it is not asked for again, so a condition that turns false
    // later does not hold up the map anew.
    if (wait && !wait->isDone) wait->isDone = isDone();
  };
  MapManager::GetInstance().RegisterPostAsyOperation(std::move(wait));
}

}  // namespace Game::Common::Net
