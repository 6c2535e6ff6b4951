/*
 * Plays a grid of pictures by moving the material's texture window. OnStart makes the grid at
 * least 1 by 1, since Step divides by it. ResetPlay and OnUpdate both advance through Step, which
 * moves index_ and sets when the next frame is due.
 */
#include "render/effects/sprite_sheet.h"

#include "engine/clock.h"
#include "engine/graphics/texture_place.h"
#include "engine/random.h"

void SpriteSheet::OnStart() {
  renderer_ = object().Get<engine::Renderer>();
  columns = std::max(columns, 1);
  rows = std::max(rows, 1);
  if (!material()) return object().Destroy(*this);
  ResetPlay();
}

engine::Material* SpriteSheet::material() const {
  return renderer_ && matIndex >= 0 ? renderer_->material(static_cast<std::size_t>(matIndex)) : nullptr;
}

void SpriteSheet::ResetPlay() {
  // The last frame never comes first by chance.
  index_ = randomstart ? engine::Random::Range(0, columns * rows - 1) : startIndex;
  shown_ = 0;
  playing_ = true;
  next_ = engine::Clock::time();
  Step();
}

void SpriteSheet::OnUpdate() {
  const float now = engine::Clock::time();
  // Due at 1.0 with 10 frames a second and now 1.25: three steps, then next_ is 1.3. One round of
  // the grid is the most in one update.
  for (int most = columns * rows; playing_ && now >= next_ && most > 0; --most) Step();
  next_ = std::max(next_, now);  // after a long pause it goes on from here
}

void SpriteSheet::Step() {
  engine::Material* const shown = material();
  if (!shown || (++shown_ > stopFrame && stopFrame != -1)) {
    playing_ = false;
    return;
  }
  const int count = columns * rows;
  // Moves before it shows: from startIndex 0 of 2 by 2 the first picture is 3, or 1 with
  // reversePlay.
  index_ = reversePlay ? index_ + 1 : index_ - 1;
  if (index_ >= count) index_ = 0;
  if (index_ < 0) index_ = count - 1;
  next_ += 1 / std::max(framesPerSecond, 1e-3f);
  const float width = 1 / static_cast<float>(columns), height = 1 / static_cast<float>(rows);
  const float column = static_cast<float>(index_ % columns), row = static_cast<float>(index_ / columns);
  engine::TexturePlace{{width, height}, {column * width, -height - row * height}}.Give(*shown);
}
