#pragma once

#include <string>
#include <vector>

#include "engine/animation/clip.h"
#include "engine/scene/component.h"

// What content tools leave on models. The client only keeps it.

class BoneIndex final : public engine::Component {
 public:
  std::string mBoneIndex;

  static void Fields(auto& self, auto&& field) { field("mBoneIndex", self.mBoneIndex); }
};

class AnimationPack final : public engine::Component {
 public:
  std::vector<engine::Ptr<engine::AnimationClip>> clips;

  static void Fields(auto& self, auto&& field) { field("clips", self.clips); }
};
