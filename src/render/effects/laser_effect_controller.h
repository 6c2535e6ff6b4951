#pragma once

#include <vector>

#include "engine/animation/curve.h"
#include "engine/graphics/ribbon.h"

/// A beam that leaves its object forwards: straight, bent or waving, stopped by what is in its way, with a picture that
/// moves along it and effects at its ends and on it.
class LaserEffectController final : public engine::Component {
 public:
  enum class LaserType { line, bezier, sin };
  using Points = std::vector<engine::Vector3>;

  float lifeTime = 0;        // seconds; -1: for ever
  bool stopOnDelay = false;  // stops `endDelayTime` seconds after the end of its life
  float endDelayTime = 0;
  // The layers of the beam: all take the same way.
  std::vector<engine::Ptr<engine::LineRenderer>> lineRendererArray;
  std::vector<int> startSpriteIndexArray;        // the first frame of each layer, unless it is random
  std::vector<bool> spriteAnimationSwitchArray;  // as many layers as this is long change their frames
  std::vector<engine::Curve> widthCurveArray;    // over its life, from 0 to 1, for each layer
  engine::Ptr<engine::SceneObject> headEffectAsset, bodyEffectAsset, tailEffectAsset;
  float bodyEffectMaxCount = 1;
  float bodyEffectInterval = 0.5f;  // seconds from one to the next
  float bodyEffectLifeTime = 1;     // seconds along the beam
  int spriteCount = 1;              // frames in the picture
  float tileDistance = 4;           // units for each repetition of the picture
  int frameRate = 8;                // frames a second; below 1 they do not change
  bool checkObstacle = false;
  bool randomStartIndex = false;
  bool changeAllMaterial = false;  // not only the first of each layer
  bool alwaysAnimate = false;      // follows its object
  bool startOnDelay = false;
  float startDelayTime = 0;
  std::vector<int> layerMaskArray;  // layers with obstacles; none: all usual ones
  LaserType laserType = LaserType::line;
  float length = 0;
  int segmentCount = 2;             // points, at least 2
  engine::Vector3 controlPosition;  // of the bend, from the beginning
  float bezierRotateAngle = 0;
  float amplitude = 0, frequency = 0;    // height of the wave, and how many fit on the beam
  float sinOffsetX = 0, sinOffsetY = 0;  // radians, units

  void Play() { alive_ = true; }
  void Stop();
  /// Forgets how much time has passed.
  void Reset();
  void Replay();
  void SetAlive(bool alive) { alive_ = alive; }
  /// Shows the beam between two other points.
  void SetPosition(engine::Vector3 start, engine::Vector3 end) { Show(CalculatePosition(start, end)); }
  /// Ignores a layer that it does not have.
  void SetLineRenderArrayMaterial(int rendererIndex, std::vector<engine::Ptr<engine::Material>> materials);

  Points CalculateLinePosition(engine::Vector3 start, engine::Vector3 end) const;
  Points CalculateBezierPosition(engine::Vector3 start, engine::Vector3 end) const;
  Points CalculateSinPosition(engine::Vector3 start, engine::Vector3 end) const;
  static Points CalculateBezierPath(int count, engine::Vector3 p0, engine::Vector3 p1, engine::Vector3 p2);
  static engine::Vector3 CalculateTwoBezierPoint(engine::Vector3 p0, engine::Vector3 p1, engine::Vector3 p2, float t);
  /// Turns it about an axis through the world's origin, then moves it.
  static engine::Vector3 TransformVertex(engine::Vector3 vertex, engine::Vector3 translation, engine::Vector3 axis,
                                         float angle);
  static engine::Vector3 TransformControlPosition(engine::Vector3 start, engine::Vector3 control, engine::Vector3 end,
                                                  engine::Vector3 offsetDistance, float angle);
  static std::uint32_t CalculateLayerMask(const std::vector<int>& layers);

