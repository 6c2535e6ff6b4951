#pragma once

#include "fight/cinema/cinema_base.h"

namespace Game::Logic::Cinema {

/// A new hero comes, talks, and takes its place in the formation, where it stays.
class JoinTeamCinema final : public CinemaBase {
 public:
  /// Takes the template id, the level and the stage of the hero.
  void Init(const core::List& args) override;
  void SetParams(const core::List& args) override;
  void Execute(VoidDelegate callback) override;
  void OnUpdate() override;
  void FinishDialog() override;
  void Finish() override;

 private:
  enum class State { Init, InitActor, RunToTargetPosition, Talk, RunToFormation, Battle };

  CharacterEntity* FindHero() const;
  void CreateHero();
  void WalkUp();
  void Talk();
  void TakePlace();
  void GoOnWithoutHero();
  void FaceAsLeader(CharacterEntity& hero) const;

  State state_ = State::Init;
  int templateId_ = 0, level_ = 0, stage_ = 0;
  int heroId_ = 0;     // of the entity; 0 until it exists
  int heroCount_ = 0;  // already in the formation
};

}  // namespace Game::Logic::Cinema
