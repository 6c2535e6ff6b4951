#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "engine/device/java_object.h"

namespace com::zemo::mirl {

class MirlAudioData;

/// Records and plays voice messages through the messaging service's own classes on the phone. Where these are missing
/// nothing happens. Main thread only.
class AudioRecorderNative {
 public:
  enum class AudioDeviceType { Microphone, Speaker };

  class IAudioRecorderListener {
   public:
    virtual ~IAudioRecorderListener() = default;
    virtual void RecordStart(bool success) = 0;
    virtual void RecordEnd() = 0;
    /// Null when nothing was recorded.
    virtual void OnRecord(std::shared_ptr<const MirlAudioData> audioData) = 0;
    /// Hears the volume, from 0 for silence to 100.
    virtual void OnVolumn(double db) = 0;
    virtual void PlayStart(bool success) = 0;
    virtual void PlayEnd() = 0;
  };

  static void Init(const std::string& language, std::shared_ptr<IAudioRecorderListener> listener);
  static bool IsRecording() { return recording_; }
  static void StartRecord();
  /// Throws InvalidAudioDataException for a recording that cannot be decoded.
  static void StopRecord();
  /// Stops, and nobody hears of the recording.
  static void CancelRecord();
  static void Play(const MirlAudioData& data);
  static void StopPlay();

  // What a recorder reports, also one that is a library. Levels are decibels, up to 0.
  static void StartRecordCallback(bool success);
  /// Called with the recording, of `time` milliseconds, unless `data` is null.
  static void StopRecordCallback(const void* data, int length, std::int64_t time);
  static void VolumnCallback(float volumn);
  static void PlayStartCallback(bool success);
  static void PlayFinishCallback();

 private:
  static engine::JavaObject& Proxy();

  static inline std::shared_ptr<IAudioRecorderListener> listener_;
  static inline std::string language_;
  static inline bool recording_ = false, cancelRecord_ = false;
  static inline engine::Ptr<engine::JavaObject> audioRecord_;
};

}  // namespace com::zemo::mirl
