/*
 * Brings a new hero into the idle battle through a chain of states that OnUpdate advances.
 * SetParams creates the hero, Execute starts the waiting, then the hero walks to its aim, talks
 * and runs to its slot. In the Talk state updates do nothing, and FinishDialog moves it on. The
 * hero is known only by its entity id and looked up at each step, since it can vanish between two
 * updates.
 */
#include "fight/cinema/join_team_cinema.h"

#include "common/events/client_event_manager.h"
#include "common/formation_place.h"
#include "common/log/game_debug_log.h"
#include "core/parse.h"
#include "engine/animation/tween.h"
#include "engine/scene/transform.h"
#include "entity/character_entity.h"
#include "entity/entity_manager.h"
#include "fight/cinema/hand_up_cinema_controller.h"
#include "local_service/fighters/character.h"
#include "local_service/scene_manager.h"
#include "script/config/formation_sheets.h"
#include "script/config/lua_data_manager.h"
#include "script/config/scene_sheets.h"
#include "world/scene/map_manager.h"

namespace Game::Logic::Cinema {

using Common::ClientEventManager;
using Common::GameDebugLog;
using ID = Entity::FSM::CharacterStateID;

namespace {

// A missing or unreadable argument counts as 0.
int NumberAt(const core::List& args, std::size_t place) {
  return place < args.size() ? core::TryParseNumber<int>(args[place].ToString()).value_or(0) : 0;
}

}  // namespace

void JoinTeamCinema::Init(const core::List& args) {
  templateId_ = NumberAt(args, 0);
  level_ = NumberAt(args, 1);
  stage_ = NumberAt(args, 2);
}

void JoinTeamCinema::SetParams(const core::List& args) {
  CinemaBase::SetParams(args);
  heroCount_ = NumberAt(args, 2);
  FollowLeader();
  // Updates do nothing in this state, so the hero waits until Execute.
  state_ = State::Init;
  CreateHero();
}

void JoinTeamCinema::CreateHero() {
  const engine::Transform* const born = FindMark("Hero_born");
  if (!born) {
    GameDebugLog::LogError("The scene has no point \"Hero_born\".");
    // The controller holds the scene while SetParams runs, so ending it here doesn't destroy the
    // object in use. A later Execute finds no scene and calls its callback at once.
    return HandUpCinemaController::GetInstance().Finish();
  }
  const auto* const hero = LocalService::CSceneManager::GetInstance().CreateCharacter(
      templateId_, level_, stage_, born->position(), -180, Common::EFightGroup::ATTACKER, true);
  heroId_ = hero ? hero->id : 0;
}

Entity::CharacterEntity* JoinTeamCinema::FindHero() const {
  return heroId_ ? Entity::EntityManager::GetInstance().GetEntity<CharacterEntity>(heroId_) : nullptr;
}

void JoinTeamCinema::Execute(VoidDelegate callback) {
  constexpr float kPatience = 10;  // seconds that the hero may take to arrive with its figure
  CinemaBase::Execute(std::move(callback));
  state_ = State::InitActor;
  engine::Tweens::After(*this, kPatience, [this] {
    // Ends the wait if the hero was never created or its figure isn't ready; in later states the
    // timer does nothing.
    if (state_ == State::InitActor) HandUpCinemaController::GetInstance().Finish();
  });
}

void JoinTeamCinema::OnUpdate() {
  switch (state_) {
    case State::InitActor:
      return WalkUp();
    case State::RunToTargetPosition:
      return Talk();
    case State::RunToFormation:
      return TakePlace();
    default:
      return;
  }
}

void JoinTeamCinema::WalkUp() {
  CharacterEntity* const hero = FindHero();
  // A missing hero just means waiting here, as Execute's timer sets the limit; the later steps
  // give up at once.
  if (!hero || !hero->IsPrepared()) return;
  if (const engine::Transform* const aim = FindMark("Aim_position")) hero->RunTo(aim->position());
  GameDebugLog::Log("JoinTeamCinema RunToTargetPosition.");
  state_ = State::RunToTargetPosition;
}

void JoinTeamCinema::Talk() {
  const CharacterEntity* const hero = FindHero();
  if (!hero) return GoOnWithoutHero();
  if (hero->currentStateId() != ID::STAND) return;
  state_ = State::Talk;
  GameDebugLog::Log("JoinTeamCinema StartCinemaTalk.");
  auto& controller = HandUpCinemaController::GetInstance();
  // Read but not cleared: TakePlace needs it once more to finish the scene by itself.
  if (controller.bAutoFinishDialog) return controller.FinishDialog();
  engine::Tweens::After(*this, 1, [id = heroId_] {
    GameDebugLog::Log("start cinema talk.");
    ClientEventManager::GetInstance().PushEvent(Common::GEOnStartStoryInGuaji, {id});
  });
}

void JoinTeamCinema::FinishDialog() {
  GameDebugLog::Log("JoinTeamCinema RunToFormation.");
  state_ = State::RunToFormation;
  CharacterEntity* const hero = FindHero();
  const auto scene = Common::MapManager::GetInstance().confScene();
  // With three heroes in the formation, the new one takes row 4. If something is missing, the
  // state has already moved on and TakePlace decides at the next update.
  const auto slot = script::FindRow<Config::ConfFormationPosition>(heroCount_ + 1);
  if (!hero || !scene || !slot) return;
  hero->RunTo(
      Common::FormationPlace(Common::PointOf(scene->hero_position()), slot->position(), scene->hero_rotation()));
}

void JoinTeamCinema::GoOnWithoutHero() {
  GameDebugLog::LogError("m_CinemaEntity not found. " + std::to_string(heroId_));
  HandUpCinemaController::GetInstance().Finish();
}

void JoinTeamCinema::TakePlace() {
  CharacterEntity* const hero = FindHero();
  if (!hero) return GoOnWithoutHero();
  // Only running holds the scene back; in a state other than standing the hero keeps its facing
  // and the scene goes on.
  if (hero->currentStateId() == ID::RUN) return;
  if (hero->currentStateId() == ID::STAND) FaceAsLeader(*hero);
  GameDebugLog::Log("JoinTeamCinema Finish.");
  state_ = State::Battle;
  auto& controller = HandUpCinemaController::GetInstance();
  if (std::exchange(controller.bAutoFinishDialog, false)) return controller.Finish();
  ClientEventManager::GetInstance().PushEvent(Common::GEOnFinishJoinTeamInStory);
}

void JoinTeamCinema::FaceAsLeader(CharacterEntity& hero) const {
  if (!leader_ || !leader_->tran()) return;
  const engine::Vector3 facing = leader_->tran()->forward().Normalized(), change = facing - hero.direction();
  // Height is ignored, and a difference of at most 0.01 in both x and z causes no turn.
  if (std::abs(change.x) > 0.01f || std::abs(change.z) > 0.01f) hero.SetDirection(facing, 0.2f, false);
}

void JoinTeamCinema::Finish() {
  heroId_ = 0;
  CinemaBase::Finish();
}

}  // namespace Game::Logic::Cinema
