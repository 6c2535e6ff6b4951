#pragma once

#include <atomic>
#include <concepts>
#include <cstdint>
#include <deque>
#include <memory>
#include <optional>
#include <ranges>
#include <string_view>
#include <type_traits>
#include <vector>

#include "core/field_table.h"
#include "engine/delegate.h"
#include "engine/scene/routine.h"
#include "engine/type_name.h"

namespace engine {

class Component;
class SceneObject;
class Transform;

/// The callbacks that run every frame; a component takes part in those that its class overrides.
enum class Phase : std::uint8_t { FixedUpdate, Update, LateUpdate, Gui };
inline constexpr int kPhases = 4;

class Copies;

/// How a scene copies fields of one type, and what clips find in them.
struct FieldUse {
  void (*copy)(const void* from, void* to, const Copies& copies);
  std::size_t bytes;                                        // of a field that is copied as it lies there; 0 for others
  bool mayRefer;                                            // to other objects
  bool isNumber;                                            // a float
  const core::FieldTable<FieldUse>& (*parts)(void* field);  // of a record; null for others

  template <class F>
  static constexpr FieldUse For();
};
using FieldTable = core::FieldTable<FieldUse>;

/// A step of copying a component: one field, or several neighbours that are copied as they lie there.
struct CopyStep {
  std::ptrdiff_t offset;
  std::size_t bytes;
  void (*copy)(const void* from, void* to, const Copies& copies);  // null for bytes
};

/// The objects of a template and what they became in a copy.
class Copies {
 public:
  void Add(const Object& original, Object& copy) {
    if (original.anchor_) copies_.emplace_back(original.anchor_, &copy);  // nothing refers to the others
  }
  void Add(const Component& original, Component& copy);
  /// Copies the listed fields of all components, once everything is there to point to.
  void CopyFields() const;
  /// Takes the field over: a reference into the template points into the copy, any other stays as it is.
  template <class T>
  void Assign(const T& from, T& to) const;

 private:
  /// Does the same for the fields of a record that has been copied.
  void FollowFields(const FieldTable& fields, const void* from, void* to) const;
  void Refer(const AnyPtr& from, AnyPtr& to) const;
  void Refer(const AnyDelegate& from, AnyDelegate& to) const;
  /// Gives copies of an event the handlers that name an object.
  void Refer(const AnyEvent& from, AnyEvent& to) const;

  // In small blocks: for a large one the allocator first tidies up all that was freed.
  std::deque<std::pair<Object::Anchor*, Object*>> copies_;
  std::deque<std::pair<const Component*, Component*>> components_;
};

/// What the scene knows of a component's class.
struct ComponentType {
  std::size_t index;      // counts the classes
  std::string_view name;  // without namespaces
  std::uint8_t phases;    // one bit for each Phase
  std::unique_ptr<Component> (*make)();
  /// Returns what the class lists; any component of it will do. Offsets count from the component.
  const FieldTable& (*fields)(Component& any);
  mutable std::optional<std::vector<CopyStep>> copying{};  // found with the first copy

  template <class T>
  static const ComponentType& Of();

 private:
  static inline std::atomic<std::size_t> count_ = 0;
};
/// The same for code that knows components by name only.
template <class T>
const ComponentType& TypeOf() {
  return ComponentType::Of<T>();
}

/// Behaviour of a scene object. Callbacks come in this order: created (once, when the object is first active),
/// enabled, started (once, before the first frame callback), frame callbacks, disabled, destroyed. Overrides are
/// public; what they throw is logged and the frame goes on. List in `Fields` what a clone copies (see core/fields.h);
/// it is set before OnCreate.
class Component : public Object {
 public:
  virtual void OnCreate() {}
  virtual void OnEnable() {}
  virtual void OnStart() {}
  virtual void OnFixedUpdate() {}
  virtual void OnUpdate() {}
  virtual void OnLateUpdate() {}  // after every update of the frame
  virtual void OnGui() {}
  virtual void OnDisable() {}
  virtual void OnDestroy() {}  // only for a component that was created
  virtual void OnApplicationPause(bool /*paused*/) {}
  virtual void OnApplicationFocus(bool /*focused*/) {}
  virtual void OnApplicationQuit() {}

  SceneObject& object() const { return *object_; }
  Transform& transform() const;
  const ComponentType& type() const { return *type_; }

  bool enabled() const { return enabled_; }
  void SetEnabled(bool enabled);
  bool activeAndEnabled() const { return running_; }
  bool started() const { return started_; }

  /// The routine's first step runs inside the call. It ends with the component, and when the object is deactivated; on
  /// an inactive object it does not start, and an error is logged.
  RoutineHandle StartRoutine(Routine routine);
  void StopRoutine(RoutineHandle handle) { Routines::Stop(handle); }
  void StopAllRoutines() { Routines::StopAll(*this); }

 private:
  friend class CallbackList;
  friend class Scene;
  friend class SceneObject;

  /// Brings created, enabled and disabled in line with the flags of component and object.
  void Refresh();
  void EndLife();

