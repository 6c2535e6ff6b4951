#pragma once

#include "engine/scene/scene.h"

namespace Game::Common {

/// Adds one to an object of its own among the managers.
engine::Component& AddManager(const engine::ComponentType& type);

/// A manager that is a component: it lies on an object of its own that survives scene loads. A second component of the
/// class runs Init, too, but the first stays the instance.
template <class T>
class MonoSingleton : public engine::Component {
 public:
  static T& GetInstance() {
    if (!instance_) instance_ = engine::Scene::FindComponent<T>();
    if (!instance_) instance_ = &static_cast<T&>(AddManager(engine::ComponentType::Of<T>()));
    return *instance_;
  }
  static void CreateInstance() { GetInstance(); }
  /// Ends the instance at once; its object goes at the end of the frame.
  static void DestroyInstance() {
    if (instance_) instance_->object().Destroy();
    instance_ = nullptr;
  }
  /// Null when there is none.
  static T* Find() { return instance_.get(); }
  static bool HasInstance() { return static_cast<bool>(instance_); }

  void OnCreate() override {
    if (!instance_) instance_ = static_cast<T*>(this);
    object().KeepAcrossLoads();
    Init();
  }
  /// Overrides must call this.
  void OnDestroy() override {
    if (instance_ && &instance_->object() == &object()) instance_ = nullptr;
  }

 protected:
  virtual void Init() {}

 private:
  static inline engine::Ptr<T> instance_;
};

}  // namespace Game::Common
