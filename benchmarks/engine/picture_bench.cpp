#include <GLES3/gl32.h>
#include <benchmark/benchmark.h>

#include <vector>

#include "assets/packaged.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/gpu.h"
#include "engine/graphics/light.h"
#include "engine/scene/loop.h"
#include "engine/scene/scene.h"

/// A frame of 40 lit figures with their shadows, against the bare device calls for the same picture: these have all
/// buffers, programs and values prepared and only hand over where things are.
namespace {

using namespace engine;

struct Stage {
  Stage() {
    Gpu::Open();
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

  const assets::PackagedArchive figure{"figure/brannor"};
  Texture picture{1280, 720, Texture::Format::Rgba, true};
  Camera& camera = Scene::Create("camera").Add<Camera>();
};

void Ours(benchmark::State& state) {
  Stage stage;
  for (auto _ : state) {
    Camera::RenderAll();
    glFinish();
  }
}
BENCHMARK(Ours)->Name("picture_of_40_figures/ours")->Unit(benchmark::kMillisecond);

/// What the device was told for a run of equal things.
struct Call {
  GLint program = 0, arrays = 0;
  GLsizei indices, count;
  std::size_t first;
};
struct Target {
  GLint frame = 0;
  int width, height;
  GLboolean culls = GL_FALSE;
  std::vector<Matrix> places;
  std::vector<Call> calls;
};

Target Record(const Drawing& drawing) {
  Target target{0, drawing.target.width(), drawing.target.height(), GL_FALSE, {}, {}};
  for (std::size_t first = 0, end = 0; first < drawing.draws.size(); first = end) {
    Drawing part = drawing;
    part.clearColor = part.clearDepth = false;
    part.draws.clear();
    const Draw& draw = drawing.draws[first];
    for (; end < drawing.draws.size() && drawing.draws[end].mesh == draw.mesh; ++end) {
      part.draws.push_back(drawing.draws[end]);
      target.places.push_back(drawing.draws[end].place);
    }
    Gpu::Play(part);
    Call call{0, 0, static_cast<GLsizei>(draw.mesh->geometry().parts[0].size()), static_cast<GLsizei>(end - first),
              first};
    glGetIntegerv(GL_CURRENT_PROGRAM, &call.program);
    glGetIntegerv(GL_VERTEX_ARRAY_BINDING, &call.arrays);
    target.calls.push_back(call);
  }
  glGetIntegerv(GL_DRAW_FRAMEBUFFER_BINDING, &target.frame);
  target.culls = glIsEnabled(GL_CULL_FACE);
  return target;
}

void Bare(benchmark::State& state) {
  Stage stage;
  std::vector<Drawing> drawings;
  Gpu::played = [&](const Drawing& drawing) { drawings.push_back(drawing); };
  Camera::RenderAll();
  Gpu::played = nullptr;
  std::vector<Target> targets;
  for (const Drawing& drawing : drawings) targets.push_back(Record(drawing));
  GLuint buffer = 0;
  glGenBuffers(1, &buffer);
  for (auto _ : state) {
    for (const Target& target : targets) {
      glBindFramebuffer(GL_FRAMEBUFFER, static_cast<GLuint>(target.frame));
      glViewport(0, 0, target.width, target.height);
      (target.culls ? glEnable : glDisable)(GL_CULL_FACE);
      glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT);
      glBindBuffer(GL_ARRAY_BUFFER, buffer);
      glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(target.places.size() * sizeof(Matrix)),
                   target.places.data(), GL_STREAM_DRAW);
      for (const Call& call : target.calls) {
        glUseProgram(static_cast<GLuint>(call.program));
        glBindVertexArray(static_cast<GLuint>(call.arrays));
        for (GLuint i = 0; i < 4; ++i) {
          glVertexAttribPointer(4 + i, 4, GL_FLOAT, GL_FALSE, sizeof(Matrix),
                                reinterpret_cast<void*>(call.first * sizeof(Matrix) + i * 16));
        }
        glDrawElementsInstanced(GL_TRIANGLES, call.indices, GL_UNSIGNED_INT, nullptr, call.count);
      }
    }
    glFinish();
  }
  glDeleteBuffers(1, &buffer);
}
BENCHMARK(Bare)->Name("picture_of_40_figures/device_calls")->Unit(benchmark::kMillisecond);

}  // namespace