  SceneObject* object_ = nullptr;
  const ComponentType* type_ = nullptr;
  std::uint32_t order_ = 0;  // rises with each component made
  bool enabled_ = true;
  bool created_ = false;
  bool running_ = false;  // enabled, on an active object
  bool joining_ = false;  // waits for the next start step
  bool started_ = false;
  bool ended_ = false;        // destroyed; the memory may still be there
  bool hasRoutines_ = false;  // has had some
};

/// Which components are of some class, and where in them that lies: what dynamic_cast says, which is asked only once
/// for each class of components.
class Cast {
 public:
  explicit Cast(void* (*ask)(Component& component)) : ask_(ask) {}

  /// Null for a component that is none.
  void* operator()(Component& component) {
    const std::size_t index = component.type().index;
    if (index >= answers_.size() || !answers_[index].known) Learn(component);
    const Answer& answer = answers_[index];
    return answer.isOne ? reinterpret_cast<char*>(&component) + answer.offset : nullptr;
  }

 private:
  struct Answer {
    bool known = false, isOne = false;
    std::ptrdiff_t offset = 0;  // of the result in the component, bytes
  };

  void Learn(Component& component);

  void* (*const ask_)(Component& component);
  std::vector<Answer> answers_;
};
template <class T>
Cast& CastTo() {
  static Cast& cast = *new Cast([](Component& component) -> void* {  // outlives every component
    return dynamic_cast<T*>(&component);
  });
  return cast;
}
/// The component as a T, or null.
template <class T>
T* As(Component* component) {
  return component ? static_cast<T*>(CastTo<T>()(*component)) : nullptr;
}

// --- How classes are taken apart ----------------------------------------------------------------------------

namespace detail {

/// What refers to objects: a Ptr, a Delegate, an Event.
template <class T>
concept Refers = std::derived_from<T, AnyPtr> || std::derived_from<T, AnyDelegate> || std::derived_from<T, AnyEvent>;
template <class T>
concept List = std::ranges::random_access_range<T>;
/// Whether a copy of the value may refer to something, itself or in its parts.
template <class T>
constexpr bool MayRefer() {
  if constexpr (std::is_trivially_copyable_v<T>) {
    return false;
  } else if constexpr (List<T>) {
    return MayRefer<std::ranges::range_value_t<T>>();
  } else {
    return Refers<T> || core::Record<T>;
  }
}

}  // namespace detail

/// The listed number of that name, such as "alpha" or "color.a"; null when there is none.
float* FindNumber(const FieldTable& fields, void* record, std::string_view name);
template <class T>
float* FindNumber(T& record, std::string_view name) {
  return FindNumber(FieldTable::Of(record), &record, name);
}

namespace detail {

template <class T>
constexpr std::uint8_t Phases() {
  const auto bit = [](bool overridden, Phase phase) { return overridden << static_cast<int>(phase); };
  using Plain = void (Component::*)();
  return static_cast<std::uint8_t>(bit(!std::is_same_v<decltype(&T::OnFixedUpdate), Plain>, Phase::FixedUpdate) |
                                   bit(!std::is_same_v<decltype(&T::OnUpdate), Plain>, Phase::Update) |
                                   bit(!std::is_same_v<decltype(&T::OnLateUpdate), Plain>, Phase::LateUpdate) |
                                   bit(!std::is_same_v<decltype(&T::OnGui), Plain>, Phase::Gui));
}

}  // namespace detail

template <class T>
void Copies::Assign(const T& from, T& to) const {
  if constexpr (detail::Refers<T>) {
    Refer(from, to);
  } else if constexpr (!detail::MayRefer<T>()) {
    to = from;
  } else if constexpr (detail::List<T>) {
    if constexpr (requires { to.resize(0); }) to.resize(from.size());
    for (std::size_t i = 0; i < from.size(); ++i) Assign(from[i], to[i]);
  } else {
    to = from;
    FollowFields(FieldTable::Of(to), &from, &to);
  }
}

template <class F>
constexpr FieldUse FieldUse::For() {
  FieldUse use{[](const void* from, void* to, const Copies& copies) {
                 copies.Assign(*static_cast<const F*>(from), *static_cast<F*>(to));
               },
               std::is_trivially_copyable_v<F> ? sizeof(F) : 0, detail::MayRefer<F>(), std::is_same_v<F, float>,
               nullptr};
  if constexpr (core::Record<F>) {
    use.parts = [](void* field) -> const FieldTable& { return FieldTable::Of(*static_cast<F*>(field)); };
  }
  return use;
}

template <class T>
const ComponentType& ComponentType::Of() {
  static_assert(std::derived_from<T, Component>);
  static const ComponentType type{
      count_++, SimpleName<T>(), detail::Phases<T>(),
      []() -> std::unique_ptr<Component> { return std::unique_ptr<Component>(new T); },
      [](Component& any) -> const FieldTable& { return FieldTable::Of(static_cast<T&>(any), any); }};
  return type;
}

}  // namespace engine
