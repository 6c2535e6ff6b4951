/*
 * Drives the state manager in its two ways of use: states registered by number, which may refuse
 * to be entered, and named states handed over as objects. The states append to one shared text
 * when they are entered or left, so a single comparison checks both which calls came and in what
 * order. Each test has to clear that text first.
 */
#include "common/state/game_state_manager.h"

#include "tests/support/world.h"

namespace Game::Common {
namespace {

std::string heard;

struct Hall : GameState {
  bool open = true;
  void EnterState(GameState* from) override { heard += "hall+" + std::to_string(from ? from->GetStateID() : -1) + " "; }
  void LeaveState(GameState*) override { heard += "hall- "; }
  bool TryEnterState(GameState*) override { return open; }
};
struct Shop : GameState {
  // Static, because the test registers the type and holds no object whose flag it could change.
  static inline bool open = true;
  void EnterState(GameState*) override { heard += "shop+ "; }
  bool TryEnterState(GameState*) override { return open; }
};

struct States : support::World {
  GameStateManager& states = GameStateManager::GetInstance();
};

TEST_F(States, AStateThatRefusesIsNeverEntered) {
  heard.clear();
  states.RegisterState<Hall>(1);
  states.RegisterState<Shop>(2);
  EXPECT_FALSE(states.SetActiveState(3));
  EXPECT_EQ(states.GetCurrentStateId(), -1);
  EXPECT_TRUE(states.SetActiveState(1));
  EXPECT_FALSE(states.SetActiveState(1));
  Shop::open = false;
  EXPECT_FALSE(states.SetActiveState(2));
  Shop::open = true;
  EXPECT_TRUE(states.SetActiveState(2));
  states.SetActivePreState();
  EXPECT_EQ(states.GetCurrentStateId(), 1);
  // The refused attempts leave no trace, not even a "hall-", so the target is asked before the
  // current state is left. Leaving the shop is silent because Shop does not override LeaveState.
  EXPECT_EQ(heard, "hall+-1 hall- shop+ hall+2 ");
}

struct Named : GameState {
  using GameState::GameState;
  void OnEnter() override { heard += StateName + "+ "; }
  void OnExit() override { heard += StateName + "- "; }
};

TEST_F(States, TheCurrentStateIsNeitherLeftNorEnteredAgain) {
  const support::LogCapture log;
  heard.clear();
  states.TranslateTo(std::make_shared<Named>("StateMain"));
  states.TranslateTo(std::make_shared<Named>("StateMain"));
  states.TranslateTo(std::make_shared<Named>("StateBattle"));
  EXPECT_EQ(heard, "StateMain+ StateMain- StateBattle+ ");
  EXPECT_EQ(log.Count("SameState:StateMain"), 1);
  // After StartLoading the first fixed update enters the state once more and the second does
  // nothing further.
  states.CurrentState()->StartLoading();
  states.OnFixedUpdate();
  states.OnFixedUpdate();
  EXPECT_EQ(heard, "StateMain+ StateMain- StateBattle+ StateBattle+ ");
}

}  // namespace
}  // namespace Game::Common
