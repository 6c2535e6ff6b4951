/*
 * Follows a voice from samples through WAV and AMR-WB back to samples, then through the recorder,
 * a download and the phone's own recorder. An AudioClip plays the microphone, JavaObjects with
 * lambdas as methods play the phone, and a local HTTP server hands out files. Listeners write down
 * what they are told, so the order of callbacks is checked along with their content. AudioRecorder
 * is one shared instance, so a test has to leave it idle for the next.
 */
#include <gmock/gmock.h>

#include <cmath>
#include <span>

#include "engine/audio/microphone.h"
#include "messaging/audio/audio_convert.h"
#include "messaging/audio/audio_recorder.h"
#include "messaging/audio/audio_recorder_native.h"
#include "messaging/audio/download_voice.h"
#include "messaging/audio/mirl_audio_data.h"
#include "messaging/audio/wav.h"
#include "rpc/client_engine.h"
#include "tests/rpc/server.h"
#include "tests/support/http_server.h"
#include "tests/support/mutate.h"
#include "tests/support/world.h"

namespace com::zemo::mirl {
namespace {

using testing::ElementsAre;

TEST(Voices, TravelAsTheySound) {
  std::vector<float> tone(16000);
  // A tone of about 255 Hz that peaks at 0.5; the 16000 samples last one second.
  for (std::size_t i = 0; i < tone.size(); ++i) tone[i] = 0.5f * std::sin(static_cast<float>(i) * 0.1f);
  const core::Bytes wav{WriteWav(tone, 1, 16000)};
  // A header of 44 bytes, then two bytes for each of the 16000 samples.
  EXPECT_EQ(wav.data.size(), 44 + 32000);
  EXPECT_NEAR(std::ranges::max(*ReadWav(wav.data)), 0.5f, 0.01f);
  EXPECT_EQ(wav.data.substr(0, 4) + wav.data.substr(36, 4), "RIFFdata");
  const auto amr = AudioConvert::ConvertToAmrwb(wav);
  ASSERT_TRUE(amr);
  EXPECT_LT(amr->data.size(), 4000);
  const MirlAudioData voice(*amr, "en", 1000);
  EXPECT_EQ(voice.LengthSamples(), 16000);
  // 320 samples are 20 ms, the length of one AMR-WB frame.
  const auto [quietest, loudest] = std::ranges::minmax(std::span(voice.PcmData()).subspan(320));  // once it has begun
  EXPECT_NEAR(loudest, 0.5f, 0.1f);
  EXPECT_NEAR(quietest, -0.5f, 0.1f);
}

TEST(Voices, DamagedOnesAreRefused) {
  // The LIST chunk of 2 bytes is skipped to reach the data. The lowest 16-bit sample, -32768,
  // becomes -1, and the highest, 32767, stays just below 1. The length 34 is passed because the
  // text contains zero bytes.
  EXPECT_EQ(ReadWav(std::string("RIFF....WAVELIST\2\0\0\0abdata\4\0\0\0\0\x80\xff\x7f", 34)),
            std::vector<float>({-1.0f, 32767.0f / 32768}));
  // This chunk claims almost 4 GB. Added to a 32-bit position, its size would wrap round and step
  // back by 16 bytes.
  EXPECT_EQ(ReadWav(std::string("RIFF....WAVELIST\xf0\xff\xff\xff"
                                "abdata\4\0\0\0\0\x80",
                                32)),
            std::nullopt);
  EXPECT_EQ(ReadWav("RIFF....WAVEdata"), std::nullopt);
  EXPECT_THROW(MirlAudioData(core::Bytes{"no voice"}, "en", 1), InvalidAudioDataException);
  const core::Bytes amr =
      AudioConvert::ConvertToAmrwb(core::Bytes{WriteWav(std::vector<float>(3200), 1, 16000)}).value();
  // A damaged copy may still decode, which is fine. An exception of another type would escape and
  // fail the test.
  support::Mutate({amr.data}, [](std::string_view damaged) {
    try {
      MirlAudioData(core::Bytes{std::string(damaged)}, "en", 1);
    } catch (const InvalidAudioDataException&) {
    }
  });
}

/// Writes down what happens to a recording.
struct Listener final : AudioRecorder::IMicrophone {
  support::Inbox<std::string> heard;
  void Start() override { heard.Add("start"); }
  void End() override { heard.Add("end"); }
  void OnRecord(std::shared_ptr<const MirlAudioData> voice) override {
    // The maximum of an empty range is undefined, so an empty voice counts as silent.
    const float loudest = voice->PcmData().empty() ? 0 : std::ranges::max(voice->PcmData());
    heard.Add(std::to_string(voice->Duration()) + " ms in " + voice->Language() + (loudest > 0.1f ? ", loud" : ""));
  }
};

class Recording : public support::World {
 protected:
  Recording() {
    ClientEngine::Init();
    std::vector<float> tone(16000);
    for (std::size_t i = 0; i < tone.size(); ++i) tone[i] = 0.5f * std::sin(static_cast<float>(i) * 0.1f);
    clip->SetData(tone);
    // A bare pointer, so clip has to stay alive while anything records from it.
    engine::Microphone::standIn = clip.get();
    recorder.Init("en", "Stand-in", listener);
  }
  ~Recording() override {
    // The recorder outlives the test, so a recording that still runs is ended here, before clip is
    // destroyed.
    recorder.CancelInput();
    ClientEngine::Close();
  }

