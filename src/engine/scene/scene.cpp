/*
 * Owns the root objects and drives their part of each frame. Objects are built detached, inserted
 * under a parent or as roots, and only then activated, which runs their callbacks. Enabled
 * components wait in `joining` until Run has started them and put them into the callback list of
 * each phase they override. Destroy only notes what is doomed; DestroyPending ends it after the
 * last callbacks of the frame. Since callbacks may create, disable or destroy nearly anything, the
 * loops here go by index, hold Ptr or leave holes instead of erasing.
 */
#include "engine/scene/scene.h"

#include <algorithm>

#include "engine/animation/systems.h"
#include "engine/log.h"
#include "engine/scene/graveyard.h"

namespace engine {

/// The running components that override one frame callback, in order of creation.
class CallbackList {
 public:
  void Add(Component& component) { added_.push_back({component.order_, &component}); }

  // A component taken out and added again between two runs has a hole in `entries_` and a live
  // entry in `added_`, both with the same order. The search then meets the hole, which doesn't
  // match, and the live entry is erased from `added_`.
  void Remove(Component& component) {
    const auto found = std::lower_bound(entries_.begin(), entries_.end(), component.order_,
                                        [](const Entry& entry, std::uint32_t order) { return entry.order < order; });
    if (found != entries_.end() && found->component == &component) {
      found->component = nullptr;  // erased before the next run; the list may be in use now
      ++holes_;
    } else {
      std::erase_if(added_, [&](const Entry& entry) { return entry.component == &component; });
    }
  }

  // Calls the callback on each component in the list. One added meanwhile waits for the next run,
  // one removed meanwhile is skipped as a hole. `at` lives outside the try, so after a failure the
  // loop goes on with the entry behind the one that threw.
  template <void (Component::*callback)()>
  void Run(const char* name) {
    if (holes_ || !added_.empty()) Tidy();
    // Only the next run changes the length of the list.
    for (Entry *at = entries_.data(), *const end = at + entries_.size(); at != end;) {
      try {
        for (; at != end; ++at) {
          if (at->component) (at->component->*callback)();
        }
      } catch (...) {
        const Component* component = at->component;  // none when it removed itself first
        Log::Failure((component ? std::string(component->type().name) + "." : std::string()) + name);
        ++at;
      }
    }
  }

 private:
  struct Entry {
    std::uint32_t order;
    Component* component;
  };

  // Holes go first, so that a component that was removed and added again doesn't leave two entries
  // of the same order. Then only the new ones are sorted and merged in: entries 2, 5, 9 with 7, 3
  // added become 2, 3, 5, 7, 9.
  void Tidy() {
    if (std::exchange(holes_, 0)) std::erase_if(entries_, [](const Entry& entry) { return !entry.component; });
    if (added_.empty()) return;
    const auto earlier = [](const Entry& a, const Entry& b) { return a.order < b.order; };
    std::sort(added_.begin(), added_.end(), earlier);
    const auto middle = static_cast<std::ptrdiff_t>(entries_.size());
    entries_.insert(entries_.end(), added_.begin(), added_.end());
    std::inplace_merge(entries_.begin(), entries_.begin() + middle, entries_.end(), earlier);
    added_.clear();
  }

