/*
 * Reads and operates the visible interface by paths of object names. Describe walks down from the
 * panels below the current UI root and writes the paths; Find follows such a path back to an
 * object, from which WordsOf, Write and Click start. Click calls no handler itself but puts a
 * made-up finger into Input::touches over several frames, through the main queue, so its effect
 * comes after it has returned.
 */
#include "devtools/widget_tree.h"

#include <algorithm>
#include <charconv>
#include <stdexcept>

#include "engine/device/input.h"
#include "engine/graphics/camera.h"
#include "engine/main_queue.h"
#include "engine/scene/scene.h"
#include "engine/ui/collider.h"
#include "engine/ui/input_field.h"
#include "engine/ui/label.h"
#include "engine/ui/root.h"
#include "engine/ui/touch_camera.h"
#include "ui/ui_panel_base.h"

namespace Game::Utility::WidgetTree {
namespace {

using engine::Input;
using engine::SceneObject;
using engine::Transform;

constexpr int kFinger = 1000;  // no player has so many

std::vector<SceneObject*> Panels() {
  std::vector<SceneObject*> panels;
  const engine::UI::Root* const root = engine::UI::Root::current();
  if (!root) return panels;
  for (const auto* panel : root->object().GetAllBelow<Common::UIPanelBase>(false)) panels.push_back(&panel->object());
  return panels;
}

/// "item" or "item[1]"
Transform* FindChild(const Transform& parent, std::string_view name) {
  std::size_t skipped = 0;
  // For "item[1]" the bracket is at 4, so 1 is read into skipped and the name is cut to "item". A
  // name without brackets leaves skipped at 0 and takes the first match.
  const std::size_t bracket = name.ends_with(']') ? name.rfind('[') : name.npos;
  if (bracket != name.npos) {
    std::from_chars(name.data() + bracket + 1, name.data() + name.size() - 1, skipped);
    name = name.substr(0, bracket);
  }
  for (std::size_t i = 0; i < parent.childCount(); ++i) {
    // The count goes down only on a matching name, because && stops before it otherwise; brothers
    // of other names don't matter.
    if (parent.child(i).object().name == name && skipped-- == 0) return &parent.child(i);
  }
  return nullptr;
}

std::string Words(const SceneObject& object) {
  const auto* const label = object.Get<engine::UI::Label>();
  return label ? label->text() : "";
}

void Describe(const SceneObject& object, const std::string& path, std::string& text) {
  // An inactive object ends the walk here, so nothing below it is listed either.
  if (!object.active()) return;
  std::string words = Words(object);
  const bool isTouched = object.Get<engine::BoxCollider>() != nullptr;
  if (isTouched || !words.empty()) {
    std::ranges::replace(words, '\n', ' ');
    text += path + (isTouched ? " *" : "") + (words.empty() ? "" : " " + words) + "\n";
  }
  const Transform& place = object.transform();
  std::map<std::string_view, int> met;
  for (std::size_t i = 0; i < place.childCount(); ++i) {
    const SceneObject& child = place.child(i).object();
    if (child.Get<Common::UIPanelBase>()) continue;  // it has lines of its own
    // Inactive children are counted though they write nothing, as FindChild counts them too:
    // behind an inactive "item" the next one is "item[1]".
    const int before = met[child.name]++;
    Describe(child, path + "/" + child.name + (before ? "[" + std::to_string(before) + "]" : ""), text);
  }
}

bool IsOurs(const Input::Touch& touch) {
  return touch.finger == kFinger;
}
void Put(Input::Touch touch) {
  // Our finger has at most one entry, so its release replaces its press.
  std::erase_if(Input::touches, IsOurs);
  Input::touches.push_back(touch);
}

/// So many frames later, when its input is known and before anybody asks for it.
void InFrames(int count, std::function<void()> action) {
  engine::MainQueue::Post([count, action = std::move(action)] {
    // Each round posts the rest again: a count of 3 passes through the queue three times, and the
    // action runs in the third.
    if (count > 1) return InFrames(count - 1, action);
    action();
  });
}

}  // namespace

std::string Describe() {
  std::string text;
  for (const SceneObject* panel : Panels()) Describe(*panel, panel->name, text);
  return text;
}

SceneObject& Find(std::string_view path) {
  const std::size_t end = path.find('/');
  const std::vector<SceneObject*> panels = Panels();
  const auto panel = std::ranges::find(panels, path.substr(0, end), &SceneObject::name);
  // A panel wins over another scene object of that name, which is looked for only when no panel
  // fits.
  SceneObject* const first = panel == panels.end() ? engine::Scene::Find(path.substr(0, end)) : *panel;
  Transform* at = first ? &first->transform() : nullptr;
  for (std::size_t begin = end; at && begin != path.npos;) {
    const std::size_t next = path.find('/', begin + 1);
    // In "menu_panel/bottom/heroes" begin is 10 and next 17, which cuts out "bottom". Then next is
    // npos, substr clips the overlong length to "heroes", and the loop ends.
    at = FindChild(*at, path.substr(begin + 1, next - begin - 1));
    begin = next;
  }
  if (!at) throw std::invalid_argument("there is no " + std::string(path));
  return at->object();
}

std::string WordsOf(std::string_view path) {
  std::string text;
  for (const auto* label : Find(path).GetAllBelow<engine::UI::Label>(false)) {
    if (!label->text().empty()) text += (text.empty() ? "" : "\n") + label->text();
  }
  return text;
}

void Write(std::string_view path, const std::string& text) {
  auto* const field = Find(path).GetBelow<engine::UI::InputField>(false);
  if (!field) throw std::invalid_argument("nobody can write into " + std::string(path));
  field->SetValue(text);
}

void Click(std::string_view path, std::function<void()> done) {
  const SceneObject& object = Find(path);
  const auto* const collider = object.GetBelow<engine::BoxCollider>(false);
  const engine::Camera* const camera = engine::UI::TouchCamera::camera();
  if (!collider || !camera) throw std::invalid_argument("nobody can touch " + std::string(path));
  const engine::Vector3 point = camera->WorldToScreen(engine::UI::ColliderBounds(*collider).center);
  const engine::Vector2 at{point.x, point.y};
  const SceneObject* const met = engine::UI::TouchCamera::Find(at);
  // The collider has to be what a touch at its centre would meet. The checks come before the first
  // InFrames, so after a throw no touch is on its way and done isn't called.
  if (met != &collider->object()) {
    throw std::invalid_argument(std::string(path) + (met ? " lies behind " + met->name : " cannot be seen"));
  }
  using Phase = Input::Touch::Phase;
  InFrames(1, [at] { Put({kFinger, at, Phase::Began}); });
  InFrames(2, [at] { Put({kFinger, at, Phase::Ended}); });
  InFrames(3, [] { std::erase_if(Input::touches, IsOurs); });
  InFrames(5, std::move(done));  // what it has opened is drawn now
}

}  // namespace Game::Utility::WidgetTree
