#pragma once

#include "engine/graphics/renderer.h"

/// Shows the frames of a picture one after the other.
class SpriteSheet final : public engine::Component {
 public:
  bool randomstart = false;
  int columns = 2, rows = 2;
  float framesPerSecond = 10;
  int matIndex = 0;  // which material of the renderer
  int startIndex = 0;
  bool reversePlay = false;
  int stopFrame = -1;  // how many frames it shows; -1: no end

  /// Plays from the beginning.
  void ResetPlay();
  void OnStart() override;
  void OnUpdate() override;

  int index() const { return index_; }

  static void Fields(auto& self, auto&& field) {
    field("randomstart", self.randomstart);
    field("columns", self.columns);
    field("rows", self.rows);
    field("framesPerSecond", self.framesPerSecond);
    field("matIndex", self.matIndex);
    field("startIndex", self.startIndex);
    field("reversePlay", self.reversePlay);
    field("stopFrame", self.stopFrame);
  }

 private:
  void Step();
  engine::Material* material() const;

  engine::Ptr<engine::Renderer> renderer_;
  int index_ = 0, shown_ = 0;
  float next_ = 0;  // game time of the next frame
  bool playing_ = false;
};
