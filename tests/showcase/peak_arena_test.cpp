/*
 * Clicks on a panel pass through a check that may hold them back while the player waits for the
 * arena. The test scripts stand in for the arena's Lua side and note in the global heard which
 * handlers ran, who was asked and what was cancelled. A click ends in one of three ways: it runs
 * at once, it waits for a confirmation, or it waits for the cancel event.
 */
#include "common/events/client_event_manager.h"
#include "engine/ui/root.h"
#include "script/behaviour/lua_behaviour.h"
#include "showcase/peak_arena_limit_btn.h"
#include "showcase/peak_arena_utils.h"
#include "tests/support/interpreter.h"

namespace ClientCode::GameLogic::PeakArena {
namespace {

/// A player who perhaps waits for the arena clicks on a panel.
class PeakArena : public support::Interpreter {
 protected:
  PeakArena() {
    // PeakArenaUtils keeps what it knows between tests, so it is reset before this test's table is
    // put in place.
    PeakArenaUtils::Reset();
    modules->texts["GameConfig/Data/ConfWorldArenaForbid"] = R"(
      ConfWorldArenaForbid = {keys = {1, 2}, {id = 1, type = "3", param = "panel/Leave"}, {id = 2, type = "1", param = "panel/Stay"}})";
    Run(R"(
      heard = ""
      Panel = {}
      for _, name in ipairs {"Leave", "Stay", "Button_Replay"} do
        Panel["OnClick" .. name] = function() heard = heard .. name .. " " end
      end)");
    behaviour.DelayInitLua("", "Panel");
  }

  /// Scripts know of a player who waits; whoever is asked confirms.
  static void Wait() {
    // waits is nil until a test sets it, so inviting counts as available at first. The box keeps
    // just the last confirm function, and a second question replaces the first.
    Run(R"(
      PeakArenaUtil = {
        CheckIsAvailableToClick = function() return false end,
        CheckIsAvailableToInvite = function() return not waits end,
        GetKey = function() return 7 end,
        CanCelInviteOrMatching = function() heard = heard .. "cancelled " end,
      }
      Util = {OpenSecondaryConfirmBox = function(id, _, sure) heard = heard .. "asked" .. id .. " " confirm = sure end})");
  }
  std::string Click(const std::string& name) {
    // A button is created at its first click and found again later, so one name stands for one
    // object.
    engine::Transform* const button = panel.transform().Find(name);
    behaviour.OnClicked((button ? *button : panel.AddChild(name).transform()).object());
    return Heard();
  }
  static std::string Heard() {
    return std::string(state().DoString("local last = heard heard = '' return last")[0].text());
  }

  engine::SceneObject& panel = engine::UI::Root::Make().object().AddChild("panel");
  script::LuaBehaviour& behaviour = panel.Add<script::LuaBehaviour>();
};

TEST_F(PeakArena, ClicksAreFreeWhileNobodyKnowsBetter) {
  EXPECT_EQ(Click("Leave"), "Leave ");
  // An error in the script's check must let the click through, and so must a missing table below.
  Run("PeakArenaUtil = {CheckIsAvailableToClick = function() error('oh') end}");
  EXPECT_EQ(Click("Leave"), "Leave ");
  Wait();
  modules->texts.erase("GameConfig/Data/ConfWorldArenaForbid");
  EXPECT_EQ(Click("Leave"), "Leave ");
}

TEST_F(PeakArena, WhoeverLeavesTheQueueIsAskedFirst) {
  Wait();
  const int height = state().GetTop();
  EXPECT_EQ(Click("Stay"), "Stay ");
  // Leave is held back by its row of type 3, while Stay with type 1 goes through. Button_Replay
  // has no row here and is asked about all the same.
  EXPECT_EQ(Click("Leave"), "asked7 ");
  EXPECT_EQ(Click("Button_Replay"), "asked7 ");
  // The checks call into Lua, and whatever they push must be off the stack again.
  EXPECT_EQ(state().GetTop(), height);
  Run("confirm()");
  EXPECT_EQ(Heard(), "Button_Replay cancelled ");
  Click("Leave");
  // With the panel gone, the confirmation still cancels the waiting but has no handler left to
  // run.
  panel.DestroyNow();  // before the player has answered
  Run("confirm()");
  EXPECT_EQ(Heard(), "cancelled ");
}

TEST_F(PeakArena, AHeldClickComesOnce) {
  Wait();
  Run("waits = true");
  auto& events = Game::Common::ClientEventManager::GetInstance();
  const auto cancel = [&] { events.PushEvent(Game::Common::GEOnPeakArenaCancelCallBack); };
  PeakArenaLimitBtn& button = panel.AddChild("Stay").Add<PeakArenaLimitBtn>();
  button._luaBehaviour = &behaviour;
  // Three clicks are held as one: the first cancel event runs the handler once, and the second
  // finds nothing left.
  for (int i = 0; i < 3; ++i) button.OnClicked(button.object());
  EXPECT_EQ(Heard(), "");
  cancel();
  cancel();
  EXPECT_EQ(Heard(), "Stay ");
  button.OnClicked(button.object());
  // The held click must go with its button, so the event that follows reaches nobody.
  button.object().DestroyNow();
  cancel();
  EXPECT_EQ(Heard(), "");
}

}  // namespace
}  // namespace ClientCode::GameLogic::PeakArena
