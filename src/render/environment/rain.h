#pragma once

#include "render/environment/rain_light.h"
#include "render/environment/shower.h"

/// Wets the ground, greys the air and dims the light.
class Rain final : public Shower {
 public:
  using Shower::Shower;

  float specular = 1.2f;  // how much wet things gleam
  engine::Color color{1, 1, 1, 1};
  engine::Ptr<engine::Texture> skyCubeMap;  // what puddles mirror
  engine::Ptr<engine::Renderer> terrainMesh;
  RainLight light;

 private:
  void Switch(bool on) override;
  void Enter(Status status) override;
  void Fade(Status status, float ratio) override;
  void SetDrops(float intensity) override;

  static void WashOut(float rain);
  void FlowOver(bool on) const;
  void SetWater(float scale) const;
};
