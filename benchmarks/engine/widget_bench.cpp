/*
 * Times one frame of a screen full of small sprites and labels in two ways. Screenful builds the
 * scene through the engine's interface and runs three frames before timing starts, so that
 * first-time work is done by then. Ours times its Frame, which renews ten labels and lets the
 * engine render. FilledAnew borrows the atlas, the font and the counter of a Screenful, but works
 * out the quads itself and hands them to OpenGL. Both make their SilentDevice after the Screenful,
 * so the building and the first frames come before it.
 */
#include <GLES3/gl32.h>
#include <benchmark/benchmark.h>

#include "benchmarks/silent_device.h"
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

/// A frame of 300 widgets, a third of them texts, of which 10 change each time, without what the device does with it:
/// against an interface that keeps nothing, and fills all quads anew each time.
namespace {

using namespace engine;

struct Screenful {
  Screenful() {
    Screen::SetResolution(1280, 720, false);
    UI::Root& root = UI::Root::Make();
    SceneObject& panel = root.object().AddChild("panel");
    panel.layer = root.object().layer;
    panel.Add<UI::Panel>();
    for (int i = 0; i < 300; ++i) {
      SceneObject& object = panel.AddChild("widget");
      // Twenty to a row, 62 apart across and 46 apart upwards: widget 45 is in column 5 of row 2,
      // at (-280, -238).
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
  // The body runs before the members go, so the scene is emptied while the atlas, the font and the
  // device still exist.
  ~Screenful() { Scene::Clear(); }
  void Frame() {
    // The remainder is taken before the sum, so the numbers stay between 10000 and 89999 and a
    // text keeps its five digits.
    for (std::size_t i = 0; i < 10; ++i) labels[i]->SetText(std::to_string(10000 + ++count % 80000));
    Loop::Frame(0.01f);
    Camera::RenderAll();
  }

  const OpenDevice device;
  const support::PackagedArchive atlas{"ui/atlas/toys"}, font{"ui/font/bold"};
  std::vector<UI::Label*> labels;
  int count = 0;
};

void Ours(benchmark::State& state) {
  Screenful screenful;
  const SilentDevice silent;
  for (auto _ : state) screenful.Frame();
}
BENCHMARK(Ours)->Name("frame_of_300_widgets/ours");

void FilledAnew(benchmark::State& state) {
  Screenful screenful;
  auto& font = screenful.font.Load<UI::Font>();
  const auto& card = *screenful.atlas.Load<UI::Atlas>().Find("card");
  // The edges of the nine parts of a card: two neighbouring entries enclose a column or a row, so
  // the corners keep the size of the border and the middle takes the rest of 56 by 40.
  const float across[] = {0, card.border.x, 56 - card.border.z, 56}, up[] = {0, card.border.y, 40 - card.border.w, 40};
  const SilentDevice silent;
  Geometry all;
  for (auto _ : state) {
    all.Clear();
    for (int i = 0; i < 300; ++i) {
      // Screenful's positions less half a widget, as quads start at a corner: -590 - 28 and -330 -
      // 20.
      const float left = static_cast<float>(i % 20) * 62 - 618, bottom = static_cast<float>(i / 20) * 46 - 350;
      for (int part = 0; i % 3 != 0 && part < 9; ++part) {
        const int x = part % 3, y = part / 3;
        all.AddQuad({left + across[x], bottom + up[y], across[x + 1] - across[x], up[y + 1] - up[y]});
      }
      float pen = left;
      // A sprite gets an empty string and thus no glyphs. The 100 labels are all renewed here, so
      // count rises by 100 a frame.
      for (const char digit : i % 3 == 0 ? std::to_string(10000 + ++screenful.count % 80000) : "") {
        const UI::Font::Glyph& glyph = font.Find(static_cast<char32_t>(digit), 24);
        all.AddQuad({pen + static_cast<float>(glyph.left), bottom + static_cast<float>(glyph.bottom),
                     static_cast<float>(glyph.width), static_cast<float>(glyph.height)},
                    {static_cast<float>(glyph.x), static_cast<float>(glyph.y), 1, 1});
        pen += font.Advance(static_cast<char32_t>(digit)) * 24;
      }
    }
    benchmark::DoNotOptimize(all.vertices.data());
    glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(all.vertices.size() * sizeof(Vertex)), all.vertices.data(),
                 GL_STREAM_DRAW);
    glDrawElements(GL_TRIANGLES, static_cast<GLsizei>(all.parts[0].size()), GL_UNSIGNED_INT, nullptr);
  }
}
BENCHMARK(FilledAnew)->Name("frame_of_300_widgets/filled_anew");

}  // namespace
