#include "engine/ui/immediate.h"

#include <limits>

#include "engine/device/input.h"
#include "engine/scene/scene.h"
#include "engine/ui/label.h"
#include "engine/ui/panel.h"
#include "engine/ui/root.h"

namespace engine::UI {
namespace {

constexpr float kMargin = 10, kLine = 30;  // units of the design
constexpr int kFontSize = 22;

}  // namespace

Rect Immediate::Show(const std::string& text, Color color) {
  if (!instance_) {
    Root* const root = Root::current();
    SceneObject& object = Scene::Create("Immediate", root ? &root->object() : nullptr);
    object.layer = root ? root->object().layer : 0;
    object.Add<Panel>().depth = std::numeric_limits<int>::max();
    instance_ = &object.Add<Immediate>();
  }
  SceneObject& panel = instance_->object();
  const std::size_t index = controls_.size();
  if (index == panel.transform().childCount()) {
    SceneObject& object = panel.AddChild("Line");
    object.layer = panel.layer;
    UI::Label& label = object.Add<UI::Label>();
    label.SetPivot(Pivot::TopLeft);
    label.SetFontSize(kFontSize);
    label.SetEffect(UI::Label::Effect::Outline);
    label.SetSupportEncoding(false);
  }
  SceneObject& line = panel.transform().child(index).object();
  UI::Label& label = *line.Get<UI::Label>();
  if (!label.font() && !Font::all().empty()) label.SetFont(Font::all().front());
  if (label.text() != text) label.SetText(text);
  label.SetColor(color);
  const Vector2 screen = Root::size(), corner{kMargin, kMargin + kLine * static_cast<float>(index)};
  line.transform().localPosition = {corner.x - screen.x / 2, screen.y / 2 - corner.y, 0};
  line.SetActive(true);
  const float pixel = 1 / Root::pixelScale();
  const float width = std::max(label.printedSize().x, kLine);
  const Rect area{corner.x * pixel, (screen.y - corner.y - kLine) * pixel, width * pixel, kLine * pixel};
  controls_.push_back({text, area});
  return area;
}

bool Immediate::Button(const std::string& text) {
  const Rect area = Show(text, {1, 0.9f, 0.4f, 1});
  const Vector3 at = Input::mousePosition;
  const bool over = at.x >= area.x && at.x < area.x + area.width && at.y >= area.y && at.y < area.y + area.height;
  return over && Input::Pressed(Input::kLeftMouseButton);
}

void Immediate::OnUpdate() {
  for (std::size_t i = controls_.size(); i < transform().childCount(); ++i) {
    transform().child(i).object().SetActive(false);
  }
  controls_.clear();
}

}  // namespace engine::UI
