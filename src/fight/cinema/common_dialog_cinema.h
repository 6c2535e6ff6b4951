#pragma once

#include "fight/cinema/cinema_base.h"

namespace Game::Logic::Cinema {

/// The heroes run to their marks and talk.
class CommonDialogCinema final : public CinemaBase {
 public:
  void Execute(VoidDelegate callback) override;
  void OnUpdate() override;

 private:
  enum class State { Init, RunToTargetPosition, Talk };

  void RunToMarks();
  void Arrive();

  State state_ = State::Init;
};

}  // namespace Game::Logic::Cinema
