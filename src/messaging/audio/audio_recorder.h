#pragma once

#include <memory>
#include <string>

#include "engine/audio/audio_clip.h"
#include "rpc/singleton.h"

namespace com::zemo::mirl {

class MirlAudioData;

/// Records voice messages with the device's microphone. Main thread only.
class AudioRecorder : public Singleton<AudioRecorder> {
 public:
  static constexpr int RECORD_SAMPLE_RATE = 16000;

  /// Hears of a recording.
  class IMicrophone {
   public:
    virtual ~IMicrophone() = default;
    virtual void Start() = 0;
    virtual void End() = 0;
    /// Called on a worker.
    virtual void OnRecord(std::shared_ptr<const MirlAudioData> audioData) = 0;
  };

  /// Chooses a microphone, and cancels what is being recorded; an empty device means the first one. Without a listener
  /// the one before stays.
  void Init(const std::string& lang, const std::string& device, std::shared_ptr<IMicrophone> micPhone);
  void SetLanguage(const std::string& lang) { lang_ = lang; }

  /// Does nothing while it records, and without a listener or a device. It finishes by itself when the time is over.
  void StartInput(int maxRecordSeconds = 60);
  /// Ends the recording, which follows when it is encoded.
  void FinishInput();
  void CancelInput();

  /// Return how loud it is at present: the largest square of a sample; and how much that is of `maxLoudness`, in
  /// percent.
  float GetAbsoluteLoudness() const { return loudness_; }
  int GetRelativeLoudness(float maxLoudness) const;

  void OnEnable() override { isPause_ = isFocus_ = false; }
  void OnUpdate() override;
  void OnDisable() override { CancelInput(); }
  // Whoever leaves the application ends the recording; what comes with that is not heard.
  void OnApplicationPause(bool) override;
  void OnApplicationFocus(bool) override;

 private:
  /// False when there was no recording.
  bool Stop();

  std::string lang_, device_;
  std::shared_ptr<IMicrophone> micPhone_;
  std::unique_ptr<engine::AudioClip> clip_;
  bool isRecording_ = false;
  double end_ = 0;    // when the time is over, in seconds
  int position_ = 0;  // samples recorded
  float loudness_ = 0;
  double lastLoudness_ = 0;  // when it was measured, in seconds
  bool isPause_ = false, isFocus_ = false;
};

}  // namespace com::zemo::mirl
