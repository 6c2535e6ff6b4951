#pragma once

#include <memory>

#include "common/log/mono_singleton.h"
#include "core/value.h"
#include "engine/delegate.h"

namespace Game::Logic::Cinema {
class CinemaBase;
}

/// Holds the short scene that stops an idle battle for a while: its own fighters play it.
class HandUpCinemaController final : public Game::Common::MonoSingleton<HandUpCinemaController> {
 public:
  enum class ECinemaType { JoinTeam = 1, CommonDialog = 2 };
  using VoidDelegate = engine::Delegate<>;

  bool IsTriggerCinema = false;    // a scene has been chosen, and has not ended
  bool bAutoFinishDialog = false;  // nothing is said in the next one

  HandUpCinemaController();
  ~HandUpCinemaController() override;

  /// Ends a scene that is still going on.
  void TriggerCinema(ECinemaType type, const core::List& args);
  /// The scene's node, the heroes' leader, and how many heroes there are.
  void SetParams(const core::List& args);
  void Execute(VoidDelegate callback);
  void FinishDialog();
  void AutoFinishDialog() { bAutoFinishDialog = true; }
  void Finish();

  void OnUpdate() override;

 private:
  std::shared_ptr<Game::Logic::Cinema::CinemaBase> cinema_;  // null while there is none
};
