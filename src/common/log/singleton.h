#pragma once

#include <memory>
#include <stdexcept>
#include <utility>
#include <vector>

#include "engine/scene/graveyard.h"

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

  static inline std::vector<void (*)()> destroy_;  // in order of creation
};

/// Base class of managers with a single instance: `class ClientTime : public Singleton<ClientTime>`. Main thread only.
template <class T>
class Singleton : public engine::Object {
 public:
  /// Created when there is none yet.
  static T& GetInstance() {
    CreateInstance();
    if (!instance_) throw std::logic_error("a manager has ended itself while it began");
    return *instance_;
  }
  static void CreateInstance() {
    if (instance_) return;
    engine::MainThreadOnly("a singleton");
    instance_ = new T;
    Singletons::destroy_.push_back(DestroyInstance);
    Base().Init();
  }
  static void DestroyInstance() {
    if (!instance_) return;
    std::erase(Singletons::destroy_, DestroyInstance);
    Base().UnInit();
    if (!instance_) return;  // it destroyed itself
    instance_->Retire();
    engine::Graveyard::Bury(std::unique_ptr<engine::Object>(std::exchange(instance_, nullptr)));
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
