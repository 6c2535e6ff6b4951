#pragma once

#include "render/environment/shower.h"

/// Whitens the ground.
class Snow final : public Shower {
 public:
  using Shower::Shower;

  engine::Vector2 mapWarp{100, 100};  // how often the picture of snow is repeated
  engine::Ptr<engine::Texture> texture;

 private:
  void Switch(bool on) override;
  void Enter(Status status) override;
  void Fade(Status status, float ratio) override;
};
