/*
 * Carries objects and components through their lives and copies their fields. SetActive,
 * SetEnabled and insertion into the scene end in the Refresh methods, which work out the present
 * state from the flags and run callbacks only where it changed. Destruction has two passes:
 * EndLife runs the last callbacks over the whole tree, then RetireAll retires it without running
 * any. Copies maps originals to their copies, so that references within a cloned tree lead to the
 * clone.
 */
#include "engine/scene/scene_object.h"

#include <cstring>
#include <stdexcept>

#include "engine/log.h"
#include "engine/scene/graveyard.h"
#include "engine/scene/named_layer.h"
#include "engine/scene/scene.h"

namespace engine {
namespace {

std::uint32_t lastOrder = 0;
int living = 0;  // scene objects, also those of archives

// Keeps a failing callback from breaking off the walk over its siblings. The names are read after
// the failure, so the component and its object must still be in memory then.
template <class Call>
void Guarded(const Component& component, const char* callback, Call&& call) {
  try {
    call();
  } catch (...) {
    Log::Failure(std::string(component.type().name) + "." + callback + " on \"" + component.object().name + "\"");
  }
}

// Joins plain fields that touch into one block. Fields at 8 and 12 of 4 bytes each and one at 24
// of 8 bytes give two steps, 8 bytes from 8 and 8 bytes from 24. A field of 0 bytes has its own
// copy function and ends the block.
std::vector<CopyStep> StepsFor(const FieldTable& fields) {
  std::vector<CopyStep> steps;
  for (const FieldTable::Field& field : fields) {
    const std::size_t bytes = field.use->bytes;
    if (!bytes) {
      steps.push_back({field.offset, 0, field.use->copy});
    } else if (!steps.empty() && steps.back().bytes &&
               steps.back().offset + static_cast<std::ptrdiff_t>(steps.back().bytes) == field.offset) {
      steps.back().bytes += bytes;
    } else {
      steps.push_back({field.offset, bytes, nullptr});
    }
  }
  return steps;
}

}  // namespace

void Copies::Add(const Component& original, Component& copy) {
  Add(static_cast<const Object&>(original), static_cast<Object&>(copy));
  components_.emplace_back(&original, &copy);
}

// While the marks stand, each original's anchor names its copy, so Refer needs no search. The
// destructor takes them off even if copying a field throws.
void Copies::CopyFields() const {
  struct Marks {  // no longer than this: others may copy the same template before and after
    const Copies& copies;
    explicit Marks(const Copies& copies) : copies(copies) {
      for (const auto& [anchor, copy] : copies.copies_) anchor->copy = copy;
    }
    ~Marks() {
      for (const auto& [anchor, copy] : copies.copies_) anchor->copy = nullptr;
    }
  } const marks(*this);
  for (const auto& [original, copy] : components_) {
    const ComponentType& type = copy->type();
    // Worked out on the first copy of a type and kept, so the offsets must hold for every
    // component of that type.
    if (!type.copying) type.copying = StepsFor(type.fields(*copy));
    const char* const from = reinterpret_cast<const char*>(original);
    char* const to = reinterpret_cast<char*>(copy);
    for (const auto& [offset, bytes, copyField] : *type.copying) {
      if (copyField) {
        copyField(from + offset, to + offset, *this);
      } else {
        std::memcpy(to + offset, from + offset, bytes);
      }
    }
  }
}

void Copies::FollowFields(const FieldTable& fields, const void* from, void* to) const {
  for (const FieldTable::Field& field : fields) {
    if (field.use->mayRefer) field.use->copy(field.In(from), field.In(to), *this);
  }
}

// A reference to something outside the copied tree has no mark and keeps pointing at the original
// target.
void Copies::Refer(const AnyPtr& from, AnyPtr& to) const {
  Object* const copy = from.anchor_ ? from.anchor_->copy : nullptr;
  to = copy ? from.Into(*copy) : from;
}

void Copies::Refer(const AnyDelegate& from, AnyDelegate& to) const {
  Object* const copy = from.target_.anchor_ ? from.target_.anchor_->copy : nullptr;
  to = copy ? from.Into(*copy) : from;
  Refer(from.teller_, to.teller_);
}

void Copies::Refer(const AnyEvent& from, AnyEvent& to) const {
  if (from.empty()) return;
  for (const AnyDelegate& handler : from.list_->handlers) {
    AnyDelegate copy;
    Refer(handler, copy);
    // Handlers that come out empty are dropped; the others are appended to what `to` already
    // holds.
    if (copy.base()) to.Add(std::move(copy));
  }
}

// Takes a dotted name apart from the left: "tint.x" finds the field "tint", then looks for "x"
// among its parts. Null when a name is unknown, the last one is no number, or one before it has no
// parts.
float* FindNumber(const FieldTable& fields, void* record, std::string_view name) {
  const std::size_t dot = name.find('.');
  for (const FieldTable::Field& field : fields) {
    if (field.name != name.substr(0, dot)) continue;
    void* const value = field.In(record);
    if (dot == name.npos) return field.use->isNumber ? static_cast<float*>(value) : nullptr;
    return field.use->parts ? FindNumber(field.use->parts(value), value, name.substr(dot + 1)) : nullptr;
  }
  return nullptr;
}

// Remembers by type whether the cast succeeds and how far the result lies from the start of the
// component. Type index 6 with 3 answers so far makes the table 7 long; the gaps stay unanswered.
void Cast::Learn(Component& component) {
  void* const found = ask_(component);
  const std::size_t index = component.type().index;
  if (index >= answers_.size()) answers_.resize(index + 1);
  answers_[index] = {true, found != nullptr,
                     found ? static_cast<char*>(found) - reinterpret_cast<char*>(&component) : 0};
}

// --- Component ----------------------------------------------------------------------------------------------

void Component::SetEnabled(bool enabled) {
  if (enabled == enabled_) return;
  enabled_ = enabled;
  Refresh();
}

// OnCreate runs once, when the object is first active, even if the component itself is disabled.
void Component::Refresh() {
  if (ended_) return;
  if (object_->active_ && !created_) {
    created_ = true;
    Guarded(*this, "OnCreate", [this] { OnCreate(); });
  }
  // Read only now, since OnCreate may have disabled, deactivated or destroyed the component.
  const bool run = enabled_ && object_->active_ && !ended_;
  if (run == running_) return;
  // Set before the callbacks, as is the joining: an OnEnable that disables its own component comes
  // back in here and must find both in order.
  running_ = run;
  if (run) {
    Scene::Join(*this);
    Guarded(*this, "OnEnable", [this] { OnEnable(); });
  } else {
    Scene::Leave(*this);
    Guarded(*this, "OnDisable", [this] { OnDisable(); });
  }
}

RoutineHandle Component::StartRoutine(Routine routine) {
  if (ended_ || !object_->active_) {
    Log::Error(std::string(type_->name) + " on \"" + object_->name + "\" is inactive and starts no routine");
    return 0;
  }
  // Set before the start, because the first step runs at once and may deactivate the object, which
  // stops routines only where this is set.
  hasRoutines_ = true;
  return Routines::Start(std::move(routine), this);
}

// Marked as ended first, so that callbacks can neither enable the component again nor end it
// twice. OnDestroy comes only to those that had OnCreate.
void Component::EndLife() {
  if (ended_) return;
  ended_ = true;
  if (running_) {
    running_ = false;
    Scene::Leave(*this);
    Guarded(*this, "OnDisable", [this] { OnDisable(); });
  }
  if (created_) Guarded(*this, "OnDestroy", [this] { OnDestroy(); });
  if (hasRoutines_) StopAllRoutines();
}

// --- SceneObject --------------------------------------------------------------------------------------------

SceneObject::SceneObject(std::string name) : name(std::move(name)), transform_(*this) {
  constexpr int kMost = 200'000;  // scripts may copy what they have copied, again and again
  // Thrown before counting, as a constructor that throws gets no destructor call to count down
  // again.
  if (living >= kMost) throw std::length_error("there are too many scene objects");
  ++living;
}
SceneObject::~SceneObject() {
  --living;
}

std::unique_ptr<SceneObject> SceneObject::MakeTemplate(std::string name) {
  return std::unique_ptr<SceneObject>(new SceneObject(std::move(name)));
}

// No EndLife is needed for a template: it was never active, so its components never had OnCreate.
void SceneObject::Bury(std::unique_ptr<SceneObject> original) {
  original->RetireAll();
  Graveyard::Bury(std::move(original));
}

// Works below a template too, where the child stays inactive and runs nothing.
SceneObject& SceneObject::AddChild(std::string childName) {
  std::unique_ptr<SceneObject> child(new SceneObject(std::move(childName)));
  SceneObject& added = *child;
  Scene::Insert(std::move(child), this);
  added.RefreshActive();
  return added;
}

Component& SceneObject::Add(const ComponentType& type) {
  Component& component = AddSilently(type);
  component.Refresh();
  return component;
}

Component& SceneObject::AddSilently(const ComponentType& type) {
  Component& component = *components_.emplace_back(type.make());
  component.object_ = this;
  component.type_ = &type;
  component.order_ = ++lastOrder;
  return component;
}

bool SceneObject::doomed() const {
  return doomed_ || (parent() && parent()->doomed());
}

void SceneObject::RequireScene() const {
  if (!parent() && !inScene_) throw std::logic_error("a template belongs to its owner; clone it");
}

void* SceneObject::Find(Cast& cast) const {
  for (std::size_t i = 0; i < components_.size(); ++i) {
    if (void* const found = components_[i] ? cast(*components_[i]) : nullptr) return found;
  }
  return nullptr;
}

void* SceneObject::FindAbove(Cast& cast) const {
  for (const SceneObject* at = this; at; at = at->parent()) {
    if (void* const found = at->Find(cast)) return found;
  }
  return nullptr;
}

// Looks at the object itself, then depth first below it. An object that is excluded hides its
// whole branch.
void* SceneObject::FindBelow(Cast& cast, bool includeInactive, bool includeDoomed) const {
  if ((!includeInactive && !active_) || (!includeDoomed && doomed_)) return nullptr;
  void* found = Find(cast);
  for (std::size_t i = 0; i < transform_.children_.size() && !found; ++i) {
    found = transform_.children_[i]->FindBelow(cast, includeInactive, includeDoomed);
  }
  return found;
}

void SceneObject::Collect(Cast& cast, bool includeInactive, void* list,
                          void (*add)(void* list, void* component)) const {
  if (!includeInactive && !active_) return;
  for (const auto& component : components_) {
    if (void* const found = component ? cast(*component) : nullptr) add(list, found);
  }
  for (const auto& child : transform_.children_) child->Collect(cast, includeInactive, list, add);
}

void SceneObject::SetActive(bool active) {
  if (active == activeSelf_) return;
  activeSelf_ = active;
  RefreshActive();
}

void SceneObject::SetLayerOfAll(int newLayer) {
  layer = NumberedLayer(newLayer);
  for (const auto& child : transform_.children_) child->SetLayerOfAll(newLayer);
}

void SceneObject::RefreshActive() {
  // An object is active only if its own flag and those of all its ancestors are set, up to a root
  // in the scene.
  const bool active = activeSelf_ && !ended_ && (parent() ? parent()->active_ : inScene_);
  // No change here means none below either, so the walk ends.
  if (active == active_) return;
  active_ = active;
  // By index, and each by the flags of its own moment: callbacks may add, move and deactivate.
  for (std::size_t i = 0; i < components_.size(); ++i) {
    // Routines stop before OnDisable runs. Merely disabling a component leaves them running.
    if (!active && components_[i]->hasRoutines_) components_[i]->StopAllRoutines();
    components_[i]->Refresh();
  }
  ForEachChild([](SceneObject& child) { child.RefreshActive(); });
}

void SceneObject::EndLife() {
  if (ended_) return;
  ended_ = true;
  RefreshActive();  // all are disabled before the first is destroyed; what callbacks add from now on never runs
  for (std::size_t i = 0; i < components_.size(); ++i) components_[i]->EndLife();
  ForEachChild([](SceneObject& child) { child.EndLife(); });
}

void SceneObject::RetireAll() {
  // Runs no callbacks, so the lists can't change under these loops.
  for (const auto& component : components_) component->Retire();
  for (const auto& child : transform_.children_) child->RetireAll();
  transform_.Retire();
  Retire();
}

}  // namespace engine