  const std::unique_ptr<engine::AudioClip> clip = engine::AudioClip::Create("tone", 16000, 1, 16000);
  const std::shared_ptr<Listener> listener = std::make_shared<Listener>();
  AudioRecorder& recorder = AudioRecorder::Instance();
};

TEST_F(Recording, BecomesAVoiceMessage) {
  if (engine::Microphone::devices() != std::vector<std::string>{"Stand-in"}) GTEST_SKIP() << "a microphone is here";
  // The second start changes nothing, so start is heard once. The same goes for the second finish
  // below.
  for (int i = 0; i < 2; ++i) recorder.StartInput();
  Frames(10);  // half a second
  EXPECT_NEAR(recorder.GetAbsoluteLoudness(), 0.25f, 0.02f);
  // The loudness of 0.25 is two and a half times the given 0.1, yet the result is 100.
  EXPECT_EQ(recorder.GetRelativeLoudness(0.1f), 100);
  for (int i = 0; i < 2; ++i) recorder.FinishInput();
  EXPECT_THAT(listener->heard.Wait(3), ElementsAre("start", "end", "500 ms in en, loud"));
  EXPECT_EQ(recorder.GetAbsoluteLoudness(), 0);

  // A limit of one second. The 30 frames last one and a half, but the voice has 1000 ms.
  recorder.StartInput(1);
  Frames(30);  // it ends by itself
  EXPECT_EQ(listener->heard.Wait(6).back(), "1000 ms in en, loud");
  recorder.StartInput();
  // A pause ends the recording without a voice: just start and end are added to what was heard.
  engine::Application::Pause(true);
  engine::Application::Pause(false);
  Frames(5);
  EXPECT_THAT(listener->heard.Wait(8).back(), "end");

  recorder.StartInput();
  // Ends the running recording for the old listener. The position below, unchanged after five
  // frames, shows that the microphone has stopped.
  recorder.Init("fr", "Stand-in", nullptr);
  EXPECT_THAT(listener->heard.Wait(10).back(), "end");
  const int heard = engine::Microphone::Position();
  Frames(5);
  EXPECT_EQ(engine::Microphone::Position(), heard);
}

TEST_F(Recording, MayEndWithAnotherListener) {
  if (engine::Microphone::devices() != std::vector<std::string>{"Stand-in"}) GTEST_SKIP() << "a microphone is here";
  // Replaces itself as the listener while its own End is running. The test keeps no reference to
  // it, so the recorder must hold it until End returns, because next is read after Init.
  struct Leaving final : AudioRecorder::IMicrophone {
    explicit Leaving(std::shared_ptr<IMicrophone> next) : next(std::move(next)) {}
    void Start() override {}
    void End() override {
      AudioRecorder::Instance().Init("en", "Stand-in", next);
      next->End();
    }
    void OnRecord(std::shared_ptr<const MirlAudioData>) override {}
    std::shared_ptr<IMicrophone> next;
  };
  recorder.Init("en", "Stand-in", std::make_shared<Leaving>(listener));
  recorder.StartInput();
  recorder.CancelInput();
  EXPECT_THAT(listener->heard.Wait(1), ElementsAre("end"));
}

// Wrong content, a 404, a file address and an empty one give no voice, written down as -1. The
// callback is expected on failure, too.
TEST_F(Recording, IsFetchedByThoseWhoReceiveIt) {
  const std::string amr =
      AudioConvert::ConvertToAmrwb(core::Bytes{WriteWav(std::vector<float>(3200), 1, 16000)}).value().data;
  const support::HttpServer server([&](const auto& request, auto& connection) {
    connection.Answer(request.target == "/gone" ? 404 : 200, request.target == "/voice" ? amr : "no voice");
  });
  support::Inbox<int> samples;
  int count = 0;
  for (const std::string& address : {server.Address("/voice"), server.Address("/noise"), server.Address("/gone"),
                                     std::string("file:///etc/hostname"), std::string()}) {
    FileInfo file;
    file.url = address;
    recorder.StartRoutine(DownloadVoice(
        file, [&](const std::optional<MirlAudioData>& voice) { samples.Add(voice ? voice->LengthSamples() : -1); }));
    ++count;
    // One download at a time, so the results come in the order of the addresses.
    FramesUntil([&] { return static_cast<int>(samples.Wait(0).size()) == count; });
  }
  EXPECT_THAT(samples.Wait(0), ElementsAre(3200, -1, -1, -1, -1));
}

/// The same through the phone's own classes.
struct PhoneListener final : AudioRecorderNative::IAudioRecorderListener {
  std::string heard;
  void RecordStart(bool success) override { heard += success ? "start " : "no start "; }
  void RecordEnd() override { heard += "end "; }
  void OnRecord(std::shared_ptr<const MirlAudioData> voice) override {
    heard += voice ? std::to_string(voice->Duration()) + " ms " : "nothing ";
  }
  void OnVolumn(double db) override { heard += std::to_string(static_cast<int>(db)) + " "; }
  void PlayStart(bool) override { heard += "plays "; }
  void PlayEnd() override { heard += "silence "; }
};

TEST(RecordingOnAPhone, IsHeardByItsListener) {
  const auto listener = std::make_shared<PhoneListener>();
  engine::JavaObject phone, result;
  engine::Ptr<engine::JavaObject> proxy;
  const core::Bytes amr =
      AudioConvert::ConvertToAmrwb(core::Bytes{WriteWav(std::vector<float>(3200), 1, 16000)}).value();
  result.fields = {{"duration", 200}, {"audioData", amr}};
  bool records = true;
  // The third argument is the object through which the phone reports back. The test keeps it to
  // make the phone's calls itself.
  phone.methods["init"] = [&](const core::List& arguments) {
    proxy = arguments.at(2).object<engine::JavaObject>();
    return core::Value();
  };
  phone.methods["startRecord"] = [&](const core::List&) { return proxy->Call("startRecord", {true, ""}); };
  // Reports the end before it returns the recording, so end is heard ahead of the voice.
  phone.methods["stopRecord"] = [&](const core::List&) {
    proxy->Call("stopRecord");
    return records ? core::Value(&result) : core::Value();
  };
  phone.methods["broadAudio"] = [&](const core::List& arguments) {
    EXPECT_EQ(arguments.at(0).bytes().substr(0, 4), "RIFF");
    return proxy->Call("startBroad", {true});
  };
  engine::JavaObject& service = engine::JavaObject::Class("com.NetForKiln.MirlAudio");
  service.methods["getInstance"] = [&](const core::List&) { return core::Value(&phone); };
  AudioRecorderNative::StartRecord();  // before there is one
  AudioRecorderNative::Init("en", listener);
  AudioRecorderNative::StartRecord();
  EXPECT_TRUE(AudioRecorderNative::IsRecording());
  // Decibels become a scale from 0 to 100: -80 gives 0, -30 gives 50 and 0 gives 100.
  for (const double db : {-80.0, -30.0, 0.0}) proxy->Call("listenVolume", {db});
  AudioRecorderNative::StopRecord();
  EXPECT_FALSE(AudioRecorderNative::IsRecording());
  // A cancelled recording is heard as an end without a voice. The StopRecord that follows gets no
  // recording from the phone and is heard as end and nothing.
  AudioRecorderNative::CancelRecord();
  records = false;
  AudioRecorderNative::StopRecord();
  AudioRecorderNative::Play(MirlAudioData(amr, "en", 200));
  EXPECT_EQ(listener->heard, "start 0 50 100 end 200 ms end end nothing plays ");
  listener->heard.clear();
  AudioRecorderNative::StopRecordCallback(amr.data.data(), static_cast<int>(amr.data.size()), 300);  // a library's
  AudioRecorderNative::StopRecordCallback(nullptr, 0, 0);
  EXPECT_EQ(listener->heard, "end 300 ms end ");
  // The methods refer to locals of this test, so they must not stay behind in the class object.
  service.methods.clear();
  AudioRecorderNative::Init("en", nullptr);
}

}  // namespace
}  // namespace com::zemo::mirl
