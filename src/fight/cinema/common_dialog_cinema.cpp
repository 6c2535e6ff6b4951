/*
 * Sends the heroes to their places around a mark and opens the talk once the leader stands.
 * Execute starts the run, OnUpdate watches the leader, and Arrive either ends the dialog at once
 * or pushes the event that begins the story.
 */
#include "fight/cinema/common_dialog_cinema.h"

#include "common/events/client_event_manager.h"
#include "common/formation_place.h"
#include "common/log/game_debug_log.h"
#include "engine/animation/tween.h"
#include "entity/character_entity.h"
#include "entity/entity_manager.h"
#include "fight/cinema/hand_up_cinema_controller.h"
#include "script/config/formation_sheets.h"
#include "script/config/lua_data_manager.h"
#include "script/config/scene_sheets.h"
#include "world/scene/map_manager.h"

namespace Game::Logic::Cinema {

void CommonDialogCinema::Execute(VoidDelegate callback) {
  CinemaBase::Execute(std::move(callback));
  // Set before RunToMarks, which may call Arrive directly; set later, it would overwrite Talk.
  state_ = State::RunToTargetPosition;
  FollowLeader();
  RunToMarks();
}

void CommonDialogCinema::RunToMarks() {
  const engine::Transform* const mark = FindMark("Node_battle");
  const auto scene = Common::MapManager::GetInstance().confScene();
  if (!mark || !scene) return Arrive();
  int slot = 0;
  for (CharacterEntity* const hero :
       Entity::EntityManager::GetInstance().GetEntityList(Common::EFightGroup::ATTACKER)) {
    // The slot counts on past a hero without a row: if row 2 is missing, the third hero still
    // takes row 3.
    const auto row = script::FindRow<Config::ConfFormationPosition>(++slot);
    if (!row) continue;
    engine::Vector3 place = Common::FormationPlace(mark->position(), row->position(), scene->hero_rotation());
    place.y = hero->position.y;
    hero->RunTo(place);
  }
}

void CommonDialogCinema::OnUpdate() {
  if (state_ != State::RunToTargetPosition) return;
  if (!leader_ || leader_->currentStateId() == Entity::FSM::CharacterStateID::STAND) Arrive();
}

void CommonDialogCinema::Arrive() {
  state_ = State::Talk;
  auto& controller = HandUpCinemaController::GetInstance();
  // Clears the request as it reads it, so it holds for one scene.
  if (std::exchange(controller.bAutoFinishDialog, false)) return controller.FinishDialog();
  engine::Tweens::After(*this, 0.5f, [] {
    Common::GameDebugLog::Log("StartCinemaTalk.");
    Common::ClientEventManager::GetInstance().PushEvent(Common::GEOnStartStoryInGuaji);
  });
}

}  // namespace Game::Logic::Cinema
