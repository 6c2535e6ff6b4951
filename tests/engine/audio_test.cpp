#include "engine/audio/audio.h"

#include <ranges>

#include "engine/ui/lumo_ex_tools.h"
#include "tests/support/world.h"

namespace engine {
namespace {

class AudioTest : public support::World {
 protected:
  AudioTest() {
    Audio::tap = [this](const std::vector<float>& stereo) {
      heard_.insert(heard_.end(), stereo.begin(), stereo.end());
    };
  }
  ~AudioTest() override { Audio::tap = nullptr; }

  /// The loudest sample since the last question.
  float Loudest() {
    float most = 0;
    for (const float sample : std::exchange(heard_, {})) most = std::max(most, std::abs(sample));
    return most;
  }
  static AudioSource& Add(AudioClip& clip) {
    AudioSource& source = Scene::Create("source").Add<AudioSource>();
    source.clip = &clip;
    source.Play();
    return source;
  }

  std::vector<float> heard_;
};

TEST_F(AudioTest, SourcesKeepTimeAndTellTheirEnd) {
  const auto clip = AudioClip::Create("tone", 8000, 1, 8000);
  clip->SetData(std::vector<float>(8000, 0.5f));
  AudioSource& source = Add(*clip);
  source.pitch = 2;
  int ended = 0;
  source.finished.Add(Delegate<>::While(&source, [&] { ++ended; }));
  Clock::timeScale = 0;  // sounds go on
  Frames(4, 0.1f);
  EXPECT_NEAR(source.time(), 0.8f, 1e-4f);
  EXPECT_NEAR(static_cast<float>(heard_.size()), 0.4f * 2 * Audio::kFrequency, 8);
  EXPECT_NEAR(Loudest(), 0.5f, 1e-5f);
  source.Pause();
  Frames(3, 0.1f);
  EXPECT_EQ(Loudest(), 0);
  source.Resume();
  Frames(1, 0.2f);
  EXPECT_EQ(ended, 1);
  EXPECT_FALSE(source.isPlaying());
  source.loop = true;
  source.Play();
  source.Pause();  // before its first sample
  source.Resume();
  Frames(13, 0.1f);
  EXPECT_NEAR(source.time(), 0.6f, 1e-3f);
  EXPECT_EQ(ended, 1);
}

TEST_F(AudioTest, ToneStaysSmoothWhereOneFrameFollowsTheOther) {
  std::vector<float> tone(Audio::kFrequency);
  for (std::size_t i = 0; i < tone.size(); ++i) tone[i] = 0.5f * std::sin(0.3f * static_cast<float>(i));
  const auto clip = AudioClip::Create("tone", Audio::kFrequency, 1, Audio::kFrequency);
  clip->SetData(tone);
  Add(*clip);
  for (const float seconds : {0.0041f, 0.0167f, 0.0333f, 0.0123f}) Frames(3, seconds);
  float most = 0;
  for (std::size_t i = 0; i < heard_.size(); ++i) most = std::max(most, std::abs(heard_[i] - tone[i / 2]));
  EXPECT_LT(most, 1e-4f);
}

TEST_F(AudioTest, SoundsThatBecomeSofterOrAreStoppedFadeWithoutAClick) {
  const auto clip = AudioClip::Create("tone", 80000, 1, 8000);
  clip->SetData(std::vector<float>(80000, 0.5f));
  AudioSource& source = Add(*clip);
  Frames(1);
  source.volume = 0.5f;
  Frames(1);
  source.Stop();
  Frames(2, 0.005f);
  float before = 0.5f, steepest = 0;
  for (std::size_t i = 0; i < heard_.size(); i += 2) {
    steepest = std::max(steepest, std::abs(heard_[i] - std::exchange(before, heard_[i])));
  }
  EXPECT_LT(steepest, 0.01f);
  heard_.clear();
  source.Play();
  source.Stop();  // before anything was heard
  Frames(2);
  EXPECT_EQ(Loudest(), 0);
}

/// Such as a script that divides by zero.
TEST_F(AudioTest, ASourceWhoseValuesAreNoNumbersIsSilentAlone) {
  const auto clip = AudioClip::Create("tone", 80000, 1, 8000);
  clip->SetData(std::vector<float>(80000, 0.25f));
  AudioSource &other = Add(*clip), &odd = Add(*clip);
  other.loop = true;
  constexpr float kNone = std::numeric_limits<float>::quiet_NaN(), kEndless = std::numeric_limits<float>::infinity();
  const std::function<void()> kWays[] = {[&] { odd.volume = kNone; }, [&] { odd.pitch = kNone; },
                                         [&] { odd.pitch = kEndless; }, [&] { odd.SetTime(kNone); },
                                         [&] { odd.SetTime(kEndless); }};
  for (std::size_t way = 0; way < std::size(kWays); ++way) {
    for (const bool loop : {false, true}) {
      SCOPED_TRACE(std::to_string(way) + (loop ? " again and again" : ""));
      odd.Stop();
      odd.volume = odd.pitch = 1;
      odd.loop = loop;
      kWays[way]();
      odd.Play();
      Frames(3);
      EXPECT_TRUE(std::ranges::all_of(heard_, [](float sample) { return std::isfinite(sample); }));
      EXPECT_GE(Loudest(), 0.25f);
      EXPECT_TRUE(std::isfinite(odd.time()));
    }
  }
}

TEST_F(AudioTest, GroupsAndDistanceMakeQuieter) {
  const auto clip = AudioClip::Create("tone", 80000, 1, 8000);
  clip->SetData(std::vector<float>(80000, 0.5f));
  AudioGroup master, music;
  music.parent = &master;
  AudioSource& source = Add(*clip);
  source.group = &music;
  master.decibels = -20;
  Frames(1);
  EXPECT_NEAR(Loudest(), 0.05f, 1e-4f);
  master.decibels = -80;
  Frames(1);
  heard_.clear();
  Frames(1);
  EXPECT_EQ(Loudest(), 0);
  master.decibels = 0;
  Scene::Create("ear").Add<AudioListener>();
  source.spatial = 1;
  source.transform().localPosition = {25.5f, 0, 0};  // half-way from 1 to 50
  Frames(1);
  EXPECT_NEAR(Loudest(), 0.25f, 1e-3f);
}

/// Such as a skill that strikes everybody.
TEST_F(AudioTest, ManySoundsAtOnceAreNotCutOff) {
  std::vector<float> tone(8000);
  for (std::size_t i = 0; i < tone.size(); ++i) tone[i] = 0.9f * std::sin(0.7f * static_cast<float>(i));
  std::vector<std::unique_ptr<AudioClip>> clips;
  std::vector<AudioSource*> sources;
  for (int i = 0; i < 6; ++i) {
    clips.push_back(AudioClip::Create("tone", 8000, 1, 8000));
    clips.back()->SetData(tone);
    sources.push_back(&Add(*clips.back()));
  }
  Frames(10, 0.02f);
  const auto isCut = [](float sample) { return std::abs(sample) >= 1; };
  EXPECT_LT(std::ranges::count_if(heard_, isCut), static_cast<std::ptrdiff_t>(heard_.size() / 100));
  EXPECT_GT(Loudest(), 0.9f);
  for (AudioSource* const source : sources | std::views::drop(1)) source->Stop();
  Frames(15, 0.02f);
  heard_.clear();
  Frames(2, 0.02f);
  EXPECT_NEAR(Loudest(), 0.9f, 0.02f) << "the last one is as loud as ever";
}

TEST_F(AudioTest, TheSameSoundIsNoLouderWhenSeveralBeginItTogether) {
  const auto clip = AudioClip::Create("tone", 8000, 1, 8000);
  clip->SetData(std::vector<float>(8000, 0.3f));
  AudioSource &soft = Add(*clip), &loud = Add(*clip);
  soft.volume = 0.5f;
  Frames(2);
  EXPECT_NEAR(Loudest(), 0.3f, 1e-4f);
  loud.Stop();
  Frames(2);
  heard_.clear();
  Frames(1);
  EXPECT_NEAR(Loudest(), 0.15f, 1e-4f) << "it has been there all the time";
  loud.Play();
  Frames(2);
  EXPECT_NEAR(Loudest(), 0.45f, 1e-4f) << "a later one is a sound of its own";
}

TEST_F(AudioTest, TheInterfacePlaysSoundsOnceUnlessItIsSilent) {
  const auto clip = AudioClip::Create("tone", 800, 1, 8000);
  clip->SetData(std::vector<float>(800, 0.5f));
  const Ptr<AudioSource> source = UI::LumoExTools::PlaySound(clip.get(), 0.5f, 1);
  Frames(1);
  EXPECT_NEAR(Loudest(), 0.25f, 1e-4f);
  Frames(5);
  EXPECT_FALSE(source);
  UI::LumoExTools::SetButtonSoundPause(true);
  EXPECT_FALSE(UI::LumoExTools::PlaySound(clip.get(), 1, 1));
  UI::LumoExTools::SetButtonSoundPause(false);
}

TEST_F(AudioTest, NotesBecomeSoundsThatFade) {
  for (int i = 0; i < 7; ++i) {
    AudioClip clip;
    clip.notes = {{static_cast<AudioClip::Instrument>(i), 440, 0.05f, 0.1f}};
    EXPECT_NEAR(clip.length(), 0.3f, 1e-3f);
    const std::vector<float>& data = clip.data();
    const auto loudest = [&](float from, float to) {
      float most = 0;
      for (auto k = static_cast<std::size_t>(from * 44100); k < static_cast<std::size_t>(to * 44100); ++k) {
        most = std::max(most, std::abs(data[k]));
      }
      return most;
    };
    EXPECT_EQ(loudest(0, 0.049f), 0) << i;
    EXPECT_GT(loudest(0.05f, 0.1f), 0.2f) << i;
    EXPECT_LT(loudest(0.05f, 0.3f), 1) << i;
    EXPECT_LT(loudest(0.25f, 0.299f), 0.01f) << i;

    AudioClip ringing;
    ringing.notes = {{static_cast<AudioClip::Instrument>(i), 440}};
    EXPECT_LT(std::abs(ringing.data().back()), 0.001f) << i << " ends with its clip";
  }
}

}  // namespace
}  // namespace engine
