#pragma once

#include <string>

#include "common/objects/root_utility.h"
#include "engine/scene/scene.h"
#include "engine/type_name.h"

namespace Game::Common {

/// A manager that is a component: it lies on an object of its own that survives scene loads. A second component of the
/// class runs Init, too, but the first stays the instance.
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
