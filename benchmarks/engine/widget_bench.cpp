#include <benchmark/benchmark.h>

#include "engine/device/screen.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/gpu.h"
#include "engine/scene/loop.h"
#include "engine/scene/scene.h"
#include "engine/ui/draw_call.h"
#include "engine/ui/label.h"
#include "engine/ui/panel.h"
#include "engine/ui/root.h"
#include "engine/ui/sprite.h"
#include "tests/support/packaged.h"

/// A frame of 300 widgets, a third of them texts, of which 10 change each time, against the bare device calls: the same
/// list of drawings, with the same meshes sent anew.
namespace {

using namespace engine;

struct Screenful {
  Screenful() {
    Screen::SetResolution(1280, 720, false);
    Gpu::Open();
    UI::Root& root = UI::Root::Make();
    SceneObject& panel = root.object().AddChild("panel");
    panel.layer = root.object().layer;
    panel.Add<UI::Panel>();
    for (int i = 0; i < 300; ++i) {
      SceneObject& object = panel.AddChild("widget");
      object.transform().localPosition = {static_cast<float>(i % 20) * 62 - 590, static_cast<float>(i / 20) * 46 - 330,
                                          0};
      if (i % 3 != 0) {
        UI::Sprite& sprite = object.Add<UI::Sprite>();
        sprite.SetAtlas(&atlas.Load<UI::Atlas>());
        sprite.SetSpriteName("card");
        sprite.SetType(UI::UIBasicSprite::Type::Sliced);
        sprite.SetWidth(56);
        sprite.SetHeight(40);
      } else {
        UI::Label& label = object.Add<UI::Label>();
        label.SetFont(&font.Load<UI::Font>());
        label.SetDepth(1);
        label.SetText("12345");
        labels.push_back(&label);
      }
    }
    for (int i = 0; i < 3; ++i) Frame();
  }
  ~Screenful() {
    Scene::Clear();
    Gpu::Close();
  }
  void Frame() {
    for (std::size_t i = 0; i < 10; ++i) labels[i]->SetText(std::to_string(10000 + ++count % 80000));
    Loop::Frame(0.01f);
    Camera::RenderAll();
    Gpu::Read(Camera::screen());  // until it is drawn
  }

  const support::PackagedArchive atlas{"ui/atlas/toys"}, font{"ui/font/bold"};
  std::vector<UI::Label*> labels;
  int count = 0;
};

void Ours(benchmark::State& state) {
  Screenful screenful;
  for (auto _ : state) screenful.Frame();
}
BENCHMARK(Ours)->Name("frame_of_300_widgets/ours")->UseRealTime();

void Bare(benchmark::State& state) {
  Screenful screenful;
  std::vector<Mesh*> meshes;
  for (Renderer* renderer : Renderer::all()) meshes.push_back(renderer->mesh.get());
  std::optional<Drawing> drawing;
  Gpu::played = [&](const Drawing& played) { drawing.emplace(played); };
  Camera::RenderAll();
  Gpu::played = nullptr;
  for (auto _ : state) {
    meshes.back()->Change();  // the texts' is sent again
    Gpu::Play(*drawing);
    Gpu::Read(Camera::screen());
  }
}
BENCHMARK(Bare)->Name("frame_of_300_widgets/device_calls")->UseRealTime();

}  // namespace
