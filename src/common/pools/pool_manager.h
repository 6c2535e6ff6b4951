#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "common/log/singleton.h"
#include "common/pools/class_obj_pool.h"
#include "engine/scene/scene_object.h"

namespace Game::Pool {

enum class EPoolType { NONE = 0, Hero = 1, Effect = 2, PreloadFightEffect = 3 };

struct PoolItem final : Common::PooledClassObject {
  engine::Ptr<engine::SceneObject> target;
  float lastUseTime = 0;  // real time when it was parked, in seconds

  void OnRelease() override {
    target = nullptr;
    lastUseTime = 0;
  }
  int GetPoolMaxCount() const override { return 512; }
};

/// Parked objects of one kind, by the name or number of what they show.
class GameObjectPool {
 public:
  explicit GameObjectPool(EPoolType type) : type(type) {}
  GameObjectPool(const GameObjectPool&) = delete;
  GameObjectPool& operator=(const GameObjectPool&) = delete;

  const EPoolType type;
  int minCount = 0;   // what a clean-up leaves of each id
  int maxCount = 10;  // an id with more than this takes no further object
  int lifeTime = 20;  // seconds that an object stays at least

  /// Returns the one parked longest ago, inactive and at the origin; null when there is none.
  engine::SceneObject* GetObject(const std::string& id);
  /// Destroys the object and returns false when there is no room, or no id. False for one that is parked already.
  bool ReturnObject(const std::string& id, engine::SceneObject* go);
  void OnUpdate(float now);
  void ClearAll();

 private:
  using PoolItems = std::vector<PoolItem*>;  // the newest first

  void ClearPoolItems(PoolItems& itemList, float now) const;

  std::map<std::string, PoolItems> gameObjectCache_;
};

/// Parks scene objects that are costly to make, and hands them out again.
class PoolManager : public Common::Singleton<PoolManager>, public Common::ITickFrame {
 public:
  int clearInterval = 5;  // seconds of real time between two clean-ups

  void UpdateFrame(float deltaTime) override;
  engine::SceneObject* GetObject(EPoolType type, const std::string& id) { return GetPool(type).GetObject(id); }
  engine::SceneObject* GetObject(EPoolType type, int id) { return GetObject(type, std::to_string(id)); }
  bool ReturnObject(EPoolType type, const std::string& id, engine::SceneObject* go) {
    return GetPool(type).ReturnObject(id, go);
  }
  bool ReturnObject(EPoolType type, int id, engine::SceneObject* go) {
    return ReturnObject(type, std::to_string(id), go);
  }
  void Clear() { ClearAllPools(); }
  void ClearAllPools();
  /// Returns the pool, made when there is none yet.
  GameObjectPool& GetPool(EPoolType type);

 protected:
  void Init() override;
  void UnInit() override { ClearAllPools(); }

 private:
  static std::unique_ptr<GameObjectPool> CreatePool(EPoolType type);

  std::vector<std::unique_ptr<GameObjectPool>> pools_;
  float lastClearTime_ = 0;
};

}  // namespace Game::Pool
