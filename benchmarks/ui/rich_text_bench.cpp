#include <benchmark/benchmark.h>

#include "benchmarks/silent_device.h"
#include "engine/device/screen.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/gpu.h"
#include "engine/scene/loop.h"
#include "engine/scene/scene.h"
#include "engine/ui/atlas.h"
#include "engine/ui/label.h"
#include "engine/ui/panel.h"
#include "engine/ui/root.h"
#include "tests/support/packaged.h"
#include "tests/support/world.h"
#include "ui/richtext/bracket/ex_ui_rich_common.h"
#include "ui/richtext/bracket/ex_ui_rich_label.h"
#include "ui/richtext/bracket/ex_ui_rich_style.h"
#include "ui/richtext/label/new_ui_rich_label.h"
#include "ui/richtext/label/new_ui_rich_label_assist.h"

/// A chat of 200 messages with emoticons and links, laid out and drawn anew, against plain labels with the same
/// letters; then one more message at the end of a text of 200, against a label of its own for it.
namespace {

using namespace engine;

constexpr int kMessages = 200;

struct Chat {
  Chat() {
    Screen::SetResolution(1280, 720, false);
    UI::Root& root = UI::Root::Make();
    panel = &root.object().AddChild("panel");
    panel->layer = root.object().layer;
    panel->Add<UI::Panel>();
    // A client that another benchmark has started would look for all this in archives that are gone.
    ExUIRichCommon::GetFont = nullptr;
    ExUIRichStyle::ParserAllFontInfo("<Styles/>");
    ExUIRSImage::GetSpriteHandler = [this](const std::string& face, ExUIRSImage::Frames& frames, auto&&...) {
      frames = {{&atlas, face}};
    };
  }
  ~Chat() {
    Scene::Clear();
    ExUIRSImage::GetSpriteHandler = nullptr;
  }
  template <class T>
  T& Add(int place) {
    SceneObject& object = panel->AddChild("message");
    object.layer = panel->layer;
    object.transform().localPosition = {static_cast<float>(place % 4) * 320 - 620,
                                        340 - static_cast<float>(place / 4) * 13, 0};
    return object.Add<T>();
  }
  UI::Font& font() const { return bold.Load<UI::Font>(); }

  const support::LogCapture log;  // it misses the rest of the game
  const OpenDevice device;
  const support::PackagedArchive bold{"ui/font/bold"}, faces{"ui/atlas/faces"};
  UI::Atlas& atlas = faces.Load<UI::Atlas>();
  SceneObject* panel;
};

std::string Message(int i, const char* face, const char* link, const char* end) {
  return "Has anybody seen " + std::string(link) + "boot " + std::to_string(10 + i % 90) + end + " of mine? " + face;
}

void Rich(benchmark::State& state) {
  Chat chat;
  std::vector<NewUIRichLabel*> labels;
  for (int i = 0; i < kMessages; ++i) {
    auto& label = chat.Add<NewUIRichLabel>(i);
    label.SetPivot(UI::Pivot::TopLeft);
    label.SetWidth(300);
    label.SetBitmapFont(&chat.font());
    label.SetSupportWrapLine(true);
    label.SetOverflowMethod(NewUIRichLabel::Overflow::ResizeHeight);
    label.richLableAssist().SetAtlas(&chat.atlas);

    labels.push_back(&label);
  }
  int round = 0;
  const auto show = [&] {
    ++round;
    for (int i = 0; i < kMessages; ++i) {
      labels[static_cast<std::size_t>(i)]->SetText(Message(i + round, "#5,24,24#", "[E=1,2]", "[/E]"));
    }
    Loop::Frame(0.01f);
    Camera::RenderAll();
  };
  show();
  const SilentDevice silent;
  for (auto _ : state) show();
}
BENCHMARK(Rich)->Name("chat_of_200_messages/ours");

void Plain(benchmark::State& state) {
  Chat chat;
  std::vector<UI::Label*> labels;
  for (int i = 0; i < kMessages; ++i) {
    auto& label = chat.Add<UI::Label>(i);
    label.SetPivot(UI::Pivot::TopLeft);
    label.SetWidth(300);
    label.SetFont(&chat.font());
    label.SetOverflow(UI::Label::Overflow::ResizeHeight);
    labels.push_back(&label);
  }
  int round = 0;
  const auto show = [&] {
    ++round;
    for (int i = 0; i < kMessages; ++i) {
      labels[static_cast<std::size_t>(i)]->SetText(Message(i + round, ":)", "", ""));
    }
    Loop::Frame(0.01f);
    Camera::RenderAll();
  };
  show();
  const SilentDevice silent;
  for (auto _ : state) show();
}
BENCHMARK(Plain)->Name("chat_of_200_messages/plain_labels");

ExUIRichLabel& AddText(Chat& chat, int place) {
  auto& label = chat.Add<ExUIRichLabel>(place);
  label.SetFont(&chat.font());
  label.SetEffectStyle(UI::Label::Effect::None);
  label.SetMaxWidth(600);
  label.SetMultiLine(true);
  return label;
}

void Append(benchmark::State& state) {
  Chat chat;
  const std::string line = "\n" + Message(0, "[I=1,24,24]5[/I]", "[E=1]", "[/E]");
  std::string all;
  for (int i = 0; i < kMessages; ++i) all += line;
  ExUIRichLabel* label = nullptr;
  int added = kMessages;
  for (auto _ : state) {
    if (added++ == kMessages) {
      state.PauseTiming();
      if (label) label->object().DestroyNow();
      Loop::Frame(0.01f);
      label = &AddText(chat, 0);
      label->SetText(all);
      added = 1;
      state.ResumeTiming();
    }
    label->AddText(line);
  }
}
BENCHMARK(Append)->Name("one_message_more/ours");

void Alone(benchmark::State& state) {
  Chat chat;
  const std::string line = "\n" + Message(0, "[I=1,24,24]5[/I]", "[E=1]", "[/E]");
  std::vector<ExUIRichLabel*> labels;
  for (auto _ : state) {
    if (labels.size() == kMessages) {
      state.PauseTiming();
      for (ExUIRichLabel* label : labels) label->object().DestroyNow();
      labels.clear();
      Loop::Frame(0.01f);
      state.ResumeTiming();
    }
    labels.push_back(&AddText(chat, 0));
    labels.back()->SetText(line);
  }
}
BENCHMARK(Alone)->Name("one_message_more/label_of_its_own");

}  // namespace
