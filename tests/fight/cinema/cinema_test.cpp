/*
 * Plays the sample cut-scene from a script and checks what it hides, what it shows and that
 * everything is put back afterwards. The script variable done counts the calls of the end
 * callback, so both a lost and a doubled call are noticed. The tests end a scene in different
 * ways, by its running out, by a skip, by a missing asset or by its object being destroyed, and
 * all of them finish in ExpectOver().
 */
#include "common/events/client_event_manager.h"
#include "common/settings/player_prefs_ex.h"
#include "common/state/present_map.h"
#include "engine/animation/director.h"
#include "engine/audio/audio.h"
#include "engine/ui/label.h"
#include "fight/cinema/cinema_data.h"
#include "fight/cinema/cinema_manager.h"
#include "render/sound/sound_manager.h"
#include "script/behaviour/lua_behaviour.h"
#include "tests/support/client.h"
#include "ui/game_ui_manager.h"
#include "ui/ui_panel_base.h"
#include "world/camera/tp_camera.h"

namespace Game::Logic::Cinema {
namespace {

using Common::GameUIManager;
using Common::TPCamera;

/// The sample game's cut-scene.
class Cinemas : public support::Client {
 protected:
  Cinemas() {
    Start();
    TPCamera::GetInstance().SetActive(true);
    Run("done = 0");
  }

  static void Play(const std::string& path) {
    Run("Game.Logic.Cinema.CinemaManager.GetInstance():PlayCinema('" + path +
        "', function() done = done + 1 end, nil)");
  }
  // GetGlobal() pushes the value on the script's stack, so it has to be popped after reading.
  static int Done() {
    script::LuaState& state = *script::LuaInstance::Instance().Get();
    state.GetGlobal("done");
    const int done = static_cast<int>(state.ToNumber(-1));
    state.Pop(1);
    return done;
  }
  static bool isPlaying() { return CinemaManager::GetInstance().isPlaying(); }
  // The text is empty both while the panel is missing and while nothing has been said, which lets
  // the tests wait for the first line.
  static std::string Line() {
    const auto* const panel = GameUIManager::GetInstance().GetPanel("cinema_panel");
    return panel ? panel->transform().Find("lower/line")->object().Get<engine::UI::Label>()->text() : "";
  }
  static void ExpectOver() {
    EXPECT_FALSE(isPlaying());
    EXPECT_EQ(Done(), 1);
    EXPECT_TRUE(TPCamera::GetInstance().active());
    EXPECT_FALSE(GameUIManager::GetInstance().IsPanelVisible("cinema_panel"));
    // The scene's object is still there at the moment the end is reported and is gone a frame
    // later.
    Frames(1);
    EXPECT_FALSE(engine::Scene::FindComponent<CinemaData>());
  }
};

TEST_F(Cinemas, TakeThePlaceOfTheFightersAndSpeak) {
  // Held from the start, so that the same object can be checked both hidden and shown again.
  const engine::Ptr<engine::SceneObject> fighters = engine::Scene::Find("Character_Root")
                                                        ? engine::Scene::Find("Character_Root")
                                                        : &engine::Scene::Create("Character_Root");
  Common::Sound::SoundManager::GetInstance().CloseSoundType(Common::Sound::ECustomSoundType::UI);
  PlayerPrefsEx::SetSoundVolume(0.3f);
  Play("Cinema/old_milestone");
  FramesUntil([] { return !Line().empty(); });
  EXPECT_FALSE(fighters->active());
  EXPECT_FALSE(TPCamera::GetInstance().active());
  for (const auto& track : engine::Scene::FindComponent<engine::Director>()->timeline->tracks) {
    // With the interface sounds closed, the track named "Sound" is the one that must be muted; the
    // others play on.
    EXPECT_EQ(track.muted, track.name == "Sound") << track.name;
  }
  EXPECT_EQ(engine::Scene::FindComponent<engine::Director>()->object().Get<engine::AudioSource>()->volume, 0.3f);
  const std::string first = Line();
  // A second call during the scene is refused. Its callback must not be counted either, so Done()
  // is 0 here and 1 at the end.
  Play("Cinema/old_milestone");
  EXPECT_TRUE(log.Has("Cinema is playing."));
  Frames(50);
  EXPECT_NE(Line(), first);
  EXPECT_EQ(Done(), 0);
  FramesUntil([] { return !isPlaying(); });
  ExpectOver();
  EXPECT_TRUE(fighters->active());
  EXPECT_EQ(engine::Clock::timeScale, 1);
}

TEST_F(Cinemas, CanBeReadHoweverFastTheFightWas) {
  Common::presentMap.isFight = true;
  // The fight runs at three times the speed, yet the clock must be at 1 while the lines are shown.
  Run("PlayerPrefsEx.battleSpeed = 3");
  Play("Cinema/old_milestone");
  FramesUntil([] { return !Line().empty(); });
  // The present map is global and is emptied before the check, so a failure leaves nothing behind.
  Common::presentMap = {};
  EXPECT_EQ(engine::Clock::timeScale, 1);
}

TEST_F(Cinemas, EndWhenThePlayerSkipsThem) {
  Play("Cinema/old_milestone");
  FramesUntil([] { return !Line().empty(); });
  auto* const panel = GameUIManager::GetInstance().GetPanel("cinema_panel");
  // Calls the panel's script function directly, as a press on the button would.
  panel->object().Get<script::LuaBehaviour>()->CallFunction("OnClickSkip");
  ExpectOver();
}

TEST_F(Cinemas, CanBeSkippedBeforeTheyArrive) {
  Play("Cinema/old_milestone");
  // The skip has to come while the scene is still loading, so the test stops if it has already
  // arrived.
  ASSERT_FALSE(engine::Scene::FindComponent<CinemaData>());
  Common::ClientEventManager::GetInstance().PushEvent(Common::GESkipCinema);
  Frames(20);
  ExpectOver();

  // Here the event comes from the other callback given to PlayCinema(), from inside the manager's
  // own call. The end must still be counted once.
  Run("done = 0 local events = Game.Common.Events.ClientEventManager.GetInstance() "
      "Game.Logic.Cinema.CinemaManager.GetInstance():PlayCinema('Cinema/old_milestone', "
      "function() done = done + 1 end, function() events:PushEvent(1256) end)");
  FramesUntil([] { return !isPlaying(); });
  ExpectOver();
}

TEST_F(Cinemas, EndAtOnceWhenTheyAreMissingOrGo) {
  Play("Cinema/none");
  FramesUntil([] { return !isPlaying(); });
  ExpectOver();

  // The count starts again, since ExpectOver() wants exactly one.
  Run("done = 0");
  Play("Cinema/old_milestone");
  FramesUntil([] { return engine::Scene::FindComponent<CinemaData>(); });
  // The object disappears from outside, without a skip; the manager has two frames to notice and
  // to end the scene.
  engine::Scene::FindComponent<CinemaData>()->object().Destroy();
  Frames(2);
  ExpectOver();
}

}  // namespace
}  // namespace Game::Logic::Cinema
