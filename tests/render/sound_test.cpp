/*
 * Plays the game's own clips through SoundManager and checks when sounds begin, fade, end and go
 * back to their pool, and which kinds may sound together. A test takes a SoundInfoData from its
 * pool with Wish, changes it, and hands it to Loaded or Playing, which play frames until the clip
 * has come or is heard. The returned pointer becomes empty once the sound has ended, and many
 * checks rest on that. The manager, the map's music and the player's settings are shared, so the
 * fixture silences them first and tests reopen what they close.
 */
#include "assets/archive.h"
#include "common/settings/player_prefs_ex.h"
#include "engine/ui/button_handler.h"
#include "platform/vell_settings.h"
#include "render/sound/audio_mix.h"
#include "render/sound/map_music.h"
#include "render/sound/sound_manager.h"
#include "script/config/lua_data_manager.h"
#include "tests/support/client.h"

namespace Game::Common::Sound {
namespace {

using Heard = engine::Ptr<SoundInstance>;

/// The clips are the game's own: "hit" lasts 0.25 seconds, "heal" 0.6.
class Sounds : public support::Client {
 protected:
  // The client is started first and silenced afterwards, so music that its start set going cannot
  // be taken for a test's own. Forget makes the map begin its list of music from the front.
  Sounds() {
    Start();
    Frames(2);
    manager().StopAllSounds();
    MapMusic::GetInstance().Forget();
  }
  ~Sounds() override {
    // The list is static, so it is emptied as well as released; otherwise the next test would
    // release the same wishes again.
    for (const auto& wish : std::exchange(wishes, {})) wish->Release();
  }

