/*
 * Draws a beam forward from its object as a straight line, a curve or a wave, and runs its life
 * from a delayed start to a delayed end. Each update ages it first, then finds its ends, then
 * shapes the line and moves the effects that ride on it, so the later steps use the ends of the
 * same frame. The full reach and the point where an obstacle cuts it short are kept apart. Body
 * effects that have finished are parked and used again.
 */
#include "render/effects/laser_effect_controller.h"

#include "common/log/game_debug_log.h"
#include "engine/clock.h"
#include "engine/graphics/texture_place.h"
#include "engine/physics/physics.h"
#include "engine/random.h"
#include "engine/scene/scene.h"
#include "engine/slerp.h"

using engine::Clock;
using engine::LineRenderer;
using engine::SceneObject;
using engine::Vector3;
using Points = LaserEffectController::Points;

namespace {

const engine::ShaderName& SpriteIndex() {
  static const engine::ShaderName name("_SpriteIndex");
  return name;
}

void SetActive(const engine::Ptr<SceneObject>& object, bool active) {
  if (object) object->SetActive(active);
}

/// Changes the first material, or all.
template <class Change>
void ChangeMaterials(LineRenderer& renderer, bool all, Change&& change) {
  const std::size_t count = renderer.sharedMaterials().size();
  // Without `all` the count is capped at one, so a renderer that has no materials is left alone.
  for (std::size_t i = 0; i < (all ? count : std::min<std::size_t>(count, 1)); ++i) {
    if (engine::Material* const material = renderer.material(i)) change(*material);
  }
}

}  // namespace

void LaserEffectController::OnCreate() {
  if (startOnDelay) {
    waiting_ = true;
    alive_ = false;
    SetLayersActive(false);
  } else {
    Begin();
  }
}

void LaserEffectController::Begin() {
  for (auto* const asset : {&headEffectAsset, &bodyEffectAsset, &tailEffectAsset}) {
    if (*asset == &object()) *asset = nullptr;  // each copy would make the next one
  }
  PlaceLine();
  if (checkObstacle) {
    obstacleLayers_ = CalculateLayerMask(layerMaskArray);
    FindObstacle();
  }
  // Clones only when there is no copy yet; after a replay the hidden one from before is shown
  // again.
  const auto show = [](engine::Ptr<SceneObject>& effect, const engine::Ptr<SceneObject>& asset, Vector3 place) {
    if (!asset) return;
    if (!effect) effect = &engine::Scene::Clone(*asset);
    effect->SetActive(true);
    effect->transform().SetPosition(place);
  };
  show(head_, headEffectAsset, obstaclePosition_);
  show(tail_, tailEffectAsset, startPosition_);
  TilePicture();
  SetRendererIntProperty("_SpriteCount", spriteCount, false);
  ChooseFirstFrames();
}

void LaserEffectController::PlaceLine() {
  startPosition_ = transform().position();
  // Both ends lie at full length at first. FindObstacle may then pull one of them in, so it has to
  // run after this.
  obstaclePosition_ = endPosition_ = startPosition_ + transform().forward() * length;
}

void LaserEffectController::FindObstacle() {
  const Vector3 way = endPosition_ - startPosition_;
  const auto hit = engine::Physics::Cast(startPosition_, way, way.Length(), obstacleLayers_);
  // Without a hit the beam gets its full length back, so an earlier obstacle leaves no trace.
  obstaclePosition_ = hit ? hit->point : endPosition_;
  // The end may have moved, so the line needs new points even when alwaysAnimate is off.
  if (hit) dirty_ = true;
}

std::uint32_t LaserEffectController::CalculateLayerMask(const std::vector<int>& layers) {
  // An empty list means the usual layers; otherwise just those listed count, so 8 and 10 give 256
  // + 1024 = 1280. The `& 31` below keeps the shift within the mask's 32 bits.
  std::uint32_t mask = layers.empty() ? engine::Physics::kUsualLayers : 0;
  for (const int layer : layers) mask |= 1u << (layer & 31);
  if (Game::Common::GameDebugLog::IsOn(Game::Common::LogTypeFlag::Log)) {
    Game::Common::GameDebugLog::Log(std::to_string(static_cast<std::int32_t>(mask)));
  }
  return mask;
}

void LaserEffectController::TilePicture() {
  // Whole pictures only, and at least one: length 10 with a tile distance of 3 gives 3. The lower
  // bound on the distance prevents a division by zero. The full reach is measured, so an obstacle
  // does not change the count.
  const float tiles = std::trunc(Distance(startPosition_, endPosition_) / std::max(tileDistance, 1e-3f));
  SetRendererSpriteTiling(std::max(tiles, 1.0f), false);
}

