#pragma once

#include "render/post/turbulent_post.h"
#include "render/quality/quality_bound.h"

/// An effect's mesh, and its particles, push aside what is behind them, while the mesh moves by the clock. It plays
/// whenever it is enabled and needs no call.
class DistortEffect final : public engine::Component, public IQualityBound {
 public:
  enum class RenderMode { FaceCam, World };
  enum class MoveType { Move, RotFaceCam, RotX, RotY, RotZ, Scale, DistortReduction };
  struct MoveInfo {
    MoveType type = MoveType::Move;
    float startTime = 0, endTime = 0;  // seconds since it began to play
    engine::Vector3 data;              // way, degrees or size

    static void Fields(auto& self, auto&& field) {
      field("type", self.type);
      field("startTime", self.startTime);
      field("endTime", self.endTime);
      field("data", self.data);
    }
  };

  RenderMode _renderMode = RenderMode::World;
  engine::Ptr<engine::Texture> _bumpMap;  // in place of the camera's
  float _bumpAmt = 0;                     // 0 to 512
  std::vector<MoveInfo> _data;
  engine::Ptr<engine::Camera> _cam;  // none: the scene's main one

  void play();
  void stop();
  bool playing() const { return playing_; }

  QualityEffect qualityEffect() const override { return QualityEffect::Distortion; }
  void OnEnable() override;
  void OnDisable() override { stop(); }
  void OnUpdate() override;

  static void Fields(auto& self, auto&& field) {
    field("_renderMode", self._renderMode);
    field("_bumpMap", self._bumpMap);
    field("_bumpAmt", self._bumpAmt);
    field("_data", self._data);
    field("_cam", self._cam);
  }

 private:
  void init();
  void Apply(const MoveInfo& move, bool begins);
  void Turn(float degrees, engine::Vector3 axis);

  engine::Ptr<TurbulentPost> postEffect_;
  engine::Ptr<engine::Renderer> mesh_;
  engine::Ptr<engine::ParticleSystem> particles_;
  engine::Vector3 position_, scale_, beginScale_;  // where it begins, and the size at the start of a Scale
  engine::Quaternion rotation_;
  std::vector<bool> begun_;  // the moves, since it began to play
  float passTime_ = 0, maxPassTime_ = 0;
  bool init_ = false, playing_ = false;
};
