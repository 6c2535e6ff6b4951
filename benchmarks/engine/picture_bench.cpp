#include <GLES3/gl32.h>
#include <benchmark/benchmark.h>

#include <set>
#include <vector>

#include "assets/packaged.h"
#include "benchmarks/silent_device.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/gpu.h"
#include "engine/graphics/light.h"
#include "engine/graphics/renderer.h"
#include "engine/scene/loop.h"
#include "engine/scene/scene.h"

/// A frame of 40 lit figures with their shadows, without what the device does with it: against a program written for
/// this one picture, which has all buffers, programs and values prepared. It finds out where everybody stands, looks
/// whom each camera sees, and hands their places over.
///
/// Such a program knows what is equal and what comes first. Ours looks in each frame whether that is still so, because
/// scripts may change any look, order or layer at any time.
namespace {

using namespace engine;

struct Stage {
  Stage() {
    camera.target = &picture;
    camera.transform().localPosition = {0, 6, -14};
    camera.transform().LookAt({0, 0.5f, 0});
    Light& sun = Scene::Create("sun").Add<Light>();
    sun.kind = Light::Kind::Directional;
    sun.transform().SetEulerAngles({45, 48, 0});
    sun.object().Add<ShadowMap>();
    for (int i = 0; i < 40; ++i) {
      SceneObject& copy = Scene::Clone(figure.Load<SceneObject>());
      copy.transform().localPosition = {static_cast<float>(i % 8) * 1.7f - 6, 0,
                                        static_cast<float>(i / 8) * 1.9f - 3.8f};
    }
    for (int i = 0; i < 3; ++i) Draw();
  }
  ~Stage() {
    Scene::Clear();
    Gpu::played = nullptr;
  }
  void Draw() {
    Loop::Frame(0.01f);
    Camera::RenderAll();
  }

  const OpenDevice device;
  const assets::PackagedArchive figure{"figure/brannor"};
  Texture picture{1280, 720, Texture::Format::Rgba, true};
  Camera& camera = Scene::Create("camera").Add<Camera>();
};

void Ours(benchmark::State& state) {
  Stage stage;
  const SilentDevice silent;
  for (auto _ : state) Camera::RenderAll();
}
BENCHMARK(Ours)->Name("picture_of_40_figures/ours")->Iterations(1000);

/// Equal things, which are drawn together.
struct Kind {
  GLint program = 0, arrays = 0;
  GLsizei indices;
  std::vector<std::size_t> renderers;  // as all of them are numbered
};
struct Target {
  GLint frame = 0;
  int width, height;
  GLboolean culls = GL_FALSE;
  Matrix worldToClip;
  std::vector<Kind> kinds;
};

/// What the device is told, mesh by mesh.
Target Record(const Drawing& drawing) {
  Target target{0, drawing.target.width(), drawing.target.height(), GL_FALSE, drawing.worldToClip, {}};
  std::set<const Mesh*> known;
  for (const Draw& draw : drawing.draws) {
    if (!known.insert(draw.mesh).second) continue;
    Drawing part = drawing;
    part.clearColor = part.clearDepth = false;
    part.draws = {draw};
    Gpu::Play(part);
    Kind kind{0, 0, static_cast<GLsizei>(draw.mesh->geometry().parts[0].size()), {}};
    glGetIntegerv(GL_CURRENT_PROGRAM, &kind.program);
    glGetIntegerv(GL_VERTEX_ARRAY_BINDING, &kind.arrays);
    for (std::size_t i = 0; i < Renderer::all().size(); ++i) {
      if (Renderer::all()[i]->mesh.get() == draw.mesh) kind.renderers.push_back(i);
    }
    target.kinds.push_back(std::move(kind));
  }
  glGetIntegerv(GL_DRAW_FRAMEBUFFER_BINDING, &target.frame);
  target.culls = glIsEnabled(GL_CULL_FACE);
  return target;
}

bool Sees(const Matrix& worldToClip, const Bounds& bounds) {
  const float* const m = worldToClip.m;
  const Vector3 at = bounds.center, seen = worldToClip.Point(at);
  const float reach = m[3] * at.x + m[7] * at.y + m[11] * at.z + m[15] + 2 * bounds.extents.Length();
  return std::abs(seen.x) < reach && std::abs(seen.y) < reach;
}

void ByHand(benchmark::State& state) {
  std::vector<Drawing> drawings;  // of the first frame: later ones have only the shadows of what has moved
  Gpu::played = [&](const Drawing& drawing) {
    if (drawings.size() < 2) drawings.push_back(drawing);
  };
  Stage stage;
  Gpu::played = nullptr;
  std::vector<Target> targets;
  for (const Drawing& drawing : drawings) targets.push_back(Record(drawing));
  const SilentDevice silent;
  std::vector<std::pair<Matrix, Bounds>> standing(Renderer::all().size());
  std::vector<Matrix> places;
  for (auto _ : state) {
    for (std::size_t i = 0; i < standing.size(); ++i) {
      const Matrix place = Renderer::all()[i]->place();
      standing[i] = {place, Renderer::all()[i]->BoundsAt(place)};
    }
    for (const Target& target : targets) {
      glBindFramebuffer(GL_FRAMEBUFFER, static_cast<GLuint>(target.frame));
      glViewport(0, 0, target.width, target.height);
      (target.culls ? glEnable : glDisable)(GL_CULL_FACE);
      glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT);
      for (const Kind& kind : target.kinds) {
        places.clear();
        for (const std::size_t i : kind.renderers) {
          if (Sees(target.worldToClip, standing[i].second)) places.push_back(standing[i].first);
        }
        benchmark::DoNotOptimize(places.data());
        glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(places.size() * sizeof(Matrix)), places.data(),
                     GL_STREAM_DRAW);
        glUseProgram(static_cast<GLuint>(kind.program));
        glBindVertexArray(static_cast<GLuint>(kind.arrays));
        for (GLuint i = 0; i < 4; ++i) {
          glVertexAttribPointer(4 + i, 4, GL_FLOAT, GL_FALSE, sizeof(Matrix), reinterpret_cast<void*>(i * 16));
        }
        glDrawElementsInstanced(GL_TRIANGLES, kind.indices, GL_UNSIGNED_INT, nullptr,
                                static_cast<GLsizei>(places.size()));
      }
    }
  }
}
BENCHMARK(ByHand)->Name("picture_of_40_figures/by_hand")->Iterations(1000);

}  // namespace