  std::vector<Entry> entries_, added_;
  std::size_t holes_ = 0;
};

namespace {

std::vector<std::unique_ptr<SceneObject>> rootObjects;
CallbackList callbacks[kPhases];
std::vector<Component*> joining;  // enabled since the last start step, in this order
std::vector<Ptr<SceneObject>> doomedObjects;
std::vector<Ptr<Component>> doomedComponents;

CallbackList& Of(Phase phase) {
  return callbacks[static_cast<int>(phase)];
}

template <class Call>
void ForEachPhase(const Component& component, Call&& call) {
  for (int phase = 0; phase < kPhases; ++phase) {
    // The shift binds tighter than the `&`: phases 0b101 reaches lists 0 and 2.
    if (component.type().phases >> phase & 1) call(callbacks[phase]);
  }
}

}  // namespace

const std::vector<std::unique_ptr<SceneObject>>& Scene::roots() {
  return rootObjects;
}

// Adds the levels of the object's own tree to the number of its future ancestors. An object with
// one child counts 2; below a parent that has two ancestors itself, that makes 5. Call it before
// Insert, so that a throw leaves the scene as it was.
void Scene::LimitDepth(const SceneObject& object, const Transform* parent) {
  constexpr int kDeepest = 1000;  // whatever goes through a scene goes down by recursion
  const auto levels = [](const auto& self, const Transform& top) -> int {
    int below = 0;
    for (const auto& child : top.children_) below = std::max(below, self(self, child->transform_));
    return below + 1;
  };
  int depth = levels(levels, object.transform_);
  for (; parent; parent = parent->parent_) ++depth;
  if (depth > kDeepest) throw std::length_error("scene objects lie too deep below each other");
}

SceneObject& Scene::Create(std::string name, SceneObject* parent) {
  std::unique_ptr<SceneObject> object(new SceneObject(std::move(name)));
  SceneObject& created = *object;
  if (parent) LimitDepth(created, &parent->transform_);
  Insert(std::move(object), parent);
  created.RefreshActive();
  return created;
}

// The order matters. Copy must have registered the whole tree before CopyFields, or references to
// objects copied later would still point at the original. Fields must be filled before
// RefreshActive, since that runs OnCreate and OnEnable.
SceneObject& Scene::Clone(const SceneObject& original, SceneObject* parent) {
  Copies copies;
  std::unique_ptr<SceneObject> object = Copy(original, copies);
  object->name += " (copy)";
  SceneObject& copy = *object;
  if (parent) LimitDepth(copy, &parent->transform_);
  copies.CopyFields();
  Insert(std::move(object), parent);
  copy.RefreshActive();
  return copy;
}

std::unique_ptr<SceneObject> Scene::Copy(const SceneObject& original, Copies& copies) {
  std::unique_ptr<SceneObject> copy(new SceneObject(original.name));
  copies.Add(original, *copy);
  copies.Add(original.transform_, copy->transform_);
  copy->tag = original.tag;
  copy->layer = original.layer;
  copy->activeSelf_ = original.activeSelf_;
  copy->transform_.localPosition = original.transform_.localPosition;
  copy->transform_.localRotation = original.transform_.localRotation;
  copy->transform_.localScale = original.transform_.localScale;
  for (const auto& component : original.components_) {
    // A component whose life has ended may still stand in the list while its callbacks run.
    if (component->ended_) continue;
    // Neither this nor setting `enabled_` directly runs a callback; those wait until the finished
    // copy is activated.
    Component& other = copy->AddSilently(*component->type_);
    other.enabled_ = component->enabled_;
    copies.Add(*component, other);
  }
  for (const auto& child : original.transform_.children_) {
    std::unique_ptr<SceneObject> childCopy = Copy(*child, copies);
    childCopy->transform_.parent_ = &copy->transform_;
    copy->transform_.children_.push_back(std::move(childCopy));
  }
  return copy;
}

void Scene::Insert(std::unique_ptr<SceneObject> object, SceneObject* parent) {
  object->transform_.parent_ = parent ? &parent->transform_ : nullptr;
  // Only roots carry the flag. Objects below them take their active state from the parent, and a
  // tree whose top has neither parent nor flag is a template.
  object->inScene_ = !parent;
  (parent ? parent->transform_.children_ : rootObjects).push_back(std::move(object));
}

// A plain name is searched depth first, and an inactive object hides all that lies below it.
// "Ship/Hull/Gun" needs a root named "Ship", whose transform then looks for "Hull/Gun"; if that
// fails, the next root of the same name is tried.
SceneObject* Scene::Find(std::string_view nameOrPath) {
  const std::size_t slash = nameOrPath.find('/');
  const auto below = [](auto& self, const SceneObject& object, std::string_view name) -> SceneObject* {
    if (!object.active()) return nullptr;
    if (object.name == name) return const_cast<SceneObject*>(&object);
    for (std::size_t i = 0; i < object.transform().childCount(); ++i) {
      if (SceneObject* found = self(self, object.transform().child(i).object(), name)) return found;
    }
    return nullptr;
  };
  for (const auto& root : rootObjects) {
    if (slash == nameOrPath.npos) {
      if (SceneObject* found = below(below, *root, nameOrPath)) return found;
    } else if (root->name == nameOrPath.substr(0, slash)) {
      Transform* found = root->transform().Find(nameOrPath.substr(slash + 1));
      if (found && found->object().active()) return &found->object();
    }
  }
  return nullptr;
}

void* Scene::FindComponent(Cast& cast) {
  for (const auto& root : roots()) {
    if (void* const found = root->FindBelow(cast, false, false)) return found;
  }
  return nullptr;
}

void Scene::Unload() {
  // Gathered first, because DestroyNow erases from `rootObjects` and its callbacks may destroy
  // other roots; those are null by their turn.
  std::vector<Ptr<SceneObject>> leaving;
  for (const auto& root : rootObjects) {
    if (!root->kept_) leaving.emplace_back(root.get());
  }
  for (const Ptr<SceneObject>& root : leaving) {
    if (root) root->DestroyNow();
  }
}

void Scene::Clear() {
  // Callbacks may create new objects (singletons do), so repeat.
  for (int round = 0; round < 10 && !rootObjects.empty(); ++round) {
    // From the back, and with the index checked again, as one destruction may take several roots
    // with it. The limit on rounds ends the loop even if a callback creates a new object each
    // time.
    for (std::size_t i = rootObjects.size(); i-- > 0;) {
      if (i < rootObjects.size()) rootObjects[i]->DestroyNow();
    }
  }
  DestroyPending();
}

void Scene::Run(int fixedSteps) {
  // A start may enable others, which start as well.
  for (std::size_t i = 0; i < joining.size(); ++i) {
    Component* component = joining[i];
    if (!component) continue;
    // Cleared before OnStart, so that being enabled again in there can be told from still waiting.
    // `started_` is set early as well: OnStart runs once, even if it throws, and the component
    // gets its updates regardless.
    component->joining_ = false;
    if (!component->started_) {
      component->started_ = true;
      try {
        component->OnStart();
      } catch (...) {
        Log::Failure(std::string(component->type().name) + ".OnStart");
      }
    }
    // Disabled and enabled again inside its start, it stands in the list once more.
    if (component->running_ && !component->joining_) {
      ForEachPhase(*component, [&](CallbackList& list) { list.Add(*component); });
    }
  }
  joining.clear();
  // With 0 steps, neither OnFixedUpdate nor physics runs in this frame; with 3, they take turns
  // three times.
  for (int i = 0; i < fixedSteps; ++i) {
    Of(Phase::FixedUpdate).Run<&Component::OnFixedUpdate>("OnFixedUpdate");
    Systems::Run(Systems::kPhysics, Systems::kRopes);
  }
  Of(Phase::Update).Run<&Component::OnUpdate>("OnUpdate");
  Routines::StepAll(false);
  Systems::Run(Systems::kTweens, Systems::kAudio);
  Of(Phase::LateUpdate).Run<&Component::OnLateUpdate>("OnLateUpdate");
  Systems::Run(Systems::kPanels, Systems::kPanels);
  Of(Phase::Gui).Run<&Component::OnGui>("OnGui");
  // Resumes those waiting for EndOfFrame, while objects doomed in this frame still exist.
  Routines::StepAll(true);
  DestroyPending();
}

void Scene::Join(Component& component) {
  component.joining_ = true;
  joining.push_back(&component);
}

void Scene::Leave(Component& component) {
  // Still waiting means that no callback list has it yet. The search goes from the back because an
  // earlier entry of the same component may have been handled already, when it was disabled and
  // enabled inside its own OnStart.
  if (component.joining_) {
    component.joining_ = false;
    *std::find(joining.rbegin(), joining.rend(), &component) = nullptr;  // the start step may be going over the list
  } else {
    ForEachPhase(component, [&](CallbackList& list) { list.Remove(component); });
  }
}

void SceneObject::Destroy() {
  RequireScene();
  // Lets searches pass over it at once, although it lives on until DestroyPending.
  doomed_ = true;
  doomedObjects.emplace_back(this);
}
void SceneObject::Destroy(Component& component) {
  doomedComponents.emplace_back(&component);
}

// EndLife runs the callbacks while the object is still in its place, and the guard above it stops
// them from destroying it a second time. The siblings and the index are looked up only afterwards,
// since callbacks may have moved or removed objects.
void SceneObject::DestroyNow() {
  if (ended_) return;
  RequireScene();
  EndLife();
  RetireAll();
  auto& siblings = transform_.Siblings();
  const auto at = siblings.begin() + static_cast<std::ptrdiff_t>(transform_.siblingIndex());
  Graveyard::Bury(std::move(*at));
  siblings.erase(at);
}

void Scene::DestroyPending() {
  // Callbacks may doom others.
  for (std::size_t i = 0; i < doomedObjects.size(); ++i) {
    // Copied out of the list, which may grow and move during the call. An object doomed twice is
    // null the second time.
    if (const Ptr<SceneObject> object = doomedObjects[i]) object->DestroyNow();
  }
  doomedObjects.clear();
  for (std::size_t i = 0; i < doomedComponents.size(); ++i) {
    if (!doomedComponents[i] || doomedComponents[i]->ended_) continue;
    Component& component = *doomedComponents[i];
    // The component is used further below even when its object went with it, so neither may be
    // freed before Graveyard::Clear. An object doomed by a callback from here on waits for the
    // next call, as that list is done.
    component.EndLife();  // which may destroy the object as well
    component.Retire();
    auto& siblings = component.object().components_;
    const auto at = std::find_if(siblings.begin(), siblings.end(),
                                 [&](const auto& sibling) { return sibling.get() == &component; });
    Graveyard::Bury(std::move(*at));
    siblings.erase(at);
  }
  doomedComponents.clear();
  Graveyard::Clear();
}

void Scene::Tell(std::string_view what, const std::function<void(Component&)>& tell) {
  // Gathered before the first call: components created meanwhile aren't told, and those destroyed
  // meanwhile turn null and are skipped.
  std::vector<std::pair<std::uint32_t, Ptr<Component>>> listeners;
  for (const auto& root : rootObjects) {
    for (Component* component : root->GetAllBelow<Component>(false))
      listeners.emplace_back(component->order_, component);
  }
  std::sort(listeners.begin(), listeners.end(), [](const auto& a, const auto& b) { return a.first < b.first; });
  for (const auto& [order, component] : listeners) {
    if (!component) continue;
    try {
      tell(*component);
    } catch (...) {
      Log::Failure(std::string(component ? component->type().name : "a component") + "." + std::string(what));
    }
  }
}

}  // namespace engine