void LaserEffectController::ChooseFirstFrames() {
  // Layers without a start index of their own begin at frame 0.
  frames_.assign(lineRendererArray.size(), 0);
  for (std::size_t i = 0; i < frames_.size(); ++i) {
    if (randomStartIndex) {
      frames_[i] = engine::Random::Range(0, spriteCount - 1);
    } else if (i < startSpriteIndexArray.size()) {
      frames_[i] = startSpriteIndexArray[i];
    }
    if (lineRendererArray[i]) {
      SetRendererIntProperty(*lineRendererArray[i], SpriteIndex(), frames_[i], changeAllMaterial);
    }
  }
}

void LaserEffectController::SetLayersActive(bool active) {
  for (const auto& line : lineRendererArray) {
    if (line) line->object().SetActive(active);
  }
}

// --- The shape ------------------------------------------------------------------------------------------------

Points LaserEffectController::CalculatePosition(Vector3 start, Vector3 end) const {
  switch (laserType) {
    case LaserType::line:
      return CalculateLinePosition(start, end);
    case LaserType::bezier:
      return CalculateBezierPosition(start, end);
    case LaserType::sin:
      return CalculateSinPosition(start, end);
  }
  // Reached only by a value that is none of the three types; the line then has no points.
  return {};
}

Points LaserEffectController::CalculateLinePosition(Vector3 start, Vector3 end) const {
  Points points;
  for (int i = 0; i < pointCount(); ++i) {
    // Dividing by one less than the count puts the last point exactly on the end: five points lie
    // at 0, 0.25, 0.5, 0.75 and 1.
    points.push_back(Lerp(start, end, static_cast<float>(i) / static_cast<float>(pointCount() - 1)));
  }
  return points;
}

Points LaserEffectController::CalculateBezierPosition(Vector3 start, Vector3 end) const {
  const Vector3 control = TransformVertex(start + controlPosition, {}, end - start, bezierRotateAngle);
  return CalculateBezierPath(pointCount(), start, control, end);
}

float LaserEffectController::Wave(float share) const {
  // Over the whole beam, `frequency` full waves pass. With amplitude 2, frequency 1 and no
  // offsets, a share of 0.25 is 90 degrees and gives 2.
  return sinOffsetY + amplitude * std::sin(share * 360 * engine::kDegreesToRadians * frequency + sinOffsetX);
}

Points LaserEffectController::CalculateSinPosition(Vector3 start, Vector3 end) const {
  Points points;
  for (int i = 0; i < pointCount(); ++i) {
    const float share = static_cast<float>(i) / static_cast<float>(pointCount() - 1);
    // The wave rises along the world's up axis whichever way the beam points, and the offsets can
    // lift its ends as well.
    points.push_back(engine::Slerp(start, end, share) + engine::kUp * Wave(share));
  }
  return points;
}

Points LaserEffectController::CalculateBezierPath(int count, Vector3 p0, Vector3 p1, Vector3 p2) {
  Points points;
  for (int i = 0; i < count; ++i) {
    points.push_back(CalculateTwoBezierPoint(p0, p1, p2, static_cast<float>(i) / static_cast<float>(count - 1)));
  }
  return points;
}

Vector3 LaserEffectController::CalculateTwoBezierPoint(Vector3 p0, Vector3 p1, Vector3 p2, float t) {
  // The weights add up to 1: at t = 0.5 they are 0.25, 0.5 and 0.25. The curve starts in p0 and
  // ends in p2, while p1 only pulls it aside.
  return p0 * ((1 - t) * (1 - t)) + p1 * (2 * t * (1 - t)) + p2 * (t * t);
}

Vector3 LaserEffectController::TransformVertex(Vector3 vertex, Vector3 translation, Vector3 axis, float angle) {
  // Turns first and shifts afterwards; the other way round, the shift would be turned as well.
  return engine::Quaternion::AngleAxis(angle, axis) * vertex + translation;
}

Vector3 LaserEffectController::TransformControlPosition(Vector3 start, Vector3 control, Vector3 end,
                                                        Vector3 offsetDistance, float angle) {
  return TransformVertex(control, offsetDistance, end - start, angle);
}

void LaserEffectController::Show(const Points& points) {
  for (const auto& line : lineRendererArray) {
    if (line) line->points = points;
  }
}

// --- Its life -------------------------------------------------------------------------------------------------

