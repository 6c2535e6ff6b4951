#pragma once

#include <memory>
#include <string>

#include "engine/device/java_object.h"

namespace com::zemo::mirl {

class MirlAudioData;

/// Records and plays voice messages through the messaging service's own classes on the phone. Where these are missing
/// nothing happens. Main thread only.
class AudioRecorderNative {
 public:
  class IAudioRecorderListener {
   public:
    virtual ~IAudioRecorderListener() = default;
    virtual void RecordStart(bool success) = 0;
    virtual void RecordEnd() = 0;
    /// Null when nothing was recorded.
    virtual void OnRecord(std::shared_ptr<const MirlAudioData> audioData) = 0;
    /// From 0 for silence to 100.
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

 private:
  static engine::JavaObject& Proxy();

  static inline std::shared_ptr<IAudioRecorderListener> listener_;
  static inline std::string language_;
  static inline bool recording_ = false, cancelRecord_ = false;
  static inline engine::Ptr<engine::JavaObject> audioRecord_;
};

}  // namespace com::zemo::mirl
