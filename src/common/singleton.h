#pragma once

#include <memory>
#include <string>

#include "common/root_utility.h"
#include "engine/scene/graveyard.h"
#include "engine/scene/scene.h"
#include "engine/type_name.h"

namespace Game::Common {

/// A manager that the game framework or its owner drives once a frame.
class ITickFrame {
 public:
  virtual ~ITickFrame() = default;
  virtual void UpdateFrame(float deltaTime) = 0;  // seconds
};

/// Base of the managers of which there is one: `class ClientTime : public Singleton<ClientTime>`. Main thread only.
template <class T>
class Singleton : public engine::Object {
 public:
  static T& GetInstance() {
    CreateInstance();
    return *instance_;
  }
  static void CreateInstance() {
    if (instance_) return;
    instance_ = new T;
    Base().Init();
  }
  static void DestroyInstance() {
    if (!instance_) return;
    Base().UnInit();
    if (!instance_) return;  // it destroyed itself
    instance_->Retire();
    engine::Graveyard::Bury(std::unique_ptr<engine::Object>(std::exchange(instance_, nullptr)));
  }
  /// Never creates one.
  static bool HasInstance() { return instance_ != nullptr; }

 protected:
  virtual void Init() {}
  virtual void UnInit() {}

 private:
  static Singleton& Base() { return *instance_; }  // where Init can be called whatever T makes of it

  static inline T* instance_ = nullptr;  // owned; lives to the end of the program unless it is destroyed
};

/// The same for a component: it lies on an object of its own that survives scene loads. A second component of the class
/// runs Init, too, but the first stays the instance.
template <class T>
class MonoSingleton : public engine::Component {
 public:
  static T& GetInstance() {
    if (instance_) return *instance_;
    if (T* placed = engine::Scene::FindComponent<T>()) {
      instance_ = placed;
      return *placed;
    }
    engine::SceneObject& object = engine::Scene::Create(std::string(engine::SimpleName<T>()));
    T& created = object.Add<T>();
    instance_ = &created;
    object.transform().SetParent(&Utils::RootUtility::managerRoot());
    return created;
  }
  static void CreateInstance() { GetInstance(); }
  /// The object goes at the end of the frame; there is no instance from now on.
  static void DestroyInstance() {
    if (instance_) instance_->object().Destroy();
    instance_ = nullptr;
  }
  static bool HasInstance() { return static_cast<bool>(instance_); }

  void OnCreate() override {
    if (!instance_) instance_ = static_cast<T*>(this);
    object().KeepAcrossLoads();
    Init();
  }
  /// An override calls this one.
  void OnDestroy() override {
    if (instance_ && &instance_->object() == &object()) instance_ = nullptr;
  }

 protected:
  virtual void Init() {}

 private:
  static inline engine::Ptr<T> instance_;
};

}  // namespace Game::Common