void LaserEffectController::OnUpdate() {
  // The frame that ends the wait does not return here but goes on to age and draw the beam, so it
  // appears without a further frame's delay.
  if (waiting_) {
    waited_ += Clock::delta();
    if (waited_ > startDelayTime) {
      waiting_ = false;
      alive_ = true;
      SetLayersActive(true);
      Begin();
    }
  }
  // Comes before the test of alive_, because it may end the beam in this very frame.
  AgeAndStop();
  if (!alive_) return;
  // Otherwise the beam stays where Begin put it, even if its object moves.
  if (alwaysAnimate) {
    PlaceLine();
    dirty_ = true;
  }
  TilePicture();
  if (checkObstacle) FindObstacle();
  if (dirty_) Show(CalculatePosition(startPosition_, obstaclePosition_));
  MoveEnds();
  if (bodyEffectAsset) MoveBodyEffects();
  if (frameRate >= 1) NextFrames();
  SetWidths();
}

void LaserEffectController::AgeAndStop() {
  // While the end is delayed the beam stays alive and is drawn as before. With a lifetime of 2 and
  // an end delay of 0.5 it goes out at about 2.5 seconds; the frame that completes the lifetime
  // already counts towards the delay.
  if (alive_ && !endless()) {
    age_ += Clock::delta();
    const bool isOver = age_ >= lifeTime;
    if (isOver && !stopOnDelay) Stop();
    stopping_ |= isOver && stopOnDelay;
  }
  if (!stopping_) return;
  ending_ += Clock::delta();
  if (ending_ >= endDelayTime) Stop();
}

void LaserEffectController::MoveEnds() {
  if (head_) head_->transform().SetPosition(obstaclePosition_);
  if (tail_) tail_->transform().SetPosition(startPosition_);
}

void LaserEffectController::ShowEffects(bool show) {
  SetActive(head_, show);
  SetActive(tail_, show);
  for (const BodyEffectItem& item : bodies_) SetActive(item.bodyEffectGameObject, show);
}
void LaserEffectController::OnDestroy() {
  const auto destroy = [](const engine::Ptr<SceneObject>& effect) {
    if (effect) effect->Destroy();
  };
  destroy(head_);
  destroy(tail_);
  // Parked copies are merely hidden, so they have to be destroyed along with those in use.
  for (const auto* list : {&bodies_, &parkedBodies_}) {
    for (const BodyEffectItem& item : *list) destroy(item.bodyEffectGameObject);
  }
}

void LaserEffectController::SpawnBodyEffect() {
  BodyEffectItem item;
  if (parkedBodies_.empty()) {
    item.bodyEffectGameObject = &engine::Scene::Clone(*bodyEffectAsset);
  } else {
    // Its age was set to 0 when it was parked, so it begins its way anew.
    item = parkedBodies_.back();
    parkedBodies_.pop_back();
  }
  SetActive(item.bodyEffectGameObject, true);
  bodies_.push_back(item);
}

void LaserEffectController::MoveBodyEffects() {
  // The clock runs only while there is room for another one; at the maximum it stands still.
  if (static_cast<float>(bodies_.size()) < bodyEffectMaxCount) {
    sinceBody_ += Clock::delta();
    if (sinceBody_ >= bodyEffectInterval) {
      // Keeps the remainder, so the rhythm does not drift: with an interval of 0.5, a clock at
      // 0.52 goes on from 0.02.
      sinceBody_ -= bodyEffectInterval;
      SpawnBodyEffect();
    }
  }
  // Backwards, so that erasing an item does not shift those still to be visited.
  for (std::size_t i = bodies_.size(); i-- > 0;) {
    BodyEffectItem& item = bodies_[i];
    item.age += Clock::delta();
    if (!item.bodyEffectGameObject) {  // destroyed by itself
      bodies_.erase(bodies_.begin() + static_cast<std::ptrdiff_t>(i));
      continue;
    }
    engine::Transform& place = item.bodyEffectGameObject->transform();
    if (item.age <= bodyEffectLifeTime) {
      place.SetPosition(BodyPosition(item.age / bodyEffectLifeTime));
      continue;
    }
    item.age = 0;
    // Goes back to the start before it is hidden, so it is already there when it is next shown.
    place.SetPosition(startPosition_);
    SetActive(item.bodyEffectGameObject, false);
    parkedBodies_.push_back(item);
    bodies_.erase(bodies_.begin() + static_cast<std::ptrdiff_t>(i));
    return;
  }
}

Vector3 LaserEffectController::BodyPosition(float share) const {
  switch (laserType) {
    case LaserType::sin:
      return engine::Slerp(startPosition_, endPosition_, share) + engine::kUp * Wave(share);
    case LaserType::bezier: {  // the way of the beam itself
      const Vector3 way = obstaclePosition_ - startPosition_;
      // The same control point as in CalculateBezierPosition; the two must change together, or the
      // effects leave the beam.
      const Vector3 control = TransformVertex(startPosition_ + controlPosition, {}, way, bezierRotateAngle);
      return CalculateTwoBezierPoint(startPosition_, control, obstaclePosition_, share);
    }
    default:
      return Lerp(startPosition_, obstaclePosition_, share);
  }
}

