#include <benchmark/benchmark.h>

#include "engine/animation/animation.h"
#include "engine/scene/loop.h"
#include "engine/scene/scene.h"

/// 100 figures of 20 bones that turn about all three axes.
namespace {

constexpr int kFigures = 100, kBones = 20;

void Fill(engine::AnimationClip& clip) {
  clip.wrap = engine::Wrap::Loop;
  for (int bone = 0; bone < kBones; ++bone) {
    for (const char* axis : {"rotation.x", "rotation.y", "rotation.z"}) {
      engine::Curve keys;
      for (int i = 0; i <= 4; ++i) keys.push_back({static_cast<float>(i) / 4, static_cast<float>(i * bone % 7)});
      clip.curves.push_back({"bone" + std::to_string(bone), axis, keys});
    }
  }
}
engine::SceneObject& MakeFigure() {
  engine::SceneObject& figure = engine::Scene::Create("figure");
  for (int bone = 0; bone < kBones; ++bone) figure.AddChild("bone" + std::to_string(bone));
  return figure;
}

void Ours(benchmark::State& state) {
  engine::AnimationClip clip;
  Fill(clip);
  for (int i = 0; i < kFigures; ++i) MakeFigure().Add<engine::Animation>().Add(clip, "clip");
  engine::Loop::Frame(0.01f);
  for (auto _ : state) engine::Loop::Frame(0.01f);
  engine::Scene::Clear();
}
BENCHMARK(Ours)->Name("frame_of_100_figures/ours");

void ByHand(benchmark::State& state) {
  struct Bone {
    engine::Transform* transform;
    const engine::Curve *x, *y, *z;
  };
  engine::AnimationClip clip;
  Fill(clip);
  std::vector<Bone> bones;
  for (int i = 0; i < kFigures; ++i) {
    engine::Transform& figure = MakeFigure().transform();
    for (std::size_t bone = 0; bone < kBones; ++bone) {
      const engine::AnimationClip::Track* const tracks = &clip.curves[bone * 3];
      bones.push_back({&figure.child(bone), &tracks[0].keys, &tracks[1].keys, &tracks[2].keys});
    }
  }
  float time = 0;
  for (auto _ : state) {
    time = std::fmod(time + 0.01f, 1.0f);
    for (const Bone& bone : bones) {
      bone.transform->localRotation =
          engine::Quaternion::Euler({Evaluate(*bone.x, time), Evaluate(*bone.y, time), Evaluate(*bone.z, time)});
    }
    benchmark::ClobberMemory();
  }
  engine::Scene::Clear();
}
BENCHMARK(ByHand)->Name("frame_of_100_figures/loop_over_curves");

}  // namespace
