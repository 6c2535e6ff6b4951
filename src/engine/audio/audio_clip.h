#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/object.h"

namespace engine {

/// A sound. Texts write it down as notes, which become samples when somebody first needs these:
///
///   AudioClip { name = "door", seconds = 0.5, notes = { { "Knock", 110 }, { "Knock", 98, 0.2 } } }
class AudioClip final : public Object {
 public:
  enum class Instrument { Wood, Knock, String, Bowl, Reed, Match, Drum };
  struct Note {
    Instrument instrument = Instrument::Wood;
    float pitch = 440;  // turns a second
    float at = 0;       // seconds after the beginning
    float seconds = 0;  // how long it is held; 0: as long as it rings
    float volume = 1;

    static void Fields(auto& self, auto&& field) {
      field("instrument", self.instrument);
      field("pitch", self.pitch);
      field("at", self.at);
      field("seconds", self.seconds);
      field("volume", self.volume);
    }
  };

  std::string name;
  float seconds = 0.3f;
  std::vector<Note> notes;

  /// Makes a clip that is silent until SetData. 0 samples are allowed.
  static std::unique_ptr<AudioClip> Create(std::string name, int samples, int channels, int frequency);

  float length() const;  // seconds
  int samples() const;   // of each channel
  int channels() const { return channels_; }
  int frequency() const { return frequency_; }  // samples a second
  /// Returns channel after channel for each moment, from -1 to 1.
  const std::vector<float>& data() const;
  /// Replaces samples from that moment on, as many as there are; false when none fits.
  bool SetData(const std::vector<float>& data, int firstSample = 0);

  static void Fields(auto& self, auto&& field) {
    field("name", self.name);
    field("seconds", self.seconds);
    field("notes", self.notes);
  }

 private:
  void PlayNotes() const;

  int channels_ = 1, frequency_ = 44100;
  mutable bool made_ = false;
  mutable std::vector<float> data_;
};

}  // namespace engine
