#pragma once

#include <atomic>
#include <concepts>
#include <cstdint>
#include <memory>
#include <ranges>
#include <string_view>
#include <type_traits>
#include <unordered_map>
#include <vector>

#include "core/fields.h"
#include "engine/object.h"
#include "engine/scene/routine.h"
#include "engine/type_name.h"

namespace engine {

class Component;
class SceneObject;
class Transform;

/// The callbacks that run every frame; a component takes part in those that its class overrides.
enum class Phase : std::uint8_t { FixedUpdate, Update, LateUpdate, Gui };
inline constexpr int kPhases = 4;

/// The objects of a template and what they became in a copy.
class Copies {
 public:
  void Add(const Object& original, Object& copy) {
    if (original.uses() > 0) copies_.emplace(&original, &copy);  // nobody looks for the others
  }
  void Add(const Component& original, Component& copy);
  /// Copies the listed fields of all components, once everything is there to point to.
  void CopyFields() const;
  /// A reference into the template points into the copy; any other stays as it is.
  template <class T>
  void Assign(const T& from, T& to) const;

 private:
  Object* Find(const Object* original) const {
    const auto found = copies_.find(original);
    return found == copies_.end() ? nullptr : found->second;
  }

  std::unordered_map<const Object*, Object*> copies_;
  std::vector<std::pair<const Component*, Component*>> components_;
};

/// What the scene knows of a component's class.
struct ComponentType {
  std::size_t index;      // counts the classes
  std::string_view name;  // without namespaces
  std::uint8_t phases;    // one bit for each Phase
  std::unique_ptr<Component> (*make)();
  void (*copy)(const Component& from, Component& to, const Copies& copies);
  /// The listed number of that name, such as "alpha" or "color.a"; null when there is none.
  float* (*number)(Component& component, std::string_view name);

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

namespace detail {

/// What dynamic_cast says of the components of each class.
class Casts {
 public:
  struct Answer {
    bool known = false, isOne = false;
    std::ptrdiff_t offset = 0;  // of the result in the component, bytes
  };
  Answer& Of(const ComponentType& type) {
    if (type.index >= answers_.size()) Grow(type.index + 1);
    return answers_[type.index];
  }

 private:
  void Grow(std::size_t size);

  std::vector<Answer> answers_;
};

}  // namespace detail

/// The component as a T, or null: what dynamic_cast says, which is asked only once for each class.
template <class T>
T* As(Component* component) {
  static detail::Casts& casts = *new detail::Casts;  // outlives every component
  if (!component) return nullptr;
  detail::Casts::Answer& answer = casts.Of(component->type());
  char* const start = reinterpret_cast<char*>(component);
  if (!answer.known) {
    T* const found = dynamic_cast<T*>(component);
    answer = {true, found != nullptr, found ? reinterpret_cast<char*>(found) - start : 0};
  }
  return answer.isOne ? reinterpret_cast<T*>(start + answer.offset) : nullptr;
}

// --- How classes are taken apart ----------------------------------------------------------------------------

namespace detail {

/// A Ptr, or a Delegate that names an object.
template <class T>
concept Refers = requires(const T& reference, Object& copy) {
  { reference.base() } -> std::same_as<Object*>;
  { reference.Into(copy) } -> std::same_as<T>;
};
/// An event: of its handlers, copies get those that name an object.
template <class T>
concept Raised = requires(T& event, const typename T::Handler& handler) {
  event.Add(handler);
  event.handlers();
};
/// A list whose elements may refer to something.
template <class T>
concept ListOfMore =
    std::ranges::random_access_range<T> && !std::is_trivially_copyable_v<std::ranges::range_value_t<T>>;

/// Finds each field of `to` in `from`, where it has the same place.
struct Assigner {
  const char* from;
  const char* to;
  const Copies& copies;
  template <class T>
  void operator()(std::string_view, T& field) const {
    copies.Assign(*reinterpret_cast<const T*>(from + (reinterpret_cast<const char*>(&field) - to)), field);
  }
};
template <core::Record T>
void CopyFields(const T& from, T& to, const Copies& copies) {
  T::Fields(to, Assigner{reinterpret_cast<const char*>(&from), reinterpret_cast<const char*>(&to), copies});
}

}  // namespace detail

/// The number that a record lists under that name, itself or in one of its records; null when there is none.
template <class T>
float* FindNumber(T& record, std::string_view name) {
  float* found = nullptr;
  if constexpr (core::Record<T>) {
    const std::string_view first = name.substr(0, name.find('.'));
    T::Fields(record, [&]<class F>(std::string_view field, F& value) {
      if (field != first) return;
      if constexpr (std::is_same_v<F, float>) {
        if (first == name) found = &value;
      } else if constexpr (core::Record<F>) {
        if (first != name) found = FindNumber(value, name.substr(first.size() + 1));
      }
    });
  }
  return found;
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
    Object* copy = Find(from.base());
    to = copy ? from.Into(*copy) : from;
  } else if constexpr (detail::Raised<T>) {
    for (const auto& handler : from.handlers()) {
      typename T::Handler copy;
      Assign(handler, copy);
      if (copy.base()) to.Add(std::move(copy));
    }
  } else {
    to = from;
    // The references in what a list holds and a record lists are followed, too.
    if constexpr (detail::ListOfMore<T>) {
      for (std::size_t i = 0; i < from.size(); ++i) Assign(from[i], to[i]);
    } else if constexpr (core::Record<T> && !std::is_trivially_copyable_v<T>) {
      detail::CopyFields(from, to, *this);
    }
  }
}

template <class T>
const ComponentType& ComponentType::Of() {
  static_assert(std::derived_from<T, Component>);
  static const ComponentType type{
      count_++,
      SimpleName<T>(),
      detail::Phases<T>(),
      []() -> std::unique_ptr<Component> { return std::make_unique<T>(); },
      []([[maybe_unused]] const Component& from, [[maybe_unused]] Component& to,
         [[maybe_unused]] const Copies& copies) {
        if constexpr (core::Record<T>) {
          detail::CopyFields(static_cast<const T&>(from), static_cast<T&>(to), copies);
        }
      },
      [](Component& component, std::string_view name) { return FindNumber(static_cast<T&>(component), name); }};
  return type;
}

}  // namespace engine