  void SetRendererIntProperty(engine::ShaderName property, int value, bool changeAll);
  static void SetRendererIntProperty(engine::LineRenderer& renderer, engine::ShaderName property, int value,
                                     bool changeAll);
  void SetRendererSpriteTiling(float tiling, bool changeAll);
  static void SetRendererSpriteTiling(engine::LineRenderer& renderer, float tiling, bool changeAll);

  engine::Vector3 startPosition() const { return startPosition_; }
  engine::Vector3 endPosition() const { return endPosition_; }
  engine::Vector3 obstaclePosition() const { return obstaclePosition_; }

  void OnCreate() override;
  void OnEnable() override { ShowEffects(alive_); }
  void OnUpdate() override;
  void OnDisable() override { ShowEffects(false); }
  void OnDestroy() override;

  static void Fields(auto& self, auto&& field) {
    field("lifeTime", self.lifeTime);
    field("stopOnDelay", self.stopOnDelay);
    field("endDelayTime", self.endDelayTime);
    field("lineRendererArray", self.lineRendererArray);
    field("startSpriteIndexArray", self.startSpriteIndexArray);
    field("spriteAnimationSwitchArray", self.spriteAnimationSwitchArray);
    field("widthCurveArray", self.widthCurveArray);
    field("headEffectAsset", self.headEffectAsset);
    field("bodyEffectAsset", self.bodyEffectAsset);
    field("tailEffectAsset", self.tailEffectAsset);
    field("bodyEffectMaxCount", self.bodyEffectMaxCount);
    field("bodyEffectInterval", self.bodyEffectInterval);
    field("bodyEffectLifeTime", self.bodyEffectLifeTime);
    field("spriteCount", self.spriteCount);
    field("tileDistance", self.tileDistance);
    field("frameRate", self.frameRate);
    field("checkObstacle", self.checkObstacle);
    field("randomStartIndex", self.randomStartIndex);
    field("changeAllMaterial", self.changeAllMaterial);
    field("alwaysAnimate", self.alwaysAnimate);
    field("startOnDelay", self.startOnDelay);
    field("startDelayTime", self.startDelayTime);
    field("layerMaskArray", self.layerMaskArray);
    field("laserType", self.laserType);
    field("length", self.length);
    field("segmentCount", self.segmentCount);
    field("controlPosition", self.controlPosition);
    field("bezierRotateAngle", self.bezierRotateAngle);
    field("amplitude", self.amplitude);
    field("frequency", self.frequency);
    field("sinOffsetX", self.sinOffsetX);
    field("sinOffsetY", self.sinOffsetY);
  }

 private:
  struct BodyEffectItem {
    engine::Ptr<engine::SceneObject> bodyEffectGameObject;
    float age = 0;  // seconds
  };

  int pointCount() const { return std::clamp(segmentCount, 2, engine::LineRenderer::kMostPoints); }
  bool endless() const { return std::abs(lifeTime + 1) < 1e-6f; }
  void Begin();
  void PlaceLine();
  void FindObstacle();
  void TilePicture();
  void ChooseFirstFrames();
  void SetLayersActive(bool active);
  void AgeAndStop();
  void MoveEnds();
  /// Shows or hides the effects at its ends and along it, which do not lie below its object.
  void ShowEffects(bool show);
  void MoveBodyEffects();
  void SpawnBodyEffect();
  void NextFrames();
  void SetWidths();
  float Wave(float share) const;
  engine::Vector3 BodyPosition(float share) const;
  Points CalculatePosition(engine::Vector3 start, engine::Vector3 end) const;
  void Show(const Points& points);

  engine::Vector3 startPosition_, endPosition_, obstaclePosition_;
  std::uint32_t obstacleLayers_ = 0;
  bool dirty_ = false;  // once set, the points are computed every frame
  engine::Ptr<engine::SceneObject> head_, tail_;
  std::vector<BodyEffectItem> bodies_, parkedBodies_;  // the oldest first
  float sinceBody_ = 0;
  std::vector<int> frames_;
  float frameTime_ = 0, age_ = 0, ending_ = 0, waited_ = 0;
  bool alive_ = true, stopping_ = false, waiting_ = false;
};