void LaserEffectController::NextFrames() {
  // The caller makes sure that the rate is at least 1, so this cannot divide by zero.
  const float seconds = 1 / static_cast<float>(frameRate);
  frameTime_ += Clock::delta();
  if (frameTime_ <= seconds) return;
  // One step for each update at most; the rest is carried over. At 10 frames a second, a pause of
  // 0.25 moves on one frame and leaves 0.15, enough for another step next time.
  frameTime_ -= seconds;
  for (std::size_t i = 0; i < std::min(frames_.size(), spriteAnimationSwitchArray.size()); ++i) {
    // Wraps around at the end: with four sprites, 2 becomes 3 and 3 becomes 0.
    frames_[i] = frames_[i] + 1 < spriteCount ? frames_[i] + 1 : 0;
    if (i < lineRendererArray.size() && lineRendererArray[i]) {
      SetRendererIntProperty(*lineRendererArray[i], SpriteIndex(), frames_[i], changeAllMaterial);
    }
  }
}

void LaserEffectController::SetWidths() {
  // The curves run over the lifetime: age 1 of 4 seconds reads them at 0.25. An endless beam, or
  // one without a lifetime, keeps the width at their start.
  const float share = endless() || lifeTime <= 0 ? 0 : engine::Clamp01(age_ / lifeTime);
  for (std::size_t i = 0; i < std::min(lineRendererArray.size(), widthCurveArray.size()); ++i) {
    if (!lineRendererArray[i]) continue;
    lineRendererArray[i]->startWidth = lineRendererArray[i]->endWidth = engine::Evaluate(widthCurveArray[i], share);
  }
}

void LaserEffectController::Stop() {
  alive_ = stopping_ = false;
  SetLayersActive(false);
  // Hides the body effects through bodies_, so it has to come before that list is emptied.
  ShowEffects(false);
  for (BodyEffectItem& item : bodies_) {
    item.age = 0;
    // Copies that have destroyed themselves are dropped instead of parked.
    if (item.bodyEffectGameObject) parkedBodies_.push_back(item);
  }
  bodies_.clear();
}

void LaserEffectController::Reset() {
  // Sets back the clocks that decide over start and end, but leaves alive_ to Replay.
  age_ = ending_ = waited_ = 0;
  waiting_ = startOnDelay;
  stopping_ = false;
}

void LaserEffectController::Replay() {
  // Stop parks the body effects of the last run before the clocks are set back. With a start delay
  // nothing more happens here than waking the object: OnUpdate counts the wait and then calls
  // Begin.
  Stop();
  Reset();
  if (!startOnDelay) {
    SetLayersActive(true);
    alive_ = true;
  }
  object().SetActive(true);
  if (!startOnDelay) Begin();
}

// --- Materials ------------------------------------------------------------------------------------------------

void LaserEffectController::SetLineRenderArrayMaterial(int rendererIndex,
                                                       std::vector<engine::Ptr<engine::Material>> materials) {
  const auto at = static_cast<std::size_t>(rendererIndex);
  // Tests the signed number too, since a negative one has become a huge index in `at`.
  if (rendererIndex < 0 || at >= lineRendererArray.size() || !lineRendererArray[at]) return;
  lineRendererArray[at]->SetSharedMaterials(std::move(materials));
}

void LaserEffectController::SetRendererIntProperty(engine::ShaderName property, int value, bool changeAll) {
  for (const auto& line : lineRendererArray) {
    if (line) SetRendererIntProperty(*line, property, value, changeAll);
  }
}
void LaserEffectController::SetRendererIntProperty(LineRenderer& renderer, engine::ShaderName property, int value,
                                                   bool changeAll) {
  ChangeMaterials(renderer, changeAll, [&](engine::Material& material) {
    // The first material alone is changed only if it has the property; with changeAll each one is
    // set without asking.
    if (changeAll || material.HasProperty(property)) material.Set(property, static_cast<float>(value));
  });
}

void LaserEffectController::SetRendererSpriteTiling(float tiling, bool changeAll) {
  for (const auto& line : lineRendererArray) {
    if (line) SetRendererSpriteTiling(*line, tiling, changeAll);
  }
}
void LaserEffectController::SetRendererSpriteTiling(LineRenderer& renderer, float tiling, bool changeAll) {
  ChangeMaterials(renderer, changeAll, [&](engine::Material& material) {
    // Reads the whole placement and writes it back, so the vertical scale set elsewhere survives.
    engine::TexturePlace place = engine::TexturePlace::Of(material);
    place.scale.x = tiling;
    place.Give(material);
  });
}
