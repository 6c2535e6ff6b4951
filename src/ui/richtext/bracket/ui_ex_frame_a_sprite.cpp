/*
 * Steps a sprite through a list of atlas pictures, timed by seconds or by updates. OnUpdate does
 * the counting and calls PlayNextFrame, which moves the index and shows the picture.
 */
#include "ui/richtext/bracket/ui_ex_frame_a_sprite.h"

#include "engine/clock.h"

void UIExFrameASprite::SetIntervalSec(float sec) {
  mIntervalSec_ = sec;
  mInterval_ = 0;
  mPlayTimeType_ = PlayTimeType::Second;
}
void UIExFrameASprite::SetIntervalFrame(int interFrame) {
  mInterval_ = interFrame;
  mIntervalSec_ = 0;
  mPlayTimeType_ = PlayTimeType::Frame;
}

void UIExFrameASprite::Init() {
  currentFrame = 0;
  ShowFrame();
}
void UIExFrameASprite::ShowFrame() {
  // An index outside the list, as with no pictures, leaves what is shown.
  if (currentFrame < 0 || currentFrame >= static_cast<int>(mSprites.size())) return;
  const FASprite& frame = mSprites[static_cast<std::size_t>(currentFrame)];
  SetAtlas(frame.atlas);
  SetSpriteName(frame.spriteName);
}
void UIExFrameASprite::Clear() {
  engine::UI::Atlas* const atlas = mSprites.empty() ? nullptr : mSprites[0].atlas.get();
  if (atlas && ReduceAtlasCountHandler) ReduceAtlasCountHandler(*this, *atlas);
  mSprites.clear();
}

void UIExFrameASprite::PlayNextFrame(int cnt) {
  if (++currentFrame >= cnt) {  // the list may have become shorter
    currentFrame = 0;
    // With Once, the first picture comes back after the last and stays.
    mStopPlaying_ |= mPlayStype == PlayStyle::Once;
  }
  ShowFrame();
}
void UIExFrameASprite::OnUpdate() {
  if (mSprites.size() < 2 || mStopPlaying_) return;
  const int count = static_cast<int>(mSprites.size());
  if (mPlayTimeType_ == PlayTimeType::Second) {
    seconds_ += engine::Clock::delta();
    if (seconds_ <= mIntervalSec_) return;
    // Time left over is dropped, so a long frame still moves on by one picture.
    seconds_ = 0;
    PlayNextFrame(count);
  } else if (mPlayTimeType_ == PlayTimeType::Frame && ++updates_ > mInterval_) {
    // With an interval of 2, the picture changes on the third update.
    updates_ = 0;
    PlayNextFrame(count);
  }
}
