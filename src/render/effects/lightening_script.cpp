/*
 * Draws a jagged line from its object to `target` and redraws it at a fixed rate from a coroutine.
 * Enabling prepares the renderer and the table of frame offsets and starts Flicker, which calls
 * Draw while there is a target and otherwise looks again each frame. Disabling stops the routine
 * and forgets the target, so one must be set again before it draws.
 */
#include "render/effects/lightening_script.h"

#include "engine/graphics/texture_place.h"
#include "engine/random.h"

using engine::Random;
using engine::Vector3;

void LighteningScript::Initialize() {
  line_ = &object().GetOrAdd<engine::LineRenderer>();
  line_->points.assign(pointCount(), transform().position());
  line_->SetSharedMaterial(mat.get());
  line_->sortingLayer = "Foreground";
  GetRandomOffsets();
  running_ = true;
}

// Goes through the sheet row by row: with 2 columns and 8 rows, frame 3 lies at (0.5, 0.125).
void LighteningScript::GetRandomOffsets() {
  offsets_.clear();
  for (int i = 0; i < across() * down(); ++i) {
    offsets_.push_back({static_cast<float>(i % across()) / static_cast<float>(across()),
                        static_cast<float>(i / across()) / static_cast<float>(down())});
  }
}

void LighteningScript::OnEnable() {
  Initialize();
  line_->SetEnabled(true);
  // OnStart comes here again, so a second routine must not start beside the one that runs.
  if (!engine::Routines::IsRunning(routine_)) routine_ = StartRoutine(Flicker());
}

void LighteningScript::OnDisable() {
  if (line_) {
    line_->points.clear();
    line_->SetEnabled(false);
  }
  running_ = false;
  engine::Routines::Stop(std::exchange(routine_, 0));
  target = nullptr;
}

engine::Until LighteningScript::FrameTime() const {
  const float seconds = 1 / std::max(framesPerSecond, 1e-3f);
  return simulateTimeScale > 0 ? engine::RealSeconds(seconds / simulateTimeScale) : engine::Seconds(seconds);
}

engine::Routine LighteningScript::Flicker() {
  while (running_) {
    if (target && line_) {
      Draw();
      co_await FrameTime();
    } else {
      co_await engine::NextFrame();
    }
  }
}

void LighteningScript::Draw() {
  if (++frame_ >= offsets_.size()) frame_ = 0;
  const std::size_t count = pointCount(), last = count - 1;
  const Vector3 from = transform().position(), to = target->transform().position();
  // With a distance of 10, a displacement of 0.1 and 5 points, each inner point strays by up to
  // 0.2 units on an axis; the ends stay exact.
  const float most = distanceBasedDisplacement ? Distance(from, to) * pointsDisplacement / static_cast<float>(count)
                                               : pointsDisplacement;
  const auto displace = [&] { return Random::Range(-most, most); };
  line_->points.resize(count);
  line_->points[0] = from;
  for (std::size_t i = 1; i < last; ++i) {
    Vector3& point = line_->points[i] = Lerp(from, to, static_cast<float>(i) / static_cast<float>(last));
    point.y += displace();
    point.x += displace();
    if (zDisplacement) point.z += displace();
  }
  line_->points[last] = to;
  line_->startWidth = line_->endWidth = lineScale;
  line_->sortingLayer = "New Layer 2";
  line_->sortingOrder = 500;
  if (!mat) return;
  const std::size_t shown =
      randomize ? static_cast<std::size_t>(Random::Range(0, static_cast<int>(offsets_.size()))) : frame_;
  const engine::Vector2 size{1 / static_cast<float>(across()), 1 / static_cast<float>(down())};
  engine::TexturePlace{size, offsets_[shown]}.Give(*mat);
}
