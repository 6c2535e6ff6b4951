/*
 * Keeps the methods that content may call by name. Several classes can share a name, so Find also
 * asks each entry whether it fits the component, and Send uses it for all components of an object.
 */
#include "engine/scene/operations.h"

#include <map>

#include "engine/log.h"
#include "engine/scene/scene_object.h"

namespace engine {
namespace {

// The keys are views, so the text of a name must outlive its entry.
std::multimap<std::string_view, Operations::Operation> operations;

}  // namespace

void Operations::Keep(const Operation& operation) {
  operations.emplace(operation.name, operation);
}

const Operations::Operation* Operations::Find(const Component& target, std::string_view name) {
  const auto [first, last] = operations.equal_range(name);
  // Equal names stay in the order they were added, so the earliest that fits wins.
  const auto found = std::find_if(first, last, [&](const auto& each) { return each.second.fits(target); });
  return found == last ? nullptr : &found->second;
}

bool Operations::Send(SceneObject& object, std::string_view name, std::span<const core::Value> arguments) {
  std::vector<std::pair<Ptr<Component>, const Operation*>> targets;  // what one does may destroy others
  for (const auto& component : object.components()) {
    if (const Operation* const found = Find(*component, name)) targets.emplace_back(component.get(), found);
  }
  for (const auto& [target, operation] : targets) {
    if (target) Guard("calling an operation by name", [&] { operation->call(*target, &object, arguments); });
  }
  // Also true when a call failed or its target was gone by then.
  return !targets.empty();
}

std::vector<std::string_view> Operations::names() {
  std::vector<std::string_view> names;
  // Sorted, with a name repeated for each entry.
  for (const auto& [name, operation] : operations) names.push_back(name);
  return names;
}

std::string Operations::OwnersOf(std::string_view name) {
  std::string owners;
  const auto [first, last] = operations.equal_range(name);
  for (auto each = first; each != last; ++each)
    owners += (owners.empty() ? "" : " or ") + std::string(each->second.owner);
  return owners;
}

}  // namespace engine
