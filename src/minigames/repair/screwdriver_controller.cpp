/*
 * Lets the listed layers pass through each other while the workbench exists, and finds what a
 * finger touches on the board. OnCreate stores the former state of the pairs in before_, and
 * OnDestroy sets the pairs from it. Both walk Pairs() in the same order, so entry i belongs to
 * pair i only as long as ignoreLayers is left alone in between.
 */
#include "minigames/repair/screwdriver_controller.h"

#include <algorithm>

#include "core/enum_names.h"
#include "engine/device/input.h"
#include "engine/graphics/camera.h"
#include "engine/physics/physics_2d.h"
#include "engine/scene/layer.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/touch_camera.h"

namespace Game::Logic::Screwdriver {
namespace {

using engine::Physics2D;

// Gives -1 for a name that the enum lacks; Pairs skips such a name, and GetPointClickedByName
// answers it with null.
int LayerNumber(const std::string& name) {
  const auto& names = core::EnumNames<engine::Layer>();
  const auto found = std::ranges::find(names, std::string_view(name), &std::pair<std::string_view, int>::first);
  return found == names.end() ? -1 : found->second;
}

}  // namespace

std::vector<std::pair<int, int>> ScrewdriverController::Pairs() const {
  std::vector<int> layers;
  for (const std::string& name : ignoreLayers) {
    const int layer = LayerNumber(name);
    // A layer listed twice also pairs with itself, so its own things pass through each other:
    // layers 8, 8, 9 give (8, 8), (8, 9), (8, 9).
    if (layer >= 0 && std::ranges::count(layers, layer) < 2) layers.push_back(layer);  // more make no other pairs
  }
  std::vector<std::pair<int, int>> pairs;
  for (std::size_t i = 0; i < layers.size(); ++i) {
    for (std::size_t j = i + 1; j < layers.size(); ++j) pairs.emplace_back(layers[i], layers[j]);
  }
  return pairs;
}

void ScrewdriverController::ResetLayerCollision(bool ignore) {
  for (const auto& [a, b] : Pairs()) {
    // Has to be read before the next line overwrites it. Entries go to the end while
    // RecoverLayerCollision reads from the front, so after a second call the states found by the
    // first still count.
    before_.push_back(Physics2D::Ignores(a, b));
    Physics2D::IgnoreLayers(a, b, ignore);
  }
}

void ScrewdriverController::RecoverLayerCollision() {
  const auto pairs = Pairs();
  // The smaller size keeps the index within both lists, should ignoreLayers have changed its
  // length.
  for (std::size_t i = 0; i < std::min(pairs.size(), before_.size()); ++i) {
    Physics2D::IgnoreLayers(pairs[i].first, pairs[i].second, before_[i]);
  }
}

void ScrewdriverController::OnCreate() {
  instance = this;
  before_.clear();
  ResetLayerCollision(true);
}
void ScrewdriverController::OnDestroy() {
  RecoverLayerCollision();
  before_.clear();
}

engine::SceneObject* ScrewdriverController::GetPointClicked(int layer) const {
  if (!camera || engine::Input::touches.empty()) return nullptr;
  const engine::Vector2 finger = engine::Input::touches.front().position;
  const engine::Vector3 point = camera->ScreenToWorld({finger.x, finger.y, 0});
  // The mask has one bit: layer 9 gives 1u << 9 = 512. The remainder keeps the shift below 32, as
  // a larger one would be undefined.
  const auto hit = Physics2D::Cast({point.x, point.y}, {}, 0, 1u << (static_cast<unsigned>(layer) % 32));
  return hit ? &hit->collider->object() : nullptr;
}
engine::SceneObject* ScrewdriverController::GetPointClickedByName(const std::string& layer) const {
  const int number = LayerNumber(layer);
  return number < 0 ? nullptr : GetPointClicked(number);
}

engine::Vector3 ScrewdriverController::ConvertPos(engine::Vector3 position) const {
  const engine::Camera* const interface = engine::UI::TouchCamera::camera();
  if (!camera || !interface) return {};
  // The screen is what the two cameras have in common: the board's camera turns the point into a
  // screen position, and the interface's camera turns that into a place of its own.
  const engine::Vector3 point = interface->ScreenToWorld(camera->WorldToScreen(position));
  return {point.x, point.y, 0};
}

}  // namespace Game::Logic::Screwdriver
