#pragma once

#include <algorithm>
#include <concepts>
#include <string>
#include <vector>

#include "common/objects/root_utility.h"
#include "common/pools/mono_pool_manager.h"
#include "common/settings/global_define.h"
#include "engine/clock.h"
#include "engine/scene/scene.h"
#include "engine/type_name.h"

namespace Game::Common {

class PooledComponent : public engine::Component {
 public:
  int cacheFrame = 0;  // in which it was parked
};

/// Leaves of the component's object only itself, and what such an object keeps for its next use: what moves and blocks
/// walkers.
void StripPooled(PooledComponent& component);

/// Components of one kind, each with an object of its own. One that comes back is handed out again in the next frame at
/// the earliest. A kind with a member kKeepPooled is never cleared.
template <std::derived_from<PooledComponent> T>
class ComponentPool final : public MonoPoolBase {
 public:
  /// Returns an enabled one; the caller places it. Null when none can be made.
  T* TakeComponent() {
    while (!cacheList_.empty()) {
      const engine::Ptr<T> last = std::move(cacheList_.back());
      cacheList_.pop_back();
      if (last) return Enable(last.get());
    }
    return Enable(engine::Scene::Clone(templete().object()).template Get<T>());
  }

  void AddToCache(T* instance) {
    if (!instance || Has(waitToCacheList_, *instance) || Has(cacheList_, *instance)) return;
    rootTran();
    if (static_cast<int>(waitToCacheList_.size() + cacheList_.size()) >= GlobalDefine::MAX_POOL_COUNT) {
      return instance->object().Destroy();
    }
    StripPooled(*instance);
    instance->SetEnabled(false);
    instance->cacheFrame = engine::Clock::frame();
    waitToCacheList_.emplace_back(instance);
  }

  void OnUpdate() override {
    while (!waitToCacheList_.empty()) {
      engine::Ptr<T>& next = waitToCacheList_.front();
      const bool full = static_cast<int>(cacheList_.size()) >= GlobalDefine::MAX_POOL_COUNT;
      if (!full && next && next->cacheFrame >= engine::Clock::frame()) return;
      const engine::Ptr<T> first = std::move(next);
      waitToCacheList_.erase(waitToCacheList_.begin());
      if (!first) continue;
      if (full) {
        first->object().Destroy();
        continue;
      }
      Park(first->transform());
      cacheList_.push_back(first);
    }
  }

  void Clear() override {
    if constexpr (!requires { T::kKeepPooled; }) {
      for (auto* list : {&waitToCacheList_, &cacheList_}) {
        for (std::size_t i = list->size(); i-- > 0;) {
          if ((*list)[i]) (*list)[i]->object().Destroy();
        }
        list->clear();
      }
    }
  }

  static std::string templeteName() { return std::string(engine::SimpleName<T>()); }
  engine::Transform& rootTran() {
    if (!rootTran_) {
      rootTran_ = &engine::Scene::Create(templeteName() + "_Pool").transform();
      rootTran_->SetParent(&Utils::RootUtility::poolRootTran(), false);
      MonoPoolManager::GetInstance().Register(*this);
    }
    return *rootTran_;
  }
  T& templete() {
    if (!templete_) {
      engine::SceneObject& object = engine::Scene::Create(templeteName() + "_t");
      templete_ = &object.Add<T>();
      object.transform().SetParent(&rootTran(), false);
      templete_->SetEnabled(false);
    }
    return *templete_;
  }

 private:
  using Components = std::vector<engine::Ptr<T>>;

  static bool Has(const Components& list, const T& instance) {
    return std::ranges::any_of(list, [&](const engine::Ptr<T>& each) { return each.get() == &instance; });
  }
  static T* Enable(T* component) {
    if (component) component->SetEnabled(true);
    return component;
  }
  void Park(engine::Transform& transform) {
    transform.SetParent(&rootTran());
    transform.localRotation = {};
    transform.localPosition = {};
    transform.localScale = engine::kOne;
  }

  engine::Ptr<engine::Transform> rootTran_;
  engine::Ptr<T> templete_;
  Components cacheList_, waitToCacheList_;
};

}  // namespace Game::Common
