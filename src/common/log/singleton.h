#pragma once

#include <utility>
#include <vector>

#include "engine/object.h"

namespace Game::Common {

/// A manager that the game framework or its owner drives once a frame.
class ITickFrame {
 public:
  virtual ~ITickFrame() = default;
  virtual void UpdateFrame(float deltaTime) = 0;  // seconds
};

/// The singletons that exist at present.
class Singletons {
 public:
  /// Destroys them, the youngest first; the end of the program, or of a test.
  static void DestroyAll();

 private:
  template <class>
  friend class Singleton;

  [[noreturn]] static void RefuseEnded();
  static void Add(void (*destroy)());
  /// Forgets it, and logs what its last words throw: it ends all the same.
  static void End(void (*destroy)(), void (*unInit)());
  /// Keeps its memory until the end of the frame.
  static void Bury(engine::Object* ended);

  static inline std::vector<void (*)()> destroy_;  // in order of creation
};

/// Base class of managers with a single instance: `class ClientTime : public Singleton<ClientTime>`. Main thread only.
/// Whoever asks for the instance compiles its constructor, unless the manager's own source has it.
template <class T>
class Singleton : public engine::Object {
 public:
  /// Returns the instance, created when there is none yet.
  static T& GetInstance() {
    CreateInstance();
    if (!instance_) Singletons::RefuseEnded();
    return *instance_;
  }
  static void CreateInstance() {
    if (instance_) return;
    engine::MainThreadOnly("a singleton");
    instance_ = new T;
    Singletons::Add(DestroyInstance);
    Base().Init();
  }
  static void DestroyInstance() {
    if (!instance_) return;
    Singletons::End(DestroyInstance, [] { Base().UnInit(); });
    if (!instance_) return;  // it destroyed itself
    instance_->Retire();
    Singletons::Bury(std::exchange(instance_, nullptr));
  }
  /// Null when there is none.
  static T* Find() { return instance_; }
  static bool HasInstance() { return instance_ != nullptr; }

 protected:
  virtual void Init() {}
  virtual void UnInit() {}

 private:
  static Singleton& Base() { return *instance_; }  // where Init can be called whatever T makes of it

  static inline T* instance_ = nullptr;  // owned; lives to the end of the program unless it is destroyed
};

}  // namespace Game::Common
