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
    return *s_Instance;
  }
  static void CreateInstance() {
    if (s_Instance) return;
    s_Instance = new T;
    Base().Init();
  }
  static void DestroyInstance() {
    if (!s_Instance) return;
    Base().UnInit();
    if (!s_Instance) return;  // it destroyed itself
    s_Instance->Retire();
    engine::Graveyard::Bury(std::unique_ptr<engine::Object>(std::exchange(s_Instance, nullptr)));
  }
  /// Never creates one.
  static bool HasInstance() { return s_Instance != nullptr; }

 protected:
  virtual void Init() {}
  virtual void UnInit() {}

 private:
  static Singleton& Base() { return *s_Instance; }  // where Init can be called whatever T makes of it

  static inline T* s_Instance = nullptr;  // owned; lives to the end of the program unless it is destroyed
};

/// The same for a component: it lies on an object of its own that survives scene loads. A second component of the class
/// runs Init, too, but the first stays the instance.
template <class T>
class MonoSingleton : public engine::Component {
 public:
  static T& GetInstance() {
    if (s_Instance) return *s_Instance;
    if (T* placed = engine::Scene::FindComponent<T>()) {
      s_Instance = placed;
      return *placed;
    }
    engine::SceneObject& object = engine::Scene::Create(std::string(engine::SimpleName<T>()));
    T& created = object.Add<T>();
    s_Instance = &created;
    object.transform().SetParent(&Utils::RootUtility::managerRoot());
    return created;
  }
  static void CreateInstance() { GetInstance(); }
  /// The object goes at the end of the frame; there is no instance from now on.
  static void DestroyInstance() {
    if (s_Instance) s_Instance->object().Destroy();
    s_Instance = nullptr;
  }
  static bool HasInstance() { return static_cast<bool>(s_Instance); }

  void OnCreate() override {
    if (!s_Instance) s_Instance = static_cast<T*>(this);
    object().KeepAcrossLoads();
    Init();
  }
  /// An override calls this one.
  void OnDestroy() override {
    if (s_Instance && &s_Instance->object() == &object()) s_Instance = nullptr;
  }

 protected:
  virtual void Init() {}

 private:
  static inline engine::Ptr<T> s_Instance;
};

}  // namespace Game::Common