  static SoundManager& manager() { return SoundManager::GetInstance(); }
  // The wish stays valid until the test ends, so a test may change the same one and play it again.
  static SoundInfoData& Wish(const std::string& name, ECustomSoundType type = ECustomSoundType::Skill) {
    auto& wish = *ClassObjPool<SoundInfoData>::Get();
    wish.soundName = name;
    wish.customSoundType = type;
    wish.audioType = 300;
    wish.audioPlayTimes = 1;
    wishes.emplace_back(&wish);
    return wish;
  }
  static inline std::vector<engine::Ptr<SoundInfoData>> wishes;
  static Heard Loaded(const SoundInfoData& wish) {
    const Heard sound = manager().PlaySound(wish);
    // A sound without a clip is taken back and never gets a length, so an empty pointer has to end
    // the wait too.
    FramesUntil([&] { return !sound || sound->GetLength() > 0; });
    return sound;
  }
  static Heard Playing(const SoundInfoData& wish) {
    const Heard sound = Loaded(wish);
    FramesUntil([&] { return !sound || sound->source()->isPlaying(); });
    return sound;
  }
  // Counts frames of 0.05 seconds until the sound is gone and gives up after 5 seconds, so an
  // endless one can be told from a long one.
  static float Seconds(const Heard& sound) {
    float passed = 0;
    for (; sound && passed < 5; passed += 0.05f) Frames(1);
    return passed;
  }
};

TEST_F(Sounds, EndAndReturn) {
  SoundInfoData& wish = Wish("heal");
  const Heard once = Playing(wish);
  int stopped = 0;
  once->OnSoundStop = [&] { ++stopped; };
  engine::Clock::timeScale = 0;
  EXPECT_NEAR(Seconds(once), 0.6f, 0.11f) << "sounds go on while the game stands still";
  EXPECT_EQ(stopped, 1);
  wish.audioPlayTimes = 3;
  EXPECT_NEAR(Seconds(Playing(wish)), 1.8f, 0.2f);
  wish.audioPlayTimes = -1;
  wish.fadeout = 0.2f;
  const Heard endless = Playing(wish);
  Seconds(endless);
  EXPECT_TRUE(endless);
  // Stopping by name takes the sound away at once, without a frame: the fadeout of 0.2 does not
  // hold it back.
  manager().StopSound("heal");
  EXPECT_FALSE(endless);

  wish.soundName = "no such sound";
  EXPECT_FALSE(Loaded(wish));
  EXPECT_EQ(manager().PlaySound("no such sound"), nullptr);
}

TEST_F(Sounds, MayBeStoppedByScriptsAfterTheirEnd) {
  Run("heard = Game.Common.Sound.SoundManager.instance:PlaySound('hit', nil)");
  EXPECT_TRUE(manager().SoundIsExitsByType(ECustomSoundType::Hurt));
  FramesUntil([] { return !manager().SoundIsExitsByType(ECustomSoundType::Hurt); });
  // The script still holds a sound that has gone back to its pool, and stopping it must pass
  // quietly.
  Run("heard:Stop()");
}

TEST_F(Sounds, StayAtHandForTheNextTime) {
  const Heard hit = Playing(Wish("hit"));
  // A weak pointer does not keep the clip alive. If it still points to something after
  // ReleaseUnused, the sounds themselves have kept the clip.
  const engine::Weak<engine::AudioClip> clip(hit->source()->clip.get());
  Seconds(hit);
  assets::Archive::ReleaseUnused();
  EXPECT_TRUE(clip) << "it would be made anew each minute";
}

TEST_F(Sounds, WaitAndBeginLater) {
  SoundInfoData& wish = Wish("heal");
  // The cut is taken off the delay first: 1 - 0.4 leaves 0.6 seconds, or 12 frames, which lies
  // between the checks after 10 and 14. With a delay of 0.1, 0.3 seconds of the cut remain, and
  // the clip begins there.
  wish.audioDelay = 1, wish.cutTime = 0.4f;
  const Heard late = Loaded(wish);
  Frames(10);
  EXPECT_FALSE(late->source()->isPlaying());
  Frames(4);
  EXPECT_TRUE(late->source()->isPlaying());
  wish.audioDelay = 0.1f;
  EXPECT_GE(Playing(wish)->source()->time(), 0.3f);
  const Heard fetched = manager().PlaySound(Wish("hit"));
  // This frame is far longer than the clip's 0.25 seconds, so a sound whose life were counted from
  // the request would end before it was heard.
  Frames(1, 3);
  FramesUntil([&] { return !fetched || fetched->source()->isPlaying(); });
  EXPECT_TRUE(fetched) << "however long its clip was on its way";
}

TEST_F(Sounds, FadeWhenTheyAreStopped) {
  SoundInfoData& wish = Wish("heal");
  // Two seconds are more than the clip has left. After 3 frames about 0.45 seconds remain, and the
  // fade has to fit into them: a full one would have lost only a tenth of the volume 4 frames
  // later. The second Stop must not begin the fade anew.
  wish.breakFadeoutTime = 2;
  const Heard sound = Playing(wish);
  Frames(3);
  sound->Stop();
  EXPECT_TRUE(sound);
  Frames(4);
  EXPECT_LT(sound->source()->volume, 0.7f);
  sound->Stop();
  EXPECT_LT(Seconds(sound), 0.4f) << "no longer than its clip";
}

TEST_F(Sounds, OfSomeKindsThereIsOne) {
  const Heard first = manager().PlaySound("login");
  const Heard second = manager().PlaySound("arena");
  // New background music replaces the old at once, whereas two hits may sound together.
  EXPECT_FALSE(first);
  EXPECT_EQ(manager().GetBackgroundMusicName(), "arena");
  const Heard hit = manager().PlaySound("hit"), again = manager().PlaySound("hit");
  EXPECT_TRUE(hit && again && second);
  // Closing a type refuses new sounds but lets the running one go on. It is opened again because
  // the manager serves later tests too.
  manager().CloseSoundType(ECustomSoundType::Hurt);
  EXPECT_EQ(manager().PlaySound("hit"), nullptr);
  EXPECT_TRUE(hit);
  manager().OpenSoundType(ECustomSoundType::Hurt);
  EXPECT_EQ(SoundTypeOf(201), ECustomSoundType::Normal);
  EXPECT_EQ(SoundTypeOf(1199), ECustomSoundType::EnvironmentalOut);
  EXPECT_EQ(SoundTypeOf(-1), ECustomSoundType::UI);
}

TEST_F(Sounds, ScriptsChooseTheMusicOfAMap) {
  const auto musicAfter = [](const std::string& call) {
    Run("MapManager.instance:" + call);
    return manager().GetBackgroundMusicName();
  };
  // The same list asked for again moves on to its next entry, and after the third back to the
  // first.
  for (const char* next : {"login", "arena", "fair", "login"}) {
    EXPECT_EQ(musicAfter("PlaySceneMusic('login,arena,fair', '', false)"), next);
  }
  manager().PlaySound("arena");
  EXPECT_EQ(musicAfter("PlaySceneMusic('login', '', false)"), "arena") << "as far as the map knows, it goes on";
  EXPECT_EQ(musicAfter("PlaySceneMusic('login', '', true)"), "login");
  musicAfter("StopSceneMusic()");
  FramesUntil([] { return !manager().SoundIsExitsByType(ECustomSoundType::BackgroundMusic); });
}

TEST_F(Sounds, AreAsLoudAsThePlayerLikes) {
  PlayerPrefsEx::SetSoundVolume(0.3f);
  EXPECT_FLOAT_EQ(Playing(Wish("heal"))->source()->volume, 0.3f);
  const Heard music = Playing(Wish("arena", ECustomSoundType::BackgroundMusic));
  // The music is already playing, so a change by the player has to reach running sources. A
  // script's 0.9 afterwards must not override the player's 0.2.
  PlayerPrefsEx::SetMusicVolume(0.2f);
  EXPECT_FLOAT_EQ(music->source()->volume, 0.2f);
  manager().SetAllSoundVolumeByType(ECustomSoundType::BackgroundMusic, 0.9f);
  EXPECT_FLOAT_EQ(music->source()->volume, 0.2f);
}

TEST_F(Sounds, GoOnWithoutAGapWhenTheyHaveNoEnd) {
  SoundInfoData& wish = Wish("hit");
  wish.audioPlayTimes = -1;
  const Heard sound = Playing(wish);
  // Twenty frames are a second, four times the clip's length, and the source must be playing at
  // each of them.
  for (int i = 0; i < 20; ++i, Frames(1)) EXPECT_TRUE(sound && sound->source()->isPlaying()) << i;
  sound->StopSound();
  EXPECT_FALSE(Playing(Wish("hit"))->source()->loop) << "the next one from the pool";
}

TEST_F(Sounds, OfTheInterfaceHaveNumbers) {
  engine::UI::ButtonHandler::OnUISoundPlay(1);
  EXPECT_TRUE(manager().SoundIsExitsByType(ECustomSoundType::UI));
}

TEST_F(Sounds, VoicesAreRefusedWhereTheyAreReviewed) {
  // The caller still gets a sound, so it need not expect null, but this one is not counted among
  // the dialogs and is gone a frame later.
  const std::string channel = std::exchange(VellSettings::Instance().channelName, "vn");
  const Heard voice = manager().PlaySound(Wish("heal", ECustomSoundType::Dialog));
  EXPECT_TRUE(voice);
  EXPECT_FALSE(manager().SoundIsExitsByType(ECustomSoundType::Dialog));
  Frames(1);
  EXPECT_FALSE(voice) << "it is back in the pool";
  VellSettings::Instance().channelName = channel;
}

}  // namespace
}  // namespace Game::Common::Sound
