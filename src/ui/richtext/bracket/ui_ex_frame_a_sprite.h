#pragma once

#include <functional>

#include "engine/ui/sprite.h"

/// Shows pictures one after the other.
class UIExFrameASprite final : public engine::UI::Sprite {
 public:
  enum class PlayTimeType { Undefine, Frame, Second, Count };
  enum class PlayStyle { Once, Loop, None };
  struct FASprite {
    engine::Ptr<engine::UI::Atlas> atlas;
    std::string spriteName;

    static void Fields(auto& self, auto&& field) {
      field("atlas", self.atlas);
      field("spriteName", self.spriteName);
    }
  };

  std::vector<FASprite> mSprites;
  PlayStyle mPlayStype = PlayStyle::Loop;
  int currentFrame = 0;
  /// Hears of each sprite that lets go of its pictures, with the atlas of the first. A hook for who counts their uses.
  static inline std::function<void(UIExFrameASprite& sprite, engine::UI::Atlas& atlas)> ReduceAtlasCountHandler;

  /// Shows each picture for so many seconds, and until the next frame.
  void SetIntervalSec(float sec);
  void SetIntervalFrame(int interFrame);
  void Play() { mStopPlaying_ = false; }
  void Stop() { mStopPlaying_ = true; }
  /// Shows the first one.
  void Init();
  /// Forgets its pictures; what is shown stays.
  void Clear();
  void PlayNextFrame(int cnt);

  void OnStart() override { Init(); }
  void OnUpdate() override;

  static void Fields(auto& self, auto&& field) {
    Sprite::Fields(self, field);
    field("mSprites", self.mSprites);
    field("mPlayStype", self.mPlayStype);
    field("mPlayTimeType", self.mPlayTimeType_);
    field("mInterval", self.mInterval_);
    field("mIntervalSec", self.mIntervalSec_);
    field("mStopPlaying", self.mStopPlaying_);
  }

 private:
  void ShowFrame();

  PlayTimeType mPlayTimeType_ = PlayTimeType::Second;
  int mInterval_ = 0, updates_ = 0;
  float mIntervalSec_ = 0.0333f, seconds_ = 0;
  bool mStopPlaying_ = true;
};
